using SkiaSharp;

namespace Lampwarren.Content.Painting;

// Light, shade and outline: what makes all pictures look like one hand's work.
public sealed partial class Dots
{
    /// <summary>Light from the upper left: the rim that faces it gets lighter, the rim turned away darker.</summary>
    public Dots Shade(int depth = 2, float light = .18f, float dark = .2f)
    {
        var flat = Copy();
        return Each(flat.Bounds(), (x, y) => !flat.Full(x, y) ? null
            : !flat.Full(x + 1, y + depth) ? flat[x, y].Dim(dark)
            : !flat.Full(x - 1, y - depth) ? flat[x, y].Lit(light)
            : null);
    }

    /// <summary>A line of one dot around everything.</summary>
    public Dots Outline(SKColor c)
    {
        var flat = Copy();
        return Each(Around(flat.Bounds()), (x, y) => !flat.Full(x, y) && flat.Touches(x, y) ? c : null);
    }

    public Dots Outline() => Outline(Palette.Ink);

    /// <summary>The outline around everything but the ink itself, so that feelers and whiskers stay one dot thin.</summary>
    public Dots Contour()
    {
        var flat = Copy();
        bool Body(int x, int y) => flat.Full(x, y) && flat[x, y] != Palette.Ink;
        return Each(Around(flat.Bounds()), (x, y) =>
            !flat.Full(x, y) && (Body(x - 1, y) || Body(x + 1, y) || Body(x, y - 1) || Body(x, y + 1)) ? Palette.Ink : null);
    }

    /// <summary>Shade and outline in one go.</summary>
    public Dots Finish(int depth = 1, float light = .22f, float dark = .2f) => Shade(depth, light, dark).Outline();

    /// <summary>Takes the outline away at a joint, so that the piece melts into the one it hangs on. The test gets
    /// painter's coordinates.</summary>
    public Dots Open(Func<SKPoint, bool> joint)
    {
        if (!C.TotalMatrix.TryInvert(out var back)) return this;
        return Each((x, y) => this[x, y] == Palette.Ink && joint(back.MapPoint(x + .5f, y + .5f)) ? SKColors.Empty : null);
    }

    /// <summary>Every painted dot in one colour: flashes, glowing shapes.</summary>
    public Dots Silhouette(SKColor c) => Each((x, y) => Full(x, y) ? c : null);

    private bool Touches(int x, int y) => Full(x - 1, y) || Full(x + 1, y) || Full(x, y - 1) || Full(x, y + 1);
}
