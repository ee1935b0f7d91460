using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

// The heap of earth above a burrowed monster. Its height is rounded to steps, so that only a few sprites have to be made.
public static partial class PixelSprites
{
    public const int MoundSteps = 24;
    private const float StepsPerMoundHeight = 20;

    /// <summary>Returns the step for a height. Each step has a sprite of its own.</summary>
    public static int MoundKey(float height) => (int)Math.Clamp(MathF.Round(height * StepsPerMoundHeight), 0, MoundSteps);

    /// <summary>The colour of the top isn't part of the name, because the colour of the earth determines it.</summary>
    public static string MoundName(int key, Color earthColor)
    {
        var (r, g, b, _) = earthColor.ToPixel();
        return $"px-mound-{r:x2}{g:x2}{b:x2}-{key}";
    }

    /// <summary>Returns a mound of earth. The height is 0 for a flat one and 1 for full height, or slightly more.</summary>
    public static Sprite Mound(float height, Color earthColor, Color capColor)
    {
        var (r, g, b, _) = earthColor.ToPixel();
        var key = MoundKey(height);
        return FxSprites.Get($"px-mound-{r:x2}{g:x2}{b:x2}-{key}", (key, earthColor, capColor),
            static m => MakeMound(m.key / StepsPerMoundHeight, m.earthColor, m.capColor));
    }

    public static Sprite MakeMound(float heightShare, Color earthColor, Color capColor)
    {
        // A mound is a heap of earth. Lengths are in pixels, and y grows upwards. With a heightShare of 0, the mound is flat, and all its columns have
        // the same height. With 1, its middle column is FullHeight higher than that.
        const int FlatHeight = 5, FullHeight = 18, ColumnWidth = 6, MiddleColumnX = 19, FreeRowsAbove = 9, FreeRowsBelow = 1, CapHeight = 5;
        const float MoundPixelsPerUnit = 86.4f;
        var texture = CreateTexture(44, (int)MathF.Ceiling(MathF.Max(heightShare, 0.1f) * FullHeight + FlatHeight) + FreeRowsAbove);
        // Seven columns of earth side by side. Each is a quarter of the height lower than its neighbour towards the middle.
        for (var i = -3; i <= 3; i++)
        {
            var quartersOfHeight = 4 - Math.Abs(i);
            var columnHeight = (int)MathF.Round(quartersOfHeight * (FullHeight / 4f) * heightShare) + FlatHeight;
            FillRect(texture, ColumnWidth * i + MiddleColumnX, FreeRowsBelow, ColumnWidth, columnHeight, earthColor);
        }
        // The top of the middle column has another colour. This cap also adds one row to the column.
        var capBottom = (int)MathF.Round(FullHeight * heightShare) + FreeRowsBelow + 1;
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
