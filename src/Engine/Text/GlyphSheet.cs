using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A texture that holds the images of many glyphs. They are placed side by side on shelves of different heights.</summary>
internal sealed class GlyphSheet : IDisposable
{
    // Sheets are this low so that they fit between other images in graphics memory. Only the headings of large windows need high ones.
    private const int Across = 1016, Low = 124, High = 252;
    private readonly List<Shelf> shelves = [];
    private readonly int up;
    private int top;

    /// <param name="letter">Height of a letter for which the sheet must have room, in pixels.</param>
    public GlyphSheet(int letter)
    {
        up = letter <= Low ? Low : High;
        Texture = new Texture(Across, up, "letters") { EdgesSpread = true };
        Clear();
    }

    public Texture Texture { get; }

    public static bool CanHold(int width, int height) => width <= Across && height <= High;

    public void Clear()
    {
        shelves.Clear();
        top = 0;
        // Clear pixels are white, too. Otherwise the edges of letters would darken when they are scaled.
        Texture.Pixels.Fill(new Pixel(255, 255, 255, 0));
        Texture.Changed();
    }

    /// <summary>Reserves room for an image and returns its position. Returns false when there is no room left.</summary>
    public bool Add(int width, int height, out int x, out int y)
    {
        // Letters have many heights. If each height had its own shelves, most of the sheet would stay empty. So a letter may use a shelf
        // that is up to a quarter higher, and any shelf when no new one fits.
        var shelf = Find(width, height, height * 5 / 4) ?? Open(height) ?? Find(width, height, up);
        if (shelf == null)
        {
            (x, y) = (0, 0);
            return false;
        }
        (x, y) = (shelf.Used, shelf.Bottom);
        shelf.Used += width;
        return true;
    }

    public Rect Part(int x, int y, int width, int height) =>
        new((float)x / Across, (float)y / up, (float)width / Across, (float)height / up);

    public void Dispose() => Texture.Dispose();

    /// <summary>Returns the lowest shelf with enough room, or null.</summary>
    private Shelf? Find(int width, int height, int highest)
    {
        Shelf? best = null;
        foreach (var shelf in shelves)
        {
            var fits = shelf.Height >= height && shelf.Height <= highest && shelf.Used + width <= Across;
            if (fits && (best == null || shelf.Height < best.Height)) best = shelf;
        }
        return best;
    }

    private Shelf? Open(int height)
    {
        // Heights are multiples of 4, so that more letters can share a shelf.
        var rounded = (height + 3) & ~3;
        if (top + rounded > up) return null;
        var shelf = new Shelf { Bottom = top, Height = rounded };
        shelves.Add(shelf);
        top += rounded;
        return shelf;
    }

    private sealed class Shelf
    {
        public int Bottom, Height, Used;
    }
}
