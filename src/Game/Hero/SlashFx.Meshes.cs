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

    private readonly List<MeshBatch.Point> outer = [], edge = [];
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
            DrawTrail(from, end);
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
        swing.Arc(arc.Center, arc.Dir * SpinRx / T, SpinRy / T, from, to, (width + taper * (1 - j / 14f)) / T,
            col.WithAlpha(alpha * strength), 0);
    }

    private void DrawTrail(int from, int end)
    {
        outer.Clear();
        edge.Clear();
        for (var i = from; i < end; i++)
        {
            var seg = trail[i];
            var k = Left(seg);
            var (width, col) = (23 * k / T, seg.Col.WithAlpha(0.2f * k));
            outer.Add(new(Inner(seg, 0.25f + 0.75f * k), width, col));
            edge.Add(new(seg.B, width, col));
        }
        swing.Strip(outer);
        swing.Strip(edge);
        for (var i = from + 1; i < end; i++)
        {
            var (older, newer) = (trail[i - 1], trail[i]);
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
            var rx = (32 + 227 * (1 - k * k)) / T;
            DrawRing(wave.P, rx, 3.2f + 19.5f * k, wave.Col.WithAlpha(0.7f * k));
            DrawRing(wave.P, 0.72f * rx, 1.6f + 4.9f * k, Color.White.WithAlpha(0.9f * k));
        }
    }

    private void DrawRing(Vector2 p, float rx, float widthPx, Color col) =>
        ground.Arc(p, rx, rx / 2, 0, MathF.Tau, widthPx / T, col, 48);

    private void DrawHits()
    {
        top.Begin();
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            var t = hit.T / hit.Life;
            if (hit.Sprite is { } flash)
            {
                flash.Object.Scale = new Vector2(2 * hit.R * (0.5f + 0.7f * t) / T);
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
        var along = new Vector2(cos, 0.7f * sin) * hit.R / T;
        var (from, to) = (hit.P + along * (0.2f + 0.6f * t), hit.P + along * (0.45f + 0.55f * t));
        top.Line(from, to, (1.6f + 9.7f * a) / T, hit.Col.WithAlpha(a));
        top.Line(from, to, (0.8f + 3.2f * a) / T, Color.White.WithAlpha(a));
    }
}
