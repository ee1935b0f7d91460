using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>Tools for surfaces that repeat seamlessly: shapes that wrap around the edges, scattered things, paving and relief.</summary>
public static class Surface
{
    /// <summary>
    /// Paints the shapes once more one image width away on each side, and one image height away if <paramref name="repeatsVertically"/> is set.
    /// What is cut off at one edge therefore continues at the opposite edge.
    /// </summary>
    public static Dots PaintWrapped(this Dots d, Action<Dots> paint, bool repeatsVertically = true)
    {
        for (var i = -1; i <= 1; i++)
            for (var j = repeatsVertically ? -1 : 0; j <= (repeatsVertically ? 1 : 0); j++)
                d.PaintAt(i * d.Width, j * d.Height, degrees: 0, paint);
        return d;
    }

    /// <summary>Paints the same small thing at random points all over the surface.</summary>
    public static Dots PaintScattered(this Dots d, int count, int seed, Action<Dots, Spot> paint)
    {
        var spots = ScatterPoints(d.Width, d.Height, count: count, seed: seed);
        return d.PaintWrapped(o =>
        {
            foreach (var s in spots) paint(o, s);
        });
    }

    public static Dots UnevenPatch(this Dots d, Spot s, float r, SKColor colour) =>
        d.Oval(s.X, s.Y, r * 1.5f, r * .7f, colour).Oval(s.X + r, s.Y + r * .5f, r, r * .55f, colour)
            .Oval(s.X - r * .7f, s.Y + r * .4f, r * .8f, r * .5f, colour);

    /// <summary>Returns random points that are spread evenly. Distances are measured across the edges, because the surface repeats.</summary>
    public static Spot[] ScatterPoints(int w, int h, int count, int seed)
    {
        var random = new Random(seed);
        var spots = new List<Spot>();
        while (spots.Count < count)
        {
            // Try twelve random points and keep the one that is farthest from all others.
            var best = default(Spot);
            var bestDistance = -1f;
            for (var attempt = 0; attempt < 12; attempt++)
            {
                var candidate = new Spot(random.NextSingle() * w, random.NextSingle() * h, Variation: random.NextSingle());
                var distance = spots.Count == 0 ? 0 : spots.Min(other =>
                    GetWrappedDistance(candidate.X - other.X, candidate.Y - other.Y, w, h, repeatsVertically: true, verticalStretch: 1));
                if (distance > bestDistance) (best, bestDistance) = (candidate, distance);
            }
            spots.Add(best);
        }
        return [.. spots];
    }

    /// <summary>Returns the centres of a honeycomb that continues seamlessly at the edges.</summary>
    public static Spot[] GetHoneycombCentres(int width, int columns, int rows, int height) =>
        [.. from r in Enumerable.Range(0, rows)
            from c in Enumerable.Range(0, columns)
            select new Spot((c + .25f + r % 2 * .5f) * width / columns, (r + .5f) * height / rows, 0)];

    public static Spot[] GetHoneycombCentres(int squareSurfaceSize, int columns, int rows) =>
        GetHoneycombCentres(squareSurfaceSize, columns, rows, height: squareSurfaceSize);

    /// <summary>Paves the surface with one stone around each point. Returns, for each pixel, the index of its stone, or −1 for joints.</summary>
    /// <param name="verticalStretch">Factor for vertical distances. Above 1, the stones are wider than high.</param>
    public static int[,] GetPavingStoneIndices(int w, int h, IReadOnlyList<Spot> spots, float jointWidth, float verticalStretch = 1,
        bool repeatsVertically = true)
    {
        var stones = new int[w, h];
        for (var y = 0; y < h; y++)
        {
            for (var x = 0; x < w; x++)
            {
                // A pixel belongs to the nearest point. It is part of a joint if another point is almost as near.
                float nearest = float.MaxValue, secondNearest = float.MaxValue;
                for (var i = 0; i < spots.Count; i++)
                {
                    var distance = GetWrappedDistance(x + .5f - spots[i].X, y + .5f - spots[i].Y, w, h, repeatsVertically, verticalStretch);
                    if (distance < nearest) (secondNearest, nearest, stones[x, y]) = (nearest, distance, i);
                    else if (distance < secondNearest) secondNearest = distance;
                }
                if (secondNearest - nearest < jointWidth) stones[x, y] = -1;
            }
        }
        return stones;
    }

    /// <summary>Colours a paving: each stone in its own colour, lighter at its upper left edge and darker at its lower right edge.</summary>
    public static Dots ColourPaving(
        this Dots d, int[,] stones, SKColor jointColour, Func<int, SKColor> getColour, float upperEdgeLight = .2f, float lowerEdgeDark = .16f)
    {
        int At(int x, int y) => stones[(x + d.Width) % d.Width, (y + d.Height) % d.Height];
        return d.SetPixels((x, y) =>
        {
            var i = stones[x, y];
            if (i < 0) return jointColour;
            var c = getColour(i);
            if (At(x, y - 1) != i || (At(x - 1, y) != i && At(x - 1, y - 1) != i)) return c.Lighten(upperEdgeLight);
            return At(x, y + 1) != i || (At(x + 1, y) != i && At(x + 1, y + 1) != i) ? c.Darken(lowerEdgeDark) : c;
        });
    }

    private static float GetWrappedDistance(float dx, float dy, int w, int h, bool repeatsVertically, float verticalStretch)
    {
        (dx, dy) = (Math.Abs(dx), Math.Abs(dy));
        if (dx > w / 2f) dx = w - dx;
        if (repeatsVertically && dy > h / 2f) dy = h - dy;
        return MathF.Sqrt(dx * dx + dy * dy * verticalStretch * verticalStretch);
    }
}
