using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>A bubble over a spot in the field. It shows an icon with a word, or a "!" as a badge.</summary>
public sealed class HudBubble : UiElement
{
    private const float BobCycleSec = 1.4f, BobHeightPx = 8, RingCycleSec = 1.1f, GrowthPerSecond = 4, PopStartScale = 0.4f;
    /// <summary>At this rate, the bubble covers half of the remaining distance to its new position in 0.05 seconds.</summary>
    private const float RemainingSlideDecayPerSecond = 14;
    /// <summary>Penalty for each cell by which the bubble moves aside. The penalty for covering one square cell of another station is 1.</summary>
    private const float PositionPenaltyPerCellMoved = 0.3f;

    private static readonly Color FillColor = Color.Parse("#FFCC80"), EdgeColor = Color.Parse("#7D5148"),
        ReadyFillColor = Color.Parse("#8FE07A"), ReadyEdgeColor = Color.Parse("#3F7D2C"), RingColor = new(1, 0.81f, 0.35f);

    public Image fill = null!, border = null!, tail = null!, tailFill = null!, icon = null!, ring = null!;
    public Label label = null!;
    public float scaleAfterGrowth = 1;

    private float secondsSinceShown;
    private Vector2 smoothedShift;
    private FadeGroup fade = null!;

    public bool IsShown => Object.IsActive;

    /// <summary>The highest point that the upper edge reaches while the bubble bobs, in the world.</summary>
    public Vector2 TopCenter { get; private set; }

    protected override void OnCreated() => fade = Object.GetOrAdd<FadeGroup>();

    /// <param name="isReady">Whether the bubble is green with a pulsing ring, which shows that the camp can grow.</param>
    public void SetReadyLook(bool isReady)
    {
        fill.Color = tailFill.Color = isReady ? ReadyFillColor : FillColor;
        border.Color = tail.Color = isReady ? ReadyEdgeColor : EdgeColor;
        label.Outline = new TextOutline(isReady ? ReadyEdgeColor : EdgeColor);
        ring.Object.IsActive = isReady;
    }

    public void SetVisible(bool isVisible)
    {
        secondsSinceShown = 0;
        Object.IsActive = isVisible;
    }

    /// <summary>Moves the bubble above a spot in the field, or aside if the hero is there.</summary>
    public void FloatAbove(Vector2 spot)
    {
        if (Camera.Main is not { } camera || Area.Parent is not { } parent) return;
        var cellsPerPx = GameField.Instance?.FieldCamera?.UnitsPerRefPx ?? 0;
        var size = Area.Size * scaleAfterGrowth * cellsPerPx;
        var bobHeight = BobHeightPx * cellsPerPx;
        // 1. Move aside so that the bubble doesn't cover the hero or the banner.
        smoothedShift = GetSmoothedShiftToFreeArea(new Rect(spot.X - size.X / 2, spot.Y, size.X, size.Y + bobHeight));
        // 2. Move to where the whole bubble is in the view and no panel of the HUD covers it.
        var box = Rect.Around(spot + smoothedShift + new Vector2(0, size.Y / 2), size);
        var shiftIntoView = OverlayLayout.GetNearestCenterInView(box) - box.Center;
        var lowerEnd = spot + (smoothedShift + shiftIntoView);
        TopCenter = lowerEnd + new Vector2(0, size.Y + bobHeight);
        // 3. The farther the second step moves the bubble, the less it seems to belong to its spot. So it begins to fade when this shift is larger
        // than the bubble's height, and is invisible when the shift is twice as large.
        var shiftInHeights = shiftIntoView.Length() / size.Y;
        fade.Alpha = Math.Clamp(2 - shiftInHeights, 0, 1);
        if (!parent.TryGetLocalPoint(camera.WorldToScreen(lowerEnd), out var at)) return;
        secondsSinceShown += Clock.UnscaledDeltaSeconds;
        PlaceAndAnimate(at - parent.LocalRect.Center);
    }

    /// <summary>Draws the bubble at a position relative to its parent's centre. The bubble bobs, and grows when it is new.</summary>
    private void PlaceAndAnimate(Vector2 position)
    {
        var bob = new Vector2(0, BobHeightPx * (0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.GetAngle(Math.Tau / BobCycleSec))));
        Area.Position = position + bob;
        Object.Scale = new(PopStartScale + (scaleAfterGrowth - PopStartScale) * Math.Clamp(secondsSinceShown * GrowthPerSecond, 0, 1));
        if (fade.Alpha > 0) OverlayLayout.Reserve(Area);
        if (ring.Object.IsActive) PulseRing();
    }

    /// <summary>Returns a shift that is a little closer to the free area. A new bubble moves the whole way at once.</summary>
    private Vector2 GetSmoothedShiftToFreeArea(in Rect wantedArea)
    {
        var targetShift = GetShiftToFreeArea(wantedArea);
        var isNew = secondsSinceShown == 0;
        return isNew ? targetShift : Vector2.Lerp(smoothedShift, targetShift, 1 - MathF.Exp(-RemainingSlideDecayPerSecond * Clock.UnscaledDeltaSeconds));
    }

    private void PulseRing()
    {
        var progress = Clock.UnscaledTime.GetCycleProgress(1.0 / RingCycleSec);
        ring.Object.Scale = new(1 + 0.25f * progress);
        ring.Color = RingColor.WithAlpha(1 - progress);
    }

    /// <summary>Returns how far the bubble has to move so that it covers neither the banner nor the hero.</summary>
    private static Vector2 GetShiftToFreeArea(Rect wantedArea)
    {
        // 1. Move the bubble below the banner.
        var banner = FieldHud.Instance?.BannerArea ?? default;
        var shiftBelowBanner = new Vector2(0, banner.Overlaps(wantedArea) ? banner.Bottom - wantedArea.Top : 0);
        var area = wantedArea.Move(shiftBelowBanner);
        // 2. If it covers the hero there, move it up, left or right, whichever has the lowest penalty.
        var up = new Vector2(0, HeroBounds.GetVerticalShiftOffHero(area));
        if (up.Y == 0) return shiftBelowBanner; // The hero isn't covered.
        var (shorterSideways, longerSideways) = HeroBounds.GetSidewaysShifts(area);
        var (bestShift, lowestPenalty) = (up, GetPenalty(up));
        foreach (var sideways in (ReadOnlySpan<Vector2>)[shorterSideways, longerSideways])
        {
            var penalty = GetPenalty(sideways);
            if (penalty < lowestPenalty) (bestShift, lowestPenalty) = (sideways, penalty);
        }
        return shiftBelowBanner + bestShift;

        // The penalty grows with the distance, and with the area of the banner and of other stations that the bubble would cover. Over another
        // station, the bubble would seem to belong to that station.
        float GetPenalty(Vector2 shift)
        {
            var shiftedArea = wantedArea.Move(shiftBelowBanner + shift);
            var coveredBanner = shiftedArea.Intersect(banner);
            var coveredStations = GameField.Instance?.Camp?.GetAreaOfStationsUnderBubble(shiftedArea) ?? 0;
            return PositionPenaltyPerCellMoved * shift.Length() + coveredBanner.Width * coveredBanner.Height + coveredStations;
        }
    }
}
