using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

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

    /// <summary>The rest of a way on which it strikes whom it meets.</summary>
    public virtual Vector2 RemainingCharge => default;

    /// <summary>Goes up to the hero. Others wait for him at a distance.</summary>
    public virtual bool ComesNear => true;

    /// <summary>Throws itself at the hero.</summary>
    public virtual bool Dashing => false;

    /// <summary>How far a rolling body has come, to the right.</summary>
    public virtual float RollDistance => 0;

    /// <summary>Comes up out of the ground.</summary>
    public virtual bool Emerging => false;

    /// <summary>Where an attack goes, −1 or 1; 0 looks at the hero.</summary>
    public virtual int AttackFacing => 0;

    /// <param name="progress">How far the act is.</param>
    public virtual SlimeAct Slime(out float progress)
    {
        progress = 0;
        return SlimeAct.None;
    }

    /// <summary>No wall stands between it and the hero.</summary>
    protected bool CanSeeHero(in MonsterSense sense)
    {
        var up = new Vector2(0, 0.2f);
        return GameField.Instance?.World is { } world && world.LineClear(m.Position + up, sense.HeroPos + up, 0.3f);
    }

    /// <summary>Its full attack.</summary>
    protected void Strike() => m.HitHero((int)MathF.Round(m.Stats.attack));

    /// <summary>Where an attack goes; to the right when the hero stands on the very spot.</summary>
    protected static Vector2 GetDirection(Vector2 toHero) =>
        toHero.LengthSquared() > 1e-6f ? Vector2.Normalize(toHero) : Vector2.UnitX;
}
