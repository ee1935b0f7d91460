using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// Controls a monster while it is awake. Each way of fighting has its own subclass. Brains move their monster only with
/// <see cref="Monster.Move"/> and <see cref="Monster.Chase"/>. They are reused together with it, so <see cref="ResetState"/> must reset
/// all fields.
/// </summary>
public abstract class MonsterBrain : Component
{
    /// <summary>The monster that this brain controls.</summary>
    protected Monster monster = null!;
    protected Monster m => monster;

    public virtual void Bind(Monster owner) => monster = owner;

    public abstract void ResetState();

    public virtual void OnWake()
    {
    }

    /// <summary>Cancels any running attack. Called in every frame in which the monster must leave the hero alone, for example in the camp.</summary>
    public abstract void Calm();

    public virtual void OnDeath()
    {
    }

    public abstract void Tick(float dt, in MonsterSense sense);

    /// <summary>True during the windup of an attack. The monster then shows a "!" and feels less knockback.</summary>
    public virtual bool Winding => false;

    public virtual bool Shivering => Winding;

    public virtual MonsterAttackPose AttackPose => MonsterAttackPose.None;

    /// <summary>Whether touching the monster hurts the hero.</summary>
    public virtual bool BodyHits => true;

    /// <summary>The way that a charging monster still has to go, as a vector. The charge hits the hero if he is on this line.</summary>
    public virtual Vector2 RemainingChargePath => default;

    /// <summary>True for monsters that attack at close range. The others keep away from the hero.</summary>
    public virtual bool IsCloseFighter => true;

    public virtual bool Dashing => false;

    /// <summary>Distance that a rolling monster has covered. Negative when it rolls to the left.</summary>
    public virtual float RollDistance => 0;

    public virtual bool Emerging => false;

    /// <summary>Direction of an attack: 1 to the right, −1 to the left. 0 when the monster simply looks at the hero.</summary>
    public virtual int AttackFacing => 0;

    /// <summary>Returns what a slime is doing, or <see cref="SlimeAct.None"/> for other monsters.</summary>
    /// <param name="progressOrSeconds">Progress of this act, 0 to 1. For a windup, its seconds so far.</param>
    public virtual SlimeAct Slime(out float progressOrSeconds)
    {
        progressOrSeconds = 0;
        return SlimeAct.None;
    }

    /// <summary>Whether there is no wall between the monster and the hero.</summary>
    protected bool CanSeeHero(in MonsterSense sense)
    {
        var up = new Vector2(0, 0.2f);
        return GameField.Instance?.World is { } world && world.LineClear(monster.Position + up, sense.HeroPos + up, step: 0.3f);
    }

    /// <summary>Whether the monster touches the hero, or almost does.</summary>
    protected bool TouchesHero(Vector2 heroAt) => Monster.FlatDistance(heroAt, monster.Position) < monster.ChargeHitDistance;

    /// <summary>Hurts the hero with the monster's full attack.</summary>
    protected void Strike() => monster.HitHero((int)MathF.Round(monster.Stats.attack));

    /// <summary>Shortens or lengthens the vector to the hero to length 1. If he is exactly at the monster's position, it points to the right.</summary>
    protected static Vector2 GetUnitDirection(Vector2 toHero) => toHero.LengthSquared() > 1e-6f ? Vector2.Normalize(toHero) : Vector2.UnitX;
}
