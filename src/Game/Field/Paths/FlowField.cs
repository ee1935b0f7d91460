using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Paths;

/// <summary>
/// Leads chasing monsters around walls: a map of the walking steps to the hero, in a window around him.
/// </summary>
public sealed class FlowField(WorldGrid world)
{
    public const int Radius = 16, Size = 2 * Radius + 1;
    public const float RebuildTime = 0.5f;

    // Straight steps first: among equally good neighbours the earlier one wins.
    private static readonly CellPos[] Eight =
        [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];
    private static readonly CellPos[] Four = Eight[..4];

    private readonly int[] steps = new int[Size * Size];
    private readonly int[] queue = new int[Size * Size];
    private CellPos origin = new(int.MinValue, int.MinValue);
    private float timer;

    /// <summary>The next update maps the steps anew.</summary>
    public void MarkDirty() => timer = 0;

    public void Update(Vector2 heroPos, float dt)
    {
        timer -= dt;
        var cell = CellPos.FromPoint(heroPos);
        if (cell == origin && timer > 0) return;
        origin = cell;
        timer = RebuildTime;
        Build();
    }

    /// <summary>Whether a short way on foot leads from there to the hero.</summary>
    /// <param name="pos">Where it begins.</param>
    /// <param name="most">How many steps it may take.</param>
    public bool Reaches(Vector2 pos, int most = Radius) => StepsAt(CellPos.FromPoint(pos)) is var n && n >= 0 && n <= most;

    /// <summary>
    /// The direction in which a monster at <paramref name="pos"/> should walk: the next step of its way, or straight
    /// at the hero when it's beside him or no way is known.
    /// </summary>
    public Vector2 Direction(Vector2 pos, Vector2 toHero)
    {
        var c = CellPos.FromPoint(pos);
        var s = StepsAt(c);
        var best = Vector2.Zero;
        if (s > 1)
        {
            foreach (var offset in Eight)
            {
                var n = c + offset;
                var t = StepsAt(n);
                if (t < 0 || t >= s) continue;
                var straight = offset.X == 0 || offset.Y == 0;
                if (!straight && !(Walkable(n.X, c.Y) && Walkable(c.X, n.Y))) continue; // would cut a corner
                best = n.Center - pos;
                s = t;
            }
        }
        return Unit(best) ?? Unit(toHero) ?? Vector2.Zero;
    }

    private static Vector2? Unit(Vector2 v) => v.LengthSquared() > 0.000001f ? Vector2.Normalize(v) : null;

    private void Build()
    {
        Array.Fill(steps, -1);
        const int centre = Radius * Size + Radius;
        steps[centre] = 0;
        queue[0] = centre;
        for (int head = 0, tail = 1; head < tail; head++)
        {
            var d = steps[queue[head]];
            if (d >= Radius) continue;
            int lx = queue[head] % Size, ly = queue[head] / Size;
            foreach (var offset in Four)
            {
                int nx = lx + offset.X, ny = ly + offset.Y;
                if (nx is < 0 or >= Size || ny is < 0 or >= Size) continue;
                var n = ny * Size + nx;
                if (steps[n] >= 0 || !Walkable(nx + origin.X - Radius, ny + origin.Y - Radius)) continue;
                steps[n] = d + 1;
                queue[tail++] = n;
            }
        }
    }

    // −1 outside the window and where no way leads.
    private int StepsAt(CellPos c)
    {
        int lx = c.X - origin.X + Radius, ly = c.Y - origin.Y + Radius;
        return lx is >= 0 and < Size && ly is >= 0 and < Size ? steps[ly * Size + lx] : -1;
    }

    private bool Walkable(int x, int y) => WorldGenerator.InWorld(x, y) && !world.Blocks(x, y);
}
