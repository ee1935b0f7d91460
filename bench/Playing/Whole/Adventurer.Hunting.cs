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
            if (one.grade == Grade.Elite && !one.IsDead && !one.NoLoot) diary.SeenElitePositions.Add(one.Home);
    }

    /// <summary>Does one step towards killing the monsters that the mission asks for.</summary>
    private void Hunt(MissionBalance.Goal goal)
    {
        if (goal.Region is { } region && field.Region.Key != region)
        {
            TravelTo(region);
            return;
        }
        var prey = FindPrey(goal).MinBy(m => Vector2.Distance(m.Position, walker.Position));
        diary.Report(prey == null ? $"looks for monsters at {walker.Position}" : $"hunts {prey.Object.Name} at {prey.Position} from {walker.Position}");
        if (prey != null) Attack(prey);
        else if (goal.Elite && diary.SeenElitePositions.Count > 0) GoWhereEliteWasSeen(goal);
        else Explore(goal);
    }

    private IEnumerable<Monster> FindPrey(MissionBalance.Goal goal) => Monster.Active.Where(m => !m.IsDead && !unreachableMonsters.Contains(m)
        && (!goal.Elite || m.grade == Grade.Elite) && (goal.Region == null || GetRegionKey(CellPos.FromPoint(m.Position)) == goal.Region));

    private void Attack(Monster prey)
    {
        // Stop when MissionCount grows: another monster that the mission asks for has died on the way, so this one may not be needed any more.
        var killsBefore = Save.Camp.MissionCount;
        var hasArrived = walker.GoTo(prey.Position, within: 1.2f, shouldStop: () => HasMoreUrgentTask() || prey.IsDead || Save.Camp.MissionCount > killsBefore);
        // Step onto the monster, because a sleeping one doesn't come nearer and would stay out of the hero's reach.
        if (hasArrived) walker.StepOnto(prey.Position);
        if (walker.HasFoundNoPath) unreachableMonsters.Add(prey);
        if (!walker.HasFainted) driver.Wait(0.1f);
    }

    /// <summary>Goes to the nearest place where the player has seen an elite. If it isn't there any more, he forgets the place.</summary>
    private void GoWhereEliteWasSeen(MissionBalance.Goal goal)
    {
        var home = diary.SeenElitePositions.MinBy(at => Vector2.Distance(at, walker.Position));
        if (TryTeleportNearerTo(home)) return;
        var hasArrived = walker.GoTo(home, within: 3, shouldStop: () => HasMoreUrgentTask() || FindPrey(goal).Any());
        if (hasArrived || walker.HasFoundNoPath) diary.SeenElitePositions.Remove(home);
    }

    /// <summary>Goes on into unexplored ground, and digs when there is no other way.</summary>
    private void Explore(MissionBalance.Goal goal)
    {
        // Choose among eight cells around him, if possible one that he hasn't seen yet.
        var target = Enumerable.Range(0, 8).Select(_ => GetRandomCellAroundHero(distance: 18)).OrderBy(cell => field.Sight!.IsSeen(cell.X, cell.Y)).First();
        walker.GoToNearest((cell, _) => Vector2.Distance(cell.Center, target.Center) < 4 && (goal.Region == null || GetRegionKey(cell) == goal.Region),
            shouldStop: () => HasMoreUrgentTask() || FindPrey(goal).Any());
        // He may reach these monsters from the new place.
        unreachableMonsters.Clear();
        // Let time pass even if he didn't move, because a task that takes no time is reported as a failure.
        driver.PlayFrame();
    }

    private CellPos GetRandomCellAroundHero(float distance)
    {
        var (sin, cos) = MathF.SinCos(random.NextFloat(0, MathF.Tau));
        return CellPos.FromPoint(walker.Position + new Vector2(cos, sin) * distance);
    }
}
