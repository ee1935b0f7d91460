using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Walks to where the player wants to be, digs through walls in the way, and fights monsters that come near.</summary>
internal sealed class HeroWalker
{
    private enum WalkResult { Arrived, Stopped, Stuck, TimeIsUp }

    /// <summary>The player gives up a fight if he hits no enemy or stays at one place for too long. Then he ignores enemies for a while.</summary>
    private const float MaxFightSecondsWithoutHit = 12, MaxFightSecondsAtOnePlace = 45, SecondsToIgnoreEnemies = 12;

    private const float StuckCheckSeconds = 1.2f, SecondsUntilNewPath = 6, LongestWalkSeconds = 400;

    private readonly GameField field;
    private readonly GameDriver driver;
    private readonly List<Monster> enemies = [];
    private readonly MonsterFighter monsterFighter;
    private readonly Rand random = new(1);
    /// <summary>The last cells where the player was.</summary>
    private readonly List<CellPos> visitedCells = [];
    /// <summary>When the player gives up the present fight. Each hit postpones it.</summary>
    private double givesUpFightAt;
    private double ignoresEnemiesUntil, lastEnemySeenAt;
    /// <summary>The player has been within a few cells of this position since <see cref="staysNearPositionSince"/>.</summary>
    private Vector2 positionHeroStaysNear;
    private double staysNearPositionSince;

    public HeroWalker(GameField field, GameDriver driver)
    {
        (this.field, this.driver, PathFinder) = (field, driver, new PathFinder(field));
        monsterFighter = new MonsterFighter(field, enemies, careful: true);
        // Only count hits on monsters that the player fights, because pets also attack others.
        Monster.Damaged += (whom, _, _) =>
        {
            if (enemies.Contains(whom)) givesUpFightAt = driver.SecondsPlayed + MaxFightSecondsWithoutHit;
        };
    }

    public PathFinder PathFinder { get; }

    public Action? OnWalkFrame { get; init; }

    /// <summary>Why the last walk ended too early. Empty if it didn't.</summary>
    public string ReasonForFailure { get; private set; } = "";

    /// <summary>True when the last walk failed because no way leads to its goal.</summary>
    public bool HasFoundNoPath { get; private set; }

    public Vector2 Position => this.field.Hero!.Object.WorldPosition;

    public bool HasFainted => this.field.HeroHealth!.IsDown;

    /// <summary>Walks to a cell or digs a wall. Returns false if the player can't get there, fainted, or was stopped.</summary>
    /// <param name="isWanted">Whether a cell is the goal. If it is a wall, the player breaks it.</param>
    /// <param name="allowedLair">The only boss arena that he may enter.</param>
    /// <param name="shouldStop">Ends the walk when it returns true.</param>
    public bool GoToNearest(Func<CellPos, CellData, bool> isWanted, FieldLairs.Lair? allowedLair = null, Func<bool>? shouldStop = null)
    {
        (HasFoundNoPath, ReasonForFailure) = (false, "");
        var end = driver.SecondsPlayed + LongestWalkSeconds;
        for (var timesStuck = 0; timesStuck < 8;)
        {
            if (driver.SecondsPlayed > end)
            {
                ReasonForFailure = $"he gets nowhere at {Position}, {string.Join(", ", enemies.Select(f => $"{f.Object.Name} {f.Hp} at {f.Position}"))}";
                return false;
            }
            if (field.Hero!.InputLocked)
            {
                ReasonForFailure = $"he is held at {Position}, frozen {GameField.Frozen}";
                return false;
            }
            if (PathFinder.FindPath(isWanted, allowedLair) is not { } way)
            {
                (ReasonForFailure, HasFoundNoPath) = ($"no way from {Position}", true);
                return false;
            }
            switch (FollowPath(way, shouldStop))
            {
                case WalkResult.Arrived:
                    return true;
                case WalkResult.Stopped:
                    return false;
                case WalkResult.Stuck:
                    timesStuck++;
                    // Usually a step aside helps. Every third time go back, because a monster may be in the way.
                    if (timesStuck % 3 == 0 && field.Hero!.Object.Require<HeroCombat>().Fighting()) Retreat();
                    else Sidestep();
                    break;
            }
        }
        return false;
    }

    /// <summary>Walks along these cells for a few seconds, and fights monsters on the way.</summary>
    /// <returns>
    /// Arrived when the player is at the last cell, or has broken it if it is a wall. Stopped when something else needs him, such as an open
    /// screen. Stuck when he doesn't move. TimeIsUp when the way should be planned again, because the cave may have changed.
    /// </returns>
    private WalkResult FollowPath(List<CellPos> path, Func<bool>? shouldStop)
    {
        const float Reached = 0.35f;
        var goal = path[^1];
        var isGoalWall = PathFinder.GetCell(goal).IsSolid;
        var (next, planAgainAt) = (0, driver.SecondsPlayed + SecondsUntilNewPath);
        var stuckCheck = new StuckCheck(driver.SecondsPlayed, Position);
        while (driver.SecondsPlayed < planAgainAt)
        {
            if (HasFainted || field.Hero!.InputLocked || PopupManager.Instance.IsAnyOpen || shouldStop?.Invoke() == true) return WalkResult.Stopped;
            while (next < path.Count - 1 && Vector2.Distance(Position, path[next].Center) < Reached) next++;
            var toNext = path[next].Center - Position;
            // If the goal is a wall, he has arrived when it is broken.
            var hasArrived = isGoalWall ? !PathFinder.GetCell(goal).IsSolid : next == path.Count - 1 && toNext.Length() < Reached;
            if (hasArrived) return WalkResult.Arrived;
            OnWalkFrame?.Invoke();
            // Run past strong monsters if the way is still long. Not near a wall on the way, because they would catch up while he digs.
            var isRunning = path.Count - next > 15 && !path.Skip(next).Take(7).Any(cell => PathFinder.GetCell(cell).IsSolid);
            var isFighting = TryFightElseWalk(toNext, isRunning);
            // In a fight the player may stand still.
            if (isFighting) stuckCheck.RestartStuckCheck(driver.SecondsPlayed);
            if (stuckCheck.HasStoppedMoving(driver.SecondsPlayed, Position) && !field.Hero!.Object.Require<HeroMiner>().IsActive)
            {
                ReasonForFailure = DescribeStuck(path[next]);
                return WalkResult.Stuck;
            }
        }
        return WalkResult.TimeIsUp;
    }

    private string DescribeStuck(CellPos next) =>
        $"stuck at {Position} on the way to {next.Center}, {PathFinder.GetCell(next)}, target {field.Hero!.Object.Require<HeroCombat>().HasTarget}, "
        + "awake near: " + string.Join(", ", Monster.Active.Where(m => !m.IsDead && !m.IsAsleep && Vector2.Distance(m.Position, Position) < 4)
            .Select(m => $"{m.Object.Name} {m.Hp} {m.Position} under {m.Under}"));

    /// <summary>Walks until the player is within this many cells of a point.</summary>
    public bool GoTo(Vector2 at, float within = 0.8f, Func<bool>? shouldStop = null) =>
        Vector2.Distance(Position, at) < within
        || GoToNearest((cell, data) => !data.IsSolid && Vector2.Distance(cell.Center, at) < within, allowedLair: null, shouldStop);

    /// <summary>Steps onto something that must be touched.</summary>
    public void StepOnto(Vector2 at)
    {
        for (var framesLeft = 45; framesLeft > 0 && !HasFainted && Vector2.Distance(Position, at) > 0.1f; framesLeft--)
            TryFightElseWalk(at - Position);
    }

    /// <summary>Plays one frame: walks in this direction, or fights if a monster is near. Returns true when he fights.</summary>
    public bool TryFightElseWalk(Vector2 direction, bool isRunning = false)
    {
        // While he runs, he only fights monsters that die from a few hits.
        var isFighting = TryFindEnemiesToFight(maxEnemyHp: isRunning ? 2.5f * HeroStats.Instance!.Attack : float.MaxValue);
        // He only steps aside from attacks when he has lost some health.
        monsterFighter.IsCareful = field.HeroHealth!.Hp < field.HeroHealth.MaxHp * 0.75f;
        var way = isFighting ? monsterFighter.ChooseWalkDirection() : direction;
        Input.ReportStick(way == default ? default : Vector2.Normalize(way));
        driver.PlayFrame(isAtDoubleRate: isFighting);
        var cell = CellPos.FromPoint(Position);
        if (visitedCells.Count == 0 || visitedCells[^1] != cell) visitedCells.Add(cell);
        if (visitedCells.Count > 100) visitedCells.RemoveRange(0, 50);
        return isFighting;
    }

    /// <summary>Plays one frame at this place. The hero hits things beside him by himself.</summary>
    public void StandAndFight() => TryFightElseWalk(default);

    /// <summary>Finds the monsters that the player should fight now. Returns false if there are none.</summary>
    private bool TryFindEnemiesToFight(float maxEnemyHp)
    {
        // In cells.
        const float FightDistance = 4.5f, NewPlaceDistance = 8;
        enemies.Clear();
        // Note since when he has been at this place, because he doesn't fight there for ever.
        if (Vector2.Distance(Position, positionHeroStaysNear) > NewPlaceDistance)
            (positionHeroStaysNear, staysNearPositionSince) = (Position, driver.SecondsPlayed);
        if (driver.SecondsPlayed < ignoresEnemiesUntil) return false;
        // Ignore monsters whose hits take less than 1 % of his health.
        var leastAttack = 0.01f * field.HeroHealth!.MaxHp;
        foreach (var monster in Monster.Active)
        {
            if (monster.IsDead || monster.Hp > maxEnemyHp || monster.Stats.attack <= leastAttack) continue;
            if (Vector2.Distance(monster.Position, Position) >= FightDistance) continue;
            if (field.World!.LineClear(Position, monster.Position, step: 0.4f, onFoot: true)) enemies.Add(monster);
        }
        GiveUpLongFights();
        return enemies.Count > 0;
    }

    /// <summary>When a fight has become too long, lets the player ignore monsters for a while and walk on.</summary>
    private void GiveUpLongFights()
    {
        const float SecondsWithoutEnemyToEndFight = 1.5f;
        var now = driver.SecondsPlayed;
        if (enemies.Count > 0) lastEnemySeenAt = now;
        // Losing sight of the monster for a moment doesn't end the fight.
        if (now > lastEnemySeenAt + SecondsWithoutEnemyToEndFight)
        {
            // The next fight gets the full time until its first hit.
            givesUpFightAt = now + MaxFightSecondsWithoutHit;
            return;
        }
        if (now <= givesUpFightAt && now <= staysNearPositionSince + MaxFightSecondsAtOnePlace) return;
        ignoresEnemiesUntil = now + SecondsToIgnoreEnemies;
        // Count his time at this place from the moment when he may fight again. Otherwise he would give up his next fight here at once.
        staysNearPositionSince = ignoresEnemiesUntil;
    }

    /// <summary>Goes back the way the player came. A monster that he couldn't reach, and that kept him from digging, follows him there.</summary>
    private void Retreat()
    {
        const int RetreatCells = 10, FramesPerCell = 30, FramesToWait = 200;
        var back = visitedCells.Distinct().Reverse().Take(RetreatCells).ToList();
        foreach (var cell in back)
            for (var framesLeft = FramesPerCell; framesLeft > 0 && !HasFainted && Vector2.Distance(Position, cell.Center) > 0.35f; framesLeft--)
                TryFightElseWalk(cell.Center - Position, isRunning: true);
        for (var framesLeft = FramesToWait; framesLeft > 0 && !HasFainted; framesLeft--) StandAndFight();
    }

    private void Sidestep()
    {
        var (sin, cos) = MathF.SinCos(random.NextFloat(0, MathF.Tau));
        for (var i = 0; i < 20 && !HasFainted; i++)
        {
            Input.ReportStick(new Vector2(cos, sin));
            driver.PlayFrame();
        }
    }

    /// <summary>Compares the player's position from time to time, to find out whether he still moves.</summary>
    private sealed class StuckCheck(double began, Vector2 start)
    {
        private double nextCheckTime = began + StuckCheckSeconds;

        private Vector2? lastPosition = start;

        /// <summary>Forgets where the player was, so that the next check doesn't report that he has stopped.</summary>
        public void RestartStuckCheck(double now) => (nextCheckTime, lastPosition) = (now + StuckCheckSeconds, null);

        public bool HasStoppedMoving(double now, Vector2 position)
        {
            if (now < nextCheckTime) return false;
            var isAtSamePlace = lastPosition is { } last && Vector2.Distance(last, position) < 0.2f;
            (nextCheckTime, lastPosition) = (now + StuckCheckSeconds, position);
            return isAtSamePlace;
        }
    }
}
