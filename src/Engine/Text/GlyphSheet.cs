using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A texture that holds the images of many glyphs. They are placed side by side on shelves of different heights.</summary>
internal sealed class GlyphSheet : IDisposable
{
    // Sheets are low, so that they fit into gaps between other textures on SharedPages. Only headings in large windows need LargeSheetHeight.
    private const int SheetWidth = 1016, SmallSheetHeight = 124, LargeSheetHeight = 252;
    private readonly List<Shelf> shelves = [];
    private readonly int sheetHeight;
    private int usedHeight;

    /// <param name="letterHeight">Height of a letter for which the sheet must have room, in pixels.</param>
    public GlyphSheet(int letterHeight)
    {
        sheetHeight = letterHeight <= SmallSheetHeight ? SmallSheetHeight : LargeSheetHeight;
        Texture = new Texture(SheetWidth, sheetHeight, "letters") { HasColorInTransparentPixels = true };
        Clear();
    }

    public Texture Texture { get; }

    public static bool CanHold(int width, int height) => width <= SheetWidth && height <= LargeSheetHeight;

    public void Clear()
    {
        shelves.Clear();
        usedHeight = 0;
        // Make transparent pixels white, not black, because scaling mixes their colour into the edges of letters.
        Texture.Pixels.Fill(new Pixel(255, 255, 255, 0));
        Texture.MarkChanged();
    }

    /// <summary>Reserves room for an image and returns its position. Returns false when there is no room left.</summary>
    public bool TryAdd(int width, int height, out int x, out int y)
    {
        // Letters are placed in rows, which are called shelves. Letters have many heights. If each height had its own shelves, most of the sheet
        // would stay empty. So a letter may use a shelf that is up to a quarter higher, and any shelf when no new one fits.
        var shelf = FindShelf(width, height, maxShelfHeight: height * 5 / 4) ?? TryAddShelf(height) ?? FindShelf(width, height, maxShelfHeight: sheetHeight);
        if (shelf == null)
        {
            (x, y) = (0, 0);
            return false;
        }
        (x, y) = (shelf.UsedWidth, shelf.Bottom);
        shelf.UsedWidth += width;
        return true;
    }

    public Rect GetUv(int x, int y, int width, int height) =>
        new((float)x / SheetWidth, (float)y / sheetHeight, (float)width / SheetWidth, (float)height / sheetHeight);

    public void Dispose() => Texture.Dispose();

    /// <summary>Returns the shelf with the smallest height that has enough room, or null.</summary>
    private Shelf? FindShelf(int width, int height, int maxShelfHeight)
    {
        Shelf? best = null;
        foreach (var shelf in shelves)
        {
            var fits = shelf.Height >= height && shelf.Height <= maxShelfHeight && shelf.UsedWidth + width <= SheetWidth;
            if (fits && (best == null || shelf.Height < best.Height)) best = shelf;
        }
        return best;
    }

    private Shelf? TryAddShelf(int height)
    {
        // A shelf is a row of letters in the texture. Heights are multiples of 4, so that more letters can share a shelf.
        var rounded = (height + 3) & ~3;
        if (usedHeight + rounded > sheetHeight) return null;
        var shelf = new Shelf { Bottom = usedHeight, Height = rounded };
        shelves.Add(shelf);
        usedHeight += rounded;
        return shelf;
    }

    private sealed class Shelf
    {
        public int Bottom, Height, UsedWidth;
    }
}
