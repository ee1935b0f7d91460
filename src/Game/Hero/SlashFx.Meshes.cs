using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Hero;

// Everything is drawn anew in each frame.
public sealed partial class SlashFx
{
    private const float SpinRx = 110, SpinRy = 32;
    private const int SpinPieces = 12;
    private const float SpinPiece = 0.17f;

    /// <summary>Samples further apart than the longest frame belong to two blows.</summary>
    private const float NewBlow = 0.05f;

    /// <summary>A fast blade turns far within a frame: so many steps draw a curve between two samples.</summary>
    private const int Steps = 4;

    private readonly List<MeshBatch.Point> outer = [], edge = [];
    private readonly List<Seg> curve = [];
    private MeshBatch swing = null!, ground = null!, top = null!;

    private void DrawSwing()
    {
        swing.Begin();
        if (spin is { } arc)
        {
            for (var j = 0; j < SpinPieces; j++)
            {
                DrawPiece(arc, j, 23, 23, arc.Col, 0.22f);
                DrawPiece(arc, j, 0, 23, arc.Col, 0.6f);
            }
            for (var j = 0; j < SpinPieces; j++) DrawPiece(arc, j, 0, 6.5f, Color.White, 0.3f);
        }
        for (var from = 0; from < trail.Count;)
        {
            var end = from + 1;
            while (end < trail.Count && trail[end].T - trail[end - 1].T < NewBlow) end++;
            Bend(from, end);
            DrawTrail();
            from = end;
        }
    }

    /// <summary>One of the pieces that trail behind the blade, ever thinner and fainter.</summary>
    private void DrawPiece(in SpinArc arc, int j, float width, float taper, Color col, float alpha)
    {
        var to = arc.End - SpinPiece * j;
        if (to <= 0) return;
        var from = MathF.Max(arc.End - SpinPiece * (j + 1), 0);
        var strength = (1 - j / (float)SpinPieces) * arc.Fade;
        swing.Arc(arc.Center, arc.Dir * SpinRx / CellPx, SpinRy / CellPx, from, to, (width + taper * (1 - j / 14f)) / CellPx,
            col.WithAlpha(alpha * strength), 0);
    }

    /// <summary>Takes the samples of one blow with steps between them.</summary>
    private void Bend(int from, int end)
    {
        curve.Clear();
        curve.Add(trail[from]);
        for (var i = from + 1; i < end; i++)
        {
            var (a, b, c, d) = (trail[Math.Max(i - 2, from)], trail[i - 1], trail[i], trail[Math.Min(i + 1, end - 1)]);
            for (var step = 1; step < Steps; step++)
            {
                var u = (float)step / Steps;
                curve.Add(new(Between(a.A, b.A, c.A, d.A, u), Between(a.B, b.B, c.B, d.B, u), b.T + (c.T - b.T) * u, c.Col));
            }
            curve.Add(c);
        }
    }

    /// <summary>A point from b (0) to c (1) on a curve that also goes through a and d.</summary>
    private static Vector2 Between(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float u) =>
        b + ((c - a) + ((2 * a - 5 * b + 4 * c - d) + (3 * (b - c) + d - a) * u) * u) * (u / 2);

    private void DrawTrail()
    {
        outer.Clear();
        edge.Clear();
        foreach (var seg in curve)
        {
            var k = Left(seg);
            var (width, col) = (23 * k / CellPx, seg.Col.WithAlpha(0.2f * k));
            outer.Add(new(Inner(seg, 0.25f + 0.75f * k), width, col));
            edge.Add(new(seg.B, width, col));
        }
        swing.Strip(outer);
        swing.Strip(edge);
        for (var i = 1; i < curve.Count; i++)
        {
            var (older, newer) = (curve[i - 1], curve[i]);
            var (p, e) = (Left(older), Left(newer));
            if (e <= 0) continue;
            swing.Quad(Inner(older, 0.25f + 0.75f * p), older.B, newer.B, Inner(newer, 0.25f + 0.75f * e),
                newer.Col.WithAlpha(0.45f * e));
            swing.Quad(Inner(older, 0.35f * p), older.B, newer.B, Inner(newer, 0.35f * e), Color.White.WithAlpha(0.3f * e));
        }
    }

    /// <summary>How much is left of a sample, from 1 down to 0.</summary>
    private float Left(in Seg seg) => MathF.Max(1 - (time - seg.T) / TrailLife, 0);

    /// <summary>A point of the blade, from its outer end (0) inwards.</summary>
    private static Vector2 Inner(in Seg seg, float share) => Vector2.Lerp(seg.B, seg.A, share);

    private void DrawGround()
    {
        ground.Begin();
        foreach (var wave in waves)
        {
            var k = 1 - wave.T / WaveLife;
            var rx = (32 + 227 * (1 - k * k)) / CellPx;
            DrawRing(wave.P, rx, 3.2f + 19.5f * k, wave.Col.WithAlpha(0.7f * k));
            DrawRing(wave.P, 0.72f * rx, 1.6f + 4.9f * k, Color.White.WithAlpha(0.9f * k));
        }
    }

    private void DrawRing(Vector2 p, float rx, float widthPx, Color col) =>
        ground.Arc(p, rx, rx / 2, 0, MathF.Tau, widthPx / CellPx, col, 48);

    private void DrawHits()
    {
        top.Begin();
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            var t = hit.T / hit.Life;
            if (hit.Sprite is { } flash)
            {
                flash.Object.Scale = new Vector2(2 * hit.R * (0.5f + 0.7f * t) / CellPx);
                flash.Color = Color.White.WithAlpha(1 - t);
                continue;
            }
            for (var ray = 0; ray < hit.Rays; ray++) DrawRay(hit, hit.Angles[ray], t);
        }
    }

    private void DrawRay(in Hit hit, float angle, float t)
    {
        var a = 1 - t;
        var (sin, cos) = MathF.SinCos(angle);
        var along = new Vector2(cos, 0.7f * sin) * hit.R / CellPx;
        var (from, to) = (hit.P + along * (0.2f + 0.6f * t), hit.P + along * (0.45f + 0.55f * t));
        top.Line(from, to, (1.6f + 9.7f * a) / CellPx, hit.Col.WithAlpha(a));
        top.Line(from, to, (0.8f + 3.2f * a) / CellPx, Color.White.WithAlpha(a));
    }
}
