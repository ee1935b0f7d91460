using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>Brushes for surfaces that repeat: shapes that wrap round the edges, strewn things, paving and relief.</summary>
public static class Surface
{
    /// <summary>Paints the shapes again one picture width (and height) away, so what leaves at one edge comes in at the
    /// other.</summary>
    public static Dots Wrap(this Dots d, Action<Dots> paint, bool down = true)
    {
        for (var i = -1; i <= 1; i++)
            for (var j = down ? -1 : 0; j <= (down ? 1 : 0); j++)
                d.Placed(i * d.W, j * d.H, 0, paint);
        return d;
    }

    /// <summary>Strews the same small thing over the whole surface.</summary>
    public static Dots Strew(this Dots d, int count, int seed, Action<Dots, Spot> paint)
    {
        var spots = Scatter(d.W, d.H, count, seed);
        return d.Wrap(o =>
        {
            foreach (var s in spots) paint(o, s);
        });
    }

    /// <summary>An uneven patch of one tone.</summary>
    public static Dots Patch(this Dots d, Spot s, float r, SKColor c) =>
        d.Oval(s.X, s.Y, r * 1.5f, r * .7f, c).Oval(s.X + r, s.Y + r * .5f, r, r * .55f, c)
            .Oval(s.X - r * .7f, s.Y + r * .4f, r * .8f, r * .5f, c);

    /// <summary>Spreads spots evenly but not regularly; the far edge counts as next to the near one.</summary>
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

    /// <summary>The centres of a honeycomb that closes on itself.</summary>
    public static Spot[] Comb(int width, int columns, int rows, int height = 0)
    {
        if (height == 0) height = width;
        return [.. from r in Enumerable.Range(0, rows)
                   from c in Enumerable.Range(0, columns)
                   select new Spot((c + .25f + r % 2 * .5f) * width / columns, (r + .5f) * height / rows, 0)];
    }

    /// <summary>Which stone each dot belongs to when the surface is paved around the spots; −1 in the joints.</summary>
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

    /// <summary>Colours a paving: every stone in its tone, lighter at its upper left edge and darker at its lower right
    /// one.</summary>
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
