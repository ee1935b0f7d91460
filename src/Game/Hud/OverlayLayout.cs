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
// - Reserve keeps other boxes away from something that doesn't move, such as a toast.
// - GetNearestCenterInView moves a box into the view, and away from the HUD's panels at the top.
// - ReserveAndGetUpwardShift moves a box up or down until it covers neither the hero nor another reservation.
// A reservation ends when its owner doesn't renew it for a frame. Of two boxes that can move, the newer one gives way.
// All areas and distances are in the world, in cells, unless a name ends in Px. Vertical distances are negative if they lead down.
public static class OverlayLayout
{
    /// <summary>Smallest distance between a box and the edge of the view or a panel of the HUD.</summary>
    private const float MinGapToEdgePx = 12;

    /// <summary>A box whose centre is farther than this above or beside the view isn't moved into the view, unless it has a wide margin.</summary>
    private const float MaxDistanceOutsideViewCells = 1.5f;

    /// <summary>At this rate, a box covers half of the remaining distance to its new position in 0.05 seconds.</summary>
    private const float RemainingSlideDecayPerSecond = 14;

    /// <summary>Longer movements than this are animated. Shorter ones are made in one frame, so that a box keeps up with the thing that pushes it.</summary>
    private const float MaxJumpWithoutSlideCells = 0.3f;

    /// <summary>Boxes that overlap by less than this only touch. It allows for rounding errors.</summary>
    public const float OverlapToleranceCells = 0.01f;

    private static readonly List<ReservedArea> Reservations = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reservations.Clear);

    /// <summary>
    /// Returns the nearest centre at which the whole box is in the view and isn't covered by the HUD. If the box is far outside the
    /// view, its present centre is returned.
    /// </summary>
    /// <param name="remainingBoxRise">How far the box will still rise, like a floating text. The shop button mustn't cover it then, either.</param>
    /// <param name="avoidsBottomButtons">Whether the box also avoids the buttons at the bottom: see <see cref="MustAvoidBottomButtons"/>.</param>
    public static Vector2 GetNearestCenterInView(in Rect box, float remainingBoxRise = 0, bool avoidsBottomButtons = false)
    {
        // The centre has to be within limits: minX, maxX, minY and maxY. At first they only keep the whole box in the view. Then each part of the HUD
        // that is in the way makes them narrower. At the end, the centre is clamped to the limits.
        var center = box.Center;
        if (GameField.Instance?.FieldCamera is not { } camera) return center;
        var (view, cellsPerPx) = (camera.Camera.View, camera.UnitsPerRefPx);
        if (IsFarOutside(center, view, hasWideMargin: avoidsBottomButtons)) return center;
        var margin = MinGapToEdgePx * cellsPerPx;
        var distanceToEdge = box.Size / 2 + new Vector2(margin);
        var (minX, maxX) = (view.Left + distanceToEdge.X, view.Right - distanceToEdge.X);

        // At the bottom, the box has to fit between the buttons.
        var minY = float.MinValue;
        if (avoidsBottomButtons)
        {
            var gap = FindGapBetweenBottomButtons(view.Left + margin, view.Right - margin, box.Width);
            minX = MathF.Max(minX, gap.Left + box.Width / 2);
            maxX = MathF.Min(maxX, gap.Right - box.Width / 2);
            minY = gap.Bottom + box.Height / 2;
        }

        // At the top, the box has to be below the panels.
        var (panelsHeight, shopButtonCorner) = FieldHud.Instance?.CoveredTopArea ?? default;
        var maxY = view.Top - panelsHeight * cellsPerPx - distanceToEdge.Y;

        // The shop button is on the left, below the panels. If the box is beside it now, or will be there after it has risen, it has to be to the right
        // of the button. If there is no room, it has to stay below the button.
        var maxYBelowShopButton = view.Top - shopButtonCorner.Y * cellsPerPx - distanceToEdge.Y;
        var reachesShopButton = center.Y + remainingBoxRise > maxYBelowShopButton;
        if (reachesShopButton)
        {
            var minXBesideShopButton = view.Left + distanceToEdge.X + shopButtonCorner.X * cellsPerPx;
            var hasRoomBesideShopButton = minXBesideShopButton <= maxX;
            if (hasRoomBesideShopButton) minX = MathF.Max(minX, minXBesideShopButton);
            else maxY = MathF.Min(maxY, maxYBelowShopButton);
        }

        var isWiderThanFreeArea = minX >= maxX;
        var x = isWiderThanFreeArea ? view.Center.X : Math.Clamp(center.X, minX, maxX);
        return new Vector2(x, MathF.Min(MathF.Max(center.Y, minY), maxY));
    }

    /// <summary>
    /// Returns whether the buttons at the bottom may hide a box, now or when the hero walks up and the box moves down in the view.
    /// Ask only once, when the box appears: if the answer changed later, the box would jump aside.
    /// </summary>
    public static bool MustAvoidBottomButtons(in Rect box)
    {
        if (GameField.Instance?.FieldCamera is not { } camera) return false;
        var view = camera.Camera.View;
        if (!view.Contains(box.Center)) return false;
        // A box below the hero must avoid the buttons, too: when he walks up, the camera follows him, and the box slides down behind them.
        var (heroBottom, highestButtonTop) = (HeroBounds.WorldAreaToKeepUncovered.Bottom, float.MinValue);
        foreach (var button in FieldHud.Instance?.bottomButtons ?? [])
            if (button.Object.IsActiveInScene) highestButtonTop = MathF.Max(highestButtonTop, GetWorldArea(button).Top);
        return box.Bottom < heroBottom || box.Bottom < highestButtonTop;
    }

    /// <summary>Reserves an area for something that doesn't move out of the way. Call it in each frame.</summary>
    /// <param name="owner">The component that shows something there. It has one reservation at a time.</param>
    public static void Reserve(object owner, in Rect box)
    {
        ref var reservation = ref GetReservation(owner, out _);
        (reservation.Area, reservation.IsImmovable) = (box, true);
    }

    public static void Reserve(UiRect part) => Reserve(part, GetWorldArea(part));

    /// <summary>Returns the area of the field that is behind a part of the HUD.</summary>
    public static Rect GetWorldArea(UiRect part)
    {
        if (GameField.Instance?.FieldCamera?.Camera is not { } camera) return default;
        var (low, high) = (camera.ScreenToWorld(part.ToScreen(part.LocalRect.Min)), camera.ScreenToWorld(part.ToScreen(part.LocalRect.Max)));
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>
    /// Reserves the nearest area in which a box covers neither the hero nor other reservations. Returns how far the visible box has to
    /// move up in this frame, while it slides there.
    /// </summary>
    /// <param name="box">The area that the box would have if nothing were in its way.</param>
    /// <param name="remainingBoxRise">How far the box will still rise, like a floating text. It must have room for that, too.</param>
    /// <param name="avoidsBottomButtons">Whether the box may not appear on the buttons at the bottom: see <see cref="MustAvoidBottomButtons"/>.</param>
    public static float ReserveAndGetUpwardShift(object owner, in Rect box, float remainingBoxRise = 0, bool avoidsBottomButtons = false)
    {
        ref var reservation = ref GetReservation(owner, out var isNew);
        // Begin with the shift of the last frame, so that the box jumps only if it has to.
        var startShift = GetLastShiftInView(reservation, box);
        // Only a new box avoids the buttons at the bottom. An older one would visibly jump when it comes near them.
        var jump = ChooseShiftUpOrDown(MoveUp(box, startShift), owner, remainingBoxRise, isNew, avoidsBottomButtons && isNew);
        reservation.UpwardShiftCells = startShift + jump;
        reservation.Area = MoveUp(box, reservation.UpwardShiftCells);

        // The reserved area jumps to its new position, and the visible box slides after it. SlideOffsetCells is how far the box is above the area.
        // So if the area jumps up by 1 cell, the offset changes by −1. Then it shrinks to 0.
        var mustSlide = !isNew && MathF.Abs(jump) > MaxJumpWithoutSlideCells;
        if (mustSlide) reservation.SlideOffsetCells -= jump;
        reservation.SlideOffsetCells *= MathF.Exp(-RemainingSlideDecayPerSecond * Clock.UnscaledDeltaSeconds);
        var visibleShift = reservation.UpwardShiftCells + reservation.SlideOffsetCells;

        // If the visible box covers the hero while it slides past him, move it off him for this frame.
        var belongsBelowHero = reservation.Area.Center.Y < HeroBounds.WorldAreaToKeepUncovered.Center.Y;
        return visibleShift + HeroBounds.GetVerticalShiftOffHero(MoveUp(box, visibleShift), belongsBelowHero);
    }

    /// <summary>Adds all reserved areas to a list. For callers that choose a position only once.</summary>
    public static void AddReservedAreasTo(List<Rect> areas)
    {
        foreach (ref readonly var reservation in CollectionsMarshal.AsSpan(Reservations))
            if (!reservation.IsOutdated) areas.Add(reservation.Area);
    }

    /// <summary>Ends a reservation at once. Otherwise, a pooled text that is used again in the next frame would begin with its old shift.</summary>
    public static void Release(object owner)
    {
        for (var i = Reservations.Count - 1; i >= 0; i--)
            if (Reservations[i].Owner == owner) Reservations.RemoveAt(i);
    }

    /// <param name="hasWideMargin">True for a text that stays in the view even if the hero walks away. Only a teleport leaves it behind.</param>
    private static bool IsFarOutside(Vector2 center, in Rect view, bool hasWideMargin)
    {
        var margin = hasWideMargin ? view.Height : MaxDistanceOutsideViewCells;
        return MathF.Abs(center.X - view.Center.X) > view.Width / 2 + margin || center.Y > view.Top + margin || center.Y < view.Bottom - view.Height;
    }

    /// <summary>Returns the lowest gap between the buttons at the bottom that is wide enough for a box, and the height at which it begins.</summary>
    private static (float Left, float Right, float Bottom) FindGapBetweenBottomButtons(float viewLeft, float viewRight, float width)
    {
        // Look for a gap between all buttons first. If it is too narrow, leave out the lowest button and look above it (gapBottom), and so on.
        var gapBottom = float.MinValue;
        while (true)
        {
            var (gapLeft, gapRight, lowestButtonTop) = (viewLeft, viewRight, float.MaxValue);
            foreach (var button in FieldHud.Instance?.bottomButtons ?? [])
            {
                var area = GetWorldArea(button);
                // Hidden buttons and buttons below gapBottom don't make the gap narrower.
                if (!button.Object.IsActiveInScene || area.Top <= gapBottom) continue;
                lowestButtonTop = MathF.Min(lowestButtonTop, area.Top);
                var isInLeftHalf = area.Center.X < (viewLeft + viewRight) / 2;
                if (isInLeftHalf) gapLeft = MathF.Max(gapLeft, area.Right);
                else gapRight = MathF.Min(gapRight, area.Left);
            }
            var isAboveAllButtons = lowestButtonTop == float.MaxValue;
            if (gapRight - gapLeft >= width || isAboveAllButtons) return (gapLeft, gapRight, gapBottom);
            gapBottom = lowestButtonTop;
        }
    }

    private static Rect MoveUp(in Rect box, float distance) => box.Move(new Vector2(0, distance));

    private static float GetLastShiftInView(in ReservedArea reservation, in Rect box)
    {
        // Without a shift, the box is where its caller wants it.
        if (reservation.UpwardShiftCells == 0) return 0;
        // The view may have moved since the last frame. If the shifted box isn't in it any more, correct the shift.
        return GetNearestCenterInView(MoveUp(box, reservation.UpwardShiftCells)).Y - box.Center.Y;
    }

    /// <summary>Returns how far a box has to move up to a free area.</summary>
    private static float ChooseShiftUpOrDown(in Rect box, object owner, float remainingBoxRise, bool isNew, bool avoidsBottomButtons)
    {
        // A new box also needs the space into which it will rise. Otherwise it would have to move down again. An older box moves only when something
        // is in its way.
        var neededSpaceAbove = isNew ? remainingBoxRise : 0;
        var up = GetShiftPastObstacles(box, owner, neededSpaceAbove, movesUp: true);
        var down = GetShiftPastObstacles(box, owner, neededSpaceAbove, movesUp: false);
        // The box must not move down onto a button at the bottom of the screen.
        if (avoidsBottomButtons && MustMoveUpOffBottomButtons(MoveUp(box, down))) return up;
        // Otherwise take the shorter way, but move up only if the box will still be in the view after it has risen.
        var isUpShorter = up < -down;
        var movesUp = isUpShorter && !MustMoveDownIntoView(MoveUp(box, up + remainingBoxRise));
        return movesUp ? up : down;
    }

    private static bool MustMoveUpOffBottomButtons(in Rect box) =>
        GetNearestCenterInView(box, avoidsBottomButtons: true).Y > box.Center.Y + OverlapToleranceCells;

    private static bool MustMoveDownIntoView(in Rect box) => GetNearestCenterInView(box).Y <= box.Center.Y - OverlapToleranceCells;

    /// <summary>Returns how far the box has to move up or down until it covers nothing.</summary>
    private static float GetShiftPastObstacles(in Rect box, object owner, float neededSpaceAbove, bool movesUp)
    {
        // Move the box to the edge of the area that it covers. It may cover another area there, so repeat this until it covers none.
        var shift = 0f;
        while (FindObstacle(MoveUp(box, shift).Grow(-OverlapToleranceCells), owner, neededSpaceAbove) is { } obstacle)
            shift = movesUp ? obstacle.Top - box.Bottom : obstacle.Bottom - box.Top;
        return shift;
    }

    /// <summary>Returns an area that the owner's box would cover but must not. Null if there is none.</summary>
    private static Rect? FindObstacle(in Rect box, object owner, float neededSpaceAbove)
    {
        // A box gives way to the hero, to all fixed areas, and to older movable boxes. The reservations are in order of age.
        if (HeroBounds.WorldAreaToKeepUncovered.Overlaps(box)) return HeroBounds.WorldAreaToKeepUncovered;
        var ownIndex = GetReservationIndex(owner);
        for (var i = 0; i < Reservations.Count; i++)
        {
            if (i == ownIndex) continue;
            var other = Reservations[i];
            var isOlder = i < ownIndex;
            if (!other.IsImmovable && !isOlder) continue;
            // The box will rise into the space above it and must not reach a fixed area then, either. So extend fixed areas downwards.
            var area = other.IsImmovable
                ? Rect.FromEdges(other.Area.Left, other.Area.Bottom - neededSpaceAbove, other.Area.Right, other.Area.Top)
                : other.Area;
            if (area.Overlaps(box)) return area;
        }
        return null;
    }

    /// <summary>Returns the reservation of an owner, and makes one if there is none. Ends all reservations that weren't renewed in the last frame.</summary>
    private static ref ReservedArea GetReservation(object owner, out bool isNew)
    {
        Reservations.RemoveAll(static old => old.IsOutdated);
        var i = GetReservationIndex(owner);
        isNew = i == Reservations.Count;
        if (isNew) Reservations.Add(new ReservedArea { Owner = owner });
        // Return a reference into the list, so that callers change the reservation itself and not a copy.
        ref var reservation = ref CollectionsMarshal.AsSpan(Reservations)[i];
        reservation.LastUsedFrame = Clock.FrameCount;
        return ref reservation;
    }

    /// <summary>Returns the index of an owner's reservation, or the number of reservations if the owner has none.</summary>
    private static int GetReservationIndex(object owner)
    {
        var i = 0;
        while (i < Reservations.Count && Reservations[i].Owner != owner) i++;
        return i;
    }

    // An area over the field that something covers at the moment.
    private struct ReservedArea
    {
        public object Owner;
        public Rect Area;
        /// <summary>How far the area is above the position that its owner wants. Negative if it is below.</summary>
        public float UpwardShiftCells;
        /// <summary>How far the visible box is above the area, because it is still sliding there. Negative if it is below.</summary>
        public float SlideOffsetCells;
        public int LastUsedFrame;
        /// <summary>True when the owner doesn't move out of the way.</summary>
        public bool IsImmovable;

        public readonly bool IsOutdated => LastUsedFrame < Clock.FrameCount - 1;
    }
}
