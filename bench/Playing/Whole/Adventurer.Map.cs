using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Shop;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

// The map: pins at places that he wants to come back to, and journeys for a feather.
internal sealed partial class Adventurer
{
    private static int? PinNear(Vector2 at)
    {
        for (var i = 0; i < Waypoints.MaxSlots; i++)
            if (!Waypoints.Locked(i) && Waypoints.At(i) is { } place && Vector2.Distance(new(place.X, place.Y), at) < 30) return i;
        return null;
    }

    /// <summary>Flies when a pin or the camp lies much nearer to what he looks for than he does.</summary>
    /// <param name="wanted">What he looks for.</param>
    /// <param name="overPins">Not only home.</param>
    private bool FlewNearer(Func<CellPos, CellData, bool> wanted, bool overPins = true)
    {
        if (Waypoints.Feathers == 0) return false;
        // The last ones are for when he is hurt.
        var worth = Waypoints.Feathers switch { <= LastFeathers => 100, <= FewFeathers => 45, _ => 20f };
        var landings = new Dictionary<CellPos, int?>();
        if (!cave.InCampArea(feet.Here)) landings[CellPos.FromPoint(cave.HomeSpot)] = null;
        for (var i = 0; i < Waypoints.MaxSlots && overPins; i++)
            if (!Waypoints.Locked(i) && Waypoints.At(i) is { } place) landings[CellPos.FromPoint(new(place.X, place.Y))] = i;
        var way = feet.Ways.Find(wanted, null, landings.Keys.Select(static cell => cell.Center), worth);
        return way != null && way[0] != CellPos.FromPoint(feet.Here) && landings.TryGetValue(way[0], out var pin) && Fly(pin);
    }

    private bool FlewNearer(Vector2 place) => FlewNearer((cell, data) => !data.IsSolid && Vector2.Distance(cell.Center, place) < 8);

    private MapPopup? OpenMap()
    {
        for (var i = 0; i < 3; i++)
        {
            hands.Tap(FieldHud.Instance!.regionButton!);
            if (hands.Until(() => PopupManager.Instance.IsOpen<MapPopup>(), 3)) return PopupManager.Instance.Find<MapPopup>();
        }
        diary.Note("the map didn't open");
        return null;
    }

    /// <summary>The mission's pin: some way off, where he happens to be.</summary>
    private void SetPin()
    {
        if (FromHome(feet.Here) < 40)
            feet.Go((cell, data) => !data.IsSolid && Vector2.Distance(cell.Center, cave.HomeSpot) > 45, stop: Distracted);
        else if (!KeepPlace()) feet.GoTo(feet.Here + wish.NextPointInDisc() * 12, 1);
    }

    /// <summary>Sets a pin here, in place of the one nearest to home when all are used.</summary>
    private bool KeepPlace()
    {
        if (OpenMap() is not { } map) return false;
        if (Waypoints.FreeIndex() < 0)
        {
            hands.Tap(map.editBtn);
            var near = Enumerable.Range(0, Waypoints.MaxSlots).Where(static i => !Waypoints.Locked(i) && Waypoints.At(i) != null)
                .MinBy(i => Vector2.Distance(new(Waypoints.At(i)!.X, Waypoints.At(i)!.Y), cave.HomeSpot));
            if (Pin(map, near) is { } old) hands.Tap(old.button.Area, map.markers);
            if (map.doneBtn.Object.IsActiveInScene) hands.Tap(map.doneBtn);
        }
        var before = Waypoints.Saved();
        hands.Tap(map.saveBtn);
        var kept = Waypoints.Saved() > before;
        diary.Tell(kept ? $"a pin at {feet.Here}" : $"no pin at {feet.Here}: {FieldHud.Instance!.toastText?.Text}");
        hands.Back();
        return kept;
    }

    /// <summary>The shop gives a few away now and then.</summary>
    private void TakeFeathers()
    {
        var had = Waypoints.Feathers;
        hands.Tap(FieldHud.Instance!.shopButton!);
        if (hands.Until(() => PopupManager.Instance.IsOpen<ShopPopup>(), 3) && PopupManager.Instance.Find<ShopPopup>() is { } shop)
        {
            hands.Tap(shop.tabs[^1]);
            hands.Tap(shop.adFeatherButton);
            hands.Until(() => Waypoints.Feathers > had, 60);
        }
        hands.Back();
        if (Waypoints.Feathers > had) diary.Tell($"is given feathers, {Waypoints.Feathers} now");
        else diary.Note($"no feathers given: {FieldHud.Instance!.toastText?.Text}");
    }

    /// <summary>Leaves a pin where he will want to dig on, outside of a nest, for in there none can be set.</summary>
    private void FlyHome()
    {
        if (Waypoints.Feathers > FewFeathers && PinNear(feet.Here) == null)
        {
            if (InSite(CellPos.FromPoint(feet.Here))) feet.Go((cell, data) => !data.IsSolid && !InSite(cell));
            KeepPlace();
        }
        Fly(null);
    }

    private bool InSite(CellPos cell) =>
        cave.World!.Generator.Sites.SiteAt(cell.X / FieldSites.Grid, cell.Y / FieldSites.Grid)?.Covers(cell.X, cell.Y) == true;

    /// <summary>Flies to a pin, or home for null. False when he stayed where he is.</summary>
    private bool Fly(int? pin)
    {
        var from = feet.Here;
        if (OpenMap() is not { } map) return false;
        if (pin is { } slot)
        {
            // At the edge of the window a pin may be cut off: then he looks from farther away.
            for (var i = 0; i < 4 && !map.confirm.IsActiveInScene && Pin(map, slot) is { } mark; i++)
            {
                hands.Tap(mark.button.Area, map.markers);
                if (!map.confirm.IsActiveInScene) hands.Tap(map.zoomOut);
            }
        }
        else hands.Tap(map.campBtn);
        if (map.confirm.IsActiveInScene) hands.Tap(map.goBtn);
        var disturbed = PopupManager.Instance.OpenPopups.Count > 1;
        hands.Back();
        hands.Until(() => Vector2.Distance(from, feet.Here) > 10 && !ScreenFade.Busy, 6);
        var flew = Vector2.Distance(from, feet.Here) > 10;
        // Another window came between: he closes it and tries again.
        if (!flew && (disturbed || PopupManager.Instance.IsAnyOpen)) return true;
        diary.Tell($"flies from {from} to {feet.Here}, {Waypoints.Feathers} feathers left");
        if (!flew) diary.Note($"no journey from {from}: {FieldHud.Instance!.toastText?.Text}");
        return flew;
    }

    /// <summary>
    /// Looks from farther away, and pulls the map until the pin lies in the window and under none of its buttons. Where the map
    /// can't be pulled any further he looks more closely.
    /// </summary>
    private MapPin? Pin(MapPopup map, int slot)
    {
        const float Arm = 250;
        var (middle, was) = (map.markers.ToScreen(map.markers.LocalRect.Center), Vector2.Zero);
        for (var i = 0; i < 20; i++)
        {
            if (map.pinLayer.Object.Children.Select(static c => c.Get<MapPin>()).FirstOrDefault(p => p?.number.Text == $"{slot + 1}") is not { } pin) return null;
            var at = pin.Area.ToScreen(pin.Area.LocalRect.Center);
            if (pin.Object.IsActiveInScene && map.markers.ContainsScreenPoint(at) && !Array.Exists([map.zoomIn, map.zoomOut, map.here], b => b.Area.ContainsScreenPoint(at))) return pin;
            if (i < 3) hands.Tap(map.zoomOut);
            else if (Vector2.Distance(at, was) < 5) hands.Tap(map.zoomIn);
            else
            {
                var pull = middle - at;
                hands.Drag(middle, middle + pull * MathF.Min(1, Arm / pull.Length()));
                // It glides on for a moment.
                hands.Wait(0.5f);
            }
            was = at;
        }
        return null;
    }
}
