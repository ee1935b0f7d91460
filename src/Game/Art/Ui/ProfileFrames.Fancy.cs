using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// The ten portrait frames with large animations.
public static partial class ProfileFrames
{
    private static readonly Color[] RainbowGradient = ParseColors("#ff5a6a", "#ffb347", "#ffe66a", "#7ee08a", "#5ac8ff", "#9a7cff", "#ff5a6a"),
        BlazeGradient = [Hex("#ffde6a"), Hex("#ff8a2a"), Rgba(220, 60, 20, 0)],
        Curtains = [Rgba(120, 255, 190, 0.75f), Rgba(140, 200, 255, 0.6f), Rgba(200, 140, 255, 0.5f)];

    /// <summary>The outline of one flame. The list is reused for all flames, so that no memory is allocated.</summary>
    private static readonly List<Vector2> FlameOutline = new(9);

    private static void PaintRainbow(FramePainter frame)
    {
        // A rainbow that rotates. The lambda returns the colour of the ring at an angle.
        frame.Painter.Ring(frame.X, frame.Y, frame.Radius, 9 * frame.LengthUnit, argument: frame.Time.GetAngle(radiansPerSecond: 1.2f),
            static (rotation, angle, _) => UiPainter.Grad(RainbowGradient, WrapAngle(angle - rotation) / Tau));
        frame.Ring(width: 2, "#ffffffaa");
        for (var i = 0; i < 3; i++)
        {
            var position = frame.GetPointOutsidePortrait(frame.Time.GetAngle(radiansPerSecond: 1.6f) + Tau * i / 3, distance: 5);
            frame.Star(position, 5 + 2 * frame.Time.GetWave(radiansPerSecond: 6, offset: i), Color.White);
        }
    }

    private static void PaintStarry(FramePainter frame)
    {
        frame.Ring(width: 10, "#1f2a5c");
        frame.Ring(width: 2, "#8fa6ff");
        for (var i = 0; i < 14; i++)
        {
            var glow = WaveFrom0To1(frame.Time.GetAngle(radiansPerSecond: 3) + 1.7f * i);
            var color = Rgba(255, MathF.Truncate(230 + 25 * glow), 170, 0.4f + 0.6f * glow);
            frame.Star(frame.GetPointOutsidePortrait(Tau * i / 14 + 0.2f, distance: 5), 1.5f + 2.5f * glow, color);
        }
        // A shooting star crosses the upper edge during the first part of each cycle.
        const float ShootingShare = 0.35f;
        var progress = frame.Time.GetCycleProgress(cyclesPerSecond: 0.45f);
        if (progress >= ShootingShare) return;
        var head = frame.GetPointOutsidePortrait(angle: 1.6f * progress / ShootingShare - 2.4f, distance: 14);
        var light = Color.White.Fade(1 - progress / ShootingShare);
        frame.Painter.Line(head, head + new Vector2(-22, 10) * frame.LengthUnit, 3 * frame.LengthUnit, light, Color.White.Fade(0));
        frame.Dot(head, radius: 1.5f, light);
    }

    private static void PaintBlaze(FramePainter frame)
    {
        // Flames burn around the portrait. y grows downwards.
        for (var i = 0; i < 22; i++)
        {
            var angle = Tau * i / 22;
            var (sin, cos) = MathF.SinCos(angle);
            var foot = frame.GetPointOutsidePortrait(angle, distance: 3);
            var halfFoot = 5 * frame.LengthUnit * new Vector2(sin, -cos);
            // The tips of all flames are moved upwards, and the flames in the upper half are longer.
            var length = (8 + 10 * WaveFrom0To1(frame.Time.GetAngle(radiansPerSecond: 7) + 1.9f * i)) * (sin < 0 ? 1.3f : 0.7f);
            var tip = frame.GetPointOutsidePortrait(angle, distance: 3 + length) - new Vector2(0, length * frame.LengthUnit / 2);
            // The foot is the flame's edge beside the portrait. The outline goes from one end of the foot towards the tip, then to the other end.
            FlameOutline.Clear();
            FlameOutline.Add(foot + halfFoot);
            UiPainter.Quad(FlameOutline, start: foot + halfFoot, control: tip, end: foot - halfFoot);
            frame.Painter.Fill(CollectionsMarshal.AsSpan(FlameOutline), argument: (Foot: foot, Along: tip - foot), GetFlameColor, centre: foot);
        }
        frame.Ring(width: 6, "#c4471c");
        frame.Ring(width: 2, "#ffd36a");

        static Color GetFlameColor((Vector2 Foot, Vector2 Along) flame, Vector2 point) =>
            UiPainter.Grad(BlazeGradient, Vector2.Dot(point - flame.Foot, flame.Along) / MathF.Max(flame.Along.LengthSquared(), 0.001f));
    }

    private static void PaintAurora(FramePainter frame)
    {
        // Three wavy curtains of light around the portrait.
        Span<Vector2> curtain = stackalloc Vector2[72];
        for (var i = 0; i < 3; i++)
        {
            for (var k = 0; k < 72; k++)
            {
                // Each curtain hangs farther outside than the one before it, and waves in and out.
                var angle = Tau * k / 72;
                var wave = frame.Time.GetWave(radiansPerSecond: 0.4f * i + 1.2f, offset: 3 * angle + i);
                curtain[k] = frame.GetPointOutsidePortrait(angle, distance: 4 * i + 6 + 4 * wave);
            }
            frame.Painter.Stroke(curtain, (5 - i) * frame.LengthUnit, Curtains[i], isClosed: true, hasRoundJoints: false);
        }
        frame.Ring(width: 3, "#2c4a5a");
    }

    private static void PaintSakura(FramePainter frame)
    {
        frame.Ring(width: 8, "#ffb6cf");
        frame.Ring(width: 2, "#d9668f");
        // Petals that rotate while they circle the portrait.
        for (var i = 0; i < 9; i++)
        {
            var angle = frame.Time.GetAngle(radiansPerSecond: 0.5f) + Tau * i / 9;
            var (x, y) = frame.GetPointOutsidePortrait(angle, distance: 6 + 4 * frame.Time.GetWave(radiansPerSecond: 2, offset: i));
            var color = Hex(i % 2 == 1 ? "#ffd3e2" : "#ff9cc0");
            frame.Painter.Ellipse(x, y, 5.5f * frame.LengthUnit, 3.2f * frame.LengthUnit, frame.Time.GetAngle(radiansPerSecond: 2) + angle + i, color);
        }
    }

    private static void PaintThunder(FramePainter frame)
    {
        frame.Ring(width: 7, "#2a5fc8");
        // Three lightning bolts jump to other positions 12 times a second. The seed changes with each jump. It decides where a bolt is, what
        // it looks like, and whether it is left out this time, as two of five are.
        var jump = frame.Time.CountCycles(cyclesPerSecond: 12);
        Span<Vector2> bolt = stackalloc Vector2[6];
        for (var i = 0; i < 3; i++)
        {
            var seed = jump + 7 * i;
            var isSkipped = 13L * seed % 5 > 2;
            if (isSkipped) continue;
            var startAngle = 2.39f * seed % Tau;
            for (var k = 0; k < 6; k++)
            {
                // The points are near to the portrait and far from it in turn, which makes a zigzag.
                var distance = (k % 2 == 0 ? 5 : 12) + 2 * ((seed + k) % 3);
                bolt[k] = frame.GetPointOutsidePortrait(startAngle + 0.09f * k, distance);
            }
            frame.Painter.Stroke(bolt, 2.6f * frame.LengthUnit, Hex("#d8f2ff"));
        }
        frame.Ring(width: 2, Rgba(200, 240, 255, 0.6f + 0.4f * frame.Time.GetWave(radiansPerSecond: 20)));
    }

    private static void PaintCrystalCrown(FramePainter frame)
    {
        frame.Ring(width: 7, "#6a3fa0");
        frame.Ring(width: 2, "#eedcff");
        var painter = frame.Painter;
        for (var i = 0; i < 7; i++)
        {
            var angle = frame.Time.GetAngle(radiansPerSecond: 0.4f) + Tau * i / 7;
            var (x, y) = frame.GetPointOutsidePortrait(angle, distance: 6);
            var size = (7 + 2 * frame.Time.GetWave(radiansPerSecond: 3, offset: i)) * frame.LengthUnit;
            painter.Save();
            painter.Translate(x, y);
            painter.Rotate(angle + MathF.PI / 2);
            ReadOnlySpan<Vector2> shard = [new(0, -1.3f * size), new(0.55f * size, 0), new(0, 0.7f * size), new(-0.55f * size, 0)];
            painter.Fill(shard, Gems[i % 3]);
            painter.Stroke(shard, 1.4f * frame.LengthUnit, Hex("#3a2060"), isClosed: true);
            // The lit side of the shard.
            painter.Fill([new(0, -1.3f * size), new(-0.55f * size, 0), new(0, -0.2f * size)], Hex("#ffffff99"));
            painter.Restore();
        }
    }

    private static void PaintLavaSwirl(FramePainter frame)
    {
        frame.Ring(width: 9, "#3a1a20");
        // Streaks of lava that circle the portrait. Both of their ends are round.
        const float StreakLengthRadians = 0.55f;
        for (var i = 0; i < 6; i++)
        {
            var start = frame.Time.GetAngle(radiansPerSecond: 1.4f) + Tau * i / 6;
            var color = Hex(i % 2 == 0 ? "#ffcf5a" : "#ff7a2a");
            frame.Painter.Arc(frame.X, frame.Y, frame.Radius + 4 * frame.LengthUnit, 4 * frame.LengthUnit, start, start + StreakLengthRadians, color);
            frame.Dot(frame.GetPointOutsidePortrait(start, distance: 4), radius: 2, color);
            frame.Dot(frame.GetPointOutsidePortrait(start + StreakLengthRadians, distance: 4), radius: 2, color);
        }
        // Sparks that rise and fade.
        for (var i = 0; i < 5; i++)
        {
            var progress = frame.Time.GetCycleProgress(cyclesPerSecond: 0.8f, offset: i / 5f);
            var rise = new Vector2(0, 10 * progress * frame.LengthUnit);
            var position = frame.GetPointOutsidePortrait(1.3f * i + 1, distance: 6 + 18 * progress) - rise;
            frame.Dot(position, radius: 2.4f, Rgba(255, MathF.Truncate(160 + 80 * (1 - progress)), 60, 1 - progress));
        }
    }

    private static void PaintWings(FramePainter frame)
    {
        // The left wing (side −1) and the right wing (side 1). The negative scale mirrors the left wing.
        for (var side = -1; side <= 1; side += 2)
        {
            frame.Painter.Save();
            frame.Painter.Translate(frame.X + side * (frame.Radius - 2 * frame.LengthUnit), frame.Y - 6 * frame.LengthUnit);
            frame.Painter.Scale(0.55f * side, 0.55f);
            frame.Painter.Rotate(-0.25f * frame.Time.GetWave(radiansPerSecond: 5));
            for (var i = 0; i < 3; i++)
            {
                var centre = new Vector2(10 + 6 * i, 7 * i - 6) * frame.LengthUnit;
                frame.Ellipse(centre, halfLength: 16 - 3 * i, halfWidth: 5.5f, rotation: 0.35f * i - 0.5f, fill: "#fff4cf", edge: "#b8820f", lineWidth: 2);
            }
            frame.Painter.Restore();
        }
        frame.Ring(width: 8, GoldGradient);
        frame.Star(new Vector2(frame.X, frame.Y - frame.Radius - 9 * frame.LengthUnit), 8 + 2 * frame.Time.GetWave(radiansPerSecond: 4), Hex("#ffe66a"));
    }

    private static void PaintPaws(FramePainter frame)
    {
        frame.Ring(width: 8, "#ffcf9a");
        frame.Ring(width: 2, "#b06a3a");
        // Paw prints that walk around the portrait: a pad with four toes.
        var (painter, unit, fur) = (frame.Painter, frame.LengthUnit, Hex("#b06a3a"));
        for (var i = 0; i < 8; i++)
        {
            var angle = frame.Time.GetAngle(radiansPerSecond: 0.7f) + Tau * i / 8;
            var (x, y) = frame.GetPointOutsidePortrait(angle, distance: 5);
            painter.Save();
            painter.Translate(x, y - 2 * unit * MathF.Max(0, frame.Time.GetWave(radiansPerSecond: 6, offset: 1.3f * i)));
            painter.Rotate(angle + MathF.PI / 2);
            painter.Ellipse(0, 1.5f * unit, 3.4f * unit, 2.8f * unit, rotation: 0, fur);
            frame.Dot(new Vector2(-3, -2.5f) * unit, radius: 1.2f, fur);
            frame.Dot(new Vector2(-1.1f, -4) * unit, radius: 1.2f, fur);
            frame.Dot(new Vector2(1.1f, -4) * unit, radius: 1.2f, fur);
            frame.Dot(new Vector2(3, -2.5f) * unit, radius: 1.2f, fur);
            painter.Restore();
        }
    }

    private static float WrapAngle(float angle) => angle - Tau * MathF.Floor(angle / Tau);
}
