using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// On hard, every second round in a rage: the cactus shoots spikes and nuts into the sky, and they rain down again.
public sealed partial class CrystalBrain
{
    private const float ShootUpSeconds = 1.1f;
    private const float RainSeconds = 4;
    private const float RestAfterRainSeconds = 2;
    private const float DropsPerSecond = 10;

    /// <summary>Share of the spikes that fall near the hero. The others fall anywhere in the arena.</summary>
    private const float NearDropShare = 0.33f;

    /// <summary>Greatest distance from the hero at which a spike still counts as near him.</summary>
    private const float NearDropDistancePx = 300;

    private const float DropRadiusPx = 45;
    private const float DropWarningSeconds = 0.6f;
    private const float DropDamageFactor = 0.4f;
    private const float NutDropRadiusPx = 110;
    private const float NutDropWarningSeconds = 0.9f;
    private const float NutDropDamageFactor = 0.7f;
    private const float DropRemovalDelaySeconds = 0.35f;
    private const float RisingThingsPerSecond = 30;
    private const float MaxRisingHeightPx = 1800;

    /// <summary>Times at which the nuts begin to fall.</summary>
    private static readonly float[] NutDropTimes = [0.6f, 1.8f, 3];

    private static readonly Rect RainArea = Rect.FromEdges(158, 686, 1059, 1812);

    private readonly List<Drop> drops = [];
    private readonly List<RisingThing> risingThings = [];
    private float secondsInRain, dropsDue;
    private int nutDropCount;

    private void BeginRain()
    {
        SetState("rainUp", ShootUpSeconds);
        FaceHero();
        B.Replay("Skill");
        B.Shake(0.2f);
        GameSfx.Play("toss", 1.3f);
        (secondsInRain, dropsDue, nutDropCount) = (0, 0, 0);
    }

    private void UpdateRain(float dt)
    {
        secondsInRain += dt;
        // Add the spikes that have become due since the last frame.
        for (dropsDue += DropsPerSecond * dt; dropsDue >= 1; dropsDue--)
            drops.Add(new Drop { At = PickDropSpot(Rand(0, 1) < NearDropShare), WarningSeconds = DropWarningSeconds, Radius = DropRadiusPx });
        // Add the nuts whose time has come.
        for (; nutDropCount < NutDropTimes.Length && secondsInRain >= NutDropTimes[nutDropCount]; nutDropCount++)
            drops.Add(new Drop { At = PickDropSpot(isNearHero: true), WarningSeconds = NutDropWarningSeconds, Radius = NutDropRadiusPx, IsNut = true });
        if (StateSecondsLeft > 0) return;
        B.State = "rainEnd";
        B.Anim("Idle");
    }

    private Vector2 PickDropSpot(bool isNearHero) =>
        isNearHero ? Clamp(PickSpotAroundHero(0, NearDropDistancePx), RainArea) : PickSpotInside(RainArea, 0, 0);

    /// <summary>Adds spikes and nuts that fly into the sky. They are only decoration.</summary>
    private void AddRisingThings(float dt)
    {
        if (RandForLooks(0, 1) >= RisingThingsPerSecond * dt) return;
        risingThings.Add(new RisingThing
        {
            X = B.X + RandForLooks(-40, 40), Y = B.Y, Z = 0.8f * B.Def.Height, Vz = RandForLooks(1400, 1900), Vx = RandForLooks(-120, 120),
            IsNut = RandForLooks(0, 1) < 0.12f,
        });
    }

    private void UpdateRisingThings(float dt)
    {
        foreach (ref var thing in CollectionsMarshal.AsSpan(risingThings))
        {
            thing.Z += thing.Vz * dt;
            thing.X += thing.Vx * dt;
        }
        risingThings.RemoveAll(static thing => thing.Z > MaxRisingHeightPx);
    }

    private void UpdateDrops(float dt)
    {
        foreach (ref var drop in CollectionsMarshal.AsSpan(drops))
        {
            drop.Age += dt;
            if (drop.HasLanded || drop.Age < drop.WarningSeconds) continue;
            drop.HasLanded = true;
            if (drop.IsNut) LandNut(drop);
            else LandSpike(drop);
        }
        drops.RemoveAll(static drop => drop.Age > drop.WarningSeconds + DropRemovalDelaySeconds);
    }

    private void LandNut(in Drop drop)
    {
        B.Shake(0.12f);
        GameSfx.Play("seedPop");
        B.Burst(drop.At.X, drop.At.Y, 0.6f * drop.Radius, 0.3f * drop.Radius, count: 7, size: 140);
        B.Chips(drop.At.X, drop.At.Y, count: 5, force: 0.8f);
        HitHeroIn(drop.HitArea, NutDropDamageFactor);
        GrowBush(drop.At);
        CallMinion(MinionTemplate, MaxMinions, drop.At.X, drop.At.Y);
    }

    private void LandSpike(in Drop drop)
    {
        if (RandForLooks(0, 1) < 0.4f) B.Chips(drop.At.X, drop.At.Y, count: 2, force: 0.5f);
        GameSfx.Play("spikeHit", 0.6f);
        HitHeroIn(drop.HitArea, DropDamageFactor);
    }

    /// <summary>A spike or nut that falls from the sky.</summary>
    private struct Drop
    {
        public Vector2 At;
        public float Age, WarningSeconds, Radius;
        public bool IsNut, HasLanded;

        public readonly Disc HitArea => new(At, Radius);
    }

    /// <summary>A spike or nut that flies into the sky. It can't hit anything.</summary>
    private struct RisingThing
    {
        public float X, Y, Z, Vx, Vz;
        public bool IsNut;
    }
}
