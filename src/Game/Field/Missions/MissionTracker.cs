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

/// <summary>Follows the current mission: counts for it, notices when it's done, and pays for it when the player asks.</summary>
public sealed class MissionTracker : Component
{
    private const float CheckSec = 0.3f;
    private const float ToastSec = 1.7f;

    private static readonly StaticReset Resets = new(() => Instance = null);
    private static readonly MissionBalance.Progress Latest = new();

    private float tick;

    public static MissionTracker? Instance { get; private set; }

    /// <summary>Null once all are done.</summary>
    public static MissionBalance.Mission? Current => Camp is { } camp ? MissionBalance.Get(camp.MissionIndex) : null;

    /// <summary>The current mission waits to be paid out.</summary>
    public static bool Ready => Camp is { MissionReady: true };

    /// <summary>As it is now; the next call writes into the same object.</summary>
    public static MissionBalance.Progress? Progress =>
        Current == null ? null : MissionBalance.Check(Camp!.MissionIndex, Camp.MissionCount, Latest);

    private static CampData? Camp => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Camp : null;

    /// <summary>What is still counted for.</summary>
    private static MissionBalance.Goal? OpenGoal => Ready ? null : Current?.Goal;

    /// <summary>One site is cleared, such as "bigDen".</summary>
    public static void OnSite(string type)
    {
        if (OpenGoal is { } goal && MissionBalance.MatchSite(goal, type)) Count(Camp!.MissionCount + 1);
    }

    /// <summary>Pays out a mission that is ready and goes on to the next; false when there is none.</summary>
    public static bool Claim()
    {
        if (!Ready || Current is not { } mission) return false;
        var (camp, reward) = (Camp!, mission.Reward);
        // A file with the reward but with the mission still ready would pay twice.
        UserDataManager.Instance.SaveTogether(() =>
        {
            Pay(reward);
            LogParams.MissionClear(camp.MissionIndex + 1);
            Begin(camp.MissionIndex + 1);
        });
        GameSfx.Play("missionReward");
        if (reward.Mats.Count > 0) FieldHud.Instance?.BumpBag();
        var done = reward.Bless ? "hud_mission_done_bless" : "hud_mission_done";
        FieldHud.Instance?.Toast(Loc.Get(done, MissionBalance.RewardText(reward)), ToastSec);
        if (Current == null) Instance?.StartRoutine(TellAllDone());
        return true;
    }

    /// <summary>Goes to any mission, for tests and tools.</summary>
    public static void DebugJump(int i)
    {
        if (Camp != null) Begin(Math.Clamp(i, 0, MissionBalance.Count));
    }

    protected override void OnCreated()
    {
        Instance = this;
        Monster.Killed += OnKilled;
        Inventory.MatAdded += OnMatAdded;
    }

    protected override void OnUpdate()
    {
        tick -= Clock.UnscaledDelta;
        if (tick > 0) return;
        tick = CheckSec;
        if (OpenGoal == null || !Progress!.Done) return;
        Camp!.MissionReady = true;
        UserDataManager.Instance.Save();
    }

    protected override void OnDestroyed()
    {
        Monster.Killed -= OnKilled;
        Inventory.MatAdded -= OnMatAdded;
        if (Instance == this) Instance = null;
    }

    private static void OnKilled(Monster monster)
    {
        if (monster.NoLoot || OpenGoal is not { } goal) return;
        var slime = monster.Object.Name.Contains("Slime", StringComparison.Ordinal);
        if (MissionBalance.MatchKill(goal, slime, monster.grade == Grade.Elite, RegionAt(monster.Position))) Count(Camp!.MissionCount + 1);
    }

    private static string? RegionAt(Vector2 p)
    {
        var cell = CellPos.FromPoint(p);
        return GameField.Instance?.World is { } world ? WorldRegions.Get(world.Generator.RegionAt(cell.X, cell.Y)).Key : null;
    }

    private static void OnMatAdded(string key, int n)
    {
        if (OpenGoal is { Type: "mine" } goal && goal.MatOrder![0] == key) Count(Math.Min(Camp!.MissionCount + n, goal.Mats![key]));
    }

    private static void Count(int n)
    {
        Camp!.MissionCount = n;
        UserDataManager.Instance.Save();
    }

    private static void Begin(int i)
    {
        var camp = Camp!;
        (camp.MissionIndex, camp.MissionReady, camp.MissionCount) = (i, false, 0);
        // What is in the bag already needn't be mined again.
        if (Current?.Goal is { Type: "mine" } goal)
            camp.MissionCount = Math.Min(goal.Mats![goal.MatOrder![0]], Inventory.Count(goal.MatOrder[0]));
        UserDataManager.Instance.SaveImmediate();
    }

    private static void Pay(MissionBalance.Reward reward)
    {
        var (camp, purse) = (Camp!, UserDataManager.Instance.Data.Currency);
        if (reward.Gems > 0) purse.Add(CurrencyType.Gem, reward.Gems);
        purse.Feathers += reward.Feathers;
        foreach (var (key, n) in reward.Mats) Give(key, n);
        camp.BlessPending |= reward.Bless;
        if (reward.Frame != null && !camp.MissionFrames.Contains(reward.Frame)) camp.MissionFrames.Add(reward.Frame);
    }

    /// <summary>What the bag can't take lies at the hero's feet.</summary>
    private static void Give(string key, int n)
    {
        var left = n - Inventory.AddMat(key, n);
        if (left > 0 && GameField.Instance is { Drops: { } drops, Hero: { } hero })
            drops.AddDrop(key, left, hero.Object.WorldPosition + new Vector2(0, -0.3f), false);
    }

    private static IEnumerator<Wait> TellAllDone()
    {
        yield return Wait.Seconds(1.6f);
        FieldHud.Instance?.Toast(Loc.Get("hud_mission_all_done"), ToastSec);
    }
}
