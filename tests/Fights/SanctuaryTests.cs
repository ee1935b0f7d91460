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
    public void OnlyAHeroWhoStepsOnTheShownCellsSurvivesTheJudgement(bool stepsOnShownCells)
    {
        // The boss shows a card with the safe cells, in the order in which the hero has to step on them.
        StartJudgement();
        var brain = (SanctuaryBrain)Boss.Brain;
        var safeCells = brain.SafeCells!.ToArray();
        while (brain.StrikesDone < safeCells.Length && !Health.IsDown)
        {
            if (stepsOnShownCells) PutHeroAt(SanctuaryBrain.CellMid(safeCells[brain.StrikesDone]));
            RunFrames();
        }
        Assert.Equal(stepsOnShownCells ? ManyHp : 0, Health.Hp);
        Assert.Equal(!stepsOnShownCells, Health.IsDown);
    }

    [Fact]
    public void LeavingTheFightCancelsTheJudgement()
    {
        StartJudgement();
        Game.RunSeconds(5);
        Boss.Retreat();
        Assert.Null(((SanctuaryBrain)Boss.Brain).SafeCells);
        // The boss had disappeared into the sky. Now it is completely visible again.
        Assert.Equal(0, Boss.HiddenBodyShare);
        Game.RunSeconds(1.5f);
        Assert.Equal(ManyHp, Health.Hp);
    }

    [Theory]
    [InlineData(1, 240)]
    [InlineData(1, 620)]
    [InlineData(2, 240)]
    [InlineData(2, 620)]
    public void NearAndFarFromTheBossARingHitsOnlyWhereItsWarningIs(int diff, float distance)
    {
        // The ring has gaps, in which the ground has no warning.
        foreach (var hasWarning in (bool[])[false, true])
        {
            // The gaps are at other places each time. So begin new fights until there is a fitting point at this distance.
            Vector2? spot;
            do
            {
                StartFight(diff);
                WaitUntil(static () => Boss.State == "ringCast");
                Game.RunSeconds(0.5f);
                spot = FindPointOnRing(distance, hasWarning);
            }
            while (spot == null);
            PutHeroAt(spot.Value);
            // After 1.35 seconds, the ring has passed the hero.
            Game.RunSeconds(1.35f);
            Assert.Equal(hasWarning, Health.Hp < ManyHp);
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
        // On normal, a beam shines from the boss towards the hero ("beamAim"). On hard, it covers the hero's whole row ("lineAim").
        WaitUntil(static () => Boss.State is "beamAim" or "lineAim");
        // The hero stands 400 pixels above or below the boss, where there is more room.
        var spot = new Vector2(BossBrain.ArenaCenter.X, Boss.Y > BossBrain.ArenaCenter.Y ? Boss.Y - 400 : Boss.Y + 400);
        // The beam follows the hero until 0.3 seconds before it shines. Hold him a little longer, so that it no longer moves.
        while (Boss.StateSecondsLeft > 0.25f)
        {
            PutHeroAt(spot);
            RunFrames();
        }
        // Leave the beam at a right angle. On hard, the beam is a row, so that is straight up.
        var toBoss = new Vector2(Boss.X, Boss.Y) - spot;
        var sideways = diff == 2 ? Vector2.UnitY : Vector2.Normalize(new Vector2(-toBoss.Y, toBoss.X));
        while (HasWarning(spot)) spot += sideways;
        PutHeroAt(spot + (isInside ? -4 : 4) * sideways);
        Game.RunSeconds(0.8f);
        Assert.Equal(isInside, Health.Hp < ManyHp);
    }

    [Fact]
    public void CrystalsBreakAfterTwoHitsAndDisappearWithTheBoss()
    {
        StartFight(diff: 2);
        WaitUntil(static () => Crystals.Length == 4 && Crystals.All(static c => c.CanHit));
        var first = Crystals[0];
        first.Hit(damage: 1000, big: true, HeroPosition);
        // The second hit comes too soon to count.
        first.Hit(damage: 1000, big: true, HeroPosition);
        Assert.True(first.CanHit);
        // Only the number of hits matters, not their damage.
        Game.RunSeconds(0.3f);
        first.Hit(damage: 1, big: false, HeroPosition);
        Assert.False(first.CanHit);
        Assert.Equal(3, Crystals.Length);
        // The boss summons up to four crystals at a time, but there are never more than eight.
        for (var round = 0; round < 3; round++)
        {
            WaitUntil(static () => Boss.State == "summon", seconds: 30);
            WaitUntil(static () => Boss.State != "summon");
        }
        Assert.Equal(8, Crystals.Length);
        Boss.Retreat();
        Assert.Empty(Crystals);
    }

    private void StartJudgement()
    {
        StartFight(diff: 2);
        // On hard, the second round of the rage is the judgement from the sky.
        Boss.SkipToRageAttackRound(2);
        WaitUntil(static () => Boss.State == "sky");
    }

    private void StartFight(int diff)
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight("sanctuary", diff));
        WaitUntil(static () => Boss.State == "blinkOut");
        GiveHeroManyHp(ManyHp);
    }

    /// <summary>Returns a point on the ring's warning, or in one of its gaps. Null if there is none in the arena.</summary>
    private static Vector2? FindPointOnRing(float distanceFromBoss, bool hasWarning)
    {
        const float MarginRadians = 0.25f;
        for (var angle = 0f; angle < MathF.Tau; angle += 0.05f)
        {
            if (!BossBrain.Area.Contains(At(angle))) continue;
            // The ground on both sides must look the same. Otherwise the point is too near to the edge of a gap.
            if (IsWanted(angle) && IsWanted(angle - MarginRadians) && IsWanted(angle + MarginRadians)) return At(angle);
        }
        return null;

        Vector2 At(float angle) => BossBrain.GetPointAt(Boss.X, Boss.Y, angle, distanceFromBoss);

        bool IsWanted(float angle) => HasWarning(At(angle)) == hasWarning;
    }

    private static bool HasWarning(Vector2 at) => Boss.Paint.Floor.Covers(at, static c => c.R > 1.5f * c.G);

    private static void PutHeroAt(Vector2 at)
    {
        HeroPosition = Boss.ArenaToWorld(new(at.X, at.Y));
        GiveHeroManyHp(ManyHp);
        Health.ClearInvincible();
    }

    private void WaitUntil(Func<bool> condition, float seconds = 20) => Assert.True(Game.RunUntil(condition, seconds));
}
