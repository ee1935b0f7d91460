using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Hero;

// Everything is drawn anew in each frame.
public sealed partial class SlashFx
{
    private const float SpinRadiusX = 110, SpinRadiusY = 32;
    private const int SpinPieceCount = 12;
    private const float SpinPieceAngle = 0.17f;

    /// <summary>Samples further apart than the longest frame belong to two blows.</summary>
    private const float NewTrailGap = 0.05f;

    /// <summary>A fast blade turns far within a frame: so many steps draw a curve between two samples.</summary>
    private const int CurveSteps = 4;

    private readonly List<MeshBatch.Point> innerEdge = [], outerEdge = [];
    private readonly List<BladeSample> curve = [];
    private MeshBatch swingMesh = null!, groundMesh = null!, hitMesh = null!;

    private void DrawSwing()
    {
        swingMesh.Begin();
        if (spin is { } arc)
        {
            for (var j = 0; j < SpinPieceCount; j++)
            {
                DrawSpinPiece(arc, j, 23, 23, arc.Color, 0.22f);
                DrawSpinPiece(arc, j, 0, 23, arc.Color, 0.6f);
            }
            for (var j = 0; j < SpinPieceCount; j++) DrawSpinPiece(arc, j, 0, 6.5f, Color.White, 0.3f);
        }
        for (var from = 0; from < trail.Count;)
        {
            var end = from + 1;
            while (end < trail.Count && trail[end].Time - trail[end - 1].Time < NewTrailGap) end++;
            SmoothTrail(from, end);
            DrawTrail();
            from = end;
        }
    }

    /// <summary>One of the pieces that trail behind the blade, ever thinner and fainter.</summary>
    private void DrawSpinPiece(in SpinArc arc, int index, float width, float taper, Color col, float alpha)
    {
        var to = arc.Angle - SpinPieceAngle * index;
        if (to <= 0) return;
        var from = MathF.Max(arc.Angle - SpinPieceAngle * (index + 1), 0);
        var strength = (1 - index / (float)SpinPieceCount) * arc.Opacity;
        swingMesh.Arc(arc.Center, arc.Side * SpinRadiusX / CellPx, SpinRadiusY / CellPx, from, to, (width + taper * (1 - index / 14f)) / CellPx,
            col.WithAlpha(alpha * strength), 0);
    }

    /// <summary>Takes the samples of one blow with steps between them.</summary>
    private void SmoothTrail(int from, int end)
    {
        curve.Clear();
        curve.Add(trail[from]);
        for (var i = from + 1; i < end; i++)
        {
            var (a, b, c, d) = (trail[Math.Max(i - 2, from)], trail[i - 1], trail[i], trail[Math.Min(i + 1, end - 1)]);
            for (var step = 1; step < CurveSteps; step++)
            {
                var u = (float)step / CurveSteps;
                curve.Add(new(InterpolateCurve(a.Inner, b.Inner, c.Inner, d.Inner, u), InterpolateCurve(a.Outer, b.Outer, c.Outer, d.Outer, u), b.Time + (c.Time - b.Time) * u, c.Color));
            }
            curve.Add(c);
        }
    }

    /// <summary>A point from b (0) to c (1) on a curve that also goes through a and d.</summary>
    private static Vector2 InterpolateCurve(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float u) =>
        b + ((c - a) + ((2 * a - 5 * b + 4 * c - d) + (3 * (b - c) + d - a) * u) * u) * (u / 2);

    private void DrawTrail()
    {
        innerEdge.Clear();
        outerEdge.Clear();
        foreach (var seg in curve)
        {
            var k = GetStrength(seg);
            var (width, col) = (23 * k / CellPx, seg.Color.WithAlpha(0.2f * k));
            innerEdge.Add(new(GetPointOnBlade(seg, 0.25f + 0.75f * k), width, col));
            outerEdge.Add(new(seg.Outer, width, col));
        }
        swingMesh.Strip(innerEdge);
        swingMesh.Strip(outerEdge);
        for (var i = 1; i < curve.Count; i++)
        {
            var (older, newer) = (curve[i - 1], curve[i]);
            var (p, e) = (GetStrength(older), GetStrength(newer));
            if (e <= 0) continue;
            swingMesh.Quad(GetPointOnBlade(older, 0.25f + 0.75f * p), older.Outer, newer.Outer, GetPointOnBlade(newer, 0.25f + 0.75f * e),
                newer.Color.WithAlpha(0.45f * e));
            swingMesh.Quad(GetPointOnBlade(older, 0.35f * p), older.Outer, newer.Outer, GetPointOnBlade(newer, 0.35f * e), Color.White.WithAlpha(0.3f * e));
        }
    }

    /// <summary>How much is left of a sample, from 1 down to 0.</summary>
    private float GetStrength(in BladeSample seg) => MathF.Max(1 - (time - seg.Time) / TrailSeconds, 0);

    /// <summary>A point of the blade, from its outer end (0) inwards.</summary>
    private static Vector2 GetPointOnBlade(in BladeSample seg, float share) => Vector2.Lerp(seg.Outer, seg.Inner, share);

    private void DrawGround()
    {
        groundMesh.Begin();
        foreach (var wave in waves)
        {
            var k = 1 - wave.Age / WaveSeconds;
            var rx = (32 + 227 * (1 - k * k)) / CellPx;
            DrawRing(wave.Position, rx, 3.2f + 19.5f * k, wave.Color.WithAlpha(0.7f * k));
            DrawRing(wave.Position, 0.72f * rx, 1.6f + 4.9f * k, Color.White.WithAlpha(0.9f * k));
        }
    }

    private void DrawRing(Vector2 p, float rx, float widthPx, Color col) =>
        groundMesh.Arc(p, rx, rx / 2, 0, MathF.Tau, widthPx / CellPx, col, 48);

    private void DrawHitFlashes()
    {
        hitMesh.Begin();
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            var t = hit.Age / hit.Duration;
            if (hit.Sprite is { } flash)
            {
                flash.Object.Scale = new Vector2(2 * hit.RadiusPx * (0.5f + 0.7f * t) / CellPx);
                flash.Color = Color.White.WithAlpha(1 - t);
                continue;
            }
            for (var ray = 0; ray < hit.RayCount; ray++) DrawRay(hit, hit.RayAngles[ray], t);
        }
    }

    private void DrawRay(in Hit hit, float angle, float t)
    {
        var a = 1 - t;
        var (sin, cos) = MathF.SinCos(angle);
        var along = new Vector2(cos, 0.7f * sin) * hit.RadiusPx / CellPx;
        var (from, to) = (hit.Position + along * (0.2f + 0.6f * t), hit.Position + along * (0.45f + 0.55f * t));
        hitMesh.Line(from, to, (1.6f + 9.7f * a) / CellPx, hit.Color.WithAlpha(a));
        hitMesh.Line(from, to, (0.8f + 3.2f * a) / CellPx, Color.White.WithAlpha(a));
    }
}
