using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// Pins: the locations that the player has saved.
public sealed partial class MapPopup
{
    private const float PinPulseCycleSeconds = 0.9f;
    /// <summary>When a message refers to a pin, the pin pulses for this many seconds.</summary>
    private const float TotalPinPulseSeconds = 2 * PinPulseCycleSeconds;
    /// <summary>Height from which a new pin drops, in design pixels.</summary>
    private const float PinDropHeightPx = 83.2f;

    private static readonly Color PaleBlue = PixelUi.Hex(0xEEF4FB), PaleRed = PixelUi.Hex(0xFDE9E6), PaleGreen = PixelUi.Hex(0xEEF6E6),
        TextBlue = PixelUi.Hex(0x3F6491), TextRed = PixelUi.Hex(0xD9483A), TextGreen = PixelUi.Hex(0x4E923F);

    public Label featherText = null!;
    public Image featherEdge = null!, featherFill = null!;
    public UiRect editBar = null!, footRow = null!, pinLayer = null!;
    public FlatButton campBtn = null!, saveBtn = null!, editBtn = null!, doneBtn = null!;
    /// <summary>The camp's mark on the map. A tap on it does the same as campBtn, the button below the map.</summary>
    public Button campButton = null!;
    public FadeGroup campGroup = null!;
    public Func<MapPin> pinTemplate = null!;

    private readonly MapPin?[] pins = new MapPin?[Waypoints.MaxSlots];
    private bool isEditingPins;
    private (int Slot, Instant At) pulsingPin = (-1, default), newPin = (-1, default);

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => (SaveTried, FreeCampTrip, lastShownBagPosition) = (null, false, null));

    /// <summary>Raised after a tap on the save button. True if a pin was set.</summary>
    public static event Action<bool>? SaveTried;

    public UiRect SaveButtonRect => saveBtn.Area;

    private void ResetPinEditingAndDestination()
    {
        isEditingPins = false;
        destination = NoDestination;
        newPin.Slot = -1;
    }

    private void BindPinButtons()
    {
        // campButton is the camp's mark on the map. RefreshPins binds the buttons below the map.
        campButton.Clicked += () =>
        {
            if (!isEditingPins) SetDestination(CampDestination);
        };
        editBar.Object.Add(new BackKeyTarget(EndPinEditing));
        BindConfirmButtons();
    }

    /// <summary>Starts or ends edit mode, in which a tap on a pin removes it.</summary>
    public void SetPinEditing(bool isOn)
    {
        isEditingPins = isOn;
        Refresh();
    }

    [Closes]
    private void EndPinEditing() => SetPinEditing(false);

    private void RefreshTravelFeatherCount()
    {
        var feathers = Waypoints.Feathers;
        var hasNoFeathers = feathers <= 0;
        featherText.Text = feathers.ToString("N0", CultureInfo.InvariantCulture);
        featherText.Color = hasNoFeathers ? TextRed : PixelUi.Hex(0x3D2A1F);
        featherEdge.Color = hasNoFeathers ? PixelUi.Hex(0xF0B4AA) : PixelUi.Hex(0xE2CBB6);
        featherFill.Color = hasNoFeathers ? PaleRed : Color.White;
    }

    private void RefreshPins()
    {
        var (usablePins, usableSlots) = (Waypoints.Used(), Waypoints.Cap());
        var hasPins = Waypoints.Saved() > 0; // Also those in locked slots.
        if (!hasPins) isEditingPins = false;
        editBar.Object.IsActive = isEditingPins;
        footRow.Object.IsActive = !isEditingPins;
        campBtn.Set(Loc.Get("ui_map_camp"), () => SetDestination(CampDestination));
        saveBtn.Set(Loc.Get("map_save_btn", usablePins, usableSlots), SavePin);
        editBtn.Set(Loc.Get("ui_map_edit"), () => SetPinEditing(true), hasPins);
        doneBtn.Set(Loc.Get("ui_map_done"), EndPinEditing);
        campGroup.Alpha = isEditingPins ? 0.45f : 1;

        // Each slot keeps its own pin object. Otherwise the second tap of a double tap could hit another pin that has moved into its position.
        // NeedsTimeToRead makes a pin ignore taps for a moment after it has appeared under the pointer.
        for (var i = 0; i < pins.Length; i++)
        {
            var slot = i;
            if (Waypoints.At(slot) == null) pins[slot]?.Object.IsActive = false;
            else (pins[slot] ??= CreatePin()).Set(slot + 1, Waypoints.Locked(slot), isEditingPins, [NeedsTimeToRead] () => OnPinTapped(slot));
        }
        // Lower pins are drawn over higher ones. Moving a pin to the end of the layer's children draws it last.
        foreach (var slot in Enumerable.Range(0, pins.Length).Where(static i => Waypoints.At(i) != null).OrderByDescending(static i => Waypoints.At(i)!.Y))
            pins[slot]!.Object.SiblingIndex = pins.Length;
    }

    private MapPin CreatePin()
    {
        var pin = pinTemplate();
        pin.Object.SetParent(pinLayer.Object);
        return pin;
    }

    private void PlacePins()
    {
        for (var i = 0; i < pins.Length; i++)
        {
            if (pins[i] is not { } pin || Waypoints.At(i) is not { } place) continue;
            var p = ToMapPosition(place.X, place.Y);
            pin.Object.IsActive = IsNearView(p);
            // At the upper edge of the world there is no room for a whole pin, so move it down.
            var upperEdgeOfWorld = ToMapPosition(place.X, WorldMax).Y;
            pin.Area.Position = p with { Y = MathF.Min(p.Y, upperEdgeOfWorld - pin.Area.Height - PaperEdgeMarginPx) };
        }
    }

    /// <summary>Animates the pins. They rock in edit mode, a new pin drops in, and a pin that a message refers to pulses.</summary>
    private void AnimatePins()
    {
        // The question whether to travel covers the pins.
        if (destination != NoDestination) return;
        var now = Clock.UnscaledTime;
        // In edit mode the pins rock between -5 and 5 degrees. "swing" goes from 0 to 1 and back in each cycle of 0.7 seconds, and "smoothSwing" does
        // the same, but slower near 0 and 1.
        var swing = 1 - MathF.Abs(now.GetSecondsInCycle(0.7f) / 0.35f - 1);
        var smoothSwing = 3 * swing * swing - 2 * swing * swing * swing;
        var rotation = isEditingPins ? 10 * smoothSwing - 5 : 0;
        for (var i = 0; i < pins.Length; i++)
        {
            if (pins[i] is not { } pin) continue;
            var (opacity, height, scale) = (1f, 0f, 1f);
            if (i == newPin.Slot) (opacity, height, scale) = GetFallingPinPose(now - newPin.At);
            // The pin grows by a third and shrinks again.
            if (i == pulsingPin.Slot && now - pulsingPin.At < TotalPinPulseSeconds)
                scale *= 1 + 0.35f * MathF.Sin(MathF.PI * ((now - pulsingPin.At) / PinPulseCycleSeconds % 1));
            pin.Pose(rotation, scale, height, opacity);
        }
    }

    /// <summary>Returns the pose of a new pin. It drops for half a second, falls a little too far and then returns to its position.</summary>
    private static (float Opacity, float Height, float Scale) GetFallingPinPose(float age)
    {
        var opacity = Math.Clamp(age * 2, 0, 1);
        var progressMinusOne = opacity - 1;
        var fallen = 1 + 2.9f * progressMinusOne * progressMinusOne * progressMinusOne + 1.9f * progressMinusOne * progressMinusOne;
        return (opacity, (1 - fallen) * PinDropHeightPx, 0.6f + 0.4f * Math.Clamp(fallen, 0, 1));
    }

    private void OnPinTapped(int i)
    {
        if (Waypoints.At(i) == null) return;
        if (isEditingPins) RemovePin(i, canUndo: true);
        else if (!Waypoints.Locked(i)) SetDestination(i);
        else if (IapService.HasPaymentService) Toasts.Show(Loc.Get("map_slot_locked"), Loc.Get("map_go_shop"), static () => GamePopup.OpenShop());
        else Toast(Loc.Get("map_slot_locked"));
    }

    private void RemovePin(int i, bool canUndo)
    {
        if (Waypoints.At(i) is not { } waypoint) return;
        Waypoints.Set(i, waypoint: null);
        Refresh();
        var placeName = Waypoints.Place(waypoint);
        var message = Loc.Get("map_removed", i + 1, placeName);
        if (canUndo) Toasts.Show(message, Loc.Get("map_undo"), () => UndoRemove(i, waypoint));
        else Toast(message);
    }

    /// <summary>Undoes the removal of a pin. The map may be closed by now, and the slot may be in use again.</summary>
    private static void UndoRemove(int i, Waypoint place)
    {
        if (Waypoints.At(i) != null) return;
        Waypoints.Set(i, place);
        if (PopupManager.Instance.FindOpen<MapPopup>() is not { } map) return;
        map.newPin = (i, Clock.UnscaledTime);
        map.Refresh();
    }

    private void SavePin()
    {
        // Don't move this call into the event's arguments: they are evaluated only if there is a listener.
        var saved = TrySavePin();
        SaveTried?.Invoke(saved);
    }

    private bool TrySavePin()
    {
        if (GameField.Instance is not { Hero: { } hero } field) return false;
        var at = hero.Object.WorldPosition;
        var cell = CellPos.FromPoint(at);
        if (GetPinErrorKey(field, cell) is { } reason) return ShowReasonAndFail(Loc.Get(reason));
        var slot = Waypoints.FreeIndex();
        if (slot < 0)
        {
            isEditingPins = true;
            Refresh();
            return ShowReasonAndFail(Loc.Get("map_save_full", Waypoints.Used(), Waypoints.Cap()));
        }
        if (Vector2.Distance(at, CampPos) < Waypoints.CampNear) return ShowReasonAndFail(Loc.Get("map_near_camp"));
        for (var i = 0; i < Waypoints.Cap(); i++)
        {
            if (Waypoints.At(i) is not { } other || Vector2.Distance(at, new(other.X, other.Y)) >= Waypoints.Near) continue;
            pulsingPin = (i, Clock.UnscaledTime);
            return ShowReasonAndFail(Loc.Get("map_pin_nearby", i + 1));
        }
        var name = $"{field.RegionName} ({cell.X}, {cell.Y})";
        Waypoints.Set(slot, new Waypoint { Name = name, X = MathF.Round(at.X * 100) / 100, Y = MathF.Round(at.Y * 100) / 100 });
        newPin = (slot, Clock.UnscaledTime);
        Toast(Loc.Get("map_saved", slot + 1, name));
        // Ignore the second click of a double click. It would replace the toast "pin saved" with "there is already a pin here".
        QuickClicks.BlockQuickSecondClick();
        Refresh();
        return true;
    }

    /// <summary>Returns the localisation key of the reason why no pin can be set here now. Null if it is possible.</summary>
    private static string? GetPinErrorKey(GameField field, CellPos cell)
    {
        if (field.HeroHealth is { IsDown: true } || field.Camp is { Busy: true }) return "map_cant_save_now";
        if (FieldLairs.InArena(cell.X, cell.Y)) return "map_cant_save_boss";
        var site = field.World!.Generator.Sites.SiteAt(cell.X / FieldSites.Grid, cell.Y / FieldSites.Grid);
        if (site?.IsInRectangle(cell.X, cell.Y) != true) return null;
        // "Dense" is a cave crowded with monsters, and "Den" a row of rooms with elite monsters.
        return site.Type switch
        {
            FieldSites.Kind.Dense => "map_cant_save_dense",
            FieldSites.Kind.Den => "map_cant_save_den",
            _ => null,
        };
    }

    private static bool ShowReasonAndFail(string reason)
    {
        Toast(reason);
        return false;
    }
}
