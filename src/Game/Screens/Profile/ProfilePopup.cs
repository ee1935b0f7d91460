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
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Profile;

/// <summary>The player's name, and how his portrait looks.</summary>
public sealed class ProfilePopup : PixelPopup
{
    private static readonly Color HintBad = PixelUi.Hex(0xD9483B);

    public Portrait headAvatar = null!;
    /// <summary>Hangs beside short names.</summary>
    public Image fish = null!;
    public Label nameText = null!, hintText = null!;
    public FlatButton renameButton = null!, cancelButton = null!, confirmButton = null!;
    public UiRect viewGroup = null!, editGroup = null!;
    public InputField input = null!;
    public FlatTab[] tabs = [];
    public ScrollView scroll = null!;
    public GridLayout grid = null!;
    public Func<ProfileCell> cellTemplate = null!;

    private int tab;
    private bool editing, submit, refocus;
    private Color hintColor;

    private static CampData Camp => Data.Camp;

    public override void OnOpen()
    {
        (tab, editing) = (0, false);
        base.OnOpen();
        scroll.RelativePosition = 1;
    }

    public override void Refresh()
    {
        headAvatar.Set(Camp.Icon, Camp.Frame);
        nameText.Text = Camp.DisplayName;
        fish.Object.IsActive = nameText.PreferredWidth < 250;
        var cost = TextIcon.Gem + ProfileBalance.RenameCost;
        var paid = Camp.Renames > 0;
        renameButton.Set(Loc.Get("profileui_rename", paid ? cost : Loc.Get("profileui_first_free")), Edit);
        cancelButton.Set(Loc.Get("ui_profile_cancel"), Leave);
        confirmButton.Set(Loc.Get("profileui_confirm", paid ? cost : Loc.Get("common_free")), Rename);
        ShowHint(null);
        // A tap beside the screen must not throw away a name that is being typed.
        dimButton!.IsInteractable = !editing;
        viewGroup.Object.IsActive = !editing;
        editGroup.Object.IsActive = editing;

        var (frames, icons) = (ProfileBalance.Frames, ProfileBalance.Icons);
        tabs[0].SetText(Loc.Get("profileui_tab_frame", frames.Count(ProfileBalance.Unlocked), frames.Length));
        tabs[1].SetText(Loc.Get("profileui_tab_icon", icons.Count(ProfileBalance.Unlocked), icons.Length));
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetState(i == tab, hasDot: false);
        var cells = PixelUi.Sync(grid, cellTemplate, tab == 0 ? frames.Length : icons.Length);
        for (var i = 0; i < cells.Count; i++)
        {
            if (tab == 0) FrameCell(cells[i], frames[i]);
            else IconCell(cells[i], icons[i]);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        hintColor = hintText.Color;
        editGroup.Object.Add(new BackKeyTarget(Leave));
        for (var i = 0; i < tabs.Length; i++)
        {
            var k = i;
            tabs[i].Set(null, () => Turn(k));
        }
        input.CharacterLimit = ProfileBalance.NameMax;
        input.Submitted += _ => submit = true;
        input.Cancelled += Leave;
        input.Changed += text => ShowHint(NameFilter.Problem(NameFilter.Clean(text), ProfileBalance.NameMax, isTyping: true));
    }

    protected override void OnUpdate()
    {
        if (refocus && editing)
        {
            refocus = false;
            input.Activate();
            input.SelectAll();
        }
        if (!submit) return;
        submit = false;
        if (editing) Rename();
    }

    private void Turn(int to)
    {
        if (to == tab) return;
        tab = to;
        Refresh();
        scroll.RelativePosition = 1;
    }

    private void Edit()
    {
        editing = refocus = true;
        Refresh();
        input.Text = Camp.DisplayName;
    }

    [Closes]
    private void Leave()
    {
        editing = false;
        input.Deactivate();
        Refresh();
    }

    private void ShowHint(string? problem)
    {
        hintText.Text = problem ?? Loc.Get("profileui_name_hint", ProfileBalance.NameMax);
        hintText.Color = problem != null ? HintBad : hintColor;
        // Red can't be read on a dark rim.
        hintText.Outline = new TextOutline(problem != null ? Color.White : Kit.Bark, hintText.Outline.Width);
    }

    [Pays]
    private void Rename()
    {
        var name = NameFilter.Clean(input.Text);
        if (NameFilter.Problem(name, ProfileBalance.NameMax, isTyping: false) is { } problem)
        {
            ShowHint(problem);
            Toast(problem);
            // Enter let go of the keyboard, but there is something to mend.
            input.Activate();
            return;
        }
        if (name == Camp.Name || name == Camp.DisplayName)
        {
            Leave();
            return;
        }
        var cost = Camp.Renames > 0 ? ProfileBalance.RenameCost : 0;
        if (!Pay(cost, "rename", () => (Camp.Name, Camp.Renames) = (name, Camp.Renames + 1))) return;
        Leave();
        Toast(cost == 0 ? Loc.Get("profileui_renamed", name) : Loc.Get("profileui_renamed_paid", name, cost));
    }

    /// <summary>Paying and getting are one write.</summary>
    private static bool Pay(int gems, string why, Action get)
    {
        var paid = false;
        UserDataManager.Instance.SaveTogether(() =>
        {
            paid = gems == 0 || Data.Currency.TrySpend(CurrencyType.Gem, gems);
            if (paid) get();
        });
        if (!paid) Toast(Loc.Get("profileui_gem_short", gems));
        else if (gems > 0) LogParams.GemUse(why, gems);
        return paid;
    }

    private void FrameCell(ProfileCell cell, ProfileBalance.Frame f)
    {
        var open = ProfileBalance.Unlocked(f);
        string? note = null, progress = null;
        var state = ProfileCell.State.Open;
        if (Camp.Frame == f.Id) (note, state) = (Loc.Get("common_in_use"), ProfileCell.State.On);
        else if (!open && Armed == f.Id) (note, state) = (Loc.Get("profileui_tap_again", f.Price), ProfileCell.State.Armed);
        else if (!open) (note, state) = (ProfileBalance.Condition(f, out progress, "\n"), ProfileCell.State.Locked);
        cell.Set(f.Name, note, progress, state, [Pays] () => TapFrame(f, open));
        cell.Show(Camp.Icon, f.Id, !open);
    }

    private void TapFrame(ProfileBalance.Frame f, bool open)
    {
        if (open)
        {
            Camp.Frame = f.Id;
            UserDataManager.Instance.Save();
            Toast(Loc.Get("profileui_frame_set", f.Name));
        }
        else if (f.Price <= 0)
        {
            Toast(Loc.Get("profileui_unlock_when", ProfileBalance.Condition(f, out _, " · ")));
            return;
        }
        else if (!Sure(f.Id)) return;
        else if (Pay(f.Price, "frame", () =>
        {
            Camp.Bought.Add(f.Id);
            Camp.Frame = f.Id;
        })) Toast(Loc.Get("profileui_frame_bought", f.Name, f.Price));
        Refresh();
    }

    private void IconCell(ProfileCell cell, ProfileBalance.IconDef i)
    {
        var open = ProfileBalance.Unlocked(i);
        var boss = i.Need == null ? "" : BossBalance.GetNameInSentence(CampLevels.BossNames.GetValueOrDefault(i.Need, i.Need));
        var used = Camp.Icon == i.Id;
        cell.Set(i.Name, used ? Loc.Get("common_in_use") : open ? null : Loc.Get("profileui_kill", boss), null,
            used ? ProfileCell.State.On : open ? ProfileCell.State.Open : ProfileCell.State.Locked, () =>
            {
                if (!open)
                {
                    Toast(Loc.Get("profileui_unlock_kill", boss));
                    return;
                }
                Camp.Icon = i.Id;
                UserDataManager.Instance.Save();
                Toast(Loc.Get("profileui_icon_set", i.Name));
                Refresh();
            });
        cell.Show(i.Id, Camp.Frame, !open);
    }
}
