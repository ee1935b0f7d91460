using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>
/// Room for what is said or offered over the field: whole in the picture, clear of the display and of the hero, and beside
/// whatever is to be read there already. Everybody asks in each frame; who came first stays.
/// </summary>
public static class WordRoom
{
    /// <summary>Between a box and the edge of the view, or the display.</summary>
    private const float GapPx = 12;

    /// <summary>How far outside the view something may still be heard.</summary>
    private const float OutsideViewMargin = 1.5f;

    /// <summary>How quickly one moves over for another that came later but can't move.</summary>
    private const float MoveRate = 14;

    /// <summary>Nobody walks farther in a frame.</summary>
    private const float MaxJump = 0.3f;

    /// <summary>Two that only touch don't cover each other.</summary>
    public const float Touch = 0.01f;

    private static readonly List<Reservation> Reservations = [];
    private static readonly StaticReset Resets = new(Reservations.Clear);

    /// <summary>The nearest middle from which all of a box is in the picture and beside the display. What is far outside stays there.</summary>
    /// <param name="box">In the world.</param>
    /// <param name="riseDistance">It will rise so far: it would jump aside on its way.</param>
    /// <param name="avoidsLowButtons">It stays between the lower buttons, or above those that leave it no room, wherever he walks: see <see cref="IsLow"/>.</param>
    public static Vector2 Within(in Rect box, float riseDistance = 0, bool avoidsLowButtons = false)
    {
        var at = box.Center;
        if (GameField.Instance?.FieldCamera is not { } camera) return at;
        var (view, unit) = (camera.Camera.View, camera.UnitsPerRefPx);
        // Nobody walks a whole picture's height away from what is said, but he may travel.
        var far = avoidsLowButtons ? view.Height : OutsideViewMargin;
        if (MathF.Abs(at.X - view.Center.X) > view.Width / 2 + far || at.Y > view.Top + far || at.Y < view.Bottom - view.Height) return at;
        var (half, end) = (box.Size / 2 + new Vector2(GapPx * unit), at.Y + riseDistance);
        var (panels, button) = FieldHud.Instance?.CoveredTopArea ?? default;
        var (left, right, underButton) = (view.Left + half.X, view.Right - half.X, view.Top - button.Y * unit - half.Y);
        if (avoidsLowButtons)
        {
            var room = FindGapBetweenLowButtons(view.Left + GapPx * unit, view.Right - GapPx * unit, box.Width);
            (left, right) = (MathF.Max(left, room.Left + box.Width / 2), MathF.Min(right, room.Right - box.Width / 2));
            at.Y = MathF.Max(at.Y, room.Bottom + box.Height / 2);
        }
        at.Y = MathF.Min(at.Y, view.Top - panels * unit - half.Y);
        if (end > underButton)
        {
            var beside = view.Left + half.X + button.X * unit;
            if (beside <= right) left = MathF.Max(left, beside);
            else at.Y = MathF.Min(at.Y, underButton);
        }
        at.X = left < right ? Math.Clamp(at.X, left, right) : view.Center.X;
        return at;
    }

    /// <summary>
    /// Whether the lower buttons may hide a box, now or when he walks on and leaves it below him. Ask once, where it appears: who
    /// minded them only later would leap aside.
    /// </summary>
    public static bool IsLow(in Rect box)
    {
        if (GameField.Instance?.FieldCamera is not { } camera) return false;
        var view = camera.Camera.View;
        if (!view.Contains(box.Center)) return false;
        var below = HeroRoom.Box.Bottom;
        foreach (var button in FieldHud.Instance?.lowButtons ?? [])
            if (button.Object.IsActiveInScene) below = MathF.Max(below, GetWorldArea(button).Top);
        return box.Bottom < below;
    }

    /// <summary>Something stands there and won't move.</summary>
    /// <param name="who">Whose it is: one place for each.</param>
    /// <param name="box">In the world.</param>
    public static void Take(object who, in Rect box)
    {
        ref var place = ref GetReservation(who, out _);
        (place.Area, place.IsFixed) = (box, true);
    }

    /// <summary>The same for a part of the display.</summary>
    public static void Take(UiRect part) => Take(part, GetWorldArea(part));

    /// <summary>Where a part of the display lies over the field.</summary>
    public static Rect GetWorldArea(UiRect part)
    {
        if (GameField.Instance?.FieldCamera?.Camera is not { } camera) return default;
        var (low, high) = (camera.ScreenToWorld(part.ToScreen(part.LocalRect.Min)), camera.ScreenToWorld(part.ToScreen(part.LocalRect.Max)));
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>How far up or down a box moves so that it covers neither the hero nor anything that is read there. It keeps that place.</summary>
    /// <param name="owner">Whose it is.</param>
    /// <param name="box">Where it would stand, in the world.</param>
    /// <param name="riseDistance">It will rise so far, and must have room for that.</param>
    /// <param name="avoidsLowButtons">It doesn't begin on the lower buttons: see <see cref="IsLow"/>.</param>
    public static float Aside(object owner, in Rect box, float riseDistance = 0, bool avoidsLowButtons = false)
    {
        ref var place = ref GetReservation(owner, out var isNew);
        // The view moves on, and the display with it.
        if (place.Shift != 0) place.Shift = Within(MoveUp(box, place.Shift)).Y - box.Center.Y;
        var step = GetShorterShift(MoveUp(box, place.Shift), owner, riseDistance, isNew, avoidsLowButtons && isNew);
        place.Shift += step;
        place.Area = MoveUp(box, place.Shift);
        // Who is pushed along keeps up; a great step takes a moment.
        if (!isNew && MathF.Abs(step) > MaxJump) place.Lag -= step;
        place.Lag *= MathF.Exp(-MoveRate * Clock.UnscaledDelta);
        var now = place.Shift + place.Lag;
        // On its way there it may meet the hero.
        return now + HeroRoom.Clear(MoveUp(box, now), below: place.Area.Center.Y < HeroRoom.Box.Center.Y);
    }

    /// <summary>Adds where something is read, for who looks for a place only once.</summary>
    public static void AddTaken(List<Rect> areas)
    {
        foreach (ref readonly var place in CollectionsMarshal.AsSpan(Reservations))
            if (!place.IsOutdated) areas.Add(place.Area);
    }

    /// <summary>It is gone, and may come again as something else.</summary>
    public static void Leave(object owner)
    {
        for (var i = Reservations.Count - 1; i >= 0; i--)
            if (Reservations[i].Owner == owner) Reservations.RemoveAt(i);
    }

    /// <summary>The room between the lower buttons for a box of that width, from the lowest place up where there is enough.</summary>
    private static (float Left, float Right, float Bottom) FindGapBetweenLowButtons(float from, float to, float width)
    {
        for (var bottom = float.MinValue;;)
        {
            var (left, right, next) = (from, to, float.MaxValue);
            foreach (var button in FieldHud.Instance?.lowButtons ?? [])
            {
                var place = GetWorldArea(button);
                if (!button.Object.IsActiveInScene || place.Top <= bottom) continue;
                next = MathF.Min(next, place.Top);
                if (place.Center.X < (from + to) / 2) left = MathF.Max(left, place.Right);
                else right = MathF.Min(right, place.Left);
            }
            if (right - left >= width || next == float.MaxValue) return (left, right, bottom);
            bottom = next;
        }
    }

    private static Rect MoveUp(in Rect box, float by) => box.Move(new Vector2(0, by));

    /// <summary>
    /// How far up or down a box is free; up only where the picture has room, also for what it will rise. A new one looks ahead for
    /// what is in its way there, or it would have to turn back.
    /// </summary>
    private static float GetShorterShift(in Rect box, object who, float rises, bool isNew, bool offButtons)
    {
        var ahead = isNew ? rises : 0;
        var (up, down) = (GetShift(box, who, ahead, up: true), GetShift(box, who, ahead, up: false));
        var (end, lower) = (MoveUp(box, up + rises), MoveUp(box, down));
        if (offButtons && Within(lower, avoidsLowButtons: true).Y > lower.Center.Y + Touch) return up;
        return up < -down && Within(end).Y > end.Center.Y - Touch ? up : down;
    }

    private static float GetShift(in Rect box, object who, float ahead, bool up)
    {
        var way = 0f;
        while (FindObstacle(MoveUp(box, way).Grow(-Touch), who, ahead) is { } other) way = up ? other.Top - box.Bottom : other.Bottom - box.Top;
        return way;
    }

    /// <summary>What would be hidden there: the hero, who can't move, and who came before.</summary>
    private static Rect? FindObstacle(in Rect box, object who, float ahead)
    {
        if (HeroRoom.Box.Overlaps(box)) return HeroRoom.Box;
        var before = true;
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(Reservations))
        {
            if (other.Owner == who)
            {
                before = false;
                continue;
            }
            // What doesn't rise comes down on whoever does.
            var room = other.IsFixed ? Rect.FromEdges(other.Area.Left, other.Area.Bottom - ahead, other.Area.Right, other.Area.Top) : other.Area;
            if ((before || other.IsFixed) && room.Overlaps(box)) return room;
        }
        return null;
    }

    /// <summary>Its place; whoever wasn't there in the last frame is forgotten.</summary>
    private static ref Reservation GetReservation(object who, out bool isNew)
    {
        Reservations.RemoveAll(static p => p.IsOutdated);
        var i = 0;
        while (i < Reservations.Count && Reservations[i].Owner != who) i++;
        isNew = i == Reservations.Count;
        if (isNew) Reservations.Add(new Reservation { Owner = who });
        ref var place = ref CollectionsMarshal.AsSpan(Reservations)[i];
        place.LastFrame = Clock.FrameCount;
        return ref place;
    }

    private struct Reservation
    {
        public object Owner;
        public Rect Area;
        /// <summary>How far it stands aside, and how far it still is from there.</summary>
        public float Shift, Lag;
        public int LastFrame;
        public bool IsFixed;

        public readonly bool IsOutdated => LastFrame < Clock.FrameCount - 1;
    }
}
