using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>What a tapped thing is, where it comes from, what it's good for and what can be done with it.</summary>
public sealed class BagInfoBubble : InfoBubble
{
    public Image art = null!;
    public Label kindText = null!, nameText = null!, whereText = null!, warnText = null!, usesHead = null!;
    public WrapLayout usesRoot = null!;
    public Func<UseChip> useTemplate = null!;
    public FlatButton mainButton = null!, mainLocked = null!, dropButton = null!, dropArmed = null!, delButton = null!, delArmed = null!;

    public void Show(Sprite? sprite, string kind, string name, string where, IReadOnlyList<(Sprite? Icon, string Text)> uses)
    {
        Object.IsActive = true;
        art.Sprite = sprite;
        art.IsEnabled = sprite != null;
        (kindText.Text, nameText.Text, whereText.Text) = (kind, name, where);
        usesHead.Object.IsActive = usesRoot.Object.IsActive = uses.Count > 0;
        var chips = PixelUi.Sync(usesRoot, useTemplate, uses.Count);
        for (var i = 0; i < chips.Count; i++) chips[i].Set(uses[i].Icon, uses[i].Text);
    }

    /// <summary>For so many units in the bag.</summary>
    /// <param name="n">How many.</param>
    /// <param name="arm">The action that waits for its second tap.</param>
    /// <param name="canStore">The storage is within reach.</param>
    public void BagButtons(int n, string? arm, bool canStore, Action store, Action storeLocked, Action drop, Action del)
    {
        Set(mainButton, canStore, Loc.Get("bag_store"), store);
        Set(mainLocked, !canStore, Loc.Get("bag_store"), storeLocked);
        Pair(dropButton, dropArmed, true, arm == Drop, Loc.Get("bag_throw_n", n), Loc.Get("bag_throw_confirm_n", n), drop);
        Delete(n, arm, del);
    }

    /// <summary>For a stored thing.</summary>
    /// <param name="n">0 for a piece of gear.</param>
    public void StoredButtons(int n, string? arm, Action take, Action del)
    {
        Set(mainButton, true, Loc.Get("bag_take_out"), take);
        mainLocked.Object.IsActive = dropButton.Object.IsActive = dropArmed.Object.IsActive = false;
        Delete(n, arm, del);
    }

    private static void Set(FlatButton button, bool shown, string text, Action tap)
    {
        button.Object.IsActive = shown;
        button.Set(text, tap);
    }

    private void Delete(int n, string? arm, Action del)
    {
        Pair(delButton, delArmed, true, arm == Del, n > 0 ? Loc.Get("bag_delete_n", n) : Loc.Get("common_delete"),
            n > 0 ? Loc.Get("bag_delete_confirm_n", n) : Loc.Get("gear_delete_confirm"), del);
        warnText.Object.IsActive = arm == Del;
        warnText.Text = Loc.Get("gear_del_warn");
    }
}
