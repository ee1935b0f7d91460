using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Field;

/// <summary>
/// Everybody the hero can fight: the monsters near him and the boss who is awake. A search finds only who can be hit right
/// now; who is found may be killed, and others with it, while the search goes on.
/// </summary>
public static class Foes
{
    private static readonly List<IFoe> List = [];
    private static readonly StaticReset Resets = new(List.Clear);

    public static IReadOnlyList<IFoe> All => List;

    public static void Add(IFoe foe)
    {
        if (!List.Contains(foe)) List.Add(foe);
    }

    public static void Remove(IFoe foe) => List.Remove(foe);

    /// <summary>In a circle on the ground.</summary>
    /// <param name="body">How much of a monster's own radius counts; a boss's counts whole.</param>
    public static Search Within(Vector2 center, float radius, float body = 1) => new(center, 0, 0, radius, 0, body);

    /// <summary>In a band that runs to the side, as it is seen on the screen.</summary>
    /// <param name="side">1 to the right, −1 to the left.</param>
    /// <param name="near">Where the band begins, ahead of the start.</param>
    /// <param name="far">And where it ends.</param>
    /// <param name="half">Half its height.</param>
    public static Search Ahead(Vector2 start, int side, float near, float far, float half) => new(start, side, near, far, half, 1);

    public struct Search(Vector2 from, int side, float near, float far, float half, float body)
    {
        private int i = List.Count;

        public IFoe Current { get; private set; } = null!;

        public readonly Search GetEnumerator() => this;

        public bool MoveNext()
        {
            // From the end, since any hit may shorten the list.
            for (i = Math.Min(i, List.Count) - 1; i >= 0; i--)
            {
                Current = List[i];
                if (Current.CanBeHit && Finds(Current)) return true;
            }
            return false;
        }

        private readonly bool Finds(IFoe foe)
        {
            var reach = foe.IsBoss ? foe.Radius : body * foe.Radius;
            if (side == 0) return Monster.FlatDistance(from, foe.Position) - reach <= far;
            var (ahead, aside) = ((foe.Position.X - from.X) * side, MathF.Abs(foe.Position.Y - from.Y));
            return near < far && ahead >= near - reach && ahead <= far + reach && aside <= half + reach;
        }
    }
}
