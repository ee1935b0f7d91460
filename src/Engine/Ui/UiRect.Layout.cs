namespace Lampwarren.Engine.Ui;

// Layout: the size that the rectangle asks for, and how a layout goes through the tree.
//
// A layout has four steps: measure widths, arrange horizontally, measure heights, arrange vertically. A flag for each step says whether it
// must be repeated for this rectangle or something below it.
public sealed partial class UiRect
{
    [Flags]
    private enum LayoutSteps { None, MeasureX = 1, ArrangeX = 2, MeasureY = 4, ArrangeY = 8, All = 15 }

    private LayoutSteps outdatedSteps = LayoutSteps.All;
    private LengthRequest widthRequest, heightRequest;
    private float? minWidth, minHeight, preferredWidth, preferredHeight, freeWidthShare, freeHeightShare;
    private bool isIgnoredByLayout, shouldFitContentWidth, shouldFitContentHeight;

    /// <summary>Smallest width in a layout. When this or one of the next five properties is null, the content decides.</summary>
    public float? MinWidth { get => minWidth; set => SetAndRequestLayout(ref minWidth, value); }

    public float? MinHeight { get => minHeight; set => SetAndRequestLayout(ref minHeight, value); }

    public float? PreferredWidth { get => preferredWidth; set => SetAndRequestLayout(ref preferredWidth, value); }

    public float? PreferredHeight { get => preferredHeight; set => SetAndRequestLayout(ref preferredHeight, value); }

    /// <summary>Share of the remaining width that the rectangle gets, in proportion to its siblings.</summary>
    public float? FreeWidthShare { get => freeWidthShare; set => SetAndRequestLayout(ref freeWidthShare, value); }

    public float? FreeHeightShare { get => freeHeightShare; set => SetAndRequestLayout(ref freeHeightShare, value); }

    /// <summary>True when the layout of the parent ignores this rectangle, so that its own anchors decide.</summary>
    public bool IsIgnoredByLayout { get => isIgnoredByLayout; set => SetAndRequestLayout(ref isIgnoredByLayout, value); }

    /// <summary>Makes the rectangle as wide as its content prefers, unless the layout of the parent decides.</summary>
    public bool ShouldFitContentWidth { get => shouldFitContentWidth; set => SetAndRequestLayout(ref shouldFitContentWidth, value); }

    public bool ShouldFitContentHeight { get => shouldFitContentHeight; set => SetAndRequestLayout(ref shouldFitContentHeight, value); }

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
        // Steps that aren't outdated are skipped, so this is quick if nothing has changed.
        Measure(Axis.X);
        if ((outdatedSteps & LayoutSteps.ArrangeX) != 0)
        {
            // The height of wrapped text depends on its width, so arrange the content horizontally first.
            ArrangeContent(Axis.X);
            // ArrangeContent has cleared the flag. Set it again, because the next layout may change the width and must arrange the content again.
            outdatedSteps |= LayoutSteps.ArrangeX;
        }
        Measure(Axis.Y);
        return new Vector2(widthRequest.Preferred, heightRequest.Preferred);
    }

    /// <summary>Call it when something here needs another size than before.</summary>
    public void RequestLayout() => MarkOutdated(LayoutSteps.All);

    internal bool IsLayoutOutdated => outdatedSteps != LayoutSteps.None;

    internal bool CanBeLayoutMember => Object.IsActive && !isIgnoredByLayout;

    internal LengthRequest GetLengthRequest(Axis axis) => axis == Axis.X ? widthRequest : heightRequest;

    internal bool ShouldFitContent(Axis axis) => axis == Axis.X ? shouldFitContentWidth : shouldFitContentHeight;

    internal float GetLength(Axis axis) => axis == Axis.X ? size.X : size.Y;

    internal void SetPlace(Axis axis, float distanceFromLeftOrTop, float length)
    {
        // Fix the rectangle to the left or the upper edge of its parent. The y axis points up, so a position below the upper edge is negative.
        if (axis == Axis.X)
        {
            anchorMin.X = 0;
            anchorMax.X = 0;
            sizeBeyondAnchors.X = length;
            position.X = distanceFromLeftOrTop + pivot.X * length;
        }
        else
        {
            anchorMin.Y = 1;
            anchorMax.Y = 1;
            sizeBeyondAnchors.Y = length;
            position.Y = -distanceFromLeftOrTop - (1 - pivot.Y) * length;
        }
        UpdatePlace();
    }

    private static LayoutSteps GetMeasureStep(Axis axis) => axis == Axis.X ? LayoutSteps.MeasureX : LayoutSteps.MeasureY;

    private static LayoutSteps GetArrangeStep(Axis axis) => axis == Axis.X ? LayoutSteps.ArrangeX : LayoutSteps.ArrangeY;

    private void Measure(Axis axis)
    {
        var isUpToDate = (outdatedSteps & GetMeasureStep(axis)) == 0;
        if (isUpToDate) return;
        outdatedSteps &= ~GetMeasureStep(axis);
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i] is { IsActive: true } child) child.Get<UiRect>()?.Measure(axis);
        // The rectangle's own values, for example MinWidth, take precedence over those of its content.
        var ownParts = Parts;
        var content = ownParts.LayoutGroup?.GetLengthRequest(axis) ?? ownParts.Graphic?.Measure(axis) ?? default;
        var (ownMin, ownPreferred, ownFreeRoomShare) = axis == Axis.X
            ? (minWidth, preferredWidth, freeWidthShare)
            : (minHeight, preferredHeight, freeHeightShare);
        var min = ownMin ?? content.Min;
        var preferred = MathF.Max(min, ownPreferred ?? content.Preferred);
        var request = new LengthRequest(min, preferred, ownFreeRoomShare ?? content.FreeRoomShare);
        if (axis == Axis.X) widthRequest = request;
        else heightRequest = request;
    }

    private void Arrange(Axis axis)
    {
        var isUpToDate = (outdatedSteps & GetArrangeStep(axis)) == 0;
        if (isUpToDate) return;
        // Without a layout in the parent, the rectangle can have the size that its content prefers.
        if (ShouldFitContent(axis) && !IsPlacedByParentLayout)
        {
            var length = GetLengthRequest(axis).Preferred;
            Size = axis == Axis.X ? size with { X = length } : size with { Y = length };
        }
        // This also marks this step of the layout as done.
        ArrangeContent(axis);
    }

    /// <summary>Places everything inside this rectangle along the axis.</summary>
    private void ArrangeContent(Axis axis)
    {
        Parts.LayoutGroup?.ArrangeMembers(axis);
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i] is { IsActive: true } child) child.Get<UiRect>()?.Arrange(axis);
        // Clear the flag last, because children that have changed set it again for all their parents.
        outdatedSteps &= ~GetArrangeStep(axis);
    }

    private bool IsPlacedByParentLayout => !isIgnoredByLayout && Parent?.Parts.LayoutGroup != null;

    private void OnSizeChanged(bool isWidthNew, bool isHeightNew)
    {
        if (Parts.LayoutGroup != null)
            MarkOutdated((isWidthNew ? LayoutSteps.ArrangeX | LayoutSteps.MeasureY | LayoutSteps.ArrangeY : 0)
                | (isHeightNew ? LayoutSteps.ArrangeY : 0));
        else if (isWidthNew && cachedParts.Graphic is { HasWidthDependentHeight: true })
            MarkOutdated(LayoutSteps.MeasureY | LayoutSteps.ArrangeY);
    }

    private void SetAndRequestLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        RequestLayout();
    }

    private void MarkOutdated(LayoutSteps flags)
    {
        // When a rectangle is marked, all its parents are marked, too. So stop at the first marked one.
        for (var at = this; at != null && (at.outdatedSteps & flags) != flags; at = at.Parent) at.outdatedSteps |= flags;
    }
}
