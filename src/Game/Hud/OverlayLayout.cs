using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>Finds positions over the field for texts, bubbles and item pictures, so that nothing covers anything else.</summary>
// Each component calls this class in every frame in which it shows something over the field:
// - Reserve keeps an area that doesn't move free, such as that of a toast.
// - GetCenterInView moves a box into the view, and away from the HUD's panels at the top.
// - GetVerticalShift moves a box up or down until it covers neither the hero nor another reservation.
// A reservation ends when its owner doesn't renew it for a frame. Of two boxes that can move, the newer one gives way.
// All areas and distances are in the world, in cells, unless a name ends in Px.
public static class OverlayLayout
{
    /// <summary>Smallest distance between a box and the edge of the view or a panel of the HUD.</summary>
    private const float GapPx = 12;

    /// <summary>A box is moved into the view only if its centre is at most this far outside.</summary>
    private const float OutsideViewMarginCells = 1.5f;

    /// <summary>Speed at which a box slides to its new position. The movement is exponential: it starts fast and becomes slower.</summary>
    private const float MoveRate = 14;

    /// <summary>Longer movements than this are animated. Shorter ones are made in one frame, so that a box keeps up with the thing that pushes it.</summary>
    private const float MaxMoveWithoutSlideCells = 0.3f;

    /// <summary>Boxes that overlap by less than this only touch. It allows for rounding errors.</summary>
    public const float OverlapTolerance = 0.01f;

    private static readonly List<ReservedArea> Reservations = [];
    private static readonly StaticReset StaticFieldsReset = new(Reservations.Clear);

    /// <summary>
    /// Returns the nearest centre at which the whole box is in the view and isn't covered by the HUD. If the box is far outside the
    /// view, its present centre is returned.
    /// </summary>
    /// <param name="riseDistance">How far the box will rise later. It mustn't reach the shop button then, either.</param>
    /// <param name="avoidsLowButtons">Whether the box also avoids the buttons at the bottom: see <see cref="MustAvoidLowButtons"/>.</param>
    public static Vector2 GetCenterInView(in Rect box, float riseDistance = 0, bool avoidsLowButtons = false)
    {
        var center = box.Center;
        if (GameField.Instance?.FieldCamera is not { } camera) return center;
        var (view, unitsPerPx) = (camera.Camera.View, camera.UnitsPerRefPx);
        if (IsFarOutside(center, view, avoidsLowButtons)) return center;
        var highestCenterY = center.Y + riseDistance;
        var gap = GapPx * unitsPerPx;
        var halfSize = box.Size / 2 + new Vector2(gap);
        // The centre has to be between these two positions.
        var (minX, maxX) = (view.Left + halfSize.X, view.Right - halfSize.X);
        if (avoidsLowButtons)
        {
            var free = FindGapBetweenLowButtons(view.Left + gap, view.Right - gap, box.Width);
            minX = MathF.Max(minX, free.Left + box.Width / 2);
            maxX = MathF.Min(maxX, free.Right - box.Width / 2);
            center.Y = MathF.Max(center.Y, free.Bottom + box.Height / 2);
        }

        var (panelsHeight, shopButtonCorner) = FieldHud.Instance?.CoveredTopArea ?? default;
        center.Y = MathF.Min(center.Y, view.Top - panelsHeight * unitsPerPx - halfSize.Y);
        // The shop button is in the upper left. Where the box could cover it, keep the box to its right, or below it if there is no room.
        var maxYBelowButton = view.Top - shopButtonCorner.Y * unitsPerPx - halfSize.Y;
        if (highestCenterY > maxYBelowButton)
        {
            var minXBesideButton = view.Left + halfSize.X + shopButtonCorner.X * unitsPerPx;
            if (minXBesideButton <= maxX) minX = MathF.Max(minX, minXBesideButton);
            else center.Y = MathF.Min(center.Y, maxYBelowButton);
        }
        center.X = minX < maxX ? Math.Clamp(center.X, minX, maxX) : view.Center.X;
        return center;
    }

    /// <summary>
    /// Returns whether the buttons at the bottom may hide a box, now or when the hero walks up and the box moves down in the view.
    /// Ask only once, when the box appears: if the answer changed later, the box would jump aside.
    /// </summary>
    public static bool MustAvoidLowButtons(in Rect box)
    {
        if (GameField.Instance?.FieldCamera is not { } camera) return false;
        var view = camera.Camera.View;
        if (!view.Contains(box.Center)) return false;
        // A box is low if it is below the hero, or below the top of the highest of these buttons.
        var lowAreaTop = HeroVisibleArea.Area.Bottom;
        foreach (var button in FieldHud.Instance?.lowButtons ?? [])
            if (button.Object.IsActiveInScene) lowAreaTop = MathF.Max(lowAreaTop, GetWorldArea(button).Top);
        return box.Bottom < lowAreaTop;
    }

    /// <summary>Reserves an area for something that doesn't move out of the way. Call it in each frame.</summary>
    /// <param name="owner">The component that shows something there. It has one reservation at a time.</param>
    public static void Reserve(object owner, in Rect box)
    {
        ref var reservation = ref GetReservation(owner, out _);
        (reservation.Area, reservation.IsFixed) = (box, true);
    }

    /// <summary>Reserves the area that a part of the HUD covers.</summary>
    public static void Reserve(UiRect part) => Reserve(part, GetWorldArea(part));

    /// <summary>Returns the area of the field that is behind a part of the HUD.</summary>
    public static Rect GetWorldArea(UiRect part)
    {
        if (GameField.Instance?.FieldCamera?.Camera is not { } camera) return default;
        var (low, high) = (camera.ScreenToWorld(part.ToScreen(part.LocalRect.Min)), camera.ScreenToWorld(part.ToScreen(part.LocalRect.Max)));
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>
    /// Returns how far a box has to move up (or down, if negative) in this frame so that it covers neither the hero nor other
    /// reservations. Also reserves the new area.
    /// </summary>
    /// <param name="owner">The component or text that the box belongs to.</param>
    /// <param name="box">The area that the box would have if nothing were in its way.</param>
    /// <param name="riseDistance">How far the box will rise later. It must have room for that, too.</param>
    /// <param name="avoidsLowButtons">Whether the box may not appear on the buttons at the bottom: see <see cref="MustAvoidLowButtons"/>.</param>
    public static float GetVerticalShift(object owner, in Rect box, float riseDistance = 0, bool avoidsLowButtons = false)
    {
        ref var reservation = ref GetReservation(owner, out var isNew);
        // The view may have moved since the last frame, so the shifted box has to be moved into it again.
        if (reservation.UpwardShift != 0) reservation.UpwardShift = GetCenterInView(MoveUp(box, reservation.UpwardShift)).Y - box.Center.Y;
        // Whether the box avoids the low buttons is decided when it appears. Otherwise it might jump aside later.
        var mustAvoidLowButtons = avoidsLowButtons && isNew;
        var step = GetShiftToFreeArea(MoveUp(box, reservation.UpwardShift), owner, riseDistance, isNew, mustAvoidLowButtons);
        reservation.UpwardShift += step;
        reservation.Area = MoveUp(box, reservation.UpwardShift);
        // The reserved area jumps to its new position at once. After a long jump, the visible box slides there.
        if (!isNew && MathF.Abs(step) > MaxMoveWithoutSlideCells) reservation.RemainingSlide -= step;
        reservation.RemainingSlide *= MathF.Exp(-MoveRate * Clock.UnscaledDelta);
        var shownShift = reservation.UpwardShift + reservation.RemainingSlide;
        // The visible box may be on the hero while it slides past him. Move it off him for this frame.
        var belongsBelowHero = reservation.Area.Center.Y < HeroVisibleArea.Area.Center.Y;
        return shownShift + HeroVisibleArea.GetVerticalShiftOffHero(MoveUp(box, shownShift), belongsBelowHero);
    }

    /// <summary>Adds all reserved areas to a list. For callers that choose a position only once.</summary>
    public static void AddReservedAreasTo(List<Rect> areas)
    {
        foreach (ref readonly var reservation in CollectionsMarshal.AsSpan(Reservations))
            if (!reservation.IsOutdated) areas.Add(reservation.Area);
    }

    /// <summary>Ends a reservation immediately. Pooled objects need this, because they may show something else in the next frame.</summary>
    /// <param name="owner">The component that made the reservation.</param>
    public static void Release(object owner)
    {
        for (var i = Reservations.Count - 1; i >= 0; i--)
            if (Reservations[i].Owner == owner) Reservations.RemoveAt(i);
    }

    /// <summary>Returns whether a box is so far outside the view that it doesn't have to be moved into it.</summary>
    private static bool IsFarOutside(Vector2 center, in Rect view, bool avoidsLowButtons)
    {
        // A text that avoids the low buttons moves along with the hero, even up to one view height outside. It is farther away only after he has
        // travelled to another place.
        var margin = avoidsLowButtons ? view.Height : OutsideViewMarginCells;
        return MathF.Abs(center.X - view.Center.X) > view.Width / 2 + margin || center.Y > view.Top + margin || center.Y < view.Bottom - view.Height;
    }

    /// <summary>
    /// Returns the lowest gap between the buttons at the bottom that is wide enough for a box, and the height at which it begins.
    /// </summary>
    private static (float Left, float Right, float Bottom) FindGapBetweenLowButtons(float viewLeft, float viewRight, float width)
    {
        // Start at the bottom. If the gap there is too narrow, try again above the lowest button, and so on.
        var bottom = float.MinValue;
        while (true)
        {
            // Buttons that end below this height don't make the gap narrower.
            var (left, right, nextTop) = (viewLeft, viewRight, float.MaxValue);
            foreach (var button in FieldHud.Instance?.lowButtons ?? [])
            {
                var area = GetWorldArea(button);
                if (!button.Object.IsActiveInScene || area.Top <= bottom) continue;
                nextTop = MathF.Min(nextTop, area.Top);
                if (area.Center.X < (viewLeft + viewRight) / 2) left = MathF.Max(left, area.Right);
                else right = MathF.Min(right, area.Left);
            }
            if (right - left >= width || nextTop == float.MaxValue) return (left, right, bottom);
            bottom = nextTop;
        }
    }

    private static Rect MoveUp(in Rect box, float distance) => box.Move(new Vector2(0, distance));

    /// <summary>
    /// Returns how far a box has to move up or down to a free area, whichever is shorter. Negative for down. It moves up only if it
    /// will still be in the view after it has risen.
    /// </summary>
    private static float GetShiftToFreeArea(in Rect box, object owner, float riseDistance, bool isNew, bool avoidsLowButtons)
    {
        // A new box also avoids the fixed areas that it would meet while it rises. Otherwise it would have to move down again.
        var laterRise = isNew ? riseDistance : 0;
        var up = GetShiftInDirection(box, owner, laterRise, isUp: true);
        var down = GetShiftInDirection(box, owner, laterRise, isUp: false);
        var lowerBox = MoveUp(box, down);
        var isLowButtonInWay = avoidsLowButtons && GetCenterInView(lowerBox, avoidsLowButtons: true).Y > lowerBox.Center.Y + OverlapTolerance;
        if (isLowButtonInWay) return up;
        var isDownShorter = up >= -down;
        if (isDownShorter) return down;
        var boxAfterRise = MoveUp(box, up + riseDistance);
        var isInViewAfterRise = GetCenterInView(boxAfterRise).Y > boxAfterRise.Center.Y - OverlapTolerance;
        return isInViewAfterRise ? up : down;
    }

    /// <summary>Returns how far the box has to move up, or down, until it covers nothing. Negative for down.</summary>
    private static float GetShiftInDirection(in Rect box, object owner, float laterRise, bool isUp)
    {
        var shift = 0f;
        while (FindObstacle(MoveUp(box, shift).Grow(-OverlapTolerance), owner, laterRise) is { } obstacle)
            shift = isUp ? obstacle.Top - box.Bottom : obstacle.Bottom - box.Top;
        return shift;
    }

    /// <summary>Returns an area that the box would cover: the hero, a fixed reservation, or a reservation that is older than the owner's.</summary>
    private static Rect? FindObstacle(in Rect box, object owner, float laterRise)
    {
        if (HeroVisibleArea.Area.Overlaps(box)) return HeroVisibleArea.Area;
        // The list is in order of age. A box gives way to all fixed areas, and to the older ones of those that can move.
        var isOlder = true;
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(Reservations))
        {
            if (other.Owner == owner)
            {
                isOlder = false;
                continue;
            }
            // The box will rise later, and must not cover a fixed area above it then. So treat the fixed area as if it reached down by this distance.
            var area = other.IsFixed
                ? Rect.FromEdges(other.Area.Left, other.Area.Bottom - laterRise, other.Area.Right, other.Area.Top)
                : other.Area;
            if ((isOlder || other.IsFixed) && area.Overlaps(box)) return area;
        }
        return null;
    }

    /// <summary>Returns the area that is reserved for an owner in this frame. Removes all areas that weren't renewed in the last frame.</summary>
    private static ref ReservedArea GetReservation(object owner, out bool isNew)
    {
        Reservations.RemoveAll(static old => old.IsOutdated);
        var i = 0;
        while (i < Reservations.Count && Reservations[i].Owner != owner) i++;
        isNew = i == Reservations.Count;
        if (isNew) Reservations.Add(new ReservedArea { Owner = owner });
        ref var reservation = ref CollectionsMarshal.AsSpan(Reservations)[i];
        reservation.LastUsedFrame = Clock.FrameCount;
        return ref reservation;
    }

    // An area over the field that something covers at the moment.
    private struct ReservedArea
    {
        public object Owner;
        public Rect Area;
        /// <summary>Distance by which the box is above the position that its owner wants. Negative if it is below.</summary>
        public float UpwardShift;
        /// <summary>Distance that the visible box still has to slide until it reaches the area.</summary>
        public float RemainingSlide;
        public int LastUsedFrame;
        /// <summary>True when the owner doesn't move out of the way.</summary>
        public bool IsFixed;

        public readonly bool IsOutdated => LastUsedFrame < Clock.FrameCount - 1;
    }
}
