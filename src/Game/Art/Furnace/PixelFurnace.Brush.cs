namespace Lampwarren.Game.Art.Furnace;

// Tools that paint the furnace: areas say which pixels to fill, tone functions add light and shade, colour functions add details.
public static partial class PixelFurnace
{
    private static readonly (int X, int Y)[] Neighbours = [(0, 1), (-1, 0), (1, 0), (0, -1)];

    /// <summary>Returns true for points inside a shape. It is called with the centres of pixels.</summary>
    private delegate bool InsideTest(float x, float y);

    /// <summary>Returns the tone of a pixel, from <see cref="Light"/> to <see cref="Dark"/>.</summary>
    private delegate int ToneIndexFunction(int x, int y);

    /// <summary>Returns the colour of a pixel with this tone.</summary>
    private delegate int ColorFunction(int x, int y, int toneIndex, int[] tones);

    private static void SetPixel(PixelGrid grid, int x, int y, int color)
    {
        if (color >= 0 && x >= 0 && y >= 0 && x < W && y < H) grid.Colors[x, y] = color;
    }

    private static int GetPixel(PixelGrid grid, int x, int y) => x >= 0 && y >= 0 && x < W && y < H ? grid.Colors[x, y] : Transparent;

    private static InsideTest CreateEllipseTest(float cx, float cy, float rx, float ry) =>
        (x, y) => (x - cx) * (x - cx) / (rx * rx) + (y - cy) * (y - cy) / (ry * ry) <= 1;

    private static InsideTest CreateRectTest(int x0, int y0, int x1, int y1) => (x, y) => x >= x0 && x <= x1 + 1 && y >= y0 && y <= y1 + 1;

    private static InsideTest CreatePolygonTest(params (float X, float Y)[] points) => (x, y) =>
    {
        // Count the edges to the right of the point. Their number is odd if the point is inside.
        var inside = false;
        for (var i = 0; i < points.Length; i++)
        {
            var (a, b) = (points[i], points[(i + 1) % points.Length]);
            if (a.Y > y != b.Y > y && x < a.X + (y - a.Y) / (b.Y - a.Y) * (b.X - a.X)) inside = !inside;
        }
        return inside;
    };

    /// <summary>The area of a gate with straight sides and a round top.</summary>
    private static InsideTest CreateArchTest(float cx, float rx, float cy, float ry, float bottom)
    {
        var top = CreateEllipseTest(cx, cy, rx, ry);
        return (x, y) => MathF.Abs(x - cx) <= rx && y <= bottom && (y >= cy || top(x, y));
    }

    /// <summary>Shades an area like a ball that is lit from the upper left.</summary>
    private static ToneIndexFunction ShadeBall(float cx, float cy, float rx, float ry) => (x, y) =>
    {
        var (nx, ny) = ((x + 0.5f - cx) / rx, (y + 0.5f - cy) / ry);
        var (side, distance) = (0.55f * nx + 0.7f * ny, nx * nx + ny * ny);
        if (side < -0.42f && distance < 0.9f) return Light;
        if (side > 0.62f || (distance > 0.8f && side > 0.2f)) return Dark;
        return side > 0.2f ? Shaded : Plain;
    };

    /// <summary>Shades an area like a pillar that is lit from the left.</summary>
    private static ToneIndexFunction ShadePillar(int left, int right) => (x, _) => ((x + 0.5f - left) / (right + 1 - left)) switch
    {
        < 0.2f => Light,
        < 0.6f => Plain,
        < 0.84f => Shaded,
        _ => Dark,
    };

    private static ToneIndexFunction ShadeBox(int x0, int y0, int x1, int y1) => (x, y) => y == y0 ? Light : x == x1 || y == y1 ? Shaded : Plain;

    private static ColorFunction CreateBrickPattern(int brickWidth, int brickHeight, float lightBrickShare) => (x, y, tone, tones) =>
    {
        var shift = y / brickHeight % 2 == 1 ? brickWidth / 2 : 0;
        if (y % brickHeight == 0 || (x + shift) % brickWidth == 0) return tones[Math.Min(tone + 1, Dark)];
        return tones[Hash(x, y, seed: 7) < lightBrickShare ? Math.Max(tone - 1, Light) : tone];
    };

    private static void Fill(PixelGrid grid, InsideTest isInside, int[] tones, ToneIndexFunction? getTone = null, ColorFunction? getColor = null)
    {
        foreach (var (x, y) in GetPixelsIn(isInside))
        {
            var tone = getTone?.Invoke(x, y) ?? Plain;
            SetPixel(grid, x, y, getColor?.Invoke(x, y, tone, tones) ?? tones[tone]);
        }
    }

    /// <summary>Fills an area and shades it like a pillar. Each row is shaded by its own width.</summary>
    private static void FillWithPillarShading(PixelGrid grid, InsideTest isInside, int[] tones, ColorFunction? getColor = null)
    {
        foreach (var row in GetPixelsIn(isInside).GroupBy(static d => d.Y))
        {
            var getTone = ShadePillar(row.Min(static d => d.X), row.Max(static d => d.X));
            Fill(grid, (x, y) => (int)y == row.Key && isInside(x, y), tones, getTone, getColor);
        }
    }

    private static List<(int X, int Y)> GetPixelsIn(InsideTest isInside)
    {
        var pixels = new List<(int, int)>();
        for (var y = 0; y < H; y++)
            for (var x = 0; x < W; x++)
                if (isInside(x + 0.5f, y + 0.5f)) pixels.Add((x, y));
        return pixels;
    }

    /// <summary>Returns the pixels that touch a shape from outside, also diagonally. Rows below lastRow are left out.</summary>
    private static List<(int X, int Y)> GetPixelsAround(InsideTest isInside, int lastRow) => GetPixelsIn((x, y) =>
    {
        var lowerEdge = lastRow + 1;
        if (y > lowerEdge || isInside(x, y)) return false;
        for (var i = 0; i < 9; i++)
            if (isInside(x + i % 3 - 1, y + i / 3 - 1)) return true;
        return false;
    });

    private static void Outline(PixelGrid grid, float darkness)
    {
        // Each transparent pixel beside the picture gets a darker tone of its darkest neighbour. Lum is the brightness of a colour.
        var outline = new List<(int X, int Y, int Color)>();
        for (var y = 0; y < H; y++)
        {
            for (var x = 0; x < W; x++)
            {
                if (grid.Colors[x, y] >= 0) continue;
                var darkest = Transparent;
                foreach (var (dx, dy) in Neighbours)
                {
                    var color = GetPixel(grid, x + dx, y + dy);
                    if (color >= 0 && (darkest < 0 || Lum(color) < Lum(darkest))) darkest = color;
                }
                if (darkest >= 0) outline.Add((x, y, Mix(darkest, 0x100818, darkness)));
            }
        }
        foreach (var (x, y, color) in outline) SetPixel(grid, x, y, color);
    }
}
