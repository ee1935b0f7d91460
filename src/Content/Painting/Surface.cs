using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>Tools for surfaces that repeat seamlessly: shapes that wrap around the edges, scattered things, paving and relief.</summary>
public static class Surface
{
    /// <summary>
    /// Paints the shapes once more one image width away on each side, and one image height away if <paramref name="down"/> is set.
    /// What is cut off at one edge therefore continues at the opposite edge.
    /// </summary>
    public static Dots Wrap(this Dots d, Action<Dots> paint, bool down = true)
    {
        for (var i = -1; i <= 1; i++)
            for (var j = down ? -1 : 0; j <= (down ? 1 : 0); j++)
                d.Placed(i * d.W, j * d.H, 0, paint);
        return d;
    }

    /// <summary>Paints the same small thing at random points all over the surface.</summary>
    public static Dots Strew(this Dots d, int count, int seed, Action<Dots, Spot> paint)
    {
        var spots = Scatter(d.W, d.H, count, seed);
        return d.Wrap(o =>
        {
            foreach (var s in spots) paint(o, s);
        });
    }

    /// <summary>An uneven patch in one colour.</summary>
    public static Dots Patch(this Dots d, Spot s, float r, SKColor c) =>
        d.Oval(s.X, s.Y, r * 1.5f, r * .7f, c).Oval(s.X + r, s.Y + r * .5f, r, r * .55f, c)
            .Oval(s.X - r * .7f, s.Y + r * .4f, r * .8f, r * .5f, c);

    /// <summary>Returns random points that are spread evenly. Distances are measured across the edges, because the surface repeats.</summary>
    public static Spot[] Scatter(int w, int h, int count, int seed)
    {
        var random = new Random(seed);
        var spots = new List<Spot>();
        while (spots.Count < count)
        {
            var best = default(Spot);
            var gap = -1f;
            for (var t = 0; t < 12; t++)
            {
                var s = new Spot(random.NextSingle() * w, random.NextSingle() * h, random.NextSingle());
                var near = spots.Count == 0 ? 0 : spots.Min(o => Far(s.X - o.X, s.Y - o.Y, w, h, true, 1));
                if (near > gap) (best, gap) = (s, near);
            }
            spots.Add(best);
        }
        return [.. spots];
    }

    /// <summary>Returns the centres of a honeycomb that continues seamlessly at the edges.</summary>
    public static Spot[] Comb(int width, int columns, int rows, int height = 0)
    {
        if (height == 0) height = width;
        return [.. from r in Enumerable.Range(0, rows)
                   from c in Enumerable.Range(0, columns)
                   select new Spot((c + .25f + r % 2 * .5f) * width / columns, (r + .5f) * height / rows, 0)];
    }

    /// <summary>Paves the surface with one stone around each point. Returns the index of the stone for each pixel, −1 for joints.</summary>
    public static int[,] Pave(int w, int h, IReadOnlyList<Spot> spots, float joint, float flat = 1, bool down = true)
    {
        var stones = new int[w, h];
        for (var y = 0; y < h; y++)
        {
            for (var x = 0; x < w; x++)
            {
                float first = float.MaxValue, second = float.MaxValue;
                for (var i = 0; i < spots.Count; i++)
                {
                    var far = Far(x + .5f - spots[i].X, y + .5f - spots[i].Y, w, h, down, flat);
                    if (far < first) (second, first, stones[x, y]) = (first, far, i);
                    else if (far < second) second = far;
                }
                if (second - first < joint) stones[x, y] = -1;
            }
        }
        return stones;
    }

    /// <summary>Colours a paving: each stone in its own colour, lighter at its upper left edge and darker at its lower right edge.</summary>
    public static Dots Relief(
        this Dots d, int[,] stones, SKColor joint, Func<int, SKColor> tone, float light = .2f, float dark = .16f)
    {
        int At(int x, int y) => stones[(x + d.W) % d.W, (y + d.H) % d.H];
        return d.Each((x, y) =>
        {
            var i = stones[x, y];
            if (i < 0) return joint;
            var c = tone(i);
            if (At(x, y - 1) != i || (At(x - 1, y) != i && At(x - 1, y - 1) != i)) return c.Lit(light);
            return At(x, y + 1) != i || (At(x + 1, y) != i && At(x + 1, y + 1) != i) ? c.Dim(dark) : c;
        });
    }

    private static float Far(float dx, float dy, int w, int h, bool down, float flat)
    {
        (dx, dy) = (Math.Abs(dx), Math.Abs(dy));
        if (dx > w / 2f) dx = w - dx;
        if (down && dy > h / 2f) dy = h - dy;
        return MathF.Sqrt(dx * dx + dy * dy * flat * flat);
    }
}
