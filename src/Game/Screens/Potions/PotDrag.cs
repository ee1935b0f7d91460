using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Potions;

/// <summary>Lets a potion be dragged out of its cell.</summary>
public sealed class PotDrag : UiElement, IDragTarget
{
    private Image? ghost;

    public PotionBagPopup Bag { get; set; } = null!;

    /// <summary>Null for an empty cell.</summary>
    public string? Id { get; set; }

    public bool CanDrag => Id != null;

    public void OnDragBegin(UiPointer pointer)
    {
        if (Id == null) return;
        ghost = Bag.MakeGhost(Id);
        Follow(pointer);
    }

    public void OnDrag(UiPointer pointer)
    {
        if (ghost == null) return;
        Follow(pointer);
        Bag.Hover(Bag.SlotAt(pointer.Position));
    }

    public void OnDragEnd(UiPointer pointer)
    {
        if (ghost == null) return;
        DropGhost();
        Bag.Dropped(Id!, Bag.SlotAt(pointer.Position));
    }

    protected override void OnDisabled() => DropGhost();

    private void Follow(UiPointer pointer)
    {
        if (ghost!.Area.Parent is { } around && around.TryGetLocalPoint(pointer.Position, out var at)) ghost.Area.Position = at - around.LocalRect.Center;
    }

    private void DropGhost()
    {
        ghost?.Object.Destroy();
        ghost = null;
    }
}
