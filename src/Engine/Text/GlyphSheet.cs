using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A texture that fills with letters, shelf by shelf.</summary>
internal sealed class GlyphSheet : IDisposable
{
    // Eight of them lie on one page.
    private const int Side = 508;
    private readonly List<Shelf> shelves = [];
    private int top;

    public GlyphSheet()
    {
        Texture = new Texture(Side, Side, "letters") { EdgesSpread = true };
        // White even where clear, so that edges never darken when letters are scaled.
        Texture.Pixels.Fill(new Pixel(255, 255, 255, 0));
        Texture.Changed();
    }

    public Texture Texture { get; }

    public static bool CanHold(int width, int height) => width <= Side && height <= Side;

    /// <summary>False when there is no room left.</summary>
    public bool Add(int width, int height, out int x, out int y)
    {
        var rounded = height + 3 & ~3;
        foreach (var shelf in shelves)
        {
            if (shelf.Height != rounded || shelf.Used + width > Side) continue;
            x = shelf.Used;
            y = shelf.Bottom;
            shelf.Used += width;
            return true;
        }
        x = 0;
        y = top;
        if (top + rounded > Side) return false;
        shelves.Add(new Shelf { Bottom = top, Height = rounded, Used = width });
        top += rounded;
        return true;
    }

    public Rect Part(int x, int y, int width, int height) =>
        new((float)x / Side, (float)y / Side, (float)width / Side, (float)height / Side);

    public void Dispose() => Texture.Dispose();

    private sealed class Shelf
    {
        public int Bottom, Height, Used;
    }
}
