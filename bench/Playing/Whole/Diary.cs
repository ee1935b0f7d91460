using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Prints what the simulated player does, and stops the game when he makes no progress.</summary>
internal sealed class Diary
{
    private const double MaxSecondsWithoutProgress = 1800, MaxSecondsPerMission = 3 * 3600;

    private readonly Dictionary<Vector2, int> failedTripsByBagPosition = [];
    private readonly Dictionary<string, int> damageBySource = [];
    private readonly List<string> fightResults = [], recentSteps = [];
    private double missionStartedAt, secondsWaitedBeforeMission, lastProgressAt, secondsPlayed;
    private long lastSaveStateHash;
    private int faints, faintsAtMissionStart;

    /// <summary>Whether every step is printed at once. Otherwise only the last steps are printed when the player is stuck.</summary>
    public bool PrintsEverything { get; init; }

    /// <summary>Seconds that the player waited for the furnace while the game was closed.</summary>
    public double SecondsWaitedForFurnace { get; private set; }

    public HashSet<Vector2> SeenElitePositions { get; } = [];

    /// <summary>Number of skills that the player wants to learn because he lost fights.</summary>
    public int SkillsLeftToLearn { get; set; }

    /// <summary>How often the player has fought for the healing pet while the camp was at level CampLv.</summary>
    public (int CampLv, int Fights) FightsForPet { get; set; }

    public void CountFaint() => faints++;

    public void AddDamage(string by, int amount) => damageBySource[by] = damageBySource.GetValueOrDefault(by) + amount;

    /// <summary>Returns the damage by source since the last call.</summary>
    public string DescribeDamage()
    {
        if (damageBySource.Count == 0) return "";
        var sources = damageBySource.OrderByDescending(h => h.Value).Select(h => $"{h.Key} {h.Value}").ToArray();
        damageBySource.Clear();
        return ", hurt by " + string.Join(", ", sources);
    }

    public void AddFurnaceWait(double seconds) => SecondsWaitedForFurnace += seconds;

    public void AddFight(string outcome)
    {
        fightResults.Add(outcome);
        Report(outcome);
    }

    /// <summary>Remembers what the player is about to do.</summary>
    public void Report(string what)
    {
        if (recentSteps.Count > 0 && recentSteps[^1] == what) return;
        recentSteps.Add(what);
        if (recentSteps.Count > 8) recentSteps.RemoveAt(0);
        if (PrintsEverything) Console.WriteLine($"      {TimeSpan.FromSeconds(secondsPlayed):h\\:mm\\:ss} {what}");
    }

    /// <summary>Prints something that didn't work as expected.</summary>
    public void Warn(string what) => Console.WriteLine($"    ! {what}");

    /// <summary>Stops the game because the player doesn't know how to go on.</summary>
    public void StopGame(string reason) => throw new InvalidOperationException(
        $"mission {Save.Camp.MissionIndex + 1}, {MissionTracker.Current?.Title}: {reason}\nlast steps: {string.Join("; ", recentSteps)}");

    public void CountFailedTripToBag(Vector2 bagPosition) =>
        failedTripsByBagPosition[bagPosition] = failedTripsByBagPosition.GetValueOrDefault(bagPosition) + 1;

    public bool HasGivenUpBag(Vector2 at) => failedTripsByBagPosition.GetValueOrDefault(at) >= 2;

    /// <summary>Prints how long the mission took and what the player has now.</summary>
    /// <param name="now">Seconds of play.</param>
    public void OnMissionDone(int index, MissionBalance.Mission mission, double now)
    {
        var secondsWaited = SecondsWaitedForFurnace - secondsWaitedBeforeMission;
        var wait = secondsWaited > 0 ? $", {secondsWaited / 60:0} min waiting for the furnace" : "";
        Console.WriteLine($"{index + 1,3} {mission.Title,-26} {TimeSpan.FromSeconds(now):h\\:mm\\:ss} took {(now - missionStartedAt) / 60,4:0.0} min{wait}, "
            + $"fainted {faints - faintsAtMissionStart} times ({faints} in total), camp {Save.Camp.Lv}, pick {CraftBalance.WornTier(CraftBalance.Cat.Pick)} "
            + $"sword {CraftBalance.WornTier(CraftBalance.Cat.Weapon)} cape {CraftBalance.WornTier(CraftBalance.Cat.Armor)}, "
            + $"attack {HeroStats.Instance?.Attack} health {HeroStats.Instance?.MaxHp}, {Inventory.MatCells()} slots of the bag used"
            + string.Concat(fightResults.Select(f => "; " + f)));
        (missionStartedAt, secondsWaitedBeforeMission, faintsAtMissionStart) = (now, SecondsWaitedForFurnace, faints);
        fightResults.Clear();
    }

    /// <summary>Stops the game when nothing has changed for a long time, or when a mission takes too long.</summary>
    /// <param name="now">Seconds of play.</param>
    public void CheckProgress(double now)
    {
        secondsPlayed = now;
        // Every kind of progress changes the number "state". The factors make it unlikely that two changes cancel each other out.
        var (bag, state) = (Save.Inventory, (long)Save.Camp.MissionIndex * 7919 + Save.Camp.MissionCount * 31 + Save.Camp.Lv);
        foreach (var (key, n) in bag.Mats) state = state * 31 + n * key.Length;
        if (state != lastSaveStateHash) (lastSaveStateHash, lastProgressAt) = (state, now);
        if (now - lastProgressAt > MaxSecondsWithoutProgress || now - missionStartedAt > MaxSecondsPerMission)
            StopGame($"no progress; last fights: {string.Join("; ", fightResults.TakeLast(5))}");
    }

    private static UserData Save => UserDataManager.Instance.Data;
}
