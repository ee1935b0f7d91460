using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>The fingers of a player: he sees thirty pictures a second, taps what he sees, and holds the stick.</summary>
internal sealed class Hands(HeadlessGame game, double played)
{
    private const float Step = 1f / 30;

    /// <summary>Looks at each picture; hears how long he has played.</summary>
    public Action<double>? Eyes { get; init; }

    /// <summary>Seconds of play.</summary>
    public double Played { get; private set; } = played;

    /// <param name="often">He looks twice as often as else: before a boss.</param>
    public void Frame(bool often = false)
    {
        var step = often ? Step / 2 : Step;
        game.RunFrames(1, step);
        Played += step;
        Eyes?.Invoke(Played);
    }

    public void Wait(float seconds)
    {
        Input.ReportStick(default);
        for (var left = seconds; left > 0; left -= Step) Frame();
    }

    /// <summary>Waits until something is so; false when it takes too long.</summary>
    public bool Until(Func<bool> isSo, float atMost = 8)
    {
        Input.ReportStick(default);
        for (var left = atMost; left > 0 && !isSo(); left -= Step) Frame();
        return isSo();
    }

    /// <summary>Taps the middle of something, and looks at what it did.</summary>
    /// <param name="at">What he taps.</param>
    /// <param name="window">The edge of this may cut it off.</param>
    public void Tap(UiRect at, UiRect? window = null)
    {
        const float Finger = 12;
        var middle = at.ToScreen(at.LocalRect.Center);
        if (window != null) middle = Vector2.Clamp(middle, window.ToScreen(window.LocalRect.Min) + new Vector2(Finger), window.ToScreen(window.LocalRect.Max) - new Vector2(Finger));
        // What lies outside a list's window comes into it first.
        if (at.Object.GetInSelfOrParents<ScrollView>() is { } list)
        {
            var shown = list.Area;
            for (var i = 0; i < 40 && !shown.ContainsScreenPoint(middle); i++)
            {
                Point(PointerAction.Move, shown.ToScreen(shown.LocalRect.Center));
                Input.ReportWheel(middle.Y < shown.ToScreen(shown.LocalRect.Center).Y ? -1 : 1);
                Frame();
                middle = at.ToScreen(at.LocalRect.Center);
            }
        }
        Point(PointerAction.Press, middle);
        Point(PointerAction.Release, middle);
        Wait(QuickClicks.SecondsToRead + 0.1f);
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        Point(PointerAction.Press, from);
        for (var i = 1; i <= 5; i++) Point(PointerAction.Move, Vector2.Lerp(from, to, i / 5f));
        Wait(0.2f);
        Point(PointerAction.Release, to);
        Wait(0.3f);
    }

    /// <summary>Closes whatever screen is open, by the key for going back.</summary>
    public void Back()
    {
        for (var i = 0; i < 10 && PopupManager.Instance.IsAnyOpen; i++)
        {
            Input.ReportKeyDown(Key.Escape);
            Frame();
            Input.ReportKeyUp(Key.Escape);
            // What came unasked waits for a pause.
            Wait(QuickClicks.SecondsToRead);
        }
    }

    private void Point(PointerAction action, Vector2 at)
    {
        Input.ReportPointer(0, action, at);
        Frame();
    }
}
