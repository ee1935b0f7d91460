using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Twins;

// Fireballs and meteors of the dragon, and the ground that burns where they land.
public sealed partial class TwinsBrain
{
    private const float FireballFlightSeconds = 0.95f;
    private const float FireballIntervalSeconds = 0.15f;
    private const float MinDistanceBetweenFireballsPx = 188;
    private const float MinFireballDistanceToHeroPx = 178;
    private const float MaxFireballDistanceToHeroPx = 373;
    private const float FireballRadiusPx = 94;
    private const float FireballDamageFactor = 0.9f;
    private const float FirePoolDamageFactor = 0.3f;
    private const float FirePoolHitIntervalSeconds = 0.5f;

    /// <summary>Fire, shadows and green spots affect a hero who has at least half of his foot in them.</summary>
    private const float HalfHeroFootRadiusPx = HeroFootRadiusPx / 2;

    private static readonly Color MeteorRimColor = C("#ffdd66");

    private readonly List<Vector2> fireballTargets = [];

    /// <summary>Throws one fireball at the hero and the others around him. Returns their number, which is smaller if there isn't enough room.</summary>
    private int ThrowFireballs(int wantedCount)
    {
        Dragon.RestartAnimation("Skill");
        Dragon.FaceTo(HeroPosition.X);
        fireballTargets.Clear();
        fireballTargets.Add(HeroPosition);
        for (var tries = 0; tries < 120 && fireballTargets.Count < wantedCount; tries++)
        {
            var spot = PickSpotAroundHero(MinFireballDistanceToHeroPx, MaxFireballDistanceToHeroPx);
            spot = new Vector2(Clamp(spot.X, Area.Left + 32, Area.Right - 32), Clamp(spot.Y, Area.Bottom + 16, Area.Top - 26));
            if (IsFarFromAll(fireballTargets, spot, MinDistanceBetweenFireballsPx)) fireballTargets.Add(spot);
        }
        for (var i = 0; i < fireballTargets.Count; i++)
            ThrowFire(fireballTargets[i], delay: FireballIntervalSeconds * i, FireballFlightSeconds, FireballRadiusPx, FireballDamageFactor,
                isMeteor: false);
        GameSfx.Play("fireShot");
        return fireballTargets.Count;
    }

    private void ThrowFire(Vector2 to, float delay, float flightTime, float radius, float damage, bool isMeteor) => attacks.Shots.Add(new Shot
    {
        DragonPosition = Dragon.Position, MouthPosition = Dragon.Position + MouthOffset, LandingSpot = to, Age = -delay, FlightSeconds = flightTime,
        ImpactRadiusPx = radius, Damage = damage, IsMeteor = isMeteor,
    });

    private void UpdateShots(float dt)
    {
        foreach (ref var shot in CollectionsMarshal.AsSpan(attacks.Shots))
        {
            shot.Age += dt;
            if (shot.HasLanded || shot.Age < shot.FlightSeconds) continue;
            shot.HasLanded = true;
            Boss.Shake(shot.IsMeteor ? 0.35f : 0.1f);
            var (puffCount, puffSize) = shot.IsMeteor ? (10, 211) : (5, 130);
            Boss.Burst(shot.LandingSpot.X, shot.LandingSpot.Y, radiusX: 0.6f * shot.ImpactRadiusPx, radiusY: 0.3f * shot.ImpactRadiusPx, puffCount, puffSize);
            GameSfx.Play(shot.IsMeteor ? "fireBoomBig" : "fireBoom");
            SetGroundOnFire(shot.LandingSpot, 0.8f * shot.ImpactRadiusPx, Tuning.FirePoolSeconds);
            HitHero(Dragon, shot.ImpactArea, shot.Damage);
        }
        attacks.Shots.RemoveAll(static s => s.Age > s.FlightSeconds + 0.3f);
    }

    private void SetGroundOnFire(Vector2 at, float radius, float seconds) =>
        groundEffects.FirePools.Add(new FirePool(new FirePoolArt.Pool { X = at.X, Y = at.Y, R = radius, Life = seconds }));

    private void UpdateFirePools(float dt)
    {
        foreach (var pool in groundEffects.FirePools)
        {
            pool.Age += dt;
            pool.SecondsUntilNextHit -= dt;
            if (pool.IsBurning && pool.SecondsUntilNextHit <= 0 && HitHero(Dragon, pool.HitArea, FirePoolDamageFactor))
                pool.SecondsUntilNextHit = FirePoolHitIntervalSeconds;
        }
        groundEffects.FirePools.RemoveAll(static pool => pool.Age > pool.Art.Life + FirePoolArt.FadeTime);
    }

    private void PaintFirePools(BossPaint.Layer layer)
    {
        foreach (var pool in groundEffects.FirePools)
        {
            var alpha = FirePoolArt.Alpha(pool.Art);
            pool.HitArea.Fill(layer, DangerColor.Fade(alpha));
            FirePoolArt.DrawFloor(layer, pool.Art, alpha);
        }
    }

    private void PaintPoolFlames(BossPaint painter)
    {
        if (!FirePoolArt.HasFlames) return;
        foreach (var pool in groundEffects.FirePools) FirePoolArt.DrawFlames(painter, pool.Art);
    }

    private void PaintShotWarnings(BossPaint.Layer layer)
    {
        foreach (var shot in attacks.Shots)
        {
            if (shot is { Age: >= 0, HasLanded: false })
                PaintImpactWarning(layer, shot.ImpactArea, shot.Age / shot.FlightSeconds, shot.IsMeteor ? MeteorRimColor : null);
        }
    }

    private void RepaintFireOverTwins()
    {
        // Burning ground hurts the hero, but a twin's body can hide it from the player. Then paint the burning area again, on top of the body.
        if (Boss.IsIgnoringHero) return;
        foreach (var pool in groundEffects.FirePools)
        {
            if (FindLayerInFrontOfBody(pool.HitArea.At, pool.HitRadius) is not { } layer) continue;
            var alpha = FirePoolArt.Alpha(pool.Art);
            pool.HitArea.Fill(layer, DangerFillColor.Fade(0.7f * alpha));
            pool.HitArea.DashOutline(layer, 4.9f, DangerEdgeColor.Fade(alpha));
        }
    }

    protected override Vector2? FindBodyInFrontOfWarning(Vector2 warningAt, float radius)
    {
        foreach (var twin in twins)
            if (!twin.Gone && IsWarningHiddenByBody(twin.Position, twin.Z, twin.Def.Height, 1.3f * twin.Def.Foot.X, warningAt, radius)) return twin.Position;
        return null;
    }

    private sealed class FirePool(FirePoolArt.Pool art)
    {
        /// <summary>The picture of the fire. It also contains the fire's age (T), its radius (R) and the time for which it burns (Life).</summary>
        public FirePoolArt.Pool Art => art;

        public float Age { get => art.T; set => art.T = value; }

        /// <summary>False when the fire is only fading.</summary>
        public bool IsBurning => art.T < art.Life;

        /// <summary>A circle, so the inner radius of this ring is 0.</summary>
        public Ring HitArea { get; } = new(new(art.X, art.Y), 0, art.R + HalfHeroFootRadiusPx);

        public float HitRadius => HitArea.R1;
        public float SecondsUntilNextHit;
    }

    private struct Shot
    {
        // At the moment of the throw, DragonPosition is the point on the ground below the dragon, and MouthPosition is its mouth in the air.
        public Vector2 DragonPosition, MouthPosition, LandingSpot;
        public float Age, FlightSeconds, ImpactRadiusPx, Damage;
        public bool HasLanded, IsMeteor;

        public readonly Disc ImpactArea => new(LandingSpot, ImpactRadiusPx);
    }
}
