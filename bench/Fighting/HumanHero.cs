using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hero;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Plays a boss fight as a person does: he goes where <see cref="CarefulHero"/> would, but knows only what the screen shows, acts
/// on what stood there a moment ago, holds a key for a while, and now and then is late or takes the wrong one.
/// </summary>
/// <param name="reaction">Seconds between seeing and acting.</param>
/// <param name="luck">Decides when he errs.</param>
internal sealed class HumanHero(float reaction, Random luck)
{
    private const float LeastHold = 0.2f, MostHold = 0.3f, Slips = 0.1f, Late = 0.3f, Neighbour = MathF.PI / 4;

    private readonly CarefulHero mind = new(foresees: false);
    private readonly Queue<Plan> plans = [];
    private Vector2 goal, way;
    private Instant looksAt;

    public void Step(BossCore boss)
    {
        var here = new Vector2(boss.HeroX, boss.HeroY);
        if (boss.Time >= looksAt)
        {
            looksAt = boss.Time + LeastHold + (MostHold - LeastHold) * luck.NextSingle();
            var there = Expected(here);
            var slips = luck.NextSingle() < Slips;
            var wrongKey = slips && luck.Next(2) == 0;
            plans.Enqueue(new Plan(boss.Time + reaction + (slips && !wrongKey ? Late : 0), mind.Decide(boss, there) ?? there,
                wrongKey ? Neighbour * (2 * luck.Next(2) - 1) : 0));
        }
        while (plans.TryPeek(out var plan) && plan.At <= boss.Time)
        {
            plans.Dequeue();
            goal = plan.Goal;
            way = Vector2.Distance(here, goal) < CarefulHero.Near ? default
                : Vector2.Transform(Vector2.Normalize(goal - here), Matrix3x2.CreateRotation(plan.Turn));
        }
        // He lets go of the key when he is there.
        CarefulHero.Press(Vector2.Dot(goal - here, way) < CarefulHero.Near ? default : way);
    }

    /// <summary>Where he will be when he acts on what he sees now: he knows where he is going.</summary>
    private Vector2 Expected(Vector2 here)
    {
        var to = plans.Count > 0 ? plans.Last().Goal : way == default ? here : goal;
        var (far, walks) = (Vector2.Distance(here, to), HeroStats.Instance!.Speed * reaction);
        return far <= walks ? to : Vector2.Lerp(here, to, walks / far);
    }

    /// <param name="At">When he acts on it.</param>
    /// <param name="Goal">Where he wants to be.</param>
    /// <param name="Turn">How far beside the right key he presses.</param>
    private readonly record struct Plan(Instant At, Vector2 Goal, float Turn);
}
