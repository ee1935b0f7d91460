using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Short animations for popups, used in coroutines. They continue while the game is paused.</summary>
public static class UiTween
{
    /// <summary>Calls back in each frame with the progress of the animation: 0 in the first frame, 1 in the last.</summary>
    public static IEnumerator<Wait> Run(float seconds, Action<float> showProgress)
    {
        showProgress(0);
        var passedSeconds = 0f;
        while (true)
        {
            yield return Wait.NextFrame;
            passedSeconds += Clock.UnscaledDeltaSeconds;
            if (passedSeconds >= seconds) break;
            showProgress(passedSeconds / seconds);
        }
        showProgress(1);
    }

    /// <summary>Returns the eased progress of a movement that starts fast and ends slowly.</summary>
    public static float EaseOut(float progress) => 1 - MathF.Pow(1 - progress, 3);

    /// <summary>Returns a scale that grows to a peak and then returns to 1. Both kinds of progress are between 0 and 1.</summary>
    public static float GetPopScale(float progress, float from, float peak, float peakProgress) =>
        progress < peakProgress ? from + (peak - from) * EaseOut(progress / peakProgress)
            : peak + (1 - peak) * (progress - peakProgress) / (1 - peakProgress);
}
