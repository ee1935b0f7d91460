using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Gear;

/// <summary>Describes a piece of gear beside its cell, with what can be done with it.</summary>
public sealed class GearInfoBubble : InfoBubble
{
    public Image art = null!, optionDot = null!;
    public Label kindText = null!, nameText = null!, statText = null!, linesText = null!, noteText = null!;
    public FlatButton optionButton = null!, storeButton = null!, dropButton = null!, dropArmed = null!, delButton = null!, delArmed = null!,
        mainButton = null!;
    public UiRect toolRow = null!, mainRow = null!;

    /// <summary>Without buttons; those are set afterwards.</summary>
    public void Show(Sprite? sprite, string kind, string name, string? stat, string? lines, string? note)
    {
        Object.IsActive = true;
        (art.Sprite, art.IsEnabled) = (sprite, sprite != null);
        (kindText.Text, nameText.Text) = (kind, name);
        Write(statText, stat);
        Write(linesText, lines);
        Write(noteText, note);
        OptionRow(null, false, null);
        StoreRow(null);
    }

    /// <summary>A way to other options; without a tap there is none.</summary>
    public void OptionRow(string? label, bool dot, Action? tap)
    {
        optionButton.Object.IsActive = tap != null;
        if (tap != null) optionButton.Set(label, tap);
        optionDot.Object.IsActive = dot;
        ShowTools();
    }

    public void StoreRow(Action? tap)
    {
        storeButton.Object.IsActive = tap != null;
        if (tap != null) storeButton.Set(Loc.Get("bag_store"), tap);
        ShowTools();
    }

    public void WornButtons(Action off)
    {
        mainRow.Object.IsActive = true;
        Throw(false, null, null, null);
        mainButton.Set(Loc.Get("gear_unequip"), off);
    }

    /// <param name="canThrow">It may be dropped and deleted.</param>
    /// <param name="arm">What waits for its second tap.</param>
    public void BagButtons(bool canThrow, string? arm, Action drop, Action del, Action equip)
    {
        mainRow.Object.IsActive = true;
        Throw(canThrow, arm, drop, del);
        mainButton.Set(Loc.Get("common_equip"), equip);
    }

    /// <summary>Only to look at.</summary>
    public void NoButtons()
    {
        mainRow.Object.IsActive = storeButton.Object.IsActive = false;
        ShowTools();
    }

    private static void Write(Label label, string? text)
    {
        label.Object.IsActive = !string.IsNullOrEmpty(text);
        if (text != null) label.Text = text;
    }

    private void Throw(bool on, string? arm, Action? drop, Action? del)
    {
        Pair(dropButton, dropArmed, on, arm == Drop, Loc.Get("common_throw"), Loc.Get("gear_throw_confirm"), drop);
        Pair(delButton, delArmed, on, arm == Del, Loc.Get("common_delete"), Loc.Get("gear_delete_confirm"), del);
    }

    private void ShowTools() => toolRow.Object.IsActive = optionButton.Object.IsActive || storeButton.Object.IsActive;
}
