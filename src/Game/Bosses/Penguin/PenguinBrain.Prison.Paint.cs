using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses.Penguin;

// Paints the ring of the prison, the storm around it, and the ice that fills it.
public sealed partial class PenguinBrain
{
    private static readonly Color StormColor = BossPaint.Rgba(150, 185, 215, 0.2f), StormStreakColor = new(0.96f, 0.99f, 1),
        RingGlowColor = BossPaint.Rgba(180, 255, 170, 0.35f), SafeAreaColor = SafeColor.WithAlpha(0.26f), SafeEdgeColor = C("#b8f0a0ee"),
        IceRimColor = BossPaint.Rgba(170, 215, 245, 0.75f), IceMiddleColor = BossPaint.Rgba(225, 245, 255, 0.85f), SafeTextColor = C("#e6ffe0"),
        EscapeTextColor = new(1, 0.93f, 0.78f);

    private void PaintPrisonRing(BossPaint.Layer layer)
    {
        // Until the crystals have closed the ring, only the ring is safe. Then it becomes the danger: it gets redder and redder until ice fills it.
        var (x, y) = (RingCenter.X, RingCenter.Y);
        if (Boss.State == "prisonSafe")
        {
            ClipToFloor(layer);
            // At first, the ground outside of the ring is only marked red. Then the storm begins there.
            if (secondsSinceStormBegan < StormHarmlessSeconds)
                StormArea.Fill(layer, RedColor.WithAlpha(MathF.Min(secondsSinceStormBegan / 0.4f, 1) * (0.44f + 0.08f * Time.GetWave(radiansPerSecond: 18))));
            else PaintStorm(layer);
            EndClip(layer);
            layer.StrokeZone(x, y, RingRadiusPx, 22, RingGlowColor);
        }
        var (isEscaping, isFreezing) = (Boss.State == "prisonEscape", Boss.State == "prisonBlast");
        var ringColor = SafeAreaColor;
        if (isFreezing) ringColor = RedColor.WithAlpha(0.3f);
        else if (isEscaping) ringColor = RedColor.WithAlpha(0.28f - 0.18f * StateSecondsLeft / PrisonEscapeSeconds);
        RingArea.Fill(layer, ringColor);
        RingArea.DashOutline(layer, 5.5f, isEscaping || isFreezing ? StrongDangerEdgeColor : SafeEdgeColor);
        if (isFreezing) PaintIceInRing(layer);
    }

    private void PaintPrisonInstructions(BossPaint.Layer layer)
    {
        // The texts are above the ring, because the on-screen stick covers the area below it. At this distance, they don't cover the crystals.
        const float DistanceFromRingPx = 140;
        var (x, y) = (RingCenter.X, RingCenter.Y + GroundYScale * RingRadiusPx + DistanceFromRingPx);
        if (Boss.State == "prisonSafe") DrawTextInView(layer, Loc.Get("bossfx_penguin_safe"), x, y, size: 44, SafeTextColor);
        if (Boss.State != "prisonEscape") return;
        var color = EscapeTextColor.WithAlpha(0.75f + 0.25f * Time.GetWave(radiansPerSecond: 10));
        DrawTextInView(layer, GetPrisonEscapeText((int)MathF.Ceiling(StateSecondsLeft)), x, y, size: 44, color);
    }

    private void PaintStorm(BossPaint.Layer layer)
    {
        // The red is stronger than in other warnings, because a pale red would look grey on blue ice.
        StormArea.Fill(layer, RedColor.WithAlpha(0.55f));
        StormArea.Fill(layer, StormColor);
        PaintStormStreaks(layer);
        PaintStormFlakes(layer);
    }

    private void PaintStormStreaks(BossPaint.Layer layer)
    {
        const int StreakCount = 14;
        const float LengthPx = 260;
        Span<Vector2> streak = stackalloc Vector2[9];
        for (var i = 0; i < StreakCount; i++)
        {
            // Each streak crosses the floor from left to right, again and again. The factors of i spread the streaks evenly over the floor.
            var x = Lerp(FloorArea.Left - 300, FloorArea.Right + 100, Time.GetCycleProgress(cyclesPerSecond: 0.55f, offset: 0.29f * i));
            var y = Lerp(FloorArea.Bottom - 80, FloorArea.Top + 80, GetFraction(0.611f * i));
            var bowHeight = 40 - 30 * Time.GetWave(radiansPerSecond: 2, i);
            for (var j = 0; j < streak.Length; j++)
            {
                var share = j / 8f;
                streak[j] = new Vector2(x + LengthPx * share, y + MathF.Sin(MathF.PI * share) * bowHeight - 10 * share);
            }
            // No streak may cross the ring, because the storm doesn't blow there.
            layer.Polyline(GetFirstPartOutsideRing(streak), 10 + 6 * (i % 3), StormStreakColor.WithAlpha(0.22f + 0.2f * Time.GetWave(radiansPerSecond: 3, i)));
        }
    }

    /// <summary>Returns the points of a line up to the ring. If there are fewer than two, returns the points after the ring instead.</summary>
    private static ReadOnlySpan<Vector2> GetFirstPartOutsideRing(ReadOnlySpan<Vector2> line)
    {
        const float MinDistanceFromRing = 20;
        var partStart = 0;
        for (var i = 0; i < line.Length; i++)
        {
            var isInRing = GroundGeometry.GetDistance(line[i], RingCenter) < RingRadiusPx + MinDistanceFromRing;
            if (!isInRing) continue;
            var pointsBeforeRing = i - partStart;
            if (pointsBeforeRing >= 2) return line[partStart..i];
            // Fewer than two points before the ring are too few for a line. So begin again after this point.
            partStart = i + 1;
        }
        return line[partStart..];
    }

    private void PaintStormFlakes(BossPaint.Layer layer)
    {
        for (var i = 0; i < 70; i++)
        {
            // The flakes fly to the right at five different speeds. The factors 0.137 and 0.379 spread them evenly over the floor.
            var x = Lerp(FloorArea.Left - 100, FloorArea.Right + 100, Time.GetCycleProgress(cyclesPerSecond: 0.9f + 0.15f * (i % 5), offset: 0.137f * i));
            var y = Lerp(FloorArea.Bottom, FloorArea.Top, GetFraction(0.379f * i));
            var radius = 2.5f + i % 4;
            // There is no storm in the ring.
            if (GroundGeometry.GetDistance(new Vector2(x, y), RingCenter) >= RingRadiusPx) layer.Oval(x, y, radius, radius, Color.White.WithAlpha(0.85f));
        }
    }

    private void PaintIceInRing(BossPaint.Layer layer)
    {
        var (x, y) = (RingCenter.X, RingCenter.Y);
        // The ice is a ring of pieces. It grows from the crystals inwards, until its hole in the middle is closed.
        const int PieceCount = 40;
        const float IceGrowthSeconds = 0.45f;
        var innerRadius = RingRadiusPx * (1 - MathF.Min((FreezeSeconds - StateSecondsLeft) / IceGrowthSeconds, 1));
        for (var i = 0; i < PieceCount; i++)
        {
            float start = MathF.Tau * i / PieceCount, end = MathF.Tau * (i + 1) / PieceCount;
            FillGradientQuad(layer, GetPointAt(x, y, start, RingRadiusPx), GetPointAt(x, y, end, RingRadiusPx),
                GetPointAt(x, y, end, innerRadius), GetPointAt(x, y, start, innerRadius), IceRimColor, IceRimColor, IceMiddleColor, IceMiddleColor);
        }
        // The cracks run inwards from the ring, with a small bend at half of their length. They don't meet in the middle.
        var crackEnd = MathF.Max(innerRadius, 33);
        for (var i = 0; i < 16; i++)
        {
            var angle = 0.2f + MathF.Tau * i / 16;
            var middle = GetPointAt(x, y, angle + 0.12f, (crackEnd + RingRadiusPx) / 2);
            layer.Polyline([GetPointAt(x, y, angle, RingRadiusPx), middle, GetPointAt(x, y, angle - 0.05f, crackEnd)], 3, Color.White.WithAlpha(0.75f));
        }
    }
}
