using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A speech bubble that describes the item in a cell.</summary>
public abstract class InfoBubble : UiElement
{
    /// <summary>Names of the actions that need a second tap, because they can't be undone.</summary>
    public const string DropAction = "drop", DeleteAction = "del";

    public UiRect tailDown = null!, tailUp = null!;

    public void Hide() => Object.IsActive = false;

    /// <summary>
    /// Shows a button. After its first tap, shows another button instead that asks for confirmation. The second button is at least as wide
    /// as the first. Otherwise a second tap near the edge could hit the button beside it.
    /// </summary>
    protected static void SetTwoTapButton(
        FlatButton button, FlatButton confirmButton, bool isShown, bool asksForConfirmation, string label, string question, Action? tap)
    {
        button.Object.IsActive = isShown && !asksForConfirmation;
        confirmButton.Object.IsActive = isShown && asksForConfirmation;
        if (asksForConfirmation) confirmButton.Area.MinWidth = button.Area.Width;
        if (!isShown) return;
        if (asksForConfirmation) confirmButton.Set(question, tap);
        else button.Set(label, tap);
    }

    /// <summary>Places the bubble beside a cell. <see cref="PixelUi.PlaceBubble"/> explains the parameters.</summary>
    public float PlaceAndGetBottom(Rect cell, Rect bounds, float gap, float minBottom = float.MinValue) =>
        PixelUi.PlaceBubble(Area, tailDown, tailUp, cell, bounds, gap, minBottom);
}
