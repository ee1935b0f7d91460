using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Sanctuary;
using Lampwarren.Game.Field;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class SanctuaryTests : FieldTest
{
    private const int Strong = 1_000_000;

    private static BossCore Boss => BossFight.Instance!.Core!;

    private static Crystal[] Crystals => [.. FieldHittables.All.OfType<Crystal>()];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheSkySparesWhoFollowsItsCard(bool follows)
    {
        Judgement();
        var brain = (SanctuaryBrain)Boss.Brain;
        var plan = brain.SafeCells!.ToArray();
        while (brain.StrikesDone < plan.Length && !Health.IsDown)
        {
            if (follows) Stand(SanctuaryBrain.CellMid(plan[brain.StrikesDone]));
            RunFrames();
        }
        Assert.Equal((follows ? Strong : 0, !follows), (Health.Hp, Health.IsDown));
    }

    [Fact]
    public void NobodyIsJudgedWhoLeft()
    {
        Judgement();
        Game.RunSeconds(5);
        Boss.Retreat();
        Assert.Equal((null, 0), (((SanctuaryBrain)Boss.Brain).SafeCells, Boss.Bury));
        Game.RunSeconds(1.5f);
        Assert.Equal(Strong, Health.Hp);
    }

    [Theory]
    [InlineData(1, 240)]
    [InlineData(1, 620)]
    [InlineData(2, 240)]
    [InlineData(2, 620)]
    public void ARingPassesInItsGapsHoweverFarTheHeroStands(int diff, float far)
    {
        foreach (var marked in (bool[])[false, true])
        {
            Vector2? spot;
            do
            {
                Fight(diff);
                Until(static () => Boss.State == "ringCast");
                Game.RunSeconds(0.5f);
                spot = Spot(far, marked);
            }
            while (spot == null);
            Stand(spot.Value);
            Game.RunSeconds(1.35f);
            Assert.Equal(marked, Health.Hp < Strong);
        }
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(2, false)]
    public void ABeamHitsAsFarAsItsMarkReaches(int diff, bool inside)
    {
        Fight(diff);
        Until(static () => Boss.State is "beamAim" or "lineAim");
        var at = new Vector2(608, Boss.Y > BossBrain.Center.Y ? Boss.Y - 400 : Boss.Y + 400);
        while (Boss.T > 0.25f)
        {
            Stand(at);
            RunFrames();
        }
        // The lines of hard lie across first.
        var side = diff == 2 ? Vector2.UnitY : Vector2.Normalize(new Vector2(at.Y - Boss.Y, Boss.X - at.X));
        while (Marked(at)) at += side;
        Stand(at + (inside ? -4 : 4) * side);
        Game.RunSeconds(0.8f);
        Assert.Equal(inside, Health.Hp < Strong);
    }

    [Fact]
    public void CrystalsBreakAtTheSecondHitAndGoWithTheSeer()
    {
        Fight(2);
        Until(static () => Crystals.Length == 4 && Crystals.All(static c => c.CanHit));
        var first = Crystals[0];
        first.Hit(1000, true, HeroPosition);
        first.Hit(1000, true, HeroPosition);
        Assert.True(first.CanHit);
        Game.RunSeconds(0.3f);
        first.Hit(1, false, HeroPosition);
        Assert.False(first.CanHit);
        Assert.Equal(3, Crystals.Length);
        for (var round = 0; round < 3; round++)
        {
            Until(static () => Boss.State == "summon", 30);
            Until(static () => Boss.State != "summon");
        }
        Assert.Equal(8, Crystals.Length);
        Boss.Retreat();
        Assert.Empty(Crystals);
    }

    private void Judgement()
    {
        Fight(2);
        Boss.Brain.Phase2();
        Boss.Brain.Phase2();
        Until(static () => Boss.State == "sky");
    }

    private void Fight(int diff)
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight("sanctuary", diff));
        Until(static () => Boss.State == "blinkOut");
        GiveHeroManyHp(Strong);
    }

    /// <summary>
    /// So far from the seer, and in the middle of a red or a free part. From where he stands, not every ring has such ground
    /// within the arena.
    /// </summary>
    private static Vector2? Spot(float far, bool marked)
    {
        for (var a = 0f; a < MathF.Tau; a += 0.05f)
            if (BossBrain.Area.Contains(At(a)) && Marked(At(a)) == marked && Marked(At(a - 0.25f)) == marked && Marked(At(a + 0.25f)) == marked)
                return At(a);
        return null;

        Vector2 At(float angle) => BossBrain.GetPointAt(Boss.X, Boss.Y, angle, far);
    }

    private static bool Marked(Vector2 at) => Boss.Paint.Floor.Covers(at, static c => c.R > 1.5f * c.G);

    private static void Stand(Vector2 at)
    {
        HeroPosition = Boss.Paint.U(at.X, at.Y);
        GiveHeroManyHp(Strong);
        Health.ClearInvincible();
    }

    private void Until(Func<bool> so, float seconds = 20) => Assert.True(Game.RunUntil(so, seconds));
}
