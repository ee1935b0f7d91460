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
        var rounded = height + 3 & ~3;
        foreach (var shelf in shelves)
        {
            if (shelf.Height != rounded || shelf.Used + width > Across) continue;
            x = shelf.Used;
            y = shelf.Bottom;
            shelf.Used += width;
            return true;
        }
        x = 0;
        y = top;
        if (top + rounded > Up) return false;
        shelves.Add(new Shelf { Bottom = top, Height = rounded, Used = width });
        top += rounded;
        return true;
    }

    public Rect Part(int x, int y, int width, int height) =>
        new((float)x / Across, (float)y / Up, (float)width / Across, (float)height / Up);

    public void Dispose() => Texture.Dispose();

    private sealed class Shelf
    {
        public int Bottom, Height, Used;
    }
}
