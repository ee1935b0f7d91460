using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Ui;

public sealed class LayoutTests : UiTest
{
    [Fact]
    public void RectanglesFollowTheirAnchors()
    {
        UiRect inner, corner;
        var outer = Show(Layer().Pin(Align.LowerLeft, 100, 200, 300, 400).WithChildren(
            inner = Layer().FillParent((10, 20, 30, 40)),
            corner = Layer().Pin(Align.UpperRight, 16, 8, 50, 60)));
        AssertNear(new Rect(110, 240, 260, 340), inner.GetRectIn(Canvas.Area));
        AssertNear(new Rect(334, 532, 50, 60), corner.GetRectIn(Canvas.Area));

        outer.Size = new Vector2(500, 300);
        AssertNear(new Rect(110, 240, 460, 240), inner.GetRectIn(Canvas.Area));
        AssertNear(new Rect(534, 432, 50, 60), corner.GetRectIn(Canvas.Area));
        // In the space of another rectangle, the origin is the pivot of that rectangle. Here it is the middle.
        AssertNear(new Rect(194, 72, 50, 60), corner.GetRectIn(inner));

        outer.Object.Scale = new Vector2(0.5f);
        AssertNear(new Rect(317, 316, 25, 30), corner.GetRectIn(Canvas.Area));
        Assert.True(corner.TryGetLocalPoint(new Vector2(342, 346), out var local));
        Assert.Equal(0, Vector2.Distance(corner.LocalRect.Max, local), 1e-3);
    }

    /// <summary>Children are written as "preferred width" or "preferred+flexible width", and expected positions as "left:width".</summary>
    [Theory]
    [InlineData("40 60", 200, Align.UpperLeft, false, "0:40 50:60")]
    [InlineData("40 60", 200, Align.UpperRight, false, "90:40 140:60")]
    [InlineData("40 60", 200, Align.MiddleCentre, false, "45:40 95:60")]
    [InlineData("40 60", 200, Align.UpperLeft, true, "0:85 95:105")]
    [InlineData("40+1 60+3", 210, Align.UpperLeft, false, "0:65 75:135")]
    [InlineData("40 60", 60, Align.UpperLeft, false, "0:20 30:30")]
    [InlineData("", 60, Align.UpperLeft, false, "")]
    public void RowDistributesItsWidth(string children, float width, Align align, bool stretch, string places)
    {
        var row = Row(gap: 10, align: align).Pin(Align.LowerLeft, 0, 0, width, 50);
        row.ShouldStretchWidth = stretch;
        foreach (var child in children.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var numbers = child.Split('+');
            var piece = Layer();
            piece.PreferredWidth = float.Parse(numbers[0]);
            if (numbers.Length > 1) piece.FlexibleWidth = float.Parse(numbers[1]);
            row.WithChildren(piece);
        }
        Show(row);
        Assert.Equal(places, string.Join(' ', row.Object.Children.Select(c =>
        {
            var at = c.Require<UiRect>().GetRectIn(row);
            return $"{at.X - row.Area.LocalRect.X:0}:{at.Width:0}";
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
        // The text is 140 wide. A line has room for 14 letters, so 42 letters need three lines of 20.
        Assert.Equal((140, 60), (text.Area.Width, text.Area.Height));
        Assert.Equal(20 + 20 + 4 + 60, panel.Area.Height);

        text.LetterCount = 15;
        text.Area.RequestLayout();
        Assert.Equal(84 + 20, panel.Area.Height);
        RunFrames();
        Assert.Equal(20 + 20 + 4 + 50, panel.Area.Height);

        panel.Area.Width = 120;
        panel.Area.UpdateLayout();
        Assert.Equal((40, 80), (text.Area.Width, text.Area.Height));
        Assert.Equal(124, panel.Area.Height);
    }

    [Fact]
    public void InactiveAndIgnoredChildrenNeedNoRoom()
    {
        UiRect first, off, outside, last;
        var column = Show(Column(gap: 5).FitContent().Pin(Align.UpperLeft).WithChildren(
            first = Layer().Size(80, 20), off = Layer().Size(200, 20), outside = Layer().FillParent(), last = Layer().Size(90, 30)));
        Assert.Equal(new Vector2(200, 80), column.Area.Size);

        off.Object.IsActive = false;
        column.Area.UpdateLayout();
        Assert.Equal(new Vector2(90, 55), column.Area.Size);
        Assert.Equal(column.Area.Size, outside.Size);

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
        Assert.Equal(new Vector2(170, 85), grid.Area.Size);
        AssertNear(new Rect(0, 0, 50, 40), Fourth());

        (grid.Columns, grid.CellSize) = (4, new Vector2(30, 40));
        grid.Area.UpdateLayout();
        Assert.Equal(new Vector2(150, 40), grid.Area.Size);
        AssertNear(new Rect(120, 0, 30, 40), Fourth());

        Rect Fourth() => grid.Object.Children[3].Require<UiRect>().GetRectIn(grid).Move(-grid.Area.LocalRect.Min);
    }

    [Fact]
    public void CustomLayoutGroupsWorkLikeTheOthers()
    {
        FlowLayout flow;
        var panel = Show(Column(pad: 3).Width(106).FitContent(width: false).Pin(Align.UpperLeft).WithChildren(
            flow = Layer().AddComponent(new FlowLayout())));
        foreach (var width in new[] { 60, 30, 30 }) flow.WithChildren(Layer().Size(width, 20));
        RunFrames();
        Assert.Equal(45 + 6, panel.Area.Height);
        Assert.Equal(["0 0", "65 0", "0 25"], flow.Object.Children.Select(c =>
        {
            var at = c.Require<UiRect>().GetRectIn(flow);
            return $"{at.Left - flow.Area.LocalRect.Left} {flow.Area.LocalRect.Top - at.Top}";
        }));
    }

    private static void AssertNear(Rect expected, Rect got) => Assert.True(
        Vector2.Distance(expected.Min, got.Min) + Vector2.Distance(expected.Max, got.Max) < 1e-2f, $"{got} instead of {expected}");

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
        protected override LengthRequest Measure(Axis axis) => axis == Axis.X ? default : new LengthRequest(MeasureOrPlace(null), MeasureOrPlace(null));

        protected override void Arrange(Axis axis) => MeasureOrPlace(axis);

        // Returns the total height. Also places the members when an axis is given.
        private float MeasureOrPlace(Axis? placing)
        {
            float x = 0, y = 0, row = 0;
            foreach (var member in Members)
            {
                var (width, height) = (GetPreferredLength(member, Axis.X), GetPreferredLength(member, Axis.Y));
                if (x > 0 && x + width > Area.Width) (x, y, row) = (0, y + row + 5, 0);
                if (placing is { } axis) PlaceMember(member, axis, axis == Axis.X ? x : y, axis == Axis.X ? width : height);
                (x, row) = (x + width + 5, MathF.Max(row, height));
            }
            return y + row;
        }
    }
}
