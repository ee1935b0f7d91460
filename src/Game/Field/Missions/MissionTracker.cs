using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Missions;

/// <summary>Follows the current mission: counts progress, notices when the goal is reached, and pays the reward that the player claims.</summary>
public sealed class MissionTracker : Component
{
    private const float SecondsBetweenChecks = 0.3f;
    private const float ToastSeconds = 1.7f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);
    private static readonly MissionBalance.Progress ReusedProgress = new();

    private float secondsToNextCheck;

    public static MissionTracker? Instance { get; private set; }

    /// <summary>The current mission; null when all are done.</summary>
    public static MissionBalance.Mission? Current => Camp is { } camp ? MissionBalance.Get(camp.MissionIndex) : null;

    public static bool Ready => Camp is { MissionReady: true };

    /// <summary>Progress of the current mission. Each call changes and returns the same object.</summary>
    public static MissionBalance.Progress? Progress =>
        Current == null ? null : MissionBalance.Check(Camp!.MissionIndex, Camp.MissionCount, ReusedProgress);

    private static CampData? Camp => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Camp : null;

    private static MissionBalance.Goal? UnfinishedGoal => Ready ? null : Current?.Goal;

    /// <summary>Counts a site that the hero has cleared, such as "bigDen".</summary>
    public static void OnSite(string type)
    {
        if (UnfinishedGoal is { } goal && MissionBalance.MatchSite(goal, type)) SetMissionProgress(Camp!.MissionCount + 1);
    }

    /// <summary>Pays the reward of a finished mission and starts the next one. Returns false when the mission isn't finished.</summary>
    public static bool Claim()
    {
        if (!Ready || Current is not { } mission) return false;
        var (camp, reward) = (Camp!, mission.Reward);
        // Save both changes together. A file with the reward, but without the next mission, would let the player claim twice.
        UserDataManager.Instance.SaveTogether(() =>
        {
            GiveReward(reward);
            // The log counts missions from 1.
            var finishedIndex = camp.MissionIndex;
            LogParams.MissionClear(number: finishedIndex + 1);
            StartMission(index: finishedIndex + 1);
        });
        GameSfx.Play("missionReward");
        if (reward.Mats.Count > 0) FieldHud.Instance?.BumpBag();
        var done = reward.Bless ? "hud_mission_done_bless" : "hud_mission_done";
        FieldHud.Instance?.Toast(Loc.Get(done, MissionBalance.RewardText(reward)), ToastSeconds);
        if (Current == null) Instance?.StartRoutine(ShowAllMissionsDone());
        return true;
    }

    /// <summary>Jumps to any mission. For tests and tools.</summary>
    public static void DebugJump(int index)
    {
        if (Camp != null) StartMission(Math.Clamp(index, 0, MissionBalance.Count));
    }

    protected override void OnCreated()
    {
        Instance = this;
        Monster.Killed += OnKilled;
        Inventory.MatAdded += OnMaterialAdded;
    }

    protected override void OnUpdate()
    {
        secondsToNextCheck -= Clock.UnscaledDeltaSeconds;
        if (secondsToNextCheck > 0) return;
        secondsToNextCheck = SecondsBetweenChecks;
        if (UnfinishedGoal == null || !Progress!.Done) return;
        Camp!.MissionReady = true;
        UserDataManager.Instance.Save();
    }

    protected override void OnDestroyed()
    {
        Monster.Killed -= OnKilled;
        Inventory.MatAdded -= OnMaterialAdded;
        if (Instance == this) Instance = null;
    }

    private static void OnKilled(Monster monster)
    {
        if (monster.NoLoot || UnfinishedGoal is not { } goal) return;
        var slime = monster.Object.Name.Contains("Slime", StringComparison.Ordinal);
        if (MissionBalance.MatchKill(goal, slime, monster.grade == Grade.Elite, GetRegionKey(monster.Position))) SetMissionProgress(Camp!.MissionCount + 1);
    }

    private static string? GetRegionKey(Vector2 p)
    {
        var cell = CellPos.FromPoint(p);
        return GameField.Instance?.World is { } world ? WorldRegions.Get(world.Generator.RegionAt(cell.X, cell.Y)).Key : null;
    }

    private static void OnMaterialAdded(string key, int count)
    {
        if (UnfinishedGoal is { Type: "mine" } goal && goal.MatOrder![0] == key) SetMissionProgress(Math.Min(Camp!.MissionCount + count, goal.Mats![key]));
    }

    private static void SetMissionProgress(int count)
    {
        Camp!.MissionCount = count;
        UserDataManager.Instance.Save();
    }

    private static void StartMission(int index)
    {
        var camp = Camp!;
        (camp.MissionIndex, camp.MissionReady, camp.MissionCount) = (index, false, 0);
        if (Current?.Goal is { Type: "mine" } goal)
        {
            // A mining goal asks for one material. What is already in the bag counts.
            var key = goal.MatOrder![0];
            var wantedCount = goal.Mats![key];
            camp.MissionCount = Math.Min(wantedCount, Inventory.Count(key));
        }
        UserDataManager.Instance.SaveImmediate();
    }

    private static void GiveReward(MissionBalance.Reward reward)
    {
        var (camp, purse) = (Camp!, UserDataManager.Instance.Data.Currency);
        if (reward.Gems > 0) purse.Add(CurrencyType.Gem, reward.Gems);
        purse.Feathers += reward.Feathers;
        foreach (var (key, n) in reward.Mats) GiveMaterial(key, n);
        // The blessing makes the hero stronger for a while. It begins when he leaves the camp.
        camp.BlessPending |= reward.Bless;
        // A frame is a decoration for the player's portrait.
        if (reward.Frame != null && !camp.MissionFrames.Contains(reward.Frame)) camp.MissionFrames.Add(reward.Frame);
    }

    private static void GiveMaterial(string key, int count)
    {
        // What doesn't fit into the bag lies at the hero's feet.
        var left = count - Inventory.AddMat(key, count);
        if (left > 0 && GameField.Instance is { Drops: { } drops, Hero: { } hero })
            drops.AddDrop(key, left, hero.Object.WorldPosition + new Vector2(0, -0.3f), isPlacedByPlayer: false);
    }

    private static IEnumerator<Wait> ShowAllMissionsDone()
    {
        yield return Wait.Seconds(1.6f);
        FieldHud.Instance?.Toast(Loc.Get("hud_mission_all_done"), ToastSeconds);
    }
}
