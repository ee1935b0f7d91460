using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Tests.Ui;

namespace Lampwarren.Tests.Inputs;

public sealed class FieldInputTests : UiTest
{
    private static readonly Vector2 Diagonal = Vector2.Normalize(Vector2.One);

    [Fact]
    public void KeysGamepadAndJoystickGiveTheSameDirection()
    {
        var stick = ShowJoystick();
        Input.ReportKeyDown(Key.Right);
        Input.ReportKeyDown(Key.W);
        Assert.Equal(Diagonal, FieldInput.Move);
        Input.ReleaseAll();
        foreach (var (push, way) in ((float, Vector2)[])[(0.05f, default), (0.1f, Diagonal), (1, Diagonal)])
        {
            Input.ReportStick(new Vector2(push));
            Assert.Equal(way, FieldInput.Move);
        }

        Press(300, 400);
        Assert.Equal((true, Vector2.Zero), (stick.IsActive, FieldInput.Move));
        Move(350, 450);
        Assert.Equal(Diagonal, FieldInput.Move);
        Release(350, 450);
        Assert.Equal(Diagonal, FieldInput.Move);
        Input.ReleaseAll();
        Assert.Equal(Vector2.Zero, FieldInput.Move);
    }

    [Fact]
    public void JoystickMovesToTheFingerAndReturnsAfterwards()
    {
        var stick = ShowJoystick();
        var (rest, idle) = (new Vector2(0, 284 - 1334 / 2f), (0.5f, Vector2.Zero));
        Assert.Equal((rest, idle), (stick.stickBase.Position, (stick.visualGroup!.Alpha, stick.knob.Position)));

        Press(375, 667);
        Assert.Equal((Vector2.Zero, 1f), (stick.stickBase.Position, stick.visualGroup.Alpha));
        foreach (var (x, knob, way) in ((float, float, float)[])[(200, 95, 1), (-11, -11, 0), (-12, -12, -1), (10, 10, 0)])
        {
            Move(375 + x, 667);
            Assert.Equal((knob, way), (stick.knob.Position.X, stick.Direction.X));
        }

        Press(100, 100, finger: 1);
        Move(400, 667);
        Release(100, 100, finger: 1);
        Assert.Equal((true, 1f), (stick.IsActive, stick.Direction.X));
        Release(400, 667);
        Assert.Equal((rest, idle), (stick.stickBase.Position, (stick.visualGroup.Alpha, stick.knob.Position)));
        Assert.False(stick.IsActive);

        Press(375, 667);
        UiPointers.ReleaseAll();
        Assert.False(stick.IsActive);
    }

    [Fact]
    public void JoystickIsHiddenWhileKeysAreUsedUntilTheNextTouch()
    {
        var stick = ShowJoystick();
        Input.ReportKeyDown(Key.W);
        RunFrames();
        Input.ReportKeyUp(Key.W);
        RunFrames();
        Assert.Equal(0, stick.visualGroup!.Alpha);
        Press(375, 667);
        Assert.Equal(stick.activeAlpha, stick.visualGroup.Alpha);
        Release(375, 667);
        RunFrames();
        Assert.Equal(stick.idleAlpha, stick.visualGroup.Alpha);
    }

    [Fact]
    public void HoldingAButtonRaisesHeldOnceAndDoesNotClick()
    {
        var (held, tapped) = (0, 0);
        var button = Show(Widgets.ColorArea(default).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton());
        var hold = button.Object.Add<HoldPress>();
        hold.Held += () => held++;
        button.Clicked += () => tapped += hold.Consume() ? 0 : 1;

        Press(50, 50);
        Game.RunSeconds(0.4f);
        Assert.Equal(0, held);
        Game.RunSeconds(1);
        Release(50, 50);
        Assert.Equal((1, 0), (held, tapped));
        Tap(50, 50);
        Assert.Equal((1, 1), (held, tapped));

        Press(50, 50);
        Move(200, 200);
        Game.RunSeconds(1);
        Assert.Equal(1, held);

        // The button is switched off while it is held. When it is back, no finger holds it any more.
        Release(200, 200);
        Press(50, 50);
        button.Object.IsActive = false;
        Release(50, 50);
        button.Object.IsActive = true;
        Game.RunSeconds(1);
        Assert.Equal(1, held);
    }

    private FieldJoystick ShowJoystick()
    {
        var s = new FieldJoystick();
        return Show(Widgets.ColorArea(default).FillParent().WithChildren(
            s.stickBase = Widgets.Layer("Stick").Pin(Align.MiddleCentre, 0, 0, 190, 190).WithChildren(
                s.visualGroup = Widgets.Layer("Look").AddComponent(new FadeGroup()),
                s.knob = Widgets.Layer("Knob").Pin(Align.MiddleCentre, 0, 0, 80, 80))).AddComponent(s));
    }
}
