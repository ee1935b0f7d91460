using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Rules.Missions;

namespace Lampwarren.Game.Hud;

/// <summary>The panel of the current mission: its goal, progress and reward. A tap on it claims the reward.</summary>
public sealed partial class HudMission : UiElement
{
    private const float RefreshIntervalSec = 0.3f;
    private const float GlowCycleSec = 1.2f;
    /// <summary>Distance between the mission panel and the shop button below it, in design pixels.</summary>
    private const float GapToShopButtonPx = 8;

    private static readonly Color ReadyBorderColor = Color.Parse("#FFCF5A");
    private static readonly Color GlowColor = new(1, 0.81f, 0.35f);

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => instance = null);
    private static HudMission? instance;

    /// <summary>Height of the tab above the panel. It shows the mission's number.</summary>
    public const float TabHeightAbovePanel = 20;

    public UiRect panel = null!, chips = null!;
    public Image border = null!, glow = null!, icon = null!, rewardIcon = null!;
    public Label header = null!, chapter = null!, iconText = null!, titleText = null!, hint = null!, rewardText = null!;
    public Button button = null!;
    public UiRect? shopButton;
    public Func<HudMissionChip> chipTemplate = null!;

    private readonly List<HudMissionChip> chipViews = [];
    // What the panel shows at the moment. The texts are written only if one of these has changed.
    private readonly List<MissionBalance.Chip> shownChips = [];
    private PanelState? shownState;
    private float secondsToRefresh;

    /// <summary>The panel's area. Null while it is hidden.</summary>
    public static UiRect? Panel => instance is { IsAlive: true } hud && hud.panel.Object.IsActiveInScene ? hud.panel : null;

    protected override void OnCreated()
    {
        instance = this;
        Loc.Changed += RefreshNow;
        button.Clicked += OnTap;
        panel.Object.IsActive = false;
    }

    protected override void OnUpdate()
    {
        glow.Object.IsActive = MissionTracker.Ready && panel.Object.IsActive;
        if (glow.Object.IsActive) glow.Color = GlowColor.WithAlpha(0.45f + 0.4f * Clock.UnscaledTime.GetWave(Math.Tau / GlowCycleSec));
        secondsToRefresh -= Clock.UnscaledDeltaSeconds;
        if (secondsToRefresh > 0) return;
        secondsToRefresh = RefreshIntervalSec;
        RefreshPanel();
    }

    protected override void OnDestroyed()
    {
        Loc.Changed -= RefreshNow;
        if (instance == this) instance = null;
    }

    private void OnTap()
    {
        if (MissionTracker.Ready) MissionTracker.Claim();
        RefreshNow();
    }

    private void RefreshNow() => (shownState, secondsToRefresh) = (null, 0);

    private void RefreshPanel()
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var mission = MissionTracker.Current;
        ShowPanelAndShopButton(hasMission: mission != null, isFighting: BossFight.IsBossInView);
        if (mission == null) return;
        var progress = MissionTracker.Progress!;
        var isReady = MissionTracker.Ready;
        var index = UserDataManager.Instance.Data.Camp.MissionIndex;
        var canCampGrow = !isReady && mission.Goal.Type == "camp" && GameField.Instance?.Camp?.CanLevelUp() == true;
        // Write the texts again only if something has changed. Chips are small boxes with an amount, such as 3/10.
        var state = new PanelState(index, isReady, canCampGrow, HasAllMaterials: progress.MatsOk);
        if (state == shownState && CollectionsMarshal.AsSpan(progress.Chips).SequenceEqual(CollectionsMarshal.AsSpan(shownChips))) return;
        shownState = state;
        shownChips.Clear();
        shownChips.AddRange(progress.Chips);
        ShowMission(mission, index, isReady);
        ShowProgress(mission, progress, isReady, canCampGrow);
    }

    private void ShowPanelAndShopButton(bool hasMission, bool isFighting)
    {
        panel.Object.IsActive = hasMission && !isFighting;
        if (shopButton == null) return;
        shopButton.Object.IsActive = !isFighting;
        // The shop button is below the panel, or in its position if there is no mission.
        shopButton.Position = shopButton.Position with { Y = panel.Position.Y - (hasMission ? panel.Height + GapToShopButtonPx : 0) };
    }

    private void ShowMission(MissionBalance.Mission mission, int index, bool isReady)
    {
        border.Color = isReady ? ReadyBorderColor : Color.Clear;
        header.Text = Loc.Get("hud_mission_header", index + 1, MissionBalance.Count);
        var (chapterNumber, nameKeys) = (mission.Ch, MissionBalance.ChapterKeys);
        // If there are more chapters than names, the others get the last name in the list.
        var chapterName = Loc.Get(nameKeys[Math.Clamp(chapterNumber, 0, nameKeys.Length - 1)]);
        chapter.Text = Loc.Get("hud_mission_chapter", chapterNumber, chapterName);
        titleText.Text = mission.Title;
        var goal = GetIcon(mission);
        ShowIcon(icon, goal.Sprite);
        iconText.Text = goal.Sprite == null ? goal.Text ?? "" : "";
        var reward = GetRewardIcon(mission.Reward);
        ShowIcon(rewardIcon, reward.Sprite);
        rewardText.Text = reward.Text ?? "";
    }

    /// <summary>Shows the materials that are still missing, or a hint if the mission needs none.</summary>
    private void ShowProgress(MissionBalance.Mission mission, MissionBalance.Progress progress, bool isReady, bool canCampGrow)
    {
        var needsMaterials = !isReady && (mission.Goal.Type is "mats" or "mine" || progress is { Craft: true, MatsOk: false });
        hint.Object.IsActive = !needsMaterials;
        chips.Object.IsActive = needsMaterials;
        if (needsMaterials) ShowChips(progress);
        else hint.Text = GetHint(mission, progress, isReady, canCampGrow);
    }

    private void ShowChips(MissionBalance.Progress progress)
    {
        for (var i = 0; i < progress.Chips.Count; i++)
        {
            if (i == chipViews.Count)
            {
                chipViews.Add(chipTemplate());
                chipViews[i].Object.SetParent(chips);
            }
            chipViews[i].Object.IsActive = true;
            chipViews[i].Show(progress.Chips[i]);
        }
        for (var i = progress.Chips.Count; i < chipViews.Count; i++) chipViews[i].Object.IsActive = false;
        // Three chips with large amounts can be wider than the panel. Shrink the whole row so that it fits.
        chips.UpdateLayout();
        chips.Object.Scale = new(MathF.Min(1, titleText.Area.Width / chips.Width));
    }

    private static string GetHint(MissionBalance.Mission mission, MissionBalance.Progress progress, bool isReady, bool canCampGrow)
    {
        if (isReady) return $"<color=#ffe27a><size=16>{TextIcon.Magic}{Loc.Get("hud_mission_tap_claim")}</size></color>";
        if (progress is { Craft: true, MatsOk: true }) return Loc.Get("hud_mission_craft_ready");
        if (canCampGrow) return $"<color=#b8f0a0>{Loc.Get("hud_mission_camp_ready")}</color>";
        var count = progress.Chips.Count > 0 && progress.Chips[0] is { N: > 1 } chip ? $"<color=#fff3d6>{chip.V}/{chip.N}</color>  " : "";
        return count + mission.Hint;
    }

    private readonly record struct PanelState(int MissionIndex, bool IsReady, bool CanCampGrow, bool HasAllMaterials);
}
