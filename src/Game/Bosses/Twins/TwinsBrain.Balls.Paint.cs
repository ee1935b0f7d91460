using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Twins;

// Paints fireballs and meteors in the air. The dragon that fights alone throws burning rocks instead, which shatter on the ground.
public sealed partial class TwinsBrain
{
    private readonly BurningRockArt? rockArt = solo == "dragon" ? new BurningRockArt() : null;

    private readonly Sprite? fireballSprite = AtlasManager.Instance.Find("boss-fire-ball");

    private void PaintShots(BossPaint painter)
    {
        foreach (var shot in attacks.Shots)
        {
            // The dragon hasn't thrown this one yet.
            if (shot.Age < 0) continue;
            if (shot.HasLanded)
            {
                if (rockArt != null) PaintImpact(painter, shot, rockArt);
                continue;
            }
            var (arcHeight, radius) = shot.IsMeteor ? (519, 75) : (292, 39);
            var progress = shot.Age / shot.FlightSeconds;
            var (at, ground) = (GetFireballPosition(shot, progress, arcHeight), Vector2.Lerp(shot.DragonPosition, shot.LandingSpot, progress));
            // Paint the ball in front of the dragon that threw it.
            var layer = painter.Actor(ground.X, ground.Y - 1);
            if (rockArt?.Ball != null) PaintBurningRock(layer, shot, at, progress, arcHeight, radius, rockArt.Ball);
            else PaintFireball(layer, at.X, at.Y, radius);
        }
    }

    private static Vector2 GetFireballPosition(in Shot shot, float progress, float arcHeight) =>
        Vector2.Lerp(shot.MouthPosition, shot.LandingSpot, progress) + new Vector2(0, MathF.Sin(MathF.PI * progress) * arcHeight);

    private void PaintFireball(BossPaint.Layer layer, float x, float y, float radius)
    {
        layer.RadialOval(x, y, 1.5f * radius, 1.5f * radius, FireGlowColor, FireGlowColor.Fade(0));
        layer.Sprite(fireballSprite, x, y, 2 * radius, Color.White, Time.GetAngle(radiansPerSecond: 9), anchorY: 0.5f);
    }

    private static void PaintBurningRock(BossPaint.Layer layer, in Shot shot, Vector2 at, float progress, float arcHeight, float radius, Sprite sprite)
    {
        // Three sparks follow the rock on its way. The farther behind they are, the smaller and paler they are.
        for (var n = 3; n > 0; n--)
        {
            var sparkProgress = progress - 0.036f * n;
            if (sparkProgress <= 0) continue;
            var (spark, size) = (GetFireballPosition(shot, sparkProgress, arcHeight), (0.19f - 0.032f * n) * radius);
            var flicker = 0.73f + 0.27f * MathF.Sin(2 * n + 43 * shot.Age);
            layer.Oval(spark.X, spark.Y, size, size, BossPaint.Rgba(255, 213 - 21 * n, 64, (1 - 0.23f * n) * flicker));
        }
        // The rock points in the direction in which it flies, and trembles a little. speedY contains the slope of the arc in GetFireballPosition.
        var way = shot.LandingSpot - shot.MouthPosition;
        var speedY = way.Y + MathF.PI * arcHeight * MathF.Cos(MathF.PI * progress);
        var tremble = 0.07f * MathF.Sin(39 * shot.Age);
        var rotation = MathF.Atan2(speedY, way.X) + MathF.PI / 2 + tremble;
        var width = (3.2f + 0.15f * MathF.Sin(31 * shot.Age)) * radius;
        layer.Sprite(sprite, at.X, at.Y, width, Color.White, rotation, anchorX: 0.49f, anchorY: 0.27f);
    }

    private static void PaintImpact(BossPaint painter, in Shot shot, BurningRockArt art)
    {
        // The animation is visible for a moment after the rock has landed, and fades at its end.
        const float OpaqueSeconds = 0.15f, FadeSeconds = 0.12f, Duration = OpaqueSeconds + FadeSeconds;
        var age = shot.Age - shot.FlightSeconds;
        if (age >= Duration) return;
        var frame = Math.Min((int)(age / Duration * art.Impacts.Length), art.Impacts.Length - 1);
        painter.Actor(shot.LandingSpot.X, shot.LandingSpot.Y).Sprite(art.Impacts[frame], shot.LandingSpot.X, shot.LandingSpot.Y, 1.85f * shot.ImpactRadiusPx,
            Color.White.Fade(age < OpaqueSeconds ? 1 : 1 - (age - OpaqueSeconds) / FadeSeconds), anchorY: 0.094f);
    }

    private void PaintFireRain(BossPaint painter)
    {
        foreach (var drop in attacks.RainDrops)
        {
            var fall = (drop.Age - (RainWarningSeconds - RainFallSeconds)) / RainFallSeconds;
            if (fall >= 0) PaintFireball(painter.Actor(drop.Position.X, drop.Position.Y), drop.Position.X, drop.Position.Y + 584 * (1 - fall * fall), 32);
        }
    }

    private sealed class BurningRockArt
    {
        private const string SpriteFolder = "Boss/Dragon/";

        public Sprite? Ball { get; } = AtlasManager.Instance.Find(SpriteFolder + "dragon-fireball");

        public Sprite?[] Impacts { get; } =
            [.. Enumerable.Range(0, 4).Select(static i => AtlasManager.Instance.Find($"{SpriteFolder}dragon-fire-animation/impact-{i}"))];
    }
}
