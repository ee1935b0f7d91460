using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

// The heap of earth above a burrowed monster. Its height is rounded to steps, so that only a few sprites have to be made.
public static partial class PixelSprites
{
    public const int MoundSteps = 24;
    private const float NormalMoundHeightSteps = 20;

    /// <summary>Returns the step for a height. Each step has a sprite of its own.</summary>
    public static int MoundKey(float height) => (int)Math.Clamp(MathF.Round(height * NormalMoundHeightSteps), 0, MoundSteps);

    /// <summary>The colour of the top isn't part of the name, because the colour of the earth determines it.</summary>
    public static string MoundName(int key, Color earthColor)
    {
        var (r, g, b, _) = earthColor.ToPixel();
        return $"px-mound-{r:x2}{g:x2}{b:x2}-{key}";
    }

    /// <summary>Returns a mound of earth. Its height goes from 0 (flat) over 1 (a normal mound) to 1.2.</summary>
    public static Sprite Mound(float height, Color earthColor, Color capColor)
    {
        var (r, g, b, _) = earthColor.ToPixel();
        var key = MoundKey(height);
        return FxSprites.Get($"px-mound-{r:x2}{g:x2}{b:x2}-{key}", (key, earthColor, capColor),
            static m => MakeMound(m.key / NormalMoundHeightSteps, m.earthColor, m.capColor));
    }

    public static Sprite MakeMound(float heightShare, Color earthColor, Color capColor)
    {
        // With a heightShare of 1, the middle column of the mound is MiddleRise pixels higher than a flat mound. y grows upwards.
        const int FlatHeight = 5, MiddleRise = 18, ColumnWidth = 6, MiddleColumnX = 19, FreeRowsAbove = 9, FreeRowsBelow = 1, CapHeight = 5;
        const float MoundPixelsPerUnit = 86.4f;
        var texture = CreateTexture(44, (int)MathF.Ceiling(MathF.Max(heightShare, 0.1f) * MiddleRise + FlatHeight) + FreeRowsAbove);
        // Seven columns of earth side by side. Each rises a quarter less than its neighbour towards the middle.
        for (var i = -3; i <= 3; i++)
        {
            var quartersOfRise = 4 - Math.Abs(i);
            var columnHeight = (int)MathF.Round(quartersOfRise * (MiddleRise / 4f) * heightShare) + FlatHeight;
            FillRect(texture, ColumnWidth * i + MiddleColumnX, FreeRowsBelow, ColumnWidth, columnHeight, earthColor);
        }
        // The top of the middle column has another colour. This cap also adds one row to the column.
        var capBottom = (int)MathF.Round(MiddleRise * heightShare) + FreeRowsBelow + 1;
        FillRect(texture, MiddleColumnX, capBottom, ColumnWidth, CapHeight, capColor);
        // The sprite's pivot is at the height of a flat mound, so a higher one rises above the ground.
        const float GroundY = FreeRowsBelow + FlatHeight;
        return new Sprite("mound", texture, new Vector2(0.5f, GroundY / texture.Height), MoundPixelsPerUnit);
    }

    private static void FillRect(Texture texture, int x, int y, int width, int height, Color color)
    {
        for (var row = y; row < y + height; row++) texture.Pixels.Slice(row * texture.Width + x, width).Fill(color.ToPixel());
    }
}
