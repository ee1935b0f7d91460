using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern.Powers;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>What one lantern does for the hero who wears it: override what it answers to.</summary>
public abstract class LanternPower
{
    private static readonly Dictionary<string, Func<LanternPower>> All = new()
    {
        ["mushroom"] = static () => new MushroomPower(), ["waterdrop"] = static () => new WaterdropPower(),
        ["acorn"] = static () => new AcornPower(), ["moon"] = static () => new MoonPower(),
        ["pearl-shell"] = static () => new PearlPower(), ["lava"] = static () => new LavaPower(),
        ["frost"] = static () => new FrostPower(), ["rose"] = static () => new RosePower(),
        ["snowflake"] = static () => new SnowflakePower(), ["honey"] = static () => new HoneyPower(),
        ["star-candy"] = static () => new StarCandyPower(), ["pumpkin"] = static () => new PumpkinPower(),
        ["moss"] = static () => new MossPower(), ["ghost"] = static () => new GhostPower(),
    };

    internal HeroLanternPower Hero { get; set; } = null!;

    /// <summary>The hero is hidden from monsters.</summary>
    public virtual bool Hides => false;

    /// <summary>The next hit is an ambush.</summary>
    public virtual bool Ambush => false;

    /// <summary>How much faster the hero strikes.</summary>
    public virtual float AttackRate => 1;

    /// <summary>The worn lantern's row.</summary>
    protected LanternBalance.Lantern Row => Hero.Worn!;

    protected Vector2 Feet => Hero.Object.WorldPosition;

    protected Vector2 Chest => Feet + new Vector2(0, 0.5f);

    protected bool Down => Hero.Health is { IsDown: true };

    /// <summary>Null for the lanterns that only shine.</summary>
    public static LanternPower? Of(string id) => All.TryGetValue(id, out var make) ? make() : null;

    /// <summary>In each frame in which the field goes on.</summary>
    public virtual void Step(float dt)
    {
    }

    /// <summary>A swing hit somebody, or a spell is cast.</summary>
    /// <param name="at">The nearest of them, or where the spell goes.</param>
    public virtual void Struck(Vector2 at)
    {
    }

    /// <summary>As <see cref="Struck"/>, for a spell.</summary>
    public virtual void Cast(Vector2 at) => Struck(at);

    public virtual void BeforeHit(ref bool crit, ref float critMul)
    {
    }

    public virtual void Hit(IEnemy foe, int dealt, bool crit)
    {
    }

    public virtual void SpendAmbush()
    {
    }

    public virtual void Killed(Monster monster)
    {
    }

    /// <summary>The hero lost hit points by a blow.</summary>
    public virtual void Hurt()
    {
    }

    /// <summary>The hero was put somewhere else, so far away.</summary>
    public virtual void Carried(Vector2 way)
    {
    }

    /// <summary>Takes a blow in the hero's place.</summary>
    public virtual bool Block(Vector2 from) => false;

    /// <summary>How much room over a foe's head its marks take.</summary>
    public virtual float Over(IEnemy foe) => 0;

    public virtual void MarkFoes(LanternFx fx)
    {
    }

    public virtual void MarkHero(LanternFx fx)
    {
    }

    /// <summary>Changes how the hero himself looks, in every late update.</summary>
    public virtual void Dress()
    {
    }

    /// <summary>Another lantern is put on: gives back what isn't its own.</summary>
    public virtual void End()
    {
    }

    /// <summary>A part of the hero's attack; halves go to the even neighbour.</summary>
    protected int Damage(float share) => Math.Max(1, (int)MathF.Round((Hero.Combat?.Attack ?? 10) * share));

    /// <summary>Harms everybody around a point.</summary>
    protected static void HitAround(Vector2 center, float radius, int damage, float knock, Color tint)
    {
        foreach (var foe in Enemies.FindWithin(center, radius))
            foe.TakeDamage(new DamageInfo(damage, center) { Knockback = knock, NumberColor = tint, IsMinor = true });
    }

    /// <summary>A fixed number from 0 to 1 for each pair, so that marks keep their places from frame to frame.</summary>
    internal static float Fixed(int i, int k)
    {
        var wild = MathF.Sin(127.1f * i + 311.7f * k) * 43758.547f;
        return wild - MathF.Floor(wild);
    }

    internal static float Fraction(float value) => value - MathF.Floor(value);
}
