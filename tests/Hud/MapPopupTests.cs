using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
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
    private static readonly Vector2 NorthOfCamp = new(1000.5f, 1060.5f);

    private MapPopup map = null!;

    /// <summary>Shows where the mission is. If that is out of view, the ring is at the map's edge, and missionArrow is visible beside it.</summary>
    private UiRect MissionRing => ListVisible(map.ghostLayer).Last(); // This layer contains only rings. The mission's ring is drawn last.

    private UiRect NextBoss => ListVisible(map.bossLayer).Last(); // drawn after all other bosses

    public MapPopupTests() => LoadTablesAndAtlases();

    [Theory]
    [InlineData(1000, 1060, true)]
    [InlineData(1000, 1003, false)] // too close to the camp
    [InlineData(988, 1069, false)]  // in front of a boss
    [InlineData(1000, 1085, false)] // too close to another pin
    public void APinIsSetOnlyFarFromCampBossesAndOtherPins(float x, float y, bool isSet)
    {
        OpenMap(new() { Camp = { Waypoints = [null, CreatePin(1000, 1080)] } }, new Vector2(x + 0.5f, y + 0.5f));
        // Only the tutorial listens to the event SaveTried. The button must also work when nothing listens.
        map.saveBtn.onTap!();
        Assert.Equal(isSet ? 2 : 1, Waypoints.Saved());
    }

    [Fact]
    public void APinIsRemovedByTwoTapsInARow()
    {
        OpenMap(new() { Camp = { Waypoints = [CreatePin(1010, 1060)] } }, NorthOfCamp);
        // A tap on the pin opens a question with a trash button. The picture of a pin is above its point.
        Tap(FindPin(1).ToScreen(new(0, 20)));
        // The first two taps on the trash button don't remove the pin, because there is another tap between them.
        (UiRect TappedElement, int PinsLeft)[] taps = [(map.trash.Area, 1), (map.confirmTitle.Area, 1), (map.trash.Area, 1), (map.trash.Area, 0)];
        foreach (var (tappedElement, pinsLeft) in taps)
        {
            WaitWhilePlayerReadsScreen();
            Tap(tappedElement);
            Assert.Equal(pinsLeft, Waypoints.Saved());
        }
    }

    [Fact]
    public void FingersMoveAndZoomTheMapWithinTheWorld()
    {
        // Two pins near the hero, and one near each of two corners of the world.
        Waypoint?[] pins = [CreatePin(1010, 1060), CreatePin(1030, 1060), CreatePin(1490, 1497), CreatePin(510, 503)];
        OpenMap(new() { Camp = { Waypoints = [.. pins] } }, NorthOfCamp);
        // The drag begins on a pin. It mustn't count as a tap, which would select the pin.
        var (finger, pinBefore) = (FindPin(1).ToScreen(new(0, 20)), FindPin(1).Position);
        MoveFinger(finger: 1, PointerAction.Press, finger);
        MoveFinger(finger: 1, PointerAction.Move, finger + new Vector2(-60, 45));
        AssertNear(pinBefore + new Vector2(-60, 45) / Screen.PixelsPerDesignPixel, FindPin(1).Position, 0.01f);

        // Half the distance between the fingers halves the distance between the pins.
        var distanceBefore = FindPin(2).Position - FindPin(1).Position;
        MoveFinger(finger: 2, PointerAction.Press, finger + new Vector2(140, 45));
        MoveFinger(finger: 2, PointerAction.Move, finger + new Vector2(40, 45));
        AssertNear(distanceBefore / 2, FindPin(2).Position - FindPin(1).Position, 0.01f);
        MoveFinger(finger: 2, PointerAction.Release, finger);
        MoveFinger(finger: 1, PointerAction.Release, finger);
        Assert.False(map.confirm.IsActiveInScene);

        // Throw the map towards two corners of the world, each with a pin. The map stops there, so the pin is in view.
        foreach (var (cornerPin, throwPx) in ((int, float)[])[(3, -300), (4, 300)])
        {
            var middle = map.markers.ToScreen(map.markers.LocalRect.Center);
            for (var i = 0; i < 40; i++)
            {
                MoveFinger(finger: 1, PointerAction.Press, middle);
                MoveFinger(finger: 1, PointerAction.Move, middle + new Vector2(throwPx));
                MoveFinger(finger: 1, PointerAction.Release, middle + new Vector2(throwPx));
                // Turn the mouse wheel now and then, because zooming must not move the map out of the world either.
                Input.ReportWheel(i % 3 - 1);
            }
            Game.RunSeconds(1);
            Assert.True(map.markers.ContainsScreenPoint(FindPin(cornerPin).ToScreen(FindPin(cornerPin).LocalRect.Center)));
        }

        // The button that returns to the hero also stops a map that still slides.
        finger = map.markers.ToScreen(map.markers.LocalRect.Center);
        MoveFinger(finger: 1, PointerAction.Press, finger);
        MoveFinger(finger: 1, PointerAction.Move, finger + new Vector2(60));
        MoveFinger(finger: 1, PointerAction.Release, finger + new Vector2(60));
        map.here.onTap!();
        RunFrames();
        pinBefore = FindPin(1).Position;
        RunFrames(20);
        AssertNear(pinBefore, FindPin(1).Position, 0.01f);
    }

    [Fact]
    public void TheMapShowsBeatenBossesAndAlwaysTheNextOne()
    {
        OpenMap(new() { Cave = new() { V = CaveData.Version, Seed = 7, BossDown = ["slime", "mine"] } }, NorthOfCamp);
        Assert.Equal([true, true, false], Bosses().Select(static boss => boss.check.Object.IsActive).OrderDescending());
        var nextBoss = Bosses().Single(static boss => !boss.check.Object.IsActive).Area;
        Assert.True(map.markers.ContainsScreenPoint(nextBoss.ToScreen(nextBoss.LocalRect.Center)));
        Assert.True(map.bossArrow.Object.IsActiveInScene);
        // The next boss lives far to the left. An arrow that points to the left has an angle of 180 degrees.
        Assert.InRange(MathF.Abs(map.bossArrow.Object.RotationDegrees), 160, 180);
        // Drag the map until the next boss's lair is in view. The arrow disappears. The beaten bosses, which have a tick (check), are out of view.
        map.drag.OnDragged!(new Vector2(800, 0));
        RunFrames();
        Assert.False(Bosses().Single().check.Object.IsActive);
        Assert.False(map.bossArrow.Object.IsActiveInScene);

        IEnumerable<MapBoss> Bosses() =>
            map.bossLayer.Object.Children.Where(static child => child.IsActiveInScene).Select(static child => child.Get<MapBoss>()!);
    }

    [Fact]
    public void AnArrowPointsToTheRingOfTheMissionUntilItIsInView()
    {
        var spiritMission = Array.FindIndex([.. MissionBalance.List], static mission => mission.Goal.Type == "spirit");
        var save = new UserData { Camp = { MissionIndex = spiritMission }, Cave = new() { V = CaveData.Version, Seed = 7 } };
        OpenMap(save, new Vector2(1000.5f, 700.5f));
        // The ring is far to the left. An arrow that points to the left has an angle of 180 degrees.
        Assert.True(map.missionArrow.Object.IsActiveInScene);
        Assert.InRange(MathF.Abs(map.missionArrow.Object.RotationDegrees), 160, 180);
        for (var i = 0; i < 5; i++) map.zoomOut.onTap!();
        Game.RunSeconds(0.5f);
        Assert.False(map.missionArrow.Object.IsActiveInScene);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void AMissionRingAtTheEdgeHasANameAndIsNeverCovered(int awakeSpiritCount)
    {
        // The number of spirits decides which mission is next, and so where its ring is.
        var mission = OpenMapAndGetSpiritMission(awakeSpiritCount);
        map.drag.OnDragged!(new Vector2(600, 600)); // The zigzag begins to the lower left of the camp.
        for (var i = 0; i < 100; i++)
        {
            // Drag the map in a zigzag of ten rows. After each step, the signs at the edge have time to find their positions.
            const float StepPx = 130;
            var isEndOfRow = i % 10 == 9;
            var stepX = i / 10 % 2 == 0 ? -StepPx : StepPx;
            map.drag.OnDragged!(isEndOfRow ? new Vector2(0, -StepPx) : new Vector2(stepX, 0));
            Game.RunSeconds(2);
            var isRingAtEdge = map.missionArrow.Object.IsActiveInScene;
            if (!isRingAtEdge) continue;
            var ring = MissionRing.GetRectIn(map.markers);
            var name = ListVisible(map.labelLayer).Single(label => label.Object.Get<Label>()!.Text == mission.Title).GetRectIn(map.markers);
            var signs = ListVisible(map.bossLayer, map.pinLayer, map.layerAbovePins, map.labelLayer).Append(map.campMark);
            Assert.DoesNotContain(signs, sign => sign.GetRectIn(map.markers).Overlaps(ring));
            var compass = map.compassRose.GetRectIn(map.markers);
            Assert.False(map.compassRose.Object.IsActive && (compass.Overlaps(ring) || compass.Overlaps(name)));
        }
    }

    [Fact]
    public void TheNextBossAndTheMissionRingSlideWithTheMapAndNeverJump()
    {
        const float LongestStepPx = 40;
        OpenMapAndGetSpiritMission(awakeSpiritCount: 1);
        foreach (var dragPerFrame in (Vector2[])[new(8, 6), new(-10, 0), new(6, -8), new(-8, -6), new(0, 10)])
        {
            for (var i = 0; i < 60; i++)
            {
                var (boss, ring) = (NextBoss.Position, MissionRing.Position);
                var wasRingAtEdge = map.missionArrow.Object.IsActiveInScene;
                map.drag.OnDragged!(dragPerFrame);
                RunFrames();
                AssertNear(boss, NextBoss.Position, LongestStepPx);
                if (wasRingAtEdge && map.missionArrow.Object.IsActiveInScene) AssertNear(ring, MissionRing.Position, LongestStepPx);
            }
            Game.RunSeconds(2);
        }
    }

    [Fact]
    public void TheMapZoomsOutToALostBagOnlyTheFirstTime()
    {
        var lostBag = new LostBagSave { X = 1260, Y = 740, Mats = { ["stone"] = 3 } };
        OpenMap(new() { Cave = new() { V = CaveData.Version, Seed = 7, LostBag = lostBag } }, new Vector2(1000.5f, 998.5f));
        Assert.True(IsBagVisible());
        // Open the map again. Now it has its usual zoom, and the bag is too far away to be seen.
        PopupManager.Instance.CloseAll();
        PopupManager.Instance.OpenPopup<MapPopup>();
        RunFrames(2);
        map = PopupManager.Instance.FindOpen<MapPopup>()!;
        Assert.False(IsBagVisible());

        bool IsBagVisible() => map.layerAbovePins.Object.Children.Any(IsVisibleBag);

        // Whether a mark is the lost bag, and nothing covers it.
        bool IsVisibleBag(SceneObject dot)
        {
            if (!dot.IsActiveInScene || dot.Get<MapDot>()!.fill.Color != FieldLostBag.MapColor) return false;
            // Only the map itself may be at this point of the screen, not a button or a sign that covers it.
            var topGraphic = Canvas.FindGraphicAt(dot.Get<UiRect>()!.ToScreen(Vector2.Zero));
            return topGraphic != null && topGraphic.Object.IsSelfOrDescendantOf(map.drag.Object);
        }
    }

    [Theory]
    // Dragging the map moves the bag and the boss to different edges of the view.
    [InlineData(0, 0)]
    [InlineData(280, 0)]
    [InlineData(0, 250)]
    [InlineData(-250, -250)]
    public void TheNamesOfTheLostBagAndTheNextBossAreWhollyVisible(float dragX, float dragY)
    {
        // The bag is in the boss's lair, and pins and the hero are there, too.
        var (bossName, lair) = (FieldLairs.FindNextLair(null)!.Name, FieldLairs.FindNextLair(null)!.Center);
        OpenMap(new()
        {
            Camp = { Waypoints = [CreatePin(lair.X, lair.Y - 4), CreatePin(lair.X + 8, lair.Y - 3), CreatePin(lair.X - 8, lair.Y + 8)] },
            Cave = new() { V = CaveData.Version, Seed = 7, LostBag = new() { X = lair.X + 8, Y = lair.Y - 1, Mats = { ["stone"] = 3 } } },
        }, lair);
        map.drag.OnDragged!(new Vector2(dragX, dragY));
        RunFrames();
        var view = map.markers.LocalRect;
        var labels = ListVisible(map.labelLayer).Select(static label => label.Object.Get<Label>()!).ToList();
        foreach (var name in (ReadOnlySpan<string>)[Loc.Get("map_lost_bag"), bossName])
        {
            var area = labels.Single(label => label.Text.EndsWith(name, StringComparison.Ordinal)).Area.GetRectIn(map.markers);
            Assert.Equal(area, area.Intersect(view));
            Assert.False(area.Overlaps(map.zoomIn.Area.GetRectIn(map.markers)) || area.Overlaps(map.here.Area.GetRectIn(map.markers)));
        }
    }

    [Fact]
    public void TheButtonsNeverCoverNamesOrTheNextBoss()
    {
        OpenMap(new(), FieldLairs.FindNextLair(null)!.Center + new Vector2(-50, 50));
        var buttons = map.zoomIn.Area.GetRectIn(map.markers).Union(map.here.Area.GetRectIn(map.markers));
        // The boss is to the lower right of the hero, like the buttons on the map. Drag the map so that the boss passes the buttons.
        for (var i = 0; i < 25; i++)
        {
            map.drag.OnDragged!(new Vector2(11, -11));
            RunFrames();
            var signs = map.bossLayer.Object.Children.Concat(map.labelLayer.Object.Children).Where(static sign => sign.IsActiveInScene);
            Assert.DoesNotContain(signs, sign => sign.Get<UiRect>()!.GetRectIn(map.markers).Overlaps(buttons));
        }
    }

    [Fact]
    public void TwoNamesInOneLineAreNeverReadAsOne()
    {
        // The whole world is explored, so there are names everywhere.
        var beatenBosses = FieldLairs.All.Select(static lair => lair.Id);
        OpenMap(new() { Cave = new() { V = CaveData.Version, Seed = 7, BossDown = [.. beatenBosses] } }, NorthOfCamp);
        for (var y = WorldGenerator.WorldMin; y < WorldGenerator.WorldMax; y++)
            for (var x = WorldGenerator.WorldMin; x < WorldGenerator.WorldMax; x++) Field.Sight!.MarkSeen(x, y);
        var neighbourCount = 0;
        var neighboursTooClose = new List<string>();
        for (var zoom = 0; zoom < 4; zoom++)
        {
            for (var i = 0; i < 40; i++)
            {
                // Drag the map in a zigzag.
                map.drag.OnDragged!(new Vector2(i / 10 % 2 == 0 ? 90 : -90, i % 10 == 9 ? 90 : 0));
                RunFrames();
                CheckNeighbours();
            }
            map.zoomOut.onTap!();
            Game.RunSeconds(0.5f);
        }
        Assert.True(neighbourCount > 100, $"only {neighbourCount} names beside each other");
        Assert.Empty(neighboursTooClose.Distinct());

        void CheckNeighbours()
        {
            const float SmallestGapPx = 12;
            var names = ListVisible(map.labelLayer).Select(label => (label.Object.Get<Label>()!.Text, Area: label.GetRectIn(map.markers)))
                .OrderBy(static name => name.Area.X).ToList();
            foreach (var (index, (text, area)) in names.Index())
            {
                // Compare each name with those farther to the right. The list is sorted.
                foreach (var (otherText, otherArea) in names.Skip(index + 1))
                {
                    var isInSameLine = otherArea.Bottom < area.Top && area.Bottom < otherArea.Top;
                    if (!isInSameLine) continue;
                    neighbourCount++;
                    var gap = otherArea.Left - area.Right;
                    if (gap < SmallestGapPx) neighboursTooClose.Add($"{text}|{otherText}: {gap:0}");
                }
            }
        }
    }

    [Fact]
    public void TheBackKeyClosesTheConfirmationBeforeTheMap()
    {
        OpenMap(new(), NorthOfCamp);
        map.campBtn.onTap!();
        Assert.True(map.CampConfirmOpen);
        PopupManager.Instance.TryCloseTopByBackKey();
        Assert.False(map.CampConfirmOpen);
        Assert.True(PopupManager.Instance.IsOpen<MapPopup>());
        PopupManager.Instance.TryCloseTopByBackKey();
        Assert.False(PopupManager.Instance.IsOpen<MapPopup>());
    }

    [Fact]
    public void TravellingToAPinInAWallCostsAFeatherAndEndsBesideTheWall()
    {
        OpenMap(new() { Currency = { Feathers = 2 }, Camp = { Waypoints = [CreatePin(1040.5f, 1060.5f)] } }, new Vector2(1000.5f, 1040.5f));
        // There is a wall where the pin is, and a free cell beside it.
        World.Set(1040, 1060, CellData.Wall(WallType.Stone, 0));
        World.Set(1041, 1060, CellData.Floor);
        TravelToCampOrFirstPin(toCamp: false);
        Assert.Equal(1, Waypoints.Feathers);
        Assert.True(Vector2.Distance(HeroPosition, new(1040.5f, 1060.5f)) < 2);
        Assert.False(World.Blocks((int)HeroPosition.X, (int)HeroPosition.Y));
    }

    [Fact]
    public void WithoutFeathersOnlyTheFreeTripOfTheTutorialIsPossible()
    {
        OpenMap(new() { Currency = { Feathers = 0 } }, NorthOfCamp);
        TravelToCampOrFirstPin(toCamp: true);
        Assert.True(MapPopup.CampDistance > 50);
        MapPopup.FreeCampTrip = true;
        TravelToCampOrFirstPin(toCamp: true);
        Assert.True(MapPopup.CampDistance < 3);
        Assert.Equal(0, Waypoints.Feathers);
    }

    [Theory]
    [InlineData(400, 1060)]
    [InlineData(1000, 1e20f)]
    [InlineData(float.NaN, 1060)]
    public void PinsOutsideTheWorldAreRemovedAndALostBagThereMovesToTheCamp(float x, float y)
    {
        OpenMap(new()
        {
            Camp = { Waypoints = [new Waypoint { Name = "Nowhere", X = x, Y = y }, CreatePin(1000, 1080)] },
            Cave = new() { V = CaveData.Version, Seed = 7, LostBag = new() { X = x, Y = y, Mats = { ["stone"] = 3 } } },
        }, NorthOfCamp);
        // The first pin is gone. The second one, which is called "There", is left.
        Assert.Null(Waypoints.At(0));
        Assert.Equal("There", Waypoints.At(1)?.Name);
        Field.Teleport(Field.HomeSpot);
        PopupManager.Instance.CloseAll();
        Assert.True(Game.RunUntil(static () => Inventory.Count("stone") == 3, maxSeconds: 120));
    }

    [Fact]
    public void AHeroWhoFaintsWhileTheScreenFadesDoesNotTravelAndKeepsHisFeather()
    {
        OpenMap(new() { Currency = { Feathers = 1 } }, NorthOfCamp);
        map.campBtn.onTap!();
        map.goBtn.onTap!();
        Field.HeroHealth!.Hurt(1_000_000, HeroPosition);
        RunFrames(60);
        Assert.Equal(1, Waypoints.Feathers);
        Assert.True(MapPopup.CampDistance > 50);
    }

    private void OpenMap(UserData save, Vector2 heroPosition)
    {
        OpenField(save);
        Field.Teleport(heroPosition);
        PopupManager.Instance.OpenPopup<MapPopup>();
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsAnyOpen, maxSeconds: 60));
        map = PopupManager.Instance.FindOpen<MapPopup>()!;
        RunFrames(2);
    }

    /// <summary>Opens the map in the camp. Only the last boss is left, and the mission is to wake the next spirit.</summary>
    private MissionBalance.Mission OpenMapAndGetSpiritMission(int awakeSpiritCount)
    {
        // The missions to wake a spirit follow each other.
        var missionIndex = Array.FindIndex([.. MissionBalance.List], static mission => mission.Goal.Type == "spirit") + awakeSpiritCount;
        // Signs that might cover the mission's ring: three pins, and the twins. They are the only boss left, and live in hell, like the spirits.
        OpenMap(new()
        {
            Camp = { MissionIndex = missionIndex, Waypoints = [CreatePin(990, 960), CreatePin(1040, 1000), CreatePin(960, 1020)] },
            Cave = new()
            {
                V = CaveData.Version, Seed = 7, BossDown = [.. FieldLairs.All.Select(static lair => lair.Id).Where(static id => id != "twins")],
                HellAwake = [.. FieldShrineMaps.HellSites.Take(awakeSpiritCount).Select(static site => site.Id)],
            },
        }, new Vector2(1000.5f, 998.5f));
        return MissionBalance.Get(missionIndex)!;
    }

    private static IEnumerable<UiRect> ListVisible(params UiRect[] layers) =>
        layers.SelectMany(static layer => layer.Object.Children).Where(static child => child.IsActiveInScene).Select(static child => child.Get<UiRect>()!);

    private UiRect FindPin(int number) =>
        map.pinLayer.Object.Children.Select(static child => child.Get<MapPin>()!).First(pin => pin.number.Text == $"{number}").Area;

    private void MoveFinger(int finger, PointerAction action, Vector2 at)
    {
        Input.ReportPointer(finger, action, at);
        RunFrames();
    }

    private static Waypoint CreatePin(float x, float y) => new() { Name = "There", X = x, Y = y };

    /// <summary>Tries to travel to the camp, or to the first pin.</summary>
    private void TravelToCampOrFirstPin(bool toCamp)
    {
        if (PopupManager.Instance.FindOpen<MapPopup>() == null) OpenMap(UserDataManager.Instance.Data, HeroPosition);
        if (toCamp) map.campBtn.onTap!();
        else map.pinLayer.Object.GetInSelfOrChildren<MapPin>()!.button.Click();
        map.goBtn.onTap!();
        Game.RunSeconds(1);
    }
}
