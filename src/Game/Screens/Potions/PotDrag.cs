using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Potions;

/// <summary>Lets the player drag a potion from its cell to a quick slot.</summary>
public sealed class PotDrag : UiElement, IDragTarget
{
    private Image? ghost;

    public PotionBagPopup Bag { get; set; } = null!;

    /// <summary>Id of the potion in the cell, or null if the cell is empty.</summary>
    public string? Id { get; set; }

    public bool CanDrag => Id != null;

    public void OnDragBegin(UiPointer pointer)
    {
        if (Id == null) return;
        ghost = Bag.MakeGhost(Id);
        MoveGhostTo(pointer);
    }

    public void OnDrag(UiPointer pointer)
    {
        if (ghost == null) return;
        MoveGhostTo(pointer);
        Bag.Hover(Bag.SlotAt(pointer.Position));
    }

    public void OnDragEnd(UiPointer pointer)
    {
        if (ghost == null) return;
        RemoveGhost();
        Bag.Dropped(Id!, Bag.SlotAt(pointer.Position));
    }

    protected override void OnDisabled() => RemoveGhost();

    private void MoveGhostTo(UiPointer pointer)
    {
        if (ghost!.Area.Parent is not { } parent) return;
        if (parent.TryGetLocalPoint(pointer.Position, out var point)) ghost.Area.Position = point - parent.LocalRect.Center;
    }

    private void RemoveGhost()
    {
        ghost?.Object.Destroy();
        ghost = null;
    }
}
