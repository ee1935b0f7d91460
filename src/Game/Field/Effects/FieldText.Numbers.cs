using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Effects;

// Numbers: each stands at the nearest place where it can be read, however many fly up at once.
public sealed partial class FieldText
{
    /// <summary>Size of a text whose numbers have dots of one design pixel.</summary>
    private const float NumberPx = 13;

    /// <summary>Dots between two numbers: so close they would look like a great one.</summary>
    private const int Apart = 4;

    /// <summary>It tries so many quarters of its width to either side.</summary>
    private const int Sides = 12;

    /// <summary>What stands more cells away is in no number's way.</summary>
    private const float Around = 4;

    private readonly List<Rect> taken = [];
    private List<Rect> marks = [], drawn = [];

    /// <summary>In this frame somebody with a "!" or a health bar needs this room: no number flies up over it. Sentences don't mind it.</summary>
    /// <param name="room">In the world.</param>
    public static void KeepClear(in Rect room) => Instance?.drawn.Add(room);

    private static void DrawNumber(Item item, float pop, float alpha)
    {
        var number = item.Number;
        number.Dot = Dot(item, pop);
        number.Color = number.Color.WithAlpha(alpha);
        var aside = HeroRoom.ShortestWay(number.LocalBounds.Move(item.Body.WorldPosition));
        item.Body.WorldPosition += aside;
        // While it pops up it only makes room for a moment; whoever walks into it later pushes it on.
        if (pop == 0) item.Pos += aside;
    }

    /// <summary>Dots are whole pixels, while it pops up too.</summary>
    private static float Dot(Item item, float pop) => MathF.Round(item.Size / NumberPx * (1 + pop)) * UnitsPerPx;

    /// <summary>The nearest place where it covers nothing.</summary>
    private void FindPlace(Item item)
    {
        var number = item.Number;
        number.Dot = Dot(item, 0);
        item.Room = Rect.Around(default, number.LocalBounds.Size + new Vector2(Apart * number.Dot, 0));
        FindTaken(item);
        // What counts is the middle of its way up.
        var (room, half, best) = (item.Room.Move(item.Pos), new Vector2(0, RisePx / 2 * UnitsPerPx), new Vector2(0, float.MaxValue));
        // From the middle outwards, since what is farther than the best place needs no search.
        for (var side = 0; side <= Sides; side = side > 0 ? -side : 1 - side)
        {
            Try(up: true);
            Try(up: false);

            void Try(bool up)
            {
                var way = new Vector2(side * room.Width / 4, 0);
                while ((way + half).LengthSquared() < (best + half).LengthSquared())
                {
                    if (Covered(room.Move(way).Grow(-WordRoom.Touch)) is { } other) way.Y = up ? other.Top - room.Bottom : other.Bottom - room.Top;
                    else best = way;
                }
            }
        }
        item.Pos += best;
    }

    private Rect? Covered(in Rect box)
    {
        foreach (ref readonly var place in CollectionsMarshal.AsSpan(taken))
            if (place.Overlaps(box)) return place;
        return null;
    }

    /// <summary>Where a number would cover something on its way up.</summary>
    private void FindTaken(Item item)
    {
        var (rise, around) = (RisePx * UnitsPerPx, Rect.Around(item.Pos, new Vector2(2 * Around)));
        taken.Clear();
        WordRoom.AddTaken(taken);
        foreach (ref readonly var mark in CollectionsMarshal.AsSpan(marks))
            if (mark.Overlaps(around)) taken.Add(mark);
        if (HeroRoom.Box is { IsEmpty: false } hero) taken.Add(hero);
        // What stands still comes down on whoever rises.
        foreach (ref var place in CollectionsMarshal.AsSpan(taken)) place = place with { Y = place.Y - rise, Height = place.Height + rise };
        foreach (var old in live)
        {
            // What fades already was read.
            if (!old.Number.IsEnabled || old.T > FadeFrom * old.Life) continue;
            var place = old.Room.Move(old.Pos + new Vector2(0, old.T / old.Life * rise));
            // One of them rises more quickly.
            var left = MathF.Min(old.Life - old.T, item.Life);
            taken.Add(place.Union(place.Move(new(0, (left / old.Life - left / item.Life) * rise))));
        }
    }
}
