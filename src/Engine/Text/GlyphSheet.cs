using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A texture that fills with letters, shelf by shelf.</summary>
internal sealed class GlyphSheet : IDisposable
{
    // Eight of them lie on one page, and the first finds room beside other pictures.
    private const int Across = 1016, Up = 252;
    private readonly List<Shelf> shelves = [];
    private int top;

    public GlyphSheet()
    {
        Texture = new Texture(Across, Up, "letters") { EdgesSpread = true };
        // White even where clear, so that edges never darken when letters are scaled.
        Texture.Pixels.Fill(new Pixel(255, 255, 255, 0));
        Texture.Changed();
    }

    public Texture Texture { get; }

    public static bool CanHold(int width, int height) => width <= Across && height <= Up;

    /// <summary>False when there is no room left.</summary>
    public bool Add(int width, int height, out int x, out int y)
    {
        // Letters come in many heights: were each given its own shelves, most of the sheet would stay empty.
        var shelf = Find(width, height, height * 5 / 4) ?? Open(height) ?? Find(width, height, Up);
        (x, y) = (shelf?.Used ?? 0, shelf?.Bottom ?? 0);
        if (shelf != null) shelf.Used += width;
        return shelf != null;
    }

    public Rect Part(int x, int y, int width, int height) =>
        new((float)x / Across, (float)y / Up, (float)width / Across, (float)height / Up);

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
        if (top + rounded > Up) return null;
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
