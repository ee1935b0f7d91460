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

    /// <summary>Nobody walks farther in a frame.</summary>
    private const float Push = 0.3f;

    /// <summary>Two that only touch don't cover each other.</summary>
    public const float Touch = 0.01f;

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
    public static void Take(UiRect part) => Take(part, InField(part));

    /// <summary>Where a part of the display lies over the field.</summary>
    public static Rect InField(UiRect part)
    {
        if (GameField.Instance?.FieldCamera?.Camera is not { } camera) return default;
        var (low, high) = (camera.ScreenToWorld(part.ToScreen(part.Local.Min)), camera.ScreenToWorld(part.ToScreen(part.Local.Max)));
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>How far up or down a box moves so that it covers neither the hero nor anything that is read there. It keeps that place.</summary>
    /// <param name="who">Whose it is.</param>
    /// <param name="box">Where it would stand, in the world.</param>
    /// <param name="rises">It will rise so far, and must have room for that.</param>
    public static float Aside(object who, in Rect box, float rises = 0)
    {
        ref var place = ref Of(who, out var isNew);
        // The view moves on, and the display with it.
        if (place.Aside != 0) place.Aside = Within(Up(box, place.Aside)).Y - box.Center.Y;
        var over = OverButtons(Up(box, place.Aside), isNew || place.Aside > 0);
        var step = over + ShorterWay(Up(box, place.Aside + over), who, rises, isNew);
        place.Aside += step;
        place.Box = Up(box, place.Aside);
        // Who is pushed along keeps up; a great step takes a moment.
        if (!isNew && MathF.Abs(step) > Push) place.Behind -= step;
        place.Behind *= MathF.Exp(-MoveRate * Clock.UnscaledDelta);
        var now = place.Aside + place.Behind;
        // On its way there it may meet the hero.
        return now + HeroRoom.Clear(Up(box, now), below: place.Box.Center.Y < HeroRoom.Box.Center.Y);
    }

    /// <summary>Adds where something is read, for who looks for a place only once.</summary>
    public static void AddTaken(List<Rect> places)
    {
        foreach (ref readonly var place in CollectionsMarshal.AsSpan(Places))
            if (!place.Gone) places.Add(place.Box);
    }

    /// <summary>It is gone, and may come again as something else.</summary>
    public static void Leave(object who)
    {
        for (var i = Places.Count - 1; i >= 0; i--)
            if (Places[i].Who == who) Places.RemoveAt(i);
    }

    private static Rect Up(in Rect box, float by) => box.Move(new Vector2(0, by));

    /// <summary>How far up a box lies on none of the lower buttons.</summary>
    /// <param name="box">Where it would stand.</param>
    /// <param name="always">Else only if it comes down on one: who made way for a notice may lie beside it, or he would leap over the hero.</param>
    private static float OverButtons(in Rect box, bool always)
    {
        foreach (var button in FieldHud.Instance?.lowButtons ?? [])
        {
            var place = InField(button);
            if (!button.Object.ActiveInTree || !place.Overlaps(box.Grow(-Touch)) || !(always || box.Center.Y > place.Top)) continue;
            var up = place.Top - box.Bottom;
            return up + OverButtons(Up(box, up), always);
        }
        return 0;
    }

    /// <summary>
    /// How far up or down a box is free; up only where the picture has room, also for what it will rise. A new one looks ahead for
    /// what is in its way there, or it would have to turn back.
    /// </summary>
    private static float ShorterWay(in Rect box, object who, float rises, bool isNew)
    {
        var ahead = isNew ? rises : 0;
        var (up, down) = (Way(box, who, ahead, up: true), Way(box, who, ahead, up: false));
        var end = Up(box, up + rises);
        return up < -down && Within(end).Y > end.Center.Y - Touch ? up : down;
    }

    private static float Way(in Rect box, object who, float ahead, bool up)
    {
        var way = 0f;
        while (Covered(Up(box, way).Grow(-Touch), who, ahead) is { } other) way = up ? other.Top - box.Bottom : other.Bottom - box.Top;
        return way;
    }

    /// <summary>What would be hidden there: the hero, who can't move, and who came before.</summary>
    private static Rect? Covered(in Rect box, object who, float ahead)
    {
        if (HeroRoom.Box.Overlaps(box)) return HeroRoom.Box;
        var before = true;
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(Places))
        {
            if (other.Who == who)
            {
                before = false;
                continue;
            }
            // What doesn't rise comes down on whoever does.
            var room = other.Firm ? Rect.FromEdges(other.Box.Left, other.Box.Bottom - ahead, other.Box.Right, other.Box.Top) : other.Box;
            if ((before || other.Firm) && room.Overlaps(box)) return room;
        }
        return null;
    }

    /// <summary>Its place; whoever wasn't there in the last frame is forgotten.</summary>
    private static ref Place Of(object who, out bool isNew)
    {
        Places.RemoveAll(static p => p.Gone);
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
        /// <summary>How far it stands aside, and how far it still is from there.</summary>
        public float Aside, Behind;
        public int Frame;
        public bool Firm;

        public readonly bool Gone => Frame < Clock.FrameCount - 1;
    }
}
