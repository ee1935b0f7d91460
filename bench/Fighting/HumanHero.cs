using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hero;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Plays a boss fight as a person does: he goes where <see cref="CarefulHero"/> would, but knows only what the screen shows, acts
/// on what stood there a moment ago, holds a key for a while, runs past where he wanted to stop, and now and then is late or takes
/// the wrong one.
/// </summary>
/// <param name="reaction">Seconds between seeing and acting.</param>
/// <param name="luck">Decides when he errs.</param>
/// <param name="habit">What he has learned to do; null when he only has his eyes.</param>
internal sealed class HumanHero(float reaction, Random luck, Habits.Habit? habit = null)
{
    private const float LeastHold = 0.2f, MostHold = 0.3f, Slips = 0.1f, Late = 0.3f, Neighbour = MathF.PI / 4;

    private readonly CarefulHero mind = new(foresees: false);
    private readonly Queue<Plan> plans = [];
    private Vector2 goal, way;
    private Instant looksAt;
    private Instant? arrived;
    private float late;

    /// <summary>So far he walks before he sees it.</summary>
    private float Blind => HeroStats.Instance!.Speed * reaction;

    public void Step(BossCore boss)
    {
        var here = new Vector2(boss.HeroX, boss.HeroY);
        if (boss.Time >= looksAt)
        {
            looksAt = boss.Time + LeastHold + (MostHold - LeastHold) * luck.NextSingle();
            var there = Expected(here);
            var slips = luck.NextSingle() < Slips;
            var wrongKey = slips && luck.Next(2) == 0;
            var wish = mind.Decide(boss, there);
            plans.Enqueue(new Plan(boss.Time + reaction + (slips && !wrongKey ? Late : 0), habit?.Invoke(boss, there) ?? wish,
                wrongKey ? Neighbour * (2 * luck.Next(2) - 1) : 0));
        }
        while (plans.TryPeek(out var plan) && plan.At <= boss.Time)
        {
            plans.Dequeue();
            goal = plan.Goal ?? here;
            way = Vector2.Distance(here, goal) < CarefulHero.Near ? default
                : Vector2.Transform(Vector2.Normalize(goal - here), Matrix3x2.CreateRotation(plan.Turn));
            // A short step has its length from the start; after a long one he lets go when he sees that he is there.
            (arrived, late) = (null, Vector2.Distance(here, goal) > Blind ? reaction : 0);
        }
        if (Vector2.Dot(goal - here, way) < CarefulHero.Near) arrived ??= boss.Time;
        CarefulHero.Press(boss.Time - arrived >= late ? default : way);
    }

    /// <summary>Where he will be when he acts on what he sees now: he knows where he is going.</summary>
    private Vector2 Expected(Vector2 here)
    {
        var to = plans.Count > 0 ? plans.Last().Goal ?? here : way == default ? here : goal;
        var far = Vector2.Distance(here, to);
        return far <= Blind ? to : Vector2.Lerp(here, to, Blind / far);
    }

    /// <param name="At">When he acts on it.</param>
    /// <param name="Goal">Where he wants to be; null is to stay where he is then.</param>
    /// <param name="Turn">How far beside the right key he presses.</param>
    private readonly record struct Plan(Instant At, Vector2? Goal, float Turn);
}
