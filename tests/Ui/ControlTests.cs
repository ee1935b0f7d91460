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
        var dropdown = Show(Plain(Color.White).Pin(Align.LowerLeft, 100, 500, 200, 60).And(new ClipArea()).Of(
            list = Column().Pin(Align.UpperLeft, 0, 60, 200, 180).Hidden()).As(new Dropdown { List = list }));
        var behind = 0;
        Show(Plain(Color.White).Pin(Align.LowerLeft, 0, 0, 750, 400).Button(() => behind++));
        dropdown.Caption = Show(Widgets.Text(24, Color.White));
        dropdown.Entry = (text, _) => Widgets.Text(24, Color.White, text).Height(60);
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
        Look();
        Tap(200, 350);
        Assert.Equal(1, behind);
    }

    [Fact]
    public void InputFieldGetsTextUntilItLosesTheKeyboard()
    {
        var changes = new List<string>();
        var submitted = "";
        var field = Show(Plain(Color.White).Pin(Align.LowerLeft, 100, 500, 300, 60).Of(
            Widgets.Text(24, Color.Black).Fill(10)).As(new InputField { CharacterLimit = 8 }));
        field.Changed += changes.Add;
        field.Submitted += text => submitted = text;
        Type("ignored");
        Tap(field);
        Assert.True(Input.TextActive);
        Type("모카");
        Input.Compose("ㄱ");
        Frames();
        Type("123456789");
        Input.Compose("ㄴ"); // the line is full, so the field must stop the input method
        Frames();
        Assert.Equal("", Input.Composition);
        Assert.Equal(["모카", "모카ㄱ", "모카123456"], changes);
        Input.KeyDown(Key.Enter);
        Frames();
        Assert.Equal(("모카123456", false), (submitted, Input.TextActive));

        Tap(field);
        field.SelectAll();
        Type("Nabi");
        Tap(700, 100);
        Type("ignored");
        Assert.Equal(("Nabi", "Nabi", false), (field.Text, field.Object.GetBelow<Label>()!.Text, Input.TextActive));

        void Type(string text)
        {
            Input.Type(text);
            Frames();
        }
    }

    [Fact]
    public void FieldStaysActiveAfterAClickWithinOneFrame()
    {
        var field = Show(Plain(Color.White).Pin(Align.LowerLeft, 100, 500, 300, 60).Of(
            Widgets.Text(24, Color.Black).Fill(10)).As(new InputField()));
        Show(Plain(Color.White).Pin(Align.LowerLeft, 0, 0, 100, 100).Button(field.Activate));
        Input.Pointer(0, PointerAction.Press, new Vector2(50));
        Input.Pointer(0, PointerAction.Release, new Vector2(50));
        Frames(2);
        Assert.True(field.IsActive);
        Tap(700, 100);
        Assert.False(field.IsActive);
    }

    [Fact]
    public void OnlyOneFieldGetsTheKeyboard()
    {
        var fields = new InputField[2];
        for (var i = 0; i < 2; i++)
            fields[i] = Show(Plain(Color.White).Pin(Align.LowerLeft, 100, 500 - 100 * i, 300, 60).Of(
                Widgets.Text(24, Color.Black).Fill(10)).As(new InputField()));
        Tap(fields[0]);
        Input.Compose("고");
        Frames();
        Tap(fields[1]);
        Assert.Equal((false, true, true), (fields[0].IsActive, fields[1].IsActive, Input.TextActive));
        Input.Type("양");
        Frames();
        Assert.Equal(("고", "양"), (fields[0].Text, fields[1].Text));

        Input.KeyDown(Key.Left);
        Input.KeyDown(Key.Space);
        Assert.Equal((0f, false), (Input.Horizontal, Input.IsPressed(Key.Space)));

        // Escape must not also close the screen behind the field, whichever of the two handles the key first.
        var escapes = 0;
        Show(Layer().As(new UpdateWatcher(() => escapes += Input.IsPressed(Key.Escape) ? 1 : 0)));
        Input.KeyDown(Key.Escape);
        Frames();
        Assert.Equal((false, 0), (Input.TextActive, escapes));
        Input.KeyDown(Key.Escape);
        Frames();
        Assert.Equal(1, escapes);
    }

    [Fact]
    public void ClosedScreensAreFreedFromMemory()
    {
        var opened = new List<WeakReference>();
        for (var i = 0; i < 1000; i++) OpenAndCloseScreen(opened);
        Frames();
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
        var screen = Show(Layer("Screen").Fill().Of(
            Plain(Color.Black.Fade(0.5f)).Fill().Button(),
            Scroll(rows = Column(gap: 4)).Pin(Align.MiddleCentre, 0, 0, 500, 800)).As(new Canvas { OverridesOrder = true, Order = 10 }));
        var field = Plain(Color.White).Of(Widgets.Text(24, Color.Black).Fill()).As(new InputField());
        for (var refresh = 0; refresh < 2; refresh++)
            rows.Of(Row(gap: 4).Of(Widgets.Text(24, Color.White, "row").Grow(), Widgets.Text(20, Color.White, "3")).Button());
        rows.Of(field.Height(50));
        Frames();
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
