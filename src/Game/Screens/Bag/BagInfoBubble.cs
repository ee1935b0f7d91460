using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>Describes an item: what it is, where it is found and what it is used for. Its buttons move, drop and delete the item.</summary>
public sealed class BagInfoBubble : InfoBubble
{
    public Image art = null!;
    public Label kindText = null!, nameText = null!, whereText = null!, warnText = null!, usesHead = null!;
    public WrapLayout usesRoot = null!;
    public Func<UseChip> useTemplate = null!;
    public FlatButton mainButton = null!, mainLocked = null!, dropButton = null!, dropArmed = null!, delButton = null!, delArmed = null!;

    public void Show(Sprite? sprite, string kind, string name, string placesOrStats, IReadOnlyList<(Sprite? Icon, string Text)> uses)
    {
        Object.IsActive = true;
        art.Sprite = sprite;
        art.IsEnabled = sprite != null;
        (kindText.Text, nameText.Text, whereText.Text) = (kind, name, placesOrStats);
        usesHead.Object.IsActive = usesRoot.Object.IsActive = uses.Count > 0;
        var chips = PixelUi.EnsureCells(usesRoot, useTemplate, uses.Count);
        for (var i = 0; i < chips.Count; i++) chips[i].Set(uses[i].Icon, uses[i].Text);
    }

    /// <summary>Shows the buttons for materials in the bag.</summary>
    public void BagButtons(
        int materialCount, string? actionAwaitingSecondTap, bool canStore, Action store, Action storeLocked, Action drop, Action delete)
    {
        // The main button puts the materials into the storage. Where that isn't possible, a button with a lock replaces it.
        ShowButton(mainButton, canStore, Loc.Get("bag_store"), store);
        ShowButton(mainLocked, !canStore, Loc.Get("bag_store"), storeLocked);
        SetTwoTapButton(
            dropButton, confirmButton: dropArmed, isShown: true, actionAwaitingSecondTap == DropAction,
            Loc.Get("bag_throw_n", materialCount), Loc.Get("bag_throw_confirm_n", materialCount), drop);
        SetDeleteButton(materialCount, actionAwaitingSecondTap, delete);
    }

    /// <summary>Shows the buttons for an item in the storage.</summary>
    /// <param name="materialCount">Number of materials in the selected stack, or 0 for a piece of gear.</param>
    public void StoredButtons(int materialCount, string? actionAwaitingSecondTap, Action take, Action delete)
    {
        ShowButton(mainButton, shown: true, Loc.Get("bag_take_out"), take);
        mainLocked.Object.IsActive = dropButton.Object.IsActive = dropArmed.Object.IsActive = false;
        SetDeleteButton(materialCount, actionAwaitingSecondTap, delete);
    }

    private static void ShowButton(FlatButton button, bool shown, string text, Action tap)
    {
        button.Object.IsActive = shown;
        button.Set(text, tap);
    }

    private void SetDeleteButton(int materialCount, string? actionAwaitingSecondTap, Action delete)
    {
        // "materialCount" is 0 for gear, because each piece is deleted alone. After the first tap, "delArmed" asks for confirmation.
        var label = materialCount > 0 ? Loc.Get("bag_delete_n", materialCount) : Loc.Get("common_delete");
        var question = materialCount > 0 ? Loc.Get("bag_delete_confirm_n", materialCount) : Loc.Get("gear_delete_confirm");
        SetTwoTapButton(delButton, confirmButton: delArmed, isShown: true, actionAwaitingSecondTap == DeleteAction, label, question, delete);
        warnText.Object.IsActive = actionAwaitingSecondTap == DeleteAction;
        warnText.Text = Loc.Get("gear_del_warn");
    }
}
