using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>
/// One of the two great attacks of an elite. <see cref="Begin"/> starts it and <see cref="Tick"/> runs it until it is over;
/// here stands what all of them need. Lengths that end in Px are design pixels.
/// </summary>
public abstract partial class EliteSkill : Component
{
    protected const float Px = 1 / GameUnits.HtmlCellPx, FY = GameUnits.GroundYScale;

    /// <summary>It begins only when the hero is nearer.</summary>
    public float range = 8;

    protected Monster m = null!;
    protected EliteBrain brain = null!;
    /// <summary>Seconds since its present phase began.</summary>
    protected float t;

    private float afterimageTimer;

    public virtual MonsterAttackPose Pose => MonsterAttackPose.None;

    public virtual bool Winding => false;

    public virtual bool BodyHits => true;

    /// <inheritdoc cref="MonsterBrain.RemainingCharge"/>
    public virtual Vector2 RemainingCharge => default;

    public virtual bool Dashing => false;

    public virtual float RollDistance => 0;

    protected bool Rage => brain.Rage;

    /// <summary>Every time in which the hero can get away is multiplied by this.</summary>
    protected float W => brain.WarnMul;

    protected static Vector2 HeroPos => GameField.Instance?.Hero?.Object.WorldPosition ?? default;

    /// <summary>Where shots and beams leave it.</summary>
    protected float LaunchZ => m.View?.Art?.LaunchZ(true) ?? 0.6f;

    public void Bind(EliteBrain owner, Monster monster) => (brain, m) = (owner, monster);

    public abstract void Begin(in MonsterSense sense);

    /// <returns>True when it is over.</returns>
    public abstract bool Tick(float dt, in MonsterSense sense);

    /// <summary>It is over, or cut short: nothing of it stays, and nothing lands any more.</summary>
    public virtual void Stop()
    {
        ClearWarnings();
        ownWarning?.Hide();
        m.Ghosts.Clear();
    }

    protected static Vector2 Norm(Vector2 vector, Vector2 fallback) => vector.LengthSquared() > 1e-6f ? Vector2.Normalize(vector) : fallback;

    /// <summary>The way to the hero on the flat ground.</summary>
    protected static Vector2 Aim(in MonsterSense sense, Vector2 fallback) => Norm(sense.ToHero with { Y = sense.ToHero.Y / FY }, fallback);

    /// <summary>A direction on the flat ground as the world shows it.</summary>
    protected static Vector2 SquashToGround(Vector2 flat) => flat with { Y = flat.Y * FY };

    /// <inheritdoc cref="SquashToGround"/>
    protected static Vector2 GetGroundDirection(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return SquashToGround(new Vector2(cos, sin));
    }

    protected void Face(Vector2 direction) => m.Face = direction.X < 0 ? -1 : 1;

    /// <summary>A share of its attack.</summary>
    protected int Dmg(float attackShare) => Math.Max(1, (int)MathF.Round(m.Stats.attack * attackShare));

    /// <summary>Hurts the hero with a share of its attack, and shows where.</summary>
    protected void Hit(float attackShare, Vector2 position, float shake = 0)
    {
        m.HitHero(Dmg(attackShare));
        MonsterFx.HitRing(position);
        if (shake > 0) FieldFx.Shake(shake);
    }

    protected bool Touching(Vector2 heroPos, float paddingPx) =>
        Monster.FlatDistance(heroPos, m.Position) < m.Radius + Monster.HeroRadius + paddingPx * Px;

    /// <summary>A step of a dash, as far as the walls let it.</summary>
    /// <param name="direction">On the flat ground.</param>
    /// <param name="distance">How far it would go.</param>
    /// <param name="dt">The time step.</param>
    protected Vector2 Dash(Vector2 direction, float distance, float dt)
    {
        Face(direction);
        m.Animation = Monster.Anim.Move;
        var moved = m.Move(SquashToGround(direction) * distance);
        Afterimages.AddWhenDue(m, ref afterimageTimer, dt);
        return moved;
    }

    /// <summary>A new shot that has yet to be thrown.</summary>
    protected MonsterShot? Shot() => brain.shotTemplate == null ? null : MonsterShot.SpawnFor(m, brain.shotTemplate);
}
