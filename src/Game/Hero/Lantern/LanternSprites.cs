using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>The pictures of the lanterns' powers. Soft shapes are made here, everything else is painted.</summary>
public static class LanternSprites
{
    private const float PixelsPerUnit = 100;

    public static Sprite Acorn => FxSprites.Get("fx-lantern-acorn", FxSprites.MakeCircle);
    public static Sprite Moon => FxSprites.Get("fx-lantern-moon", FxSprites.MakeCircle);
    public static Sprite Petal => FxSprites.Get("fx-lantern-petal", FxSprites.MakeCircle);
    public static Sprite Bee => FxSprites.Get("fx-lantern-bee", FxSprites.MakeCircle);
    public static Sprite Pearl => FxSprites.Get("fx-lantern-pearl", FxSprites.MakeCircle);
    public static Sprite Candy => FxSprites.Get("fx-lantern-candy", FxSprites.MakeCircle);
    public static Sprite Seed => FxSprites.Get("fx-lantern-seed", FxSprites.MakeCircle);
    public static Sprite Star => FxSprites.Get("fx-lantern-star", FxSprites.MakeCircle);
    public static Sprite Ice => FxSprites.Get("fx-lantern-ice", FxSprites.MakeCircle);
    public static Sprite Plus => FxSprites.Get("fx-plus", FxSprites.MakeCircle);
    public static Sprite MossReady => FxSprites.Get("fx-moss-ready", FxSprites.MakeCircle);
    public static Sprite MossBlock => FxSprites.Get("fx-moss-block", FxSprites.MakeCircle);
    public static Sprite MossLeaf => FxSprites.Get("fx-moss-leaf", FxSprites.MakeCircle);
    public static Sprite MossRecharge => FxSprites.Get("fx-moss-recharge", FxSprites.MakeCircle);

    public static Sprite Glow => FxSprites.SoftGlow;

    public static Sprite Dot => FxSprites.Circle;

    public static Sprite Ring => FxSprites.Get("fx-lantern-ring",
        static () => FxSprites.Radial(128, static d => Math.Clamp(1 - MathF.Abs(d - 0.94f) / 0.055f, 0, 1), Color.White));

    public static Sprite CloudRing => FxSprites.Get("fx-spore-ring",
        static () => FxSprites.Radial(128, static d => Math.Clamp(1 - MathF.Abs(d - 0.955f) / 0.04f, 0, 1), Color.White));

    /// <summary>One of a row that fills up: a rounded square in a dark frame.</summary>
    public static Sprite Pip => FxSprites.Get("fx-lantern-pip", static () => Make(24, 24, new Vector2(0.5f), static (x, y) =>
    {
        var far = RoundBox(x - 12, y - 12, 12, 6);
        return (far > -2 ? new Color(0.15f, 0.1f, 0.12f) : Color.White).WithAlpha(Math.Clamp(0.5f - far, 0, 1));
    }));

    /// <summary>A beam's cross section; it stretches ahead from its left edge.</summary>
    public static Sprite Band => FxSprites.Get("fx-lantern-band", static () => Make(8, 64, new Vector2(0, 0.5f), static (_, y) =>
        Color.White.WithAlpha(Math.Clamp(1 - MathF.Pow((y - 32) / 31.5f, 2), 0, 1))));

    private static Sprite Make(int width, int height, Vector2 pivot, Func<float, float, Color> color)
    {
        var texture = new Texture(width, height, "lantern");
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) texture[x, y] = color(x + 0.5f, y + 0.5f).ToPixel();
        return new Sprite("lantern", texture, pivot, PixelsPerUnit);
    }

    /// <summary>How far outside of a rounded square a point is.</summary>
    private static float RoundBox(float x, float y, float half, float corner)
    {
        var (dx, dy) = (MathF.Abs(x) - half + corner, MathF.Abs(y) - half + corner);
        return MathF.Min(MathF.Max(dx, dy), 0) + new Vector2(MathF.Max(dx, 0), MathF.Max(dy, 0)).Length() - corner;
    }
}
