namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Keeps track of the free space on a page. It is stored as the largest possible free rectangles, which may overlap, so that
/// small textures can fill the gaps between large ones.
/// </summary>
public sealed class FreeSpace(int pageWidth, int pageHeight)
{
    private readonly List<Area> taken = [];
    private List<Area> free = [new(0, 0, pageWidth, pageHeight)];
    private bool hasUnmergedAreas;

    /// <summary>Upper edge of the highest area that was ever taken.</summary>
    public int MaxUsedHeight { get; private set; }

    /// <summary>Takes the lowest free area of this size, and the leftmost of several. Returns null if there is none.</summary>
    public (int X, int Y)? Take(int width, int height)
    {
        var found = Find(width, height);
        if (found == null && hasUnmergedAreas)
        {
            MergeFreeAreas();
            found = Find(width, height);
        }
        if (found is not { } space) return null;
        // Textures as wide as the page are placed at its top and all others at its bottom, so that complete rows stay free between them.
        var y = width == pageWidth ? space.Top - height : space.Bottom;
        var area = new Area(space.Left, y, width, height);
        taken.Add(area);
        RemoveFromFree(area);
        MaxUsedHeight = Math.Max(MaxUsedHeight, area.Top);
        return (area.Left, area.Bottom);
    }

    /// <summary>Frees an area. It is merged with neighbouring free areas only when space runs short.</summary>
    public void Free(int x, int y, int width, int height)
    {
        var area = new Area(x, y, width, height);
        taken.Remove(area);
        free.Add(area);
        hasUnmergedAreas = true;
    }

    private Area? Find(int width, int height)
    {
        Area? best = null;
        foreach (var area in free)
        {
            if (area.Width < width || area.Height < height) continue;
            if (best == null || IsBetter(area, best.Value)) best = area;
        }
        return best;

        // Prefers the highest area for a texture as wide as the page. For all others it prefers the lowest one, and the leftmost of several.
        bool IsBetter(Area a, Area b) => width == pageWidth ? a.Top > b.Top : (a.Bottom, a.Left).CompareTo((b.Bottom, b.Left)) < 0;
    }

    private void MergeFreeAreas()
    {
        hasUnmergedAreas = false;
        free = [new(0, 0, pageWidth, pageHeight)];
        foreach (var area in taken) RemoveFromFree(area);
    }

    private void RemoveFromFree(Area takenArea)
    {
        var remaining = new List<Area>();
        foreach (var area in free)
        {
            if (!area.Overlaps(takenArea))
            {
                remaining.Add(area);
                continue;
            }
            // Keep what is free to the left, to the right, below and above. These parts may overlap.
            if (takenArea.Left > area.Left) remaining.Add(area with { Width = takenArea.Left - area.Left });
            if (takenArea.Right < area.Right) remaining.Add(area with { Left = takenArea.Right, Width = area.Right - takenArea.Right });
            if (takenArea.Bottom > area.Bottom) remaining.Add(area with { Height = takenArea.Bottom - area.Bottom });
            if (takenArea.Top < area.Top) remaining.Add(area with { Bottom = takenArea.Top, Height = area.Top - takenArea.Top });
        }
        // Remove areas that lie within larger ones.
        remaining = [.. remaining.Distinct()];
        free = remaining.FindAll(a => !remaining.Exists(b => b != a && b.Contains(a)));
    }

    private readonly record struct Area(int Left, int Bottom, int Width, int Height)
    {
        public int Right => Left + Width;
        public int Top => Bottom + Height;

        public bool Overlaps(Area other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;

        public bool Contains(Area other) => Left <= other.Left && Bottom <= other.Bottom && Right >= other.Right && Top >= other.Top;
    }
}
