using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

// The heap of earth over a burrowed monster. It rises in steps, so that few pictures do.
public static partial class PixelSprites
{
    public const int MoundSteps = 24;

    private const float StepsPerHeight = 20;

    public static int MoundKey(float k) => (int)Math.Clamp(MathF.Round(k * StepsPerHeight), 0, MoundSteps);

    /// <param name="key">See <see cref="MoundKey"/>.</param>
    /// <param name="c1">The earth; each goes with one cap colour only.</param>
    public static string MoundName(int key, Color c1)
    {
        var (r, g, b, _) = c1.ToPixel();
        return $"px-mound-{r:x2}{g:x2}{b:x2}-{key}";
    }

    /// <param name="k">Its height: 0 is flat, 1 is full, a little more overshoots.</param>
    /// <param name="c1">The earth.</param>
    /// <param name="c2">The cap.</param>
    public static Sprite Mound(float k, Color c1, Color c2)
    {
        var (r, g, b, _) = c1.ToPixel();
        var key = MoundKey(k);
        return FxSprites.Get($"px-mound-{r:x2}{g:x2}{b:x2}-{key}", (key, c1, c2),
            static m => MakeMound(m.key / StepsPerHeight, m.c1, m.c2));
    }

    public static Sprite MakeMound(float k, Color c1, Color c2)
    {
        const int Base = 5, Column = 6;
        var texture = NewTexture(44, (int)MathF.Ceiling(MathF.Max(k, 0.1f) * 18 + 5) + 9);
        for (var i = -3; i <= 3; i++)
            Fill(texture, Column * i + 19, 1, Column, (int)MathF.Round((4 - Math.Abs(i)) * 5 * 0.9f * k) + Base, c1);
        Fill(texture, 19, (int)MathF.Round(18 * k) + 2, Column, 5, c2);
        return new Sprite("mound", texture, new Vector2(0.5f, 6f / texture.Height), 86.4f);
    }

    private static void Fill(Texture texture, int x, int y, int width, int height, Color color)
    {
        for (var row = y; row < y + height; row++) texture.Pixels.Slice(row * texture.Width + x, width).Fill(color.ToPixel());
    }
}
