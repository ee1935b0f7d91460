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
        var joystick = ShowJoystick();
        Input.ReportKeyDown(Key.Right);
        Input.ReportKeyDown(Key.W);
        Assert.Equal(Diagonal, FieldInput.Move);
        Input.ReleaseKeysAndPointers();
        // The gamepad's stick has a small dead zone. Outside of it, the direction always has the length 1.
        foreach (var (push, direction) in ((float, Vector2)[])[(0.05f, default), (0.1f, Diagonal), (1, Diagonal)])
        {
            Input.ReportStick(new Vector2(push));
            Assert.Equal(direction, FieldInput.Move);
        }

        // The gamepad's stick stays pushed. While a finger is on the joystick, only the joystick counts.
        Press(300, 400);
        Assert.True(joystick.IsActive);
        Assert.Equal(Vector2.Zero, FieldInput.Move);
        MoveFinger(350, 450);
        Assert.Equal(Diagonal, FieldInput.Move);
        Release(350, 450);
        Assert.Equal(Diagonal, FieldInput.Move);
        // This also releases the gamepad's stick.
        Input.ReleaseKeysAndPointers();
        Assert.Equal(Vector2.Zero, FieldInput.Move);
    }

    [Fact]
    public void JoystickMovesToTheFingerAndReturnsAfterwards()
    {
        var joystick = ShowJoystick();
        // Without a finger, the joystick is half transparent, 284 pixels above the screen's lower edge. Its position counts from the screen's middle.
        AssertAtRest();
        // This is the middle of the screen.
        Press(375, 667);
        Assert.Equal(Vector2.Zero, joystick.stickBase.Position);
        Assert.Equal(1, joystick.visualGroup!.Alpha);
        MoveFinger(400, 667);
        Release(400, 667);
        AssertAtRest();
        Assert.False(joystick.IsActive);

        void AssertAtRest()
        {
            Assert.Equal(new Vector2(0, 284 - 1334 / 2f), joystick.stickBase.Position);
            Assert.Equal(0.5f, joystick.visualGroup!.Alpha);
            Assert.Equal(Vector2.Zero, joystick.knob.Position);
        }
    }

    /// <summary>The knob moves by at most 95 pixels. It gives a direction as soon as it has moved by more than 12 % of that, 11.4 pixels.</summary>
    [Theory]
    [InlineData(200, 95, 1)]
    [InlineData(-11, -11, 0)]
    [InlineData(-12, -12, -1)]
    [InlineData(10, 10, 0)]
    public void TheKnobFollowsTheFingerAndGivesTheDirection(float fingerX, float knobX, float directionX)
    {
        var joystick = ShowJoystick();
        Press(375, 667);
        // A drag begins only when the finger has moved by more than 10 pixels. So begin with a larger movement.
        MoveFinger(375, 767);
        MoveFinger(375 + fingerX, 667);
        Assert.Equal(knobX, joystick.knob.Position.X);
        Assert.Equal(directionX, joystick.Direction.X);
    }

    [Fact]
    public void OnlyTheFirstFingerMovesTheJoystick()
    {
        var joystick = ShowJoystick();
        Press(375, 667);
        Press(100, 100, finger: 1);
        MoveFinger(400, 667);
        Release(100, 100, finger: 1);
        Assert.True(joystick.IsActive);
        Assert.Equal(1, joystick.Direction.X);
        UiPointers.ReleaseAll();
        Assert.False(joystick.IsActive);
    }

    [Fact]
    public void JoystickIsHiddenWhileKeysAreUsedUntilTheNextTouch()
    {
        var joystick = ShowJoystick();
        Input.ReportKeyDown(Key.W);
        RunFrames();
        Input.ReportKeyUp(Key.W);
        RunFrames();
        Assert.Equal(0, joystick.visualGroup!.Alpha);
        Press(375, 667);
        Assert.Equal(joystick.activeAlpha, joystick.visualGroup.Alpha);
        Release(375, 667);
        RunFrames();
        Assert.Equal(joystick.idleAlpha, joystick.visualGroup.Alpha);
    }

    [Fact]
    public void HoldingAButtonRaisesOneHeldEventAndNoClick()
    {
        var (held, tapped) = (0, 0);
        var button = Show(Widgets.ColorArea(default).Pin(Align.LowerLeft, 0, 0, 100, 100).MakeButton());
        var hold = button.Object.Add<HoldPress>();
        hold.Held += () => held++;
        // A tap counts only if the button wasn't held before.
        button.Clicked += () => tapped += hold.Consume() ? 0 : 1;

        Press(50, 50);
        Game.RunSeconds(0.4f);
        Assert.Equal(0, held);
        Game.RunSeconds(1);
        Release(50, 50);
        Assert.Equal((1, 0), (held, tapped));
        Tap(50, 50);
        Assert.Equal((1, 1), (held, tapped));

        // A finger that leaves the button doesn't hold it any more.
        Press(50, 50);
        MoveFinger(200, 200);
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
        var joystick = new FieldJoystick();
        return Show(Widgets.ColorArea(default).FillParent().WithChildren(
            joystick.stickBase = Widgets.Layer("Stick").Pin(Align.MiddleCentre, 0, 0, 190, 190).WithChildren(
                joystick.visualGroup = Widgets.Layer("Look").AddComponent(new FadeGroup()),
                joystick.knob = Widgets.Layer("Knob").Pin(Align.MiddleCentre, 0, 0, 80, 80))).AddComponent(joystick));
    }
}
