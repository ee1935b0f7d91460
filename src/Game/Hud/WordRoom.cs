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
    private const float FromOutside = 1.5f;

    /// <summary>How quickly one moves over for another that came later but can't move.</summary>
    private const float MoveRate = 14;

    /// <summary>Nothing else moves so far in a frame.</summary>
    private const float Past = 1;

    /// <summary>Two that only touch don't cover each other.</summary>
    private const float Touch = 0.01f;

    private static readonly List<Place> Places = [];
    private static readonly StaticReset Resets = new(Places.Clear);

    /// <summary>The nearest middle from which all of a box is in the picture and beside the display. What is far outside stays there.</summary>
    /// <param name="box">In the world.</param>
    /// <param name="rises">It will rise so far: it would jump aside on its way.</param>
    public static Vector2 Within(in Rect box, float rises = 0)
    {
        var at = box.Center;
        if (GameField.Instance?.FieldCamera is not { } camera) return at;
        var (view, unit) = (camera.Camera.View, camera.UnitsPerRefPx);
        if (MathF.Abs(at.X - view.Center.X) > view.Width / 2 + FromOutside || at.Y > view.Top + FromOutside) return at;
        var (half, end) = (box.Size / 2 + new Vector2(GapPx * unit), at.Y + rises);
        var (panels, button) = FieldHud.Instance?.Covered ?? default;
        at.Y = MathF.Min(at.Y, view.Top - panels * unit - half.Y);
        var (left, right, underButton) = (view.Left + half.X, view.Right - half.X, view.Top - button.Y * unit - half.Y);
        if (end > underButton)
        {
            if (left + button.X * unit <= right) left += button.X * unit;
            else at.Y = MathF.Min(at.Y, underButton);
        }
        at.X = left < right ? Math.Clamp(at.X, left, right) : view.Center.X;
        return at;
    }

    /// <summary>Something stands there and won't move.</summary>
    /// <param name="who">Whose it is: one place for each.</param>
    /// <param name="box">In the world.</param>
    public static void Take(object who, in Rect box)
    {
        ref var place = ref Of(who, out _);
        (place.Box, place.Firm) = (box, true);
    }

    /// <summary>The same for a part of the display.</summary>
    public static void Take(UiRect part)
    {
        if (GameField.Instance?.FieldCamera?.Camera is not { } camera) return;
        var (low, high) = (camera.ScreenToWorld(part.ToScreen(part.Local.Min)), camera.ScreenToWorld(part.ToScreen(part.Local.Max)));
        Take(part, Rect.FromEdges(low.X, low.Y, high.X, high.Y));
    }

    /// <summary>How far up or down a box moves so that it covers nothing that is read there. It keeps that place.</summary>
    /// <param name="who">Whose it is.</param>
    /// <param name="box">Where it would stand, in the world.</param>
    /// <param name="rises">It will rise so far, and must have room for that.</param>
    public static float Aside(object who, in Rect box, float rises = 0)
    {
        ref var place = ref Of(who, out var isNew);
        // He went past where it belongs, and it stands on that side of him already.
        var past = isNew ? 0 : place.From - box.Center.Y;
        if (MathF.Abs(past) > Past && MathF.Abs(place.Goal + past) < MathF.Abs(place.Goal))
            (place.Goal, place.Now) = (place.Goal + past, place.Now + past);
        place.From = box.Center.Y;
        // The view moves on, and the display with it.
        if (place.Goal != 0) place.Goal = Within(Up(box, place.Goal)).Y - box.Center.Y;
        var wanted = Up(box, place.Goal);
        var up = Way(wanted, place, 1);
        if (up != 0)
        {
            var (down, end) = (Way(wanted, place, -1), Up(wanted, up + rises));
            place.Goal += up < -down && Within(end).Y > end.Center.Y - Touch ? up : down;
        }
        place.Box = Up(box, place.Goal);
        place.Now = isNew ? place.Goal : float.Lerp(place.Now, place.Goal, 1 - MathF.Exp(-MoveRate * Clock.UnscaledDelta));
        // On its way it may meet him.
        return place.Goal == 0 ? place.Now : place.Now + HeroRoom.Clear(Up(box, place.Now), below: place.Goal < 0);
    }

    /// <summary>It is gone, and may come again as something else.</summary>
    public static void Leave(object who)
    {
        for (var i = Places.Count - 1; i >= 0; i--)
            if (Places[i].Who == who) Places.RemoveAt(i);
    }

    private static Rect Up(in Rect box, float by) => box.Move(new Vector2(0, by));

    /// <summary>How far it has to go up, or down, to be free.</summary>
    private static float Way(in Rect box, in Place own, int up)
    {
        var sum = 0f;
        for (var tries = 0; tries <= Places.Count; tries++)
        {
            var now = Up(box, sum).Grow(-Touch);
            // Where it was wanted to be, it is clear of him already.
            var step = own.Goal == 0 && sum == 0 ? 0 : HeroRoom.Clear(now, below: up < 0);
            if (step == 0 && Covered(now, own.Who) is { } other) step = up > 0 ? other.Top - now.Bottom : other.Bottom - now.Top;
            if (step == 0) break;
            sum += step;
        }
        return sum;
    }

    /// <summary>What would be hidden there: only who came before, or can't move.</summary>
    private static Rect? Covered(in Rect box, object who)
    {
        var before = true;
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(Places))
        {
            if (other.Who == who) before = false;
            else if ((before || other.Firm) && other.Box.Overlaps(box)) return other.Box;
        }
        return null;
    }

    /// <summary>Its place; whoever wasn't there in the last frame is forgotten.</summary>
    private static ref Place Of(object who, out bool isNew)
    {
        Places.RemoveAll(static p => p.Frame < Clock.FrameCount - 1);
        var i = 0;
        while (i < Places.Count && Places[i].Who != who) i++;
        isNew = i == Places.Count;
        if (isNew) Places.Add(new Place { Who = who });
        ref var place = ref CollectionsMarshal.AsSpan(Places)[i];
        place.Frame = Clock.FrameCount;
        return ref place;
    }

    private struct Place
    {
        public object Who;
        public Rect Box;
        /// <summary>How far it has to stand aside, and how far it does.</summary>
        public float Goal, Now;
        /// <summary>Where it belonged in the last frame.</summary>
        public float From;
        public int Frame;
        public bool Firm;
    }
}
