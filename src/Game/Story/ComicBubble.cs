using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Story;

/// <summary>
/// The shape behind spoken words: a bubble, a box or a star, with a tail towards the speaker. It is drawn as pixel art, in which
/// each art pixel is a square of 2 by 2 design pixels.
/// </summary>
public sealed class ComicBubble : MeshGraphic
{
    private const float ArtPixelSizePx = 2;
    private const float TailWidthPx = 30;

    public enum Shape { Round, Shout, Voice, Box, Star }

    private enum PixelKind { Empty, Fill, LowerEdge, Rim }

    /// <summary>An empty pixel belongs to the rim if one of these neighbours is filled. The rim is two pixels wide, with round corners.</summary>
    private static readonly (int X, int Y)[] RimNeighbours =
        [(-1, 0), (1, 0), (0, -1), (0, 1), (-2, 0), (2, 0), (0, -2), (0, 2), (-1, -1), (1, -1), (-1, 1), (1, 1)];

    public Shape shape;

    /// <summary>The tip of the tail, relative to the centre of the bubble. Null draws no tail.</summary>
    public Vector2? tailTipFromCentre;

    private static readonly Color EdgeColor = Color.Parse("#3d2a3a");

    private static (Color Fill, Color Low, Color Rim) GetColors(Shape shape) => shape switch
    {
        Shape.Voice => (Color.Parse("#2f1d5c"), Color.Parse("#231348"), Color.Parse("#a98af0")),
        Shape.Box => (Color.Parse("#ffe4ac"), Color.Parse("#eec684"), Color.Parse("#6a4636")),
        Shape.Star => (Color.Parse("#ffd95e"), Color.Parse("#f5b23c"), EdgeColor),
        _ => (Color.Parse("#fffdf7"), Color.Parse("#eadfd0"), EdgeColor),
    };

    protected override void Paint(Mesh mesh)
    {
        // Mark the art pixels that the shape and its tail cover. The area is a little larger than the bubble, because points can stick out.
        const float Margin = 28;
        var bounds = Area.LocalRect;
        var area = Rect.FromEdges(bounds.Left - Margin, bounds.Bottom - Margin, bounds.Right + Margin, bounds.Top + Margin);
        if (tailTipFromCentre is { } tailTip) area = area.Union(Rect.Around(tailTip, new Vector2(16)));
        var (columns, rows) = ((int)(area.Width / ArtPixelSizePx) + 1, (int)(area.Height / ArtPixelSizePx) + 1);
        var filled = new bool[columns * rows];
        var origin = new Vector2(MathF.Floor(area.Left / ArtPixelSizePx), MathF.Floor(area.Bottom / ArtPixelSizePx)) * ArtPixelSizePx;
        FillPolygon(filled, columns, origin, GetOutline(bounds));
        if (tailTipFromCentre != null) FillPolygon(filled, columns, origin, GetTail(bounds, tailTipFromCentre.Value));

        DrawPixels(mesh, filled, columns, rows, origin);
    }

    private void DrawPixels(Mesh mesh, bool[] filled, int columns, int rows, Vector2 origin)
    {
        var (fill, low, rim) = GetColors(shape);
        for (var y = 0; y < rows; y++)
        {
            // Draw neighbouring pixels of the same colour as one rectangle.
            var start = 0;
            while (start < columns)
            {
                var kind = GetKind(start, y);
                var end = start + 1;
                while (end < columns && GetKind(end, y) == kind) end++;
                var color = kind switch { PixelKind.Fill => fill, PixelKind.LowerEdge => low, _ => rim };
                var area = new Rect(origin.X + start * ArtPixelSizePx, origin.Y + y * ArtPixelSizePx, (end - start) * ArtPixelSizePx, ArtPixelSizePx);
                if (kind != PixelKind.Empty) mesh.AddQuad(area, color * Color);
                start = end;
            }
        }

        bool IsFilled(int x, int y) => x >= 0 && y >= 0 && x < columns && y < rows && filled[y * columns + x];

        PixelKind GetKind(int x, int y)
        {
            // The two lowest rows of the shape are a little darker than the rest.
            if (IsFilled(x, y)) return IsFilled(x, y - 1) && IsFilled(x, y - 2) ? PixelKind.Fill : PixelKind.LowerEdge;
            foreach (var near in RimNeighbours)
                if (IsFilled(x + near.X, y + near.Y)) return PixelKind.Rim;
            return PixelKind.Empty;
        }
    }

    private Vector2[] GetOutline(Rect bounds)
    {
        if (shape == Shape.Box) return [bounds.Min, new(bounds.Right, bounds.Bottom), bounds.Max, new(bounds.Left, bounds.Top)];
        if (shape == Shape.Star)
        {
            // The star has 14 points, each followed by a notch. A distance of 1 reaches the edge of the bubble.
            const float NotchDistance = 0.74f;
            float[] pointDistances = [1.12f, 0.92f, 1.02f];
            return [.. Enumerable.Range(0, 28).Select(i =>
                bounds.Center + GetPointOnCircle(i / 28f) * bounds.Size / 2 * (i % 2 == 0 ? pointDistances[i / 2 % 3] : NotchDistance))];
        }
        // The other shapes are based on a rectangle with four rounded corners.
        var points = new List<Vector2>();
        var radius = MathF.Min(shape == Shape.Voice ? 34 : 26, bounds.Height / 2);
        for (var corner = 0; corner < 4; corner++)
        {
            var x = corner is 0 or 3 ? bounds.Right - radius : bounds.Left + radius;
            var y = corner < 2 ? bounds.Top - radius : bounds.Bottom + radius;
            for (var i = 0; i <= 6; i++) points.Add(new Vector2(x, y) + GetPointOnCircle((corner + i / 6f) / 4) * radius);
        }
        return shape == Shape.Shout ? AddSpikes(points) : [.. points];
    }

    private static Vector2[] AddSpikes(List<Vector2> outline)
    {
        const float SpikeSpacing = 34;
        var length = 0f;
        for (var i = 0; i < outline.Count; i++) length += Vector2.Distance(outline[i], outline[(i + 1) % outline.Count]);
        var pointCount = (int)(length / SpikeSpacing) * 2;
        var points = new Vector2[pointCount];
        // Walk along the outline and place points at equal distances, alternately the tip of a spike outside of it and a notch inside.
        var (pointIndex, nextPointAt, walkedLength) = (0, 0f, 0f);
        for (var i = 0; i < outline.Count; i++)
        {
            var (from, to) = (outline[i], outline[(i + 1) % outline.Count]);
            var edgeLength = Vector2.Distance(from, to);
            var along = edgeLength > 0 ? (to - from) / edgeLength : Vector2.UnitX;
            // The outline runs anticlockwise, so its outside is on the right.
            var outward = new Vector2(along.Y, -along.X);
            while (pointIndex < pointCount && nextPointAt <= walkedLength + edgeLength)
            {
                var isSpike = pointIndex % 2 == 0;
                // The spikes are 10 to 18 design pixels high. The remainder (%) makes their heights look random.
                var height = isSpike ? 10 + pointIndex * 7 % 10 : -4;
                points[pointIndex] = from + along * (nextPointAt - walkedLength) + outward * height;
                pointIndex++;
                nextPointAt = pointIndex * length / pointCount;
            }
            walkedLength += edgeLength;
        }
        return points;
    }

    /// <summary>Returns a triangle. Its base is within the bubble, its tip at the given point.</summary>
    private static Vector2[] GetTail(Rect bounds, Vector2 point)
    {
        var pointsDown = point.Y < bounds.Center.Y;
        var maxOffset = MathF.Max(0, bounds.Width / 2 - 40);
        var x = bounds.Center.X + Math.Clamp((point.X - bounds.Center.X) * 0.8f, -maxOffset, maxOffset);
        var baseCentre = new Vector2(x, pointsDown ? bounds.Bottom + 6 : bounds.Top - 6);
        return [baseCentre - new Vector2(TailWidthPx / 2, 0), baseCentre + new Vector2(TailWidthPx / 2, 0), point];
    }

    /// <param name="fullTurns">Direction of the point: 0 is right, 0.25 is up.</param>
    private static Vector2 GetPointOnCircle(float fullTurns)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * fullTurns);
        return new Vector2(cos, sin);
    }

    private static void FillPolygon(bool[] filled, int columns, Vector2 origin, ReadOnlySpan<Vector2> outline)
    {
        Span<float> crossings = stackalloc float[outline.Length];
        for (var row = 0; row < filled.Length / columns; row++)
        {
            var (y, count) = (origin.Y + (row + 0.5f) * ArtPixelSizePx, 0);
            for (var i = 0; i < outline.Length; i++)
            {
                var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
                var crossesRow = (a.Y <= y) != (b.Y <= y);
                if (crossesRow) crossings[count++] = a.X + (y - a.Y) / (b.Y - a.Y) * (b.X - a.X);
            }
            // From left to right, the row enters the shape at one crossing and leaves it at the next. Fill the pixels between them.
            crossings[..count].Sort();
            for (var i = 0; i + 1 < count; i += 2)
            {
                var first = Math.Max(0, (int)MathF.Round((crossings[i] - origin.X) / ArtPixelSizePx));
                var end = Math.Min(columns, (int)MathF.Round((crossings[i + 1] - origin.X) / ArtPixelSizePx));
                for (var x = first; x < end; x++) filled[row * columns + x] = true;
            }
        }
    }
}
