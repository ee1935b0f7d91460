using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Plays a fight: walks up to the nearest foe and lets the hero strike. A careful one also steps out of the way of what he
/// sees coming, a quarter of a second after it began to show: he goes where the next moments look safest.
/// </summary>
internal sealed partial class Player(GameField field, IReadOnlyList<Monster> foes, bool careful)
{
    private const float Reach = 1.15f;
    /// <summary>How far ahead he thinks, and in what steps.</summary>
    private const float Horizon = 0.9f, Stride = 0.075f;
    /// <summary>Who swings his sword walks slower.</summary>
    private const float Pace = 0.8f;

    /// <summary>How dangerous a place is, so many seconds from now.</summary>
    private readonly List<Func<Vector2, float, float>> threats = [];
    private int frame;
    private Vector2 way;
    private Instant held;

    /// <summary>He steps out of the way.</summary>
    public bool Careful { get; set; } = careful;

    /// <summary>Where the stick points.</summary>
    public Vector2 Step()
    {
        frame++;
        var here = field.Hero!.Object.WorldPosition;
        var near = foes.Where(static f => f is { IsDead: false, Under: false }).MinBy(f => Monster.FlatDistance(f.Position, here));
        var wish = near == null || Monster.FlatDistance(near.Position, here) < Reach ? default : Vector2.Normalize(near.Position - here);
        if (!Careful) return wish;
        LookAround(here);
        LookAtBodies(here, threats.Count == 0);
        if (threats.Count == 0) return Clock.Time < held ? way : wish;
        // Of all ways the least dangerous, and of those the one that leads where he wished to go, or on.
        var (best, least) = (wish, Cost(here, wish, near) - 0.2f);
        for (var i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            var to = new Vector2(cos, sin);
            var cost = Cost(here, to) - Vector2.Dot(to, 0.15f * wish + 0.04f * way);
            if (cost < least) (best, least) = (to, cost);
        }
        (way, held) = (best, Clock.Time + 0.1f);
        return best;
    }

    /// <param name="here">Where he is.</param>
    /// <param name="to">Where he goes.</param>
    /// <param name="goal">He stops before this one.</param>
    private float Cost(Vector2 here, Vector2 to, Monster? goal = null)
    {
        var (cost, step) = (0f, to * (Pace * field.Hero!.MoveSpeed * Stride));
        for (var t = Stride; t < Horizon; t += Stride)
        {
            var there = goal != null && Monster.FlatDistance(here, goal.Position) < Reach;
            if (!there && !field.Hero.HitsTerrain(here + step)) here += step;
            foreach (var threat in threats) cost += threat(here, t);
        }
        return cost;
    }
}
