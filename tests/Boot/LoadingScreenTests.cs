using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Boot;

public sealed class LoadingScreenTests : GameTest
{
    private readonly StartupScreen screen = new();
    private readonly List<string> executedActions = [];

    private float BarProgress => screen.barFill!.AnchorMax.X;

    [Fact]
    public void BarGrowsWhileTheFieldLoadsButNeverFills()
    {
        OpenScreen();
        Game.RunSeconds(2);
        Assert.Equal(0, BarProgress);
        Assert.Equal(0, screen.gauge!.Alpha);
        Assert.Equal("", screen.label!.Text);

        StartupScreen.BeginLoading();
        // A frame that takes half a second moves the bar only as far as a short one, so that it doesn't jump.
        RunFrames(1, step: 0.5f);
        Assert.InRange(BarProgress, 0.02f, 0.03f);
        RunFrames(4, step: 0.05f);
        Assert.Equal(1, screen.gauge.Alpha);
        Game.RunSeconds(1.6f);
        Assert.InRange(BarProgress, 0.55f, 0.65f);
        // However long it takes, the bar stays below 90 %.
        Game.RunSeconds(60);
        Assert.InRange(BarProgress, 0.89f, 0.9f);
        Assert.True(StartupScreen.IsOpen);
    }

    [Fact]
    public void ScreenClosesAfterAFadeAndThenRunsItsActions()
    {
        OpenScreen();
        StartupScreen.AfterClose(() => executedActions.Add("first"));
        StartupScreen.AfterClose(null);
        StartupScreen.AfterClose(() => executedActions.Add("second"));
        StartupScreen.BeginLoading();
        // The game's time stands still while the field is prepared, but the loading bar must still move.
        Clock.TimeScale = 0;
        Game.RunSeconds(0.3f);
        StartupScreen.FieldReady();
        // The bar is shown for at least a second, even if the field is ready earlier.
        Game.RunSeconds(0.6f);
        Assert.True(BarProgress < 0.5f);
        Game.RunSeconds(0.4f);
        Assert.Equal(1, BarProgress);
        Assert.Empty(executedActions);
        // When the bar is full, the screen becomes dark and closes.
        Game.RunSeconds(0.4f);
        Assert.False(StartupScreen.IsOpen);
        // Now actions run at once.
        StartupScreen.AfterClose(() => executedActions.Add("late"));
        Assert.Equal(["first", "second", "late"], executedActions);
    }

    [Fact]
    public void SecondLoadingScreenIsDestroyed()
    {
        OpenScreen();
        var other = CreateScreen(new StartupScreen());
        other.SetParent(SceneTree.SceneRoot);
        Assert.True(screen.IsAlive);
        Assert.False(other.IsAlive);
        Assert.True(StartupScreen.IsOpen);
    }

    [Fact]
    public void AFadeEndsEvenIfItsActionFails()
    {
        ExpectedLoggedErrorCount = 1;
        // The action of the first fade runs when the screen is dark, and fails. The second fade is ignored, because the first one isn't over.
        ScreenFade.Run(() => throw new InvalidOperationException("provoked"));
        ScreenFade.Run(() => executedActions.Add("never"));
        var canvas = SceneTree.PersistentRoot.Find("ScreenFade")!.Require<Canvas>();
        var shade = canvas.Object.Find("Shade")!.Require<Image>();
        Game.RunSeconds(0.1f);
        // Real time passes while no frame is drawn, for example because the window is minimised. The fade must not skip ahead.
        ClockSource.Advance(5);
        // The screen becomes dark in 0.3 seconds, of which 0.1 have passed before.
        Game.RunSeconds(0.21f);
        Assert.True(ScreenFade.Busy);
        Assert.Equal(1, shade.Color.A);
        Assert.True(canvas.IsEnabled);
        // The action has failed, and the screen is half bright again. Another fade could begin now, so the first one no longer counts as busy.
        Game.RunSeconds(0.15f);
        Assert.False(ScreenFade.Busy);
        Assert.InRange(shade.Color.A, 0.4f, 0.7f);
        Game.RunSeconds(0.3f);
        Assert.False(canvas.IsEnabled);
        Assert.Empty(executedActions);
    }

    private void OpenScreen() => CreateScreen(screen).SetParent(SceneTree.SceneRoot);

    private static SceneObject CreateScreen(StartupScreen s) => Widgets.Layer().WithChildren(
        s.gauge = Widgets.Layer().WithChildren(
            s.label = Widgets.Text(20, default, "authored"),
            s.barFill = Widgets.ColorArea(default).FillParent()).AddComponent(new FadeGroup())).AddComponent(s).Object;
}
