using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Totem;

/// <summary>Screen of the boss totem. The player can fight bosses again that they have already beaten in the cave. It also shows the rewards.</summary>
public sealed class BossPopup : PixelPopup
{
    private const int Normal = 1, Hard = 2;

    public BossTheatre chosenBossPreview = null!;
    public SceneObject lockMsg = null!, areaTag = null!, hardLock = null!;
    public Label lockText = null!, areaText = null!, nameText = null!;

    /// <summary>A row of bosses. The chosen one is always in the middle.</summary>
    public BossIcon[] icons = [];
    public FlatButton leftArrow = null!, rightArrow = null!;
    public BossPill normalPill = null!, hardPill = null!;
    public FlatTab normalTab = null!, hardTab = null!;
    public UiNode rewardRow;
    public Func<RewardTile> rewardTemplate = null!;
    public FlatButton goButton = null!, goHardButton = null!, offButton = null!;

    private int chosenIndex, chosenDifficulty = Normal;

    private static ReadOnlySpan<BossBalance.Boss> Bosses => BossBalance.All.AsSpan();

    private BossBalance.Boss ChosenBoss => BossBalance.All[chosenIndex];

    public static IEnumerable<Reward> GetRewards(BossBalance.Boss boss, int difficulty)
    {
        var tokens = BossBalance.Tokens(boss.Id, difficulty, out var isFirstHardWin);
        if (tokens > 0)
            yield return new Reward(PixelUi.MatSprite("b_token"), "×" + tokens, Loc.Get("bosspop_token"))
            {
                IsBossToken = true, RibbonText = isFirstHardWin ? Loc.Get("bosspop_first_win") : null,
            };
        yield return new Reward(Ui("icon-staff-random"), FormatPercent(StaffBalance.DropBoss[difficulty]), Loc.Get("bosspop_staff"));
        if (boss.Acc != null)
        {
            var isGuaranteed = BossBalance.IsAccessoryGuaranteed(boss);
            var chance = isGuaranteed ? Loc.Get("bosspop_sure") : FormatPercent(BossBalance.AccChance(boss, difficulty));
            yield return new Reward(Ui("acc-" + boss.Acc), chance, boss.AccName!)
            {
                IsDropGuaranteed = isGuaranteed,
            };
        }
        // The boss's chest also contains what the player mines from the cave's walls in this region: the main material, and less of the second.
        if (!BossBalance.WallMaterialsByRegion.TryGetValue(boss.Region, out var walls)) yield break;
        yield return CreateWallReward(walls.Main, amountFactor: 1);
        if (walls.Second is { } second && second != walls.Main) yield return CreateWallReward(second, amountFactor: BossBalance.WallSecond);

        Reward CreateWallReward(string key, float amountFactor)
        {
            // WallLo and WallHi are the smallest and largest amount of the main material, for each difficulty.
            var min = MathF.Round(BossBalance.WallLo[difficulty] * amountFactor);
            var max = MathF.Round(BossBalance.WallHi[difficulty] * amountFactor);
            return new Reward(PixelUi.MatSprite(key), $"{min}~{max}", MaterialCatalog.Get(key)?.Name ?? key);
        }
    }

    public override void OnOpen()
    {
        chosenDifficulty = Normal;
        // Begin with the first unlocked boss that the player hasn't beaten yet. If there is none, take the first unlocked boss.
        chosenIndex = FindFirstIndex(static b => !IsLocked(b) && !HasBeaten(b, Normal))
            ?? FindFirstIndex(static b => !IsLocked(b))
            ?? 0;
        base.OnOpen();
    }

    public override void Refresh()
    {
        var boss = ChosenBoss;
        var (isLocked, highestBeatenDifficulty) = (IsLocked(boss), BossBalance.Cleared(boss.Id));
        var isHardLocked = highestBeatenDifficulty < Normal;
        if (isHardLocked) chosenDifficulty = Normal;
        chosenBossPreview.Show(boss.Id, isHard: !isLocked && chosenDifficulty == Hard, isLocked);
        lockMsg.IsActive = isLocked;
        areaTag.IsActive = !isLocked;
        lockText.Text = Loc.Get("bosspop_lock", boss.Area);
        areaText.Text = boss.Area;
        nameText.Text = boss.Name;
        ShowIcons();
        ShowDifficultyPills(isLocked, highestBeatenDifficulty);
        normalTab.SetText(Loc.Get("bosspop_normal"));
        hardTab.SetText(Loc.Get("bosspop_hard"));
        normalTab.SetState(chosenDifficulty == Normal, hasDot: false);
        hardTab.SetState(chosenDifficulty == Hard, hasDot: false);
        hardLock.IsActive = isHardLocked;
        ShowRewards(boss);
        ShowButtons(boss, isLocked);
    }

    public void Pick(int index)
    {
        if (index < 0 || index >= Bosses.Length || index == chosenIndex) return;
        chosenIndex = index;
        Refresh();
    }

    /// <summary>Closes all screens and starts the fight with the chosen boss.</summary>
    public void Go()
    {
        if (GameField.Instance is not { } field) return;
        var boss = ChosenBoss;
        PopupManager.Instance.CloseAll();
        var hasFightStarted = BossFight.Instance?.Challenge(boss.Id, chosenDifficulty) == true;
        if (hasFightStarted) return;
        // No fight has started, because BossFight can't create this boss. Only heal the hero and take him to the boss's lair.
        if (field.HeroHealth is { } health) health.SetMax(health.MaxHp, fill: true);
        field.Teleport(BossBalance.LairEntrance(boss.Id));
        Toast(Loc.Get("bosspop_arrived", BossBalance.GetNameInSentence(boss.Name), BossBalance.DiffNames[chosenDifficulty]));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Set only what a tap does, because the layout sets the texts. The goButton is visible on normal, the goHardButton on hard.
        leftArrow.Set(text: null, () => Pick(chosenIndex - 1));
        rightArrow.Set(text: null, () => Pick(chosenIndex + 1));
        normalTab.onTap = () => ChooseDifficulty(Normal);
        hardTab.onTap = TryChooseHard;
        goButton.Set(text: null, Go);
        goHardButton.Set(text: null, Go);
    }

    private static bool IsLocked(BossBalance.Boss boss) => BossBalance.Shut(boss.Id);

    private static bool HasBeaten(BossBalance.Boss boss, int difficulty) => BossBalance.Cleared(boss.Id) >= difficulty;

    private static int? FindFirstIndex(Func<BossBalance.Boss, bool> match)
    {
        for (var i = 0; i < Bosses.Length; i++)
            if (match(Bosses[i])) return i;
        return null;
    }

    private static string FormatPercent(float chance) => MathF.Round(chance * 100) + "%";

    private void ChooseDifficulty(int difficulty)
    {
        chosenDifficulty = difficulty;
        Refresh();
    }

    private void TryChooseHard()
    {
        if (IsLocked(ChosenBoss)) return;
        if (HasBeaten(ChosenBoss, Normal)) ChooseDifficulty(Hard);
        else Toast(Loc.Get("bosspop_need_normal", BossBalance.GetNameInSentence(ChosenBoss.Name), TrainBalance.Josa(ChosenBoss.Name, "을", "를")));
    }

    private void OnIconTapped(int index)
    {
        // The row moves, so another boss will be under the pointer. Ignore the second click of a double click, which would choose it.
        QuickClicks.BlockQuickSecondClick();
        Pick(index);
    }

    private void ShowIcons()
    {
        for (var i = 0; i < icons.Length; i++)
        {
            // The chosen boss is in the middle, so there may be no boss at the ends of the row.
            var index = i + chosenIndex - icons.Length / 2;
            if (index < 0 || index >= Bosses.Length)
            {
                icons[i].SetBlank();
                continue;
            }
            var boss = Bosses[index];
            // [MovesOn] lets the player tap again as soon as they have seen the next boss, because a tap costs nothing.
            icons[i].Set(Ui(boss.Icon), IsLocked(boss), isCleared: HasBeaten(boss, Normal), [MovesOn] () => OnIconTapped(index));
        }
        leftArrow.Object.IsActive = chosenIndex > 0;
        rightArrow.Object.IsActive = chosenIndex < Bosses.Length - 1;
    }

    /// <param name="highestBeatenDifficulty">Highest difficulty on which the player has beaten the boss in any cave. 0 for none.</param>
    private void ShowDifficultyPills(bool isLocked, int highestBeatenDifficulty)
    {
        if (isLocked)
        {
            normalPill.Set(Loc.Get("bosspop_field_first"), BossPill.Look.Locked);
            hardPill.Hide();
            return;
        }
        const BossPill.Look NotBeaten = BossPill.Look.Open;
        var (hasBeatenNormal, hasBeatenHard) = (highestBeatenDifficulty >= Normal, highestBeatenDifficulty >= Hard);
        if (hasBeatenNormal) normalPill.Set(Loc.Get("bosspop_normal_done"), BossPill.Look.Normal);
        else normalPill.Set(Loc.Get("bosspop_normal"), NotBeaten);
        if (hasBeatenHard) hardPill.Set(Loc.Get("bosspop_hard_done"), BossPill.Look.Hard);
        else hardPill.Set(Loc.Get("bosspop_hard"), hasBeatenNormal ? NotBeaten : BossPill.Look.Locked); // A win on normal unlocks hard.
    }

    private void ShowRewards(BossBalance.Boss boss)
    {
        var rewards = GetRewards(boss, chosenDifficulty).ToArray();
        var tiles = PixelUi.EnsureCells(rewardRow, rewardTemplate, rewards.Length);
        foreach (var (tile, reward) in tiles.Zip(rewards)) tile.Set(reward);
    }

    private void ShowButtons(BossBalance.Boss boss, bool isLocked)
    {
        // A boss is locked until the hero has beaten it in the present cave. Besides, a normal rematch needs a win over each earlier boss in the
        // list, and a hard rematch a win over this boss. These wins may be from any cave. If one is missing, Blocked returns a text.
        var missingWinText = BossBalance.Blocked(boss.Id, chosenDifficulty);
        var canFight = !isLocked && missingWinText == null;
        goButton.Object.IsActive = canFight && chosenDifficulty != Hard;
        goHardButton.Object.IsActive = canFight && chosenDifficulty == Hard;
        offButton.Object.IsActive = !canFight;
        if (isLocked) offButton.Set(Loc.Get("bosspop_field_first_btn"), static () => Toast(Loc.Get("bosspop_field_first_toast")));
        else if (!canFight) offButton.Set(Loc.Get("bosspop_blocked", missingWinText), null);
    }

    /// <summary>A reward that the player gets for beating a boss, with its amount or its chance.</summary>
    public sealed record Reward(Sprite? Icon, string Value, string Name)
    {
        public string? RibbonText { get; init; }
        public bool IsBossToken { get; init; }
        public bool IsDropGuaranteed { get; init; }
    }
}
