using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Position and size of a UI element, in design pixels, y up. The lower left and the upper right corner each have an anchor, a point of the
/// parent. Each corner keeps its distance from its anchor when the parent changes its size. Changes apply at once, but layouts place their
/// children later in the frame.
/// </summary>
public sealed partial class UiRect : Component
{
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), position, sizeBeyondAnchors, size;
    private UiRect? cachedParent;

    public event Action? Resized;

    /// <summary>The rectangle of the parent. Null at the top of a canvas.</summary>
    public UiRect? Parent => cachedParent ??= Object?.Parent?.Get<UiRect>();

    /// <summary>Anchor of the lower left corner: (0, 0) is the lower left corner of the parent, (1, 1) the upper right one.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => SetAndUpdatePlace(ref anchorMin, value); }

    /// <summary>Anchor of the upper right corner, measured like <see cref="AnchorMin"/>.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => SetAndUpdatePlace(ref anchorMax, value); }

    /// <summary>The point by which the rectangle is placed, rotated and scaled. (0, 0) is the lower left corner, (1, 1) the upper right.</summary>
    public Vector2 Pivot { get => pivot; set => SetAndUpdatePlace(ref pivot, value); }

    /// <summary>
    /// Distance of the pivot from where it would be if the rectangle covered exactly the area between its two anchors. If both anchors are the same
    /// point, the distance is measured from that point.
    /// </summary>
    public Vector2 Position { get => position; set => SetAndUpdatePlace(ref position, value); }

    /// <summary>The resulting size, whatever the anchors are.</summary>
    public Vector2 Size
    {
        get => size;
        set => SetAndUpdatePlace(ref sizeBeyondAnchors, value - AnchorSpan);
    }

    public float Width { get => size.X; set => Size = Size with { X = value }; }

    public float Height { get => size.Y; set => Size = Size with { Y = value }; }

    /// <summary>Position of the lower left corner, relative to its anchor.</summary>
    public Vector2 LowerLeftFromAnchor
    {
        get => position - pivot * sizeBeyondAnchors;
        set => SetCornersFromAnchors(value, UpperRightFromAnchor);
    }

    /// <summary>Position of the upper right corner, relative to its anchor.</summary>
    public Vector2 UpperRightFromAnchor
    {
        get => position + (Vector2.One - pivot) * sizeBeyondAnchors;
        set => SetCornersFromAnchors(LowerLeftFromAnchor, value);
    }

    /// <summary>The rectangle in its own space, in which the pivot is (0, 0).</summary>
    public Rect LocalRect => new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);

    private Vector2 AnchorSpan => Parent == null ? default : (anchorMax - anchorMin) * cachedParent!.size;

    public static implicit operator SceneObject(UiRect rect) => rect.Object;

    public static UiRect Create(string name, SceneObject? parent = null) => new SceneObject(name, parent).Add<UiRect>();

    /// <summary>Anchors a point of the rectangle to the same point of the parent, for example corner to corner.</summary>
    public void SetAnchors(Align at) => SetAnchors(at.GetPoint(), at.GetPoint(), at.GetPoint());

    public void SetAnchors(Vector2 min, Vector2 max, Vector2 ownPivot)
    {
        (anchorMin, anchorMax, pivot) = (min, max, ownPivot);
        UpdatePlace();
    }

    /// <summary>Makes the rectangle cover its parent, except for these distances from the sides.</summary>
    public void CoverParent(Insets inset = default)
    {
        (anchorMin, anchorMax) = (Vector2.Zero, Vector2.One);
        SetCornersFromAnchors(new Vector2(inset.Left, inset.Bottom), new Vector2(-inset.Right, -inset.Top));
    }

    private void SetCornersFromAnchors(Vector2 lowerLeft, Vector2 upperRight)
    {
        sizeBeyondAnchors = upperRight - lowerLeft;
        position = lowerLeft + pivot * sizeBeyondAnchors;
        UpdatePlace();
    }

    private void SetAndUpdatePlace(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        UpdatePlace();
    }

    /// <summary>Calculates size and position from the parent's rectangle, and updates the children when something changed.</summary>
    private void UpdatePlace()
    {
        if (Object == null) return;
        // The two anchors mark an area of the parent. The size of this rectangle differs from that area by a fixed amount.
        var currentParent = Parent;
        var parentSize = currentParent?.size ?? default;
        var anchorArea = (anchorMax - anchorMin) * parentSize;
        var oldLocal = LocalRect;
        var oldSize = size;
        size = anchorArea + sizeBeyondAnchors;
        // The object's own position is relative to the parent's pivot.
        var parentCorner = currentParent == null ? default : -currentParent.pivot * parentSize;
        var anchorPoint = parentCorner + anchorMin * parentSize + anchorArea * pivot;
        Object.Position = anchorPoint + position;
        // The children's positions are relative to this rectangle's pivot, so they needn't change if it has only moved.
        if (LocalRect == oldLocal) return;
        for (var i = 0; i < Object.Children.Count; i++) Object.Children[i].Get<UiRect>()?.UpdatePlace();
        if (size == oldSize) return;
        OnSizeChanged(size.X != oldSize.X, size.Y != oldSize.Y);
        Resized?.Invoke();
    }

    protected override void OnCreated() => UpdatePlace();

    protected override void OnEnabled() => Parent?.RequestLayout();

    protected override void OnDisabled() => cachedParent?.RequestLayout();

    protected override void OnParentsChanged()
    {
        var old = cachedParent;
        cachedParent = Object.Parent?.Get<UiRect>();
        if (old != cachedParent) old?.RequestLayout();
        UpdatePlace();
        cachedParent?.RequestLayout();
    }
}
