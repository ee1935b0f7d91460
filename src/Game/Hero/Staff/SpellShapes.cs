using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Layer = Lampwarren.Game.Art.Painting.BossPaint.Layer;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>The shapes that spells are painted with.</summary>
internal static class SpellShapes
{
    private const float Points = 0.32f;

    private static readonly string[] Bubbles = SpellThing.Names("spell-bubble-", 3), PaleBubbles = SpellThing.Names("spell-bubble-pale-", 3);
    private static readonly Color EmberCore = Color.Parse("#fff3c4"), DustColor = Color.Parse("#fff9ee");

    /// <summary>A soft light.</summary>
    public static void Glow(this Layer layer, Vector2 at, float r, Color color, float alpha)
    {
        if (r <= 1) return;
        // Two discs, of which the smaller one makes the middle bright.
        var wide = 0.78f * alpha;
        layer.RadialOval(at.X, at.Y, r, r, color.Fade(wide), color.WithAlpha(0));
        layer.RadialOval(at.X, at.Y, 0.45f * r, 0.45f * r, color.Fade((alpha - wide) / (1 - wide)), color.WithAlpha(0));
    }

    public static void Disc(this Layer layer, Vector2 at, float r, Color color) => layer.Oval(at.X, at.Y, r, r, color);

    /// <summary>A twinkle with four points.</summary>
    public static void Twinkle(this Layer layer, Vector2 at, float r, Color color, float rot) =>
        layer.Star(at.X, at.Y, r, color, Points, 4, rot);

    public static void Leaf(this Layer layer, Vector2 at, float s, float rot, Color color)
    {
        const int Half = 12;
        Span<Vector2> points = stackalloc Vector2[2 * Half];
        var (sin, cos) = MathF.SinCos(rot);
        for (var i = 0; i < points.Length; i++)
        {
            var u = (i <= Half ? i : 2 * Half - i) / (float)Half;
            var (x, y) = (2 * s * u - s, (i <= Half ? -0.45f : 0.45f) * s * MathF.Sin(MathF.PI * u));
            points[i] = at + new Vector2(x * cos - y * sin, x * sin + y * cos);
        }
        layer.Poly(points, color);
    }

    public static void Heart(this Layer layer, Vector2 at, float s, Color color)
    {
        layer.Oval(at.X - 0.42f * s, at.Y + 0.2f * s, 0.5f * s, 0.5f * s, color);
        layer.Oval(at.X + 0.42f * s, at.Y + 0.2f * s, 0.5f * s, 0.5f * s, color);
        layer.Tri(at.X - 0.9f * s, at.Y, at.X + 0.9f * s, at.Y, at.X, at.Y - 0.95f * s, color);
    }

    public static void PawPrint(this Layer layer, Vector2 at, float s, Color color)
    {
        layer.Oval(at.X, at.Y - 0.3f * s, 0.58f * s, 0.46f * s, color);
        foreach (var toe in (ReadOnlySpan<float>)[-1.05f, -0.36f, 0.36f, 1.05f])
        {
            var (sin, cos) = MathF.SinCos(toe);
            layer.Oval(at.X + 0.78f * s * sin, at.Y + (0.05f + 0.62f * cos) * s, 0.24f * s, 0.24f * s, color);
        }
    }

    public static void Draw(Layer layer, in SpellBit bit)
    {
        var left = 1 - bit.Age / bit.Life;
        var clear = MathF.Min(1, bit.Fade * left);
        var color = bit.Color.Fade(clear);
        var size = bit.Swell > 0 ? bit.Size * (1 + bit.Swell * (1 - left)) : bit.Shrink ? bit.Size * (0.35f + 0.65f * left) : bit.Size;
        switch (bit.Look)
        {
            case SpellBit.Shape.Heart:
                layer.Heart(bit.At, size, color);
                break;
            case SpellBit.Shape.Leaf:
                layer.Leaf(bit.At, size, bit.Rot, color);
                break;
            case SpellBit.Shape.Spark:
                layer.Twinkle(bit.At, size, color, bit.Rot);
                break;
            case SpellBit.Shape.Paw:
                layer.PawPrint(bit.At, size, color);
                break;
            case SpellBit.Shape.Dot:
                layer.Disc(bit.At, size, color);
                break;
            case SpellBit.Shape.Drip:
                layer.Oval(bit.At.X, bit.At.Y, 0.75f * size, size, color);
                break;
            case SpellBit.Shape.Ember:
                layer.Disc(bit.At, size, color);
                layer.Disc(bit.At, 0.45f * size, EmberCore.Fade(clear));
                break;
            case SpellBit.Shape.Bubble or SpellBit.Shape.PaleBubble:
                var pictures = bit.Look == SpellBit.Shape.Bubble ? Bubbles : PaleBubbles;
                SpellThing.Show(layer, pictures[size < 4 ? 0 : size < 6.5f ? 1 : 2], bit.At, alpha: clear);
                break;
            case SpellBit.Shape.Dust:
                layer.Disc(bit.At, (1.5f - 0.7f * left) * bit.Size, DustColor.Fade(clear));
                break;
            case SpellBit.Shape.Ring:
                // It doesn't fade but gets thin.
                var radius = bit.Size + (1 - left) * bit.Grow;
                layer.StrokeOval(bit.At.X, bit.At.Y, radius, bit.Flat * radius, 1 + 5 * left, bit.Color);
                break;
        }
    }
}
