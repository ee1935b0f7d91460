namespace Lampwarren.Engine.Ui;

// Layout: the size that the rectangle asks for, and how a layout goes through the tree.
//
// A layout has four steps: ask for widths, place horizontally, ask for heights, place vertically. A flag for each step says whether it
// must be repeated for this rectangle or something below it.
public sealed partial class UiRect
{
    [Flags]
    private enum Stale { None, WishX = 1, PlaceX = 2, WishY = 4, PlaceY = 8, All = 15 }

    private Stale stale = Stale.All;
    private Wish wishX, wishY;
    private float? minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight;
    private bool excluded, fitWidth, fitHeight;

    /// <summary>Requested sizes. The content decides about all that are null.</summary>
    public float? MinWidth { get => minWidth; set => Ask(ref minWidth, value); }

    public float? MinHeight { get => minHeight; set => Ask(ref minHeight, value); }

    public float? PreferredWidth { get => preferredWidth; set => Ask(ref preferredWidth, value); }

    public float? PreferredHeight { get => preferredHeight; set => Ask(ref preferredHeight, value); }

    /// <summary>Share of the remaining width that it gets, in proportion to its siblings.</summary>
    public float? FlexibleWidth { get => flexibleWidth; set => Ask(ref flexibleWidth, value); }

    public float? FlexibleHeight { get => flexibleHeight; set => Ask(ref flexibleHeight, value); }

    /// <summary>True when the layout of the parent ignores this rectangle, so that its own anchors decide.</summary>
    public bool Excluded { get => excluded; set => Ask(ref excluded, value); }

    /// <summary>Makes it as wide as its content prefers, unless the layout of the parent decides.</summary>
    public bool FitWidth { get => fitWidth; set => Ask(ref fitWidth, value); }

    public bool FitHeight { get => fitHeight; set => Ask(ref fitHeight, value); }

    /// <summary>Updates the layout of this rectangle and everything below it at once. Afterwards sizes can be read in the same frame.</summary>
    public void Rebuild()
    {
        Measure(Axis.X);
        Arrange(Axis.X);
        Measure(Axis.Y);
        Arrange(Axis.Y);
    }

    /// <summary>Returns the size that the content prefers. The height is the one for the present width.</summary>
    public Vector2 Preferred()
    {
        Measure(Axis.X);
        if ((stale & Stale.PlaceX) != 0)
        {
            ArrangeWithin(Axis.X);
            // The rectangle itself hasn't been resized yet.
            stale |= Stale.PlaceX;
        }
        Measure(Axis.Y);
        return new Vector2(wishX.Preferred, wishY.Preferred);
    }

    /// <summary>Call it when something here needs another size than before.</summary>
    public void AskLayout() => Mark(Stale.All);

    internal bool IsStale => stale != Stale.None;

    internal bool TakesPart => Object.Active && !excluded;

    internal Wish WishOn(Axis axis) => axis == Axis.X ? wishX : wishY;

    internal bool Fits(Axis axis) => axis == Axis.X ? fitWidth : fitHeight;

    internal float SizeOn(Axis axis) => axis == Axis.X ? size.X : size.Y;

    /// <summary>Places the rectangle along one axis, at this distance from the left or upper side of the parent.</summary>
    internal void PlaceOn(Axis axis, float from, float length)
    {
        if (axis == Axis.X)
        {
            anchorMin.X = 0;
            anchorMax.X = 0;
            extra.X = length;
            position.X = from + pivot.X * length;
        }
        else
        {
            anchorMin.Y = 1;
            anchorMax.Y = 1;
            extra.Y = length;
            position.Y = -from - (1 - pivot.Y) * length;
        }
        Place();
    }

    private static Stale WishFlag(Axis axis) => axis == Axis.X ? Stale.WishX : Stale.WishY;

    private static Stale PlaceFlag(Axis axis) => axis == Axis.X ? Stale.PlaceX : Stale.PlaceY;

    private void Measure(Axis axis)
    {
        if ((stale & WishFlag(axis)) == 0) return;
        stale &= ~WishFlag(axis);
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i] is { Active: true } child) child.Get<UiRect>()?.Measure(axis);
        var wish = Parts.Group?.WishOn(axis) ?? parts.Graphic?.Measure(axis) ?? default;
        var min = (axis == Axis.X ? minWidth : minHeight) ?? wish.Min;
        var preferred = MathF.Max(min, (axis == Axis.X ? preferredWidth : preferredHeight) ?? wish.Preferred);
        wish = new Wish(min, preferred, (axis == Axis.X ? flexibleWidth : flexibleHeight) ?? wish.Flexible);
        if (axis == Axis.X) wishX = wish;
        else wishY = wish;
    }

    private void Arrange(Axis axis)
    {
        if ((stale & PlaceFlag(axis)) == 0) return;
        if (Fits(axis) && !IsPlacedByLayout)
        {
            var length = WishOn(axis).Preferred;
            Size = axis == Axis.X ? size with { X = length } : size with { Y = length };
        }
        ArrangeWithin(axis);
    }

    private void ArrangeWithin(Axis axis)
    {
        Parts.Group?.Place(axis);
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i] is { Active: true } child) child.Get<UiRect>()?.Arrange(axis);
        // Clear the flag last, because changes below set it again for all parents.
        stale &= ~PlaceFlag(axis);
    }

    private bool IsPlacedByLayout => !excluded && Parent?.Parts.Group != null;

    private void SizeChanged(bool width, bool height)
    {
        if (Parts.Group != null)
            Mark((width ? Stale.PlaceX | Stale.WishY | Stale.PlaceY : 0) | (height ? Stale.PlaceY : 0));
        else if (width && parts.Graphic is { HeightFollowsWidth: true })
            Mark(Stale.WishY | Stale.PlaceY);
    }

    private void Ask<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        AskLayout();
    }

    private void Mark(Stale flags)
    {
        // When a rectangle is marked, all its parents are marked, too. So stop at the first marked one.
        for (var at = this; at != null && (at.stale & flags) != flags; at = at.Parent) at.stale |= flags;
    }
}
