using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hero;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Plays a boss fight like a person. This player chooses the same way as <see cref="CarefulHero"/>, but only knows what the screen
/// shows. They react late, hold keys for a while, run past their goal, and sometimes press a key too late or the wrong one.
/// </summary>
/// <param name="random">Decides when the player makes a mistake.</param>
/// <param name="learnedDodge">What the player has learned, or null.</param>
internal sealed class HumanHero(float reactionSeconds, Random random, LearnedDodges.Dodge? learnedDodge = null)
{
    /// <summary>The player looks at the fight again after this many seconds, and holds his keys until then.</summary>
    private const float MinSecondsBetweenLooks = 0.2f, MaxSecondsBetweenLooks = 0.3f;
    private const float MistakeChance = 0.1f, MistakeDelaySeconds = 0.3f, AngleBetweenKeyDirections = MathF.PI / 4;

    private readonly CarefulHero carefulHero = new(foreseesAttacks: false);
    /// <summary>What the player has decided but not done yet, because he reacts late.</summary>
    private readonly Queue<Plan> plans = [];
    /// <summary>Where the hero should go, and the direction in which he walks. After a wrong key, the direction doesn't lead to the goal.</summary>
    private Vector2 goal, walkDirection;
    private Instant nextLookTime;
    /// <summary>When the player came to his goal. He releases the keys <see cref="keyReleaseDelaySeconds"/> seconds later.</summary>
    private Instant? heroArrivedAt;
    private float keyReleaseDelaySeconds;

    /// <summary>How far the player walks before he reacts to what he sees. In design pixels.</summary>
    private float DistanceWalkedBeforeReactionPx => HeroStats.Instance!.Speed * reactionSeconds;

    /// <summary>The player looks at the fight from time to time, acts late on what he saw, and releases the keys late.</summary>
    public void MoveHero(BossCore boss)
    {
        var here = new Vector2(boss.HeroX, boss.HeroY);
        if (boss.Time >= nextLookTime)
        {
            nextLookTime = boss.Time + MinSecondsBetweenLooks + (MaxSecondsBetweenLooks - MinSecondsBetweenLooks) * random.NextSingle();
            MakePlan(boss, PredictPositionAfterReaction(here));
        }
        while (plans.TryPeek(out var plan) && plan.ActsAt <= boss.Time) FollowPlan(plans.Dequeue(), here);
        // The hero has arrived when the goal isn't ahead of him any more, even if he passes beside it.
        if (Vector2.Dot(goal - here, walkDirection) < CarefulHero.ArrivalDistancePx) heroArrivedAt ??= boss.Time;
        var hasReleasedKeys = boss.Time - heroArrivedAt >= keyReleaseDelaySeconds;
        CarefulHero.PressDirectionKeys(hasReleasedKeys ? default : walkDirection);
    }

    /// <summary>Chooses the direction to the goal of a plan, perhaps a wrong one, and how late the player will release the keys there.</summary>
    private void FollowPlan(Plan plan, Vector2 heroPosition)
    {
        goal = plan.Goal ?? heroPosition;
        heroArrivedAt = null;
        var distance = Vector2.Distance(heroPosition, goal);
        walkDirection = distance < CarefulHero.ArrivalDistancePx ? default
            : Vector2.Transform(Vector2.Normalize(goal - heroPosition), Matrix3x2.CreateRotation(plan.DirectionErrorAngle));
        // The player knows how long to hold the key for a short step. On a longer way he releases it late, when he sees that the hero is there.
        keyReleaseDelaySeconds = distance > DistanceWalkedBeforeReactionPx ? reactionSeconds : 0;
    }

    /// <summary>Decides where to go from the hero's position at the reaction. Half of the mistakes are late decisions, half wrong keys.</summary>
    private void MakePlan(BossCore boss, Vector2 heroPosition)
    {
        var isMistake = random.NextSingle() < MistakeChance;
        var isWrongKey = isMistake && random.Next(2) == 0;
        // Always ask for the careful decision, even if a learned dodge replaces it: the careful hero must follow all states of the boss.
        var carefulGoal = carefulHero.ObserveBossAndChooseGoal(boss, heroPosition);
        var plannedGoal = learnedDodge?.Invoke(boss, heroPosition) ?? carefulGoal;
        // With a wrong key, the hero walks 45 degrees too far to the left or to the right.
        var angle = isWrongKey ? AngleBetweenKeyDirections * (2 * random.Next(2) - 1) : 0;
        plans.Enqueue(new Plan(boss.Time + reactionSeconds + (isMistake && !isWrongKey ? MistakeDelaySeconds : 0), plannedGoal, angle));
    }

    /// <summary>Returns where the hero will be when the player reacts to what they see now. Until then, he walks to the last goal.</summary>
    private Vector2 PredictPositionAfterReaction(Vector2 heroPosition)
    {
        var target = walkDirection == default ? heroPosition : goal;
        if (plans.Count > 0) target = plans.Last().Goal ?? heroPosition;
        var distance = Vector2.Distance(heroPosition, target);
        return distance <= DistanceWalkedBeforeReactionPx ? target : Vector2.Lerp(heroPosition, target, DistanceWalkedBeforeReactionPx / distance);
    }

    /// <param name="Goal">Where the player wants to be, or null to stay where he is at that time.</param>
    /// <param name="DirectionErrorAngle">Angle between the right key and the pressed one, in radians.</param>
    private readonly record struct Plan(Instant ActsAt, Vector2? Goal, float DirectionErrorAngle);
}
