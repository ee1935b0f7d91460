/*
 * Runs the rain attack as three states in a row: shooting up, rain, and a wait for the last shots
 * to land. BeginRain resets the counters, and UpdateRain then only decides when and where
 * something falls, by adding entries to fallingShots. UpdateAlways moves both lists of shots in
 * each state, so shots that are still falling land after the rain has ended. Update ends the round
 * once fallingShots is empty, so entries must not stay in that list.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// In every second rage round on hard, the cactus shoots spikes and nuts into the sky, and they rain down. Small cacti hatch from the nuts.
public sealed partial class CrystalBrain
{
    private const float ShootUpSeconds = 1.1f;
    private const float RainSeconds = 4;
    private const float RestAfterRainSeconds = 2;
    private const float FallingSpikesPerSecond = 10;

    // This share of the spikes falls near the hero, at most this far away from him. The others fall anywhere in the arena.
    private const float ShareOfSpikesNearHero = 0.33f, NearHeroRadiusPx = 300;

    private const float FallingSpikeHitRadiusPx = 45;
    private const float FallingSpikeWarningSeconds = 0.6f;
    private const float FallingSpikeDamageFactor = 0.4f;
    private const float FallingNutHitRadiusPx = 110;
    private const float FallingNutWarningSeconds = 0.9f;
    private const float FallingNutDamageFactor = 0.7f;
    /// <summary>
    /// A landed shot stays in fallingShots this long, which also delays the end of the round. A
    /// spike added at the very end of the rain is gone about 0.6 + 0.35 = 0.95 seconds later.
    /// </summary>
    private const float RemovalDelayAfterLandingSeconds = 0.35f;
    private const float RisingShotsPerSecond = 30;
    /// <summary>
    /// Shots start at 0.8 * 487 = 390 and rise at 1400 to 1900 per second, so they reach this
    /// height after about 0.7 to 1 second.
    /// </summary>
    private const float RisingShotRemovalHeightPx = 1800;

    /// <summary>
    /// Seconds since the rain state began. They must ascend, because UpdateRain waits for one entry
    /// at a time, and stay below RainSeconds, because no nuts are sent after that state.
    /// </summary>
    private static readonly float[] FallingNutTimes = [0.6f, 1.8f, 3];
    private static readonly Rect RainArea = Rect.FromEdges(158, 686, 1059, 1812);

    private readonly List<FallingShot> fallingShots = [];
    private readonly List<RisingShot> risingShots = [];
    private float secondsInRain, fallingSpikesToSpawn;
    private int fallingNutsSent;

    private void BeginRain()
    {
        SetState(ShootingUpState, ShootUpSeconds);
        FaceHero();
        Boss.Replay("Skill");
        Boss.Shake(strength: 0.2f);
        GameSfx.Play("toss", volume: 1.3f);
        (secondsInRain, fallingSpikesToSpawn, fallingNutsSent) = (0, 0, 0);
    }

    private void UpdateRain(float dt)
    {
        secondsInRain += dt;
        // A frame can be due 0.3 spikes, for example. fallingSpikesToSpawn keeps such fractions for the next frame, so that none are lost.
        for (fallingSpikesToSpawn += FallingSpikesPerSecond * dt; fallingSpikesToSpawn >= 1; fallingSpikesToSpawn--)
        {
            var target = PickFallTarget(isNearHero: Rand(0, 1) < ShareOfSpikesNearHero);
            fallingShots.Add(new FallingShot { LandingSpot = target, WarningSeconds = FallingSpikeWarningSeconds, Radius = FallingSpikeHitRadiusPx });
        }
        // A loop, because a long frame can make more than one nut due.
        while (fallingNutsSent < FallingNutTimes.Length && secondsInRain >= FallingNutTimes[fallingNutsSent])
        {
            fallingNutsSent++;
            var target = PickFallTarget(isNearHero: true);
            fallingShots.Add(new FallingShot
            {
                LandingSpot = target, WarningSeconds = FallingNutWarningSeconds, Radius = FallingNutHitRadiusPx, IsNut = true,
            });
        }
        // The change of state stops new shots, while those already in fallingShots still run
        // through their warning and land.
        if (StateSecondsLeft > 0) return;
        Boss.State = "rainEnd";
        Boss.Anim("Idle");
    }

    /// <summary>
    /// A spot near the hero but outside the area is moved to its edge.
    /// </summary>
    private Vector2 PickFallTarget(bool isNearHero) =>
        isNearHero ? Clamp(PickSpotAroundHero(minDistance: 0, NearHeroRadiusPx), RainArea) : PickSpotInside(RainArea, edgeX: 0, edgeY: 0);

    /// <summary>
    /// Adds at most one shot per frame, with a chance of 30 * dt. At 60 frames per second that is
    /// 0.5, so about 30 shots appear per second. Below 30 frames per second there are fewer.
    /// </summary>
    private void AddRisingShots(float dt)
    {
        // These shots are only decoration: they fly up and disappear. The spikes and nuts that hurt the hero fall later.
        if (RandForVisuals(0, 1) >= RisingShotsPerSecond * dt) return;
        risingShots.Add(new RisingShot
        {
            X = Boss.X + RandForVisuals(-40, 40), Y = Boss.Y, Z = 0.8f * Boss.Def.Height, Vz = RandForVisuals(1400, 1900), Vx = RandForVisuals(-120, 120),
            IsNut = RandForVisuals(0, 1) < 0.12f,
        });
    }

    private void UpdateRisingShots(float dt)
    {
        // The shots are structs, so the loop needs references into the list to change them in
        // place. Nothing may be added or removed until it ends.
        foreach (ref var shot in CollectionsMarshal.AsSpan(risingShots))
        {
            shot.Z += shot.Vz * dt;
            shot.X += shot.Vx * dt;
        }
        risingShots.RemoveAll(static shot => shot.Z > RisingShotRemovalHeightPx);
    }

    private void UpdateFallingShots(float dt)
    {
        // LandNut and LandSpike run inside this loop, so neither may add to or remove from
        // fallingShots.
        foreach (ref var shot in CollectionsMarshal.AsSpan(fallingShots))
        {
            shot.AgeSeconds += dt;
            // HasLanded limits each shot to one hit, although it stays in the list for a while
            // after landing.
            if (shot.HasLanded || shot.AgeSeconds < shot.WarningSeconds) continue;
            shot.HasLanded = true;
            if (shot.IsNut) LandNut(shot);
            else LandSpike(shot);
        }
        // Even in a very long frame no hit is lost, because the loop above lands a shot before its
        // age is checked here.
        fallingShots.RemoveAll(static shot => shot.AgeSeconds > shot.WarningSeconds + RemovalDelayAfterLandingSeconds);
    }

    private void LandNut(in FallingShot nut)
    {
        Boss.Shake(strength: 0.12f);
        GameSfx.Play("seedPop");
        Boss.Burst(nut.LandingSpot.X, nut.LandingSpot.Y, radiusX: 0.6f * nut.Radius, radiusY: 0.3f * nut.Radius, count: 7, size: 140);
        Boss.Chips(nut.LandingSpot.X, nut.LandingSpot.Y, count: 5, force: 0.8f);
        HitHeroIn(nut.HitArea, FallingNutDamageFactor);
        GrowBush(nut.LandingSpot);
        CallMinion(MinionTemplate, MaxMinions, nut.LandingSpot.X, nut.LandingSpot.Y);
    }

    private void LandSpike(in FallingShot spike)
    {
        if (RandForVisuals(0, 1) < 0.4f) Boss.Chips(spike.LandingSpot.X, spike.LandingSpot.Y, count: 2, force: 0.5f);
        GameSfx.Play("spikeHit", volume: 0.6f);
        HitHeroIn(spike.HitArea, FallingSpikeDamageFactor);
    }

    private struct FallingShot
    {
        public Vector2 LandingSpot;
        /// <summary>
        /// The age starts at 0 when the warning begins, and the shot lands when it reaches
        /// WarningSeconds.
        /// </summary>
        public float AgeSeconds, WarningSeconds, Radius;
        public bool IsNut, HasLanded;

        public readonly Disc HitArea => new(LandingSpot, Radius);
    }

    private struct RisingShot
    {
        /// <summary>
        /// Y stays fixed while Z, the height, grows, so there is no speed for Y.
        /// </summary>
        public float X, Y, Z, Vx, Vz;
        public bool IsNut;
    }
}
