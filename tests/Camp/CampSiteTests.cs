using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Growth;
using Lampwarren.Game.Camp.Props;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;
using static Lampwarren.Game.Camp.CampSite;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp;

public sealed class CampSiteTests : FieldTest
{
    private static CampSite Site => Field.Camp!;

    private static UserData CreateSave(int campLevel)
    {
        var save = new UserData();
        save.Camp.Lv = campLevel;
        return save;
    }

    private static Act GetOfferedActionAt(Vector2 position)
    {
        HeroPosition = position;
        return Site.CurrentAct();
    }

    [Fact]
    public void TheOfferedActionBelongsToTheNearestBuiltStation()
    {
        OpenField(CreateSave(campLevel: 2));
        // The smith is in reach up to a distance of 1.7 cells.
        Assert.Equal(Act.Smith, GetOfferedActionAt(SmithAt + new Vector2(0, 1.69f)));
        Assert.NotEqual(Act.Smith, GetOfferedActionAt(SmithAt + new Vector2(0, 1.71f)));
        Assert.Equal(Act.Store, GetOfferedActionAt(StoreAt));
        Assert.Equal(Act.Lantern, GetOfferedActionAt(LanternTableHome));
        // At the fire, the hero can raise the level of the camp.
        Assert.Equal(Act.Camp, GetOfferedActionAt(FireRangeAt - Vector2.UnitY));
        // The furnace and the totem aren't built yet.
        Assert.Equal(Act.None, GetOfferedActionAt(FurnaceAt));
        Assert.Equal(Act.None, GetOfferedActionAt(TotemAt));

        // The totem appears soon after the first win against a boss: the camp checks this every 30 frames.
        UserDataManager.Instance.Data.Camp.Cleared["mine"] = 1;
        RunFrames(31);
        Assert.Equal(Act.Totem, GetOfferedActionAt(TotemAt));
        OpenEmptyPopup();
        Assert.Equal(Act.None, Site.CurrentAct());
    }

    [Fact]
    public void TheSmithCallsForAttentionUntilTheFirstVisit()
    {
        OpenField(CreateSave(campLevel: 2));
        Assert.True(Site.SmithAlert);
        Site.Press(Act.Smith);
        Assert.False(Site.SmithAlert);
    }

    [Fact]
    public void ALevelUpIsPaidFromBagAndStorageAndEnlargesTheCampForGood()
    {
        // Level 2 costs 10 dirt and 10 stones. One stone is missing.
        var save = CreateSave(campLevel: 1);
        save.Inventory.Mats["dirt"] = 4;
        save.Camp.StoreMats["dirt"] = 8;
        save.Inventory.Mats["stone"] = 9;
        OpenField(save);
        HeroPosition = FireRangeAt - Vector2.UnitY;
        Assert.Equal(Act.Camp, Site.CurrentAct());
        Site.LevelUp(free: false);
        Assert.Equal(1, Site.Level);

        save.Inventory.Mats["stone"] = 10;
        RunFrames(16);
        Assert.Equal(Act.CampReady, Site.CurrentAct());
        // Each save must contain both the payment and the new level, or neither.
        var badSaves = 0;
        UserDataManager.Instance.Saving += () =>
        {
            var (hasPaid, hasNewLevel) = (Inventory.Total("dirt") < 4 + 8, save.Camp.Lv == 2);
            if (hasPaid != hasNewLevel) badSaves++;
        };
        Site.LevelUp(free: false);
        Assert.Equal(0, badSaves);
        // The hero can't do anything until the camp has grown.
        Assert.True(Site.Busy && Hero.InputLocked);
        Assert.Equal(Act.None, Site.CurrentAct());
        Game.RunSeconds(2.2f);
        Assert.False(Site.Busy || Hero.InputLocked);
        Assert.Equal(2, Site.Level);
        Assert.Equal(4 + 8 - 10, save.Camp.StoreMats["dirt"]);
        Assert.DoesNotContain("stone", save.Inventory.Mats.Keys);
        Assert.Equal(LanternNpcHome, Site.LanternNpcSpot);
        Assert.True(Site.SmithAlert);
        AssertAllCellsAreOpen();

        Game.RunSeconds(6);
        OpenField(save);
        Assert.Equal(12, Field.CampSize);
        AssertAllCellsAreOpen();

        static void AssertAllCellsAreOpen()
        {
            for (var y = 994; y < 994 + 12; y++)
                for (var x = 994; x < 994 + 12; x++) Assert.False(World.Blocks(x, y));
        }
    }

    [Fact]
    public void EveryStationAndExitCanBeReachedAtEveryLevel()
    {
        LoadTablesAndAtlases();
        for (var lv = 1; lv <= CampLevels.Max; lv++)
        {
            var save = CreateSave(lv);
            // The totem is only built after a win against a boss.
            save.Camp.Cleared["mine"] = 1;
            OpenField(save);
            Assert.False(CampBlockers.Blocked(Field.HomeSpot, Hero.BodyRadius.X, Hero.BodyRadius.Y));
            var reached = GetReachablePositions(Field.HomeSpot);
            // At level 1, there are only three stations, and the lantern table is in another place.
            Vector2[] stations = lv == 1 ? [StoreAt, FireRangeAt, LanternTableLv1] :
                [StoreAt, FireRangeAt, LanternTableHome, SmithAt, FurnaceAt, TrainerAt, PotionAt, TotemAt];
            foreach (var station in stations)
                Assert.True(reached.Exists(p => Vector2.Distance(p, station) < 1.2f), $"level {lv}: {station - WorldGenerator.CampCenter}");
            // Drops from an earlier cave are placed around the fire. The hero must be able to pick them up.
            for (var angle = 0f; angle < MathF.Tau; angle += 0.1f)
            {
                var drop = WorldGenerator.CampCenter + CaveSave.RockFreeRadiusAroundFireCells * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
                Assert.True(reached.Exists(p => Monster.FlatDistance(p, drop) < 0.8f), $"level {lv}: a drop at {drop - WorldGenerator.CampCenter}");
            }
            // A side of the camp is open if the hero can come closer than 0.6 cells to its edge.
            var exitDistance = Field.CampSize / 2 - 0.6f; // from the centre
            foreach (var way in new[] { Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY })
                Assert.True(reached.Exists(p => Vector2.Dot(p - WorldGenerator.CampCenter, way) > exitDistance), $"level {lv}: way out {way}");
        }
    }

    [Fact]
    public void TheScreenCountsMetLevelUpConditionsAndRaisesTheLevel()
    {
        LoadTablesAndAtlases();
        // Level 7 has four conditions: a boss and three materials. At first, there is only enough sand.
        var save = CreateSave(campLevel: 6);
        save.Inventory.Mats["sand"] = 80;
        OpenField(save);
        PopupManager.Instance.OpenPopup<CampPopup>();
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsOpen<CampPopup>(), maxSeconds: 60));
        var screen = PopupManager.Instance.FindOpen<CampPopup>()!;
        Assert.Equal("1 / 4", screen.condCount.Text);
        Assert.False(screen.levelButton.Button.IsInteractable);

        save.Camp.Cleared["crystal"] = 1;
        save.Inventory.Mats["stone"] = 60;
        save.Camp.StoreMats["i_ruby"] = 8;
        screen.Refresh();
        Assert.Equal("4 / 4", screen.condCount.Text);
        screen.levelButton.onTap!();
        Assert.False(PopupManager.Instance.IsAnyOpen);
        Assert.Equal(7, Site.Level);

        // At the highest level, the screen shows only a message.
        save.Camp.Lv = CampLevels.Max;
        PopupManager.Instance.OpenPopup<CampPopup>(p => screen = p);
        Assert.True(screen.maxBox.IsActive);
        Assert.False(screen.condCard.IsActive || screen.newCard.IsActive || screen.levelButton.Object.IsActive);
    }

    [Fact]
    public void AllDecorationsAndResidentsHaveSprites()
    {
        // A misspelt sprite name would leave an invisible object that still blocks the hero.
        LoadTablesAndAtlases();
        Assert.DoesNotContain(CampDecorations.SpriteNames, static name => AtlasManager.Instance.Find(name) == null);
        OpenField(CreateSave(CampLevels.Max));
        var residents = Field.PropRoot!.Children.Where(static o => o.Name.StartsWith("Npc_")).ToArray();
        Assert.NotEmpty(residents);
        Assert.All(residents, static npc => Assert.True(CampNpc.RigHeight(npc) > 0, npc.Name));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(13)]
    public void DecorationsDoNotStopTheHeroOnHisWayInOrOut(int lv)
    {
        OpenField(CreateSave(lv));
        var problems = new Problems();
        foreach (var way in new[] { Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY })
        {
            WalkOutOfCamp(direction: way, problems);
            WalkIntoCampThroughTunnels(direction: way, problems);
        }
        problems.AssertNone();
    }

    /// <summary>Walks straight to one edge of the camp, many times. The starts are half a cell apart, on a line through the camp's centre.</summary>
    private void WalkOutOfCamp(Vector2 direction, Problems problems)
    {
        var (halfCamp, sideways) = (Field.CampSize / 2, new Vector2(direction.Y, direction.X));
        for (var offset = 0.75f - halfCamp; offset <= halfCamp - 0.75f; offset += 0.5f)
        {
            var start = WorldGenerator.CampCenter + offset * sideways;
            if (CampBlockers.Blocked(start, Hero.BodyRadius.X, Hero.BodyRadius.Y)) continue;
            var finishLine = halfCamp - 0.6f; // 0.6 cells before the edge
            // It is fine if the hero is stopped at a station, because he can use it.
            if (!CanReachDistanceFromCentre(start, stickDirection: direction, direction, finishLine) && Site.CurrentAct() == Act.None)
                problems.Add($"out {direction} from row {offset}: held at {HeroPosition - WorldGenerator.CampCenter}");
        }
    }

    /// <summary>For each cell of one edge of the camp, walks in through a tunnel that is one cell wide, straight and at an angle.</summary>
    private void WalkIntoCampThroughTunnels(Vector2 direction, Problems problems)
    {
        var (halfCamp, sideways) = (Field.CampSize / 2, new Vector2(direction.Y, direction.X));
        for (var offset = 1.5f - halfCamp; offset <= halfCamp - 1.5f; offset++)
        {
            var tunnelEnd = WorldGenerator.CampCenter - halfCamp * direction + offset * sideways;
            DigTunnelToCamp(tunnelEnd, direction, sideways);
            var startInTunnel = tunnelEnd - 2 * direction;
            var finishLine = 1.5f - halfCamp; // 1.5 cells behind the edge through which the hero comes in
            foreach (var sidewaysTilt in new[] { 0, 0.5f, -0.5f })
                if (!CanReachDistanceFromCentre(startInTunnel, stickDirection: direction + sidewaysTilt * sideways, direction, finishLine))
                    problems.Add($"home {direction} in row {offset}, leaning {sidewaysTilt}: held at {HeroPosition - WorldGenerator.CampCenter}");
        }
    }

    /// <summary>Digs a tunnel of three cells through rock. It leads in this direction, and ends at the edge of the camp.</summary>
    private static void DigTunnelToCamp(Vector2 end, Vector2 direction, Vector2 sideways)
    {
        for (var cellsOutside = 0.5f; cellsOutside < 3; cellsOutside++)
        {
            for (var side = -1; side <= 1; side++)
            {
                var cell = CellPos.FromPoint(end - cellsOutside * direction + side * sideways);
                World.Set(cell.X, cell.Y, side == 0 ? CellData.Floor : CellData.Wall(WallType.Rock, 0));
            }
        }
    }

    /// <summary>Tilts the stick for at most four seconds. Returns whether the hero crossed a line at this distance from the camp's centre.</summary>
    /// <param name="distanceFromCentre">Negative for a line that the hero crosses before he comes to the centre.</param>
    private bool CanReachDistanceFromCentre(Vector2 start, Vector2 stickDirection, Vector2 directionFromCentre, float distanceFromCentre)
    {
        HeroPosition = start;
        Input.ReportStick(stickDirection);
        return Game.RunUntil(() => Vector2.Dot(HeroPosition - WorldGenerator.CampCenter, directionFromCentre) > distanceFromCentre, maxSeconds: 4);
    }

    [Fact]
    public void AnErrorDuringTheLevelUpUnlocksTheHero()
    {
        OpenField(CreateSave(campLevel: 1));
        // The level-up opens ground, which raises this event. So the error happens in the middle of the level-up.
        World.CellChanged += static (_, _) => throw new InvalidOperationException("provoked");
        Site.LevelUp(free: true);
        Assert.True(Hero.InputLocked);
        Game.RunSeconds(4);
        Assert.False(Hero.InputLocked || Site.Busy);
        ExpectedLoggedErrorCount = 1;
    }

    private static List<Vector2> GetReachablePositions(Vector2 start)
    {
        const float Step = 0.25f; // in cells
        // Both collections contain positions relative to the start, counted in steps.
        var seen = new HashSet<(int, int)> { (0, 0) };
        var open = new Queue<(int X, int Y)>([(0, 0)]);
        var reached = new List<Vector2>();
        while (open.TryDequeue(out var at))
        {
            reached.Add(start + new Vector2(at.X, at.Y) * Step);
            foreach (var (x, y) in new[] { (at.X + 1, at.Y), (at.X - 1, at.Y), (at.X, at.Y + 1), (at.X, at.Y - 1) })
            {
                var neighbour = start + new Vector2(x, y) * Step;
                if (!Field.InCampArea(neighbour) || Hero.HitsTerrain(neighbour)) continue;
                if (CampBlockers.Blocked(neighbour, Hero.BodyRadius.X, Hero.BodyRadius.Y)) continue;
                if (seen.Add((x, y))) open.Enqueue((x, y));
            }
        }
        return reached;
    }
}
