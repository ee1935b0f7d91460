using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>
/// Measures for how long each kind of monster was the nearest to the player before it died. A kind that keeps away for long is annoying.
/// </summary>
internal sealed class Chases
{
    private const float Near = 6;

    private readonly Dictionary<Monster, double> secondsNearest = [];
    private readonly Dictionary<string, List<double>> secondsByKind = [];
    private double firstKillAt = -1, lastLook;

    public void OnFrame(double now)
    {
        var passed = now - lastLook;
        lastLook = now;
        if (GameField.Instance is not { Hero: { } hero } field) return;
        var here = hero.Object.WorldPosition;
        Monster? nearest = null;
        foreach (var one in Monster.Active)
        {
            if (one.IsDead)
            {
                if (!secondsNearest.Remove(one, out var time)) continue;
                if (firstKillAt < 0) firstKillAt = now;
                var cell = CellPos.FromPoint(one.Position);
                var name = $"{WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y)).Key} {one.Object.Name}";
                secondsByKind.TryAdd(name, []);
                secondsByKind[name].Add(time);
            }
            else if (one.IsAsleep || Vector2.Distance(one.Position, here) > Near) secondsNearest.Remove(one);
            else if (nearest == null || Vector2.Distance(one.Position, here) < Vector2.Distance(nearest.Position, here)) nearest = one;
        }
        // Count only the nearest one, because the player fights one after the other.
        if (nearest != null) secondsNearest[nearest] = secondsNearest.GetValueOrDefault(nearest) + passed;
    }

    /// <summary>Forgets the living monsters. Call it when the game was closed.</summary>
    public void OnGameClosed() => secondsNearest.Clear();

    public override string ToString() => $"The first monster died after {firstKillAt / 60:0.0} min.\n"
        + "Seconds for which a monster was the nearest one before it died (number of monsters, median, 90th percentile, maximum):\n"
        + string.Join('\n', secondsByKind.OrderBy(static t => t.Key)
        .Select(static t => (t.Key, All: t.Value.Order().ToArray()))
        .Select(static t => $"  {t.Key,-28} {t.All.Length,4} × {t.All[t.All.Length / 2],5:0.0} {t.All[t.All.Length * 9 / 10],5:0.0} {t.All[^1],5:0.0}"));
}
