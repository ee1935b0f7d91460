using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern.Powers;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>
/// Runs the power of the worn lantern: updates it, and notifies it of hits, kills and damage. When the hero puts on another
/// lantern, a new <see cref="LanternPower"/> is created, so that nothing remains of the old one.
/// </summary>
public sealed partial class HeroLanternPower : Component
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Stealth = false);

    private HeroAnimator? animator;
    private LanternPower? power;

    /// <summary>True while monsters can't see the hero.</summary>
    public static bool Stealth { get; private set; }

    /// <summary>The lantern whose power runs. After the hero has put on another lantern, Worn changes in the next OnUpdate.</summary>
    public LanternBalance.Lantern? Worn { get; private set; }

    public HeroCombat? Combat { get; private set; }

    public HeroHealth? Health { get; private set; }

    public HeroMiner? Miner { get; private set; }

    /// <summary>Where the hero looks: 1 is right, −1 is left.</summary>
    public int FacingSide => animator?.Side ?? 1;

    public bool TryBlock(Vector2 from) => power?.TryBlock(from) ?? false;

    /// <summary>Called before the hero hits an enemy. The lantern may make the hit critical.</summary>
    public void BeforeHit(IEnemy target, ref int damage, ref bool isCritical, ref float criticalFactor) => power?.ModifyHit(ref isCritical, ref criticalFactor);

    public void AfterHit(IEnemy target, int damage, bool isCritical) => power?.OnHit(target, damage, isCritical);

    protected override void OnCreated()
    {
        Combat = Object.Get<HeroCombat>();
        Health = Object.Get<HeroHealth>();
        Miner = Object.Get<HeroMiner>();
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        Object.Require<HeroController>().TeleportedByOffset += offset => power?.OnHeroTeleported(offset);
    }

    protected override void OnEnabled()
    {
        Monster.Killed += OnKilled;
        HeroCombat.Swung += OnSwing;
        if (Health != null) Health.Hurted += OnHurt;
    }

    protected override void OnDisabled()
    {
        Monster.Killed -= OnKilled;
        HeroCombat.Swung -= OnSwing;
        if (Health != null) Health.Hurted -= OnHurt;
        SwitchPower(null);
    }

    protected override void OnUpdate()
    {
        var lantern = LanternBalance.Worn;
        if (lantern?.Id != Worn?.Id) SwitchPower(lantern);
        // Also set Worn when the Id is the same, because the lantern has other values after the gear tables were loaded again.
        Worn = lantern;
        if (!GameField.Frozen) power?.Update(Clock.DeltaSeconds);
        // Some lanterns hide the hero (Stealth), or let him attack faster (BonusRate).
        Stealth = power is { IsHidingHero: true } && !GameField.Frozen;
        if (Combat != null) Combat.BonusRate = power?.AttackSpeedFactor ?? 1;
    }

    protected override void OnLateUpdate()
    {
        power?.UpdateHeroLook();
        if (Worn != null && !GameField.Frozen && LanternFx.Get() is { } fx) DrawMarks(fx);
    }

    private void SwitchPower(LanternBalance.Lantern? lantern)
    {
        // Undo what the old power has changed.
        power?.OnTakenOff();
        Stealth = false;
        if (Combat != null) Combat.BonusRate = 1;
        power = lantern == null ? null : LanternPower.Create(lantern.Id);
        if (power != null) power.Owner = this;
        Worn = lantern;
    }

    private void OnKilled(Monster monster) => power?.OnKill(monster);

    private void OnHurt(int amount, Vector2 from) => power?.OnHurt();

    private void OnSwing(HeroCombat combat, Vector2 target)
    {
        if (combat == Combat) power?.OnAttack(target);
    }
}
