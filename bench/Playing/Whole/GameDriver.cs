using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Runs the frames of the game, thirty a second, and taps and drags for the simulated player.</summary>
internal sealed class GameDriver(HeadlessGame game, double secondsPlayed)
{
    private const float FrameSeconds = 1f / 30;

    /// <summary>Called after each frame with the seconds of play.</summary>
    public Action<double>? OnFramePlayed { get; init; }

    /// <summary>Seconds of play since the beginning of the first session.</summary>
    public double SecondsPlayed { get; private set; } = secondsPlayed;

    /// <param name="isAtDoubleRate">With frames of half the length, the player reacts more often in fights.</param>
    public void PlayFrame(bool isAtDoubleRate = false)
    {
        var seconds = isAtDoubleRate ? FrameSeconds / 2 : FrameSeconds;
        game.RunFrames(1, seconds);
        SecondsPlayed += seconds;
        OnFramePlayed?.Invoke(SecondsPlayed);
    }

    public void Wait(float seconds)
    {
        Input.ReportStick(default);
        for (var left = seconds; left > 0; left -= FrameSeconds) PlayFrame();
    }

    /// <summary>Waits until a condition is true. Returns false if that takes too long.</summary>
    public bool WaitUntil(Func<bool> condition, float maxSeconds = 8)
    {
        Input.ReportStick(default);
        for (var left = maxSeconds; left > 0 && !condition(); left -= FrameSeconds) PlayFrame();
        return condition();
    }

    /// <summary>Taps the middle of a control and waits for the result.</summary>
    /// <param name="visiblePart">For a control that may be cut off, such as a pin at the edge of the map: the area in which it is visible.</param>
    public void Tap(UiRect control, UiRect? visiblePart = null)
    {
        // A finger covers this many pixels to each side.
        const float Finger = 12;
        var point = control.ToScreen(control.LocalRect.Center);
        if (visiblePart != null)
        {
            var (lowerLeft, upperRight) = (visiblePart.ToScreen(visiblePart.LocalRect.Min), visiblePart.ToScreen(visiblePart.LocalRect.Max));
            point = Vector2.Clamp(point, lowerLeft + new Vector2(Finger), upperRight - new Vector2(Finger));
        }
        // If the control is in a list, scroll until it is visible.
        if (control.Object.GetInSelfOrParents<ScrollView>() is { } list)
        {
            var shown = list.Area;
            for (var i = 0; i < 40 && !shown.ContainsScreenPoint(point); i++)
            {
                SendPointer(PointerAction.Move, shown.ToScreen(shown.LocalRect.Center));
                Input.ReportWheel(point.Y < shown.ToScreen(shown.LocalRect.Center).Y ? -1 : 1);
                PlayFrame();
                point = control.ToScreen(control.LocalRect.Center);
            }
        }
        SendPointer(PointerAction.Press, point);
        SendPointer(PointerAction.Release, point);
        Wait(QuickClicks.SecondsToReadScreenChange + 0.1f);
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        SendPointer(PointerAction.Press, from);
        for (var i = 1; i <= 5; i++) SendPointer(PointerAction.Move, Vector2.Lerp(from, to, i / 5f));
        Wait(0.2f);
        SendPointer(PointerAction.Release, to);
        Wait(0.3f);
    }

    public void CloseScreens()
    {
        for (var i = 0; i < 10 && PopupManager.Instance.IsAnyOpen; i++)
        {
            Input.ReportKeyDown(Key.Escape);
            PlayFrame();
            Input.ReportKeyUp(Key.Escape);
            // A screen that opened by itself ignores keys until the player has pressed nothing for this long.
            Wait(QuickClicks.SecondsToReadScreenChange);
        }
    }

    private void SendPointer(PointerAction action, Vector2 at)
    {
        Input.ReportPointer(0, action, at);
        PlayFrame();
    }
}
