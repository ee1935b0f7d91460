using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class MinimapTests : FieldTest
{
    private const int HalfMapSizeCells = HudMinimap.Size / 2;

    private readonly HudMinimap minimap;

    public MinimapTests()
    {
        LoadTablesAndAtlases();
        Loc.Set("en");
        OpenField();
        minimap = SceneTree.SceneRoot.GetInSelfOrChildren<HudMinimap>()!;
    }

    private float CellPx => minimap.map.Area.Width / HudMinimap.Size;

    [Fact]
    public void OnlySeenCellsAreDrawnEachInItsColour()
    {
        PutHeroOnOpenGround(1040, 1040, radius: 2);
        // The hero's cell is floor. The two cells to the right of him are walls. Planks have the colour of rock.
        World.Set(1041, 1040, CellData.Wall(WallType.Ice, need: 0));
        World.Set(1042, 1040, CellData.Wall(WallType.Plank, need: 0));
        for (var x = 1040; x <= 1042; x++) Field.Sight!.MarkSeen(x, 1040);
        Game.RunSeconds(0.2f);
        // The minimap has a pixel for each cell, and the hero is in its middle.
        var iceColor = Color.Parse("#9FD6EE").ToPixel();
        var colorsFromHeroToRight = Enumerable.Range(0, 3).Select(i => minimap.map.Texture![HalfMapSizeCells + i, HalfMapSizeCells]);
        Assert.Equal([MapColors.Floor, iceColor, MapColors.Rock], colorsFromHeroToRight);
        Assert.Equal(HudMinimap.Unseen, minimap.map.Texture![1, 1]);
    }

    [Fact]
    public void TheMinimapIsDrawnEvenIfTheFieldIsFrozenFromTheStart()
    {
        GameField.Freeze(this);
        OpenField();
        Game.RunSeconds(0.2f);
        Assert.Equal(MapColors.Floor, SceneTree.SceneRoot.GetInSelfOrChildren<HudMinimap>()!.map.Texture![HalfMapSizeCells, HalfMapSizeCells]);
    }

    [Fact]
    public void PinsAndShrinesAreShownUpToTheEdge()
    {
        // A shrine is two cells to the right of the hero, another one far beyond the minimap.
        var (x, y) = ((int)FieldShrineMaps.Shrines[0].Ax - 2, (int)FieldShrineMaps.Shrines[0].Ay);
        PutHeroOnOpenGround(x, y, radius: 1);
        foreach (var shrine in FieldShrineMaps.Shrines) Field.Sight!.MarkSeen((int)shrine.Ax, (int)shrine.Ay);
        // Two pins are on the minimap: one exactly at its left edge, and one beside the hero. Another one is just outside, and one was removed.
        var leftEdge = x - HalfMapSizeCells;
        var (atEdge, justOutside, besideHero) =
            (new Waypoint { X = leftEdge, Y = y }, new Waypoint { X = leftEdge - 0.01f, Y = y }, new Waypoint { X = x + 1, Y = y });
        UserDataManager.Instance.Data.Camp.Waypoints = [atEdge, null, justOutside, besideHero];
        RunFrames(2);
        // Positions on the minimap are counted from its left edge.
        Assert.Equal([0, (HalfMapSizeCells + 1) * CellPx], ListVisible(minimap.waypointLayer!).Select(static mark => mark.Get<UiRect>()!.Position.X));
        Assert.Equal((HalfMapSizeCells + 2) * CellPx, Assert.Single(ListVisible(minimap.markLayer!)).Get<UiRect>()!.Position.X, 0.01f);
        // Without pins, and with the shrine outside of the minimap, nothing is left.
        UserDataManager.Instance.Data.Camp.Waypoints.Clear();
        HeroPosition += new Vector2(HalfMapSizeCells + 5, 0);
        RunFrames();
        Assert.Empty(ListVisible(minimap.waypointLayer!).Concat(ListVisible(minimap.markLayer!)));

        static IEnumerable<SceneObject> ListVisible(SceneObject layer) => layer.Children.Where(static mark => mark.IsActive);
    }

    [Theory]
    // 25 cells above the hero, the lair is still on the minimap, but the region's name covers it. So there is already an arrow instead of a dot.
    [InlineData(10, true)]
    [InlineData(25, false)]
    [InlineData(90, false)]
    public void TheNextLairIsADotOrAnArrowThatPointsThere(int cellsBelowLair, bool isDot)
    {
        var lair = FieldLairs.FindNextLair([])!;
        PutHeroOnOpenGround(lair.X, lair.Y - cellsBelowLair, radius: 1);
        RunFrames(2);
        Assert.Equal(isDot, minimap.bossDot!.Object.IsActive);
        Assert.Equal(!isDot, minimap.bossArrow!.Object.IsActive);
        if (isDot) return;
        // The arrow is in the middle of the upper edge, below the region's name. An arrow that points up has an angle of 90 degrees.
        AssertNear(new Vector2(minimap.map.Area.Width / 2, minimap.map.Area.Height - 28), minimap.bossArrow.Position, 2);
        Assert.Equal(90, minimap.bossArrow.Object.RotationDegrees, 3f);
        // Nothing points to a lair when all bosses are beaten.
        foreach (var boss in BossBalance.All) Field.Save!.Data.BossDown.Add(boss.Id);
        RunFrames();
        Assert.False(minimap.bossDot.Object.IsActive || minimap.bossArrow.Object.IsActive);
    }

    /// <summary>
    /// The hero's region, the ids of all awake shrines, spirits and altars, whether the region's gate is open, and what the minimap's badge shows:
    /// a count, the text of a localisation key, or nothing (null). Ids begin with s in the forest, f in the ice, h in hell, c in the crystal cave.
    /// </summary>
    public static TheoryData<RegionId, string[], bool, string?> BadgeCases => new()
    {
        // The forest has two shrines. When both are awake, their blessing protects the hero in the desert.
        { RegionId.Moss, ["s1"], false, "1/2" },
        { RegionId.Desert, ["s1"], false, null },
        { RegionId.Desert, ["s1", "s2"], false, "hud_badge_forest_bless" },
        // The ice has two frost shrines, and hell has three spirits. When hell's gate is open, its badge shows the blessing that the ice gives there.
        { RegionId.Ice, [], false, "0/2" },
        { RegionId.Hell, ["f1", "f2", "h1"], false, "1/3" },
        { RegionId.Hell, ["f1", "f2", "h1"], true, "hud_badge_frost_bless" },
        // The crystal cave has four altars. When its gate is open, nothing is left to do.
        { RegionId.Crystal, ["c1", "c3"], false, "2/4" },
        { RegionId.Crystal, ["c1", "c3"], true, null },
    };

    [Theory]
    [MemberData(nameof(BadgeCases))]
    public void TheBadgeShowsTheProgressOfTheRegionsPuzzle(RegionId region, string[] awakeShrineIds, bool isGateOpen, string? expected)
    {
        var saved = Field.Save!.Data;
        foreach (var id in awakeShrineIds)
        {
            var awakeInRegion = id[0] switch { 's' => saved.ShrineAwake, 'f' => saved.FrostAwake, 'h' => saved.HellAwake, _ => saved.AltarDone };
            awakeInRegion.Add(id);
        }
        // GateOpen is about the gate in the crystal cave.
        saved.HellGateOpen = isGateOpen && region == RegionId.Hell;
        saved.GateOpen = isGateOpen && region == RegionId.Crystal;
        var cell = FindCellOf(region);
        PutHeroOnOpenGround(cell.X, cell.Y, radius: 1);
        RunFrames(3);
        Assert.Equal(expected != null, minimap.badge!.Object.IsActive);
        if (expected == null) return;
        // The badge shows the text of a key, or ends with a count such as "1/2".
        Assert.EndsWith(expected.StartsWith("hud_", StringComparison.Ordinal) ? Loc.Get(expected) : expected, minimap.badgeText.Text);
        const float IconAndMarginsPx = 40;
        Assert.True(minimap.badgeText.PreferredWidth <= minimap.badge.Width - IconAndMarginsPx);
    }

    /// <summary>Looks at every tenth cell of every tenth row of the world.</summary>
    private static CellPos FindCellOf(RegionId region)
    {
        var cells = from row in Enumerable.Range(0, 100) from column in Enumerable.Range(0, 100) select new CellPos(505 + 10 * column, 505 + 10 * row);
        return cells.First(cell => World.Generator.RegionAt(cell.X, cell.Y) == region);
    }
}
