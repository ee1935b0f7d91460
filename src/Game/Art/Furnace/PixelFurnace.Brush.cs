namespace Lampwarren.Game.Art.Furnace;

// Areas that are filled, tones that give them a body, patterns that lie on them.
public static partial class PixelFurnace
{
    private static readonly (int X, int Y)[] Beside = [(0, 1), (-1, 0), (1, 0), (0, -1)];

    /// <summary>Whether a point lies in an area; asked at the middle of dots.</summary>
    private delegate bool Mask(float x, float y);

    /// <summary>The tone of a dot.</summary>
    private delegate int Shade(int x, int y);

    /// <summary>The colour of a dot with that tone.</summary>
    private delegate int Pat(int x, int y, int tone, int[] tones);

    private static void P(Grid g, int x, int y, int col)
    {
        if (col >= 0 && x >= 0 && y >= 0 && x < W && y < H) g.C[x, y] = col;
    }

    private static int At(Grid g, int x, int y) => x >= 0 && y >= 0 && x < W && y < H ? g.C[x, y] : None;

    private static Mask InEll(float cx, float cy, float rx, float ry) =>
        (x, y) => (x - cx) * (x - cx) / (rx * rx) + (y - cy) * (y - cy) / (ry * ry) <= 1;

    private static Mask InRect(int x0, int y0, int x1, int y1) => (x, y) => x >= x0 && x <= x1 + 1 && y >= y0 && y <= y1 + 1;

    private static Mask InPoly(params (float X, float Y)[] pts) => (x, y) =>
    {
        var inside = false;
        for (var i = 0; i < pts.Length; i++)
        {
            var (a, b) = (pts[i], pts[(i + 1) % pts.Length]);
            if (a.Y > y != b.Y > y && x < a.X + (y - a.Y) / (b.Y - a.Y) * (b.X - a.X)) inside = !inside;
        }
        return inside;
    };

    /// <summary>Straight sides under a round top.</summary>
    private static Mask ArchMask(float cx, float rx, float cy, float ry, float bottom)
    {
        var top = InEll(cx, cy, rx, ry);
        return (x, y) => MathF.Abs(x - cx) <= rx && y <= bottom && (y >= cy || top(x, y));
    }

    /// <summary>A ball lit from the upper left.</summary>
    private static Shade ShEll(float cx, float cy, float rx, float ry) => (x, y) =>
    {
        var (nx, ny) = ((x + 0.5f - cx) / rx, (y + 0.5f - cy) / ry);
        var (a, r) = (0.55f * nx + 0.7f * ny, nx * nx + ny * ny);
        return a < -0.42f && r < 0.9f ? Light : a > 0.62f || (r > 0.8f && a > 0.2f) ? Dark : a > 0.2f ? Shady : Plain;
    };

    /// <summary>A pillar lit from the left.</summary>
    private static int ShCyl(int x0, int x1, int x) => ((x + 0.5f - x0) / (x1 + 1 - x0)) switch
    {
        < 0.2f => Light,
        < 0.6f => Plain,
        < 0.84f => Shady,
        _ => Dark,
    };

    private static Shade ShCylS(int x0, int x1) => (x, _) => ShCyl(x0, x1, x);

    private static Shade ShBox(int x0, int y0, int x1, int y1) =>
        (x, y) => y == y0 ? Light : x == x1 || y == y1 ? Shady : Plain;

    private static Pat BrickPat(int bw, int bh, float speck) => (x, y, tone, tones) =>
    {
        var shift = y / bh % 2 == 1 ? bw / 2 : 0;
        if (y % bh == 0 || (x + shift) % bw == 0) return tones[Math.Min(tone + 1, Dark)];
        return tones[Hash(x, y, 7) < speck ? Math.Max(tone - 1, Light) : tone];
    };

    private static void Fill(Grid g, Mask inside, int[] tones, Shade? shade = null, Pat? pat = null)
    {
        foreach (var (x, y) in Collect(inside))
        {
            var tone = shade?.Invoke(x, y) ?? Plain;
            P(g, x, y, pat?.Invoke(x, y, tone, tones) ?? tones[tone]);
        }
    }

    /// <summary>As a pillar, each row as wide as it is.</summary>
    private static void FillCyl(Grid g, Mask inside, int[] tones, Pat? pat = null)
    {
        foreach (var row in Collect(inside).GroupBy(static d => d.Y))
        {
            var shade = ShCylS(row.Min(static d => d.X), row.Max(static d => d.X));
            Fill(g, (x, y) => (int)y == row.Key && inside(x, y), tones, shade, pat);
        }
    }

    private static List<(int X, int Y)> Collect(Mask mask)
    {
        var dots = new List<(int, int)>();
        for (var y = 0; y < H; y++)
            for (var x = 0; x < W; x++)
                if (mask(x + 0.5f, y + 0.5f)) dots.Add((x, y));
        return dots;
    }

    /// <summary>The dots around an area, corners included, down to a row.</summary>
    private static List<(int X, int Y)> RingOf(Mask mask, int maxY) => Collect((x, y) =>
    {
        if (y > maxY + 1 || mask(x, y)) return false;
        for (var i = 0; i < 9; i++)
            if (mask(x + i % 3 - 1, y + i / 3 - 1)) return true;
        return false;
    });

    /// <summary>A rim in a darker tone of what it surrounds.</summary>
    private static void Outline(Grid g, float k)
    {
        var rim = new List<(int X, int Y, int Col)>();
        for (var y = 0; y < H; y++)
        {
            for (var x = 0; x < W; x++)
            {
                if (g.C[x, y] >= 0) continue;
                var darkest = None;
                foreach (var (dx, dy) in Beside)
                {
                    var col = At(g, x + dx, y + dy);
                    if (col >= 0 && (darkest < 0 || Lum(col) < Lum(darkest))) darkest = col;
                }
                if (darkest >= 0) rim.Add((x, y, Mix(darkest, 0x100818, k)));
            }
        }
        foreach (var (x, y, col) in rim) P(g, x, y, col);
    }
}
