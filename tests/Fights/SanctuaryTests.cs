using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Sanctuary;
using Lampwarren.Game.Field;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class SanctuaryTests : FieldTest
{
    private const int ManyHp = 1_000_000;

    private static BossCore Boss => BossFight.Instance!.Core!;

    private static Crystal[] Crystals => [.. FieldHittables.All.OfType<Crystal>()];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyAHeroWhoFollowsTheCardSurvivesTheJudgement(bool followsCard)
    {
        StartJudgement();
        var brain = (SanctuaryBrain)Boss.Brain;
        var plan = brain.SafeCells!.ToArray();
        while (brain.StrikesDone < plan.Length && !Health.IsDown)
        {
            if (followsCard) PutHeroAt(SanctuaryBrain.CellMid(plan[brain.StrikesDone]));
            RunFrames();
        }
        Assert.Equal((followsCard ? ManyHp : 0, !followsCard), (Health.Hp, Health.IsDown));
    }

    [Fact]
    public void LeavingTheFightCancelsTheJudgement()
    {
        StartJudgement();
        Game.RunSeconds(5);
        Boss.Retreat();
        Assert.Equal((null, 0), (((SanctuaryBrain)Boss.Brain).SafeCells, Boss.Bury));
        Game.RunSeconds(1.5f);
        Assert.Equal(ManyHp, Health.Hp);
    }

    [Theory]
    [InlineData(1, 240)]
    [InlineData(1, 620)]
    [InlineData(2, 240)]
    [InlineData(2, 620)]
    public void ARingMissesAHeroInItsGapsAtAnyDistance(int diff, float distance)
    {
        foreach (var isMarked in (bool[])[false, true])
        {
            Vector2? spot;
            do
            {
                StartFight(diff);
                WaitUntil(static () => Boss.State == "ringCast");
                Game.RunSeconds(0.5f);
                spot = FindPoint(distance, isMarked);
            }
            while (spot == null);
            PutHeroAt(spot.Value);
            Game.RunSeconds(1.35f);
            Assert.Equal(isMarked, Health.Hp < ManyHp);
        }
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(2, false)]
    public void ABeamHitsExactlyAsFarAsItsWarning(int diff, bool isInside)
    {
        StartFight(diff);
        WaitUntil(static () => Boss.State is "beamAim" or "lineAim");
        var at = new Vector2(608, Boss.Y > BossBrain.ArenaCenter.Y ? Boss.Y - 400 : Boss.Y + 400);
        while (Boss.T > 0.25f)
        {
            PutHeroAt(at);
            RunFrames();
        }
        // On hard, the first lines are horizontal.
        var side = diff == 2 ? Vector2.UnitY : Vector2.Normalize(new Vector2(at.Y - Boss.Y, Boss.X - at.X));
        while (IsMarked(at)) at += side;
        PutHeroAt(at + (isInside ? -4 : 4) * side);
        Game.RunSeconds(0.8f);
        Assert.Equal(isInside, Health.Hp < ManyHp);
    }

    [Fact]
    public void CrystalsBreakAfterTwoHitsAndDisappearWithTheBoss()
    {
        StartFight(2);
        WaitUntil(static () => Crystals.Length == 4 && Crystals.All(static c => c.CanHit));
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
            WaitUntil(static () => Boss.State == "summon", 30);
            WaitUntil(static () => Boss.State != "summon");
        }
        Assert.Equal(8, Crystals.Length);
        Boss.Retreat();
        Assert.Empty(Crystals);
    }

    private void StartJudgement()
    {
        StartFight(2);
        Boss.Brain.Phase2();
        Boss.Brain.Phase2();
        WaitUntil(static () => Boss.State == "sky");
    }

    private void StartFight(int diff)
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight("sanctuary", diff));
        WaitUntil(static () => Boss.State == "blinkOut");
        GiveHeroManyHp(ManyHp);
    }

    /// <summary>
    /// Returns a point at this distance from the boss, in the middle of a marked or of a free part of the ring. Returns null if
    /// the arena contains no such point, which depends on where the boss stands.
    /// </summary>
    private static Vector2? FindPoint(float distance, bool isMarked)
    {
        for (var a = 0f; a < MathF.Tau; a += 0.05f)
            if (BossBrain.Area.Contains(At(a)) && IsMarked(At(a)) == isMarked && IsMarked(At(a - 0.25f)) == isMarked && IsMarked(At(a + 0.25f)) == isMarked)
                return At(a);
        return null;

        Vector2 At(float angle) => BossBrain.GetPointAt(Boss.X, Boss.Y, angle, distance);
    }

    private static bool IsMarked(Vector2 at) => Boss.Paint.Floor.Covers(at, static c => c.R > 1.5f * c.G);

    private static void PutHeroAt(Vector2 at)
    {
        HeroPosition = Boss.Paint.U(at.X, at.Y);
        GiveHeroManyHp(ManyHp);
        Health.ClearInvincible();
    }

    private void WaitUntil(Func<bool> condition, float seconds = 20) => Assert.True(Game.RunUntil(condition, seconds));
}
