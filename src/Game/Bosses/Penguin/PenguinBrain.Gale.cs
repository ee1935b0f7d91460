using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Penguin;

// The usual round in a rage: a gale pushes the hero towards a wall with icicles. It changes its direction twice.
public sealed partial class PenguinBrain
{
    private const float GaleWarningSeconds = 0.4f;
    private const float WindDurationSeconds = 2;
    private const float NextWindWarningSeconds = 0.6f;
    private const float GaleEndSeconds = 0.7f;
    private const float GalePushPxPerSecond = 225;
    private const float GaleSpikeWidthPx = 80;
    private const float GaleHitIntervalSeconds = 0.5f;
    private const float GaleDamageFactor = 0.4f;

    // Snowballs that the wind carries through the arena.
    private const float WindBallRadiusPx = 62;
    private const float WindBallPxPerSecond = 720;
    private const float WindBallDamageFactor = 0.8f;
    private const float WindBallIntervalSeconds = 0.5f;

    /// <summary>Distance from the arena at which the snowballs appear.</summary>
    private const float WindBallStartOutsidePx = 60;

    /// <summary>Distance from the arena at which the snowballs disappear.</summary>
    private const float WindBallEndOutsidePx = 120;

    private static readonly int[] WindBallCounts = [0, 0, 2];
    private static readonly Vector2[] WindDirections = [-Vector2.UnitY, Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX];

    /// <summary>The winds of this gale, as indices of <see cref="WindDirections"/>.</summary>
    private readonly int[] windOrder = new int[3];

    private readonly List<WindBall> windBalls = [];
    private int windIndex;
    private float secondsInWind;

    /// <summary>Direction in which the wind blows now.</summary>
    private Vector2 Wind => WindDirections[windOrder[windIndex]];

    /// <summary>Direction of the next wind, or null as long as no warning shows it.</summary>
    private Vector2? NextWind
    {
        get
        {
            if (B.State == "galeIce") return WindDirections[windOrder[0]];
            var isShown = windIndex + 1 < windOrder.Length && NextWindProgress > 0;
            return isShown ? WindDirections[windOrder[windIndex + 1]] : null;
        }
    }

    /// <summary>Share of the warning time for the next wind that has passed. Negative before the warning.</summary>
    private float NextWindProgress => 1 - (B.State == "galeIce"
        ? StateSecondsLeft / GaleWarningSeconds
        : (WindDurationSeconds - secondsInWind) / NextWindWarningSeconds);

    private void PrepareGale()
    {
        PlayAttackAnimation("iceCrack", 0.3f);
        B.Burst(B.X, B.Y, B.Def.Foot.X, B.Def.Foot.Y, count: 10, size: 220);
        // Each wind has another direction than the one before.
        windOrder[0] = RandInt(0, 4);
        for (var i = 1; i < windOrder.Length; i++) windOrder[i] = (windOrder[i - 1] + RandInt(1, 4)) % 4;
        SetState("galeIce", GaleWarningSeconds);
    }

    private void StartGale()
    {
        SetState("gale", WindDurationSeconds * windOrder.Length);
        (windIndex, secondsInWind, secondsUntilNextHit) = (0, 0, 0);
        B.Anim("Idle");
        B.Shake(0.2f);
        AddWindBalls();
    }

    private void UpdateGale(float dt)
    {
        secondsInWind += dt;
        if (secondsInWind >= WindDurationSeconds && windIndex + 1 < windOrder.Length)
        {
            windIndex++;
            secondsInWind -= WindDurationSeconds;
            B.Shake(0.15f);
            AddWindBalls();
        }
        var wind = Wind;
        // The wind pushes the hero. The penguin looks towards the side from which it comes.
        B.SetHero(Hx + wind.X * GalePushPxPerSecond * dt, Hy + wind.Y * GalePushPxPerSecond * dt);
        B.FaceBoss(-wind.X * GalePushPxPerSecond);
        secondsUntilNextHit -= dt;
        if (secondsUntilNextHit <= 0 && IsHeroIn(GetSpikeArea(wind)))
        {
            secondsUntilNextHit = GaleHitIntervalSeconds;
            HurtEvenIfInvincible(GaleDamageFactor, Hx - 40 * wind.X, Hy - 40 * wind.Y);
        }
        if (RandForLooks(0, 1) < 0.5f)
            B.Puff(RandForLooks(Area.Left, Area.Right), RandForLooks(Area.Bottom, Area.Top), size: 60, life: 0.3f, 300 * wind.X, 220 * wind.Y);
        if (StateSecondsLeft <= 0) SetState("galeEnd", GaleEndSeconds);
    }

    /// <summary>Returns the dangerous part of the floor, along the wall towards which the wind blows.</summary>
    private static Box GetSpikeArea(Vector2 wind)
    {
        const float Height = GaleSpikeWidthPx * GroundYScale;
        // Begin with the whole floor, and reduce it to a strip along one wall.
        var (left, right, bottom, top) = (FloorArea.Left, FloorArea.Right, FloorArea.Bottom, FloorArea.Top);
        if (wind.X > 0) left = Area.Right - GaleSpikeWidthPx;
        else if (wind.X < 0) right = Area.Left + GaleSpikeWidthPx;
        else if (wind.Y > 0) bottom = Area.Top - Height;
        else top = Area.Bottom + Height;
        return new Box(Rect.FromEdges(left, bottom, right, top));
    }

    /// <summary>Adds snowballs that come with the wind.</summary>
    private void AddWindBalls()
    {
        GameSfx.Play("windShift");
        var wind = Wind;
        for (var i = 0; i < WindBallCounts[Difficulty]; i++)
        {
            var across = Rand(0.2f, 0.8f);
            var at = new Vector2(GetStart(wind.X, Area.Left, Area.Right, across), GetStart(wind.Y, Area.Bottom, Area.Top, across));
            var velocity = new Vector2(wind.X, GroundYScale * wind.Y) * WindBallPxPerSecond;
            windBalls.Add(new WindBall { At = at, Velocity = velocity, Age = -WindBallIntervalSeconds * i });
        }

        // The balls start outside of the arena, where the wind comes from.
        static float GetStart(float direction, float low, float high, float across)
        {
            if (direction == 0) return Lerp(low, high, across);
            return direction > 0 ? low - WindBallStartOutsidePx : high + WindBallStartOutsidePx;
        }
    }

    private void UpdateWindBalls(float dt)
    {
        var allowedArea = Area.Grow(WindBallEndOutsidePx);
        for (var i = windBalls.Count - 1; i >= 0; i--)
        {
            var ball = windBalls[i];
            if (ball.Age <= 0 && ball.Age + dt > 0) GameSfx.Play("roll", 0.7f);
            ball.Age += dt;
            if (ball.Age < 0) continue;
            ball.At += ball.Velocity * dt;
            ball.Rotation += dt * WindBallPxPerSecond / WindBallRadiusPx;
            if (!ball.HasHitHero) ball.HasHitHero = HitHeroIn(new Disc(ball.At, WindBallRadiusPx), WindBallDamageFactor);
            if (!allowedArea.Contains(ball.At)) windBalls.RemoveAt(i);
        }
    }

    /// <summary>Damages the hero, even if he is still invincible after another hit.</summary>
    private void HurtEvenIfInvincible(float damage, float fromX, float fromY)
    {
        GameField.Instance?.HeroHealth?.ClearInvincible();
        B.Hurt(B.Atk * damage, fromX, fromY);
    }

    private sealed class WindBall
    {
        public Vector2 At, Velocity;

        /// <summary>Negative while the ball still waits outside of the arena.</summary>
        public float Age;

        public float Rotation;
        public bool HasHitHero;
    }
}
