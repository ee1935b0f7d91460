using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>
/// One of the two special attacks of an elite. <see cref="Begin"/> starts it, and <see cref="Tick"/> runs in every frame until it returns
/// true. This class contains what all skills need. Lengths whose names end with Px are design pixels; CellsPerPx converts them.
/// </summary>
// Many skills have these fields, with times in seconds:
//   wind          Duration of the windup.
//   lockBefore    The elite stops turning to the hero this long before the attack.
//   damage        Share of the elite's attack value.
//   rage...       Replaces the field without "rage" while the elite rages.
public abstract partial class EliteSkill : Component
{
    protected const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    protected const float Px = CellsPerPx;
    /// <summary>Factor by which vertical distances on the ground are drawn shorter, because the camera looks down at an angle.</summary>
    protected const float FY = GameUnits.GroundYScale;

    /// <summary>The elite uses the skill only when the hero is nearer than this. In cells.</summary>
    public float range = 8;

    protected Monster monster = null!;
    protected Monster m => monster;
    protected EliteBrain brain = null!;
    protected float t;

    private float secondsSinceAfterimage;

    // The brain returns the following values as its own while the skill runs. MonsterBrain explains them.
    public virtual MonsterAttackPose Pose => MonsterAttackPose.None;

    public virtual bool Winding => false;

    public virtual bool BodyHits => true;

    public virtual Vector2 RemainingChargePath => default;

    public virtual bool Dashing => false;

    public virtual float RollDistance => 0;

    protected float SecondsInPhase { get => t; set => t = value; }

    protected bool Rage => brain.Rage;

    /// <summary>Factor for the durations of windups, warnings and lobbed shots. It is below 1 while the elite rages.</summary>
    protected float WarningTimeFactor => brain.WarnMul;

    protected float W => WarningTimeFactor;

    protected static Vector2 HeroPos => GameField.Instance?.Hero?.Object.WorldPosition ?? default;

    /// <summary>Height above the ground at which shots and beams begin.</summary>
    protected float LaunchZ => monster.View?.Art?.LaunchZ(true) ?? 0.6f;

    public void Bind(EliteBrain owner, Monster elite)
    {
        brain = owner;
        monster = elite;
    }

    public abstract void Begin(in MonsterSense sense);

    /// <summary>Runs the skill for one frame. Returns true when it is over.</summary>
    public abstract bool Tick(float dt, in MonsterSense sense);

    /// <summary>Ends the skill, at any time. Removes everything that it shows, and cancels attacks that haven't hit yet.</summary>
    public virtual void Stop()
    {
        ClearWarnings();
        manuallyUpdatedWarning?.Hide();
        monster.AfterimagePositionsWithHeight.Clear();
    }

    /// <summary>Returns a vector of length 1 in the same direction, or the fallback if the vector is too short to have a direction.</summary>
    protected static Vector2 GetUnitDirection(Vector2 vector, Vector2 fallback) => vector.LengthSquared() > 1e-6f ? Vector2.Normalize(vector) : fallback;

    protected static Vector2 Norm(Vector2 vector, Vector2 fallback) => GetUnitDirection(vector, fallback);

    /// <summary>Returns the direction to the hero as seen from straight above. <see cref="SquashForScreen"/> converts it for the screen.</summary>
    protected static Vector2 Aim(in MonsterSense sense, Vector2 fallback) => GetUnitDirection(sense.ToHero with { Y = sense.ToHero.Y / FY }, fallback);

    /// <summary>Converts a direction as seen from straight above into an offset on the screen, where vertical distances look shorter.</summary>
    protected static Vector2 SquashForScreen(Vector2 direction) => direction with { Y = direction.Y * FY };

    /// <summary>Returns the direction on the screen for an angle as seen from straight above. In radians.</summary>
    protected static Vector2 GetScreenDirection(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return SquashForScreen(new Vector2(cos, sin));
    }

    protected void Face(Vector2 direction) => monster.Face = direction.X < 0 ? -1 : 1;

    protected int GetDamage(float attackShare) => Math.Max(1, (int)MathF.Round(monster.Stats.attack * attackShare));

    protected int Dmg(float attackShare) => GetDamage(attackShare);

    /// <summary>Hurts the hero with a share of the elite's attack, and shows a ring.</summary>
    protected void HitHero(float attackShare, Vector2 ringPosition, float shake = 0)
    {
        monster.HitHero(GetDamage(attackShare));
        MonsterFx.HitRing(ringPosition);
        if (shake > 0) FieldFx.Shake(shake);
    }

    protected bool Touching(Vector2 heroPos, float paddingPx) =>
        Monster.FlatDistance(heroPos, monster.Position) < monster.Radius + Monster.HeroRadius + paddingPx * CellsPerPx;

    /// <summary>Moves the elite in a straight line until a wall stops it, and returns its movement on the screen.</summary>
    /// <param name="direction">As seen from straight above.</param>
    protected Vector2 DashAndGetMovement(Vector2 direction, float wantedDistance, float dt)
    {
        Face(direction);
        monster.Animation = Monster.Anim.Move;
        var moved = monster.Move(SquashForScreen(direction) * wantedDistance);
        Afterimages.AddWhenDue(monster, ref secondsSinceAfterimage, dt);
        return moved;
    }

    protected MonsterShot? SpawnShot() => brain.shotTemplate == null ? null : MonsterShot.SpawnFor(monster, brain.shotTemplate);

    protected MonsterShot? Shot() => SpawnShot();

    /// <summary>Creates a shot that flies in a straight line. The angle is as seen from straight above, in radians.</summary>
    protected void ShootStraight(PixelShotArt? art, float startHeight, float angle, float speedPx, float attackShare)
    {
        if (SpawnShot() is not { } shot) return;
        var (sin, cos) = MathF.SinCos(angle);
        shot.Line(art, monster.Position, startHeight, new Vector2(cos, sin), speedPx, isFollowing: false, GetDamage(attackShare), holdSeconds: 0, bounces: 0);
    }
}
