using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses;

// Damage that the hero does to the boss, and the boss to the hero.
public sealed partial class BossCore
{
    private static readonly Color FinalText = Color.Parse("#ffcf6b"), UsualText = Color.Parse("#fff3c4");

    private float lanternSlowT, lanternSlowMul = 1;
    private bool stepping;

    public Vector2 HitPos => Paint.U(X, Y);

    public float HitRadius => Core.GameUnits.HtmlPxToUnits(Def.Foot.X);

    public bool CanHit => !Over && WakeT <= 0 && !HeroOff && State is not ("dead" or "roar") && !Brain.Ghost();

    /// <summary>True while the hero can walk through the body.</summary>
    private bool BodyOff => State == "dead" || Brain.Ghost() || Brain.NoTouch();

    /// <summary>Takes a hit of the hero's weapon.</summary>
    public void HitRolled(int dmg, bool big, bool crit)
    {
        Damage(dmg, big, crit, quiet: false);
        if (big || crit) Shake(0.25f);
    }

    /// <summary>Takes damage from any source.</summary>
    /// <param name="n">Lost hit points.</param>
    /// <param name="final">Whether this is the last hit of a combo.</param>
    /// <param name="crit">Whether this is a critical hit.</param>
    /// <param name="quiet">Whether a spell or a power did the damage.</param>
    /// <param name="tint">Colour of the number, or null for the usual one.</param>
    public void Damage(int n, bool final, bool crit, bool quiet, Color? tint = null)
    {
        if (State == "dead" || Over) return;
        flinch = 0.14f;
        if (flash <= 0) flash = FlashFade + FlashRest;
        Hp = MathF.Max(Hp - n, 0);
        if (quiet) GameSfx.Play("magic", 0.7f);
        else
        {
            var hard = final || crit;
            GameSfx.Play(hard ? "hitBig" : "hit", hard ? 1.1f : 0.9f);
            GameSfx.Buzz(hard ? 35 : 12);
        }
        ShowHit(final);
        if (HasP2 && Phase == 1 && Hp > 0 && Hp <= Max * Def.P2AtOf(Diff)) RageQ = true;

        var at = Paint.U(X + Rand.Looks.NextFloat(-23, 23), Y - Def.DrawDY + 0.75f * Def.Height);
        if (crit) FieldText.ShowCrit(at, n + "!", FieldText.Crit);
        else FieldText.ShowDamage(at, n.ToString(), tint ?? (final ? FinalText : UsualText), final);
        // A pet's thorns can hit the boss in the middle of its own attack. The boss then finishes this attack before it dies.
        if (Hp <= 0 && !stepping) Die();
    }

    /// <summary>Slows the boss's time. A stronger slowdown replaces a weaker one, and an equal one makes it last longer.</summary>
    public void LanternSlow(float sec, float mul)
    {
        const float Same = 0.0001f;
        if (lanternSlowT <= 0 || mul < lanternSlowMul - Same) (lanternSlowMul, lanternSlowT) = (mul, sec);
        else if (MathF.Abs(mul - lanternSlowMul) <= Same) lanternSlowT = MathF.Max(lanternSlowT, sec);
    }

    /// <summary>Damages the hero. Returns true if he lost hit points.</summary>
    /// <param name="n">Damage before the hero's defence: <see cref="Atk"/> times the strength of the attack.</param>
    /// <param name="sx">Where the attack comes from.</param>
    /// <param name="sy">Where the attack comes from.</param>
    public bool Hurt(float n, float sx, float sy)
    {
        if (Over || HeroOff || field?.HeroHealth is not { IsDown: false, Hp: > 0 } health) return false;
        var guard = HeroStats.Instance?.Guard ?? 0;
        var before = health.Exact;
        health.Hurt(Math.Max((int)MathF.Round(n * (1 - guard / 100)), 1), Paint.U(sx, sy));
        Shake(0.16f);
        return health.Exact < before;
    }

    /// <summary>Slows the hero down to a share of his speed.</summary>
    public void Slow(float sec, float rate) => hero?.SlowFor(sec, rate);

    private void Die()
    {
        State = "dead";
        Anim("Die");
        Brain.OnDead();
        GameSfx.Play("killBig", 1.3f);
        GameSfx.Buzz(60, 40, 90);
        flash = 0.3f + FlashRest;
        Shake(0.4f);
        Burst(X, Y, Def.Foot.X, Def.Foot.Y, 10, 243);
        Chips(X, Y, 10, 1.2f);
        RefreshPose();
        Decide(win: true, 2.6f);
        hero?.Object.Get<HeroCombat>()?.Cancel();
    }
}
