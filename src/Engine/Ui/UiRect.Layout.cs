namespace Lampwarren.Engine.Ui;

// Layout: the size that the rectangle asks for, and how a layout goes through the tree.
//
// A layout has four steps: ask for widths, place horizontally, ask for heights, place vertically. A flag for each step says whether it
// must be repeated for this rectangle or something below it.
public sealed partial class UiRect
{
    [Flags]
    private enum StaleSteps { None, RequestX = 1, PlaceX = 2, RequestY = 4, PlaceY = 8, All = 15 }

    private StaleSteps stale = StaleSteps.All;
    private LengthRequest requestX, requestY;
    private float? minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight;
    private bool isIgnoredByLayout, shouldFitWidth, shouldFitHeight;

    /// <summary>Smallest width in a layout. When this or one of the next five properties is null, the content decides.</summary>
    public float? MinWidth { get => minWidth; set => SetAndRequestLayout(ref minWidth, value); }

    public float? MinHeight { get => minHeight; set => SetAndRequestLayout(ref minHeight, value); }

    public float? PreferredWidth { get => preferredWidth; set => SetAndRequestLayout(ref preferredWidth, value); }

    public float? PreferredHeight { get => preferredHeight; set => SetAndRequestLayout(ref preferredHeight, value); }

    /// <summary>Share of the remaining width that it gets, in proportion to its siblings.</summary>
    public float? FlexibleWidth { get => flexibleWidth; set => SetAndRequestLayout(ref flexibleWidth, value); }

    public float? FlexibleHeight { get => flexibleHeight; set => SetAndRequestLayout(ref flexibleHeight, value); }

    /// <summary>True when the layout of the parent ignores this rectangle, so that its own anchors decide.</summary>
    public bool IsIgnoredByLayout { get => isIgnoredByLayout; set => SetAndRequestLayout(ref isIgnoredByLayout, value); }

    /// <summary>Makes it as wide as its content prefers, unless the layout of the parent decides.</summary>
    public bool ShouldFitWidth { get => shouldFitWidth; set => SetAndRequestLayout(ref shouldFitWidth, value); }

    public bool ShouldFitHeight { get => shouldFitHeight; set => SetAndRequestLayout(ref shouldFitHeight, value); }

    /// <summary>Updates the layout here and below at once, so that sizes can be read in the same frame.</summary>
    public void UpdateLayout()
    {
        Measure(Axis.X);
        Arrange(Axis.X);
        Measure(Axis.Y);
        Arrange(Axis.Y);
    }

    /// <summary>Returns the size that the content prefers. The height is the one for the present width.</summary>
    public Vector2 GetPreferredSize()
    {
        Measure(Axis.X);
        if ((stale & StaleSteps.PlaceX) != 0)
        {
            ArrangeWithin(Axis.X);
            // The rectangle itself hasn't been resized yet.
            stale |= StaleSteps.PlaceX;
        }
        Measure(Axis.Y);
        return new Vector2(requestX.Preferred, requestY.Preferred);
    }

    /// <summary>Call it when something here needs another size than before.</summary>
    public void RequestLayout() => MarkStale(StaleSteps.All);

    internal bool IsStale => stale != StaleSteps.None;

    internal bool IsInLayout => Object.IsActive && !isIgnoredByLayout;

    internal LengthRequest GetRequest(Axis axis) => axis == Axis.X ? requestX : requestY;

    internal bool ShouldFit(Axis axis) => axis == Axis.X ? shouldFitWidth : shouldFitHeight;

    internal float GetLength(Axis axis) => axis == Axis.X ? size.X : size.Y;

    /// <summary>Places the rectangle along one axis, at this distance from the left or upper side of the parent.</summary>
    internal void SetPlace(Axis axis, float distance, float length)
    {
        if (axis == Axis.X)
        {
            anchorMin.X = 0;
            anchorMax.X = 0;
            sizeBeyondAnchors.X = length;
            position.X = distance + pivot.X * length;
        }
        else
        {
            anchorMin.Y = 1;
            anchorMax.Y = 1;
            sizeBeyondAnchors.Y = length;
            position.Y = -distance - (1 - pivot.Y) * length;
        }
        UpdatePlace();
    }

    private static StaleSteps GetRequestStep(Axis axis) => axis == Axis.X ? StaleSteps.RequestX : StaleSteps.RequestY;

    private static StaleSteps GetPlaceStep(Axis axis) => axis == Axis.X ? StaleSteps.PlaceX : StaleSteps.PlaceY;

    private void Measure(Axis axis)
    {
        if ((stale & GetRequestStep(axis)) == 0) return;
        stale &= ~GetRequestStep(axis);
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i] is { IsActive: true } child) child.Get<UiRect>()?.Measure(axis);
        var request = Parts.LayoutGroup?.GetRequest(axis) ?? parts.Graphic?.Measure(axis) ?? default;
        var min = (axis == Axis.X ? minWidth : minHeight) ?? request.Min;
        var preferred = MathF.Max(min, (axis == Axis.X ? preferredWidth : preferredHeight) ?? request.Preferred);
        request = new LengthRequest(min, preferred, (axis == Axis.X ? flexibleWidth : flexibleHeight) ?? request.Flexible);
        if (axis == Axis.X) requestX = request;
        else requestY = request;
    }

    private void Arrange(Axis axis)
    {
        if ((stale & GetPlaceStep(axis)) == 0) return;
        if (ShouldFit(axis) && !IsPlacedByLayout)
        {
            var length = GetRequest(axis).Preferred;
            Size = axis == Axis.X ? size with { X = length } : size with { Y = length };
        }
        ArrangeWithin(axis);
    }

    private void ArrangeWithin(Axis axis)
    {
        Parts.LayoutGroup?.Place(axis);
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i] is { IsActive: true } child) child.Get<UiRect>()?.Arrange(axis);
        // Clear the flag last, because changes below set it again for all parents.
        stale &= ~GetPlaceStep(axis);
    }

    private bool IsPlacedByLayout => !isIgnoredByLayout && Parent?.Parts.LayoutGroup != null;

    private void OnSizeChanged(bool width, bool height)
    {
        if (Parts.LayoutGroup != null)
            MarkStale((width ? StaleSteps.PlaceX | StaleSteps.RequestY | StaleSteps.PlaceY : 0) | (height ? StaleSteps.PlaceY : 0));
        else if (width && parts.Graphic is { HasWidthDependentHeight: true })
            MarkStale(StaleSteps.RequestY | StaleSteps.PlaceY);
    }

    private void SetAndRequestLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        RequestLayout();
    }

    private void MarkStale(StaleSteps flags)
    {
        // When a rectangle is marked, all its parents are marked, too. So stop at the first marked one.
        for (var at = this; at != null && (at.stale & flags) != flags; at = at.Parent) at.stale |= flags;
    }
}
