using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A bubble that tells what lies in a cell.</summary>
public abstract class InfoBubble : UiElement
{
    /// <summary>What can be done there and can't be undone.</summary>
    public const string Drop = "drop", Del = "del";

    public UiRect tailDown = null!, tailUp = null!;

    public void Hide() => Object.IsActive = false;

    /// <summary>
    /// Shows a button, or in its place the question whether he is sure: as wide at least, or a second tap at its end would meet
    /// the neighbour.
    /// </summary>
    protected static void Pair(FlatButton plain, FlatButton armed, bool on, bool isArmed, string label, string sure, Action? tap)
    {
        plain.Object.IsActive = on && !isArmed;
        armed.Object.IsActive = on && isArmed;
        if (isArmed) armed.Area.MinWidth = plain.Area.Width;
        if (on) (isArmed ? armed : plain).Set(isArmed ? sure : label, tap);
    }

    public float Place(Rect cell, Rect bounds, float gap, float lowest = float.MinValue) => PixelUi.PlaceBubble(Area, tailDown, tailUp, cell, bounds, gap, lowest);
}
