using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Shrines;

public sealed class HellTests : ShrineTest
{
    /// <summary>Pressing each of these braziers once lights all nine. They are numbered row by row, from 0.</summary>
    private static readonly int[] BraziersToPress = [0, 2, 4, 7, 8];

    /// <summary>The position in front of the slab that resets the braziers, from the lower left corner of the second site.</summary>
    private static readonly Vector2 ResetSlabPositionInSite = new(4.5f, 5.4f);

    private static readonly FieldShrineMaps.HellSite FirstSite = FieldShrineMaps.HellSites[0], SecondSite = FieldShrineMaps.HellSites[1],
        ThirdSite = FieldShrineMaps.HellSites[2];

    [Fact]
    public void ThreeSpiritsBreakTheGate()
    {
        // In each site, the hero has to wake a spirit. In the first one, it is behind a door, which opens when the boss is beaten.
        GoTo(FirstSite, 24, 37);
        Assert.Equal(5, Monster.Active.Count);
        // The monsters disappear when he leaves the site.
        GoTo(FirstSite, -30, 0);
        Assert.Empty(Monster.Active);
        // Before the boss is beaten, the spirit can't be woken.
        GoToSpirit(FirstSite);
        Assert.False(Field.Shrines!.NearShrine);
        BeatBoss("h1");
        AssertDoorsOpen(FirstSite, doorGroup: 1, areOpen: true);
        RestartGameFromSaveFile();
        AssertDoorsOpen(FirstSite, doorGroup: 1, areOpen: true);
        WakeSpirit(FirstSite);
        Assert.True(Game.RunUntil(static () => !IsCutscenePlaying, maxSeconds: 400));

        // The second site: the puzzle with the braziers.
        foreach (var i in BraziersToPress)
        {
            Assert.False(SavedCave.HellPuzzleDone);
            PressBrazier(i);
        }
        Assert.True(SavedCave.HellPuzzleDone);
        RestartGameFromSaveFile();
        WakeSpirit(SecondSite);
        // The game is killed while the cutscene shows the gate.
        Assert.True(Game.RunUntil(static () => IsCutsceneAtGate, maxSeconds: 120));
        RestartGameFromSaveFile();
        Assert.Equal((2, false), (Field.Shrines.ShownHellCount, GameField.Frozen));

        // The third site: four waves of monsters, then the dragon.
        EnterHallOfThirdSite();
        foreach (var monsterCount in new[] { 3, 4, 5, 5 })
        {
            Assert.True(Game.RunUntil(() => Monster.Active.Count(static m => !m.IsDead) == monsterCount, maxSeconds: 200));
            AssertDoorsOpen(ThirdSite, doorGroup: 1, areOpen: false);
            KillAllMonsters();
        }
        Assert.True(Game.RunUntil(static () => Field.Shrines!.IsHellDoorOpen("h3", group: 1), maxSeconds: 200));
        AssertDoorsOpen(ThirdSite, doorGroup: 1, areOpen: true);
        GoToSpirit(ThirdSite);
        Assert.False(Field.Shrines.NearShrine);
        BeatBoss("h3");
        WakeSpirit(ThirdSite);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.HellGateOpenNow, maxSeconds: 400));
        RestartGameFromSaveFile();
        for (var x = 998; x <= 1002; x++) Assert.False(World.IsSolid(x, 588), "the gate is closed again");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheWavesBeginAgainAfterTheHeroHasLeft(bool isFainting)
    {
        EnterHallOfThirdSite();
        Assert.True(Game.RunUntil(static () => Monster.Active.Count == 3, maxSeconds: 200));
        KillAllMonsters();
        // The hero leaves during the second wave, which has four monsters. When he comes back, the first one begins again.
        Assert.True(Game.RunUntil(static () => Monster.Active.Count(static m => !m.IsDead) == 4, maxSeconds: 300));
        // -30 is to the left of the site, 30 cells away.
        if (isFainting) Faint();
        else GoTo(ThirdSite, -30, 9);
        Assert.Empty(Monster.Active);
        EnterHallOfThirdSite();
        Assert.True(Game.RunUntil(static () => Monster.Active.Count == 3, maxSeconds: 200));
    }

    [Fact]
    public void GuardsChaseTheHeroFromTheFarEndOfTheirHall()
    {
        EnterHallOfThirdSite();
        Assert.True(Game.RunUntil(static () => Monster.Active.Count == 3, maxSeconds: 200));
        // The hero and a guard are at opposite ends of the hall. Ordinary monsters don't chase him that far.
        GoTo(ThirdSite, 16.5f, 14.5f);
        var guard = Monster.Active[0];
        guard.Object.WorldPosition = new Vector2(ThirdSite.X0 + 3.5f, ThirdSite.Y0 + 5.5f);
        var startDistance = Vector2.Distance(HeroPosition, guard.Position);
        Game.RunSeconds(2);
        Assert.InRange(Vector2.Distance(HeroPosition, guard.Position), 0, startDistance - 1);
    }

    [Fact]
    public void TheSlabResetsTheBraziersAndADoublePressCountsOnce()
    {
        // CurrentAct returns what the button near the hero does. Nothing was pressed yet, so there is nothing to reset, and no button.
        GoTo(SecondSite, ResetSlabPositionInSite.X, ResetSlabPositionInSite.Y);
        Assert.Equal(CampSite.Act.None, Field.Camp!.CurrentAct());
        PressBrazier(0);
        PressBrazier(5);
        GoTo(SecondSite, ResetSlabPositionInSite.X, ResetSlabPositionInSite.Y);
        Assert.Equal(CampSite.Act.BrazierReset, Field.Camp.CurrentAct());
        Field.Camp.Press(CampSite.Act.BrazierReset);
        Assert.Equal(CampSite.Act.None, Field.Camp.CurrentAct());
        Game.RunSeconds(0.4f);

        // After the reset, the solution works, in any order. The first brazier is pressed twice, but so fast that this counts once.
        var reversed = BraziersToPress.Reverse().ToArray();
        GoToBrazier(reversed[0]);
        Field.Shrines!.PressBrazier();
        Field.Shrines.PressBrazier();
        Game.RunSeconds(0.4f);
        foreach (var i in reversed.Skip(1))
        {
            Assert.False(SavedCave.HellPuzzleDone);
            PressBrazier(i);
        }
        Assert.True(SavedCave.HellPuzzleDone);
    }

    /// <summary>Puts the hero into a site. The position is measured from its lower left corner.</summary>
    private void GoTo(FieldShrineMaps.HellSite site, float x, float y)
    {
        HeroPosition = new Vector2(site.X0 + x, site.Y0 + y);
        RunFrames(2);
    }

    /// <summary>Puts the hero into the hall in which waves of monsters attack him. The first wave has three monsters.</summary>
    private void EnterHallOfThirdSite() => GoTo(ThirdSite, 9, 9);

    private void GoToSpirit(FieldShrineMaps.HellSite site)
    {
        HeroPosition = new Vector2(site.Ax, site.Ay - 1.5f);
        RunFrames(2);
    }

    private void WakeSpirit(FieldShrineMaps.HellSite site)
    {
        GoToSpirit(site);
        Assert.Equal(CampSite.Act.Shrine, Field.Camp!.CurrentAct());
        Field.Camp.Press(CampSite.Act.Shrine);
        Assert.True(IsCutscenePlaying);
    }

    /// <summary>The braziers form three rows of three, and are three cells apart.</summary>
    private void GoToBrazier(int brazier) => GoTo(SecondSite, 8.5f + 3 * (brazier % 3), 11.7f - 3 * (brazier / 3));

    private void PressBrazier(int brazier)
    {
        GoToBrazier(brazier);
        Assert.Equal(CampSite.Act.Brazier, Field.Camp!.CurrentAct());
        Field.Camp.Press(CampSite.Act.Brazier);
        Game.RunSeconds(0.4f);
    }

    /// <summary>Wakes the boss of a site, beats it, and waits until it has run away.</summary>
    private void BeatBoss(string id)
    {
        var lair = FieldLairs.Hell.Single(l => l.Id == id);
        // The boss notices the hero when he comes nearer.
        HeroPosition = new Vector2(lair.X + 0.5f, lair.Y - 12);
        RunFrames(2);
        HeroPosition = new Vector2(lair.X + 0.5f, lair.Y - 6);
        Game.RunSeconds(3.5f);
        Assert.True(BossFight.Fighting);
        BossFight.Instance!.DebugKill();
        Assert.True(Game.RunUntil(static () => BossFight.Instance!.Core == null, maxSeconds: 900));
        RunFrames(2);
    }

    private static void AssertDoorsOpen(FieldShrineMaps.HellSite site, int doorGroup, bool areOpen)
    {
        var cells = new List<CellPos>();
        FieldShrineMaps.DoorCells(site, doorGroup, cells);
        Assert.All(cells, cell => Assert.Equal(!areOpen, World.IsSolid(cell.X, cell.Y)));
    }
}
