using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hazards;

// Draws all pools and rings again in each frame. The hero covers puddles, but flames cover him when he is behind them.
public sealed partial class FieldPools
{
    private const float PuddleShareOfSpriteWidth = 0.92f;
    private const float PuddleGrowSeconds = 0.25f;
    private const float PuddleFadeSeconds = 0.5f;
    private const float PuddleAndRingLineWidthPx = 3;
    private const int FlamesPerRing = 9;

    private static readonly Color DangerColor = Color.Parse("#e04848");

    private BossPaint painter = null!;
    /// <summary>True when pools were drawn in the last frame.</summary>
    private bool isShowingPools;

    private void Draw()
    {
        isShowingPools = pools.Count + fireRings.Count > 0;
        painter.BeginFrame();
        var floor = painter.AddLayer(DrawOrders.SpilledLiquids);
        foreach (var pool in pools)
        {
            if (pool.Kind == Kind.Fire) FirePoolArt.DrawFloor(floor, pool.Art, FirePoolArt.Alpha(pool.Art));
            else DrawPuddle(floor, pool);
        }
        if (FirePoolArt.HasFlames)
            foreach (var pool in pools)
                if (pool.Kind == Kind.Fire) FirePoolArt.DrawFlames(painter, pool.Art);
        if (fireRings.Count > 0)
        {
            var layer = painter.AddLayer(DrawOrders.CloudsAndAfterimages);
            foreach (var ring in fireRings) DrawRing(layer, ring);
        }
        painter.EndFrame();
    }

    private static void DrawPuddle(BossPaint.Layer floor, Pool pool)
    {
        var (at, r) = (pool.Position * PxPerCell, pool.Radius * PxPerCell);
        var fade = MathF.Min(1, pool.TimeLeft / PuddleFadeSeconds);
        if (GetPuddleSprite(pool.Kind, pool.SpriteIndex) is { } goo)
        {
            var age = pool.Lifetime - pool.TimeLeft;
            // A puddle grows when it appears, and shrinks a little while it fades.
            var size = (0.85f + 0.15f * fade) * GetPuddleScale(MathF.Min(1, age / PuddleGrowSeconds));
            var color = Color.White.WithAlpha(fade * MathF.Min(1, age / 0.08f));
            var puddle = floor.Sprite(goo, at.X, at.Y, 2 * r / PuddleShareOfSpriteWidth * size, color, anchorY: 0.5f, flipX: pool.IsMirrored);
            // The sprite shows the puddle from straight above. Flatten it like the ground.
            if (puddle != null) puddle.Scale *= new Vector2(1, GroundYScale);
            // Some puddles don't look dangerous, for example ice spikes on ice. Mark all that damage the hero with a red edge.
            if (IsHarmful(pool.Kind)) floor.StrokeZone(at.X, at.Y, r, PuddleAndRingLineWidthPx, DangerColor.WithAlpha(0.8f * color.A));
            return;
        }
        // Without the sprite, draw a plain oval.
        floor.Oval(at.X, at.Y, r, GroundYScale * r, pool.FillColor.WithAlpha(0.75f * fade));
        floor.StrokeZone(at.X, at.Y, r, PuddleAndRingLineWidthPx, pool.EdgeColor.WithAlpha(fade));
    }

    /// <summary>Returns the size of a new puddle. It grows a little beyond its full size and shrinks back.</summary>
    private static float GetPuddleScale(float progress)
    {
        if (progress >= 1) return 1;
        var left = progress - 1;
        return MathF.Max(0, 1 + 1.12f * left * left * left + 0.12f * MathF.Sin(MathF.PI * progress));
    }

    private static void DrawRing(BossPaint.Layer layer, in Ring ring)
    {
        var (at, radius, alpha) = (ring.Position * PxPerCell, ring.Radius * PxPerCell, 1 - ring.Age / ring.Lifetime);
        // The ring is a line on the ground with flames on it. Without the sprites of the flames, the line is drawn more strongly.
        var hasFlames = FirePoolArt.HasFlames;
        layer.StrokeZone(at.X, at.Y, radius, PuddleAndRingLineWidthPx, ring.Color.WithAlpha(hasFlames ? 0.4f * alpha : alpha));
        if (!hasFlames) return;
        for (var i = 0; i < FlamesPerRing; i++)
        {
            // The flames are at different points of their animation, and lean away from the middle.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / FlamesPerRing);
            var frame = (int)((ring.Age + 0.043f * i) * 15);
            layer.Sprite(FirePoolArt.GetFlameSprite(frame), at.X + radius * cos, at.Y + GroundYScale * radius * sin,
                0.25f * ring.EndRadius * PxPerCell, Color.White.WithAlpha(0.85f * alpha), rotation: -0.13f * cos);
        }
    }
}
