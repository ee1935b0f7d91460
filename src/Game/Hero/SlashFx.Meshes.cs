using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Hero;

// Builds the meshes of all effects, again in each frame. Lengths are in design pixels: a cell is PxPerCell of them wide.
public sealed partial class SlashFx
{
    private const float SpinHalfWidthPx = 110, SpinHalfHeightPx = 32;
    private const int ArcPieceCount = 12;
    private const float RadiansPerArcPiece = 0.17f;

    /// <summary>A longer gap between two samples means that a new attack has begun, because Clock.MaxDeltaSeconds keeps each frame shorter.</summary>
    private const float MaxSecondsBetweenSamples = 0.05f;

    /// <summary>A fast blade turns far within a frame. The curve between two samples is drawn in this number of straight steps.</summary>
    private const int CurveStepsPerSample = 4;

    private readonly List<MeshBatch.Point> innerEdge = [], outerEdge = [];
    /// <summary>The samples of one trail, with additional points between them.</summary>
    private readonly List<BladeSample> curve = [];
    private MeshBatch swingMesh = null!, groundMesh = null!, hitMesh = null!;

    private void DrawSwing()
    {
        swingMesh.Begin();
        if (spinArc is { } arc)
        {
            // A wide, faint band, a stronger one on it, and a thin white line on top.
            for (var i = 0; i < ArcPieceCount; i++)
            {
                DrawArcPiece(arc, i, constantWidthPx: 23, taperingWidthPx: 23, arc.Color, 0.22f);
                DrawArcPiece(arc, i, constantWidthPx: 0, taperingWidthPx: 23, arc.Color, 0.6f);
            }
            for (var i = 0; i < ArcPieceCount; i++) DrawArcPiece(arc, i, constantWidthPx: 0, taperingWidthPx: 6.5f, Color.White, 0.3f);
        }
        // The list contains the samples of several attacks. Each attack has a trail of its own.
        var attackStart = 0;
        while (attackStart < trail.Count)
        {
            var attackEnd = FindEndOfAttackTrail(attackStart);
            SmoothTrail(attackStart, attackEnd);
            DrawTrail();
            attackStart = attackEnd;
        }
    }

    /// <summary>Returns the index after the last sample that belongs to the same attack as this one.</summary>
    private int FindEndOfAttackTrail(int from)
    {
        var end = from + 1;
        while (end < trail.Count && trail[end].Time - trail[end - 1].Time < MaxSecondsBetweenSamples) end++;
        return end;
    }

    private void DrawArcPiece(in SpinArc arc, int index, float constantWidthPx, float taperingWidthPx, Color col, float alpha)
    {
        const float PiecesUntilWidthIsZero = ArcPieceCount + 2;
        // The arc behind the blade consists of pieces. Piece 0 is the newest, directly behind the blade. The later ones are older, thinner and fainter.
        var to = arc.Angle - RadiansPerArcPiece * index;
        if (to <= 0) return;
        var from = MathF.Max(arc.Angle - RadiansPerArcPiece * (index + 1), 0);
        var strength = (1 - index / (float)ArcPieceCount) * arc.Opacity;
        var pieceWidth = (constantWidthPx + taperingWidthPx * (1 - index / PiecesUntilWidthIsZero)) / PxPerCell;
        var (radiusX, radiusY) = (arc.HeroFacingSign * SpinHalfWidthPx / PxPerCell, SpinHalfHeightPx / PxPerCell);
        // With a segment count of 0, Arc uses enough segments to look round.
        swingMesh.Arc(arc.Middle, radiusX, radiusY, from, to, pieceWidth, col.WithAlpha(alpha * strength), segmentCount: 0);
    }

    private void SmoothTrail(int from, int end)
    {
        curve.Clear();
        curve.Add(trail[from]);
        for (var i = from + 1; i < end; i++)
        {
            // The curve goes from the previous sample to the current one. The samples before and after these two decide how it bends.
            var (before, previous, current, next) = (trail[Math.Max(i - 2, from)], trail[i - 1], trail[i], trail[Math.Min(i + 1, end - 1)]);
            for (var step = 1; step < CurveStepsPerSample; step++)
            {
                var progress = (float)step / CurveStepsPerSample;
                var inner = InterpolateCurve(before.Inner, previous.Inner, current.Inner, next.Inner, progress);
                var outer = InterpolateCurve(before.Outer, previous.Outer, current.Outer, next.Outer, progress);
                curve.Add(new BladeSample(inner, outer, previous.Time + (current.Time - previous.Time) * progress, current.Color));
            }
            curve.Add(current);
        }
    }

    /// <summary>Returns a point on a smooth curve through a, b, c and d. For u = 0 it is b, for u = 1 it is c.</summary>
    private static Vector2 InterpolateCurve(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float u) =>
        b + ((c - a) + ((2 * a - 5 * b + 4 * c - d) + (3 * (b - c) + d - a) * u) * u) * (u / 2);

    private void DrawTrail()
    {
        const float EdgeWidthPx = 23;
        const float ShineShare = 0.35f;
        // The trail fills the area that the blade has passed. Older parts are fainter and narrower: they reach less far inwards from the blade's tip.
        innerEdge.Clear();
        outerEdge.Clear();
        foreach (var sample in curve)
        {
            var strength = GetRemainingLifeShare(sample);
            var (width, col) = (EdgeWidthPx * strength / PxPerCell, sample.Color.WithAlpha(0.2f * strength));
            innerEdge.Add(new(GetPointOnBlade(sample, GetCoveredBladeShare(strength)), width, col));
            outerEdge.Add(new(sample.Outer, width, col));
        }
        swingMesh.Strip(innerEdge);
        swingMesh.Strip(outerEdge);
        for (var i = 1; i < curve.Count; i++)
        {
            var (older, newer) = (curve[i - 1], curve[i]);
            var (olderStrength, newerStrength) = (GetRemainingLifeShare(older), GetRemainingLifeShare(newer));
            if (newerStrength <= 0) continue;
            // The coloured area between the edges, and a narrower white band that makes the outer edge shine.
            DrawTrailPart(older, GetCoveredBladeShare(olderStrength), newer, GetCoveredBladeShare(newerStrength), newer.Color.WithAlpha(0.45f * newerStrength));
            DrawTrailPart(older, ShineShare * olderStrength, newer, ShineShare * newerStrength, Color.White.WithAlpha(0.3f * newerStrength));
        }
    }

    /// <summary>Fills the area between two samples, from the blade's tip inwards by a share of the blade.</summary>
    private void DrawTrailPart(in BladeSample older, float olderBladeShare, in BladeSample newer, float newerBladeShare, Color color) =>
        swingMesh.Quad(GetPointOnBlade(older, olderBladeShare), older.Outer, newer.Outer, GetPointOnBlade(newer, newerBladeShare), color);

    /// <summary>Returns how visible a sample still is: 1 when it is new, 0 when it disappears.</summary>
    private float GetRemainingLifeShare(in BladeSample sample) => MathF.Max(1 - (time - sample.Time) / TrailSeconds, 0);

    private static float GetCoveredBladeShare(float strength) => 0.25f + 0.75f * strength;

    /// <summary>Returns a point of the blade, from its outer end (0) to its inner end (1).</summary>
    private static Vector2 GetPointOnBlade(in BladeSample sample, float share) => Vector2.Lerp(sample.Outer, sample.Inner, share);

    private void DrawGroundWaves()
    {
        groundMesh.Begin();
        foreach (var wave in waves)
        {
            var strength = 1 - wave.Age / WaveSeconds;
            // The wave spreads quickly at first. It has a coloured ring, and a thin white one inside.
            var radius = (32 + 227 * (1 - strength * strength)) / PxPerCell;
            DrawRing(wave.Position, radius, widthPx: 3.2f + 19.5f * strength, wave.Color.WithAlpha(0.7f * strength));
            DrawRing(wave.Position, 0.72f * radius, widthPx: 1.6f + 4.9f * strength, Color.White.WithAlpha(0.9f * strength));
        }
    }

    private void DrawRing(Vector2 center, float radius, float widthPx, Color col) =>
        groundMesh.Arc(center, radius, radius / 2, startAngle: 0, MathF.Tau, widthPx / PxPerCell, col, segmentCount: 48);

    private void DrawHitFlashes()
    {
        hitMesh.Begin();
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            var progress = hit.Age / hit.DurationSeconds;
            // Each hit is either a flash, which has a sprite, or a ring of sparks.
            if (hit.Sprite is { } flash)
            {
                flash.Object.Scale = new Vector2(2 * hit.RadiusPx * (0.5f + 0.7f * progress) / PxPerCell);
                flash.Color = Color.White.WithAlpha(1 - progress);
                continue;
            }
            for (var spark = 0; spark < hit.SparkCount; spark++) DrawSpark(hit, hit.SparkAngles[spark], progress);
        }
    }

    /// <summary>Draws a spark as a coloured line with a white core. It flies outwards and becomes thinner.</summary>
    private void DrawSpark(in Hit hit, float angle, float progress)
    {
        var alpha = 1 - progress;
        var (sin, cos) = MathF.SinCos(angle);
        // The sparks form a flat circle, because the ground is seen at an angle.
        var toRim = new Vector2(cos, 0.7f * sin) * hit.RadiusPx / PxPerCell;
        var (from, to) = (hit.Position + toRim * (0.2f + 0.6f * progress), hit.Position + toRim * (0.45f + 0.55f * progress));
        hitMesh.Line(from, to, (1.6f + 9.7f * alpha) / PxPerCell, hit.Color.WithAlpha(alpha));
        hitMesh.Line(from, to, (0.8f + 3.2f * alpha) / PxPerCell, Color.White.WithAlpha(alpha));
    }
}
