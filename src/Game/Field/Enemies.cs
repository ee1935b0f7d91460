using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Field;

/// <summary>The monsters near the hero and the boss who is awake. Searches skip those that can't be hit now. Enemies may be killed during a search.</summary>
public static class Enemies
{
    private static readonly List<IEnemy> List = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(List.Clear);

    public static IReadOnlyList<IEnemy> All => List;

    public static void Add(IEnemy enemy)
    {
        if (!List.Contains(enemy)) List.Add(enemy);
    }

    public static void Remove(IEnemy enemy) => List.Remove(enemy);

    /// <summary>Finds the enemies in a circle on the ground.</summary>
    /// <param name="enemyRadiusShare">Share of a monster's own radius by which the circle is enlarged. For a boss it's always his whole radius.</param>
    public static Search FindWithin(Vector2 center, float radius, float enemyRadiusShare = 1) =>
        new(center, sideSign: 0, minDistance: 0, maxDistance: radius, maxVerticalDistance: 0, enemyRadiusShare);

    /// <summary>Finds the enemies in a horizontal band to the left or right of a point. The distances are measured from this point.</summary>
    /// <param name="sideSign">1 for right, −1 for left.</param>
    public static Search FindAhead(Vector2 start, int sideSign, float minDistance, float maxDistance, float maxVerticalDistance) =>
        new(start, sideSign, minDistance, maxDistance, maxVerticalDistance, 1);

    /// <summary>Enumerates the enemies that a search finds, for use in foreach.</summary>
    public struct Search(Vector2 start, int sideSign, float minDistance, float maxDistance, float maxVerticalDistance, float enemyRadiusShare)
    {
        // FindWithin searches a circle with the radius maxDistance. FindAhead searches a band from minDistance to maxDistance.
        private int index = List.Count;

        public IEnemy Current { get; private set; } = null!;

        public readonly Search GetEnumerator() => this;

        public bool MoveNext()
        {
            // Search backwards, because any hit may remove enemies. At first, index is behind the end of the list.
            for (index = Math.Min(index, List.Count) - 1; index >= 0; index--)
            {
                Current = List[index];
                if (Current.CanBeHit && IsInReach(Current)) return true;
            }
            return false;
        }

        private readonly bool IsInReach(IEnemy enemy)
        {
            // Reaching the edge of a boss is enough. If enemyRadiusShare is less than 1, an attack must reach farther into a monster.
            var margin = enemy.IsBoss ? enemy.Radius : enemyRadiusShare * enemy.Radius;
            var isCircle = sideSign == 0;
            return isCircle ? Monster.FlatDistance(start, enemy.Position) - margin <= maxDistance : IsInRectangleAhead(enemy, margin);
        }

        private readonly bool IsInRectangleAhead(IEnemy enemy, float margin)
        {
            if (minDistance >= maxDistance) return false; // A projectile that hasn't moved since the last frame hits nothing.
            var (ahead, aside) = ((enemy.Position.X - start.X) * sideSign, MathF.Abs(enemy.Position.Y - start.Y));
            return ahead >= minDistance - margin && ahead <= maxDistance + margin && aside <= maxVerticalDistance + margin;
        }
    }
}
