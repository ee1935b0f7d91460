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
        // The upper button has a child. A tap on the child also belongs to the button.
        var above = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(() => calls.Add("above")).WithChildren(
            ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 50, 50)));
        Tap(10, 10);
        Tap(200, 200);
        Assert.Equal(["above", "below"], calls);

        calls.Clear();
        // A disabled button still catches the tap, so the one below doesn't get it.
        above.IsInteractable = false;
        Tap(10, 10);
        Assert.Empty(calls);
        // Now taps go through it to the lower button.
        above.WithComponent(new FadeGroup { CanCatchTaps = false });
        // The tap must not follow at once: a player would need a moment to see that the lower button can be clicked now.
        WaitWhilePlayerReadsScreen();
        Tap(10, 10);
        Assert.Equal(["below"], calls);
        below.WithComponent(new FadeGroup { IsInteractable = false });
        Tap(10, 10);
        Assert.Equal(["below"], calls);
    }

    public enum FirstClickEffect { None, ButtonIsCreatedAgain, ButtonGetsAnotherAction, ButtonAsksForConfirmation, ButtonDisappears }

    [Theory]
    [InlineData(FirstClickEffect.None, true)]
    [InlineData(FirstClickEffect.ButtonIsCreatedAgain, true)]
    [InlineData(FirstClickEffect.ButtonGetsAnotherAction, false)]
    [InlineData(FirstClickEffect.ButtonAsksForConfirmation, false)]
    [InlineData(FirstClickEffect.ButtonDisappears, false)]
    public void AQuickSecondTapOnlyReachesTheControlThatThePlayerSaw(FirstClickEffect effect, bool isSecondTapHeard)
    {
        ShowChangingButton(effect);
        Tap(10, 10);
        RunFrames(5);
        Tap(15, 15);
        Assert.Equal(isSecondTapHeard ? ["down", "first", "down", "first"] : ["down", "first"], calls);
    }

    /// <summary>Players who go on tapping haven't noticed the change of the button yet. After a pause they have.</summary>
    [Theory]
    [InlineData(FirstClickEffect.ButtonGetsAnotherAction)]
    [InlineData(FirstClickEffect.ButtonAsksForConfirmation)]
    [InlineData(FirstClickEffect.ButtonDisappears)]
    public void FurtherTapsAreIgnoredUntilThePlayerPauses(FirstClickEffect effect)
    {
        ShowChangingButton(effect);
        Tap(10, 10);
        RunFrames(5);
        Tap(15, 15);
        for (var i = 0; i < 5; i++)
        {
            RunFrames(10);
            Tap(10, 10);
        }
        // Only the first tap has pressed and clicked the button.
        Assert.Equal(["down", "first"], calls);
        // A tap beside the button changes nothing: after the pause, the button can be clicked again.
        Tap(200, 200);
        WaitWhilePlayerReadsScreen();
        Tap(10, 10);
        Assert.True(calls.Count > 2);
    }

    /// <summary>Shows a button that records "down" and "first" when it is clicked, and then changes. The one behind it records "down" and "second".</summary>
    private void ShowChangingButton(FirstClickEffect effect)
    {
        var parent = Show(Layer().FillParent());
        Button upper = null!;
        AddButtonInFront(OnSecondClicked);
        AddButtonInFront(OnFirstClicked);

        void OnSecondClicked() => calls.Add("second");

        void OnFirstClicked()
        {
            calls.Add("first");
            if (effect == FirstClickEffect.ButtonGetsAnotherAction) upper.Clicked = OnSecondClicked;
            if (effect == FirstClickEffect.ButtonAsksForConfirmation) QuickClicks.BlockQuickSecondClick();
            if (effect == FirstClickEffect.ButtonDisappears) upper.Object.IsActive = false;
            if (effect == FirstClickEffect.ButtonIsCreatedAgain)
            {
                upper.Object.Destroy();
                AddButtonInFront(OnFirstClicked);
            }
        }

        void AddButtonInFront(Action onClick)
        {
            upper = ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(onClick).WithComponent(new PointerDownRecorder(calls));
            parent.WithChildren(upper);
        }
    }

    /// <summary>The first tap replaces the action of the button. Later taps call the new one only if the player had time to see the change.</summary>
    [Theory]
    [InlineData("opens", "opens", 0.3f, false)]
    [InlineData("opens", "opens", 0.4f, true)]
    [InlineData("opens", "opens", 0.5f, true)]
    [InlineData("opens", "moves on", 0.2f, true)]
    [InlineData("opens", "closes", 0.5f, false)]
    [InlineData("closes", "closes", 0.2f, true)]
    [InlineData("moves on", "closes", 0.2f, true)]
    [InlineData("closes", "pays", 0.6f, false)]
    [InlineData("leads back to a known button", "pays", 0.4f, true)]
    public void NewActionUnderTheFingerNeedsTimeToBeSeen(string firstAction, string newAction, float secondsBetweenTaps, bool isNewActionCalled)
    {
        Button button = null!;
        var onLaterTaps = AddAttribute(newAction, () => calls.Add(newAction));
        var onFirstTap = AddAttribute(firstAction, () => button.Clicked = onLaterTaps);
        button = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(onFirstTap));
        for (var i = 0; i < 10; i++)
        {
            Tap(10, 10);
            if (i == 0) Assert.Empty(calls);
            // The tap itself took two frames.
            RunFrames((int)(secondsBetweenTaps * 60) - 2);
        }
        Assert.Equal(isNewActionCalled, calls.Count > 0);
        // After a pause, a tap always calls the new action.
        WaitWhilePlayerReadsScreen();
        Tap(10, 10);
        Assert.NotEmpty(calls);

        // How soon the new action can be called depends on what both actions do. QuickClicks reads that from their attributes. Opening has none.
        static Action AddAttribute(string kind, Action action) => kind switch
        {
            "moves on" => [MovesOn] () => action(),
            "closes" => [Closes] () => action(),
            "pays" => [NeedsTimeToRead] () => action(),
            "leads back to a known button" => () =>
            {
                QuickClicks.AllowQuickClickOnReturningControl();
                action();
            },
            _ => action,
        };
    }

    /// <summary>The player means both buttons, even if the taps follow each other as quickly as those of a double click.</summary>
    [Fact]
    public void QuickTapsOnNeighbouringButtonsCount()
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
        // A popup that fills the screen.
        Show(Layer().FillParent().AddComponent(new Canvas { HasOwnDrawingOrder = true, DrawOrder = 5 })).Area
            .WithChildren(ColorArea(Color.White).FillParent().MakeButton(() => calls.Add("popup")));
        // A toast in front of the popup. Its clip area cuts off most of its button.
        Show(Layer().Pin(Align.LowerLeft, 0, 0, 60,
            60).WithComponent(new ClipArea()).AddComponent(new Canvas { HasOwnDrawingOrder = true, DrawOrder = 7 })).Area
            .WithChildren(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 200, 200).MakeButton(() => calls.Add("toast")));
        // The HUD has no drawing order of its own, so it is behind both.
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
            var button = ColorArea(Color.White).Height(100).MakeButton(() => calls.Add("row " + row));
            content.WithChildren(button.WithComponent(new PressRecorder { Calls = calls }));
        }
        RunFrames();
        Assert.Equal(10 * 100 - 300, list.MaxScrolledPx);
        // The finger moves only a little, so this is still a click.
        Press(50, 250);
        MoveFinger(50, 256);
        Release(50, 256);
        Assert.Equal(["down", "up", "row 0"], calls);

        // Now the finger moves by 200 pixels. The button isn't pressed any more, and the list scrolls.
        calls.Clear();
        Press(50, 50);
        MoveFinger(50, 150);
        MoveFinger(50, 250);
        Assert.Equal(["down", "exit"], calls);
        Assert.Equal(200, list.ScrolledPx);
        RunFrames(10);
        Release(50, 250);
        RunFrames(5);
        Assert.Equal(["down", "exit"], calls);
        Assert.Equal(200, list.ScrolledPx, 1f);

        // When the finger is lifted while it moves, the list goes on sliding and stops at the end.
        Press(50, 50);
        for (var y = 50; y <= 290; y += 40) MoveFinger(50, y);
        Release(50, 290);
        Assert.InRange(list.ScrolledPx, 420, 500);
        RunFrames(120);
        Assert.Equal(0, list.PositionShareFromBottom);

        // Content that is shorter than the view can't be dragged. So a tap may move a little and still click.
        calls.Clear();
        for (var i = content.Object.Children.Count - 1; i > 1; i--) content.Object.Children[i].Destroy();
        RunFrames();
        Assert.Equal(0, list.ScrolledPx);
        Assert.Equal(1, list.PositionShareFromBottom);
        Press(50, 250);
        MoveFinger(50, 270);
        Release(50, 270);
        Assert.Equal(["down", "up", "row 0"], calls);
    }

    [Fact]
    public void WheelScrollsTheListUnderTheMouse()
    {
        var list = Show(ScrollArea(Column().WithChildren(Layer().Height(1000))).Pin(Align.LowerLeft, 0, 0, 400, 300));
        // The mouse is beside the list.
        MoveFinger(500, 500);
        Input.ReportWheel(-1);
        RunFrames(60);
        Assert.Equal(0, list.ScrolledPx);
        MoveFinger(50, 50);
        Input.ReportWheel(-1);
        RunFrames(60);
        // A notch of the wheel scrolls by three lines of 30 pixels.
        Assert.Equal(90, list.ScrolledPx, 0.5f);
        // This is the lower end. The content is 1000 high, and the list shows 300 of it.
        list.PositionShareFromBottom = 0;
        Assert.Equal(700, list.ScrolledPx);
    }

    [Fact]
    public void EachFingerKeepsItsControl()
    {
        Show(ColorArea(Color.Clear).Pin(Align.LowerLeft, 0, 0, 300, 300).AddComponent(new PressRecorder { Calls = calls }));
        Show(ColorArea(Color.White).Pin(Align.LowerLeft, 400, 0, 100, 100).MakeButton(() => calls.Add("click")));
        // The first finger holds the left control, also when it leaves it. The second one clicks the button meanwhile.
        Press(100, 100, finger: 1);
        Press(450, 50, finger: 2);
        MoveFinger(250, 100, finger: 1);
        MoveFinger(600, 600, finger: 1);
        Release(450, 50, finger: 2);
        Release(600, 600, finger: 1);
        Assert.Equal(["down", "exit", "click", "up"], calls);
    }

    [Fact]
    public void AnInterruptedPressDoesNotClick()
    {
        var button = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 400, 0, 100, 100).MakeButton(() => calls.Add("click")));
        // The finger leaves the button.
        Press(450, 50);
        MoveFinger(600, 50);
        Release(600, 50);

        // The system cancels the touch.
        Press(450, 50);
        Input.ReportPointer(0, PointerAction.Cancel, new Vector2(450, 50));
        RunFrames();

        // The button disappears.
        Press(450, 50);
        button.Object.Destroy();
        Release(450, 50);
        Assert.Empty(calls);
    }

    [Fact]
    public void AnExceptionInAControlDoesNotBlockTheNextTap()
    {
        ExpectedLoggedErrorCount = 1;
        var control = Show(ColorArea(Color.Clear).Pin(Align.LowerLeft, 0, 0, 300, 300).AddComponent(new PressRecorder { Calls = calls }));
        Press(100, 100);
        // PressRecorder adds to the list Calls. Without that list, it throws an exception when the finger is lifted.
        control.Calls = null!;
        Release(100, 100);
        control.Calls = calls;
        Tap(100, 100);
        Assert.Equal(["down", "down", "up"], calls);
    }

    [Fact]
    public void ADraggedControlIsToldWhereItIsDropped()
    {
        var slot = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 400, 400, 100, 100));
        var dropped = false;
        Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 80, 80).MakeButton(() => calls.Add("click")).WithComponent(new Dragger
        {
            Moved = p => calls.Add($"{p.Position.X:0}"),
            Ended = p => dropped = slot.Area.ContainsScreenPoint(p.Position),
        }));
        Press(40, 40);
        // A finger that has moved by only 5 pixels may still click, so the drag begins with the next move.
        MoveFinger(45, 40);
        MoveFinger(200, 200);
        MoveFinger(420, 450);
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

    private sealed class PointerDownRecorder(List<string> calls) : UiElement, IPressTarget
    {
        public void OnPointerDown(UiPointer pointer) => calls.Add("down");
    }

    private sealed class Dragger : UiElement, IDragTarget
    {
        public Action<UiPointer>? Moved, Ended;

        public void OnDrag(UiPointer pointer) => Moved!(pointer);
        public void OnDragEnd(UiPointer pointer) => Ended!(pointer);
    }
}
