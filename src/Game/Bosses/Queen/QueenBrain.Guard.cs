using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// A ring of bees turns around her. Sixteen are shot one after another, the rest fly out together as a fan.
public sealed partial class QueenBrain
{
    private const int GuardBees = 30, GuardShots = 16;

    private const float GuardR = 230, GuardSpin = MathF.PI / 9, GuardForm = 1, GuardStings = 0.8f, GuardEvery = 0.25f, GuardAimWarn = 0.45f,
        GuardAim = MathF.PI * 40 / 180, GuardAimRate = 0.5f, GuardSpeed = 760, GuardGather = 0.5f, GuardFanWarn = 0.8f,
        GuardFan = MathF.PI * 9 / 180, GuardFanSpeed = 900, GuardFanFrom = 150, GuardFanLine = 34, GuardRest = 2;

    private const float GuardRingDamage = 0.5f, GuardShotDamage = 0.6f, GuardFanDamage = 0.7f;

    private Guard? guard;

    private enum GuardStep { Form, Fire, Gather, FanWarn, Fan }

    private void ToGuard() => ToFly(Center, () =>
    {
        guard = new Guard { Rot = Rand(0, MathF.Tau) };
        for (var i = 0; i < GuardBees; i++) guard.Slots.Add(new Slot { A = MathF.Tau * i / GuardBees });
        (B.State, B.T) = ("guard", 99);
        Thrust();
        GameSfx.Play("beeBuzz");
    });

    private void StepGuard(Guard g, float dt)
    {
        g.T += dt;
        g.St += dt;
        if (!g.Gathered) g.Rot += GuardSpin * dt;
        if (g.Step == GuardStep.Fire || g.Step == GuardStep.Form && g.T >= GuardStings) Sting(g);
        switch (g.Step)
        {
            case GuardStep.Form:
                if (g.St >= GuardForm) (g.Step, g.St) = (GuardStep.Fire, GuardEvery);
                break;
            case GuardStep.Fire:
                FireGuard(g, dt);
                break;
            case GuardStep.Gather:
                if (g.St < GuardGather) break;
                (g.Step, g.St) = (GuardStep.FanWarn, 0);
                B.Replay("Skill");
                GameSfx.Play("buzzWarn");
                break;
            case GuardStep.FanWarn:
                if (g.St >= GuardFanWarn) LaunchFan(g);
                break;
        }
        StepShots(g, dt);
        if (g.Step != GuardStep.Fan || g.Shots.Count > 0) return;
        guard = null;
        B.Breath(GuardRest);
    }

    /// <summary>Whoever touches the ring is stung.</summary>
    private void Sting(Guard g)
    {
        foreach (var slot in g.Slots)
        {
            if (!slot.Alive) continue;
            var at = RingPos(g, slot);
            if (!IsHeroIn(new Disc(at, BeeR))) continue;
            B.Hurt(B.Atk * GuardRingDamage, at.X, at.Y);
            return;
        }
    }

    private void FireGuard(Guard g, float dt)
    {
        var (waiting, ready) = (false, 0);
        foreach (var slot in g.Slots)
        {
            if (!slot.Alive) continue;
            if (slot.Warn <= 0)
            {
                ready++;
                continue;
            }
            slot.Warn -= dt;
            if (slot.Warn > 0) waiting = true;
            else Shoot(g, slot);
        }
        if (g.Fired < GuardShots && g.St >= GuardEvery)
        {
            g.St = 0;
            if (ready == 0) return;
            Next(g, RandInt(0, ready)).Warn = GuardAimWarn;
            g.Fired++;
            GameSfx.Play("buzzWarn", 0.7f);
        }
        else if (g.Fired >= GuardShots && !waiting) Gather(g);
    }

    /// <summary>One of the bees that aren't called yet.</summary>
    private static Slot Next(Guard g, int which)
    {
        foreach (var slot in g.Slots)
            if (slot is { Alive: true, Warn: <= 0 } && which-- == 0) return slot;
        return g.Slots[0];
    }

    private void Shoot(Guard g, Slot slot)
    {
        var p = RingPos(g, slot);
        var angle = Rand(0, 1) < GuardAimRate ? GetAngle(p.X, p.Y, Hx, Hy) + Rand(-1, 1) * GuardAim : Rand(0, MathF.Tau);
        slot.Alive = false;
        Launch(g, p, angle, GuardSpeed, GuardShotDamage);
        GameSfx.Play("beeDash");
    }

    /// <summary>Those that are left line up before her.</summary>
    private void Gather(Guard g)
    {
        (g.Step, g.St) = (GuardStep.Gather, 0);
        g.FanAim = GetAngle(B.X, B.Y, Hx, Hy);
        g.FanN = g.Slots.Count(static s => s.Alive);
        var k = 0;
        foreach (var slot in g.Slots)
        {
            if (!slot.Alive) continue;
            slot.From = RingPos(g, slot);
            var p = FanFrom(g);
            slot.To = GetPointAt(p.X, p.Y, g.FanAim + MathF.PI / 2, (k++ - (g.FanN - 1) / 2f) * GuardFanLine);
        }
        B.FaceBoss(Hx - B.X);
    }

    private void LaunchFan(Guard g)
    {
        var k = 0;
        foreach (var slot in g.Slots)
        {
            if (!slot.Alive) continue;
            slot.Alive = false;
            Launch(g, FanFrom(g), FanAngle(g, k++), GuardFanSpeed, GuardFanDamage);
        }
        (g.Step, g.St) = (GuardStep.Fan, 0);
        B.Shake(0.15f);
        GameSfx.Play("beeDash", 1.3f);
    }

    private void Launch(Guard g, Vector2 p, float angle, float speed, float damage)
    {
        g.Shots.Add(new Shot(p, angle, speed, damage));
        B.Puff(p.X, p.Y, 70, 0.3f);
    }

    private void StepShots(Guard g, float dt)
    {
        for (var i = g.Shots.Count - 1; i >= 0; i--)
        {
            var shot = g.Shots[i];
            var flown = Band.FromAngle(shot.At, shot.Way, shot.Speed * dt, BeeR);
            var hit = IsHeroIn(flown);
            if (hit) B.Hurt(B.Atk * shot.Damage, flown.To.X, flown.To.Y);
            if (hit || !Bounds(flown.To, 97)) g.Shots.RemoveAt(i);
            else g.Shots[i] = shot with { At = flown.To };
        }
    }

    private Vector2 RingPos(Guard g, Slot slot) => GetPointAt(B.X, B.Y, slot.A + g.Rot, GuardR);

    private Vector2 FanFrom(Guard g) => GetPointAt(B.X, B.Y, g.FanAim, GuardFanFrom);

    private static float FanAngle(Guard g, int i) => g.FanAim + (i - (g.FanN - 1) / 2f) * GuardFan;

    private sealed class Guard
    {
        public readonly List<Slot> Slots = [];
        public readonly List<Shot> Shots = [];
        public GuardStep Step;

        /// <summary>Since it formed, and since this step began.</summary>
        public float T, St;

        public float Rot, FanAim;
        public int Fired, FanN;

        /// <summary>The rest stands in line, and the ring doesn't turn.</summary>
        public bool Gathered => Step is GuardStep.Gather or GuardStep.FanWarn;
    }

    /// <summary>A bee of the ring.</summary>
    private sealed class Slot
    {
        public float A;

        /// <summary>Until it flies; 0 while it isn't called.</summary>
        public float Warn;

        /// <summary>Its way into the line.</summary>
        public Vector2 From, To;

        public bool Alive = true;
    }

    /// <param name="At">The ground under it.</param>
    /// <param name="Way">Its direction on the ground.</param>
    /// <param name="Speed">Of the first ones or of the fan.</param>
    /// <param name="Damage">In parts of her attack.</param>
    private readonly record struct Shot(Vector2 At, float Way, float Speed, float Damage);
}
