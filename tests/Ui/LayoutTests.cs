using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Ui;

public sealed class LayoutTests : UiTest
{
    [Fact]
    public void RectanglesFollowTheirAnchors()
    {
        // The outer rectangle is 300 wide and 400 high, and its lower left corner is at (100, 200).
        UiRect inner, corner;
        var outer = Show(Layer().Pin(Align.LowerLeft, 100, 200, 300, 400).WithChildren(
            inner = Layer().FillParent((Left: 10, Top: 20, Right: 30, Bottom: 40)),
            corner = Layer().Pin(Align.UpperRight, 16, 8, 50, 60)));
        AssertNear(new Rect(100 + 10, 200 + 40, 300 - 10 - 30, 400 - 20 - 40), inner.GetRectIn(Canvas.Area));
        AssertNear(new Rect(100 + 300 - 16 - 50, 200 + 400 - 8 - 60, 50, 60), corner.GetRectIn(Canvas.Area));

        outer.Size = new Vector2(500, 300);
        AssertNear(new Rect(100 + 10, 200 + 40, 500 - 10 - 30, 300 - 20 - 40), inner.GetRectIn(Canvas.Area));
        AssertNear(new Rect(100 + 500 - 16 - 50, 200 + 300 - 8 - 60, 50, 60), corner.GetRectIn(Canvas.Area));
    }

    [Fact]
    public void RectanglesAreConvertedBetweenSiblingsAndWithAScale()
    {
        // The outer rectangle is at (100, 200), and the small one at (434, 232) inside of it.
        UiRect inner, small;
        var outer = Show(Layer().Pin(Align.LowerLeft, 100, 200, 500, 300).WithChildren(
            inner = Layer().FillParent((Left: 10, Top: 20, Right: 30, Bottom: 40)),
            small = Layer().Pin(Align.LowerLeft, 434, 232, 50, 60)));
        AssertNear(new Rect(534, 432, 50, 60), small.GetRectIn(Canvas.Area));
        // Positions in the inner rectangle are measured from its middle, which is at (340, 360) on the canvas.
        AssertNear(new Rect(534 - 340, 432 - 360, 50, 60), small.GetRectIn(inner));

        // Scaled by half, everything is half as far away from the outer rectangle's lower left corner.
        outer.Object.Scale = new Vector2(0.5f);
        AssertNear(new Rect(100 + 434 / 2, 200 + 232 / 2, 50 / 2, 60 / 2), small.GetRectIn(Canvas.Area));
        // This point is the upper right corner of the small rectangle.
        Assert.True(small.TryGetLocalPoint(new Vector2(317 + 25, 316 + 30), out var local));
        Assert.Equal(0, Vector2.Distance(small.LocalRect.Max, local), 1e-3);
    }

    // Each child is "width" or "width+shares of the free width". The gap between two children is 10. Each expected position is "x:width".
    [Theory]
    [InlineData("40 60", 200, Align.UpperLeft, false, "0:40 50:60")]
    [InlineData("40 60", 200, Align.UpperRight, false, "90:40 140:60")]
    [InlineData("40 60", 200, Align.MiddleCentre, false, "45:40 95:60")]
    [InlineData("40 60", 200, Align.UpperLeft, true, "0:85 95:105")]
    [InlineData("40+1 60+3", 210, Align.UpperLeft, false, "0:65 75:135")]
    [InlineData("40 60", 60, Align.UpperLeft, false, "0:20 30:30")]
    [InlineData("", 60, Align.UpperLeft, false, "")]
    public void RowDistributesItsWidth(string children, float width, Align align, bool stretch, string expectedPositions)
    {
        var row = Row(gap: 10, align: align).Pin(Align.LowerLeft, 0, 0, width, 50);
        row.ShouldStretchWidth = stretch;
        foreach (var widths in children.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var numbers = widths.Split('+');
            var child = Layer();
            child.PreferredWidth = float.Parse(numbers[0]);
            if (numbers.Length > 1) child.FreeWidthShare = float.Parse(numbers[1]);
            row.WithChildren(child);
        }
        Show(row);
        Assert.Equal(expectedPositions, string.Join(' ', row.Object.Children.Select(child =>
        {
            var area = child.Require<UiRect>().GetRectIn(row);
            return $"{area.X - row.Area.LocalRect.X:0}:{area.Width:0}";
        })));
    }

    [Fact]
    public void HeightsDependOnWidthsInNestedLayouts()
    {
        WrappedText text;
        var panel = Show(Column(gap: 4, pad: 10).Width(220).FitContent(width: false).Pin(Align.UpperLeft).WithChildren(
            Layer().Height(20),
            Row(gap: 10).WithChildren(
                Layer().Size(50, 50),
                Column().Grow().WithChildren(text = Layer().AddComponent(new WrappedText { LetterCount = 42 })))));
        // The text is 220 - 2 * 10 - 50 - 10 = 140 wide. A line has room for 14 letters, so 42 letters need three lines of 20.
        Assert.Equal(new Vector2(140, 60), text.Area.Size);
        // The panel's padding above and below, its first child, and the gap below that.
        const float HeightAboveAndBelowRow = 2 * 10 + 20 + 4;
        Assert.Equal(HeightAboveAndBelowRow + 60, panel.Area.Height);

        // A requested layout is done in the next frame. Then the text has only two lines (40), so the element beside it (50) decides the height.
        text.LetterCount = 15;
        text.Area.RequestLayout();
        Assert.Equal(HeightAboveAndBelowRow + 60, panel.Area.Height);
        RunFrames();
        Assert.Equal(HeightAboveAndBelowRow + 50, panel.Area.Height);

        // Now the text is only 40 wide. With 4 letters in each line, 15 letters need four lines.
        panel.Area.Width = 120;
        panel.Area.UpdateLayout();
        Assert.Equal(new Vector2(40, 80), text.Area.Size);
        Assert.Equal(HeightAboveAndBelowRow + 80, panel.Area.Height);
    }

    [Fact]
    public void InactiveAndIgnoredChildrenNeedNoRoom()
    {
        // The background only fills the column. It isn't one of the elements that are placed below each other.
        UiRect first, off, background, last;
        var column = Show(Column(gap: 5).FitContent().Pin(Align.UpperLeft).WithChildren(
            first = Layer().Size(80, 20), off = Layer().Size(200, 20), background = Layer().FillParent(), last = Layer().Size(90, 30)));
        Assert.Equal(new Vector2(200, 20 + 5 + 20 + 5 + 30), column.Area.Size);

        off.Object.IsActive = false;
        column.Area.UpdateLayout();
        Assert.Equal(new Vector2(90, 20 + 5 + 30), column.Area.Size);
        Assert.Equal(column.Area.Size, background.Size);

        // Only the element that was inactive is left.
        first.Object.Destroy();
        last.Object.SetParent(Canvas.Object);
        off.Object.IsActive = true;
        RunFrames();
        Assert.Equal(new Vector2(200, 20), column.Area.Size);
    }

    [Fact]
    public void GridCanChangeItsColumnsAndCells()
    {
        var grid = Show(Grid(columns: 3, cell: new(50, 40), gap: new(10, 5)).FitContent().Pin(Align.UpperLeft)
            .WithChildren(Enumerable.Range(0, 4).Select(_ => Layer())));
        // Four cells in two rows.
        Assert.Equal(new Vector2(3 * 50 + 2 * 10, 2 * 40 + 5), grid.Area.Size);
        AssertNear(new Rect(0, 0, 50, 40), GetFourthCell());

        grid.ColumnCount = 4;
        grid.CellSize = new Vector2(30, 40);
        grid.Area.UpdateLayout();
        Assert.Equal(new Vector2(4 * 30 + 3 * 10, 40), grid.Area.Size);
        AssertNear(new Rect(3 * (30 + 10), 0, 30, 40), GetFourthCell());

        Rect GetFourthCell() => grid.Object.Children[3].Require<UiRect>().GetRectIn(grid).Move(-grid.Area.LocalRect.Min);
    }

    [Fact]
    public void AParentFitsTheHeightOfACustomLayoutGroupThatWrapsItsChildren()
    {
        const int Padding = 3;
        FlowLayout flow;
        var panel = Show(Column(pad: Padding).Width(100 + 2 * Padding).FitContent(width: false).Pin(Align.UpperLeft).WithChildren(
            flow = Layer().AddComponent(new FlowLayout())));
        // The third child doesn't fit into the first row, which is 100 wide.
        foreach (var width in new[] { 60, 30, 30 }) flow.WithChildren(Layer().Size(width, 20));
        RunFrames();
        Assert.Equal(20 + FlowLayout.GapBetweenChildrenPx + 20 + 2 * Padding, panel.Area.Height);
        Assert.Equal([(0, 0), (60 + FlowLayout.GapBetweenChildrenPx, 0), (0, 20 + FlowLayout.GapBetweenChildrenPx)], flow.Object.Children.Select(child =>
        {
            var area = child.Require<UiRect>().GetRectIn(flow);
            return (area.Left - flow.Area.LocalRect.Left, flow.Area.LocalRect.Top - area.Top);
        }));
    }

    private static void AssertNear(Rect expected, Rect actual) => Assert.True(
        Vector2.Distance(expected.Min, actual.Min) + Vector2.Distance(expected.Max, actual.Max) < 1e-2f, $"{actual} instead of {expected}");

    /// <summary>A wrapped text whose letters are 10 wide and 20 high.</summary>
    private sealed class WrappedText : Graphic
    {
        public int LetterCount;

        protected internal override bool HasWidthDependentHeight => true;

        protected internal override LengthRequest Measure(Axis axis) => axis == Axis.X
            ? new LengthRequest(0, LetterCount * 10)
            : new LengthRequest(0, MathF.Ceiling(LetterCount / MathF.Max(MathF.Floor(Area.Width / 10), 1)) * 20);

        protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
        {
        }
    }

    /// <summary>Places as many children in each row as fit.</summary>
    private sealed class FlowLayout : LayoutGroup
    {
        /// <summary>Distance between two children, and between two rows.</summary>
        public const float GapBetweenChildrenPx = 5;

        protected override LengthRequest Measure(Axis axis) =>
            axis == Axis.X ? default : new LengthRequest(ArrangeRowsAndGetHeight(), ArrangeRowsAndGetHeight());

        protected override void Arrange(Axis axis) => ArrangeRowsAndGetHeight(axis);

        /// <param name="axisToPlaceChildrenOn">If it is null, the height is only measured.</param>
        private float ArrangeRowsAndGetHeight(Axis? axisToPlaceChildrenOn = null)
        {
            float x = 0, y = 0, rowHeight = 0;
            foreach (var member in Members)
            {
                var (width, height) = (GetPreferredLength(member, Axis.X), GetPreferredLength(member, Axis.Y));
                // Begin a new row if the child doesn't fit into this one.
                if (x > 0 && x + width > Area.Width) (x, y, rowHeight) = (0, y + rowHeight + GapBetweenChildrenPx, 0);
                if (axisToPlaceChildrenOn == Axis.X) PlaceMember(member, Axis.X, x, width);
                if (axisToPlaceChildrenOn == Axis.Y) PlaceMember(member, Axis.Y, y, height);
                x += width + GapBetweenChildrenPx;
                rowHeight = MathF.Max(rowHeight, height);
            }
            return y + rowHeight;
        }
    }
}
