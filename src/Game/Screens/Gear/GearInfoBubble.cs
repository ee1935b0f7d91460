using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Gear;

/// <summary>Describes a piece of gear beside its cell. Its buttons equip, change, store, drop and delete the piece.</summary>
public sealed class GearInfoBubble : InfoBubble
{
    public Image art = null!, optionDot = null!;
    public Label kindText = null!, nameText = null!, statText = null!, linesText = null!, noteText = null!;
    public FlatButton optionButton = null!, storeButton = null!, dropButton = null!, dropArmed = null!, delButton = null!, delArmed = null!, mainButton = null!;
    public UiRect toolRow = null!, mainRow = null!;

    /// <summary>Shows the description. The methods below add the buttons.</summary>
    public void Show(Sprite? sprite, string kind, string name, string? stat, string? lines, string? note)
    {
        Object.IsActive = true;
        (art.Sprite, art.IsEnabled) = (sprite, sprite != null);
        (kindText.Text, nameText.Text) = (kind, name);
        SetOptionalText(statText, stat);
        SetOptionalText(linesText, lines);
        SetOptionalText(noteText, note);
        HideOptionButton();
        HideStorageButton();
    }

    public void HideOptionButton() => OptionRow(label: null, hasDot: false, tap: null);

    public void HideStorageButton() => StoreRow(tap: null);

    /// <summary>Shows the button that changes the options of the piece, its random bonuses. Without an action, the button is hidden.</summary>
    public void OptionRow(string? label, bool hasDot, Action? tap)
    {
        optionButton.Object.IsActive = tap != null;
        if (tap != null) optionButton.Set(label, tap);
        optionDot.Object.IsActive = hasDot;
        ShowOrHideToolRow();
    }

    /// <summary>Shows the button that moves the piece to the storage. Without an action, the button is hidden.</summary>
    public void StoreRow(Action? tap)
    {
        storeButton.Object.IsActive = tap != null;
        if (tap != null) storeButton.Set(Loc.Get("bag_store"), tap);
        ShowOrHideToolRow();
    }

    public void WornButtons(Action unequip)
    {
        mainRow.Object.IsActive = true;
        SetDiscardButtons(isShown: false, pendingAction: null, drop: null, delete: null);
        mainButton.Set(Loc.Get("gear_unequip"), unequip);
    }

    /// <summary>Shows the buttons for a piece that isn't worn.</summary>
    /// <param name="pendingAction">The action that waits for its second tap, or null.</param>
    public void BagButtons(bool canDiscard, string? pendingAction, Action drop, Action delete, Action equip)
    {
        mainRow.Object.IsActive = true;
        SetDiscardButtons(canDiscard, pendingAction, drop, delete);
        mainButton.Set(Loc.Get("common_equip"), equip);
    }

    /// <summary>Hides all buttons.</summary>
    public void NoButtons()
    {
        mainRow.Object.IsActive = storeButton.Object.IsActive = false;
        ShowOrHideToolRow();
    }

    private static void SetOptionalText(Label label, string? text)
    {
        label.Object.IsActive = !string.IsNullOrEmpty(text);
        if (text != null) label.Text = text;
    }

    private void SetDiscardButtons(bool isShown, string? pendingAction, Action? drop, Action? delete)
    {
        var (confirmDropButton, confirmDeleteButton) = (dropArmed, delArmed);
        SetTwoTapButton(dropButton, confirmDropButton, isShown, asksForConfirmation: pendingAction == DropAction,
            label: Loc.Get("common_throw"), question: Loc.Get("gear_throw_confirm"), tap: drop);
        SetTwoTapButton(delButton, confirmDeleteButton, isShown, asksForConfirmation: pendingAction == DeleteAction,
            label: Loc.Get("common_delete"), question: Loc.Get("gear_delete_confirm"), tap: delete);
    }

    private void ShowOrHideToolRow() => toolRow.Object.IsActive = optionButton.Object.IsActive || storeButton.Object.IsActive;
}
