using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Ui;

public sealed class ControlTests : UiTest
{
    [Fact]
    public void DropdownSelectsAnOptionAndClosesOnATapOutside()
    {
        var picked = new List<int>();
        UiRect list;
        var dropdown = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 100, 500, 200, 60).WithComponent(new ClipArea()).WithChildren(
            list = Column().Pin(Align.UpperLeft, 0, 60, 200, 180).StartHidden()).AddComponent(new Dropdown { List = list }));
        var behind = 0;
        Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 750, 400).MakeButton(() => behind++));
        dropdown.Caption = Show(Widgets.Text(24, Color.White));
        dropdown.CreateEntry = (text, _) => Widgets.Text(24, Color.White, text).Height(60);
        dropdown.Options = ["한국어", "English", "日本語"];
        dropdown.Changed += picked.Add;
        dropdown.Select(1);
        Assert.Equal("English", dropdown.Caption.Text);

        Tap(dropdown);
        Assert.True(dropdown.IsOpen);
        Tap(700, 100);
        Assert.False(dropdown.IsOpen);
        Assert.Empty(picked);

        // The third entry is in front of the button and outside of the dropdown's clip area.
        Tap(dropdown);
        Tap(200, 350);
        Assert.Equal([2], picked);
        Assert.Equal("日本語", dropdown.Caption.Text);
        Assert.Equal((false, 0), (dropdown.IsOpen, behind));
        WaitBeforeTap();
        Tap(200, 350);
        Assert.Equal(1, behind);
    }

    [Fact]
    public void InputFieldGetsTextUntilItLosesTheKeyboard()
    {
        var changes = new List<string>();
        var submitted = "";
        var field = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 100, 500, 300, 60).WithChildren(
            Widgets.Text(24, Color.Black).FillParent(10)).AddComponent(new InputField { CharacterLimit = 8 }));
        field.Changed += changes.Add;
        field.Submitted += text => submitted = text;
        Type("ignored");
        Tap(field);
        Assert.True(Input.IsTyping);
        Type("모카");
        Input.ReportComposition("ㄱ");
        RunFrames();
        Type("123456789");
        Input.ReportComposition("ㄴ"); // the line is full, so the field must stop the input method
        RunFrames();
        Assert.Equal("", Input.Composition);
        Assert.Equal(["모카", "모카ㄱ", "모카123456"], changes);
        Input.ReportKeyDown(Key.Enter);
        RunFrames();
        Assert.Equal(("모카123456", false), (submitted, Input.IsTyping));

        Tap(field);
        field.SelectAll();
        Type("Nabi");
        Tap(700, 100);
        Type("ignored");
        Assert.Equal(("Nabi", "Nabi", false), (field.Text, field.Object.GetInSelfOrChildren<Label>()!.Text, Input.IsTyping));

        void Type(string text)
        {
            Input.ReportText(text);
            RunFrames();
        }
    }

    [Fact]
    public void FieldStaysActiveAfterAClickWithinOneFrame()
    {
        var field = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 100, 500, 300, 60).WithChildren(
            Widgets.Text(24, Color.Black).FillParent(10)).AddComponent(new InputField()));
        Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton(field.Activate));
        Input.ReportPointer(0, PointerAction.Press, new Vector2(50));
        Input.ReportPointer(0, PointerAction.Release, new Vector2(50));
        RunFrames(2);
        Assert.True(field.IsActive);
        Tap(700, 100);
        Assert.False(field.IsActive);
    }

    [Fact]
    public void OnlyOneFieldGetsTheKeyboard()
    {
        var fields = new InputField[2];
        for (var i = 0; i < 2; i++)
            fields[i] = Show(ColorArea(Color.White).Pin(Align.LowerLeft, 100, 500 - 100 * i, 300, 60).WithChildren(
                Widgets.Text(24, Color.Black).FillParent(10)).AddComponent(new InputField()));
        Tap(fields[0]);
        Input.ReportComposition("고");
        RunFrames();
        Tap(fields[1]);
        Assert.Equal((false, true, true), (fields[0].IsActive, fields[1].IsActive, Input.IsTyping));
        Input.ReportText("양");
        RunFrames();
        Assert.Equal(("고", "양"), (fields[0].Text, fields[1].Text));

        Input.ReportKeyDown(Key.Left);
        Input.ReportKeyDown(Key.Space);
        Assert.Equal((0f, false), (Input.Horizontal, Input.IsPressed(Key.Space)));

        // Escape must not also close the screen behind the field, whichever of the two handles the key first.
        var escapes = 0;
        Show(Layer().AddComponent(new UpdateWatcher(() => escapes += Input.IsPressed(Key.Escape) ? 1 : 0)));
        Input.ReportKeyDown(Key.Escape);
        RunFrames();
        Assert.Equal((false, 0), (Input.IsTyping, escapes));
        Input.ReportKeyDown(Key.Escape);
        RunFrames();
        Assert.Equal(1, escapes);
    }

    [Fact]
    public void ClosedScreensAreFreedFromMemory()
    {
        var opened = new List<WeakReference>();
        for (var i = 0; i < 1000; i++) OpenAndCloseScreen(opened);
        RunFrames();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Empty(Canvas.Object.Children);
        Assert.Equal(0, opened.Count(o => o.IsAlive));
    }

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private void OpenAndCloseScreen(List<WeakReference> opened)
    {
        UiRect rows;
        var screen = Show(Layer("Screen").FillParent().WithChildren(
            ColorArea(Color.Black.Fade(0.5f)).FillParent().MakeButton(),
            ScrollArea(rows = Column(gap: 4)).Pin(Align.MiddleCentre, 0, 0, 500, 800)).AddComponent(new Canvas { HasOwnOrder = true, Order = 10 }));
        var field = ColorArea(Color.White).WithChildren(Widgets.Text(24, Color.Black).FillParent()).AddComponent(new InputField());
        for (var refresh = 0; refresh < 2; refresh++)
            rows.WithChildren(Row(gap: 4).WithChildren(Widgets.Text(24, Color.White, "row").Grow(), Widgets.Text(20, Color.White, "3")).MakeButton());
        rows.WithChildren(field.Height(50));
        RunFrames();
        field.Activate();
        Press(375, 1000);
        screen.Object.Destroy();
        Release(375, 1000);
        opened.Add(new WeakReference(screen));
        opened.Add(new WeakReference(rows));
    }

    private sealed class UpdateWatcher(Action look) : UiElement
    {
        protected override void OnUpdate() => look();
    }
}
