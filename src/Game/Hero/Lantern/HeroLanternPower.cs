using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern.Powers;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>
/// Gives the worn lantern its <see cref="LanternPower"/> and tells it what happens. Whoever puts on another lantern begins
/// with a new power, so nothing of the last one is left.
/// </summary>
public sealed partial class HeroLanternPower : Component
{
    private static readonly StaticReset Resets = new(() => Stealth = false);

    private HeroAnimator? animator;
    private LanternPower? power;

    /// <summary>Monsters don't see the hero.</summary>
    public static bool Stealth { get; private set; }

    public LanternBalance.Lantern? Worn { get; private set; }

    public HeroCombat? Combat { get; private set; }

    public HeroHealth? Health { get; private set; }

    public HeroMiner? Miner { get; private set; }

    /// <summary>Where he looks at this moment: 1 to the right, −1 to the left.</summary>
    public int Side => animator?.Side ?? 1;

    /// <summary>Whether the lantern takes a blow in the hero's place.</summary>
    public bool TryBlock(Vector2 from) => power?.Block(from) ?? false;

    /// <summary>The hero is about to hit a foe: the lantern may change how.</summary>
    public void BeforeHit(IEnemy target, ref int dmg, ref bool crit, ref float critMul) => power?.BeforeHit(ref crit, ref critMul);

    /// <summary>The hit landed.</summary>
    public void AfterHit(IEnemy target, int final, bool crit) => power?.Hit(target, final, crit);

    protected override void OnCreated()
    {
        Combat = Object.Get<HeroCombat>();
        Health = Object.Get<HeroHealth>();
        Miner = Object.Get<HeroMiner>();
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        Object.Require<HeroController>().Carried += way => power?.Carried(way);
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
        Change(null);
    }

    protected override void OnUpdate()
    {
        var worn = LanternBalance.Worn;
        if (worn?.Id != Worn?.Id) Change(worn);
        Worn = worn;
        if (!GameField.Frozen) power?.Step(Clock.Delta);
        Stealth = power is { Hides: true } && !GameField.Frozen;
        if (Combat != null) Combat.BonusRate = power?.AttackRate ?? 1;
    }

    protected override void OnLateUpdate()
    {
        power?.Dress();
        if (Worn != null && !GameField.Frozen && LanternFx.Get() is { } fx) Mark(fx);
    }

    private void Change(LanternBalance.Lantern? worn)
    {
        power?.End();
        power = worn == null ? null : LanternPower.Of(worn.Id);
        if (power != null) power.Hero = this;
        Worn = worn;
        Stealth = false;
        if (Combat != null) Combat.BonusRate = 1;
    }

    private void OnKilled(Monster monster) => power?.Killed(monster);

    private void OnHurt(int amount, Vector2 from) => power?.Hurt();

    private void OnSwing(HeroCombat who, Vector2 at)
    {
        if (who == Combat) power?.Struck(at);
    }
}
