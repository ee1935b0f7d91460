using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Auras;

/// <summary>The pictures of an aura's particles: soft lights, and small shapes of crisp dots, one for each size.</summary>
public static class AuraShapes
{
    private const int SoftPixels = 64, Finest = 3;
    private const float DotsPerUnit = 43.2f;

    private static readonly Color Rim = Color.FromBytes(232, 160, 190), Ice = new(140 / 255f, 210 / 255f, 1);

    /// <summary>Lights fade smoothly; all others are made of dots.</summary>
    public static bool Crisp(AuraShape shape) => shape is not (AuraShape.Soft or AuraShape.Ray or AuraShape.Ring);

    /// <param name="shape">Which one.</param>
    /// <param name="dots">Its width, for those made of dots.</param>
    public static Sprite Get(AuraShape shape, int dots = SoftPixels)
    {
        // Stars and flakes have a middle.
        var size = Crisp(shape) ? Math.Clamp(dots | 1, 1, 41) : SoftPixels;
        return FxSprites.Get($"px-aura-{(int)shape}-{size}", (shape, size), static s => Make(s.shape, s.size));
    }

    private static Sprite Make(AuraShape shape, int size)
    {
        var crisp = Crisp(shape);
        var texture = new Texture(size, size, "aura") { IsSmooth = !crisp };
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++) texture[x, y] = Dot(shape, x, y, size, crisp).ToPixel();
        return new Sprite("aura", texture, new Vector2(0.5f), crisp ? DotsPerUnit : size);
    }

    private static Color Dot(AuraShape shape, int x, int y, int size, bool crisp)
    {
        var (mask, second) = (0f, 0f);
        for (var i = 0; i < Finest * Finest; i++)
        {
            var u = (x + (i % Finest + 0.5f) / Finest) / size * 2 - 1;
            var v = (y + (i / Finest + 0.5f) / Finest) / size * 2 - 1;
            var (m, b) = Masks(shape, u, v);
            (mask, second) = (mask + m / 9, second + b / 9);
        }
        if (crisp) (mask, second) = (mask > 0.3f ? 1 : 0, second > 0.4f ? 1 : 0);
        return shape switch
        {
            AuraShape.Feather when second > 0 => Rim.WithAlpha(1),
            AuraShape.Flake when mask <= 0 => Ice.WithAlpha(0.35f * second),
            _ => Color.White.WithAlpha(mask),
        };
    }

    /// <summary>The shape itself, and what surrounds or trims it.</summary>
    private static (float Main, float Second) Masks(AuraShape shape, float u, float v)
    {
        var r = MathF.Sqrt(u * u + v * v);
        switch (shape)
        {
            case AuraShape.Soft:
                return (Math.Clamp(1 - r * r, 0, 1), 0);
            case AuraShape.Dot:
                return (r <= 0.9f ? 1 : 0, 0);
            case AuraShape.Star:
                var ray = MathF.Pow(MathF.Abs(MathF.Cos(2 * MathF.Atan2(v, u))), 6);
                return (MathF.Abs(u) + MathF.Abs(v) <= 0.45f || r <= 0.95f * (0.28f + 0.72f * ray) ? 1 : 0, 0);
            case AuraShape.Flake:
                return Flake(u, v);
            case AuraShape.Diamond:
                return (MathF.Abs(u) / 0.45f + MathF.Abs(v) / 0.95f <= 1 ? 1 : 0, 0);
            case AuraShape.Feather:
                var q = (v + 0.075f) / 0.875f;
                var wide = MathF.Abs(q) < 1 ? 0.42f * MathF.Sqrt(1 - q * q) : 0;
                var vane = MathF.Abs(u) <= wide;
                var trim = vane && MathF.Abs(u) >= wide - 0.1f || MathF.Abs(u) <= 0.05f && v <= 0.98f;
                return (vane ? 1 : 0, trim ? 1 : 0);
            case AuraShape.Ray:
                return (Math.Clamp((1 - u) / 2, 0, 1) * Math.Clamp(1 - v * v, 0, 1), 0);
            default:
                return (Math.Clamp(1 - MathF.Abs(r - 0.85f) / 0.1f, 0, 1), 0);
        }
    }

    private static (float, float) Flake(float u, float v)
    {
        var nearest = float.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 3);
            if (MathF.Abs(u * cos + v * sin) <= 0.9f) nearest = MathF.Min(nearest, MathF.Abs(v * cos - u * sin));
        }
        return (nearest <= 0.1066f ? 1 : 0, nearest <= 0.41f ? 1 : 0);
    }
}
