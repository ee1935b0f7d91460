using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Keeps the selected item of a screen, and shows an info bubble beside its cell. After a redraw, the item may be in another cell.</summary>
/// <param name="isSame">Whether two values are the same item, even if its count has changed.</param>
/// <param name="lists">Scrolling one of these lists deselects the item, because the bubble would point at another cell.</param>
public sealed class Choice<T>(InfoBubble bubble, UiRect panel, Action redraw, Func<T, T, bool> isSame, params ScrollView[] lists)
    : Component where T : struct
{
    private const float BubbleToCellPx = 14;
    private const float BubbleToPanelEdgePx = 16;
    /// <summary>Height of the panel's title, which the bubble mustn't cover. In design pixels.</summary>
    private const float PanelTitleHeightPx = 94;
    private const float BubbleGrowSec = 0.16f;
    private const float BubbleStartScale = 0.94f;

    private T? selected;
    private UiRect? selectedCell;
    private bool mustPlaceInfoBubble;
    private float secondsSinceBubblePlaced, scrollWhenBubblePlaced;
    /// <summary>Where the selected item's cell and bubble were placed last. Null for an item that was just selected.</summary>
    private (float CellY, float BubbleBottom)? lastPlacement;

    /// <summary>Call this before the cells are drawn.</summary>
    public void BeginRedraw() => selectedCell = null;

    /// <summary>Returns whether a cell shows the selected item. Call this for each drawn cell: it also remembers the cell for the bubble.</summary>
    public bool RememberIfSelected(UiElement candidateCell, in T item)
    {
        if (selected is not { } previousItem || !isSame(previousItem, item)) return false;
        selected = item; // Its count may have changed.
        selectedCell ??= candidateCell.Area;
        return true;
    }

    /// <summary>Call this after all cells are drawn.</summary>
    /// <param name="tryFillBubble">Describes the selected item in the bubble. Returns false when there is nothing to describe.</param>
    public void FinishRedraw(Func<T, bool> tryFillBubble)
    {
        mustPlaceInfoBubble = selectedCell != null && tryFillBubble(selected!.Value);
        if (mustPlaceInfoBubble) return;
        (selected, selectedCell, lastPlacement) = (null, null, null);
        bubble.Hide();
    }

    public void ToggleSelection(in T item)
    {
        selected = selected is { } previousItem && isSame(previousItem, item) ? null : item;
        lastPlacement = null;
        // Ignore the second click of a double click: otherwise it would close the bubble again.
        QuickClicks.BlockQuickSecondClick();
        redraw();
    }

    [Closes]
    public void Deselect()
    {
        if (selected == null) return;
        selected = null;
        redraw();
    }

    /// <summary>Deselects the item without a redraw, for callers that redraw the screen anyway.</summary>
    public void ClearWithoutRedraw() => selected = null;

    protected override void OnCreated() => bubble.Object.Add(new BackKeyTarget(Deselect));

    protected override void OnLateUpdate()
    {
        if (selectedCell == null) return; // No bubble is visible.
        if (mustPlaceInfoBubble) PlaceInfoBubble();
        else if (SumScrollOffsets() != scrollWhenBubblePlaced)
        {
            // The player has scrolled, so the bubble would point at another cell. Close it.
            Deselect();
            return;
        }
        secondsSinceBubblePlaced += Clock.UnscaledDeltaSeconds;
        bubble.Object.Scale = new Vector2(BubbleStartScale + (1 - BubbleStartScale) * Math.Min(secondsSinceBubblePlaced / BubbleGrowSec, 1));
    }

    private void PlaceInfoBubble()
    {
        (mustPlaceInfoBubble, secondsSinceBubblePlaced) = (false, 0);
        panel.UpdateLayout();
        // Scrolling closes the bubble. If a list is still moving, stop it, so that this doesn't happen at once.
        foreach (var list in lists) list.Stop();
        scrollWhenBubblePlaced = SumScrollOffsets();
        var area = panel.LocalRect;
        var cellArea = selectedCell!.GetRectIn(panel);
        // When the bubble grows to ask for confirmation, its lower edge mustn't move down. Otherwise its buttons would move away from the pointer.
        var isCellInSameRow = lastPlacement?.CellY == cellArea.Y;
        var minBottom = isCellInSameRow ? lastPlacement!.Value.BubbleBottom : float.MinValue;
        var bounds = new Rect(area.X + BubbleToPanelEdgePx, area.Y + BubbleToPanelEdgePx,
            area.Width - 2 * BubbleToPanelEdgePx, area.Height - (PanelTitleHeightPx + BubbleToPanelEdgePx));
        lastPlacement = (cellArea.Y, bubble.PlaceAndGetBottom(cellArea, bounds, BubbleToCellPx, minBottom));
    }

    private float SumScrollOffsets()
    {
        var sum = 0f;
        foreach (var list in lists) sum += list.ScrolledPx;
        return sum;
    }
}
