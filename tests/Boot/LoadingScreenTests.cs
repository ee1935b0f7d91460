using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Boot;

public sealed class LoadingScreenTests : GameTest
{
    private readonly StartupScreen screen = new();
    private readonly List<string> calls = [];

    private float BarProgress => screen.barFill!.AnchorMax.X;

    [Fact]
    public void BarGrowsWhileTheFieldLoadsButNeverFills()
    {
        OpenScreen();
        Game.Seconds(2);
        Assert.Equal((0, 0, ""), (BarProgress, screen.gauge!.Alpha, screen.label!.Text));

        StartupScreen.BeginLoading();
        Frames(1, 0.5f);
        Assert.InRange(BarProgress, 0.02f, 0.03f);
        Frames(4, 0.05f);
        Assert.Equal(1, screen.gauge.Alpha);
        Game.Seconds(1.6f);
        Assert.InRange(BarProgress, 0.55f, 0.65f);
        Game.Seconds(60);
        Assert.InRange(BarProgress, 0.89f, 0.9f);
        Assert.True(StartupScreen.IsOpen);
    }

    [Fact]
    public void ScreenClosesAfterAFadeAndThenRunsItsActions()
    {
        OpenScreen();
        StartupScreen.AfterClose(() => calls.Add("first"));
        StartupScreen.AfterClose(null);
        StartupScreen.AfterClose(() => calls.Add("second"));
        StartupScreen.BeginLoading();
        Clock.TimeScale = 0;
        Game.Seconds(0.3f);
        StartupScreen.FieldReady();
        Game.Seconds(0.6f);
        Assert.True(BarProgress < 0.5f);
        Game.Seconds(0.4f);
        Assert.Equal(1, BarProgress);
        Assert.Empty(calls);
        Game.Seconds(0.4f);
        Assert.False(StartupScreen.IsOpen);
        StartupScreen.AfterClose(() => calls.Add("late"));
        Assert.Equal(["first", "second", "late"], calls);
    }

    [Fact]
    public void SecondLoadingScreenIsDestroyed()
    {
        OpenScreen();
        var other = CreateScreen(new StartupScreen());
        other.SetParent(SceneTree.Scene);
        Assert.Equal((true, false), (screen.Alive, other.Alive));
        Assert.True(StartupScreen.IsOpen);
    }

    [Fact]
    public void SecondFadeIsIgnoredAndAFailingActionDoesNotKeepTheScreenDark()
    {
        ExpectedProblems = 1;
        ScreenFade.Run(() => throw new InvalidOperationException("provoked"));
        ScreenFade.Run(() => calls.Add("never"));
        var canvas = SceneTree.Persistent.Find("ScreenFade")!.Require<Canvas>();
        var shade = canvas.Object.Find("Shade")!.Require<Image>();
        Game.Seconds(0.1f);
        // Real time passes while no frame is drawn, for example because the window is minimised. The fade must not skip ahead.
        Calendar.Pass(5);
        Game.Seconds(0.21f);
        Assert.Equal((true, 1f, true), (ScreenFade.Busy, shade.Color.A, canvas.Enabled));
        Game.Seconds(0.15f);
        Assert.False(ScreenFade.Busy);
        Assert.InRange(shade.Color.A, 0.4f, 0.7f);
        Game.Seconds(0.3f);
        Assert.False(canvas.Enabled);
        Assert.Empty(calls);
    }

    private void OpenScreen() => CreateScreen(screen).SetParent(SceneTree.Scene);

    private static SceneObject CreateScreen(StartupScreen s) => Widgets.Layer().Of(
        s.gauge = Widgets.Layer().Of(
            s.label = Widgets.Text(20, default, "authored"),
            s.barFill = Widgets.Plain(default).Fill()).As(new FadeGroup())).As(s).Object;
}
