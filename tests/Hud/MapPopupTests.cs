using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class MapPopupTests : FieldTest
{
    private MapPopup map = null!;

    public MapPopupTests() => LoadTablesAndAtlases();

    [Theory]
    [InlineData(1000, 1060, true)]
    [InlineData(1000, 1003, false)] // the camp is near
    [InlineData(988, 1069, false)]  // before a boss
    [InlineData(1000, 1085, false)] // another pin is near
    public void APlaceIsKeptOnlyWhereItHelps(float x, float y, bool kept)
    {
        Open(new() { Camp = { Waypoints = [null, new Waypoint { Name = "There", X = 1000, Y = 1080 }] } }, new Vector2(x + 0.5f, y + 0.5f));
        map.saveBtn.onTap!(); // and nobody listens, as after the tutorial
        Assert.Equal(kept ? 2 : 1, Waypoints.Saved());
    }

    [Fact]
    public void APinIsThrownAwayByTwoTapsInARow()
    {
        Open(new() { Camp = { Waypoints = [At(1010, 1060)] } }, new Vector2(1000.5f, 1060.5f));
        Tap(Pin(1).ToScreen(new(0, 20)));
        foreach (var (place, left) in ((UiRect, int)[])[(map.trash.Area, 1), (map.confirmTitle.Area, 1), (map.trash.Area, 1), (map.trash.Area, 0)])
        {
            WaitBeforeTap();
            Tap(place);
            Assert.Equal(left, Waypoints.Saved());
        }
    }

    [Fact]
    public void FingersMoveAndZoomTheMapWhichNeverLeavesTheWorld()
    {
        Open(new() { Camp = { Waypoints = [At(1010, 1060), At(1030, 1060), At(1490, 1497), At(510, 503)] } }, new Vector2(1000.5f, 1060.5f));
        // It begins on a pin, which a tap would choose.
        var (finger, pin) = (Pin(1).ToScreen(new(0, 20)), Pin(1).Position);
        Finger(1, PointerAction.Press, finger);
        Finger(1, PointerAction.Move, finger + new Vector2(-60, 45));
        AssertNear(pin + new Vector2(-60, 45) / Screen.Scale, Pin(1).Position, 0.01f);

        var apart = Pin(2).Position - Pin(1).Position;
        Finger(2, PointerAction.Press, finger + new Vector2(140, 45));
        Finger(2, PointerAction.Move, finger + new Vector2(40, 45));
        AssertNear(apart / 2, Pin(2).Position - Pin(1).Position, 0.01f);
        Finger(2, PointerAction.Release, finger);
        Finger(1, PointerAction.Release, finger);
        Assert.False(map.confirm.IsActiveInScene);

        // Thrown wildly to two corners of the world, which then stand within the view.
        foreach (var (corner, way) in ((int, float)[])[(3, -300), (4, 300)])
        {
            var middle = map.markers.ToScreen(map.markers.LocalRect.Center);
            for (var i = 0; i < 40; i++)
            {
                Finger(1, PointerAction.Press, middle);
                Finger(1, PointerAction.Move, middle + new Vector2(way));
                Finger(1, PointerAction.Release, middle + new Vector2(way));
                Input.ReportWheel(i % 3 - 1);
            }
            Game.RunSeconds(1);
            Assert.True(map.markers.ContainsScreenPoint(Pin(corner).ToScreen(Pin(corner).LocalRect.Center)));
        }

        // The way back to the hero ends a throw.
        finger = map.markers.ToScreen(map.markers.LocalRect.Center);
        Finger(1, PointerAction.Press, finger);
        Finger(1, PointerAction.Move, finger + new Vector2(60));
        Finger(1, PointerAction.Release, finger + new Vector2(60));
        map.here.onTap!();
        RunFrames();
        pin = Pin(1).Position;
        RunFrames(20);
        AssertNear(pin, Pin(1).Position, 0.01f);
    }

    [Fact]
    public void OnlyBeatenBossesAndTheNextOneAreShownWhoIsNeverOutOfView()
    {
        Open(new() { Cave = new() { V = CaveData.Version, Seed = 7, BossDown = ["slime", "mine"] } }, new Vector2(1000.5f, 1060.5f));
        Assert.Equal([true, true, false], Bosses().Select(static b => b.check.Object.IsActive).OrderDescending());
        var next = Bosses().Single(static b => !b.check.Object.IsActive).Area;
        Assert.True(map.markers.ContainsScreenPoint(next.ToScreen(next.LocalRect.Center)) && map.bossArrow.Object.IsActiveInScene);
        // Far to the left he lives.
        Assert.InRange(MathF.Abs(map.bossArrow.Object.Rotation), 160, 180);
        map.drag.OnDragged!(new Vector2(800, 0));
        RunFrames();
        Assert.True(Bosses().Single() is { check.Object.IsActive: false } && !map.bossArrow.Object.IsActiveInScene);

        IEnumerable<MapBoss> Bosses() => map.bossLayer.Object.Children.Where(static c => c.IsActiveInScene).Select(static c => c.Get<MapBoss>()!);
    }

    [Fact]
    public void AnArrowLeadsToTheRingOfTheMission()
    {
        var spirit = Array.FindIndex([.. MissionBalance.List], static m => m.Goal.Type == "spirit");
        Open(new() { Camp = { MissionIndex = spirit }, Cave = new() { V = CaveData.Version, Seed = 7 } }, new Vector2(1000.5f, 700.5f));
        Assert.True(map.missionArrow.Object.IsActiveInScene);
        Assert.InRange(MathF.Abs(map.missionArrow.Object.Rotation), 160, 180);
        for (var i = 0; i < 5; i++) map.zoomOut.onTap!();
        Game.RunSeconds(0.5f);
        Assert.False(map.missionArrow.Object.IsActiveInScene);
    }

    /// <summary>Wherever the map is dragged and then rests, with the next boss at its edge as well.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void TheRingOfTheMissionIsNamedAndNothingLiesOnItWhileItWaits(int awake)
    {
        var mission = OpenForSpirit(awake);
        map.drag.OnDragged!(new Vector2(600, 600));
        for (var i = 0; i < 100; i++)
        {
            map.drag.OnDragged!(i % 10 == 9 ? new Vector2(0, -130) : new Vector2(i / 10 % 2 == 0 ? -130 : 130, 0));
            Game.RunSeconds(2);
            if (!map.missionArrow.Object.IsActiveInScene) continue;
            var ring = Shown(map.ghostLayer).Last().GetRectIn(map.markers);
            var name = Shown(map.labelLayer).Single(label => label.Object.Get<Label>()!.Text == mission.Title).GetRectIn(map.markers);
            var signs = Shown(map.bossLayer, map.pinLayer, map.searchedLayer, map.labelLayer).Append(map.campMark);
            Assert.DoesNotContain(signs, sign => sign.GetRectIn(map.markers).Overlaps(ring));
            Assert.False(map.compassRose.Object.IsActive && map.compassRose.GetRectIn(map.markers) is var rose && (rose.Overlaps(ring) || rose.Overlaps(name)));
        }
    }

    /// <summary>Ten pixels a frame move them by little more.</summary>
    [Fact]
    public void TheNextBossAndTheRingSlideWithTheMap()
    {
        OpenForSpirit(1);
        foreach (var way in (Vector2[])[new(8, 6), new(-10, 0), new(6, -8), new(-8, -6), new(0, 10)])
        {
            for (var i = 0; i < 60; i++)
            {
                var (boss, ring) = (Shown(map.bossLayer).Last().Position, Shown(map.ghostLayer).Last().Position);
                var waited = map.missionArrow.Object.IsActiveInScene;
                map.drag.OnDragged!(way);
                RunFrames();
                AssertNear(boss, Shown(map.bossLayer).Last().Position, 40);
                if (waited && map.missionArrow.Object.IsActiveInScene) AssertNear(ring, Shown(map.ghostLayer).Last().Position, 40);
            }
            Game.RunSeconds(2);
        }
    }

    [Fact]
    public void ABagThatWasLostFarAwayIsInViewTheFirstTime()
    {
        Open(new() { Cave = new() { V = CaveData.Version, Seed = 7, LostBag = new() { X = 1260, Y = 740, Mats = { ["stone"] = 3 } } } }, new Vector2(1000.5f, 998.5f));
        Assert.True(Shown());
        PopupManager.Instance.CloseAll();
        PopupManager.Instance.OpenPopup<MapPopup>();
        RunFrames(2);
        map = PopupManager.Instance.Find<MapPopup>()!;
        Assert.False(Shown());

        bool Shown() => map.searchedLayer.Object.Children.Any(dot => dot.IsActiveInScene && dot.Get<MapDot>()!.fill.Color == FieldLostBag.MapColor
            && Canvas.FindGraphicAt(dot.Get<UiRect>()!.ToScreen(Vector2.Zero)) is { } top && top.Object.IsSelfOrDescendantOf(map.drag.Object));
    }

    /// <summary>Pins stand upon both, the hero stands in the lair, and both lie at edges of the view in turn.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(280, 0)]
    [InlineData(0, 250)]
    [InlineData(-250, -250)]
    public void TheLostBagAndTheNextBossAreNamedWholeWhateverStandsThere(float panX, float panY)
    {
        var (next, lair) = (FieldLairs.Next(null)!.Name, FieldLairs.Next(null)!.Center);
        Open(new()
        {
            Camp = { Waypoints = [At(lair.X, lair.Y - 4), At(lair.X + 8, lair.Y - 3), At(lair.X - 8, lair.Y + 8)] },
            Cave = new() { V = CaveData.Version, Seed = 7, LostBag = new() { X = lair.X + 8, Y = lair.Y - 1, Mats = { ["stone"] = 3 } } },
        }, lair);
        map.drag.OnDragged!(new Vector2(panX, panY));
        RunFrames();
        var (view, names) = (map.markers.LocalRect, map.labelLayer.Object.Children.Where(static c => c.IsActiveInScene).Select(static c => c.Get<Label>()!).ToList());
        foreach (var name in (ReadOnlySpan<string>)[Loc.Get("map_lost_bag"), next])
        {
            var room = names.Single(label => label.Text.EndsWith(name, StringComparison.Ordinal)).Area.GetRectIn(map.markers);
            Assert.Equal(room, room.Intersect(view));
            Assert.False(room.Overlaps(map.zoomIn.Area.GetRectIn(map.markers)) || room.Overlaps(map.here.Area.GetRectIn(map.markers)));
        }
    }

    /// <summary>Wherever the map is dragged.</summary>
    [Fact]
    public void NeitherNamesNorTheNextBossHideBehindTheButtons()
    {
        Open(new(), FieldLairs.Next(null)!.Center + new Vector2(-50, 50));
        var buttons = map.zoomIn.Area.GetRectIn(map.markers).Union(map.here.Area.GetRectIn(map.markers));
        for (var i = 0; i < 25; i++)
        {
            map.drag.OnDragged!(new Vector2(11, -11));
            RunFrames();
            var signs = map.bossLayer.Object.Children.Concat(map.labelLayer.Object.Children).Where(static sign => sign.IsActiveInScene);
            Assert.DoesNotContain(signs, sign => sign.Get<UiRect>()!.GetRectIn(map.markers).Overlaps(buttons));
        }
    }

    /// <summary>Two names beside each other would read as one. The whole world is explored, so names are everywhere.</summary>
    [Fact]
    public void NamesInOneLineStayApart()
    {
        Open(new() { Cave = new() { V = CaveData.Version, Seed = 7, BossDown = [.. FieldLairs.All.Select(static lair => lair.Id)] } }, new Vector2(1000.5f, 1060.5f));
        for (var y = WorldGenerator.WorldMin; y < WorldGenerator.WorldMax; y++)
            for (var x = WorldGenerator.WorldMin; x < WorldGenerator.WorldMax; x++) Field.Sight!.MarkSeen(x, y);
        var (pairs, tight) = (0, new List<string>());
        for (var zoom = 0; zoom < 4; zoom++)
        {
            for (var i = 0; i < 40; i++)
            {
                map.drag.OnDragged!(new Vector2(i / 10 % 2 == 0 ? 90 : -90, i % 10 == 9 ? 90 : 0));
                RunFrames();
                var names = Shown(map.labelLayer).Select(label => (label.Object.Get<Label>()!.Text, Room: label.GetRectIn(map.markers))).OrderBy(static name => name.Room.X).ToList();
                foreach (var (k, (text, room)) in names.Index())
                {
                    foreach (var (next, other) in names.Skip(k + 1).Where(other => other.Room.Overlaps(room with { X = -9999, Width = 19999 })))
                    {
                        pairs++;
                        if (other.Left - room.Right < 12) tight.Add($"{text}|{next}: {other.Left - room.Right:0}");
                    }
                }
            }
            map.zoomOut.onTap!();
            Game.RunSeconds(0.5f);
        }
        Assert.True(pairs > 100, $"only {pairs} names beside each other");
        Assert.Empty(tight.Distinct());
    }

    [Fact]
    public void TheBackKeyClosesTheQuestionBeforeTheMap()
    {
        Open(new(), new Vector2(1000.5f, 1060.5f));
        map.campBtn.onTap!();
        Assert.True(map.CampConfirmOpen);
        PopupManager.Instance.TryCloseTopByBackKey();
        Assert.True(!map.CampConfirmOpen && PopupManager.Instance.IsOpen<MapPopup>());
        PopupManager.Instance.TryCloseTopByBackKey();
        Assert.False(PopupManager.Instance.IsOpen<MapPopup>());
    }

    [Fact]
    public void AJourneyCostsOneFeatherAndEndsBesideWalls()
    {
        Open(new() { Currency = { Feathers = 2 }, Camp = { Waypoints = [new Waypoint { Name = "There", X = 1040.5f, Y = 1060.5f }] } }, new Vector2(1000.5f, 1040.5f));
        World.Set(1040, 1060, CellData.Wall(WallType.Stone, 0));
        World.Set(1041, 1060, CellData.Floor);
        Travel(0);
        Assert.Equal(1, Waypoints.Feathers);
        Assert.True(Vector2.Distance(HeroPosition, new(1040.5f, 1060.5f)) < 2 && !World.Blocks((int)HeroPosition.X, (int)HeroPosition.Y));
    }

    [Fact]
    public void WithoutFeathersOnlyTheGuidesOwnJourneyIsOpen()
    {
        Open(new() { Currency = { Feathers = 0 } }, new Vector2(1000.5f, 1060.5f));
        Travel(-2);
        Assert.True(MapPopup.CampDistance > 50);
        MapPopup.FreeCampTrip = true;
        Travel(-2);
        Assert.True(MapPopup.CampDistance < 3);
        Assert.Equal(0, Waypoints.Feathers);
    }

    [Theory]
    [InlineData(400, 1060)]
    [InlineData(1000, 1e20f)]
    [InlineData(float.NaN, 1060)]
    public void PlacesOutsideTheWorldAreForgottenAndALostBagComesHome(float x, float y)
    {
        Open(new()
        {
            Camp = { Waypoints = [new Waypoint { Name = "Nowhere", X = x, Y = y }, new Waypoint { Name = "There", X = 1000, Y = 1080 }] },
            Cave = new() { V = CaveData.Version, Seed = 7, LostBag = new() { X = x, Y = y, Mats = { ["stone"] = 3 } } },
        }, new Vector2(1000.5f, 1060.5f));
        Assert.Equal((null, "There"), (Waypoints.At(0), Waypoints.At(1)?.Name));
        Field.Teleport(Field.HomeSpot);
        PopupManager.Instance.CloseAll();
        Assert.True(Game.RunUntil(static () => Inventory.Count("stone") == 3, 120));
    }

    [Fact]
    public void WhoFaintsBeforeItIsDarkStaysAndKeepsHisFeather()
    {
        Open(new() { Currency = { Feathers = 1 } }, new Vector2(1000.5f, 1060.5f));
        map.campBtn.onTap!();
        map.goBtn.onTap!();
        Field.HeroHealth!.Hurt(1_000_000, HeroPosition);
        RunFrames(60);
        Assert.Equal(1, Waypoints.Feathers);
        Assert.True(MapPopup.CampDistance > 50);
    }

    private void Open(UserData save, Vector2 at)
    {
        OpenField(save);
        Field.Teleport(at);
        PopupManager.Instance.OpenPopup<MapPopup>();
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsAnyOpen, 60));
        map = PopupManager.Instance.Find<MapPopup>()!;
        RunFrames(2);
    }

    /// <summary>In the camp, when all bosses but the last are beaten and so many spirits are awake.</summary>
    private MissionBalance.Mission OpenForSpirit(int awake)
    {
        var mission = Array.FindIndex([.. MissionBalance.List], static m => m.Goal.Type == "spirit") + awake;
        Open(new()
        {
            Camp = { MissionIndex = mission, Waypoints = [At(990, 960), At(1040, 1000), At(960, 1020)] },
            Cave = new()
            {
                V = CaveData.Version, Seed = 7, BossDown = [.. FieldLairs.All.Select(static lair => lair.Id).Where(static id => id != "twins")],
                HellAwake = [.. FieldShrineMaps.HellSites.Take(awake).Select(static site => site.Id)],
            },
        }, new Vector2(1000.5f, 998.5f));
        return MissionBalance.Get(mission)!;
    }

    private static IEnumerable<UiRect> Shown(params UiRect[] layers) =>
        layers.SelectMany(static layer => layer.Object.Children).Where(static c => c.IsActiveInScene).Select(static c => c.Get<UiRect>()!);

    private UiRect Pin(int no) =>
        map.pinLayer.Object.Children.Select(static c => c.Get<MapPin>()!).First(pin => pin.number.Text == $"{no}").Area;

    private void Finger(int id, PointerAction action, Vector2 at)
    {
        Input.ReportPointer(id, action, at);
        RunFrames();
    }

    private static Waypoint At(float x, float y) => new() { Name = "There", X = x, Y = y };

    private void Travel(int pin)
    {
        if (PopupManager.Instance.Find<MapPopup>() == null) Open(UserDataManager.Instance.Data, HeroPosition);
        if (pin < 0) map.campBtn.onTap!();
        else map.pinLayer.Object.GetInSelfOrChildren<MapPin>()!.button.Click();
        map.goBtn.onTap!();
        Game.RunSeconds(1);
    }
}
