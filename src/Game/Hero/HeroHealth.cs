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
    public float campHealRate = CampLevels.FirstHeal;
    public float campHealPerLevel = CampLevels.HealPerLevel;

    private HeroController? controller;
    private HeroLanternPower? lantern;
    private float hp, invincibleLeft, downLeft;
    /// <summary>What a lowered maximum didn't cost him. Raised again, it doesn't give it: changing clothes to and fro heals nobody.</summary>
    private float sparedHp;
    private bool isSmiting;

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
    public bool IsDown => downLeft > 0;

    public float InvLeft => invincibleLeft;

    /// <summary>What he lacks of full health, whatever he wears: only healing makes it less.</summary>
    public float Lack => maxHp - hp + sparedHp;

    /// <summary>Takes over saved hit points, and what he lacked with them.</summary>
    public void Restore(float value, float missingHp = 0)
    {
        hp = HpLag = Math.Clamp(value, 1, maxHp);
        sparedHp = MathF.Max(missingHp - (maxHp - hp), 0);
    }

    public void SetMax(int value, bool fill)
    {
        maxHp = Math.Max(value, 1);
        if (fill) FillHp();
        else hp = Math.Min(Hp, maxHp);
    }

    /// <summary>A raised maximum adds its increase to what the hero has.</summary>
    /// <param name="first">The hero was just made: he starts in full health.</param>
    public void ApplyStats(int max, float invincibleSec, bool first)
    {
        invincible = invincibleSec;
        var more = Math.Max(max, 1) - maxHp;
        maxHp += more;
        if (first) FillHp();
        else if (more > 0)
        {
            hp += MathF.Max(more - sparedHp, 0);
            sparedHp = MathF.Max(sparedHp - more, 0);
        }
        else
        {
            var left = MathF.Min(hp, maxHp);
            sparedHp += left - hp - more;
            hp = left;
        }
        HpLag = hp;
    }

    /// <summary>Gives back a share of the maximum.</summary>
    public void Heal(float share)
    {
        if (!IsDown && hp > 0) AddHp(maxHp * share);
    }

    public void HealPoints(float points)
    {
        if (!IsDown && hp > 0 && points > 0) AddHp(points);
    }

    public void ClearInvincible() => invincibleLeft = 0;

    /// <summary>One blow.</summary>
    public void Hurt(int amount, Vector2 from)
    {
        if (invincibleLeft > 0 || amount < 1 || IsUntouchable) return;
        if (OwnDash is { Active: true } dash)
        {
            if (dash.Safe && !isSmiting) return;
            dash.Cancel();
        }
        lantern ??= Object.Get<HeroLanternPower>();
        invincibleLeft = invincible;
        if (!isSmiting && lantern != null && lantern.TryBlock(from)) return;

        hp = MathF.Max(hp - amount, 0);
        if (controller is { IsStandingAction: false })
        {
            controller.CancelWalkAction();
            StartKnock(from);
        }
        FieldFx.Shake(0.2f);
        GameField.Instance?.FieldCamera?.HurtFlash(0.3f);
        ShowLostHp(amount);
        Hurted?.Invoke(amount, from);
        GameSfx.Play("hurt");
        GameSfx.Buzz(45);
        if (Hp <= 0) Faint();
    }

    /// <summary>Harm that goes on: no pause between two of them, no push.</summary>
    public void Dot(int amount)
    {
        if (amount <= 0 || IsUntouchable) return;
        hp = MathF.Max(hp - amount, 0);
        ShowLostHp(amount);
        if (Hp <= 0) Faint();
    }

    /// <summary>A judgement that nothing wards off.</summary>
    public void Smite(Vector2 from)
    {
        if (IsUntouchable) return;
        invincibleLeft = 0;
        isSmiting = true;
        try
        {
            Hurt(Math.Max(Hp, 1), from);
        }
        finally
        {
            isSmiting = false;
        }
    }

    /// <summary>Gets a fainted hero up on the spot, safe for some seconds.</summary>
    public void ReviveHere(float invincibleSeconds)
    {
        if (!IsDown) return;
        downLeft = 0;
        FillHp();
        invincibleLeft = MathF.Max(invincibleLeft, invincibleSeconds);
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
        invincibleLeft = MathF.Max(invincibleLeft - dt, 0);
        BurnNearLava(dt);
        HpLag += MathF.Min(4 * dt, 1) * (hp - HpLag);
        if (IsDown) UpdateFaint(dt);
        else if (Lack > 0 && GameField.Instance is { } field && field.InCampArea(Object.WorldPosition))
            AddHp(dt * (campHealRate + campHealPerLevel * Math.Max(CampLevel - 1, 0)) * maxHp);
    }

    private HeroDash? OwnDash => HeroDash.Instance is { } dash && dash.Object == Object ? dash : null;

    /// <summary>Nor does anything strike whom the player can't see.</summary>
    private bool IsUntouchable => Hp < 1 || IsDown || GameField.Frozen || ScreenFade.IsDark || CheatFlags.God;

    private void ShowLostHp(int amount) =>
        FieldText.Show(Object.WorldPosition + new Vector2(0, 1.8f), "-" + amount, FieldText.HeroHurt, false);

    /// <summary>What is more than he can hold now makes good what he was spared.</summary>
    private void AddHp(float points)
    {
        var more = hp + points - maxHp;
        hp = MathF.Min(hp + points, maxHp);
        if (more > 0) sparedHp = MathF.Max(sparedHp - more, 0);
    }

    private void FillHp() => (hp, sparedHp) = (maxHp, 0);

    private void Faint()
    {
        isKnocked = false;
        downLeft = downTime;
        controller?.OnFaint();
        Fainted?.Invoke();
    }

    private void UpdateFaint(float dt)
    {
        if (FaintPopup.Waiting) return;
        downLeft -= dt;
        if (downLeft > 0) return;
        downLeft = 0;
        FillHp();
        controller?.OnRevive();
        Revived?.Invoke();
    }
}
