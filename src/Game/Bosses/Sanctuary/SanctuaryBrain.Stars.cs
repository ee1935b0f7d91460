using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Falling stars, the boss's attack in a rage. Also the sparks that decorate all of its magic.
public sealed partial class SanctuaryBrain
{
    private const float StarfallSeconds = 4;
    private const float StarIntervalSeconds = 0.4f;
    private const float StarWarningSeconds = 0.8f;
    private const float StarRadiusPx = 89;
    private const float StarDamageFactor = 0.8f;
    private const float StarFlightSeconds = 0.35f;

    private static readonly Color StarTailColor = BossPaint.Rgba(255, 240, 170, 0.45f);

    private readonly List<Star> stars = [];
    private readonly List<Spark> sparks = [];
    private readonly Sprite? starSprite = AtlasManager.Instance.Find("boss-falling-star");
    private float secondsUntilNextStars;

    private void BeginStarfall()
    {
        SetState("starCall", StarfallSeconds);
        secondsUntilNextStars = 0;
        FaceHero();
        Boss.Anim("Idle", speed: 1.6f);
        GameSfx.Play("magic");
    }

    private void UpdateStarfall(float dt)
    {
        secondsUntilNextStars -= dt;
        if (secondsUntilNextStars <= 0)
        {
            secondsUntilNextStars = StarIntervalSeconds;
            DropStars();
        }
        if (RestartParticleTimerIfDue(0.08f)) BurstSparks(HornTip.X, HornTip.Y, count: 1);
        if (StateSecondsLeft <= 0) EndCast();
    }

    private void DropStars()
    {
        for (var i = 0; i < Tuning.StarCount; i++)
        {
            var at = i == 0 ? HeroPosition : new Vector2(Rand(Area.Left + 32, Area.Right - 32), Rand(Area.Bottom + 16, Area.Top - 32));
            stars.Add(new Star { X = at.X, Y = at.Y, AgeSeconds = -0.08f * i });
        }
    }

    private void UpdateStars(float dt)
    {
        foreach (ref var star in CollectionsMarshal.AsSpan(stars))
        {
            // A star falls during its warning, and hits the ground when the warning is over.
            star.AgeSeconds += dt;
            if (star.AgeSeconds < StarWarningSeconds) continue;
            Boss.Shake(strength: 0.12f);
            GameSfx.Play("starBoom");
            Boss.Burst(star.X, star.Y, radiusX: 0.7f * StarRadiusPx, radiusY: 0.35f * StarRadiusPx, count: 5, size: 80);
            Boss.Chips(star.X, star.Y, count: 4, force: 0.7f);
            BurstSparks(star.X, star.Y + 32, count: 6);
            HitHeroIn(star.ImpactArea, StarDamageFactor);
        }
        stars.RemoveAll(static s => s.AgeSeconds >= StarWarningSeconds);
    }

    private void PaintStarWarnings(BossPaint.Layer layer)
    {
        foreach (var star in stars)
            if (star.AgeSeconds >= 0) PaintImpactWarning(layer, star.ImpactArea, star.AgeSeconds / StarWarningSeconds);
    }

    private void PaintStars(BossPaint painter)
    {
        foreach (var star in stars)
        {
            if (star.AgeSeconds < StarWarningSeconds - StarFlightSeconds) continue;
            // The star begins 146 pixels to the right of its target and 746 above it. Its tail points back to where it came from.
            var remainingShare = Clamp((StarWarningSeconds - star.AgeSeconds) / StarFlightSeconds, 0, 1);
            var head = new Vector2(star.X + 146 * remainingShare, star.Y + 746 * remainingShare);
            var layer = painter.Actor(star.X, star.Y);
            // The tail consists of three strips of light with different widths, which lie on top of each other. They end in a narrow transparent tip.
            Vector2 tipLeft = new(head.X + 63, head.Y + 324), tipRight = new(head.X + 67, head.Y + 324);
            for (var halfWidth = 24; halfWidth > 0; halfWidth -= 10)
                FillGradientQuad(layer, new(head.X - halfWidth, head.Y), new(head.X + halfWidth, head.Y), tipRight, tipLeft,
                    StarTailColor, StarTailColor, StarTailColor.Fade(0), StarTailColor.Fade(0));
            layer.Sprite(starSprite, head.X, head.Y, 94, Color.White, Time.GetAngle(radiansPerSecond: 6), anchorY: 0.5f);
        }
    }

    private void BurstSparks(float x, float y, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(RandForVisuals(0, MathF.Tau));
            sparks.Add(new Spark
            {
                // The sparks fly farther to the sides than up and down, and rise a little.
                X = x, Y = y, SpeedX = cos * RandForVisuals(130, 357), SpeedY = sin * RandForVisuals(97, 260) + 97, Width = RandForVisuals(29, 52),
                    Lifetime = 0.5f,
            });
        }
    }

    private void AddConvergingSparks(float x, float y, int count)
    {
        // The sparks appear around the position and fly towards it. With this speed, they almost reach it during their lifetime.
        const float Spread = 195, LifetimeSeconds = 0.45f, DistancesPerSecond = 2.2f;
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(RandForVisuals(0, MathF.Tau));
            var distance = RandForVisuals(0.3f * Spread, Spread);
            var (dx, dy) = (distance * cos, 0.6f * distance * sin);
            sparks.Add(new Spark
            {
                X = x + dx, Y = y + dy, SpeedX = -DistancesPerSecond * dx, SpeedY = -DistancesPerSecond * dy,
                Width = RandForVisuals(29, 49), Lifetime = LifetimeSeconds,
            });
        }
    }

    private void UpdateSparks(float dt)
    {
        foreach (ref var spark in CollectionsMarshal.AsSpan(sparks))
        {
            spark.X += spark.SpeedX * dt;
            spark.Y += spark.SpeedY * dt;
            spark.AgeSeconds += dt;
        }
        sparks.RemoveAll(static s => s.AgeSeconds >= s.Lifetime);
    }

    private void PaintSparks(BossPaint.Layer layer)
    {
        foreach (var spark in sparks)
        {
            var age = spark.AgeSeconds / spark.Lifetime;
            layer.Sprite(Boss.Art?.Hit, spark.X, spark.Y, spark.Width * (1 - 0.5f * age), Color.White.Fade(1 - age), 6 * spark.AgeSeconds, anchorY: 0.5f);
        }
    }

    private struct Star
    {
        public float X, Y;

        /// <summary>Seconds since the warning began. Below 0, the star waits for its turn.</summary>
        public float AgeSeconds;

        public readonly Disc ImpactArea => new(new(X, Y), StarRadiusPx);
    }

    private struct Spark
    {
        public float X, Y, SpeedX, SpeedY, Width, AgeSeconds, Lifetime;
    }
}
