using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// How a kind behaves while it's awake. A brain moves its monster by <see cref="Monster.Move"/> and
/// <see cref="Monster.Chase"/> only, and lives on with it in the pool: <see cref="ResetState"/> forgets everything.
/// </summary>
public abstract class MonsterBrain : Component
{
    protected Monster m = null!;

    public virtual void Bind(Monster owner) => m = owner;

    public abstract void ResetState();

    public virtual void OnWake()
    {
    }

    /// <summary>In every frame in which it must leave the hero alone: drops whatever attack runs.</summary>
    public abstract void Calm();

    public virtual void OnDeath()
    {
    }

    public abstract void Tick(float dt, in MonsterSense sense);

    /// <summary>About to attack: a "!" shows, and pushes move it less.</summary>
    public virtual bool Winding => false;

    public virtual bool Shivering => Winding;

    public virtual MonsterAttackPose AttackPose => MonsterAttackPose.None;

    /// <summary>Its touch hurts.</summary>
    public virtual bool BodyHits => true;

    /// <param name="t">How far the act is.</param>
    public virtual SlimeAct Slime(out float t)
    {
        t = 0;
        return SlimeAct.None;
    }

    /// <summary>Its full attack.</summary>
    protected void Strike() => m.HitHero((int)MathF.Round(m.Stats.attack));

    /// <summary>Where an attack goes; to the right when the hero stands on the very spot.</summary>
    protected static Vector2 Towards(Vector2 toHero) =>
        toHero.LengthSquared() > 1e-6f ? Vector2.Normalize(toHero) : Vector2.UnitX;
}
