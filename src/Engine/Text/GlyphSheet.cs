using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A texture that fills with letters, shelf by shelf.</summary>
internal sealed class GlyphSheet : IDisposable
{
    // So low that they find room between other pictures; only headings of large windows need higher ones.
    private const int Across = 1016, Low = 124, High = 252;
    private readonly List<Shelf> shelves = [];
    private readonly int up;
    private int top;

    /// <param name="letter">The height of one that it must hold.</param>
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
        // White even where clear, so that edges never darken when letters are scaled.
        Texture.Pixels.Fill(new Pixel(255, 255, 255, 0));
        Texture.Changed();
    }

    /// <summary>False when there is no room left.</summary>
    public bool Add(int width, int height, out int x, out int y)
    {
        // Letters come in many heights: were each given its own shelves, most of the sheet would stay empty.
        var shelf = Find(width, height, height * 5 / 4) ?? Open(height) ?? Find(width, height, up);
        (x, y) = (shelf?.Used ?? 0, shelf?.Bottom ?? 0);
        if (shelf != null) shelf.Used += width;
        return shelf != null;
    }

    public Rect Part(int x, int y, int width, int height) =>
        new((float)x / Across, (float)y / up, (float)width / Across, (float)height / up);

    public void Dispose() => Texture.Dispose();

    /// <summary>The lowest of those where it fits.</summary>
    private Shelf? Find(int width, int height, int highest)
    {
        Shelf? best = null;
        foreach (var shelf in shelves)
        {
            if (shelf.Height >= height && shelf.Height <= highest && shelf.Used + width <= Across && !(best?.Height <= shelf.Height))
                best = shelf;
        }
        return best;
    }

    private Shelf? Open(int height)
    {
        var rounded = height + 3 & ~3;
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
