using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Its rage calls down stars. Sparks fly wherever it works wonders.
public sealed partial class SanctuaryBrain
{
    private const float StarTime = 4, StarGap = 0.4f, StarWarn = 0.8f, StarRadius = 89, StarDamage = 0.8f, StarFall = 0.35f;

    private static readonly Color Streak = BossPaint.Rgba(255, 240, 170, 0.45f);

    private readonly List<Star> stars = [];
    private readonly List<Spark> sparks = [];
    private readonly Sprite? starArt = AtlasManager.Instance.Find("boss-falling-star");

    /// <summary>Until the next stars fall.</summary>
    private float st;

    private void ToStars()
    {
        (B.State, B.T, st) = ("starCall", StarTime, 0);
        B.FaceBoss(Hx - B.X);
        B.Anim("Idle", 1.6f);
        GameSfx.Play("magic");
    }

    private void StepStarCall(float dt)
    {
        st -= dt;
        if (st <= 0)
        {
            st = StarGap;
            DropStars();
        }
        if (B.DustT <= 0)
        {
            B.DustT = 0.08f;
            Sparkle(Horn.X, Horn.Y, 1);
        }
        if (B.T <= 0) EndCast();
    }

    /// <summary>The first one falls on the hero.</summary>
    private void DropStars()
    {
        for (var i = 0; i < L.StarCount; i++)
        {
            var at = i == 0 ? HeroPosition : new Vector2(Rand(Area.Left + 32, Area.Right - 32), Rand(Area.Bottom + 16, Area.Top - 32));
            stars.Add(new Star { X = at.X, Y = at.Y, T = -0.08f * i });
        }
    }

    private void StepStars(float dt)
    {
        foreach (ref var star in CollectionsMarshal.AsSpan(stars))
        {
            star.T += dt;
            if (star.T < StarWarn) continue;
            B.Shake(0.12f);
            GameSfx.Play("starBoom");
            B.Burst(star.X, star.Y, 0.7f * StarRadius, 0.35f * StarRadius, 5, 80);
            B.Chips(star.X, star.Y, 4, 0.7f);
            Sparkle(star.X, star.Y + 32, 6);
            HitHeroIn(star.Blow, StarDamage);
        }
        stars.RemoveAll(static s => s.T >= StarWarn);
    }

    private void PaintStarMarks(BossPaint.Layer layer)
    {
        foreach (var star in stars)
            if (star.T >= 0) PaintFallWarning(layer, star.Blow, star.T / StarWarn);
    }

    private void PaintStars(BossPaint painter)
    {
        foreach (var star in stars)
        {
            if (star.T < StarWarn - StarFall) continue;
            var u = Clamp((StarWarn - star.T) / StarFall, 0, 1);
            var head = new Vector2(star.X + 146 * u, star.Y + 746 * u);
            var layer = painter.Actor(star.X, star.Y);
            for (var half = 24; half > 0; half -= 10)
                layer.QuadG(new(head.X - half, head.Y), new(head.X + half, head.Y), new(head.X + 67, head.Y + 324), new(head.X + 63, head.Y + 324),
                    Streak, Streak, Streak.Fade(0), Streak.Fade(0));
            layer.Sprite(starArt, head.X, head.Y, 94, Color.White, Time.GetAngle(6), anchorY: 0.5f);
        }
    }

    /// <summary>Sparks that burst out of a point.</summary>
    private void Sparkle(float x, float y, int n)
    {
        for (var i = 0; i < n; i++)
        {
            var (sin, cos) = MathF.SinCos(RandForLooks(0, MathF.Tau));
            sparks.Add(new Spark
            {
                X = x, Y = y, Vx = cos * RandForLooks(130, 357), Vy = sin * RandForLooks(97, 260) + 97, W = RandForLooks(29, 52), Life = 0.5f,
            });
        }
    }

    /// <summary>Sparks that meet at a point as they fade.</summary>
    private void Gather(float x, float y, int n)
    {
        const float Spread = 195;
        for (var i = 0; i < n; i++)
        {
            var (sin, cos) = MathF.SinCos(RandForLooks(0, MathF.Tau));
            var far = RandForLooks(0.3f * Spread, Spread);
            var (dx, dy) = (far * cos, 0.6f * far * sin);
            sparks.Add(new Spark { X = x + dx, Y = y + dy, Vx = -2.2f * dx, Vy = -2.2f * dy, W = RandForLooks(29, 49), Life = 0.45f });
        }
    }

    private void StepSparks(float dt)
    {
        foreach (ref var spark in CollectionsMarshal.AsSpan(sparks))
        {
            spark.X += spark.Vx * dt;
            spark.Y += spark.Vy * dt;
            spark.T += dt;
        }
        sparks.RemoveAll(static s => s.T >= s.Life);
    }

    private void PaintSparks(BossPaint.Layer layer)
    {
        foreach (var spark in sparks)
        {
            var age = spark.T / spark.Life;
            layer.Sprite(B.Art?.Hit, spark.X, spark.Y, spark.W * (1 - 0.5f * age), Color.White.Fade(1 - age), 6 * spark.T, anchorY: 0.5f);
        }
    }

    private struct Star
    {
        public float X, Y;

        /// <summary>Its age; it waits below 0.</summary>
        public float T;

        public readonly Disc Blow => new(new(X, Y), StarRadius);
    }

    private struct Spark
    {
        public float X, Y, Vx, Vy, W, T, Life;
    }
}
