using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Position and size of a UI element. Two anchors are points of the parent; the corners of this rectangle keep their distance from them
/// when the parent changes its size. In design pixels, y up. The pivot is the origin of the rectangle's own space. Changes apply at once,
/// except for what a layout places.
/// </summary>
public sealed partial class UiRect : Component
{
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), position, extra, size;
    private UiRect? parent;

    /// <summary>Raised after the size changed.</summary>
    public event Action? Resized;

    /// <summary>The rectangle of the parent. Null at the top of a canvas.</summary>
    public UiRect? Parent => parent ??= Object?.Parent?.Get<UiRect>();

    /// <summary>Anchor of the lower left corner: (0, 0) is the lower left corner of the parent, (1, 1) the upper right one.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    /// <summary>Anchor of the upper right corner, in the same way.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point around which the rectangle is placed, rotated and scaled. (0, 0) is its lower left corner, (1, 1) the upper right one.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Position of the pivot, relative to the same point between the two anchors.</summary>
    public Vector2 Position { get => position; set => Set(ref position, value); }

    /// <summary>The resulting size, whatever the anchors are.</summary>
    public Vector2 Size
    {
        get => size;
        set => Set(ref extra, value - Span);
    }

    public float Width { get => size.X; set => Size = Size with { X = value }; }

    public float Height { get => size.Y; set => Size = Size with { Y = value }; }

    /// <summary>Position of the lower left corner, relative to its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => position - pivot * extra;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Position of the upper right corner, relative to its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => position + (Vector2.One - pivot) * extra;
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space, in which the pivot is (0, 0).</summary>
    public Rect Local => new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);

    private Vector2 Span => Parent == null ? default : (anchorMax - anchorMin) * parent!.size;

    public static implicit operator SceneObject(UiRect rect) => rect.Object;

    /// <summary>Creates a new object with a rectangle.</summary>
    public static UiRect New(string name, SceneObject? parent = null) => new SceneObject(name, parent).Add<UiRect>();

    /// <summary>Anchors a point of the rectangle to the same point of the parent, for example corner to corner.</summary>
    public void Hold(Align at) => Hold(at.Point(), at.Point(), at.Point());

    public void Hold(Vector2 min, Vector2 max, Vector2 ownPivot)
    {
        (anchorMin, anchorMax, pivot) = (min, max, ownPivot);
        Place();
    }

    /// <summary>Makes the rectangle cover its parent, except for these distances from the sides.</summary>
    public void Cover(Insets inset = default)
    {
        (anchorMin, anchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new Vector2(inset.Left, inset.Bottom), new Vector2(-inset.Right, -inset.Top));
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        extra = max - min;
        position = min + pivot * extra;
        Place();
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Place();
    }

    /// <summary>Calculates size and position from the parent's rectangle, and updates the children when something changed.</summary>
    private void Place()
    {
        if (Object == null) return;
        var parentSize = Parent?.size ?? default;
        var corner = parent == null ? default : -parent.pivot * parentSize;
        var span = (anchorMax - anchorMin) * parentSize;
        var oldLocal = Local;
        var oldSize = size;
        size = span + extra;
        Object.Position = corner + anchorMin * parentSize + span * pivot + position;
        if (Local == oldLocal) return;
        for (var i = 0; i < Object.Children.Count; i++) Object.Children[i].Get<UiRect>()?.Place();
        if (size == oldSize) return;
        SizeChanged(size.X != oldSize.X, size.Y != oldSize.Y);
        Resized?.Invoke();
    }

    protected override void OnCreated() => Place();

    protected override void OnEnabled() => Parent?.AskLayout();

    protected override void OnDisabled() => parent?.AskLayout();

    protected override void OnParentsChanged()
    {
        var old = parent;
        parent = Object.Parent?.Get<UiRect>();
        if (old != parent) old?.AskLayout();
        Place();
        parent?.AskLayout();
    }
}
