using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>The sprites of lantern powers. Soft shapes are created here. The others come from the atlas. If one is missing, it is a circle.</summary>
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
    public static Sprite ReadyMossShield => FxSprites.Get("fx-moss-ready", FxSprites.MakeCircle);
    public static Sprite BlockingMossShield => FxSprites.Get("fx-moss-block", FxSprites.MakeCircle);
    public static Sprite MossLeaf => FxSprites.Get("fx-moss-leaf", FxSprites.MakeCircle);
    public static Sprite RegrownMossShield => FxSprites.Get("fx-moss-recharge", FxSprites.MakeCircle);

    public static Sprite Glow => FxSprites.SoftGlow;

    public static Sprite Dot => FxSprites.Circle;

    public static Sprite Ring => FxSprites.Get("fx-lantern-ring",
        static () => FxSprites.Radial(128, static d => Math.Clamp(1 - MathF.Abs(d - 0.94f) / 0.055f, 0, 1), Color.White));

    public static Sprite CloudRing => FxSprites.Get("fx-spore-ring",
        static () => FxSprites.Radial(128, static d => Math.Clamp(1 - MathF.Abs(d - 0.955f) / 0.04f, 0, 1), Color.White));

    /// <summary>A rounded square with a dark frame. A row of them shows how far a power is charged.</summary>
    public static Sprite ProgressSquare => FxSprites.Get("fx-lantern-pip", static () => CreateSprite(24, 24, new Vector2(0.5f), static (x, y) =>
    {
        var distance = GetDistanceToRoundedSquare(x - 12, y - 12, halfSize: 12, cornerRadius: 6);
        return (distance > -2 ? new Color(0.15f, 0.1f, 0.12f) : Color.White).WithAlpha(Math.Clamp(0.5f - distance, 0, 1));
    }));

    /// <summary>A beam. It is opaque in the middle and fades towards its upper and lower edge. Its pivot is at the left end.</summary>
    public static Sprite Beam => FxSprites.Get("fx-lantern-band", static () => CreateSprite(8, 64, new Vector2(0, 0.5f), static (_, y) =>
        Color.White.WithAlpha(Math.Clamp(1 - MathF.Pow((y - 32) / 31.5f, 2), 0, 1))));

    private static Sprite CreateSprite(int width, int height, Vector2 pivot, Func<float, float, Color> getColor)
    {
        var texture = new Texture(width, height, "lantern");
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) texture[x, y] = getColor(x + 0.5f, y + 0.5f).ToPixel();
        return new Sprite("lantern", texture, pivot, PixelsPerUnit);
    }

    /// <summary>Returns the distance from a point to the edge of a rounded square around (0, 0). It is negative inside.</summary>
    private static float GetDistanceToRoundedSquare(float x, float y, float halfSize, float cornerRadius)
    {
        var (dx, dy) = (MathF.Abs(x) - halfSize + cornerRadius, MathF.Abs(y) - halfSize + cornerRadius);
        return MathF.Min(MathF.Max(dx, dy), 0) + new Vector2(MathF.Max(dx, 0), MathF.Max(dy, 0)).Length() - cornerRadius;
    }
}
