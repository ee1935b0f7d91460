using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses.Penguin;

// On hard, every second round in a rage: a storm drives the hero into a ring, and crystals close it. He can break only one of them. If he is
// still inside when the time is over, he freezes.
//
// States:
//   prisonSlide     The penguin slides to its place.
//   prisonSafe      The storm blows. The hero has to enter the ring.
//   prisonSet       The crystals rise.
//   prisonEscape    The hero has to break a crystal and leave the ring.
//   prisonBlast     The ring freezes.
public sealed partial class PenguinBrain
{
    private const float MaxSlideSeconds = 3;
    private const float SlidePxPerSecond = 700;
    private const float RingRadiusPx = 220;
    private const float StormHarmlessSeconds = 1;
    private const float StormHitIntervalSeconds = 0.5f;
    private const float StormDamageFactor = 0.5f;

    // The crystals rise when the hero is in the ring, but not before the minimum. After the maximum, they rise even if he is outside.
    private const float MinStormSecondsBeforeCrystals = 0.6f;
    private const float MaxStormSecondsBeforeCrystals = 6;

    private const float CrystalIntervalSeconds = 0.15f;
    private const float CrystalRiseSeconds = 0.15f;
    private const float AllCrystalsRiseSeconds = 1.45f;
    private const float PrisonEscapeSeconds = 5;
    private const float FreezeSeconds = 2.5f;
    private const float IceHitIntervalSeconds = 0.25f;
    private const float IceHitShareOfMaxHp = 0.08f;
    private const int IceHitsPerFreeze = 10;
    private const int CrystalCount = 8;
    private const int CrystalHp = 5;
    private const float HalfAngleBetweenCrystals = MathF.PI / CrystalCount;

    private static readonly Vector2 SlideTarget = new(ArenaCenter.X, Area.Top - 150), RingCenter = SlideTarget - new Vector2(0, 430);

    private static readonly Ring RingArea = new(RingCenter, 0, RingRadiusPx), StormArea = new(RingCenter, RingRadiusPx, float.MaxValue);

    private readonly List<Crystal> crystals = [];
    private float secondsSinceStormBegan;
    private int iceHitsOnHero;
    private bool wasHeroInRingWhenItClosed;
    private bool isHeroFrozen;

    private bool IsHeroInRing => IsHeroIn(RingArea);

    private void BeginPrisonAttack()
    {
        RemoveCrystals();
        FaceTowards(ArenaCenter.X);
        SetState("prisonSlide", MaxSlideSeconds);
        Boss.Anim("Move", speed: 1.6f);
    }

    private void SlideToTarget(float dt)
    {
        if (RestartParticleTimerIfDue(0.06f)) Boss.Puff(Boss.X + RandForVisuals(-40, 40), Boss.Y + RandForVisuals(-10, 10), size: 80, life: 0.35f);
        var way = SlideTarget - BossPosition;
        var (distance, step) = (way.Length(), SlidePxPerSecond * dt);
        // If the penguin hasn't arrived after MaxSlideSeconds, put it at its target at once.
        if (distance > step && StateSecondsLeft > 0)
        {
            Boss.X += way.X * step / distance;
            Boss.Y += way.Y * step / distance;
            return;
        }
        // The penguin has arrived, and begins a storm.
        (Boss.X, Boss.Y, Boss.Facing) = (SlideTarget.X, SlideTarget.Y, 1);
        Boss.Replay("Skill");
        Boss.Shake(strength: 0.25f);
        GameSfx.Play("windIn");
        SetState("prisonSafe", MaxStormSecondsBeforeCrystals);
        (secondsSinceStormBegan, secondsUntilAttackHitsAgain) = (0, StormHarmlessSeconds);
    }

    private void UpdateStorm(float dt)
    {
        secondsSinceStormBegan += dt;
        secondsUntilAttackHitsAgain -= dt;
        if (secondsUntilAttackHitsAgain <= 0 && IsHeroIn(StormArea))
        {
            // Each hit of the storm counts. Otherwise the hero could stay outside of the ring while he is invincible after a hit. The hit comes from
            // above him on the screen, so it knocks him towards the lower edge and a little to one side.
            secondsUntilAttackHitsAgain = StormHitIntervalSeconds;
            HurtEvenIfInvincible(StormDamageFactor, HeroPosition.X + RandForVisuals(-30, 30), HeroPosition.Y + 40);
        }
        if (RandForVisuals(0, 1) < 0.7f)
            Boss.Puff(RandForVisuals(Area.Left, Area.Right), RandForVisuals(Area.Bottom, Area.Top), size: 70, life: 0.3f,
                velocityX: RandForVisuals(-200, 200), velocityY: -120);
        var hasHeroEnteredRing = secondsSinceStormBegan > MinStormSecondsBeforeCrystals && IsHeroInRing;
        if (hasHeroEnteredRing || StateSecondsLeft <= 0) PlaceCrystals();
    }

    private void PlaceCrystals()
    {
        // Remember whether the hero is inside or outside of the ring. He will have to stay there until he breaks a crystal.
        wasHeroInRingWhenItClosed = IsHeroInRing;
        // The crystals stand in a ring. He faces the gap between the first and the last one.
        var firstAngle = GetAngle(RingCenter.X, RingCenter.Y, HeroPosition.X, HeroPosition.Y) + HalfAngleBetweenCrystals;
        for (var i = 0; i < CrystalCount; i++)
        {
            var angle = firstAngle + 2 * HalfAngleBetweenCrystals * i;
            var at = GetPointAt(RingCenter.X, RingCenter.Y, angle, RingRadiusPx);
            // The age begins below zero, so that the crystals rise one after another.
            var crystal = new Crystal(this) { AngleFromRingCenter = angle, Position = at, AgeSeconds = -CrystalIntervalSeconds * i };
            crystals.Add(crystal);
            FieldHittables.Add(crystal);
        }
        SetState("prisonSet", AllCrystalsRiseSeconds);
    }

    private void BeginTimeToEscape()
    {
        var breakable = RandInt(0, crystals.Count);
        for (var i = 0; i < crystals.Count; i++) crystals[i].IsUnbreakable = i != breakable;
        Boss.Shake(strength: 0.15f);
        GameSfx.Play("magic");
        SetState("prisonEscape", PrisonEscapeSeconds);
    }

    private void UpdateCrystals(float dt)
    {
        foreach (var crystal in crystals)
        {
            var isBeginningToRise = crystal.AgeSeconds <= 0 && crystal.AgeSeconds + dt > 0;
            if (isBeginningToRise) GameSfx.Play("crystalRise", volume: 0.7f);
            crystal.AgeSeconds += dt;
            crystal.HitFlashStrength = MathF.Max(crystal.HitFlashStrength - 4 * dt, 0);
        }
    }

    private void HitCrystal(Crystal crystal)
    {
        var (x, y) = (crystal.Position.X, crystal.Position.Y);
        crystal.HitFlashStrength = 1;
        if (crystal.IsUnbreakable)
        {
            Boss.Chips(x, y + 40, count: 2, force: 0.4f);
            GameSfx.Play("clank");
            return;
        }
        crystal.Hp--;
        Boss.Burst(x, y + 40, radiusX: 30, radiusY: 15, count: 4, size: 100);
        Boss.Shake(strength: 0.06f);
        GameSfx.Play(crystal.IsBroken ? "break_ice" : "hit");
        if (!crystal.IsBroken) return;
        FieldHittables.Remove(crystal);
        Boss.Burst(x, y + 40, radiusX: 60, radiusY: 30, count: 10, size: 170);
        Boss.Chips(x, y, count: 8, force: 1);
        Boss.Shake(strength: 0.2f);
    }

    private void StopHeroAtRing()
    {
        if (crystals.Count == 0 || Boss.State == "prisonBlast") return;
        var (angle, distance) = (GetAngle(RingCenter.X, RingCenter.Y, HeroPosition.X, HeroPosition.Y), GroundGeometry.GetDistance(HeroPosition, RingCenter));
        // The hero may pass where a crystal is broken.
        foreach (var crystal in crystals)
            if (crystal.IsBroken && MathF.Abs(WrapAngle(angle - crystal.AngleFromRingCenter)) < HalfAngleBetweenCrystals) return;
        // Everywhere else, move him back to the side of the ring on which he was when the crystals rose.
        var edge = wasHeroInRingWhenItClosed ? RingRadiusPx - HeroFootRadiusPx : RingRadiusPx + HeroFootRadiusPx;
        var isOnHisSide = wasHeroInRingWhenItClosed ? distance <= edge : distance >= edge;
        if (isOnHisSide) return;
        var at = GetPointAt(RingCenter.X, RingCenter.Y, angle, edge);
        MoveHeroTo(at.X, at.Y);
    }

    private void FillPrisonWithIce()
    {
        isHeroFrozen = IsHeroInRing;
        (iceHitsOnHero, secondsUntilAttackHitsAgain) = (0, 0);
        Boss.Shake(strength: 0.35f);
        GameSfx.Play("iceBoom");
        if (isHeroFrozen)
        {
            GameField.Instance?.Hero?.Root(FreezeSeconds, RootKind.Ice);
            GameField.Instance?.HeroHealth?.CancelKnock();
            // Remember that the ice holds the hero. Otherwise FreeHero wouldn't release him if the fight ended early.
            heroHeldSecondsLeft = FreezeSeconds;
        }
        // Now it is too late to break a crystal of the prison.
        foreach (var crystal in crystals) FieldHittables.Remove(crystal);
        SetState("prisonBlast", FreezeSeconds);
    }

    private void UpdateFreezing(float dt)
    {
        secondsUntilAttackHitsAgain -= dt;
        if (isHeroFrozen && iceHitsOnHero < IceHitsPerFreeze && secondsUntilAttackHitsAgain <= 0 && GameField.Instance?.HeroHealth is { } health)
        {
            secondsUntilAttackHitsAgain = IceHitIntervalSeconds;
            iceHitsOnHero++;
            // After each hit, the hero is invincible for a while. End this, so that the next hit counts, too. None may knock him out of the ice.
            health.ClearInvincible();
            HurtHero(IceHitShareOfMaxHp * health.MaxHp, HeroPosition.X, HeroPosition.Y + 40);
            health.CancelKnock();
        }
        if (StateSecondsLeft > 0) return;
        // The time is over. Break the ice and the crystals, and end the round.
        GameSfx.Play("break_ice");
        foreach (var crystal in crystals)
        {
            Boss.Burst(crystal.Position.X, crystal.Position.Y, radiusX: 40, radiusY: 20, count: 6, size: 120);
            Boss.Chips(crystal.Position.X, crystal.Position.Y, count: 5, force: 0.8f);
        }
        RemoveCrystals();
        heroHeldSecondsLeft = 0;
        EndRound(RestAfterRageSecondsByDifficulty[Difficulty]);
    }

    /// <summary>Frees the hero from the ice. Otherwise it could hold him after the fight.</summary>
    private void FreeHero()
    {
        if (heroHeldSecondsLeft > 0) GameField.Instance?.Hero?.ReleaseHero(RootKind.Ice);
        heroHeldSecondsLeft = 0;
    }

    private void RemoveCrystals()
    {
        foreach (var crystal in crystals) FieldHittables.Remove(crystal);
        crystals.Clear();
    }

    private sealed class Crystal(PenguinBrain owner) : IFieldHittable
    {
        /// <summary>Direction from the middle of the ring, in radians.</summary>
        public float AngleFromRingCenter;
        public Vector2 Position;
        public float AgeSeconds, HitFlashStrength;
        public int Hp = CrystalHp;
        public bool IsUnbreakable;

        public bool IsBroken => Hp <= 0;
        public float RiseProgress => Math.Clamp(AgeSeconds / CrystalRiseSeconds, 0, 1);

        public Vector2 HitPos => owner.Boss.ArenaToWorld(Position);
        public float HitRadius => 30 / 86.4f;
        public bool CanHit => !IsBroken && RiseProgress >= 1 && owner.Boss.State == "prisonEscape";
        public bool Targetable => CanHit;

        /// <summary>The hero attacks by himself. He strikes the breakable crystal before he casts spells, because only it lets him out.</summary>
        public bool ShouldHeroHitBeforeCasting => !IsUnbreakable;

        /// <summary>Counts a hit. Its damage makes no difference.</summary>
        public void Hit(int damage, bool big, Vector2 from)
        {
            if (CanHit) owner.HitCrystal(this);
        }
    }
}
