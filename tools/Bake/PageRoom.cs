namespace Lampwarren.Bake;

/// <summary>
/// What is still free of a page, as rectangles that may overlap: the largest ones there are, so that small pictures fill
/// the gaps between large ones.
/// </summary>
internal sealed class PageRoom(int width, int height)
{
    private List<Area> free = [new(0, 0, width, height)];

    /// <summary>How far up the page is taken.</summary>
    public int Top { get; private set; }

    /// <summary>Takes the lowest place where it fits, the leftmost of these; null when there is none.</summary>
    public (int X, int Y)? Take(int width, int height)
    {
        Area? best = null;
        foreach (var area in free)
            if (area.W >= width && area.H >= height && (best is not { } b || (area.Y, area.X).CompareTo((b.Y, b.X)) < 0)) best = area;
        if (best is not { } found) return null;
        Cut(new Area(found.X, found.Y, width, height));
        Top = Math.Max(Top, found.Y + height);
        return (found.X, found.Y);
    }

    private void Cut(Area taken)
    {
        var left = new List<Area>();
        foreach (var area in free)
        {
            if (!area.Meets(taken))
            {
                left.Add(area);
                continue;
            }
            if (taken.X > area.X) left.Add(area with { W = taken.X - area.X });
            if (taken.Right < area.Right) left.Add(area with { X = taken.Right, W = area.Right - taken.Right });
            if (taken.Y > area.Y) left.Add(area with { H = taken.Y - area.Y });
            if (taken.Up < area.Up) left.Add(area with { Y = taken.Up, H = area.Up - taken.Up });
        }
        left = [.. left.Distinct()];
        free = left.FindAll(a => !left.Exists(b => b != a && b.Holds(a)));
    }

    private readonly record struct Area(int X, int Y, int W, int H)
    {
        public int Right => X + W;
        public int Up => Y + H;

        public bool Meets(Area other) => X < other.Right && other.X < Right && Y < other.Up && other.Y < Up;

        public bool Holds(Area other) => X <= other.X && Y <= other.Y && Right >= other.Right && Up >= other.Up;
    }
}
