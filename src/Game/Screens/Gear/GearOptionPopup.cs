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
    private static readonly StaticReset Resets = new(static () => (item, itemArt) = (null, null));

    private static GearItem? item;
    private static Sprite? itemArt;
    private static string itemKind = "", itemName = "";

    public Image art = null!;
    public Label kindText = null!, nameText = null!, infoText = null!, noteText = null!;
    public UiRect pickView = null!, chooseView = null!, chooseButtons = null!;
    public LinearLayout nowRows = null!, oldRows = null!, newRows = null!;
    public Func<GearOptRow> rowTemplate = null!;
    public FlatButton rollButton = null!, keepButton = null!, applyButton = null!;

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
        var now = item.Opts ?? [];
        infoText.Text = Loc.Get("gearopt_count", now.Count);
        var choosing = GearReroll.Pending(item);
        pickView.Object.IsActive = rollButton.Object.IsActive = !choosing;
        chooseView.Object.IsActive = chooseButtons.Object.IsActive = choosing;
        noteText.Text = Loc.Get(choosing ? "gearopt_note_choose" : "gearopt_note_roll");
        if (choosing)
        {
            FillRows(oldRows, now, static _ => GearOptRow.Look.Now);
            FillRows(newRows, item.NewOpts!, CompareWithCurrent);
            keepButton.Set(Loc.Get("ui_gearopt_keep"), Keep);
            applyButton.Set(Loc.Get("ui_gearopt_apply"), Apply);
            return;
        }
        FillRows(nowRows, now, static _ => GearOptRow.Look.Now);
        var able = GearReroll.CanPay(item);
        rollButton.Set(Loc.Get(able ? "gear_opt_change" : "gearopt_no_gems_btn"), Roll, able);
        // Keep the button active: a tap on it tells the player what is missing.
        rollButton.Button.IsInteractable = true;
        rollButton.SetSub(TextIcon.Gem + GearReroll.Price(item).ToString(CultureInfo.InvariantCulture));
    }

    private static GearOptRow.Look CompareWithCurrent(GearOption option)
    {
        if ((item!.Opts ?? []).Find(o => o.Id == option.Id) is not { } before) return GearOptRow.Look.Changed;
        var difference = option.V - before.V;
        return (FindOption(option.Id)?.Worth(difference) ?? difference) switch
        {
            > 0 => GearOptRow.Look.Up,
            < 0 => GearOptRow.Look.Down,
            _ => GearOptRow.Look.Same,
        };
    }

    private static CraftBalance.Option? FindOption(string id) => CraftBalance.Options.FirstOrDefault(o => o.Id == id);

    private void FillRows(LinearLayout rows, List<GearOption> options, Func<GearOption, GearOptRow.Look> look)
    {
        var all = PixelUi.Sync(rows, rowTemplate, options.Count);
        for (var i = 0; i < all.Count; i++)
        {
            var (id, v) = (options[i].Id, options[i].V);
            var row = FindOption(id);
            var value = string.Create(CultureInfo.InvariantCulture, $"{(v > 0 ? "+" : "")}{v:0.#}{row?.Unit}");
            all[i].Set(row?.Name ?? id, value, look(options[i]));
        }
    }

    [Pays]
    private void Roll()
    {
        if (item == null || GearReroll.Pending(item)) return;
        if (!GearReroll.Roll(item))
        {
            Toast(Loc.Get("gearopt_no_gems", TextIcon.Gem, GearReroll.Price(item)));
            return;
        }
        GameSfx.Play("magic", 1);
        Refresh();
    }

    [Pays]
    private void Keep()
    {
        GearReroll.Keep(item);
        QuickClicks.MarkNextControlAsKnown();
        Refresh();
    }

    [Pays]
    private void Apply()
    {
        GearReroll.Apply(item);
        QuickClicks.MarkNextControlAsKnown();
        Toast(Loc.Get("gearopt_applied"));
        Refresh();
    }
}
