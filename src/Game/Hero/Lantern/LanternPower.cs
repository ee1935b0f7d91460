using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern.Powers;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>The power of one kind of lantern. Derived classes override the callbacks that they need.</summary>
public abstract class LanternPower
{
    private static readonly Dictionary<string, Func<LanternPower>> Creators = new()
    {
        ["mushroom"] = static () => new MushroomPower(), ["waterdrop"] = static () => new WaterdropPower(),
        ["acorn"] = static () => new AcornPower(), ["moon"] = static () => new MoonPower(),
        ["pearl-shell"] = static () => new PearlPower(), ["lava"] = static () => new LavaPower(),
        ["frost"] = static () => new FrostPower(), ["rose"] = static () => new RosePower(),
        ["snowflake"] = static () => new SnowflakePower(), ["honey"] = static () => new HoneyPower(),
        ["star-candy"] = static () => new StarCandyPower(), ["pumpkin"] = static () => new PumpkinPower(),
        ["moss"] = static () => new MossPower(), ["ghost"] = static () => new GhostPower(),
    };

    internal HeroLanternPower Owner { get; set; } = null!;

    /// <summary>True while monsters can't see the hero.</summary>
    public virtual bool IsHidingHero => false;

    /// <summary>True when the next hit is an ambush: a stronger one, because the hero hasn't fought for a while.</summary>
    public virtual bool IsAmbushReady => false;

    public virtual float AttackSpeedFactor => 1;

    // The numbers of the worn lantern's power. Each power uses only some of them.
    protected float PowerRangeCells => Owner.Worn!.AbRange;
    /// <summary>For most powers, the damage as a share of the hero's attack.</summary>
    protected float PowerStrength => Owner.Worn!.AbValue;
    protected float SecondEffectStrength => Owner.Worn!.AbValue2;
    protected float PowerSeconds => Owner.Worn!.AbTime;
    protected float TriggerChance => Owner.Worn!.AbChance;
    /// <summary>Depends on the power: how many attacks, critical hits or pearls trigger it, or how many candies or fire stacks it allows.</summary>
    protected int HitsToTriggerOrMaxStacks => Owner.Worn!.AbEvery;

    protected Vector2 HeroFeet => Owner.Object.WorldPosition;

    protected Vector2 HeroChest => HeroFeet + new Vector2(0, 0.5f);

    protected bool IsHeroDown => Owner.Health is { IsDown: true };

    /// <summary>Creates the power of a lantern. Returns null for lanterns that only shine.</summary>
    public static LanternPower? Create(string id) => Creators.TryGetValue(id, out var create) ? create() : null;

    /// <summary>Called in each frame, except while the field is frozen.</summary>
    public virtual void Update(float dt)
    {
    }

    /// <summary>Called when a weapon has hit enemies, and when a spell is cast.</summary>
    /// <param name="target">Position of the nearest enemy that was hit, or of the spell's target.</param>
    public virtual void OnAttack(Vector2 target)
    {
    }

    public virtual void OnSpellCast(Vector2 target) => OnAttack(target);

    /// <summary>Called before the hero hits an enemy.</summary>
    public virtual void ModifyHit(ref bool isCritical, ref float criticalFactor)
    {
    }

    /// <summary>Called after the hero has hit an enemy.</summary>
    public virtual void OnHit(IEnemy enemy, int damage, bool isCritical)
    {
    }

    /// <summary>Called after a spell's hit was an ambush. The next hit is a normal one again.</summary>
    public virtual void UseUpAmbushBonus()
    {
    }

    public virtual void OnKill(Monster monster)
    {
    }

    /// <summary>Called when the hero has lost hit points by an attack.</summary>
    public virtual void OnHurt()
    {
    }

    /// <summary>Called when the hero was teleported. A power must move its own things by the same offset, such as the bee that circles him.</summary>
    public virtual void OnHeroTeleported(Vector2 offset)
    {
    }

    /// <summary>Returns true when the lantern blocks a hit on the hero.</summary>
    public virtual bool TryBlock(Vector2 from) => false;

    /// <summary>Returns the height of the power's own marks above an enemy, in cells. Stars of stunned monsters are drawn above them.</summary>
    public virtual float GetHeightTakenByMarks(IEnemy enemy) => 0;

    public virtual void DrawEffectsOnEnemies(LanternFx fx)
    {
    }

    public virtual void DrawEffectsOnHero(LanternFx fx)
    {
    }

    /// <summary>Called in each frame to change the hero's own sprites.</summary>
    public virtual void UpdateHeroLook()
    {
    }

    /// <summary>Called when the lantern is taken off. Must undo changes to the hero.</summary>
    public virtual void OnTakenOff()
    {
    }

    /// <summary>Returns a share of the hero's attack value, at least 1. Halves are rounded to the even neighbour.</summary>
    protected int GetDamage(float share) => Math.Max(1, (int)MathF.Round((Owner.Combat?.Attack ?? 10) * share));

    protected static void HitEnemiesAround(Vector2 center, float radius, int damage, float knockback, Color numberColor)
    {
        foreach (var enemy in Enemies.FindWithin(center, radius))
            enemy.TakeDamage(new DamageInfo(damage, center) { KnockbackStrength = knockback, DamageNumberColor = numberColor, IsMinorHit = true });
    }

    /// <summary>Returns a number from 0 to 1 that looks random, but is the same in each frame. So the parts of an effect stay in place.</summary>
    /// <param name="series">Any number. A part that needs several random values uses another series for each of them.</param>
    internal static float GetRepeatableRandom(int index, int series)
    {
        var scrambled = MathF.Sin(127.1f * index + 311.7f * series) * 43758.547f;
        return scrambled - MathF.Floor(scrambled);
    }

    internal static float GetFraction(float value) => value - MathF.Floor(value);
}
