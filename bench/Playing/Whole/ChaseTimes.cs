using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Measures how long the player chases each kind of monster before it dies, because a kind that keeps away for long is annoying.</summary>
internal sealed class ChaseTimes
{
    private const float MaxCellsToChasedMonster = 6;

    /// <summary>For each monster that the player is chasing: the seconds during which no other one was nearer.</summary>
    private readonly Dictionary<Monster, double> secondsAsNearestMonster = [];
    /// <summary>The same seconds for the monsters that have died, by their region and kind.</summary>
    private readonly Dictionary<string, List<double>> secondsByKind = [];
    private double firstKillAt = -1, lastFrameAt;

    public void OnFrame(double secondsPlayed)
    {
        var passed = secondsPlayed - lastFrameAt;
        lastFrameAt = secondsPlayed;
        if (GameField.Instance is not { Hero: { } hero } field) return;
        var here = hero.Object.WorldPosition;
        Monster? nearest = null;
        foreach (var monster in Monster.Active)
        {
            var distance = Vector2.Distance(monster.Position, here);
            if (monster.IsDead) NoteDeath(monster, field, secondsPlayed);
            // The chase is over, or hasn't begun.
            else if (monster.IsAsleep || distance > MaxCellsToChasedMonster) secondsAsNearestMonster.Remove(monster);
            else if (nearest == null || distance < Vector2.Distance(nearest.Position, here)) nearest = monster;
        }
        // Count only the nearest one, because the player fights one after the other.
        if (nearest != null) secondsAsNearestMonster[nearest] = secondsAsNearestMonster.GetValueOrDefault(nearest) + passed;
    }

    private void NoteDeath(Monster monster, GameField field, double secondsPlayed)
    {
        // Dead monsters stay for a moment. Note each only once, and only if the player chased it.
        if (!secondsAsNearestMonster.Remove(monster, out var secondsChased)) return;
        if (firstKillAt < 0) firstKillAt = secondsPlayed;
        var cell = CellPos.FromPoint(monster.Position);
        var name = $"{WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y)).Key} {monster.Object.Name}";
        secondsByKind.TryAdd(name, []);
        secondsByKind[name].Add(secondsChased);
    }

    /// <summary>Forgets the living monsters. Call it when the game was closed.</summary>
    public void OnGameClosed() => secondsAsNearestMonster.Clear();

    public override string ToString() => $"The first monster died after {firstKillAt / 60:0.0} min.\n"
        + "Seconds for which a monster was the nearest one before it died (number of monsters, median, 90th percentile, maximum):\n"
        + string.Join('\n', secondsByKind.OrderBy(static t => t.Key)
        .Select(static t => (t.Key, All: t.Value.Order().ToArray()))
        .Select(static t => $"  {t.Key,-28} {t.All.Length,4} × {t.All[t.All.Length / 2],5:0.0} {t.All[t.All.Length * 9 / 10],5:0.0} {t.All[^1],5:0.0}"));
}
