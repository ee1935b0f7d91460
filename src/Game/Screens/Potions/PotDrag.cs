using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Potions;

/// <summary>Lets the player drag a potion from its cell to a quick slot.</summary>
public sealed class PotDrag : UiElement, IDragTarget
{
    private Image? draggedIcon;

    public PotionBagPopup Bag { get; set; } = null!;

    /// <summary>Id of the potion in the cell, or null if the cell is empty.</summary>
    public string? Id { get; set; }

    public bool CanDrag => Id != null;

    public void OnDragBegin(UiPointer pointer)
    {
        if (Id == null) return;
        draggedIcon = Bag.MakeGhost(Id);
        MoveIconTo(pointer);
    }

    public void OnDrag(UiPointer pointer)
    {
        if (draggedIcon == null) return;
        MoveIconTo(pointer);
        Bag.Hover(Bag.SlotAt(pointer.Position));
    }

    public void OnDragEnd(UiPointer pointer)
    {
        if (draggedIcon == null) return;
        RemoveDraggedIcon();
        Bag.Dropped(Id!, Bag.SlotAt(pointer.Position));
    }

    protected override void OnDisabled() => RemoveDraggedIcon();

    private void MoveIconTo(UiPointer pointer)
    {
        if (draggedIcon!.Area.Parent is not { } parent) return;
        if (parent.TryGetLocalPoint(pointer.Position, out var point)) draggedIcon.Area.Position = point - parent.LocalRect.Center;
    }

    private void RemoveDraggedIcon()
    {
        draggedIcon?.Object.Destroy();
        draggedIcon = null;
    }
}
