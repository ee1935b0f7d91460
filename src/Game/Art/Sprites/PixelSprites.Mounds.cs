using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

// The heap of earth above a burrowed monster. Its height is rounded to steps, so that only a few sprites have to be made.
public static partial class PixelSprites
{
    public const int MoundSteps = 24;

    private const float StepsPerFullHeight = 20;

    /// <summary>Returns the step for a height. Each step has a sprite of its own.</summary>
    public static int MoundKey(float height) => (int)Math.Clamp(MathF.Round(height * StepsPerFullHeight), 0, MoundSteps);

    /// <param name="key">See <see cref="MoundKey"/>.</param>
    /// <param name="earthColor">The name doesn't contain the cap's colour, because each earth colour has only one.</param>
    public static string MoundName(int key, Color earthColor)
    {
        var (r, g, b, _) = earthColor.ToPixel();
        return $"px-mound-{r:x2}{g:x2}{b:x2}-{key}";
    }

    /// <param name="height">0 is flat and 1 is full height. Slightly larger values are possible.</param>
    /// <param name="earthColor">Colour of the heap.</param>
    /// <param name="capColor">Colour of its top.</param>
    public static Sprite Mound(float height, Color earthColor, Color capColor)
    {
        var (r, g, b, _) = earthColor.ToPixel();
        var key = MoundKey(height);
        return FxSprites.Get($"px-mound-{r:x2}{g:x2}{b:x2}-{key}", (key, earthColor, capColor),
            static m => MakeMound(m.key / StepsPerFullHeight, m.earthColor, m.capColor));
    }

    public static Sprite MakeMound(float height, Color earthColor, Color capColor)
    {
        const int BaseHeight = 5, ColumnWidth = 6;
        var texture = CreateTexture(44, (int)MathF.Ceiling(MathF.Max(height, 0.1f) * 18 + 5) + 9);
        // Seven columns of earth side by side. The middle one is the highest and carries the cap.
        for (var i = -3; i <= 3; i++)
        {
            var columnHeight = (int)MathF.Round((4 - Math.Abs(i)) * 5 * 0.9f * height) + BaseHeight;
            FillRect(texture, ColumnWidth * i + 19, 1, ColumnWidth, columnHeight, earthColor);
        }
        FillRect(texture, 19, (int)MathF.Round(18 * height) + 2, ColumnWidth, 5, capColor);
        return new Sprite("mound", texture, new Vector2(0.5f, 6f / texture.Height), 86.4f);
    }

    private static void FillRect(Texture texture, int x, int y, int width, int height, Color color)
    {
        for (var row = y; row < y + height; row++) texture.Pixels.Slice(row * texture.Width + x, width).Fill(color.ToPixel());
    }
}
