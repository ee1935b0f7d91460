using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Effects;

// Numbers: each leaps to the nearest place where it can be read, however many fly up at once.
public sealed partial class FieldText
{
    /// <summary>Size of a text whose numbers have dots of one design pixel.</summary>
    private const float NumberPx = 13;

    private const float LeapSec = 0.2f;

    /// <summary>Dots between two numbers: so close they would look like a great one.</summary>
    private const int Apart = 4;

    /// <summary>It tries so many half widths to either side.</summary>
    private const int Sides = 6;

    private readonly List<Rect> taken = [];

    private static void DrawNumber(Item item, float pop, float alpha)
    {
        var (number, way) = (item.Number, MathF.Min(item.T / LeapSec, 1));
        number.Dot = Dot(item, pop);
        number.Color = number.Color.WithAlpha(alpha);
        // Once out of the hero's way it stays there: it would jump back as it shrinks.
        var aside = HeroRoom.ShortestWay(number.LocalBounds.Move(item.Body.WorldPosition + item.Leap));
        item.Pos += aside;
        item.Body.WorldPosition += aside + item.Leap * way * (2 - way);
    }

    /// <summary>Dots are whole pixels, while it pops up too.</summary>
    private static float Dot(Item item, float pop) => MathF.Round(item.Size / NumberPx * (1 + pop)) * UnitsPerPx;

    /// <summary>Beside the hero, and from there the shortest way to where it covers nothing.</summary>
    private void FindPlace(Item item)
    {
        var number = item.Number;
        number.Dot = Dot(item, item.Crit ? CritPop : Pop);
        var popped = number.LocalBounds.Size;
        item.Pos += HeroRoom.ShortestWay(Rect.Around(item.Pos, popped));
        number.Dot = Dot(item, 0);
        item.Room = Rect.Around(default, number.LocalBounds.Size + new Vector2(Apart * number.Dot, 0));
        FindTaken(item, popped - item.Room.Size);
        var room = item.Room.Move(item.Pos);
        item.Leap = new Vector2(0, float.MaxValue);
        // From the middle outwards, since what is farther than the best place needs no search.
        for (var side = 0; side <= Sides; side = side > 0 ? -side : 1 - side)
        {
            Try(up: true);
            Try(up: false);

            void Try(bool up)
            {
                var way = new Vector2(side * room.Width / 2, 0);
                while (way.LengthSquared() < item.Leap.LengthSquared())
                {
                    if (Covered(room.Move(way).Grow(-WordRoom.Touch)) is { } other) way.Y = up ? other.Top - room.Bottom : other.Bottom - room.Top;
                    else item.Leap = way;
                }
            }
        }
    }

    private Rect? Covered(in Rect box)
    {
        foreach (ref readonly var place in CollectionsMarshal.AsSpan(taken))
            if (place.Overlaps(box)) return place;
        return null;
    }

    /// <summary>Where a number would cover something on its way up.</summary>
    /// <param name="item">Whose number it is.</param>
    /// <param name="pops">So much larger it is while it pops up: even then it doesn't cover the hero.</param>
    private void FindTaken(Item item, Vector2 pops)
    {
        var rise = RisePx * UnitsPerPx;
        taken.Clear();
        WordRoom.AddTaken(taken);
        if (HeroRoom.Box is { Empty: false } hero) taken.Add(Rect.Around(hero.Center, hero.Size + pops));
        // What stands still comes down on whoever rises.
        foreach (ref var place in CollectionsMarshal.AsSpan(taken)) place = place with { Y = place.Y - rise, Height = place.Height + rise };
        foreach (var old in live)
        {
            if (!old.Number.Enabled) continue;
            var place = old.Room.Move(old.Pos + old.Leap + new Vector2(0, old.T / old.Life * rise));
            // One of them rises more quickly.
            var left = MathF.Min(old.Life - old.T, item.Life);
            taken.Add(place.Union(place.Move(new(0, (left / old.Life - left / item.Life) * rise))));
        }
    }
}
