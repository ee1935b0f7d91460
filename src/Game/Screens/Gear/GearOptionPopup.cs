/*
 * Lets the player reroll the options of one piece of gear and then decide between the old and the
 * new set. Open puts the piece and its texts into static fields and asks PopupManager for the
 * popup, and Refresh draws from those fields. GearReroll.Pending picks one of two states: the
 * present options with a roll button, or both sets side by side with keep and apply buttons. Each
 * button handler changes the piece through GearReroll and then calls Refresh, which shows the
 * state that results.
 */
using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Gear;

/// <summary>Rolls new options for a piece of gear. Afterwards the player chooses between the old and the new ones.</summary>
public sealed class GearOptionPopup : PixelPopup
{
    /// <summary>
    /// Only the piece and its sprite are cleared. The two strings can stay, because Refresh returns
    /// before it reads them when item is null.
    /// </summary>
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => (item, itemArt) = (null, null));

    /// <summary>
    /// Static, because Open is static and has no popup instance to hand the piece to. Each call of
    /// Open overwrites all four values.
    /// </summary>
    private static GearItem? item;
    private static Sprite? itemArt;
    private static string itemKind = "", itemName = "";

    public Image art = null!;
    public Label kindText = null!, nameText = null!, infoText = null!, noteText = null!;
    public UiRect pickView = null!, chooseView = null!, chooseButtons = null!;
    public LinearLayout nowRows = null!, oldRows = null!, newRows = null!;
    public Func<GearOptRow> rowTemplate = null!;
    public FlatButton rollButton = null!, keepButton = null!, applyButton = null!;

    /// <summary>
    /// Fills the fields before OpenPopup, so that a refresh during opening already finds the new
    /// piece.
    /// </summary>
    public static void Open(GearItem piece, Sprite? sprite, string kind, string name)
    {
        item = piece;
        itemArt = sprite;
        itemKind = kind;
        itemName = name;
        PopupManager.Instance.OpenPopup<GearOptionPopup>();
    }

    public override void Refresh()
    {
        if (item == null) return;
        (art.Sprite, art.IsEnabled) = (itemArt, itemArt != null);
        (kindText.Text, nameText.Text) = (itemKind, itemName);
        var currentOptions = item.Opts ?? [];
        infoText.Text = Loc.Get("gearopt_count", currentOptions.Count);
        // Pending means that new options were rolled and the player hasn't chosen yet.
        var mustChoose = GearReroll.Pending(item);
        var (currentOptionsView, comparisonView) = (pickView.Object, chooseView.Object);
        // Both lines follow mustChoose, so exactly one view and its matching buttons are active at
        // a time.
        currentOptionsView.IsActive = rollButton.Object.IsActive = !mustChoose;
        comparisonView.IsActive = chooseButtons.Object.IsActive = mustChoose;
        noteText.Text = Loc.Get(mustChoose ? "gearopt_note_choose" : "gearopt_note_roll");
        if (mustChoose)
        {
            FillRows(oldRows, currentOptions, static _ => GearOptRow.Look.Current);
            // NewOpts is taken as non-null because Pending returned true. Keep that check in front
            // of this line.
            FillRows(newRows, item.NewOpts!, CompareWithCurrent);
            keepButton.Set(Loc.Get("ui_gearopt_keep"), KeepOldOptions);
            applyButton.Set(Loc.Get("ui_gearopt_apply"), ApplyNewOptions);
            return;
        }
        FillRows(nowRows, currentOptions, static _ => GearOptRow.Look.Current);
        var canPay = GearReroll.CanPay(item);
        rollButton.Set(Loc.Get(canPay ? "gear_opt_change" : "gearopt_no_gems_btn"), RollNewOptions, canPay);
        // canPay only changes the look of the button. It still accepts taps, because a tap tells the player what is missing.
        rollButton.Button.IsInteractable = true;
        rollButton.SetSub(TextIcon.Gem + GearReroll.Price(item).ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Looks for a current option with the same Id and compares the values. With 5 now and 7
    /// rolled, the difference is 2, which gives Up. If lower is better for that option, it becomes
    /// -2, which gives Down.
    /// </summary>
    private static GearOptRow.Look CompareWithCurrent(GearOption option)
    {
        if ((item!.Opts ?? []).Find(o => o.Id == option.Id) is not { } before) return GearOptRow.Look.New;
        // For some options, a lower value is better. NegateIfLowerIsBetter turns the difference round for them, so that a positive one is always better.
        var difference = option.V - before.V;
        return (FindOption(option.Id)?.NegateIfLowerIsBetter(difference) ?? difference) switch
        {
            > 0 => GearOptRow.Look.Up,
            < 0 => GearOptRow.Look.Down,
            _ => GearOptRow.Look.Same,
        };
    }

    /// <summary>
    /// Returns null for an id that CraftBalance.Options doesn't contain. Callers then use the raw
    /// id as the name, no unit, and the plain difference.
    /// </summary>
    private static CraftBalance.Option? FindOption(string id) => CraftBalance.Options.FirstOrDefault(o => o.Id == id);

    /// <summary>
    /// Adjusts the number of rows to the number of options and fills them in list order. The loop
    /// indexes options by cell, so EnsureCells must not return more cells than options.
    /// </summary>
    private void FillRows(LinearLayout rows, List<GearOption> options, Func<GearOption, GearOptRow.Look> getLook)
    {
        var cells = PixelUi.EnsureCells(rows, rowTemplate, options.Count);
        for (var i = 0; i < cells.Count; i++)
        {
            var option = options[i];
            // Positive values get a plus sign, negative ones bring their own minus, and zero has
            // none. At most one decimal is shown, so 2.5 becomes "+2.5" and 3 becomes "+3",
            // followed by the unit if there is one.
            var definition = FindOption(option.Id);
            // V is the option's value.
            var value = string.Create(CultureInfo.InvariantCulture, $"{(option.V > 0 ? "+" : "")}{option.V:0.#}{definition?.Unit}");
            cells[i].Set(definition?.Name ?? option.Id, value, getLook(option));
        }
    }

    /// <summary>
    /// Does nothing while a choice is pending, so a further roll can't replace options that the
    /// player still has to judge. If Roll returns false, a toast names the price and the view stays
    /// as it is.
    /// </summary>
    [NeedsTimeToRead]
    private void RollNewOptions()
    {
        if (item == null) return;
        var mustChooseFirst = GearReroll.Pending(item);
        if (mustChooseFirst) return;
        if (!GearReroll.Roll(item))
        {
            Toast(Loc.Get("gearopt_no_gems", TextIcon.Gem, GearReroll.Price(item)));
            return;
        }
        GameSfx.Play("magic", volume: 1);
        Refresh();
    }

    /// <summary>
    /// Ends the pending choice in favour of the old options. Refresh then goes back to the roll
    /// view.
    /// </summary>
    [NeedsTimeToRead]
    private void KeepOldOptions()
    {
        GearReroll.Keep(item);
        QuickClicks.AllowQuickClickOnReturningControl();
        Refresh();
    }

    [NeedsTimeToRead]
    private void ApplyNewOptions()
    {
        GearReroll.Apply(item);
        QuickClicks.AllowQuickClickOnReturningControl();
        Toast(Loc.Get("gearopt_applied"));
        Refresh();
    }
}
