using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

// Monsters that a mission asks for.
internal sealed partial class Adventurer
{
    /// <summary>Monsters to whom no way leads, until he has been somewhere else.</summary>
    private readonly HashSet<Monster> beyondReach = [];

    private void RememberCrowned()
    {
        foreach (var one in Monster.Active)
            if (one.grade == Grade.Elite && !one.IsDead && !one.NoLoot) diary.Crowned.Add(one.Home);
    }

    /// <summary>Looks for monsters where they count.</summary>
    private void Hunt(MissionBalance.Goal goal)
    {
        var region = goal.Region;
        if (region != null && cave.Region.Key != region)
        {
            Travel(region);
            return;
        }
        var prey = Prey().MinBy(m => Vector2.Distance(m.Position, feet.Here));
        var kills = Save.Camp.MissionCount;
        diary.Tell(prey == null ? $"look for monsters at {feet.Here}" : $"hunt {prey.Object.Name} at {prey.Position} from {feet.Here}");
        // Whoever sleeps a step away is still out of his reach.
        if (prey != null && feet.GoTo(prey.Position, 1.2f, () => Distracted() || prey.IsDead || Save.Camp.MissionCount > kills)) feet.Touch(prey.Position);
        if (prey != null && feet.NoWay) beyondReach.Add(prey);
        if (prey != null && !feet.Down) hands.Wait(0.1f);
        if (prey != null) return;
        if (goal.Elite && diary.Crowned.Count > 0)
        {
            var home = diary.Crowned.MinBy(at => Vector2.Distance(at, feet.Here));
            if (!FlewNearer(home) && (feet.GoTo(home, 3, () => Distracted() || Prey().Any()) || feet.NoWay)) diary.Crowned.Remove(home);
            return;
        }
        // Nobody here: on into what he doesn't know, through the rock when there is no other way.
        var to = Enumerable.Range(0, 8).Select(_ => Around()).OrderBy(cell => cave.Sight!.IsSeen(cell.X, cell.Y)).First();
        feet.Go((cell, _) => Vector2.Distance(cell.Center, to.Center) < 4 && (region == null || RegionOf(cell) == region), null,
            () => Distracted() || Prey().Any());
        beyondReach.Clear();
        hands.Frame();

        CellPos Around()
        {
            var (sin, cos) = MathF.SinCos(wish.NextFloat(0, MathF.Tau));
            return CellPos.FromPoint(feet.Here + new Vector2(cos, sin) * 18);
        }

        IEnumerable<Monster> Prey() => Monster.Active.Where(m => !m.IsDead && !beyondReach.Contains(m) && (!goal.Elite || m.grade == Grade.Elite)
            && (region == null || RegionOf(CellPos.FromPoint(m.Position)) == region));
    }
}
