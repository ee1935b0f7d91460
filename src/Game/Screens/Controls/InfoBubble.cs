using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A bubble that tells what lies in a cell.</summary>
public abstract class InfoBubble : UiElement
{
    /// <summary>What can be done there and can't be undone.</summary>
    public const string Drop = "drop", Del = "del";

    public UiRect tailDown = null!, tailUp = null!;

    public void Hide() => Object.Active = false;

    public float Place(Rect cell, Rect bounds, float gap, float lowest = float.MinValue) => PixelUi.PlaceBubble(Area, tailDown, tailUp, cell, bounds, gap, lowest);
}
