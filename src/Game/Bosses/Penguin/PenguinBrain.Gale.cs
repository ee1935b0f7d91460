using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Penguin;

// The usual round in a rage: a gale pushes the hero towards a wall with icicles. It changes its direction twice.
public sealed partial class PenguinBrain
{
    private const float GaleWarningSeconds = 0.4f, WindDurationSeconds = 2, NextWindWarningSeconds = 0.6f, MinPauseAfterGaleSeconds = 0.7f;
    private const float GalePushPxPerSecond = 225;
    private const float WallIcicleStripWidthPx = 80;
    private const float GaleHitIntervalSeconds = 0.5f;
    private const float GaleDamageFactor = 0.4f;

    private const float GaleSnowballRadiusPx = 62, GaleSnowballPxPerSecond = 720, GaleSnowballDamageFactor = 0.8f, GaleSnowballIntervalSeconds = 0.5f;

    // Distances from the arena at which the snowballs appear and disappear.
    private const float GaleSnowballStartOutsideArenaPx = 60;
    private const float GaleSnowballEndOutsideArenaPx = 120;

    private static readonly int[] GaleSnowballsByDifficulty = [0, 0, 2];
    private static readonly Vector2[] WindDirections = [-Vector2.UnitY, Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX];

    /// <summary>The directions of the wind in this gale, one after another. They are indices of <see cref="WindDirections"/>.</summary>
    private readonly int[] windDirectionOrder = new int[3];

    private readonly List<GaleSnowball> galeSnowballs = [];
    private int windIndex;
    private float secondsSinceWindBegan;

    private Vector2 CurrentWindDirection => WindDirections[windDirectionOrder[windIndex]];

    /// <summary>Direction of the next wind, or null as long as no warning shows it.</summary>
    private Vector2? NextWindDirection
    {
        get
        {
            if (Boss.State == "galeIce") return WindDirections[windDirectionOrder[0]];
            var isShown = windIndex + 1 < windDirectionOrder.Length && NextWindWarningProgress > 0;
            return isShown ? WindDirections[windDirectionOrder[windIndex + 1]] : null;
        }
    }

    /// <summary>Share of the warning time for the next wind that has passed. Negative before the warning.</summary>
    private float NextWindWarningProgress => 1 - (Boss.State == "galeIce"
        ? StateSecondsLeft / GaleWarningSeconds
        : (WindDurationSeconds - secondsSinceWindBegan) / NextWindWarningSeconds);

    private void PrepareGale()
    {
        PlayAttackEffects(sound: "iceCrack", shake: 0.3f);
        Boss.Burst(Boss.X, Boss.Y, radiusX: BossFootprintRadii.X, radiusY: BossFootprintRadii.Y, count: 10, size: 220);
        // There are four directions. Each wind is turned by one, two or three quarters, so that it differs from the one before.
        windDirectionOrder[0] = RandInt(0, 4);
        for (var i = 1; i < windDirectionOrder.Length; i++) windDirectionOrder[i] = (windDirectionOrder[i - 1] + RandInt(1, 4)) % 4;
        SetState("galeIce", GaleWarningSeconds);
    }

    private void StartGale()
    {
        SetState("gale", WindDurationSeconds * windDirectionOrder.Length);
        (windIndex, secondsSinceWindBegan, secondsUntilAttackHitsAgain) = (0, 0, 0);
        Boss.Anim("Idle");
        Boss.Shake(strength: 0.2f);
        AddGaleSnowballs();
    }

    private void UpdateGale(float dt)
    {
        secondsSinceWindBegan += dt;
        if (secondsSinceWindBegan >= WindDurationSeconds && windIndex + 1 < windDirectionOrder.Length)
        {
            windIndex++;
            secondsSinceWindBegan -= WindDurationSeconds;
            Boss.Shake(strength: 0.15f);
            AddGaleSnowballs();
        }
        var wind = CurrentWindDirection;
        // The wind pushes the hero. The penguin looks towards the side from which it comes.
        MoveHeroTo(HeroPosition.X + wind.X * GalePushPxPerSecond * dt, HeroPosition.Y + wind.Y * GalePushPxPerSecond * dt);
        if (wind.X != 0) Boss.Facing = wind.X > 0 ? -1 : 1;
        // Icicles at the wall towards which the wind blows hurt him. The hit knocks him in the direction of the wind, so he stays in the icicles.
        secondsUntilAttackHitsAgain -= dt;
        if (secondsUntilAttackHitsAgain <= 0 && IsHeroIn(GetWallIcicleStrip(wind)))
        {
            secondsUntilAttackHitsAgain = GaleHitIntervalSeconds;
            HurtEvenIfInvincible(GaleDamageFactor, HeroPosition.X - 40 * wind.X, HeroPosition.Y - 40 * wind.Y);
        }
        if (RandForVisuals(0, 1) < 0.5f)
        {
            Boss.Puff(RandForVisuals(Area.Left, Area.Right), RandForVisuals(Area.Bottom, Area.Top), size: 60, life: 0.3f,
                velocityX: 300 * wind.X, velocityY: 220 * wind.Y);
        }
        if (StateSecondsLeft <= 0) SetState("galeEnd", MinPauseAfterGaleSeconds);
    }

    private static Box GetWallIcicleStrip(Vector2 windDirection)
    {
        // The icicles stand in a strip along the wall towards which the wind blows. Begin with the whole floor, and move the edge opposite this wall.
        // The hero's area ends a little before the wall. The width of the strip is measured from the edge of his area, so that icicles reach him.
        var (left, right, bottom, top) = (FloorArea.Left, FloorArea.Right, FloorArea.Bottom, FloorArea.Top);
        var heroArea = Area;
        const float WidthAtUpperOrLowerWall = WallIcicleStripWidthPx * GroundYScale;
        if (windDirection.X > 0) left = heroArea.Right - WallIcicleStripWidthPx;
        else if (windDirection.X < 0) right = heroArea.Left + WallIcicleStripWidthPx;
        else if (windDirection.Y > 0) bottom = heroArea.Top - WidthAtUpperOrLowerWall;
        else top = heroArea.Bottom + WidthAtUpperOrLowerWall;
        return new Box(Rect.FromEdges(left, bottom, right, top));
    }

    /// <summary>Adds snowballs that the wind will carry through the arena, one after another.</summary>
    private void AddGaleSnowballs()
    {
        GameSfx.Play("windShift");
        var wind = CurrentWindDirection;
        for (var i = 0; i < GaleSnowballsByDifficulty[Difficulty]; i++)
        {
            var shareOfSide = Rand(0.2f, 0.8f);
            var at = new Vector2(GetStart(wind.X, Area.Left, Area.Right, shareOfSide), GetStart(wind.Y, Area.Bottom, Area.Top, shareOfSide));
            var velocity = new Vector2(wind.X, GroundYScale * wind.Y) * GaleSnowballPxPerSecond;
            // A negative age lets a snowball wait for its turn.
            galeSnowballs.Add(new GaleSnowball { Position = at, Velocity = velocity, AgeSeconds = -GaleSnowballIntervalSeconds * i });
        }

        // Returns the x or y at which a snowball starts. It starts outside of the arena, at a random point of the side from which the wind comes.
        static float GetStart(float windOnAxis, float areaStart, float areaEnd, float shareOfSide)
        {
            if (windOnAxis == 0) return Lerp(areaStart, areaEnd, shareOfSide);
            return windOnAxis > 0 ? areaStart - GaleSnowballStartOutsideArenaPx : areaEnd + GaleSnowballStartOutsideArenaPx;
        }
    }

    private void UpdateGaleSnowballs(float dt)
    {
        var allowedArea = Area.Grow(GaleSnowballEndOutsideArenaPx);
        for (var i = galeSnowballs.Count - 1; i >= 0; i--)
        {
            var ball = galeSnowballs[i];
            if (ball.AgeSeconds <= 0 && ball.AgeSeconds + dt > 0) GameSfx.Play("roll", volume: 0.7f);
            ball.AgeSeconds += dt;
            var isWaiting = ball.AgeSeconds < 0;
            if (isWaiting) continue;
            ball.Position += ball.Velocity * dt;
            ball.Rotation += dt * GaleSnowballPxPerSecond / GaleSnowballRadiusPx;
            if (!ball.HasHitHero) ball.HasHitHero = HitHeroIn(new Disc(ball.Position, GaleSnowballRadiusPx), GaleSnowballDamageFactor);
            if (!allowedArea.Contains(ball.Position)) galeSnowballs.RemoveAt(i);
        }
    }

    private void HurtEvenIfInvincible(float damageFactor, float fromX, float fromY)
    {
        GameField.Instance?.HeroHealth?.ClearInvincible();
        HurtHero(Boss.Atk * damageFactor, fromX, fromY);
    }

    private sealed class GaleSnowball
    {
        public Vector2 Position, Velocity;
        public float AgeSeconds, Rotation;
        public bool HasHitHero;
    }
}
