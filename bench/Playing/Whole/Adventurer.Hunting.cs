using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

// Hunting monsters for a mission.
internal sealed partial class Adventurer
{
    /// <summary>Monsters that the player can't get to. He tries them again after he has been somewhere else.</summary>
    private readonly HashSet<Monster> unreachableMonsters = [];

    private void RememberElites()
    {
        foreach (var one in Monster.Active)
            if (one.grade == Grade.Elite && !one.IsDead && !one.NoLoot) diary.EliteHomes.Add(one.Home);
    }

    /// <summary>Goes to monsters that count for the mission, and fights them.</summary>
    private void Hunt(MissionBalance.Goal goal)
    {
        var region = goal.Region;
        if (region != null && field.Region.Key != region)
        {
            TravelTo(region);
            return;
        }
        var prey = FindPrey().MinBy(m => Vector2.Distance(m.Position, feet.Position));
        var kills = Save.Camp.MissionCount;
        diary.Report(prey == null ? $"looks for monsters at {feet.Position}" : $"hunts {prey.Object.Name} at {prey.Position} from {feet.Position}");
        // Step onto the monster: a sleeping one would still be out of his reach.
        if (prey != null && feet.GoTo(prey.Position, 1.2f, () => HasMoreUrgentTask() || prey.IsDead || Save.Camp.MissionCount > kills)) feet.StepOnto(prey.Position);
        if (prey != null && feet.HasNoWay) unreachableMonsters.Add(prey);
        if (prey != null && !feet.HasFainted) hands.Wait(0.1f);
        if (prey != null) return;
        if (goal.Elite && diary.EliteHomes.Count > 0)
        {
            var home = diary.EliteHomes.MinBy(at => Vector2.Distance(at, feet.Position));
            if (!TryFlyNearer(home) && (feet.GoTo(home, 3, () => HasMoreUrgentTask() || FindPrey().Any()) || feet.HasNoWay)) diary.EliteHomes.Remove(home);
            return;
        }
        // No monster is near. Go on into unexplored ground, and dig when there is no other way.
        var to = Enumerable.Range(0, 8).Select(_ => ChooseCellAround()).OrderBy(cell => field.Sight!.IsSeen(cell.X, cell.Y)).First();
        feet.Go((cell, _) => Vector2.Distance(cell.Center, to.Center) < 4 && (region == null || GetRegion(cell) == region), null,
            () => HasMoreUrgentTask() || FindPrey().Any());
        unreachableMonsters.Clear();
        hands.PlayFrame();

        CellPos ChooseCellAround()
        {
            var (sin, cos) = MathF.SinCos(random.NextFloat(0, MathF.Tau));
            return CellPos.FromPoint(feet.Position + new Vector2(cos, sin) * 18);
        }

        IEnumerable<Monster> FindPrey() => Monster.Active.Where(m => !m.IsDead && !unreachableMonsters.Contains(m) && (!goal.Elite || m.grade == Grade.Elite)
            && (region == null || GetRegion(CellPos.FromPoint(m.Position)) == region));
    }
}
