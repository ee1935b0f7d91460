using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Ui;

public sealed class PointerTests : UiTest
{
    private readonly List<string> told = [];

    [Fact]
    public void ATapClicksWhatLiesOnTopOnce()
    {
        var below = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 300, 300).MakeButton(() => told.Add("below")));
        var above = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(() => told.Add("above")).WithChildren(
            ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 50, 50)));
        Tap(10, 10);
        Tap(200, 200);
        Assert.Equal(["above", "below"], told);

        told.Clear();
        above.IsInteractable = false;
        Tap(10, 10);
        above.WithComponent(new FadeGroup { CanCatchTaps = false });
        Look();
        Tap(10, 10);
        below.WithComponent(new FadeGroup { IsInteractable = false });
        Tap(10, 10);
        Assert.Equal(["below"], told);
    }

    /// <summary>Each first tap brings another thing under the finger.</summary>
    [Theory]
    [InlineData("stays", "first", "first")]
    [InlineData("made anew", "first", "first")]
    [InlineData("does another thing", "first")]
    [InlineData("asks whether he is sure", "first")]
    [InlineData("gives way to another", "first")]
    public void ADoubleTapIsAnsweredByTheControlThatThePlayerSawOnly(string then, params string[] heard)
    {
        var place = Show(Layer().FillParent());
        Button top = null!;
        Action first = () => { }, second = () => told.Add("second");
        Make(second);
        first = () =>
        {
            told.Add("first");
            if (then == "does another thing") top.Clicked = second;
            if (then == "asks whether he is sure") QuickClicks.MarkControlAsChanged();
            if (then == "gives way to another") top.Object.IsActive = false;
            if (then != "made anew") return;
            top.Object.Destroy();
            Make(first);
        };
        Make(first);
        Tap(10, 10);
        Frames(5);
        Tap(15, 15);
        Assert.Equal(heard, told.Where(static t => t != "down"));
        Assert.Equal(heard.Length, told.Count(static t => t == "down"));

        // Who goes on tapping hasn't looked yet; who pauses has.
        if (heard.Length > 1) return;
        for (var i = 0; i < 5; i++)
        {
            Frames(10);
            Tap(10, 10);
        }
        Assert.Equal(2, told.Count);
        Tap(200, 200);
        Look();
        Tap(10, 10);
        Assert.True(told.Count > 2);

        void Make(Action tap) => place.WithChildren(top = ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(tap).WithComponent(new Presses(told)));
    }

    /// <summary>He taps on and on while the one gives way to the other.</summary>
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
    public void WhatComesUnderTheFingerIsHeardWhenItWasSeenOrReadWhereItPays(string first, string then, float between, bool heard)
    {
        Button button = null!;
        button = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(Does(first, () => button.Clicked = Does(then, () => told.Add(then)))));
        for (var i = 0; i < 10; i++)
        {
            Tap(10, 10);
            Assert.True(i > 0 || told.Count == 0);
            Frames((int)(between * 60) - 2);
        }
        Assert.Equal(heard, told.Count > 0);
        Look();
        Tap(10, 10);
        Assert.NotEmpty(told);

        static Action Does(string what, Action then) => what switch
        {
            "moves on" => [MovesOn] () => then(),
            "closes" => [Closes] () => then(),
            "pays" => [Pays] () => then(),
            "leads back" => () =>
            {
                QuickClicks.MarkNextControlAsKnown();
                then();
            },
            _ => then,
        };
    }

    /// <summary>The edges of two buttons lie as near as two taps of one finger.</summary>
    [Fact]
    public void QuickTapsOnNeighboursAreAllAnswered()
    {
        foreach (var (name, x) in (ReadOnlySpan<(string, float)>)[("−", 0), ("+", 50)])
            Show(ColorArea(Color.White).Pin(Align.LowerLeft, x, 0, 50, 50).MakeButton(() => told.Add(name)));
        foreach (var x in (ReadOnlySpan<float>)[45, 55, 45, 55])
        {
            Tap(x, 10);
            Frames(5);
        }
        Assert.Equal(["−", "+", "−", "+"], told);
    }

    [Fact]
    public void CanvasesOfAHigherOrderAreTappedFirstAndClipsCutOff()
    {
        Show(Layer().FillParent().AddComponent(new Canvas { HasOwnOrder = true, Order = 5 })).Area
            .WithChildren(ColorArea(Color.White).FillParent().MakeButton(() => told.Add("popup")));
        Show(Layer().Pin(Align.LowerLeft, 0, 0, 60, 60).WithComponent(new ClipArea()).AddComponent(new Canvas { HasOwnOrder = true, Order = 7 })).Area
            .WithChildren(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 200, 200).MakeButton(() => told.Add("toast")));
        Show(ColorArea(Color.White).FillParent().MakeButton(() => told.Add("hud")));
        Tap(30, 30);
        Tap(90, 90);
        Assert.Equal(["toast", "popup"], told);
        // What holds for the whole canvas holds for those within that are drawn apart.
        Canvas.WithComponent(new FadeGroup { CanCatchTaps = false });
        Tap(30, 30);
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void ADragThatStartsOnAButtonInAListScrollsAndDoesNotClick()
    {
        UiRect content;
        var list = Show(ScrollArea(content = Column()).Pin(Align.LowerLeft, 0, 0, 400, 300));
        for (var i = 0; i < 10; i++)
        {
            var row = i;
            content.WithChildren(ColorArea(Color.White).Height(100).MakeButton(() => told.Add("row " + row)).WithComponent(new Teller { Told = told }));
        }
        Frames();
        Assert.Equal(700, list.MaxOffset);
        Press(50, 250);
        Move(50, 256);
        Release(50, 256);
        Assert.Equal(["down", "up", "row 0"], told);

        told.Clear();
        Press(50, 50);
        Move(50, 150);
        Move(50, 250);
        Assert.Equal(["down", "exit"], told);
        Assert.Equal(200, list.Offset);
        Frames(10);
        Release(50, 250);
        Frames(5);
        Assert.Equal(["down", "exit"], told);
        Assert.Equal(200, list.Offset, 1f);

        // Let go in full swing it slides on, and stops at the end.
        Press(50, 50);
        for (var y = 50; y <= 290; y += 40) Move(50, y);
        Release(50, 290);
        Assert.InRange(list.Offset, 420, 500);
        Frames(120);
        Assert.Equal(0, list.RelativePosition);

        // What is shorter than the view leaves drags to others, and rows can be tapped after a small slip.
        told.Clear();
        for (var i = content.Object.Children.Count - 1; i > 1; i--) content.Object.Children[i].Destroy();
        Frames();
        Assert.Equal((0, 1), (list.Offset, list.RelativePosition));
        Press(50, 250);
        Move(50, 270);
        Release(50, 270);
        Assert.Equal(["down", "up", "row 0"], told);
    }

    [Fact]
    public void TheWheelScrollsWhatTheMouseIsOver()
    {
        var list = Show(ScrollArea(Column().WithChildren(Layer().Height(1000))).Pin(Align.LowerLeft, 0, 0, 400, 300));
        Move(500, 500);
        Input.ReportWheel(-1);
        Frames(60);
        Assert.Equal(0, list.Offset);
        Move(50, 50);
        Input.ReportWheel(-1);
        Frames(60);
        Assert.Equal(90, list.Offset, 0.5f);
        list.RelativePosition = 0;
        Assert.Equal(700, list.Offset);
    }

    [Fact]
    public void EachFingerKeepsWhatItPressed()
    {
        var stick = Show(ColorArea(Color.Clear).Pin(Align.LowerLeft, 0, 0, 300, 300).AddComponent(new Teller { Told = told }));
        var button = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 400, 0, 100, 100).MakeButton(() => told.Add("click")));
        Press(100, 100, finger: 1);
        Press(450, 50, finger: 2);
        Move(250, 100, finger: 1);
        Move(600, 600, finger: 1);
        Release(450, 50, finger: 2);
        Release(600, 600, finger: 1);
        Assert.Equal(["down", "exit", "click", "up"], told);

        told.Clear();
        Press(450, 50);
        Move(600, 50);
        Release(600, 50);
        Press(450, 50);
        Input.ReportPointer(0, PointerAction.Cancel, new Vector2(450, 50));
        Frames();
        Press(450, 50);
        button.Object.Destroy();
        Release(450, 50);
        Assert.Empty(told);

        Press(100, 100);
        stick.Told = null!;
        ExpectedProblems = 1;
        Release(100, 100);
        stick.Told = told;
        Tap(100, 100);
        Assert.Equal(["down", "down", "up"], told);
    }

    [Fact]
    public void ADraggedPieceLearnsWhereItIsDropped()
    {
        var slot = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 400, 400, 100, 100));
        var dropped = false;
        Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 80, 80).MakeButton(() => told.Add("click")).WithComponent(new Dragger
        {
            Moved = p => told.Add($"{p.Position.X:0}"),
            Ended = p => dropped = slot.Area.ContainsScreenPoint(p.Position),
        }));
        Press(40, 40);
        Move(45, 40);
        Move(200, 200);
        Move(420, 450);
        Release(420, 450);
        Assert.Equal(["200", "420"], told);
        Assert.True(dropped);
        Tap(40, 40);
        Assert.Equal("click", told[^1]);
    }

    private sealed class Teller : UiElement, IPressTarget
    {
        public List<string> Told = [];

        public void OnPointerDown(UiPointer pointer) => Told.Add("down");
        public void OnPointerUp(UiPointer pointer) => Told.Add("up");
        public void OnPointerExit(UiPointer pointer) => Told.Add("exit");
    }

    private sealed class Presses(List<string> told) : UiElement, IPressTarget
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
