using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Shrines;

public sealed class HellTests : ShrineTest
{
    private static readonly FieldShrineMaps.HellSite First = FieldShrineMaps.HellSites[0], Second = FieldShrineMaps.HellSites[1],
        Third = FieldShrineMaps.HellSites[2];

    [Fact]
    public void ThreeSpiritsBreakTheGate()
    {
        // Packs rise, and the bat flees.
        Go(First, 24, 37);
        Assert.Equal(5, Monster.Active.Count);
        Go(First, -30, 0);
        Assert.Empty(Monster.Active);
        Visit(First);
        Assert.False(Field.Shrines!.NearShrine);
        Beat("h1");
        AssertDoors(First, 1, open: true);
        Kill();
        AssertDoors(First, 1, open: true);
        Wake(First);
        Assert.True(Game.RunUntil(static () => !Field.Shrines!.InCut, 400));

        // The braziers.
        foreach (var i in new[] { 0, 2, 4, 7, 8 })
        {
            Assert.False(Saved.HellPuzzleDone);
            Press(i);
        }
        Assert.True(Saved.HellPuzzleDone);
        Kill();
        Wake(Second);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.CutAtGate, 120));
        Kill();
        Assert.Equal((2, false), (Field.Shrines.ShownHellCount, GameField.Frozen));

        // The waves, and the dragon.
        Go(Third, 9, 9);
        foreach (var n in new[] { 3, 4, 5, 5 })
        {
            Assert.True(Game.RunUntil(() => Monster.Active.Count(static m => !m.IsDead) == n, 200));
            AssertDoors(Third, 1, open: false);
            KillAll();
        }
        Assert.True(Game.RunUntil(static () => Field.Shrines!.IsHellDoorOpen("h3", 1), 200));
        AssertDoors(Third, 1, open: true);
        Visit(Third);
        Assert.False(Field.Shrines.NearShrine);
        Beat("h3");
        Wake(Third);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.HellGateOpenNow, 400));
        Kill();
        for (var x = 998; x <= 1002; x++) Assert.False(World.IsSolid(x, 588));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWaveThatWasLeftBeginsAnew(bool fainted)
    {
        Go(Third, 9, 9);
        Assert.True(Game.RunUntil(static () => Monster.Active.Count == 3, 200));
        KillAll();
        Assert.True(Game.RunUntil(static () => Monster.Active.Count(static m => !m.IsDead) == 4, 300));
        if (fainted) Faint();
        else Go(Third, -30, 9);
        Assert.Empty(Monster.Active);
        Go(Third, 9, 9);
        Assert.True(Game.RunUntil(static () => Monster.Active.Count == 3, 200));
    }

    [Fact]
    public void GuardsComeFromTheFarEndOfTheirHall()
    {
        Go(Third, 9, 9);
        Assert.True(Game.RunUntil(static () => Monster.Active.Count == 3, 200));
        Go(Third, 16.5f, 14.5f);
        var guard = Monster.Active[0];
        guard.Object.WorldPosition = new Vector2(Third.X0 + 3.5f, Third.Y0 + 5.5f);
        var far = Vector2.Distance(HeroPosition, guard.Position);
        Game.RunSeconds(2);
        Assert.InRange(Vector2.Distance(HeroPosition, guard.Position), 0, far - 1);
    }

    [Fact]
    public void TheSlabBringsTheFirstFiresBackAndHastyPawsPressOnce()
    {
        Go(Second, 4.5f, 5.4f);
        Assert.Equal(CampSite.Act.None, Field.Camp!.CurrentAct());
        Press(0);
        Press(5);
        Go(Second, 4.5f, 5.4f);
        Assert.Equal(CampSite.Act.BrazierReset, Field.Camp.CurrentAct());
        Field.Camp.Press(CampSite.Act.BrazierReset);
        Assert.Equal(CampSite.Act.None, Field.Camp.CurrentAct());
        Game.RunSeconds(0.4f);

        Stand(8);
        Field.Shrines!.PressBrazier();
        Field.Shrines.PressBrazier();
        Game.RunSeconds(0.4f);
        foreach (var i in new[] { 7, 4, 2, 0 })
        {
            Assert.False(Saved.HellPuzzleDone);
            Press(i);
        }
        Assert.True(Saved.HellPuzzleDone);
    }

    private void Go(FieldShrineMaps.HellSite site, float x, float y)
    {
        HeroPosition = new Vector2(site.X0 + x, site.Y0 + y);
        RunFrames(2);
    }

    private void Visit(FieldShrineMaps.HellSite site)
    {
        HeroPosition = new Vector2(site.Ax, site.Ay - 1.5f);
        RunFrames(2);
    }

    private void Wake(FieldShrineMaps.HellSite site)
    {
        Visit(site);
        Assert.Equal(CampSite.Act.Shrine, Field.Camp!.CurrentAct());
        Field.Camp.Press(CampSite.Act.Shrine);
        Assert.True(Field.Shrines!.InCut);
    }

    private void Stand(int brazier) => Go(Second, 8.5f + 3 * (brazier % 3), 11.7f - 3 * (brazier / 3));

    private void Press(int brazier)
    {
        Stand(brazier);
        Assert.Equal(CampSite.Act.Brazier, Field.Camp!.CurrentAct());
        Field.Camp.Press(CampSite.Act.Brazier);
        Game.RunSeconds(0.4f);
    }

    /// <summary>The boss of a site: it wakes, is beaten and runs away.</summary>
    private void Beat(string id)
    {
        var lair = FieldLairs.Hell.Single(l => l.Id == id);
        HeroPosition = new Vector2(lair.X + 0.5f, lair.Y - 12);
        RunFrames(2);
        HeroPosition = new Vector2(lair.X + 0.5f, lair.Y - 6);
        Game.RunSeconds(3.5f);
        Assert.True(BossFight.Fighting);
        BossFight.Instance!.DebugKill();
        Assert.True(Game.RunUntil(static () => BossFight.Instance!.Core == null, 900));
        RunFrames(2);
    }

    private static void KillAll()
    {
        foreach (var monster in Monster.Active.ToArray()) monster.Damage(1_000_000, false, HeroPosition, 0, false);
    }

    private static void AssertDoors(FieldShrineMaps.HellSite site, int group, bool open)
    {
        var cells = new List<CellPos>();
        FieldShrineMaps.DoorCells(site, group, cells);
        Assert.All(cells, cell => Assert.Equal(!open, World.IsSolid(cell.X, cell.Y)));
    }
}
