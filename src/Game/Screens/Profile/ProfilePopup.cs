using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Profile;

/// <summary>Lets the player change their name and portrait.</summary>
public sealed class ProfilePopup : PixelPopup
{
    private static readonly Color ErrorColor = PixelUi.Hex(0xD9483B);

    public Portrait headAvatar = null!;
    public Image fishDecoration = null!;
    public Label nameText = null!, hintText = null!;
    public FlatButton renameButton = null!, cancelButton = null!, confirmButton = null!;
    public UiRect viewGroup = null!, editGroup = null!;
    public InputField input = null!;
    public FlatTab[] tabs = [];
    public ScrollView scroll = null!;
    public GridLayout grid = null!;
    public Func<ProfileCell> cellTemplate = null!;

    private int selectedTab;
    private bool isEditingName, shouldSubmit, shouldFocusInput;
    private Color hintColor;

    private static CampData Camp => Data.Camp;

    public override void OnOpen()
    {
        (selectedTab, isEditingName) = (0, false);
        base.OnOpen();
        scroll.PositionShareFromBottom = 1;
    }

    public override void Refresh()
    {
        headAvatar.Set(Camp.Icon, Camp.Frame);
        nameText.Text = Camp.DisplayName;
        fishDecoration.Object.IsActive = nameText.PreferredWidth < 250; // A long name needs the space of the fish.
        // The first change of the name is free.
        var cost = TextIcon.Gem + ProfileBalance.RenameCost;
        var isRenamePaid = Camp.Renames > 0;
        renameButton.Set(Loc.Get("profileui_rename", isRenamePaid ? cost : Loc.Get("profileui_first_free")), StartEditingName);
        cancelButton.Set(Loc.Get("ui_profile_cancel"), StopEditingName);
        confirmButton.Set(Loc.Get("profileui_confirm", isRenamePaid ? cost : Loc.Get("common_free")), Rename);
        ShowProblemOrHint(null);
        // Ignore taps beside the popup while the player types: they would discard the new name.
        dimButton!.IsInteractable = !isEditingName;
        viewGroup.Object.IsActive = !isEditingName;
        editGroup.Object.IsActive = isEditingName;
        ShowFramesOrIcons();
    }

    private void ShowFramesOrIcons()
    {
        var (frames, icons) = (ProfileBalance.Frames, ProfileBalance.Icons);
        tabs[0].SetText(Loc.Get("profileui_tab_frame", frames.Count(ProfileBalance.Unlocked), frames.Length));
        tabs[1].SetText(Loc.Get("profileui_tab_icon", icons.Count(ProfileBalance.Unlocked), icons.Length));
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetState(i == selectedTab, hasDot: false);
        var cells = PixelUi.EnsureCells(grid, cellTemplate, selectedTab == 0 ? frames.Length : icons.Length);
        for (var i = 0; i < cells.Count; i++)
        {
            if (selectedTab == 0) FillFrameCell(cells[i], frames[i]);
            else FillIconCell(cells[i], icons[i]);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        hintColor = hintText.Color;
        editGroup.Object.Add(new BackKeyTarget(StopEditingName));
        for (var i = 0; i < tabs.Length; i++)
        {
            var index = i;
            tabs[i].Set(text: null, () => SwitchTab(index));
        }
        input.CharacterLimit = ProfileBalance.NameMax;
        // Only remember that the player has pressed Enter. OnUpdate changes the name later.
        input.Submitted += _ => shouldSubmit = true;
        input.Cancelled += StopEditingName;
        input.Changed += text => ShowProblemOrHint(NameFilter.Problem(NameFilter.Clean(text), ProfileBalance.NameMax, isTyping: true));
    }

    protected override void OnUpdate()
    {
        // The input field was hidden until StartEditingName showed it. A hidden field can't get the keyboard focus, so give it the focus now.
        if (shouldFocusInput && isEditingName)
        {
            shouldFocusInput = false;
            input.Activate();
            input.SelectAll();
        }
        // The player has pressed Enter. Rename may hide the input field or activate it again, so it is called only after the field's own update.
        if (!shouldSubmit) return;
        shouldSubmit = false;
        if (isEditingName) Rename();
    }

    private void SwitchTab(int newTab)
    {
        if (newTab == selectedTab) return;
        selectedTab = newTab;
        Refresh();
        scroll.PositionShareFromBottom = 1;
    }

    private void StartEditingName()
    {
        isEditingName = shouldFocusInput = true;
        Refresh();
        input.Text = Camp.DisplayName;
    }

    [Closes]
    private void StopEditingName()
    {
        isEditingName = false;
        input.Deactivate();
        Refresh();
    }

    private void ShowProblemOrHint(string? problem)
    {
        hintText.Text = problem ?? Loc.Get("profileui_name_hint", ProfileBalance.NameMax);
        hintText.Color = problem != null ? ErrorColor : hintColor;
        // Red is hard to read with a dark outline.
        hintText.Outline = new TextOutline(problem != null ? Color.White : Kit.TextRimColor, hintText.Outline.WidthInEms);
    }

    [NeedsTimeToRead]
    private void Rename()
    {
        var name = NameFilter.Clean(input.Text);
        if (NameFilter.Problem(name, ProfileBalance.NameMax, isTyping: false) is { } problem)
        {
            ShowProblemOrHint(problem);
            Toast(problem);
            // The Enter key has ended the input. Continue it, because the player has to correct the name.
            input.Activate();
            return;
        }
        // Until the player has chosen a name, DisplayName is the default name in their language.
        if (name == Camp.Name || name == Camp.DisplayName)
        {
            StopEditingName();
            return;
        }
        var cost = Camp.Renames > 0 ? ProfileBalance.RenameCost : 0;
        var isPaid = TryPay(cost, "rename", () =>
        {
            Camp.Name = name;
            Camp.Renames++;
        });
        if (!isPaid) return;
        StopEditingName();
        Toast(cost == 0 ? Loc.Get("profileui_renamed", name) : Loc.Get("profileui_renamed_paid", name, cost));
    }

    /// <summary>Pays and applies a purchase. Both are saved together, so that an interrupted save can't contain only one of them.</summary>
    /// <returns>False if the player doesn't have enough gems.</returns>
    private static bool TryPay(int gems, string logReason, Action applyPurchase)
    {
        var paid = false;
        UserDataManager.Instance.SaveTogether(() =>
        {
            paid = gems == 0 || Data.Currency.TrySpend(CurrencyType.Gem, gems);
            if (paid) applyPurchase();
        });
        if (!paid) Toast(Loc.Get("profileui_gem_short", gems));
        else if (gems > 0) LogParams.GemUse(logReason, gems);
        return paid;
    }

    private void FillFrameCell(ProfileCell cell, ProfileBalance.Frame frame)
    {
        var isUnlocked = ProfileBalance.Unlocked(frame);
        var isInUse = Camp.Frame == frame.Id;
        // The first tap on a frame that can be bought asks for a second one.
        var asksForConfirmation = !isUnlocked && ActionAwaitingSecondTap == frame.Id;
        string? note = null, progress = null;
        var state = ProfileCell.State.Unlocked;
        if (isInUse) (note, state) = (Loc.Get("common_in_use"), ProfileCell.State.On);
        else if (asksForConfirmation) (note, state) = (Loc.Get("profileui_tap_again", frame.Price), ProfileCell.State.AwaitsSecondTap);
        else if (!isUnlocked) (note, state) = (ProfileBalance.Condition(frame, out progress, "\n"), ProfileCell.State.Locked);
        // A tap may buy the frame. NeedsTimeToRead ignores it if the cell has just changed and the player can't have read it.
        cell.Set(frame.Name, note, progress, state, [NeedsTimeToRead] () => TapFrame(frame, isUnlocked));
        cell.ShowPortrait(Camp.Icon, frame.Id, !isUnlocked);
    }

    private void TapFrame(ProfileBalance.Frame frame, bool isUnlocked)
    {
        if (isUnlocked)
        {
            Camp.Frame = frame.Id;
            UserDataManager.Instance.Save();
            Toast(Loc.Get("profileui_frame_set", frame.Name));
            Refresh();
            return;
        }
        if (frame.Price <= 0)
        {
            var condition = ProfileBalance.Condition(frame, progress: out _, separator: " · ");
            Toast(Loc.Get("profileui_unlock_when", condition));
            return;
        }
        if (!TryConfirmWithSecondTap(frame.Id)) return;
        var isPaid = TryPay(frame.Price, "frame", () =>
        {
            Camp.Bought.Add(frame.Id);
            Camp.Frame = frame.Id;
        });
        if (isPaid) Toast(Loc.Get("profileui_frame_bought", frame.Name, frame.Price));
        Refresh();
    }

    private void FillIconCell(ProfileCell cell, ProfileBalance.IconDef icon)
    {
        var isUnlocked = ProfileBalance.Unlocked(icon);
        // The boss that the player has to beat for this icon. Null if the icon is unlocked from the beginning.
        var bossId = icon.Need;
        var bossName = bossId == null ? "" : BossBalance.GetNameInSentence(CampLevels.BossNames.GetValueOrDefault(bossId, bossId));
        string? note = null;
        var state = ProfileCell.State.Unlocked;
        if (Camp.Icon == icon.Id) (note, state) = (Loc.Get("common_in_use"), ProfileCell.State.On);
        else if (!isUnlocked) (note, state) = (Loc.Get("profileui_kill", bossName), ProfileCell.State.Locked);
        cell.Set(icon.Name, note, progress: null, state, () => TapIcon(icon, isUnlocked, bossName));
        cell.ShowPortrait(icon.Id, Camp.Frame, !isUnlocked);
    }

    private void TapIcon(ProfileBalance.IconDef icon, bool isUnlocked, string bossName)
    {
        if (!isUnlocked)
        {
            var koreanParticle = TrainBalance.Josa(bossName, "을", "를");
            Toast(Loc.Get("profileui_unlock_kill", bossName, koreanParticle));
            return;
        }
        Camp.Icon = icon.Id;
        UserDataManager.Instance.Save();
        Toast(Loc.Get("profileui_icon_set", icon.Name));
        Refresh();
    }
}
