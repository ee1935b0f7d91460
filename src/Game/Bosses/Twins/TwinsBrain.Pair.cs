using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses.Twins;

// What the two share: hit points, whom the hero reaches, and what becomes of them.
public sealed partial class TwinsBrain
{
    /// <summary>Below this a body is in the way.</summary>
    private const float Low = 16;

    /// <summary>The share of its bites that heals the bat; all of it while it rages.</summary>
    private const float Steal = 0.5f, MoonSteal = 1;

    /// <summary>Where the words about who flees begin to rise, so that they stay below its feet and the hero's.</summary>
    private const float FleeBelow = 190;

    /// <summary>Whom the hero's blows reach.</summary>
    internal Twin Focus { get; private set; } = null!;

    /// <summary>The sum as it was before the hero's last blows.</summary>
    private float lastHp;

    /// <summary>Since the one who is alone began to flee.</summary>
    private float fleeT;

    /// <summary>
    /// Its body hurts and pushes. Who falls only strikes where it lands: a touch just before would leave the hero safe from the blow.
    /// </summary>
    private bool IsInTheWay(Twin tw) => tw is { Dead: false, Z: <= Low, St: not "dive" } && now.Eclipse is not { Burst: false };

    private Twin Other(Twin tw) => tw == Bat ? Dragon : Bat;

    /// <summary>While nobody fights they keep their places beside each other, wherever the pair walks.</summary>
    private void GoHome(float dt)
    {
        var moved = new Vector2(B.X - 608, B.Y - 1464);
        foreach (var tw in twins)
        {
            tw.Z = 0;
            tw.At = Vector2.Lerp(tw.At, tw.Home + moved, MathF.Min(3 * dt, 1));
            if (!tw.Dead) tw.Play(B.Asleep ? "Sleep" : "Idle", B.Asleep ? 0.45f : 1);
        }
        lastHp = B.Hp;
        SyncLoops();
    }

    /// <summary>They open their eyes.</summary>
    private void WakeUp()
    {
        foreach (var tw in twins)
        {
            if (tw.Dead) continue;
            tw.FaceTo(Hx);
            tw.Play("Idle", B.WakeAnimationSpeed);
        }
    }

    /// <summary>The twin in focus bears the blows; what is too much for it is lost.</summary>
    private void SyncHp()
    {
        if (B.Hp < lastHp && !Focus.Dead)
        {
            Focus.Hp -= lastHp - B.Hp;
            if (Focus.Hp <= 0) Kill(Focus);
        }
        var sum = 0f;
        foreach (var tw in twins)
            if (!tw.Dead) sum += tw.Hp;
        if (B.State != "dead")
        {
            B.Hp = sum;
            B.Lag = MathF.Max(B.Lag, sum);
        }
        lastHp = B.Hp;
    }

    private void FollowFocus()
    {
        Focus = PickFocus();
        (B.X, B.Y, B.Z) = (Focus.X, Focus.Y, Focus.Z);
        (B.Def.Foot, B.Def.Height) = (Focus.D.Foot, Focus.D.Height);
    }

    /// <summary>The nearest of those on the ground, or of all when both fly.</summary>
    private Twin PickFocus()
    {
        var (found, best) = (Focus, float.MaxValue);
        var someLow = false;
        foreach (var tw in twins) someLow |= !tw.Dead && tw.Grounded;
        foreach (var tw in twins)
        {
            if (tw.Dead || someLow && !tw.Grounded) continue;
            var far = Flat(tw.At, HeroPosition);
            if (far < best) (found, best) = (tw, far);
        }
        return found;
    }

    /// <summary>The one who isn't in focus has a body as well.</summary>
    private void TouchHero()
    {
        if (B.Over || B.WakeT > 0 || HeroDash.Dashing) return;
        foreach (var tw in twins)
            if (tw != Focus && IsInTheWay(tw)) Strike(tw, tw.Ground, B.Def.ContactDamage);
    }

    /// <summary>A blow of one of them; true when it met the hero. Blood heals the bat.</summary>
    private bool Strike<T>(Twin tw, in T shape, float damage) where T : struct, IShape
    {
        if (!IsHeroIn(shape)) return false;
        var n = MathF.Round(B.Atk * damage);
        if (!B.Hurt(n, shape.At.X, shape.At.Y) || tw != Bat || Bat.Dead) return true;
        Bat.Hp = MathF.Min(Bat.Hp + n * (Bat.Enraged ? MoonSteal : Steal), Bat.Max);
        GameSfx.Play("drain");
        return true;
    }

    private void Kill(Twin tw)
    {
        if (tw.Dead) return;
        (tw.Dead, tw.Hp) = (true, 0);
        if (Solo)
        {
            Flee(tw);
            return;
        }
        tw.Play("Die");
        tw.Z = 0;
        B.Shake(0.4f);
        B.Burst(tw.X, tw.Y, 70, 30, 10, 140);
        B.Chips(tw.X, tw.Y, 10, 1.2f);
        GameSfx.Play("killBig");
        if (Other(tw).Dead || B.State == "dead") return;
        Other(tw).SetRage(true);
        B.RageQ = true;
    }

    /// <summary>Bars run out, the dead fade, who is alone flies off, and the night lasts as long as the raging bat.</summary>
    private void StepBodies(float dt)
    {
        darkness = Lerp(darkness, Bat.Enraged && !Bat.Dead ? 1 : 0, MathF.Min(2 * dt, 1));
        foreach (var tw in twins)
        {
            tw.Lag += (tw.Hp - tw.Lag) * MathF.Min(3 * dt, 1);
            if (!tw.Dead || tw.Gone) continue;
            if (Solo) StepFlee(tw, dt);
            else tw.StepDead(dt);
        }
    }

    private void Flee(Twin tw)
    {
        fleeT = 0;
        tw.Play("Idle");
        B.Shake(0.25f);
        GameSfx.Play("roar");
        // Over their heads stands the banner of the victory.
        var free = MoveIntoView(new Vector2(tw.X, MathF.Min(tw.Y, Hy) - FleeBelow), new Vector2(0, BarLine));
        FieldText.Show(B.Paint.U(free.X, free.Y), Loc.Get("bossfx_twins_flee"), FleeText, true);
    }

    /// <summary>It gathers itself, then flies off.</summary>
    private void StepFlee(Twin tw, float dt)
    {
        fleeT += dt;
        if (fleeT > 0.8f)
        {
            var b = fleeT - 0.8f;
            if (!tw.Plays("Move")) tw.Play("Move", 1.4f);
            tw.Z += (900 * b + 260) * dt;
            tw.At += new Vector2((300 * b + 180) * tw.Face, 120) * dt;
        }
        tw.Fade = Clamp(1 - (fleeT - 1.5f) / 0.7f, 0, 1);
    }

    private void ResetTwins()
    {
        (now, ground) = (new Attacks(), new Ground());
        foreach (var tw in twins) tw.Reset();
        if (Solo) Other(Focus).Leave();
        else Focus = Dragon;
        cyc = 0;
        eclN = 0;
        darkness = 0;
        rained = false;
        comboDone = false;
    }
}
