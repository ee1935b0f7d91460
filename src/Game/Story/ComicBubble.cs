using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Story;

/// <summary>The shape behind spoken words, in dots of two design pixels like all that is painted, with a tail to whoever speaks.</summary>
public sealed class ComicBubble : MeshGraphic
{
    private const float Dot = 2, TailWidth = 30;

    public enum Shape { Round, Shout, Voice, Box, Star }

    public Shape shape;

    /// <summary>Where the tail points, from the middle of the bubble.</summary>
    public Vector2? tail;

    private static readonly Color Edge = Color.Parse("#3d2a3a");

    private static (Color Fill, Color Low, Color Rim) Colors(Shape shape) => shape switch
    {
        Shape.Voice => (Color.Parse("#2f1d5c"), Color.Parse("#231348"), Color.Parse("#a98af0")),
        Shape.Box => (Color.Parse("#ffe4ac"), Color.Parse("#eec684"), Color.Parse("#6a4636")),
        Shape.Star => (Color.Parse("#ffd95e"), Color.Parse("#f5b23c"), Edge),
        _ => (Color.Parse("#fffdf7"), Color.Parse("#eadfd0"), Edge),
    };

    protected override void Paint(Mesh mesh)
    {
        var own = Area.LocalRect;
        var all = Rect.FromEdges(own.Left - 28, own.Bottom - 28, own.Right + 28, own.Top + 28);
        if (tail is { } point) all = all.Union(Rect.Around(point, new Vector2(16)));
        var (wide, high) = ((int)(all.Width / Dot) + 1, (int)(all.Height / Dot) + 1);
        var filled = new bool[wide * high];
        var min = new Vector2(MathF.Floor(all.Left / Dot), MathF.Floor(all.Bottom / Dot)) * Dot;
        Fill(filled, wide, min, Body(own));
        if (tail != null) Fill(filled, wide, min, Tail(own, tail.Value));

        var (fill, low, rim) = Colors(shape);
        bool Full(int x, int y) => x >= 0 && y >= 0 && x < wide && y < high && filled[y * wide + x];
        int Kind(int x, int y) => Full(x, y) ? Full(x, y - 1) && Full(x, y - 2) ? 1 : 2
            : Full(x - 1, y) || Full(x + 1, y) || Full(x, y - 1) || Full(x, y + 1) || Full(x - 2, y) || Full(x + 2, y) || Full(x, y - 2)
                || Full(x, y + 2) || Full(x - 1, y - 1) || Full(x + 1, y - 1) || Full(x - 1, y + 1) || Full(x + 1, y + 1) ? 3 : 0;
        for (var y = 0; y < high; y++)
        {
            for (int x = 0, from = 0; x < wide; from = x)
            {
                var kind = Kind(x, y);
                while (++x < wide && Kind(x, y) == kind) { }
                if (kind == 0) continue;
                var color = kind switch { 1 => fill, 2 => low, _ => rim };
                mesh.AddQuad(new Rect(min.X + from * Dot, min.Y + y * Dot, (x - from) * Dot, Dot), color * Color);
            }
        }
    }

    private Vector2[] Body(Rect own)
    {
        if (shape == Shape.Box) return [own.Min, new(own.Right, own.Bottom), own.Max, new(own.Left, own.Top)];
        if (shape == Shape.Star)
            return [.. Enumerable.Range(0, 28).Select(i => own.Center + Around(i / 28f) * own.Size / 2 * (i % 2 == 0 ? 1.12f - i % 3 * 0.1f : 0.74f))];
        var points = new List<Vector2>();
        var radius = MathF.Min(shape == Shape.Voice ? 34 : 26, own.Height / 2);
        for (var corner = 0; corner < 4; corner++)
        {
            var middle = new Vector2(corner is 0 or 3 ? own.Right - radius : own.Left + radius, corner < 2 ? own.Top - radius : own.Bottom + radius);
            for (var i = 0; i <= 6; i++) points.Add(middle + Around((corner + i / 6f) / 4) * radius);
        }
        return shape == Shape.Shout ? Spikes(points) : [.. points];
    }

    /// <summary>The same outline with teeth of uneven length.</summary>
    private static Vector2[] Spikes(List<Vector2> outline)
    {
        var length = 0f;
        for (var i = 0; i < outline.Count; i++) length += Vector2.Distance(outline[i], outline[(i + 1) % outline.Count]);
        var teeth = (int)(length / 34) * 2;
        var spikes = new Vector2[teeth];
        float way = 0, next = 0;
        for (int i = 0, tooth = 0; i < outline.Count && tooth < teeth; i++)
        {
            var (from, to) = (outline[i], outline[(i + 1) % outline.Count]);
            var side = Vector2.Distance(from, to);
            for (; tooth < teeth && next <= way + side; tooth++, next = tooth * length / teeth)
            {
                var along = side > 0 ? (to - from) / side : Vector2.UnitX;
                var outward = new Vector2(along.Y, -along.X);
                spikes[tooth] = from + along * (next - way) + outward * (tooth % 2 == 0 ? 10 + tooth * 7 % 10 : -4);
            }
            way += side;
        }
        return spikes;
    }

    /// <summary>From a root within the bubble to the point.</summary>
    private static Vector2[] Tail(Rect own, Vector2 point)
    {
        var down = point.Y < own.Center.Y;
        var room = MathF.Max(0, own.Width / 2 - 40);
        var root = new Vector2(own.Center.X + Math.Clamp((point.X - own.Center.X) * 0.8f, -room, room), down ? own.Bottom + 6 : own.Top - 6);
        return [root - new Vector2(TailWidth / 2, 0), root + new Vector2(TailWidth / 2, 0), point];
    }

    private static Vector2 Around(float share)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * share);
        return new Vector2(cos, sin);
    }

    private static void Fill(bool[] filled, int wide, Vector2 min, ReadOnlySpan<Vector2> outline)
    {
        Span<float> hits = stackalloc float[outline.Length];
        for (var row = 0; row < filled.Length / wide; row++)
        {
            var (y, count) = (min.Y + (row + 0.5f) * Dot, 0);
            for (var i = 0; i < outline.Length; i++)
            {
                var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
                if (a.Y <= y != b.Y <= y) hits[count++] = a.X + (y - a.Y) / (b.Y - a.Y) * (b.X - a.X);
            }
            hits[..count].Sort();
            for (var i = 0; i + 1 < count; i += 2)
                for (var x = Math.Max(0, (int)MathF.Round((hits[i] - min.X) / Dot)); x < Math.Min(wide, (int)MathF.Round((hits[i + 1] - min.X) / Dot)); x++)
                    filled[row * wide + x] = true;
        }
    }
}
