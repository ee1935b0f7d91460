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
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Totem;

/// <summary>The board of the boss totem: whoever was beaten in the field can be fought again, and what a win gives.</summary>
public sealed class BossPopup : PixelPopup
{
    private const int Normal = 1, Hard = 2;

    public BossTheatre theatre = null!;
    public SceneObject lockMsg = null!, areaTag = null!, hardLock = null!;
    public Label lockText = null!, areaText = null!, nameText = null!;

    /// <summary>The chosen boss is in the middle one.</summary>
    public BossIcon[] icons = [];
    public FlatButton leftArrow = null!, rightArrow = null!;
    public BossPill normalPill = null!, hardPill = null!;
    public FlatTab normalTab = null!, hardTab = null!;
    public UiNode rewardRow;
    public Func<RewardTile> rewardTemplate = null!;
    public FlatButton goButton = null!, goHardButton = null!, offButton = null!;

    private int sel, diff = Normal;

    private static ReadOnlySpan<BossBalance.Boss> All => BossBalance.All.AsSpan();

    private BossBalance.Boss Chosen => BossBalance.All[sel];

    /// <summary>What a win on this difficulty pays now.</summary>
    public static IEnumerable<Reward> Rewards(BossBalance.Boss boss, int diff)
    {
        if (BossBalance.Tokens(boss.Id, diff, out var firstHard) is var tokens and > 0)
            yield return new Reward(PixelUi.MatSprite("b_token"), "×" + tokens, Loc.Get("bosspop_token"))
            {
                IsToken = true, Ribbon = firstHard ? Loc.Get("bosspop_first_win") : null,
            };
        yield return new Reward(Ui("icon-staff-random"), Percent(StaffBalance.DropBoss[diff]), Loc.Get("bosspop_staff"));
        if (boss.Acc != null)
        {
            var sure = BossBalance.IsAccessoryGuaranteed(boss);
            yield return new Reward(Ui("acc-" + boss.Acc), sure ? Loc.Get("bosspop_sure") : Percent(BossBalance.AccChance(boss, diff)), boss.AccName!)
            {
                IsSure = sure,
            };
        }
        if (!BossBalance.WallMaterialsByRegion.TryGetValue(boss.Region, out var walls)) yield break;
        yield return Wall(walls.Main, 1);
        if (walls.Second is { } second && second != walls.Main) yield return Wall(second, BossBalance.WallSecond);

        Reward Wall(string key, float share) => new(PixelUi.MatSprite(key),
            $"{MathF.Round(BossBalance.WallLo[diff] * share)}~{MathF.Round(BossBalance.WallHi[diff] * share)}", MaterialCatalog.Get(key)?.Name ?? key);
    }

    public override void OnOpen()
    {
        diff = Normal;
        sel = First(static b => !BossBalance.Shut(b.Id) && BossBalance.Cleared(b.Id) <= 0) ?? First(static b => !BossBalance.Shut(b.Id)) ?? 0;
        base.OnOpen();
    }

    public override void Refresh()
    {
        var boss = Chosen;
        var (shut, cleared) = (BossBalance.Shut(boss.Id), BossBalance.Cleared(boss.Id));
        if (cleared < Normal) diff = Normal;
        theatre.Show(boss.Id, isHard: !shut && diff == Hard, shut);
        lockMsg.IsActive = shut;
        areaTag.IsActive = !shut;
        lockText.Text = Loc.Get("bosspop_lock", boss.Area);
        areaText.Text = boss.Area;
        nameText.Text = boss.Name;
        ShowIcons();
        ShowPills(shut, cleared);
        normalTab.SetText(Loc.Get("bosspop_normal"));
        hardTab.SetText(Loc.Get("bosspop_hard"));
        normalTab.SetState(diff == Normal, false);
        hardTab.SetState(diff == Hard, false);
        hardLock.IsActive = cleared < Normal;
        ShowRewards(boss);
        ShowButtons(boss, shut);
    }

    public void Pick(int i)
    {
        if (i < 0 || i >= All.Length || i == sel) return;
        sel = i;
        Refresh();
    }

    /// <summary>Leaves all screens and begins the fight.</summary>
    public void Go()
    {
        if (GameField.Instance is not { } field) return;
        var boss = Chosen;
        PopupManager.Instance.CloseAll();
        if (BossFight.Instance?.Challenge(boss.Id, diff) == true) return;
        if (field.HeroHealth is { } health) health.SetMax(health.MaxHp, fill: true);
        field.Teleport(BossBalance.LairEntrance(boss.Id));
        Toast(Loc.Get("bosspop_arrived", BossBalance.GetNameInSentence(boss.Name), BossBalance.DiffNames[diff]));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        leftArrow.Set(null, () => Pick(sel - 1));
        rightArrow.Set(null, () => Pick(sel + 1));
        normalTab.onTap = () => Choose(Normal);
        hardTab.onTap = TryHard;
        goButton.Set(null, Go);
        goHardButton.Set(null, Go);
    }

    private static int? First(Func<BossBalance.Boss, bool> match)
    {
        for (var i = 0; i < All.Length; i++)
            if (match(All[i])) return i;
        return null;
    }

    private static string Percent(float chance) => MathF.Round(chance * 100) + "%";

    private void Choose(int difficulty)
    {
        diff = difficulty;
        Refresh();
    }

    private void TryHard()
    {
        if (BossBalance.Shut(Chosen.Id)) return;
        if (BossBalance.Cleared(Chosen.Id) >= Normal) Choose(Hard);
        else Toast(Loc.Get("bosspop_need_normal", BossBalance.GetNameInSentence(Chosen.Name)));
    }

    private void Tap(int i)
    {
        // The row moves: another face lies there for the second of two clicks.
        QuickClicks.MarkControlAsChanged();
        Pick(i);
    }

    private void ShowIcons()
    {
        for (var i = 0; i < icons.Length; i++)
        {
            var at = i + sel - icons.Length / 2;
            if (at < 0 || at >= All.Length) icons[i].SetBlank();
            else icons[i].Set(Ui(All[at].Icon), BossBalance.Shut(All[at].Id), BossBalance.Cleared(All[at].Id) >= Normal, [MovesOn] () => Tap(at));
        }
        leftArrow.Object.IsActive = sel > 0;
        rightArrow.Object.IsActive = sel < All.Length - 1;
    }

    private void ShowPills(bool shut, int cleared)
    {
        if (shut)
        {
            normalPill.Set(Loc.Get("bosspop_field_first"), BossPill.Look.Locked);
            hardPill.Hide();
            return;
        }
        if (cleared < Normal) normalPill.Set(Loc.Get("bosspop_normal"), BossPill.Look.Open);
        else normalPill.Set(Loc.Get("bosspop_normal_done"), BossPill.Look.Normal);
        if (cleared < Hard) hardPill.Set(Loc.Get("bosspop_hard"), cleared < Normal ? BossPill.Look.Locked : BossPill.Look.Open);
        else hardPill.Set(Loc.Get("bosspop_hard_done"), BossPill.Look.Hard);
    }

    private void ShowRewards(BossBalance.Boss boss)
    {
        var rewards = Rewards(boss, diff).ToArray();
        var tiles = PixelUi.Sync(rewardRow, rewardTemplate, rewards.Length);
        foreach (var (tile, reward) in tiles.Zip(rewards)) tile.Set(reward);
    }

    private void ShowButtons(BossBalance.Boss boss, bool shut)
    {
        var blocked = BossBalance.Blocked(boss.Id, diff);
        var open = !shut && blocked == null;
        goButton.Object.IsActive = open && diff != Hard;
        goHardButton.Object.IsActive = open && diff == Hard;
        offButton.Object.IsActive = !open;
        if (shut) offButton.Set(Loc.Get("bosspop_field_first_btn"), static () => Toast(Loc.Get("bosspop_field_first_toast")));
        else if (!open) offButton.Set(Loc.Get("bosspop_blocked", blocked), null);
    }

    /// <summary>One thing that a win gives, with its amount or chance.</summary>
    public sealed record Reward(Sprite? Icon, string Value, string Name)
    {
        public string? Ribbon { get; init; }
        public bool IsToken { get; init; }
        public bool IsSure { get; init; }
    }
}
