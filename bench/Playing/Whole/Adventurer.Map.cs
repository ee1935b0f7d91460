using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Shop;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

// The map: pins at places to which the player wants to return, and journeys, which cost a feather.
internal sealed partial class Adventurer
{
    /// <summary>Stands for the camp where otherwise the index of a pin is expected.</summary>
    private const int HomePinIndex = -1;

    /// <summary>Returns the index of a pin within 30 cells, or null.</summary>
    private static int? FindIndexOfPinNear(Vector2 at)
    {
        for (var i = 0; i < Waypoints.MaxSlots; i++)
            if (!Waypoints.Locked(i) && Waypoints.At(i) is { } place && Vector2.Distance(new(place.X, place.Y), at) < 30) return i;
        return null;
    }

    /// <summary>
    /// Teleports to the camp or to a pin if a wanted cell is much nearer to that place than to the player. Returns false if he stayed.
    /// </summary>
    /// <param name="mayUseMapPins">False considers only the journey home.</param>
    private bool TryTeleportNearerTo(Func<CellPos, CellData, bool> isWanted, bool mayUseMapPins = true)
    {
        if (Waypoints.Feathers == 0) return false;
        // Keep the last feathers for when the player is hurt, so the journey must save more seconds when few are left.
        var minSecondsSaved = Waypoints.Feathers switch { <= TeleportsKeptForEmergency => 100, <= FewTeleportsThreshold => 45, _ => 20f };
        var pinByCell = new Dictionary<CellPos, int>();
        if (!field.InCampArea(walker.Position)) pinByCell[CellPos.FromPoint(field.HomeSpot)] = HomePinIndex;
        for (var i = 0; i < Waypoints.MaxSlots && mayUseMapPins; i++)
            if (!Waypoints.Locked(i) && Waypoints.At(i) is { } place) pinByCell[CellPos.FromPoint(new(place.X, place.Y))] = i;
        var way = walker.PathFinder.FindPath(isWanted, allowedLair: null, landingPositions: pinByCell.Keys.Select(static cell => cell.Center), minSecondsSaved);
        if (way == null) return false;
        // The quickest way begins here, or at a landing place if teleporting there saves enough time.
        var start = way[0];
        return start != CellPos.FromPoint(walker.Position) && pinByCell.TryGetValue(start, out var pin) && TryTeleportToPin(pin);
    }

    private bool TryTeleportNearerTo(Vector2 position) => TryTeleportNearerTo((cell, data) => !data.IsSolid && Vector2.Distance(cell.Center, position) < 8);

    private MapPopup? OpenMap()
    {
        for (var i = 0; i < 3; i++)
        {
            driver.Tap(FieldHud.Instance!.regionButton!);
            if (driver.WaitUntil(() => PopupManager.Instance.IsOpen<MapPopup>(), maxSeconds: 3)) return PopupManager.Instance.FindOpen<MapPopup>();
        }
        diary.Warn("the map didn't open");
        return null;
    }

    /// <summary>Sets the pin that a mission asks for, at some distance from the camp.</summary>
    private void SetPinAwayFromCamp()
    {
        if (GetDistanceFromHome(walker.Position) < 40)
            walker.GoToNearest((cell, data) => !data.IsSolid && Vector2.Distance(cell.Center, field.HomeSpot) > 45, shouldStop: HasMoreUrgentTask);
        else if (!TrySetPinHere()) walker.GoTo(walker.Position + random.NextPointInDisc() * 12, within: 1);
    }

    /// <summary>Sets a pin here. If all pins are used, the player first removes the one nearest to the camp. Returns false if that failed.</summary>
    private bool TrySetPinHere()
    {
        if (OpenMap() is not { } map) return false;
        if (Waypoints.FreeIndex() < 0)
        {
            // While the map is being edited, a tap on a pin removes it.
            driver.Tap(map.editBtn);
            var pinNearestToHome = Enumerable.Range(0, Waypoints.MaxSlots).Where(static i => !Waypoints.Locked(i) && Waypoints.At(i) != null)
                .MinBy(i => Vector2.Distance(new(Waypoints.At(i)!.X, Waypoints.At(i)!.Y), field.HomeSpot));
            if (ShowPin(map, pinNearestToHome) is { } old) driver.Tap(old.button.Area, visiblePart: map.markers);
            if (map.doneBtn.Object.IsActiveInScene) driver.Tap(map.doneBtn);
        }
        var before = Waypoints.Saved();
        driver.Tap(map.saveBtn);
        var kept = Waypoints.Saved() > before;
        diary.Report(kept ? $"sets a pin at {walker.Position}" : $"can't set a pin at {walker.Position}: {FieldHud.Instance!.toastText?.Text}");
        driver.CloseScreens();
        return kept;
    }

    /// <summary>Gets free feathers from the shop, which gives them from time to time.</summary>
    private void WatchAdForTeleportFeathers()
    {
        var had = Waypoints.Feathers;
        driver.Tap(FieldHud.Instance!.shopButton!);
        if (driver.WaitUntil(() => PopupManager.Instance.IsOpen<ShopPopup>(), maxSeconds: 3) && PopupManager.Instance.FindOpen<ShopPopup>() is { } shop)
        {
            // The free feathers are on the last tab. The player gets them after an ad, which may take a minute.
            driver.Tap(shop.tabs[^1]);
            driver.Tap(shop.adFeatherButton);
            driver.WaitUntil(() => Waypoints.Feathers > had, maxSeconds: 60);
        }
        driver.CloseScreens();
        if (Waypoints.Feathers > had) diary.Report($"gets free feathers and has {Waypoints.Feathers} now");
        else diary.Warn($"the shop gave no feathers: {FieldHud.Instance!.toastText?.Text}");
    }

    /// <summary>Teleports home, and first sets a pin so that the player can come back here later.</summary>
    private void TeleportHome()
    {
        if (Waypoints.Feathers > FewTeleportsThreshold && FindIndexOfPinNear(walker.Position) == null)
        {
            // A pin can only be set outside.
            if (IsInHouseOrMonsterCave(CellPos.FromPoint(walker.Position))) walker.GoToNearest((cell, data) => !data.IsSolid && !IsInHouseOrMonsterCave(cell));
            TrySetPinHere();
        }
        TryTeleportToPin(HomePinIndex);
    }

    private bool IsInHouseOrMonsterCave(CellPos cell) =>
        field.World!.Generator.Sites.SiteAt(cell.X / FieldSites.Grid, cell.Y / FieldSites.Grid)?.IsInRectangle(cell.X, cell.Y) == true;

    /// <summary>Teleports to a pin or home. Returns false if the player stayed where he is.</summary>
    /// <param name="pinIndex">Index of the pin, or <see cref="HomePinIndex"/>.</param>
    private bool TryTeleportToPin(int pinIndex)
    {
        var from = walker.Position;
        if (OpenMap() is not { } map) return false;
        if (pinIndex == HomePinIndex) driver.Tap(map.campBtn);
        else TapPin(map, pinIndex);
        if (map.confirm.IsActiveInScene) driver.Tap(map.goBtn);
        var isOtherScreenOpen = PopupManager.Instance.OpenPopups.Count > 1;
        driver.CloseScreens();
        driver.WaitUntil(() => Vector2.Distance(from, walker.Position) > 10 && !ScreenFade.Busy, maxSeconds: 6);
        var hasTravelled = Vector2.Distance(from, walker.Position) > 10;
        // Another screen opened and prevented the journey. Return true, so that the player first closes that screen and then decides again.
        if (!hasTravelled && (isOtherScreenOpen || PopupManager.Instance.IsAnyOpen)) return true;
        diary.Report($"flies from {from} to {walker.Position}, {Waypoints.Feathers} feathers left");
        if (!hasTravelled) diary.Warn($"the journey from {from} didn't start: {FieldHud.Instance!.toastText?.Text}");
        return hasTravelled;
    }

    /// <summary>Taps a pin, after which the map asks whether to travel there.</summary>
    private void TapPin(MapPopup map, int pinIndex)
    {
        for (var tries = 0; tries < 4 && !map.confirm.IsActiveInScene; tries++)
        {
            if (ShowPin(map, pinIndex) is not { } pin) return;
            driver.Tap(pin.button.Area, visiblePart: map.markers);
            // A pin at the edge of the map may be cut off. Then zoom out.
            if (!map.confirm.IsActiveInScene) driver.Tap(map.zoomOut);
        }
    }

    /// <summary>Moves the map until the pin is visible and not covered by a button, and returns it. Null if there is no such pin or it stays hidden.</summary>
    private MapPin? ShowPin(MapPopup map, int pinIndex)
    {
        const float LongestDrag = 250;
        var (middle, lastPosition) = (map.markers.ToScreen(map.markers.LocalRect.Center), Vector2.Zero);
        for (var i = 0; i < 20; i++)
        {
            var pins = map.pinLayer.Object.Children.Select(static c => c.Get<MapPin>());
            if (pins.FirstOrDefault(p => p?.number.Text == $"{pinIndex + 1}") is not { } pin) return null;
            var at = pin.Area.ToScreen(pin.Area.LocalRect.Center);
            var isCovered = Array.Exists([map.zoomIn, map.zoomOut, map.here], b => b.Area.ContainsScreenPoint(at));
            if (pin.Object.IsActiveInScene && map.markers.ContainsScreenPoint(at) && !isCovered) return pin;
            // First zoom out, because a smaller map shows more of the pins.
            if (i < 3) driver.Tap(map.zoomOut);
            // If the last drag hardly moved the pin, the map has reached its edge. Enlarge it, so that it can be dragged farther.
            else if (Vector2.Distance(at, lastPosition) < 5) driver.Tap(map.zoomIn);
            // Drag the pin towards the middle.
            else
            {
                var pull = middle - at;
                driver.Drag(middle, middle + pull * MathF.Min(1, LongestDrag / pull.Length()));
                // Wait, because the map glides on for a moment.
                driver.Wait(0.5f);
            }
            lastPosition = at;
        }
        return null;
    }
}
