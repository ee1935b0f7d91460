using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Ui;

public sealed class PointerTests : UiTest
{
    private readonly List<string> calls = [];

    [Fact]
    public void TapClicksOnlyTheTopmostButton()
    {
        var below = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 300, 300).MakeButton(() => calls.Add("below")));
        var above = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(() => calls.Add("above")).WithChildren(
            ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 50, 50)));
        Tap(10, 10);
        Tap(200, 200);
        Assert.Equal(["above", "below"], calls);

        calls.Clear();
        above.IsInteractable = false;
        Tap(10, 10);
        above.WithComponent(new FadeGroup { CanCatchTaps = false });
        WaitBeforeTap();
        Tap(10, 10);
        below.WithComponent(new FadeGroup { IsInteractable = false });
        Tap(10, 10);
        Assert.Equal(["below"], calls);
    }

    /// <summary>The first tap may change what is under the finger.</summary>
    [Theory]
    [InlineData("stays", "first", "first")]
    [InlineData("made anew", "first", "first")]
    [InlineData("does another thing", "first")]
    [InlineData("asks whether he is sure", "first")]
    [InlineData("gives way to another", "first")]
    public void SecondTapOnlyReachesTheControlThatThePlayerSaw(string then, params string[] heard)
    {
        var place = Show(Layer().FillParent());
        Button top = null!;
        Action first = () => { }, second = () => calls.Add("second");
        Make(second);
        first = () =>
        {
            calls.Add("first");
            if (then == "does another thing") top.Clicked = second;
            if (then == "asks whether he is sure") QuickClicks.BlockQuickClickOnChangedControl();
            if (then == "gives way to another") top.Object.IsActive = false;
            if (then != "made anew") return;
            top.Object.Destroy();
            Make(first);
        };
        Make(first);
        Tap(10, 10);
        RunFrames(5);
        Tap(15, 15);
        Assert.Equal(heard, calls.Where(static t => t != "down"));
        Assert.Equal(heard.Length, calls.Count(static t => t == "down"));

        // Players who go on tapping haven't looked yet. After a pause they have.
        if (heard.Length > 1) return;
        for (var i = 0; i < 5; i++)
        {
            RunFrames(10);
            Tap(10, 10);
        }
        Assert.Equal(2, calls.Count);
        Tap(200, 200);
        WaitBeforeTap();
        Tap(10, 10);
        Assert.True(calls.Count > 2);

        void Make(Action tap) => place.WithChildren(top = ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(tap).WithComponent(new PointerDownRecorder(calls)));
    }

    /// <summary>The player taps again and again. The first tap gives the button another action.</summary>
    [Theory]
    [InlineData("opens", "opens", 0.3f, false)]
    [InlineData("opens", "opens", 0.4f, true)]
    [InlineData("opens", "opens", 0.5f, true)]
    [InlineData("opens", "moves on", 0.2f, true)]
    [InlineData("opens", "closes", 0.5f, false)]
    [InlineData("closes", "closes", 0.2f, true)]
    [InlineData("moves on", "closes", 0.2f, true)]
    [InlineData("closes", "pays", 0.6f, false)]
    [InlineData("leads back", "pays", 0.4f, true)]
    public void NewActionUnderTheFingerNeedsTimeToBeSeen(string first, string then, float between, bool heard)
    {
        Button button = null!;
        button = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(Does(first, () => button.Clicked = Does(then, () => calls.Add(then)))));
        for (var i = 0; i < 10; i++)
        {
            Tap(10, 10);
            Assert.True(i > 0 || calls.Count == 0);
            RunFrames((int)(between * 60) - 2);
        }
        Assert.Equal(heard, calls.Count > 0);
        WaitBeforeTap();
        Tap(10, 10);
        Assert.NotEmpty(calls);

        static Action Does(string what, Action then) => what switch
        {
            "moves on" => [MovesOn] () => then(),
            "closes" => [Closes] () => then(),
            "pays" => [NeedsTimeToRead] () => then(),
            "leads back" => () =>
            {
                QuickClicks.AllowQuickClickOnNextControl();
                then();
            },
            _ => then,
        };
    }

    /// <summary>Taps on both sides of an edge between two buttons are as close together as two taps on the same point.</summary>
    [Fact]
    public void QuickTapsOnNeighboursAllCount()
    {
        foreach (var (name, x) in (ReadOnlySpan<(string, float)>)[("−", 0), ("+", 50)])
            Show(ColorArea(Color.White).Pin(Align.LowerLeft, x, 0, 50, 50).MakeButton(() => calls.Add(name)));
        foreach (var x in (ReadOnlySpan<float>)[45, 55, 45, 55])
        {
            Tap(x, 10);
            RunFrames(5);
        }
        Assert.Equal(["−", "+", "−", "+"], calls);
    }

    [Fact]
    public void HigherCanvasesGetTapsFirstExceptOutsideTheirClipArea()
    {
        Show(Layer().FillParent().AddComponent(new Canvas { HasOwnOrder = true, Order = 5 })).Area
            .WithChildren(ColorArea(Color.White).FillParent().MakeButton(() => calls.Add("popup")));
        Show(Layer().Pin(Align.LowerLeft, 0, 0, 60, 60).WithComponent(new ClipArea()).AddComponent(new Canvas { HasOwnOrder = true, Order = 7 })).Area
            .WithChildren(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 200, 200).MakeButton(() => calls.Add("toast")));
        Show(ColorArea(Color.White).FillParent().MakeButton(() => calls.Add("hud")));
        Tap(30, 30);
        Tap(90, 90);
        Assert.Equal(["toast", "popup"], calls);
        // A fade group on the canvas also applies to nested canvases with an order of their own.
        Canvas.WithComponent(new FadeGroup { CanCatchTaps = false });
        Tap(30, 30);
        Assert.Equal(2, calls.Count);
    }

    [Fact]
    public void DragThatBeginsOnAButtonScrollsAndDoesNotClick()
    {
        UiRect content;
        var list = Show(ScrollArea(content = Column()).Pin(Align.LowerLeft, 0, 0, 400, 300));
        for (var i = 0; i < 10; i++)
        {
            var row = i;
            content.WithChildren(ColorArea(Color.White).Height(100).MakeButton(() => calls.Add("row " + row)).WithComponent(new PressRecorder { Calls = calls }));
        }
        RunFrames();
        Assert.Equal(700, list.MaxOffset);
        Press(50, 250);
        Move(50, 256);
        Release(50, 256);
        Assert.Equal(["down", "up", "row 0"], calls);

        calls.Clear();
        Press(50, 50);
        Move(50, 150);
        Move(50, 250);
        Assert.Equal(["down", "exit"], calls);
        Assert.Equal(200, list.Offset);
        RunFrames(10);
        Release(50, 250);
        RunFrames(5);
        Assert.Equal(["down", "exit"], calls);
        Assert.Equal(200, list.Offset, 1f);

        // When the finger is lifted while it moves, the list goes on sliding and stops at the end.
        Press(50, 50);
        for (var y = 50; y <= 290; y += 40) Move(50, y);
        Release(50, 290);
        Assert.InRange(list.Offset, 420, 500);
        RunFrames(120);
        Assert.Equal(0, list.RelativePosition);

        // Content that is shorter than the view can't be dragged. So a tap may move a little and still click.
        calls.Clear();
        for (var i = content.Object.Children.Count - 1; i > 1; i--) content.Object.Children[i].Destroy();
        RunFrames();
        Assert.Equal((0, 1), (list.Offset, list.RelativePosition));
        Press(50, 250);
        Move(50, 270);
        Release(50, 270);
        Assert.Equal(["down", "up", "row 0"], calls);
    }

    [Fact]
    public void WheelScrollsTheListUnderTheMouse()
    {
        var list = Show(ScrollArea(Column().WithChildren(Layer().Height(1000))).Pin(Align.LowerLeft, 0, 0, 400, 300));
        Move(500, 500);
        Input.ReportWheel(-1);
        RunFrames(60);
        Assert.Equal(0, list.Offset);
        Move(50, 50);
        Input.ReportWheel(-1);
        RunFrames(60);
        Assert.Equal(90, list.Offset, 0.5f);
        list.RelativePosition = 0;
        Assert.Equal(700, list.Offset);
    }

    [Fact]
    public void EachFingerKeepsItsControl()
    {
        var stick = Show(ColorArea(Color.Clear).Pin(Align.LowerLeft, 0, 0, 300, 300).AddComponent(new PressRecorder { Calls = calls }));
        var button = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 400, 0, 100, 100).MakeButton(() => calls.Add("click")));
        Press(100, 100, finger: 1);
        Press(450, 50, finger: 2);
        Move(250, 100, finger: 1);
        Move(600, 600, finger: 1);
        Release(450, 50, finger: 2);
        Release(600, 600, finger: 1);
        Assert.Equal(["down", "exit", "click", "up"], calls);

        calls.Clear();
        Press(450, 50);
        Move(600, 50);
        Release(600, 50);
        Press(450, 50);
        Input.ReportPointer(0, PointerAction.Cancel, new Vector2(450, 50));
        RunFrames();
        Press(450, 50);
        button.Object.Destroy();
        Release(450, 50);
        Assert.Empty(calls);

        Press(100, 100);
        stick.Calls = null!;
        ExpectedProblems = 1;
        Release(100, 100);
        stick.Calls = calls;
        Tap(100, 100);
        Assert.Equal(["down", "down", "up"], calls);
    }

    [Fact]
    public void DragTargetsKnowWhereTheyAreDropped()
    {
        var slot = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 400, 400, 100, 100));
        var dropped = false;
        Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 80, 80).MakeButton(() => calls.Add("click")).WithComponent(new Dragger
        {
            Moved = p => calls.Add($"{p.Position.X:0}"),
            Ended = p => dropped = slot.Area.ContainsScreenPoint(p.Position),
        }));
        Press(40, 40);
        Move(45, 40);
        Move(200, 200);
        Move(420, 450);
        Release(420, 450);
        Assert.Equal(["200", "420"], calls);
        Assert.True(dropped);
        Tap(40, 40);
        Assert.Equal("click", calls[^1]);
    }

    private sealed class PressRecorder : UiElement, IPressTarget
    {
        public List<string> Calls = [];

        public void OnPointerDown(UiPointer pointer) => Calls.Add("down");
        public void OnPointerUp(UiPointer pointer) => Calls.Add("up");
        public void OnPointerExit(UiPointer pointer) => Calls.Add("exit");
    }

    private sealed class PointerDownRecorder(List<string> told) : UiElement, IPressTarget
    {
        public void OnPointerDown(UiPointer pointer) => told.Add("down");
    }

    private sealed class Dragger : UiElement, IDragTarget
    {
        public Action<UiPointer>? Moved, Ended;

        public void OnDrag(UiPointer pointer) => Moved!(pointer);
        public void OnDragEnd(UiPointer pointer) => Ended!(pointer);
    }
}
