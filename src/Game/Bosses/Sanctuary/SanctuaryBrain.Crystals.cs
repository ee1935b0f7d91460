/*
 * Runs the crystals that the boss summons and the bombs they throw. SummonCrystals places them in
 * the arena and registers them in FieldHittables, and HitCrystal takes their hit points.
 * UpdateCrystals advances all of them each frame: a grown crystal waits, then either aims and
 * fires a laser or throws a bomb, and waits again. A crystal is held both in the list and in
 * FieldHittables, so whatever removes it must deal with both.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Sanctuary;

// On hard difficulty, the boss summons crystals. They attack until the hero breaks them, but pause while the boss is in the sky.
public sealed partial class SanctuaryBrain
{
    private const int MaxCrystalsPerSummon = 4;
    private const int MaxCrystals = 8;

    private const float MinCrystalHeroDistancePx = 250;
    private const float MinCrystalGapPx = 200;
    private const float SummonSeconds = 0.8f;
    private const float LaserIntervalSeconds = 3;
    private const float LaserAimSeconds = 0.8f;
    /// <summary>
    /// The direction is fixed for this last part of the aiming time, so the laser follows the hero
    /// for 0.5 of the 0.8 seconds and then leaves him 0.3 to step aside.
    /// </summary>
    private const float LockedLaserAngleSeconds = 0.3f;
    private const float LaserSeconds = 0.3f;
    private const float LaserWidthPx = 60;
    private const float LaserDamageFactor = 0.6f;
    private const float BombIntervalSeconds = 2;
    private const float BombFlightSeconds = 0.9f;
    private const float BombRadiusPx = 80;
    private const float BombDamageFactor = 0.5f;

    private readonly List<Crystal> crystals = [];
    private readonly List<Bomb> bombs = [];

    /// <summary>True while the boss lives. Only then can its crystals be hit.</summary>
    internal bool Alive => Boss.IsAlive && Boss.State != "dead";

    internal Vector2 ToWorld(float x, float y) => Boss.Paint.U(x, y);

    internal void HitCrystal(Crystal crystal)
    {
        // A hit makes the crystal invincible for 0.25 seconds, so that hits in quick succession
        // count once.
        if (!crystal.CanHit || crystal.InvincibleSecondsLeft > 0) return;
        crystal.Hp--;
        (crystal.InvincibleSecondsLeft, crystal.Flash) = (0.25f, 1);
        Boss.Burst(crystal.X, crystal.Y + 30, radiusX: 23, radiusY: 12, count: 3, size: 80);
        Boss.Chips(crystal.X, crystal.Y, count: 3, force: 0.7f);
        GameSfx.Play(crystal.Dead ? "break_quartz" : "clank");
        if (!crystal.Dead) return;
        // Only the registration ends here. The crystal stays in the list until UpdateCrystals
        // removes the dead ones.
        FieldHittables.Remove(crystal);
        Boss.Shake(strength: 0.1f);
        Boss.Burst(crystal.X, crystal.Y + 20, radiusX: 55, radiusY: 30, count: 8, size: 130);
        Boss.Chips(crystal.X, crystal.Y, count: 8, force: 1.1f);
        BurstSparks(crystal.X, crystal.Y + 40, count: 8);
    }

    private void SummonCrystals()
    {
        PlaceCrystals();
        SetState("summon", SummonSeconds);
        PlayCastAnimation();
        BurstSparks(HornTip.X, HornTip.Y, count: 10);
        GameSfx.Play("magic");
    }

    private void PlaceCrystals()
    {
        // Purple crystals shoot lasers, golden ones throw bombs. Begin with the colour of which there are fewer crystals.
        var purple = crystals.Count(static crystal => crystal.Purple) * 2 <= crystals.Count;
        // With six crystals standing, only two are added; with eight, none.
        var wanted = Math.Min(MaxCrystals - crystals.Count, MaxCrystalsPerSummon);
        // The limit on tries ends the search when the arena is too crowded, so fewer crystals than
        // wanted may appear. A rejected spot costs a try but doesn't change the colour.
        for (int tries = 0, added = 0; tries < 300 && added < wanted; tries++)
        {
            // Pick a random spot inside the arena, and skip it if it is too near to the hero, the boss or another crystal.
            var at = new Vector2(Rand(Area.Left + 60, Area.Right - 60), Rand(Area.Bottom + 40, Area.Top - 60));
            if (GroundGeometry.GetDistance(at, HeroPosition) < MinCrystalHeroDistancePx ||
                GroundGeometry.GetDistance(at, BossPosition) < BossFootprintRadii.X + 80 ||
                crystals.Exists(other => GroundGeometry.GetDistance(new(other.X, other.Y), at) <= MinCrystalGapPx)) continue;
            added++;
            // The random share keeps crystals from attacking in step: the first laser comes after
            // 1.05 to 3 seconds, the first bomb after 0.7 to 2. This time only runs once the
            // crystal is grown.
            var secondsUntilAttack = (purple ? LaserIntervalSeconds : BombIntervalSeconds) * Rand(0.35f, 1);
            // The age begins below zero, so that the crystals appear one after another.
            var crystal = new Crystal(this, at, purple) { AgeSeconds = -0.12f * added, SecondsUntilAttack = secondsUntilAttack };
            crystals.Add(crystal);
            FieldHittables.Add(crystal);
            purple = !purple;
        }
    }

    private void UpdateCrystals(float dt)
    {
        // A pause cancels lasers and stops the countdown to the next attack, but age,
        // invincibility and flash go on.
        var arePaused = !Alive || Boss.IsIgnoringHero || IsInSky;
        foreach (var crystal in crystals)
        {
            crystal.AgeSeconds += dt;
            crystal.InvincibleSecondsLeft -= dt;
            crystal.Flash = MathF.Max(crystal.Flash - 5 * dt, 0);
            if (arePaused) crystal.StopLaser();
            else UpdateCrystal(crystal, dt);
        }
        // Removal waits until the loop is over, because a list must not change while foreach runs
        // through it.
        crystals.RemoveAll(static crystal => crystal.Dead);
        // Bombs ignore the pause, so those already in flight still land and explode.
        UpdateBombs(dt);
    }

    private void UpdateCrystal(Crystal crystal, float dt)
    {
        // Risen makes the sound play once. If the age passes zero during a pause, the sound comes
        // when the pause ends.
        if (crystal.AgeSeconds >= 0 && !crystal.Risen)
        {
            crystal.Risen = true;
            GameSfx.Play("crystalRise", volume: 0.8f);
        }
        if (crystal.Dead || !crystal.IsGrown) return;
        if (crystal.IsFiring) UpdateFiringLaser(crystal, dt);
        else if (crystal.IsAiming) AimLaser(crystal, dt);
        else
        {
            crystal.SecondsUntilAttack -= dt;
            if (crystal.SecondsUntilAttack > 0) return;
            if (crystal.ShootsLaser)
            {
                crystal.SecondsSinceAimBegan = 0;
                // The laser starts out pointing straight at the hero, so AimLaser only has to
                // follow his movement.
                crystal.LaserAngle = MathF.Atan2(HeroPosition.Y - crystal.Y, HeroPosition.X - crystal.X);
                GameSfx.Play("beamCharge", volume: 0.5f);
            }
            else ThrowBomb(crystal);
        }
    }

    /// <summary>
    /// The hit test and the warning both use this beam, so they agree on its place, angle and
    /// width.
    /// </summary>
    private static Beam GetLaser(Crystal crystal) => new(new(crystal.X, crystal.Y), crystal.LaserAngle, LaserWidthPx);

    private void UpdateFiringLaser(Crystal crystal, float dt)
    {
        crystal.LaserSecondsLeft -= dt;
        // The laser counts as a hit even if the hero loses no hit points, for example because he is invincible.
        if (!crystal.LaserHit && IsHeroIn(GetLaser(crystal)))
        {
            crystal.LaserHit = true;
            HurtHero(Boss.Atk * LaserDamageFactor, HeroPosition.X, HeroPosition.Y);
        }
        // The wait begins when the laser ends, so a full cycle takes 3 + 0.8 + 0.3 = 4.1 seconds.
        if (crystal.LaserSecondsLeft <= 0) crystal.SecondsUntilAttack = LaserIntervalSeconds;
    }

    private void AimLaser(Crystal crystal, float dt)
    {
        crystal.SecondsSinceAimBegan += dt;
        // Turn the laser gradually towards the hero, until its direction is fixed.
        if (crystal.SecondsSinceAimBegan < LaserAimSeconds - LockedLaserAngleSeconds)
        {
            var angleToHero = MathF.Atan2(HeroPosition.Y - crystal.Y, HeroPosition.X - crystal.X);
            // Each frame closes a share of the remaining angle, about 13% at 60 frames a second;
            // the limit of 1 prevents overshooting in a long frame. Wrapping takes the short way
            // round: from 3 to −3 radians is a turn of about 0.28, not −6.
            crystal.LaserAngle += MathF.Min(8 * dt, 1) * WrapAngle(angleToHero - crystal.LaserAngle);
        }
        if (crystal.SecondsSinceAimBegan < LaserAimSeconds) return;
        crystal.BeginFiring(LaserSeconds);
        Boss.Shake(strength: 0.1f);
        GameSfx.Play("beam", volume: 0.6f);
        BurstSparks(crystal.X, crystal.Y + 50, count: 5);
    }

    private void ThrowBomb(Crystal crystal)
    {
        crystal.SecondsUntilAttack = BombIntervalSeconds;
        // The landing spot is where the hero stands at the throw. It doesn't follow him, so he can
        // walk out of the blast during the flight.
        bombs.Add(new Bomb { ThrowStart = new Vector2(crystal.X, crystal.Y + 70), LandingSpot = HeroPosition });
        BurstSparks(crystal.X, crystal.Y + 60, count: 3);
        GameSfx.Play("pop");
    }

    private void UpdateBombs(float dt)
    {
        // Bomb is a struct, so the loop needs references into the list; a plain copy would lose
        // the new age. The list must not grow or shrink while the span is in use.
        foreach (ref var bomb in CollectionsMarshal.AsSpan(bombs))
        {
            bomb.AgeSeconds += dt;
            if (bomb.AgeSeconds < BombFlightSeconds) continue;
            var at = bomb.LandingSpot;
            Boss.Shake(strength: 0.1f);
            GameSfx.Play("starBoom", volume: 0.7f);
            Boss.Burst(at.X, at.Y, radiusX: 0.7f * BombRadiusPx, radiusY: 0.35f * BombRadiusPx, count: 6, size: 90);
            BurstSparks(at.X, at.Y + 30, count: 6);
            HitHeroIn(bomb.BlastArea, BombDamageFactor);
        }
        // This is the same limit as in the loop, so a bomb that has just exploded is gone before
        // the next frame and can't explode twice.
        bombs.RemoveAll(static b => b.AgeSeconds >= BombFlightSeconds);
    }

    private void ClearCrystals()
    {
        // Unregister the crystals before clearing the list, which is what tells us which ones to
        // remove.
        foreach (var crystal in crystals) FieldHittables.Remove(crystal);
        crystals.Clear();
        bombs.Clear();
    }

    private struct Bomb
    {
        public Vector2 ThrowStart, LandingSpot;
        public float AgeSeconds;

        public readonly Disc BlastArea => new(LandingSpot, BombRadiusPx);
    }
}
