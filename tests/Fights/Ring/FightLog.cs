using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Records the patterns and hits of a fight, and faults that can be seen while it runs.</summary>
internal sealed class FightLog
{
    private const int MaxMinions = 4;

    private static readonly string[] CommonStates = ["sleep", "wake", "enter", "breath", "roar", "dead", "rest", "return"];

    private readonly List<string> seenAttackStates = [];
    private readonly Dictionary<string, int> hitCountByState = [];

    public HashSet<string> Faults { get; } = [];

    public int HitsOnHero { get; private set; }

    /// <summary>The state in which the boss was last seen.</summary>
    public string LastBossState { get; private set; } = "";

    public string SeenAttackStateSummary => string.Join(' ', seenAttackStates);

    /// <summary>Number of hits on the hero in each state of the boss, the most dangerous state first. Empty if he wasn't hit.</summary>
    public string HitSummary => hitCountByState.Count == 0 ? ""
        : $" ({string.Join(' ', hitCountByState.OrderByDescending(static h => h.Value).Select(static h => $"{h.Key} {h.Value}"))})";

    /// <summary>Called at each hit on the hero. Counts it for the present state of the boss.</summary>
    public void CountHitOnHero(int amount, Vector2 from)
    {
        HitsOnHero++;
        hitCountByState[LastBossState] = hitCountByState.GetValueOrDefault(LastBossState) + 1;
    }

    public void RecordFrame(BossCore boss)
    {
        LastBossState = boss.State;
        // Only states of a pattern are recorded, each of them once.
        if (!CommonStates.Contains(LastBossState) && !seenAttackStates.Contains(LastBossState)) seenAttackStates.Add(LastBossState);
        // The sum is finite only if each of these values is.
        if (!float.IsFinite(boss.X + boss.Y + boss.Z + boss.Hp + boss.HiddenBodyShare + boss.T + boss.HeroX + boss.HeroY))
            Faults.Add($"a value isn't a number in \"{LastBossState}\"");
        if (!boss.Paint.HasOnlyFiniteVertices) Faults.Add($"something is painted at an infinite position in \"{LastBossState}\"");
        var minions = GameField.Instance!.Spawner!.SummonedMonsterCount;
        if (minions > MaxMinions) Faults.Add($"{minions} minions in \"{LastBossState}\"");
    }
}
