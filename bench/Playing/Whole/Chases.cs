/*
 * Adds up, frame by frame, how long each awake monster within range was the nearest to the hero,
 * and files the total under region and monster name once it is dead. Look credits the time since
 * its previous call, so it needs a clock that keeps running across sessions. Forget drops only
 * unfinished chases; ToString sorts and sums up the finished ones.
 */
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>How long each kind of monster was the nearest to the player until it fell: who keeps away for long is a nuisance.</summary>
internal sealed class Chases
{
    private const float Near = 6;

    /// <summary>
    /// An entry also goes when its monster sleeps or gets farther away than Near, so a resumed
    /// chase counts from zero.
    /// </summary>
    private readonly Dictionary<Monster, double> chased = [];
    private readonly Dictionary<string, List<double>> took = [];
    private double first = -1, looked;

    public void Look(double now)
    {
        var passed = now - looked;
        // Set before the early return, so that time without a hero isn't credited to a monster
        // later.
        looked = now;
        if (GameField.Instance is not { Hero: { } hero } cave) return;
        var here = hero.Object.WorldPosition;
        Monster? nearest = null;
        foreach (var one in Monster.Active)
        {
            // Tested before the distance, so that a chased monster counts wherever it dies.
            if (one.IsDead)
            {
                // Removing the entry makes a corpse that stays active count once.
                if (!chased.Remove(one, out var time)) continue;
                if (first < 0) first = now;
                var cell = CellPos.FromPoint(one.Position);
                var name = $"{WorldRegions.Get(cave.World!.Generator.RegionAt(cell.X, cell.Y)).Key} {one.Object.Name}";
                if (!took.TryGetValue(name, out var all)) took[name] = all = [];
                all.Add(time);
            }
            else if (one.IsAsleep || Vector2.Distance(one.Position, here) > Near) chased.Remove(one);
            else if (nearest == null || Vector2.Distance(one.Position, here) < Vector2.Distance(nearest.Position, here)) nearest = one;
        }
        // In a crowd he fights one after the other.
        if (nearest != null) chased[nearest] = chased.GetValueOrDefault(nearest) + passed;
    }

    /// <summary>The game was closed.</summary>
    public void Forget() => chased.Clear();

    /// <summary>
    /// With ten times, indexes 5 and 9 pick the sixth and the last, so the slowest tenth equals the
    /// longest.
    /// </summary>
    public override string ToString() => $"the first monster fell after {first / 60:0.0} min; seconds as the nearest until it fell, usual, slowest tenth and longest:\n" + string.Join('\n', took.OrderBy(static t => t.Key)
        .Select(static t => (t.Key, All: t.Value.Order().ToArray()))
        .Select(static t => $"  {t.Key,-28} {t.All.Length,4} × {t.All[t.All.Length / 2],5:0.0} {t.All[t.All.Length * 9 / 10],5:0.0} {t.All[^1],5:0.0}"));
}
