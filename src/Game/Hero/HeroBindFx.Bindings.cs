using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hero;

// Draws the bindings: vines, ice and wax. Lengths are in design pixels. "age" is the time since the binding began, in seconds.
public sealed partial class HeroBindFx
{
    private static readonly Color VineDarkColor = BossPaint.C("#3f6a2c"), VineBackColor = BossPaint.C("#6a9a40"),
        VineLightColor = BossPaint.C("#8cc45a"), LeafColor = BossPaint.C("#7fb24c");

    /// <summary>Height above the feet and horizontal radius of each ring.</summary>
    private static readonly (float Height, float RadiusX)[] VineRings = [(8, 48), (28, 45), (48, 40)];

    private static readonly Color IceFillColor = BossPaint.Rgba(190, 232, 255, 0.38f), IceEdgeColor = BossPaint.Rgba(235, 250, 255, 0.95f),
        IceInnerColor = BossPaint.Rgba(120, 180, 225, 0.7f);

    private const float IceWidthPx = 120;
    private const float IceHeightPx = 122;
    private const float IceTopAboveFeetPx = 112;
    private const float IceCornerRadiusPx = 14;
    private const float CrackGrowthSeconds = 0.4f;
    private const int SegmentsPerCrack = 3;

    /// <summary>Cracks in the ice. Points are shares of the block's size, from its upper left corner. Speed 2 halves the time to grow.</summary>
    private static readonly (float Speed, Vector2[] Points)[] Cracks =
    [
        (1.2f, [new(0.5f, 0.35f), new(0.38f, 0.5f), new(0.45f, 0.62f), new(0.3f, 0.8f)]),
        (1.4f, [new(0.5f, 0.35f), new(0.66f, 0.28f), new(0.8f, 0.32f), new(0.97f, 0.2f)]),
        (1.6f, [new(0.5f, 0.35f), new(0.6f, 0.55f), new(0.75f, 0.7f), new(0.75f, 0.7f)]),
        (1.8f, [new(0.38f, 0.5f), new(0.18f, 0.42f), new(0.03f, 0.48f), new(0.03f, 0.48f)]),
    ];

    private static readonly Color WaxShadowColor = BossPaint.C("#a8822c"), WaxEdgeColor = BossPaint.C("#c89a30"),
        WaxFillColor = BossPaint.C("#f4dc80"), WaxShineColor = BossPaint.Rgba(255, 250, 220, 0.85f), WaxDripColor = BossPaint.C("#e8c860");

    private static readonly (float X, float Y, float Radius)[] WaxBlobs =
        [(-21, -3, 13), (-5, -6, 14), (13, -5, 14), (26, -2, 10), (-30, 0, 9), (3, 5, 11)];

    private static readonly (float X, float Phase)[] WaxDrips = [(-11, 0), (18, 0.45f), (-27, 0.8f)];

    private void DrawVines(Vector2 at, float age, float shake)
    {
        // The back half of each ring is drawn behind the hero, the front half in front of him.
        var back = painter!.Actor(at.X, at.Y + 4);
        var front = painter.Actor(at.X, at.Y - 4);
        for (var i = 0; i < VineRings.Length; i++)
        {
            // Each ring starts to grow a little later than the ring below it. It grows from the left side in both directions.
            var grownShare = Clamp01((age - 0.06f * i) / 0.12f);
            if (grownShare <= 0) continue;
            var (height, radiusX) = VineRings[i];
            var middle = at + new Vector2(0.7f * shake, height + MathF.Sin(8 * age + i));
            var arcAngle = grownShare * MathF.PI;
            // A wide dark line under a narrow bright one looks like a vine with an outline.
            DrawVineArc(back, middle, radiusX, MathF.PI - arcAngle, MathF.PI, 9, VineDarkColor);
            DrawVineArc(back, middle, radiusX, MathF.PI - arcAngle, MathF.PI, 4.5f, VineBackColor);
            DrawVineArc(front, middle, radiusX, MathF.PI, MathF.PI + arcAngle, 9, VineDarkColor);
            DrawVineArc(front, middle, radiusX, MathF.PI, MathF.PI + arcAngle, 4.5f, VineLightColor);
            // A leaf grows at the right side, where the two halves of a complete ring meet.
            if (grownShare >= 1) front.Oval(middle.X + radiusX + 5, middle.Y + 3 - 1.5f * MathF.Sin(6 * age + i), 6.5f, 3.5f, LeafColor);
        }
    }

    private static void DrawVineArc(BossPaint.Layer layer, Vector2 middle, float radiusX, float fromAngle, float toAngle, float width, Color col)
    {
        const float RadiusY = 10;
        var span = toAngle - fromAngle;
        if (span <= 0.01f) return;
        var steps = Math.Max(4, (int)MathF.Ceiling(24 * span / MathF.PI));
        Span<Vector2> points = stackalloc Vector2[steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(fromAngle + span * i / steps);
            points[i] = middle + new Vector2(cos * radiusX, sin * RadiusY);
        }
        layer.Polyline(points, width, col);
    }

    private void DrawIce(Vector2 at, float age, float secondsLeft, float shake)
    {
        var layer = painter!.Actor(at.X, at.Y - 6);
        layer.Alpha = Clamp01(age / 0.15f);
        float left = at.X - IceWidthPx / 2 + 0.6f * shake, top = at.Y + IceTopAboveFeetPx, bottom = top - IceHeightPx;
        // The block, a reflection in its upper left corner, and an outer and an inner outline.
        layer.RoundRect(moveX: 0, moveY: 0, rotation: 0, left, bottom, IceWidthPx, IceHeightPx, IceCornerRadiusPx, IceFillColor);
        layer.Tri(left + 10, top - 8, left + 96, top - 6, left + 14, top - 67.1f, Color.White.WithAlpha(0.18f));
        layer.StrokeRoundRect(moveX: 0, moveY: 0, rotation: 0, left, bottom, IceWidthPx, IceHeightPx, IceCornerRadiusPx, lineWidth: 2.5f, IceEdgeColor);
        layer.StrokeRoundRect(0, 0, rotation: 0, left + 4, bottom + 4, IceWidthPx - 8, IceHeightPx - 8, IceCornerRadiusPx - 3, 1.6f, IceInnerColor);
        DrawMovingReflection(layer, left, bottom, top, age);
        DrawCrystal(layer, left + 7, bottom + 3, 8);
        DrawCrystal(layer, left + 112, bottom + 2, 10);
        DrawCrystal(layer, left + 117, top - 24, 6.5f);
        DrawCracks(layer, left, top, secondsLeft);
    }

    /// <summary>Draws two bright stripes that cross the ice again and again, with a pause after each crossing.</summary>
    private static void DrawMovingReflection(BossPaint.Layer layer, float left, float bottom, float top, float age)
    {
        layer.ClipRect = new Rect(left + 3, bottom + 3, IceWidthPx - 6, IceHeightPx - 6);
        layer.Clip = true;
        const float CrossingPx = 160, CrossingsPerSecond = 1.3f, CrossingsUntilReturn = 1.6f;
        var offset = CrossingsPerSecond * age % CrossingsUntilReturn * CrossingPx;
        var shine = Color.White.WithAlpha(0.7f);
        layer.Line(left - 32 + offset, bottom, left + 32 + offset, top, 5, shine);
        layer.Line(left - 16 + offset, bottom, left + 48 + offset, top, 1.6f, shine);
        layer.Clip = false;
    }

    private static void DrawCrystal(BossPaint.Layer layer, float x, float y, float size) =>
        layer.Tri(x, y + 1.8f * size, x + 0.6f * size, y, x - 0.6f * size, y, IceEdgeColor);

    /// <summary>Draws cracks that grow from the middle of the block in the last moments before it breaks.</summary>
    private void DrawCracks(BossPaint.Layer layer, float left, float top, float secondsLeft)
    {
        if (secondsLeft >= CrackGrowthSeconds) return;
        // The cracks grow during the last CrackGrowthSeconds of the binding, or during the whole binding (RootMax) if that is shorter.
        var bindingSeconds = MathF.Max(hero!.RootMax, 0.01f);
        var progress = Clamp01(1 - secondsLeft / MathF.Min(bindingSeconds, CrackGrowthSeconds));
        // The points of the cracks are measured downwards from the upper left corner. On the screen, y points up, so the height is negative.
        var corner = new Vector2(left, top);
        var size = new Vector2(IceWidthPx, -IceHeightPx);
        foreach (var (speed, points) in Cracks)
        {
            // The last visible segment is drawn only in part, so that the crack grows smoothly.
            var visibleSegments = SegmentsPerCrack * Clamp01(speed * progress);
            for (var i = 0; i < visibleSegments; i++)
            {
                var from = corner + points[i] * size;
                var to = corner + Vector2.Lerp(points[i], points[i + 1], MathF.Min(visibleSegments - i, 1)) * size;
                layer.Line(from.X, from.Y, to.X, to.Y, 1.6f, Color.White.WithAlpha(0.95f));
            }
        }
    }

    private void DrawWax(Vector2 at, float age)
    {
        // The wax splashes to 115 % of its size at first, then shrinks to 100 %.
        const float SplashSeconds = 0.08f, SplashScale = 1.15f;
        var scale = age < SplashSeconds ? SplashScale * age / SplashSeconds : MathF.Max(1, SplashScale - 3 * (age - SplashSeconds));
        var shadowScale = MathF.Min(scale, 1);
        painter!.Actor(at.X, at.Y + 4).Oval(at.X, at.Y - 5, 40 * shadowScale, 10 * shadowScale, WaxShadowColor);
        var layer = painter.Actor(at.X, at.Y - 4);
        // Each blob has a dark edge, a fill and a small reflection. All edges come first, so that the fills flow into each other.
        foreach (var (x, y, radius) in WaxBlobs)
            layer.Oval(at.X + x, at.Y + y + 3, scale * (radius + 1.6f), scale * (0.8f * radius + 1.6f), WaxEdgeColor);
        foreach (var (x, y, radius) in WaxBlobs) layer.Oval(at.X + x, at.Y + y + 4, scale * radius, 0.8f * scale * radius, WaxFillColor);
        foreach (var (x, y, radius) in WaxBlobs)
            layer.Oval(at.X + x - 0.35f * radius, at.Y + y + 4 + 0.35f * radius, 0.3f * scale * radius, 0.18f * scale * radius, WaxShineColor);
        // Drops run down again and again, each at another time (phase).
        foreach (var (x, phase) in WaxDrips)
        {
            var fallenShare = (0.9f * age + phase) % 1;
            layer.Oval(at.X + x, at.Y + 10 - 16 * fallenShare, 2.8f, 4, WaxDripColor.Fade(1 - 0.6f * fallenShare));
        }
    }

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
