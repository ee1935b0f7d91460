using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Game.Hero;

/// <summary>
/// The hero's hit points. All harm comes through <see cref="Hurt"/>, <see cref="Dot"/> or <see cref="Smite"/>.
/// </summary>
public sealed partial class HeroHealth : Component
{
    public int maxHp = 120;
    /// <summary>Seconds after a blow in which no other lands.</summary>
    public float invincible = 1;
    public float knockDistance = 30 / 86.4f;
    public float knockTime = 0.22f;
    public float downTime = 2.2f;
    /// <summary>A share of the maximum for each second in the camp.</summary>
    public float campHealRate = CampLevels.HealRateAtLevelOne;
    public float campHealPerLevel = CampLevels.HealRatePerLevel;

    private HeroController? controller;
    private HeroLanternPower? lantern;
    private float hp, inv, down;
    /// <summary>What a lowered maximum didn't cost him. Raised again, it doesn't give it: changing clothes to and fro heals nobody.</summary>
    private float spared;
    private bool smiting;

    /// <summary>A blow landed: its damage, and where it came from.</summary>
    public event Action<int, Vector2>? Hurted;

    public event Action? Fainted;

    public event Action? Revived;

    /// <summary>The slightest rest still counts as one.</summary>
    public int Hp => (int)MathF.Ceiling(hp - 0.0001f);

    public int MaxHp => maxHp;

    public float Exact => hp;

    /// <summary>Follows the hit points slowly, for the health bar.</summary>
    public float HpLag { get; private set; }

    public int CampLevel { get; set; } = 1;

    /// <summary>The hero lies fainted.</summary>
    public bool IsDown => down > 0;

    public float InvLeft => inv;

    /// <summary>What he lacks of full health, whatever he wears: only healing makes it less.</summary>
    public float Lack => maxHp - hp + spared;

    /// <summary>Takes over saved hit points, and what he lacked with them.</summary>
    public void Restore(float value, float lack = 0)
    {
        hp = HpLag = Math.Clamp(value, 1, maxHp);
        spared = MathF.Max(lack - (maxHp - hp), 0);
    }

    public void SetMax(int value, bool fill)
    {
        maxHp = Math.Max(value, 1);
        if (fill) Fill();
        else hp = Math.Min(Hp, maxHp);
    }

    /// <summary>A raised maximum adds its increase to what the hero has.</summary>
    /// <param name="first">The hero was just made: he starts in full health.</param>
    public void ApplyStats(int max, float invincibleSec, bool first)
    {
        invincible = invincibleSec;
        var more = Math.Max(max, 1) - maxHp;
        maxHp += more;
        if (first) Fill();
        else if (more > 0)
        {
            hp += MathF.Max(more - spared, 0);
            spared = MathF.Max(spared - more, 0);
        }
        else
        {
            var left = MathF.Min(hp, maxHp);
            spared += left - hp - more;
            hp = left;
        }
        HpLag = hp;
    }

    /// <summary>Gives back a share of the maximum.</summary>
    public void Heal(float frac)
    {
        if (!IsDown && hp > 0) Gain(maxHp * frac);
    }

    public void HealPoints(float n)
    {
        if (!IsDown && hp > 0 && n > 0) Gain(n);
    }

    public void ClearInvincible() => inv = 0;

    /// <summary>One blow.</summary>
    public void Hurt(int amount, Vector2 from)
    {
        if (inv > 0 || amount < 1 || Untouchable) return;
        if (Dash is { Active: true } dash)
        {
            if (dash.Safe && !smiting) return;
            dash.Cancel();
        }
        lantern ??= Object.Get<HeroLanternPower>();
        inv = invincible;
        if (!smiting && lantern != null && lantern.TryBlock(from)) return;

        hp = MathF.Max(hp - amount, 0);
        if (controller is { IsStandingAction: false })
        {
            controller.CancelWalkAction();
            StartKnock(from);
        }
        FieldFx.Shake(0.2f);
        GameField.Instance?.FieldCamera?.HurtFlash(0.3f);
        ShowLoss(amount);
        Hurted?.Invoke(amount, from);
        GameSfx.Play("hurt");
        GameSfx.Buzz(45);
        if (Hp <= 0) Faint();
    }

    /// <summary>Harm that goes on: no pause between two of them, no push.</summary>
    public void Dot(int amount)
    {
        if (amount <= 0 || Untouchable) return;
        hp = MathF.Max(hp - amount, 0);
        ShowLoss(amount);
        if (Hp <= 0) Faint();
    }

    /// <summary>A judgement that nothing wards off.</summary>
    public void Smite(Vector2 from)
    {
        if (Untouchable) return;
        inv = 0;
        smiting = true;
        try
        {
            Hurt(Math.Max(Hp, 1), from);
        }
        finally
        {
            smiting = false;
        }
    }

    /// <summary>Gets a fainted hero up on the spot, safe for some seconds.</summary>
    public void ReviveHere(float sec)
    {
        if (!IsDown) return;
        down = 0;
        Fill();
        inv = MathF.Max(inv, sec);
        controller?.OnReviveHere();
        Revived?.Invoke();
    }

    protected override void OnCreated()
    {
        controller = Object.Get<HeroController>();
        hp = maxHp;
        HpLag = Hp;
    }

    protected override void OnUpdate()
    {
        if (GameField.Frozen) return;
        var dt = Clock.Delta;
        inv = MathF.Max(inv - dt, 0);
        CheckLava(dt);
        HpLag += MathF.Min(4 * dt, 1) * (hp - HpLag);
        if (IsDown) LieDown(dt);
        else if (Lack > 0 && GameField.Instance is { } field && field.InCampArea(Object.WorldPosition))
            Gain(dt * (campHealRate + campHealPerLevel * Math.Max(CampLevel - 1, 0)) * maxHp);
    }

    private HeroDash? Dash => HeroDash.Instance is { } dash && dash.Object == Object ? dash : null;

    /// <summary>Nor does anything strike whom the player can't see.</summary>
    private bool Untouchable => Hp < 1 || IsDown || GameField.Frozen || ScreenFade.IsDark || CheatFlags.God;

    private void ShowLoss(int amount) =>
        FieldText.Show(Object.WorldPosition + new Vector2(0, 1.8f), "-" + amount, FieldText.HeroHurt, false);

    /// <summary>What is more than he can hold now makes good what he was spared.</summary>
    private void Gain(float n)
    {
        var more = hp + n - maxHp;
        hp = MathF.Min(hp + n, maxHp);
        if (more > 0) spared = MathF.Max(spared - more, 0);
    }

    private void Fill() => (hp, spared) = (maxHp, 0);

    private void Faint()
    {
        knocking = false;
        down = downTime;
        controller?.OnFaint();
        Fainted?.Invoke();
    }

    private void LieDown(float dt)
    {
        if (FaintPopup.Waiting) return;
        down -= dt;
        if (down > 0) return;
        down = 0;
        Fill();
        controller?.OnRevive();
        Revived?.Invoke();
    }
}
