using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses.Penguin;

// A storm drives the hero into a circle that crystals close. Only one of them can be broken; whoever is still inside when the
// time is up freezes.
public sealed partial class PenguinBrain
{
    private const float SlideTime = 3, SlideSpeed = 700, RingR = 220, EnterTime = 6, EnterLeast = 0.6f,
        StormFree = 1, StormTick = 0.5f, StormDamage = 0.5f;
    private const float CrystalGap = 0.15f, CrystalRise = 0.15f, SetTime = 1.45f, EscapeTime = 5;
    private const float FreezeTime = 2.5f, FreezePart = 0.08f, FreezeTick = 0.25f;
    private const int CrystalCount = 8, CrystalHp = 5, FreezeTicks = 10;
    private const float Sector = MathF.PI / CrystalCount;

    private static readonly Vector2 SlideTo = new(Center.X, Area.Top - 150), RingCenter = SlideTo - new Vector2(0, 430);

    /// <summary>What shelters from the storm, and freezes at the end.</summary>
    private static readonly Ring Circle = new(RingCenter, 0, RingR), Storm = new(RingCenter, RingR, float.MaxValue);

    private readonly List<Crystal> crystals = [];
    private float stormed;
    private int freezes;

    /// <summary>Whether the hero was in the circle when it closed, and when it froze.</summary>
    private bool inside, caught;

    private bool HeroInRing => IsHeroIn(Circle);

    private void ToPrison()
    {
        ClearCrystals();
        B.FaceBoss(Center.X - B.X);
        (B.State, B.T) = ("prisonSlide", SlideTime);
        B.Anim("Move", 1.6f);
    }

    private void Slide(float dt)
    {
        if (B.DustT <= 0)
        {
            B.DustT = 0.06f;
            B.Puff(B.X + RandForLooks(-40, 40), B.Y + RandForLooks(-10, 10), 80, 0.35f);
        }
        var way = SlideTo - BossPosition;
        var (far, step) = (way.Length(), SlideSpeed * dt);
        if (far > step && B.T > 0)
        {
            B.X += way.X * step / far;
            B.Y += way.Y * step / far;
            return;
        }
        (B.X, B.Y, B.Facing) = (SlideTo.X, SlideTo.Y, 1);
        B.Replay("Skill");
        B.Shake(0.25f);
        GameSfx.Play("windIn");
        (B.State, B.T) = ("prisonSafe", EnterTime);
        (stormed, tick) = (0, StormFree);
    }

    private void StepStorm(float dt)
    {
        stormed += dt;
        tick -= dt;
        if (tick <= 0 && IsHeroIn(Storm))
        {
            tick = StormTick;
            HurtForSure(StormDamage, Hx + RandForLooks(-30, 30), Hy + 40);
        }
        if (RandForLooks(0, 1) < 0.7f)
            B.Puff(RandForLooks(Area.Left, Area.Right), RandForLooks(Area.Bottom, Area.Top), 70, 0.3f, RandForLooks(-200, 200), -120);
        if (B.T <= 0 || stormed > EnterLeast && HeroInRing) PlaceCrystals();
    }

    /// <summary>Around the circle, the hero between two of them.</summary>
    private void PlaceCrystals()
    {
        inside = HeroInRing;
        var first = GetAngle(RingCenter.X, RingCenter.Y, Hx, Hy) + Sector;
        for (var i = 0; i < CrystalCount; i++)
        {
            var a = first + 2 * Sector * i;
            var crystal = new Crystal(this) { Angle = a, At = GetPointAt(RingCenter.X, RingCenter.Y, a, RingR), T = -CrystalGap * i };
            crystals.Add(crystal);
            FieldHittables.Add(crystal);
        }
        (B.State, B.T) = ("prisonSet", SetTime);
    }

    private void ShutPrison()
    {
        var weak = RandInt(0, crystals.Count);
        for (var i = 0; i < crystals.Count; i++) crystals[i].Red = i != weak;
        B.Shake(0.15f);
        GameSfx.Play("magic");
        (B.State, B.T) = ("prisonEscape", EscapeTime);
    }

    private void StepCrystals(float dt)
    {
        foreach (var crystal in crystals)
        {
            if (crystal.T <= 0 && crystal.T + dt > 0) GameSfx.Play("crystalRise", 0.7f);
            crystal.T += dt;
            crystal.Flash = MathF.Max(crystal.Flash - 4 * dt, 0);
        }
    }

    private void Strike(Crystal crystal)
    {
        var (x, y) = (crystal.At.X, crystal.At.Y);
        crystal.Flash = 1;
        if (crystal.Red)
        {
            B.Chips(x, y + 40, 2, 0.4f);
            GameSfx.Play("clank");
            return;
        }
        crystal.Hp--;
        B.Burst(x, y + 40, 30, 15, 4, 100);
        B.Shake(0.06f);
        GameSfx.Play(crystal.Broke ? "break_ice" : "hit");
        if (!crystal.Broke) return;
        FieldHittables.Remove(crystal);
        B.Burst(x, y + 40, 60, 30, 10, 170);
        B.Chips(x, y, 8, 1);
        B.Shake(0.2f);
    }

    /// <summary>The ring is a wall from both sides, but for the gap of a broken crystal.</summary>
    private void HoldInRing()
    {
        if (crystals.Count == 0 || B.State == "prisonBlast") return;
        var (angle, far) = (GetAngle(RingCenter.X, RingCenter.Y, Hx, Hy), Flat(HeroPosition, RingCenter));
        foreach (var crystal in crystals)
            if (crystal.Broke && MathF.Abs(WrapAngle(angle - crystal.Angle)) < Sector) return;
        var edge = inside ? RingR - HeroFoot : RingR + HeroFoot;
        if (inside ? far <= edge : far >= edge) return;
        var at = GetPointAt(RingCenter.X, RingCenter.Y, angle, edge);
        B.SetHero(at.X, at.Y);
    }

    private void FreezePrison()
    {
        caught = HeroInRing;
        (freezes, tick) = (0, 0);
        B.Shake(0.35f);
        GameSfx.Play("iceBoom");
        if (caught)
        {
            GameField.Instance?.Hero?.Root(FreezeTime, RootKind.Ice);
            GameField.Instance?.HeroHealth?.CancelKnock();
            heldT = FreezeTime;
        }
        foreach (var crystal in crystals) FieldHittables.Remove(crystal);
        (B.State, B.T) = ("prisonBlast", FreezeTime);
    }

    private void StepFreezing(float dt)
    {
        tick -= dt;
        if (caught && freezes < FreezeTicks && tick <= 0 && GameField.Instance?.HeroHealth is { } health)
        {
            tick = FreezeTick;
            freezes++;
            health.ClearInvincible();
            B.Hurt(FreezePart * health.MaxHp, Hx, Hy + 40);
            health.CancelKnock();
        }
        if (B.T > 0) return;
        GameSfx.Play("break_ice");
        foreach (var crystal in crystals)
        {
            B.Burst(crystal.At.X, crystal.At.Y, 40, 20, 6, 120);
            B.Chips(crystal.At.X, crystal.At.Y, 5, 0.8f);
        }
        ClearCrystals();
        heldT = 0;
        B.Breath(RageRest[D]);
    }

    /// <summary>No ice outlasts the fight.</summary>
    private void LetGo()
    {
        if (heldT > 0) GameField.Instance?.Hero?.Unbind(RootKind.Ice);
        heldT = 0;
    }

    private void ClearCrystals()
    {
        foreach (var crystal in crystals) FieldHittables.Remove(crystal);
        crystals.Clear();
    }

    private sealed class Crystal(PenguinBrain owner) : IFieldHittable
    {
        public Vector2 At;

        /// <summary>From the middle of the ring.</summary>
        public float Angle;

        /// <summary>Below 0 it hasn't come yet.</summary>
        public float T;

        /// <summary>1 at a blow, then fading.</summary>
        public float Flash;

        public int Hp = CrystalHp;

        /// <summary>Nothing breaks it.</summary>
        public bool Red;

        public bool Broke => Hp <= 0;

        public float Up => Math.Clamp(T / CrystalRise, 0, 1);

        public Vector2 HitPos => owner.B.Paint.U(At.X, At.Y);

        public float HitRadius => 30 / 86.4f;

        public bool CanHit => !Broke && Up >= 1 && owner.B.State == "prisonEscape";

        public bool Targetable => CanHit;

        /// <summary>It is the only way out.</summary>
        public bool IsHitBeforeSpells => !Red;

        /// <summary>Each blow counts alike.</summary>
        public void Hit(int damage, bool big, Vector2 from)
        {
            if (CanHit) owner.Strike(this);
        }
    }
}
