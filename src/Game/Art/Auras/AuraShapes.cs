using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Auras;

/// <summary>Sprites of an aura's particles: soft lights, and small shapes of pixel art, which have a sprite for each size.</summary>
public static class AuraShapes
{
    private const int SoftShapePixelWidth = 64, SamplesPerAxis = 3, SamplesPerPixel = SamplesPerAxis * SamplesPerAxis;
    private const float PixelsPerUnit = 43.2f;

    private static readonly Color FeatherRimColor = Color.FromBytes(232, 160, 190), FlakeGlowColor = new(140 / 255f, 210 / 255f, 1);

    public static bool IsPixelArt(AuraShape shape) => shape is not (AuraShape.Soft or AuraShape.Ray or AuraShape.Ring);

    /// <param name="pixelWidth">Width of the sprite in pixels. Soft lights ignore it.</param>
    public static Sprite Get(AuraShape shape, int pixelWidth = SoftShapePixelWidth)
    {
        // The width of pixel art must be odd, because stars and flakes have a middle pixel.
        var size = IsPixelArt(shape) ? Math.Clamp(pixelWidth | 1, 1, 41) : SoftShapePixelWidth;
        return FxSprites.Get($"px-aura-{(int)shape}-{size}", (shape, size), static s => Make(s.shape, s.size));
    }

    private static Sprite Make(AuraShape shape, int size)
    {
        var isPixelArt = IsPixelArt(shape);
        var texture = new Texture(size, size, "aura") { IsSmooth = !isPixelArt };
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++) texture[x, y] = GetPixel(shape, x, y, size, isPixelArt).ToPixel();
        return new Sprite("aura", texture, new Vector2(0.5f), isPixelArt ? PixelsPerUnit : size);
    }

    private static Color GetPixel(AuraShape shape, int x, int y, int size, bool isPixelArt)
    {
        // Take samples at several points (u, v) inside the pixel. Their averages say how much of the pixel is covered by the white part of
        // the shape, and how much by its coloured part. Only feathers and flakes have a coloured part.
        var (white, colored) = (0f, 0f);
        for (var i = 0; i < SamplesPerPixel; i++)
        {
            var u = (x + (i % SamplesPerAxis + 0.5f) / SamplesPerAxis) / size * 2 - 1;
            var v = (y + (i / SamplesPerAxis + 0.5f) / SamplesPerAxis) / size * 2 - 1;
            var sample = SampleShape(shape, u, v);
            (white, colored) = (white + sample.WhiteOpacity / SamplesPerPixel, colored + sample.ColoredOpacity / SamplesPerPixel);
        }
        // A pixel of pixel art is painted completely or not at all.
        if (isPixelArt) (white, colored) = (white > 0.3f ? 1 : 0, colored > 0.4f ? 1 : 0);
        // The rim of a feather covers its white part, but the glow of a flake lies behind its white lines.
        return shape switch
        {
            AuraShape.Feather when colored > 0 => FeatherRimColor.WithAlpha(1),
            AuraShape.Flake when white <= 0 => FlakeGlowColor.WithAlpha(0.35f * colored),
            _ => Color.White.WithAlpha(white),
        };
    }

    private static (float WhiteOpacity, float ColoredOpacity) SampleShape(AuraShape shape, float u, float v)
    {
        // Returns the opacity of the shape's white and coloured parts at the point (u, v). The centre is (0, 0), the corners are at −1 and 1.
        var radius = MathF.Sqrt(u * u + v * v);
        switch (shape)
        {
            case AuraShape.Soft:
                return (Math.Clamp(1 - radius * radius, 0, 1), 0);
            case AuraShape.Dot:
                return (radius <= 0.9f ? 1 : 0, 0);
            case AuraShape.Star:
                // Four rays that become narrower outwards, and a square in the middle.
                var ray = MathF.Pow(MathF.Abs(MathF.Cos(2 * MathF.Atan2(v, u))), 6);
                var (isInSquare, isInRay) = (MathF.Abs(u) + MathF.Abs(v) <= 0.45f, radius <= 0.95f * (0.28f + 0.72f * ray));
                return (isInSquare || isInRay ? 1 : 0, 0);
            case AuraShape.Flake:
                return SampleSnowflake(u, v);
            case AuraShape.Diamond:
                return (MathF.Abs(u) / 0.45f + MathF.Abs(v) / 0.95f <= 1 ? 1 : 0, 0);
            case AuraShape.Feather:
                // A feather is a white ellipse with a coloured rim, and a coloured shaft in its middle.
                var relativeY = (v + 0.075f) / 0.875f;
                var halfWidth = MathF.Abs(relativeY) < 1 ? 0.42f * MathF.Sqrt(1 - relativeY * relativeY) : 0;
                var isVane = MathF.Abs(u) <= halfWidth;
                var isRim = isVane && MathF.Abs(u) >= halfWidth - 0.1f;
                var isShaft = MathF.Abs(u) <= 0.05f && v <= 0.98f;
                return (isVane ? 1 : 0, isRim || isShaft ? 1 : 0);
            case AuraShape.Ray:
                // Brightest at the left end. It fades to the right and to both sides.
                return (Math.Clamp((1 - u) / 2, 0, 1) * Math.Clamp(1 - v * v, 0, 1), 0);
            default: // A ring with soft edges.
                return (Math.Clamp(1 - MathF.Abs(radius - 0.85f) / 0.1f, 0, 1), 0);
        }
    }

    /// <summary>Samples a snowflake: three white lines through the centre, with a coloured glow around them.</summary>
    private static (float WhiteOpacity, float ColoredOpacity) SampleSnowflake(float u, float v)
    {
        const float LineHalfWidth = 0.1066f, GlowHalfWidth = 0.41f;
        // Distance to the nearest of the three lines. Each line ends at 0.9 from the centre.
        var nearest = float.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 3);
            var (along, across) = (MathF.Abs(u * cos + v * sin), MathF.Abs(v * cos - u * sin));
            if (along <= 0.9f) nearest = MathF.Min(nearest, across);
        }
        var (isOnLine, isInGlow) = (nearest <= LineHalfWidth, nearest <= GlowHalfWidth);
        return (isOnLine ? 1 : 0, isInGlow ? 1 : 0);
    }
}
