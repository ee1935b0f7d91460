using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>The fingers of the simulated player. They play the frames, thirty a second, tap controls, and hold the stick.</summary>
internal sealed class Hands(HeadlessGame game, double played)
{
    private const float Step = 1f / 30;

    /// <summary>Called after each frame with the seconds of play.</summary>
    public Action<double>? FrameSeen { get; init; }

    /// <summary>Seconds of play since the beginning of the first session.</summary>
    public double Played { get; private set; } = played;

    /// <summary>Plays one frame.</summary>
    /// <param name="often">True plays a frame of half the length, for fights.</param>
    public void PlayFrame(bool often = false)
    {
        var step = often ? Step / 2 : Step;
        game.RunFrames(1, step);
        Played += step;
        FrameSeen?.Invoke(Played);
    }

    public void Wait(float seconds)
    {
        Input.ReportStick(default);
        for (var left = seconds; left > 0; left -= Step) PlayFrame();
    }

    /// <summary>Waits until a condition is true. Returns false if that takes too long.</summary>
    public bool Until(Func<bool> isSo, float atMost = 8)
    {
        Input.ReportStick(default);
        for (var left = atMost; left > 0 && !isSo(); left -= Step) PlayFrame();
        return isSo();
    }

    /// <summary>Taps the middle of a control and waits for the result.</summary>
    /// <param name="at">The control.</param>
    /// <param name="window">A visible area that may cut the control off. The tap stays inside of it.</param>
    public void Tap(UiRect at, UiRect? window = null)
    {
        const float Finger = 12;
        var middle = at.ToScreen(at.LocalRect.Center);
        if (window != null) middle = Vector2.Clamp(middle, window.ToScreen(window.LocalRect.Min) + new Vector2(Finger), window.ToScreen(window.LocalRect.Max) - new Vector2(Finger));
        // Scroll the list until the control is visible.
        if (at.Object.GetInSelfOrParents<ScrollView>() is { } list)
        {
            var shown = list.Area;
            for (var i = 0; i < 40 && !shown.ContainsScreenPoint(middle); i++)
            {
                SendPointer(PointerAction.Move, shown.ToScreen(shown.LocalRect.Center));
                Input.ReportWheel(middle.Y < shown.ToScreen(shown.LocalRect.Center).Y ? -1 : 1);
                PlayFrame();
                middle = at.ToScreen(at.LocalRect.Center);
            }
        }
        SendPointer(PointerAction.Press, middle);
        SendPointer(PointerAction.Release, middle);
        Wait(QuickClicks.SecondsToReadChange + 0.1f);
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        SendPointer(PointerAction.Press, from);
        for (var i = 1; i <= 5; i++) SendPointer(PointerAction.Move, Vector2.Lerp(from, to, i / 5f));
        Wait(0.2f);
        SendPointer(PointerAction.Release, to);
        Wait(0.3f);
    }

    /// <summary>Closes all screens with the back key.</summary>
    public void CloseScreens()
    {
        for (var i = 0; i < 10 && PopupManager.Instance.IsAnyOpen; i++)
        {
            Input.ReportKeyDown(Key.Escape);
            PlayFrame();
            Input.ReportKeyUp(Key.Escape);
            // Screens that open by themselves ignore keys until there was a pause.
            Wait(QuickClicks.SecondsToReadChange);
        }
    }

    private void SendPointer(PointerAction action, Vector2 at)
    {
        Input.ReportPointer(0, action, at);
        PlayFrame();
    }
}
