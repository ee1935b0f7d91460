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
        // The list unfolds below the dropdown, from y = 500 down to 320. This button is behind it and covers everything below y = 400.
        var clicksBehind = 0;
        Show(ColorArea(Color.White).Pin(Align.LowerLeft, 0, 0, 750, 400).MakeButton(() => clicksBehind++));
        dropdown.Caption = Show(Widgets.Text(24, Color.White));
        dropdown.CreateEntry = (text, _) => Widgets.Text(24, Color.White, text).Height(60);
        dropdown.Options = ["한국어", "English", "日本語"];
        dropdown.Changed += picked.Add;
        dropdown.Select(1);
        Assert.Equal("English", dropdown.Caption.Text);

        Tap(dropdown);
        Assert.True(dropdown.IsOpen);
        // This tap on the button behind the dropdown only closes the list.
        Tap(700, 100);
        Assert.False(dropdown.IsOpen);
        Assert.Empty(picked);

        // The third entry is in front of the button and outside of the dropdown's clip area.
        Tap(dropdown);
        Tap(200, 350);
        Assert.Equal([2], picked);
        Assert.Equal("日本語", dropdown.Caption.Text);
        Assert.False(dropdown.IsOpen);
        Assert.Equal(0, clicksBehind);
        // When the list is gone, the same point belongs to the button.
        WaitWhilePlayerReadsScreen();
        Tap(200, 350);
        Assert.Equal(1, clicksBehind);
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
        Input.ReportUnfinishedWord("ㄱ");
        RunFrames();
        Type("123456789");
        // The line is full, so the field must stop the input method.
        Input.ReportUnfinishedWord("ㄴ");
        RunFrames();
        Assert.Equal("", Input.UnfinishedWord);
        Assert.Equal(["모카", "모카ㄱ", "모카123456"], changes);
        Input.ReportKeyDown(Key.Enter);
        RunFrames();
        Assert.Equal("모카123456", submitted);
        Assert.False(Input.IsTyping);

        // A tap outside ends typing, too.
        Tap(field);
        field.SelectAll();
        Type("Nabi");
        Tap(700, 100);
        Type("ignored");
        Assert.Equal("Nabi", field.Text);
        Assert.Equal("Nabi", field.Object.GetInSelfOrChildren<Label>()!.Text);
        Assert.False(Input.IsTyping);

        void Type(string text)
        {
            Input.ReportText(text);
            RunFrames();
        }
    }

    [Fact]
    public void AButtonCanActivateAnInputFieldWithinOneFrame()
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
        Input.ReportUnfinishedWord("고");
        RunFrames();
        Tap(fields[1]);
        Assert.False(fields[0].IsActive);
        Assert.True(fields[1].IsActive);
        Assert.True(Input.IsTyping);
        Input.ReportText("양");
        RunFrames();
        // The first field keeps its unfinished syllable.
        Assert.Equal("고", fields[0].Text);
        Assert.Equal("양", fields[1].Text);

        // While the player types, keys don't control the game.
        Input.ReportKeyDown(Key.Left);
        Input.ReportKeyDown(Key.Space);
        Assert.Equal(0, Input.HorizontalAxis);
        Assert.False(Input.IsPressedThisFrame(Key.Space));

        // Escape leaves the text field. The same key press must not also close the screen, even if the screen checks the key after the field.
        var escapes = 0;
        Show(Layer().AddComponent(new UpdateWatcher(() => escapes += Input.IsPressedThisFrame(Key.Escape) ? 1 : 0)));
        Input.ReportKeyDown(Key.Escape);
        RunFrames();
        Assert.False(Input.IsTyping);
        Assert.Equal(0, escapes);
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

    // This method isn't inlined, because its variables would then keep the screen alive in the caller.
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private void OpenAndCloseScreen(List<WeakReference> opened)
    {
        UiRect rows;
        var screen = Show(Layer("Screen").FillParent().WithChildren(
            ColorArea(Color.Black.Fade(0.5f)).FillParent().MakeButton(),
            ScrollArea(rows = Column(gap: 4)).Pin(Align.MiddleCentre, 0, 0, 500, 800)).AddComponent(new Canvas { HasOwnDrawingOrder = true, DrawOrder = 10 }));
        var field = ColorArea(Color.White).WithChildren(Widgets.Text(24, Color.Black).FillParent()).AddComponent(new InputField());
        for (var row = 0; row < 2; row++)
            rows.WithChildren(Row(gap: 4).WithChildren(Widgets.Text(24, Color.White, "row").Grow(), Widgets.Text(20, Color.White, "3")).MakeButton());
        rows.WithChildren(field.Height(50));
        RunFrames();
        // Close the screen while its text field has the keyboard and a finger is on the field. Neither may keep the screen in memory.
        field.Activate();
        Press(375, 1000);
        screen.Object.Destroy();
        Release(375, 1000);
        opened.Add(new WeakReference(screen));
        opened.Add(new WeakReference(rows));
    }

    private sealed class UpdateWatcher(Action onUpdate) : UiElement
    {
        protected override void OnUpdate() => onUpdate();
    }
}
