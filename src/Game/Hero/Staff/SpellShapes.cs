/*
 * Paints simple figures such as glows, leaves and hearts onto a layer, and turns a spell particle
 * into one of them according to its shape and age. DrawParticle is the entry point for particles:
 * it works out the remaining share of life, derives opacity and size from that, and hands them to
 * the matching figure. Most figures are extension methods on the layer, so a spell can also draw
 * them directly, as BubbleSpell does with its glow. Y grows upwards in these coordinates.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Layer = Lampwarren.Game.Art.Painting.BossPaint.Layer;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>Draws the shapes that spells consist of. Rotations are in radians.</summary>
internal static class SpellShapes
{
    private const float TwinkleInnerRadiusShare = 0.32f;

    /// <summary>
    /// DrawBubble picks from both arrays with an index from 0 to 2, so the count has to match the
    /// number of size steps there.
    /// </summary>
    private static readonly string[] BubbleSpriteNames = SpellEntity.GetSpriteNames("spell-bubble-", count: 3);
    private static readonly string[] PaleBubbleSpriteNames = SpellEntity.GetSpriteNames("spell-bubble-pale-", count: 3);
    private static readonly Color EmberCenterColor = Color.Parse("#fff3c4"), DustColor = Color.Parse("#fff9ee");

    public static void Glow(this Layer layer, Vector2 center, float radius, Color color, float alpha)
    {
        if (radius <= 1) return;
        // A wide disc, and a smaller one that makes the centre brighter.
        var wideAlpha = 0.78f * alpha;
        layer.RadialOval(center.X, center.Y, radius, radius, color.Fade(wideAlpha), color.WithAlpha(0));
        // The smaller disc adds only what the wide one lacks, so that both together reach alpha in
        // the middle. For alpha 0.5, the wide disc has 0.39 and the small one 0.11 / 0.61 = 0.18,
        // which gives 0.39 + 0.61 * 0.18 = 0.5. Alpha has to stay within 0 and 1, as the divisor
        // reaches zero near 1.28.
        layer.RadialOval(center.X, center.Y, 0.45f * radius, 0.45f * radius, color.Fade((alpha - wideAlpha) / (1 - wideAlpha)), color.WithAlpha(0));
    }

    public static void Disc(this Layer layer, Vector2 center, float radius, Color color) => layer.Oval(center.X, center.Y, radius, radius, color);

    /// <summary>Draws a star with four points.</summary>
    public static void Twinkle(this Layer layer, Vector2 center, float radius, Color color, float rotation) =>
        layer.Star(center.X, center.Y, radius, color, TwinkleInnerRadiusShare, tipCount: 4, rotation);

    public static void Leaf(this Layer layer, Vector2 center, float size, float rotation, Color color)
    {
        // The outline runs along one side from the stem to the tip, and back along the other side.
        const int PointsPerSide = 12;
        Span<Vector2> points = stackalloc Vector2[2 * PointsPerSide];
        var (sin, cos) = MathF.SinCos(rotation);
        for (var i = 0; i < points.Length; i++)
        {
            var isFirstSide = i <= PointsPerSide;
            // Progress rises from 0 at the stem to 1 at the tip (i = 12), then falls to 1/12 (i =
            // 23), so neither end occurs twice in the outline.
            var progress = (isFirstSide ? i : 2 * PointsPerSide - i) / (float)PointsPerSide;
            // Before the rotation, the leaf lies along the x axis from -size to size. The sine
            // makes it pointed at both ends and widest in the middle: with size 10, i = 6 gives
            // (0, -4.5) and i = 18 gives (0, 4.5).
            var (x, y) = (2 * size * progress - size, (isFirstSide ? -0.45f : 0.45f) * size * MathF.Sin(MathF.PI * progress));
            points[i] = center + new Vector2(x * cos - y * sin, x * sin + y * cos);
        }
        layer.Poly(points, color);
    }

    public static void Heart(this Layer layer, Vector2 center, float size, Color color)
    {
        layer.Oval(center.X - 0.42f * size, center.Y + 0.2f * size, 0.5f * size, 0.5f * size, color);
        layer.Oval(center.X + 0.42f * size, center.Y + 0.2f * size, 0.5f * size, 0.5f * size, color);
        // The flat edge of the triangle runs through the centre, behind the two lobes, and its
        // point hangs 0.95 sizes below.
        layer.Tri(center.X - 0.9f * size, center.Y, center.X + 0.9f * size, center.Y, center.X, center.Y - 0.95f * size, color);
    }

    public static void PawPrint(this Layer layer, Vector2 center, float size, Color color)
    {
        layer.Oval(center.X, center.Y - 0.3f * size, 0.58f * size, 0.46f * size, color);
        // The angles are measured from straight up, which is why x uses the sine and y the cosine.
        // The inner toes end up about 0.63 sizes above the centre, the outer ones only about 0.36.
        foreach (var toeAngle in (ReadOnlySpan<float>)[-1.05f, -0.36f, 0.36f, 1.05f])
        {
            var (sin, cos) = MathF.SinCos(toeAngle);
            layer.Oval(center.X + 0.78f * size * sin, center.Y + (0.05f + 0.62f * cos) * size, 0.24f * size, 0.24f * size, color);
        }
    }

    public static void DrawParticle(Layer layer, in SpellParticle particle)
    {
        // Falls from 1 at birth to 0 when Age reaches Life, so Life has to be greater than zero.
        var remainingLifeShare = 1 - particle.Age / particle.Life;
        // With a steepness of 8, the particle stays fully opaque until an eighth of its life is
        // left, and fades only then.
        var opacity = MathF.Min(1, particle.FadeSteepness * remainingLifeShare);
        var color = particle.Color.Fade(opacity);
        var size = GetSize(particle, remainingLifeShare);
        switch (particle.ParticleShape)
        {
            case Shape.Heart:
                layer.Heart(particle.Position, size, color);
                break;
            case Shape.Leaf:
                layer.Leaf(particle.Position, size, particle.Rotation, color);
                break;
            case Shape.Spark:
                layer.Twinkle(particle.Position, size, color, particle.Rotation);
                break;
            case Shape.Paw:
                layer.PawPrint(particle.Position, size, color);
                break;
            case Shape.Dot:
                layer.Disc(particle.Position, size, color);
                break;
            case Shape.Drip:
                layer.Oval(particle.Position.X, particle.Position.Y, 0.75f * size, size, color);
                break;
            case Shape.Ember:
                layer.Disc(particle.Position, size, color);
                // The bright centre has its own colour but shares the opacity, so it fades
                // together with the disc around it.
                layer.Disc(particle.Position, 0.45f * size, EmberCenterColor.Fade(opacity));
                break;
            case Shape.Bubble or Shape.PaleBubble:
                DrawBubble(layer, particle, size, opacity);
                break;
            case Shape.Dust:
                // Dust bypasses GetSize and swells from 0.8 to 1.5 times SizePx, whatever the
                // growth and shrink settings say.
                layer.Disc(particle.Position, (1.5f - 0.7f * remainingLifeShare) * particle.SizePx, DustColor.Fade(opacity));
                break;
            case Shape.Ring:
                // A ring doesn't fade. Its line gets thinner instead.
                var radius = particle.SizePx + (1 - remainingLifeShare) * particle.RingGrowthPx;
                // The width goes from 6 at birth to 1 at the end of life.
                var lineWidth = 1 + 5 * remainingLifeShare;
                layer.StrokeOval(particle.Position.X, particle.Position.Y, radius, particle.RingHeightFactor * radius, lineWidth, particle.Color);
                break;
        }
    }

    private static float GetSize(in SpellParticle particle, float remainingLifeShare)
    {
        // Growth takes precedence over shrinking. With SizePx 4, a growth share of 1.2 leads from
        // 4 to 8.8, while a shrinking particle goes from 4 to 1.4.
        if (particle.GrowthShareOverLife > 0) return particle.SizePx * (1 + particle.GrowthShareOverLife * (1 - remainingLifeShare));
        return particle.IsShrinking ? particle.SizePx * (0.35f + 0.65f * remainingLifeShare) : particle.SizePx;
    }

    private static void DrawBubble(Layer layer, in SpellParticle particle, float size, float opacity)
    {
        var sprites = particle.ParticleShape == Shape.Bubble ? BubbleSpriteNames : PaleBubbleSpriteNames;
        // The size only selects a sprite and isn't passed on as a scale, so a growing bubble
        // changes in steps. One that grows from 3 to 6.6 shows index 0, then 1 from size 4 on, and
        // 2 from 6.5 on.
        var sizeIndex = size switch { < 4 => 0, < 6.5f => 1, _ => 2 };
        SpellEntity.DrawSprite(layer, sprites[sizeIndex], particle.Position, alpha: opacity);
    }
}
