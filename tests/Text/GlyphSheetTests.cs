/*
 * Fills one glyph sheet with rectangles until TryAdd refuses, marking each pixel in a grid to
 * prove that none overlap and that over 60 % is used.
 */
using Lampwarren.Engine.Text;

namespace Lampwarren.Tests.Text;

public sealed class GlyphSheetTests
{
    [Fact]
    public void LettersOfDifferentSizesFillASheetWithoutOverlap()
    {
        using var sheet = new GlyphSheet(200);
        var taken = new bool[sheet.Texture.Width, sheet.Texture.Height];
        var random = new Random(3);
        var filled = 0;
        // Add letters of random sizes until the next one doesn't fit.
        while (true)
        {
            // The fixed seed repeats the same sizes in each run: heights from 6 to 55, so widths
            // from 4 to 41.
            int height = random.Next(6, 56), width = height * 3 / 4;
            if (!sheet.TryAdd(width, height, out var left, out var bottom)) break;
            for (var x = left; x < left + width; x++)
            {
                for (var y = bottom; y < bottom + height; y++)
                {
                    Assert.False(taken[x, y]);
                    taken[x, y] = true;
                }
            }
            filled += width * height;
        }
        Assert.True(filled > 0.6 * taken.Length, $"{100.0 * filled / taken.Length:f0} %");
    }
}
