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

/// <summary>The hero's hit points. He loses them by hits (Hurt), continuous damage (Dot), and hits that always make him faint (Smite).</summary>
public sealed partial class HeroHealth : Component
{
    public int maxHp = 120;
    /// <summary>How long the hero is invincible after a hit, in seconds.</summary>
    public float invincible = 1;
    /// <summary>How far a hit knocks the hero back, in cells of 86.4 design pixels.</summary>
    public float knockDistance = 30 / 86.4f;
    /// <summary>Duration of the knockback, in seconds.</summary>
    public float knockTime = 0.22f;
    /// <summary>How long the hero lies fainted, in seconds.</summary>
    public float downTime = 2.2f;
    /// <summary>Share of <see cref="maxHp"/> that the hero regains in the camp per second.</summary>
    public float campHealRate = CampLevels.HealedHpSharePerSecondAtLevelOne;
    /// <summary>Added to <see cref="campHealRate"/> for each level of the camp above the first.</summary>
    public float campHealPerLevel = CampLevels.HealedHpSharePerSecondPerLevel;

    private HeroController? controller;
    private HeroLanternPower? lantern;
    private float hp, invincibleSecondsLeft, faintSecondsLeft;
    /// <summary>Hit points that were missing when the hero took off gear. They are missing again when he puts it on.</summary>
    private float missingHpOfRemovedGear;
    /// <summary>True during <see cref="Smite"/>.</summary>
    private bool isHitUnavoidable;

    /// <summary>Raised after a hit, with its damage and the position it came from.</summary>
    public event Action<int, Vector2>? Hurted;

    public event Action? Fainted;

    public event Action? Revived;

    /// <summary>Hit points, rounded up. So a hero with a fraction of a point still has 1.</summary>
    public int Hp => (int)MathF.Ceiling(hp - 0.0001f);

    public int MaxHp => maxHp;

    /// <summary>Hit points with their fraction.</summary>
    public float Exact => hp;

    /// <summary>Follows the hit points slowly. The health bar shows the difference as lost health.</summary>
    public float HpLag { get; private set; }

    public int CampLevel { get; set; } = 1;

    /// <summary>True while the hero lies fainted.</summary>
    public bool IsDown => faintSecondsLeft > 0;

    public float InvLeft => invincibleSecondsLeft;

    /// <summary>Damage that hasn't healed yet, in hit points. Changing the hero's gear doesn't change this number.</summary>
    public float UnhealedDamage => maxHp - hp + missingHpOfRemovedGear;

    /// <summary>Restores the hit points from a save.</summary>
    /// <param name="unhealedDamage">The saved value of <see cref="UnhealedDamage"/>.</param>
    public void Restore(float value, float unhealedDamage = 0)
    {
        hp = HpLag = Math.Clamp(value, 1, maxHp);
        missingHpOfRemovedGear = MathF.Max(unhealedDamage - (maxHp - hp), 0);
    }

    /// <summary>Changes the maximum. The hero is healed completely, or keeps his hit points as far as the new maximum allows.</summary>
    public void SetMax(int value, bool fill)
    {
        maxHp = Math.Max(value, 1);
        if (fill) FillHp();
        else hp = Math.Min(Hp, maxHp);
    }

    /// <summary>Sets new values. When the maximum rises, the hero gets the additional hit points.</summary>
    /// <param name="isNewHero">True for a hero who was just created. He starts with full health.</param>
    public void ApplyStats(int newMaxHp, float invincibleSeconds, bool isNewHero)
    {
        invincible = invincibleSeconds;
        // The hero must not heal himself by changing clothes. An example with armour that gives him 20 hit points:
        //   He wears the armour:     90 of 120 hit points, so 30 are missing.
        //   He takes it off:         90 of 100 hit points, so 10 are missing. The other 20 are remembered in missingHpOfRemovedGear.
        //   He puts it on again:     90 of 120 hit points as before, and missingHpOfRemovedGear is 0.
        var change = Math.Max(newMaxHp, 1) - maxHp;
        maxHp += change;
        if (isNewHero) FillHp();
        else if (change > 0)
        {
            // The remembered damage uses up a part of the increase. The hero gets only the rest as hit points.
            hp += MathF.Max(change - missingHpOfRemovedGear, 0);
            missingHpOfRemovedGear = MathF.Max(missingHpOfRemovedGear - change, 0);
        }
        else
        {
            // Hit points above the new maximum are lost. The rest of the decrease was missing before, so remember it as damage.
            var decrease = -change;
            var remainingHp = MathF.Min(hp, maxHp);
            var lostHp = hp - remainingHp;
            missingHpOfRemovedGear += decrease - lostHp;
            hp = remainingHp;
        }
        HpLag = hp;
    }

    /// <summary>Heals the hero by a share of his maximum.</summary>
    public void Heal(float share)
    {
        if (!IsDown && hp > 0) AddHp(maxHp * share);
    }

    public void HealPoints(float points)
    {
        if (!IsDown && hp > 0 && points > 0) AddHp(points);
    }

    public void ClearInvincible() => invincibleSecondsLeft = 0;

    /// <summary>Hits the hero once. He takes no damage when he is invincible, safe in a dash, or blocks the hit.</summary>
    public void Hurt(int amount, Vector2 from)
    {
        if (invincibleSecondsLeft > 0 || amount < 1 || IsUntouchable) return;
        // A dash protects the hero only for a part of its time. At other times, the hit ends it.
        if (OwnDash is { Active: true } dash)
        {
            if (dash.Safe && !isHitUnavoidable) return;
            dash.Cancel();
        }
        lantern ??= Object.Get<HeroLanternPower>();
        // Even a hit that the lantern blocks makes the hero invincible for a moment.
        invincibleSecondsLeft = invincible;
        if (!isHitUnavoidable && lantern != null && lantern.TryBlock(from)) return;

        hp = MathF.Max(hp - amount, 0);
        // Push the hero back, and end what he does while he walks. Attacks and the actions of a standing hero go on.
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
        GameSfx.Buzz(milliseconds: 45);
        if (Hp <= 0) Faint();
    }

    /// <summary>Deals continuous damage. It ignores invincibility, and doesn't knock the hero back.</summary>
    public void Dot(int amount)
    {
        if (amount <= 0 || IsUntouchable) return;
        hp = MathF.Max(hp - amount, 0);
        ShowLostHp(amount);
        if (Hp <= 0) Faint();
    }

    /// <summary>Makes the hero faint in spite of invincibility, a dash or a block. For attacks that he survives only in a safe place.</summary>
    public void Smite(Vector2 from)
    {
        if (IsUntouchable) return;
        invincibleSecondsLeft = 0;
        isHitUnavoidable = true;
        try
        {
            var allHp = Math.Max(Hp, 1);
            Hurt(allHp, from);
        }
        finally
        {
            isHitUnavoidable = false;
        }
    }

    /// <summary>Revives a fainted hero where he lies, and makes him invincible for some seconds.</summary>
    public void ReviveHere(float invincibleSeconds)
    {
        if (!IsDown) return;
        faintSecondsLeft = 0;
        FillHp();
        invincibleSecondsLeft = MathF.Max(invincibleSecondsLeft, invincibleSeconds);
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
        var dt = Clock.DeltaSeconds;
        invincibleSecondsLeft = MathF.Max(invincibleSecondsLeft - dt, 0);
        BurnNearLava(dt);
        HpLag += MathF.Min(4 * dt, 1) * (hp - HpLag);
        if (IsDown) UpdateFaint(dt);
        else if (UnhealedDamage > 0 && GameField.Instance is { } field && field.InCampArea(Object.WorldPosition))
            AddHp(dt * (campHealRate + campHealPerLevel * Math.Max(CampLevel - 1, 0)) * maxHp);
    }

    private HeroDash? OwnDash => HeroDash.Instance is { } dash && dash.Object == Object ? dash : null;

    /// <summary>True when no damage is possible. This includes a dark screen, because the player can't see the hero then.</summary>
    private bool IsUntouchable => Hp < 1 || IsDown || GameField.Frozen || ScreenFade.IsDark || CheatFlags.God;

    private void ShowLostHp(int amount) => FieldText.Show(Object.WorldPosition + new Vector2(0, 1.8f), "-" + amount, FieldText.HeroHurt, big: false);

    /// <summary>Adds hit points up to the maximum. Points above the maximum heal <see cref="missingHpOfRemovedGear"/>.</summary>
    private void AddHp(float points)
    {
        var excess = hp + points - maxHp;
        hp = MathF.Min(hp + points, maxHp);
        if (excess > 0) missingHpOfRemovedGear = MathF.Max(missingHpOfRemovedGear - excess, 0);
    }

    private void FillHp() => (hp, missingHpOfRemovedGear) = (maxHp, 0);

    private void Faint()
    {
        isKnockedBack = false;
        faintSecondsLeft = downTime;
        controller?.OnFaint();
        Fainted?.Invoke();
    }

    private void UpdateFaint(float dt)
    {
        // Wait while the player decides in a popup where the hero wakes up.
        if (FaintPopup.Waiting) return;
        faintSecondsLeft -= dt;
        if (faintSecondsLeft > 0) return;
        faintSecondsLeft = 0;
        FillHp();
        controller?.OnRevive();
        Revived?.Invoke();
    }
}
