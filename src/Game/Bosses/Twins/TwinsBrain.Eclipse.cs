using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Twins;

// The eclipse, an attack of both twins. The dragon becomes a sun, which bursts after a while. The burst kills a hero who isn't in the shadow
// of the bat. The shadow moves through the arena until then. The bat screeches before the shadow changes its direction. Both twins have the state
// "ecl" meanwhile. Afterwards the dragon glides down ("eclDown").
public sealed partial class TwinsBrain
{
    private const int BeamCount = 26;

    private const float SunHeightPx = 300;
    private const float SunRiseSeconds = 1, SunChargeSeconds = 1.5f, BlackoutSeconds = 0.15f, SecondsUntilBurst = 8;
    private const float SunBurstLightSeconds = 0.9f, MaxSunBeamDelaySeconds = 0.35f;
    private const float ShadowRadiusPx = 235, SafeShadowRadiusPx = ShadowRadiusPx - HalfHeroFootRadiusPx;
    private const float ShadowPxPerSecond = 175;
    private const float MinSecondsUntilBatScreech = 1.8f, MaxSecondsUntilBatScreech = 2.8f;
    private const float ShadowTurnWarningSeconds = 0.55f;
    private const float SecondsFromEclipseToDive = SecondsUntilBurst - 1;
    private const float EclipseDiveRadiusPx = 88, EclipseDiveDamageFactor = 1;
    private const float RestAfterEclipseSeconds = 3;

    private static readonly Rect ShadowMoveArea = Rect.FromEdges(Area.Left + 0.8f * ShadowRadiusPx, Area.Bottom + 0.5f * ShadowRadiusPx,
        Area.Right - 0.8f * ShadowRadiusPx, Area.Top - 0.6f * ShadowRadiusPx);

    /// <summary>Middle of the bat's shadow, or null when there is no eclipse.</summary>
    internal Vector2? Shadow => attacks.Eclipse?.ShadowPosition;

    internal bool HasEclipseBurst => attacks.Eclipse is { HasBurst: true };

    private void BeginEclipse()
    {
        // End all other attacks. The shadow begins below the bat and moves roughly towards the hero.
        attacks = new Attacks();
        var at = Clamp(Bat.Position, ShadowMoveArea);
        var angle = GetAngle(at.X, at.Y, HeroPosition.X, HeroPosition.Y) + Rand(-1.2f, 1.2f);
        attacks.Eclipse = new EclipseAttack
        {
            ShadowPosition = at,
            ShadowMoveAngle = angle,
            NextShadowMoveAngle = angle,
            SecondsUntilNextBatScreech = Rand(MinSecondsUntilBatScreech, MaxSecondsUntilBatScreech),
        };
        foreach (var twin in twins)
        {
            twin.State = "ecl";
            twin.Play("Move", speed: 1.4f);
        }
    }

    private void UpdateEclipse(EclipseAttack eclipse, float dt)
    {
        eclipse.ElapsedSeconds += dt;
        MoveDragonToSky(dt);
        if (eclipse.ElapsedSeconds < SecondsFromEclipseToDive)
        {
            MoveShadow(eclipse, dt);
            DropBlood(eclipse, dt);
        }
        MoveBatAboveShadow(eclipse, dt);
        if (!eclipse.HasBurst) UpdateBurstCountdown(eclipse);
        if (eclipse.HasBurst) UpdateBurstLight(eclipse, dt);
        if (eclipse.HasBurstLightEnded) EndEclipse();
    }

    private void MoveDragonToSky(float dt)
    {
        var approach = MathF.Min(3 * dt, 1);
        Dragon.Position = Vector2.Lerp(Dragon.Position, new Vector2(ArenaCenter.X, Area.Top - 130), approach);
        Dragon.Z = Lerp(Dragon.Z, SunHeightPx, approach);
        Dragon.FaceTo(HeroPosition.X);
    }

    private void MoveBatAboveShadow(EclipseAttack eclipse, float dt)
    {
        // The bat flies high above its shadow. In the last second before the burst it dives into it.
        var fall = Clamp(eclipse.ElapsedSeconds - SecondsFromEclipseToDive, 0, 1);
        Bat.Position = Vector2.Lerp(Bat.Position, eclipse.ShadowPosition, MathF.Min(6 * dt, 1));
        Bat.Z = eclipse.HasBurst ? 0 : Lerp(HeightBeforeDivePx, 0, fall * fall);
        Bat.FaceTo(eclipse.ShadowPosition.X + 50 * MathF.Cos(eclipse.ShadowMoveAngle));
    }

    private void EndEclipse()
    {
        attacks.Eclipse = null;
        BeginGlide("eclDown");
        BeginBatRest(RestAfterEclipseSeconds);
    }

    private void UpdateBurstLight(EclipseAttack eclipse, float dt)
    {
        // The beams are only light and sound, because BurstSun has already hit the hero.
        eclipse.SecondsSinceBurst += dt;
        foreach (ref var beam in CollectionsMarshal.AsSpan(eclipse.Beams))
        {
            if (beam.HasStruck || beam.SecondsFromBurstToBeam > eclipse.SecondsSinceBurst) continue;
            beam.HasStruck = true;
            if (RandForVisuals(0, 1) < 0.35f) Boss.Puff(beam.Position.X, beam.Position.Y, size: 60, life: 0.3f);
            GameSfx.Play("beamStrike", volume: 0.7f);
        }
    }

    private void MoveShadow(EclipseAttack eclipse, float dt)
    {
        if (eclipse.SecondsUntilDirectionChange > 0)
        {
            eclipse.SecondsUntilDirectionChange -= dt;
            if (eclipse.SecondsUntilDirectionChange <= 0) eclipse.ShadowMoveAngle = eclipse.NextShadowMoveAngle;
        }
        else if (eclipse.ElapsedSeconds > SunRiseSeconds) AnnounceDirectionChangeWhenDue(eclipse, dt);
        // The shadow waits while the sun rises, and then moves in gentle curves. It is slower before a turn, so that the hero can stay in it.
        var speed = ShadowPxPerSecond;
        if (eclipse.ElapsedSeconds < SunRiseSeconds) speed = 0;
        else if (eclipse.SecondsUntilDirectionChange > 0) speed = 0.55f * ShadowPxPerSecond;
        eclipse.ShadowMoveAngle += MathF.Sin(1.3f * eclipse.ElapsedSeconds) * 0.35f * dt;
        eclipse.ShadowPosition = Clamp(GetPointAt(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, eclipse.ShadowMoveAngle, speed * dt), ShadowMoveArea);
    }

    private void AnnounceDirectionChangeWhenDue(EclipseAttack eclipse, float dt)
    {
        // The shadow turns after a while, or when it is about to leave its area. MoveShadow doesn't call this method again until it has turned.
        eclipse.SecondsUntilNextBatScreech -= dt;
        var ahead = GetPointAt(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, eclipse.ShadowMoveAngle, distance: 140);
        var isLeavingArea = Clamp(ahead, ShadowMoveArea) != ahead;
        if (!isLeavingArea && eclipse.SecondsUntilNextBatScreech > 0) return;

        // If the shadow is at the edge of its area, it will turn roughly towards the middle of the arena, otherwise roughly back the way it came.
        eclipse.NextShadowMoveAngle = isLeavingArea
            ? GetAngle(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, ArenaCenter.X, ArenaCenter.Y) + Rand(-0.6f, 0.6f)
            : eclipse.ShadowMoveAngle + MathF.PI + Rand(-0.7f, 0.7f);
        Bat.RestartAnimation("Skill", speed: 1.6f);
        GameSfx.Play("batScreech", volume: 0.7f);
        eclipse.SecondsUntilDirectionChange = ShadowTurnWarningSeconds;
        eclipse.SecondsUntilNextBatScreech = Rand(MinSecondsUntilBatScreech, MaxSecondsUntilBatScreech);
    }

    private void UpdateBurstCountdown(EclipseAttack eclipse)
    {
        var secondsLeft = SecondsUntilBurst - eclipse.ElapsedSeconds;
        // During the last moments, the camera shakes more and more. It stops for the short darkness just before the burst (BlackoutSeconds).
        if (secondsLeft is < SunChargeSeconds and > BlackoutSeconds) Boss.Shake((1 - secondsLeft / SunChargeSeconds) * 0.2f + 0.05f);
        if (secondsLeft < SunChargeSeconds && !eclipse.IsSunCharging)
        {
            eclipse.IsSunCharging = true;
            GameSfx.Play("chargeUp");
        }
        if (secondsLeft <= 0) BurstSun(eclipse);
    }

    private void BurstSun(EclipseAttack eclipse)
    {
        // The sun kills a hero outside of the bat's shadow (SafeArea). The bat lands in the middle of the shadow and damages a hero who is near
        // that point (DiveArea). So he is unharmed only in the outer part of the shadow.
        eclipse.SecondsSinceBurst = 0;
        Boss.Shake(strength: 1);
        Boss.Burst(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, radiusX: EclipseDiveRadiusPx, radiusY: 0.5f * EclipseDiveRadiusPx, count: 10, size: 200);
        Boss.Chips(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, count: 8, force: 1.2f);
        GameSfx.Play("eclipseBoom");
        AddBeams(eclipse);
        groundEffects.Scorch = CreateScorch(eclipse.ShadowPosition);
        var hasBatHitHero = HitHero(Bat, eclipse.DiveArea, EclipseDiveDamageFactor);
        if (!hasBatHitHero && !IsHeroIn(eclipse.SafeArea) && !Boss.IsIgnoringHero) GameField.Instance?.HeroHealth?.Smite(Boss.ArenaToWorld(HeroPosition));
    }

    private void AddBeams(EclipseAttack eclipse)
    {
        const float FarthestDistance = 1500, MinDelay = 0.04f;
        for (var tries = 0; tries < 400 && eclipse.Beams.Count < BeamCount; tries++)
        {
            var at = new Vector2(RandForVisuals(Area.Left - 60, Area.Right + 60), RandForVisuals(Area.Bottom - 40, Area.Top));
            // No beam strikes the bat's shadow, because the hero is safe there.
            if (GroundGeometry.GetDistance(at, eclipse.ShadowPosition) < ShadowRadiusPx + 40) continue;
            // The dragon is the sun, and its light spreads from there. So beams that are farther away strike later.
            var delay = RandForVisuals(0, 0.06f) + GroundGeometry.GetDistance(Dragon.Position, at) / FarthestDistance * MaxSunBeamDelaySeconds + MinDelay;
            eclipse.Beams.Add(new Beam { Position = at, WidthPx = RandForVisuals(40, 72), SecondsFromBurstToBeam = delay });
        }
    }

    private sealed class EclipseAttack
    {
        public Vector2 ShadowPosition;
        public float ShadowMoveAngle, NextShadowMoveAngle;

        /// <summary>Time from the bat's screech until the shadow turns. 0 or less while no turn is announced.</summary>
        public float SecondsUntilDirectionChange;

        public float SecondsUntilNextBatScreech, SecondsUntilNextBloodDrop = 1.4f;
        public float ElapsedSeconds, SecondsSinceBurst = -1;
        public bool IsSunCharging;
        public readonly List<Beam> Beams = [];

        public bool HasBurst => SecondsSinceBurst >= 0;
        public bool HasBurstLightEnded => SecondsSinceBurst >= SunBurstLightSeconds;
        public Ring SafeArea => new(ShadowPosition, 0, SafeShadowRadiusPx);
        public Disc DiveArea => new(ShadowPosition, EclipseDiveRadiusPx);
    }

    private struct Beam
    {
        public Vector2 Position;
        public float WidthPx, SecondsFromBurstToBeam;
        public bool HasStruck;
    }
}
