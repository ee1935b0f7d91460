namespace Lampwarren.Engine.Drawing;

/// <summary>
/// What is still free of a page, as rectangles that may overlap: the largest ones there are, so that small pictures fill
/// the gaps between large ones.
/// </summary>
public sealed class PageRoom(int across, int up)
{
    private readonly List<Area> taken = [];
    private List<Area> free = [new(0, 0, across, up)];
    private bool crumbled;

    /// <summary>How far up the page was ever taken.</summary>
    public int Top { get; private set; }

    /// <summary>
    /// Takes the lowest place where it fits, the leftmost of these; null when there is none. What is as wide as the page
    /// comes from above, or small pictures that stay would soon leave no such room.
    /// </summary>
    public (int X, int Y)? Take(int width, int height)
    {
        var found = Find(width, height);
        if (found == null && crumbled)
        {
            Join();
            found = Find(width, height);
        }
        if (found is not { } place) return null;
        var area = new Area(place.X, width == across ? place.Up - height : place.Y, width, height);
        taken.Add(area);
        Cut(area);
        Top = Math.Max(Top, area.Up);
        return (area.X, area.Y);
    }

    /// <summary>The next picture of that size finds its place at once; what lies around it joins when room is short.</summary>
    public void Free(int x, int y, int width, int height)
    {
        var area = new Area(x, y, width, height);
        taken.Remove(area);
        free.Add(area);
        crumbled = true;
    }

    private Area? Find(int width, int height)
    {
        Area? best = null;
        foreach (var area in free)
            if (area.W >= width && area.H >= height && (best is not { } b || Before(area, b))) best = area;
        return best;

        bool Before(Area a, Area b) => width == across ? a.Up > b.Up : (a.Y, a.X).CompareTo((b.Y, b.X)) < 0;
    }

    private void Join()
    {
        crumbled = false;
        free = [new(0, 0, across, up)];
        foreach (var area in taken) Cut(area);
    }

    private void Cut(Area gone)
    {
        var left = new List<Area>();
        foreach (var area in free)
        {
            if (!area.Meets(gone))
            {
                left.Add(area);
                continue;
            }
            if (gone.X > area.X) left.Add(area with { W = gone.X - area.X });
            if (gone.Right < area.Right) left.Add(area with { X = gone.Right, W = area.Right - gone.Right });
            if (gone.Y > area.Y) left.Add(area with { H = gone.Y - area.Y });
            if (gone.Up < area.Up) left.Add(area with { Y = gone.Up, H = area.Up - gone.Up });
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
