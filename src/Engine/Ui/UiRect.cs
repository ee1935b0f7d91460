using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// The place of a UI node: anchors in its parent's rectangle, a pivot, and offsets from the anchors. Design pixels,
/// y up; in its own space the pivot is the origin. Always up to date, except for what a layout has yet to place.
/// </summary>
public sealed partial class UiRect : Component
{
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), position, extra, size;
    private UiRect? parent;

    /// <summary>The rectangle changed its size.</summary>
    public event Action? Resized;

    /// <summary>The enclosing rectangle, null for a canvas that stands on its own.</summary>
    public UiRect? Parent => parent ??= Object?.Parent?.Get<UiRect>();

    /// <summary>The point of the parent, as a share of its size, that the lower left corner keeps to.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    /// <summary>The same for the upper right corner.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point that is placed, turned and scaled about, as a share of the own size.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Where the pivot stands, seen from its point between the anchors.</summary>
    public Vector2 Position { get => position; set => Set(ref position, value); }

    /// <summary>The size itself, whatever the anchors span.</summary>
    public Vector2 Size
    {
        get => size;
        set => Set(ref extra, value - Span);
    }

    public float Width { get => size.X; set => Size = Size with { X = value }; }

    public float Height { get => size.Y; set => Size = Size with { Y = value }; }

    /// <summary>The lower left corner, seen from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => position - pivot * extra;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner, seen from its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => position + (Vector2.One - pivot) * extra;
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space.</summary>
    public Rect Local => new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);

    private Vector2 Span => Parent == null ? default : (anchorMax - anchorMin) * parent!.size;

    public static implicit operator SceneObject(UiRect rect) => rect.Object;

    /// <summary>A new node with a rectangle.</summary>
    public static UiRect New(string name, SceneObject? parent = null) => new SceneObject(name, parent).Add<UiRect>();

    /// <summary>Holds on to one point of the parent with the same point of its own.</summary>
    public void Hold(Align at) => Hold(at.Point(), at.Point(), at.Point());

    public void Hold(Vector2 min, Vector2 max, Vector2 ownPivot)
    {
        (anchorMin, anchorMax, pivot) = (min, max, ownPivot);
        Place();
    }

    /// <summary>Covers the parent but for these distances from its sides.</summary>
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

    /// <summary>Works out size and place from the parent's, and hands changes on to the children.</summary>
    private void Place()
    {
        if (Object == null) return;
        var frame = Parent?.size ?? default;
        var corner = parent == null ? default : -parent.pivot * frame;
        var span = (anchorMax - anchorMin) * frame;
        var before = Local;
        var was = size;
        size = span + extra;
        Object.Position = corner + anchorMin * frame + span * pivot + position;
        if (Local == before) return;
        for (var i = 0; i < Object.Children.Count; i++) Object.Children[i].Get<UiRect>()?.Place();
        if (size == was) return;
        SizeChanged(size.X != was.X, size.Y != was.Y);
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
