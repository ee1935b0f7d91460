using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hero;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Plays a boss fight like a person. This player chooses the same way as <see cref="CarefulHero"/>, but only knows what the screen
/// shows. They react late, hold keys for a while, run past their goal, and sometimes press a key too late or the wrong one.
/// </summary>
/// <param name="reaction">Seconds between seeing and acting.</param>
/// <param name="luck">Decides when the player makes a mistake.</param>
/// <param name="habit">What the player has learned, or null.</param>
internal sealed class HumanHero(float reaction, Random luck, Habits.Habit? habit = null)
{
    private const float ShortestHold = 0.2f, LongestHold = 0.3f, MistakeChance = 0.1f, MistakeDelay = 0.3f, NeighbourKeyAngle = MathF.PI / 4;

    private readonly CarefulHero careful = new(foresees: false);
    private readonly Queue<Plan> plans = [];
    private Vector2 goal, way;
    private Instant nextLook;
    private Instant? arrivedAt;
    private float stopDelay;

    /// <summary>How far the player walks before he reacts to what he sees. In design pixels.</summary>
    private float DistanceBeforeReaction => HeroStats.Instance!.Speed * reaction;

    /// <summary>Plays one frame.</summary>
    public void Step(BossCore boss)
    {
        var here = new Vector2(boss.HeroX, boss.HeroY);
        if (boss.Time >= nextLook)
        {
            nextLook = boss.Time + ShortestHold + (LongestHold - ShortestHold) * luck.NextSingle();
            MakePlan(boss, PredictPosition(here));
        }
        while (plans.TryPeek(out var plan) && plan.ActsAt <= boss.Time)
        {
            plans.Dequeue();
            goal = plan.Goal ?? here;
            way = Vector2.Distance(here, goal) < CarefulHero.ArrivalDistance ? default
                : Vector2.Transform(Vector2.Normalize(goal - here), Matrix3x2.CreateRotation(plan.WrongKeyAngle));
            // The player plans the length of a short step. After a long one he releases the key when he sees that he has arrived.
            (arrivedAt, stopDelay) = (null, Vector2.Distance(here, goal) > DistanceBeforeReaction ? reaction : 0);
        }
        if (Vector2.Dot(goal - here, way) < CarefulHero.ArrivalDistance) arrivedAt ??= boss.Time;
        CarefulHero.PressDirectionKeys(boss.Time - arrivedAt >= stopDelay ? default : way);
    }

    /// <summary>
    /// Decides what to do from a position. Sometimes the player makes a mistake: half of them are late, the others press a wrong key.
    /// </summary>
    private void MakePlan(BossCore boss, Vector2 from)
    {
        var isMistake = luck.NextSingle() < MistakeChance;
        var isWrongKey = isMistake && luck.Next(2) == 0;
        var wish = careful.Decide(boss, from);
        var delay = isMistake && !isWrongKey ? MistakeDelay : 0;
        var planned = habit?.Invoke(boss, from) ?? wish;
        var angle = isWrongKey ? NeighbourKeyAngle * (2 * luck.Next(2) - 1) : 0;
        plans.Enqueue(new Plan(boss.Time + reaction + delay, planned, angle));
    }

    /// <summary>Returns where the player will be when he acts on what he sees now. He knows where he is going.</summary>
    private Vector2 PredictPosition(Vector2 here)
    {
        var to = way == default ? here : goal;
        if (plans.Count > 0) to = plans.Last().Goal ?? here;
        var far = Vector2.Distance(here, to);
        return far <= DistanceBeforeReaction ? to : Vector2.Lerp(here, to, DistanceBeforeReaction / far);
    }

    /// <param name="ActsAt">When the player acts on the plan.</param>
    /// <param name="Goal">Where the player wants to be, or null to stay where he is at that time.</param>
    /// <param name="WrongKeyAngle">Angle between the right key and the pressed one, in radians.</param>
    private readonly record struct Plan(Instant ActsAt, Vector2? Goal, float WrongKeyAngle);
}
