/*
 * Paints eight of the portrait frames. Draw chooses one of these methods by the frame's id and
 * hands it a FramePainter, which holds the portrait's position, its radius and the time. Each
 * method paints its ring first and its ornaments afterwards, so that they lie on top. Methods of
 * FramePainter take lengths in units of 1/44 of the radius, while calls on frame.Painter need
 * pixels and so multiply by LengthUnit. Fire, ice and hell also depend on the time, and Animated
 * lists these three by name.
 */
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// Portrait frames that look like regions of the world, such as the hive, and a golden one.
public static partial class ProfileFrames
{
    /// <summary>
    /// The first colour of a gradient is at the top of the ring. Gems needs at least four entries,
    /// because PaintCrystal takes one for each side; PaintCrystalCrown uses the first three.
    /// </summary>
    private static readonly Color[] FireGradient = ParseColors("#ffd36a", "#ff8a2a", "#c4471c"), IceGradient = ParseColors("#eaffff", "#a9dcf0", "#5a90b4"),
        HellGradient = ParseColors("#8a4048", "#4f2a34", "#24141c"), MossGradient = ParseColors("#a6cc72", "#6f9a4c", "#3f5f2c"),
        DesertGradient = ParseColors("#f2dcaa", "#d9b77a", "#a8814c"), HiveGradient = ParseColors("#ffd77a", "#e8a83e", "#a8661c"),
        CrystalGradient = ParseColors("#eedcff", "#c08cff", "#6a3fa0"), GoldGradient = ParseColors("#fff2b0", "#ffcf3a", "#b8820f"),
        Gems = ParseColors("#7cc8ff", "#c08cff", "#ffd25a", "#c08cff");

    private static void PaintFire(FramePainter frame)
    {
        frame.Ring(width: 7, FireGradient);
        frame.Ring(width: 2, "#7a2e14");
        // Flames at the top.
        for (var i = 0; i < 6; i++)
        {
            var glow = WaveFrom0To1(frame.Time.GetAngle(radiansPerSecond: 6) + i);
            // An angle of -π/2 is straight up, since y grows downwards. Subtracting 2.5 centres
            // the six flames there, from -0.8 to 0.8 radians.
            var position = frame.GetPointOutsidePortrait(-MathF.PI / 2 + 0.32f * (i - 2.5f), distance: 8 + 4 * glow);
            frame.Dot(position, radius: 2.6f, Rgba(255, 150 + 60 * glow, 60, 0.6f + 0.4f * glow));
        }
    }

    private static void PaintIce(FramePainter frame)
    {
        frame.Ring(width: 7, IceGradient);
        // Four sparkles with four tips each. They grow and shrink, then stay small for the second half of the cycle.
        for (var i = 0; i < 4; i++)
        {
            var (x, y) = frame.GetPointOutsidePortrait(i * MathF.PI / 2 - MathF.PI / 4, distance: 4);
            // Runs from 0 to 2, and only the part below 1 makes the sparkle grow. At 0.5 the sine
            // is 1 and a tip is 8 units long; at 1 it is back to 0, so the change to the resting 2
            // units has no jump.
            var growthProgress = 2 * frame.Time.GetCycleProgress(cyclesPerSecond: 0.45f, offset: 0.3f * i);
            var tip = (2 + 6 * (growthProgress < 1 ? MathF.Sin(MathF.PI * growthProgress) : 0)) * frame.LengthUnit;
            var notch = tip / 4;
            ReadOnlySpan<Vector2> sparkle =
            [
                new(x, y - tip), new(x + notch, y - notch), new(x + tip, y), new(x + notch, y + notch),
                new(x, y + tip), new(x - notch, y + notch), new(x - tip, y), new(x - notch, y - notch),
            ];
            frame.Painter.Fill(sparkle, Color.White);
        }
    }

    private static void PaintHell(FramePainter frame)
    {
        frame.Ring(width: 7, HellGradient);
        // Five glowing cracks. Each is a zigzag between the inner and the outer edge of the ring.
        var glow = WaveFrom0To1(frame.Time.GetAngle(radiansPerSecond: 2.4f));
        // Allocated once outside the loop, because stack memory is only released when the method
        // returns. Each crack overwrites all four points.
        Span<Vector2> crack = stackalloc Vector2[4];
        for (var i = 0; i < 5; i++)
        {
            for (var k = 0; k < 4; k++) crack[k] = frame.GetPointOutsidePortrait(Tau * i / 5 + 0.3f + 0.12f * k, distance: k % 2 == 0 ? 1.5f : 5.5f);
            frame.Painter.Stroke(crack, 2 * frame.LengthUnit, Rgba(255, 120 + 80 * glow, 50, 0.7f + 0.3f * glow));
        }
    }

    private static void PaintMoss(FramePainter frame)
    {
        frame.Ring(width: 7, MossGradient);
        // Three leaves grow on the ring.
        Leaf(angle: -2.3f, tilt: -0.6f);
        Leaf(angle: -0.85f, tilt: 0.6f);
        Leaf(angle: 2.6f, tilt: 2.2f);

        // The tilt isn't relative to the angle, so a leaf that is moved along the ring keeps its
        // direction until its tilt is changed, too.
        void Leaf(float angle, float tilt) => frame.Ellipse(frame.GetPointOutsidePortrait(angle, distance: 5),
            halfLength: 9, halfWidth: 4.5f, tilt, fill: "#86b85a", edge: "#3f5f2c", lineWidth: 1.5f);
    }

    private static void PaintDesert(FramePainter frame)
    {
        frame.Ring(width: 7, DesertGradient);
        Span<Vector2> dune = stackalloc Vector2[64];
        // The distance swings between 1.9 and 5.1 units. The number of waves, 10, has to be whole,
        // so that the closed line meets its start without a step.
        for (var k = 0; k < 64; k++) dune[k] = frame.GetPointOutsidePortrait(Tau * k / 64, distance: 3.5f + 1.6f * MathF.Sin(10 * Tau * k / 64));
        frame.Painter.Stroke(dune, 1.6f * frame.LengthUnit, Hex("#fff1c8"), isClosed: true);
    }

    private static void PaintHive(FramePainter frame)
    {
        frame.Ring(width: 7, HiveGradient);
        // Eight hexagonal cells of a honeycomb.
        Span<Vector2> cell = stackalloc Vector2[6];
        for (var k = 0; k < 8; k++)
        {
            var centre = frame.GetPointOutsidePortrait(Tau * k / 8, distance: 3.5f);
            // Equal radii turn the star into a regular polygon with as many corners as the span
            // has elements. Starting at 30 degrees puts one corner at the top and one at the
            // bottom.
            frame.WriteStarPoints(cell, centre, evenRadius: 4.2f, oddRadius: 4.2f, startAngle: MathF.PI / 6);
            frame.Painter.Fill(cell, Hex("#ffe8a0"));
            frame.Painter.Stroke(cell, 1.2f * frame.LengthUnit, Hex("#a8661c"), isClosed: true);
        }
    }

    private static void PaintCrystal(FramePainter frame)
    {
        frame.Ring(width: 7, CrystalGradient);
        // A gem at each of the four sides.
        for (var k = 0; k < 4; k++)
        {
            var (x, y) = frame.GetPointOutsidePortrait(k * MathF.PI / 2 - MathF.PI / 2, distance: 3.5f);
            var (halfHeight, halfWidth) = (7 * frame.LengthUnit, 4.55f * frame.LengthUnit);
            ReadOnlySpan<Vector2> gem = [new(x, y - halfHeight), new(x + halfWidth, y), new(x, y + halfHeight), new(x - halfWidth, y)];
            frame.Painter.Fill(gem, Gems[k]);
            frame.Painter.Stroke(gem, 1.4f * frame.LengthUnit, Hex("#4a2a70"), isClosed: true);
        }
    }

    private static void PaintGold(FramePainter frame)
    {
        // A golden ring with a crown on top. y grows downwards.
        frame.Ring(width: 8, GoldGradient);
        frame.Ring(width: 1.6f, "#7a5208");
        // Here y is 6 units above the portrait's edge, so the crown's base at y + 6 * u is level
        // with the top of the portrait, and its middle tip is 14 units above that.
        var (x, y, u) = (frame.X, frame.Y - frame.Radius - 6 * frame.LengthUnit, frame.LengthUnit);
        ReadOnlySpan<Vector2> crown =
        [
            new(x - 14 * u, y + 6 * u), new(x - 14 * u, y - 4 * u), new(x - 7 * u, y + u), new(x, y - 8 * u),
            new(x + 7 * u, y + u), new(x + 14 * u, y - 4 * u), new(x + 14 * u, y + 6 * u),
        ];
        frame.Painter.Fill(crown, Hex("#ffd54a"), centre: new Vector2(x, y + 4 * u));
        frame.Painter.Stroke(crown, 1.6f * u, Hex("#7a5208"), isClosed: true);
        frame.Dot(new Vector2(x, y + u), radius: 2.2f, Hex("#ff6a8a"));
    }

    /// <summary>Allows var (x, y) = vector.</summary>
    private static void Deconstruct(this Vector2 v, out float x, out float y) => (x, y) = (v.X, v.Y);
}
