using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>How long each kind of monster was awake near the player until it fell: who keeps away for long is a nuisance.</summary>
internal sealed class Chases
{
    private const float Near = 6;

    private readonly Dictionary<Monster, double> since = [];
    private readonly Dictionary<string, List<double>> took = [];
    private double first = -1;

    public void Look(double now)
    {
        if (GameField.Instance is not { Hero: { } hero } cave) return;
        var here = hero.Object.WorldPosition;
        foreach (var one in Monster.Active)
        {
            if (one.IsDead)
            {
                if (!since.Remove(one, out var began)) continue;
                if (first < 0) first = now;
                var cell = CellPos.Of(one.Position);
                var name = $"{WorldRegions.Get(cave.World!.Generator.RegionAt(cell.X, cell.Y)).Key} {one.Object.Name}";
                if (!took.TryGetValue(name, out var all)) took[name] = all = [];
                all.Add(now - began);
            }
            else if (one.IsAsleep || Vector2.Distance(one.Position, here) > Near)
            {
                since.Remove(one);
            }
            else
            {
                since.TryAdd(one, now);
            }
        }
    }

    /// <summary>The game was closed.</summary>
    public void Forget() => since.Clear();

    public override string ToString() => $"the first monster fell after {first / 60:0.0} min; seconds from waking to falling, usual, slowest tenth and longest:\n" + string.Join('\n', took.OrderBy(static t => t.Key)
        .Select(static t => (t.Key, All: t.Value.Order().ToArray()))
        .Select(static t => $"  {t.Key,-28} {t.All.Length,4} × {t.All[t.All.Length / 2],5:0.0} {t.All[t.All.Length * 9 / 10],5:0.0} {t.All[^1],5:0.0}"));
}
