using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Short animations for popups, used in coroutines. They continue while the game is paused.</summary>
public static class UiTween
{
    /// <summary>Calls back in each frame with the progress of the animation: 0 in the first frame, 1 in the last.</summary>
    public static IEnumerator<Wait> Run(float seconds, Action<float> show)
    {
        show(0);
        for (var passed = 0f; ;)
        {
            yield return Wait.NextFrame;
            passed += Clock.UnscaledDelta;
            if (passed >= seconds) break;
            show(passed / seconds);
        }
        show(1);
    }

    /// <summary>Returns the eased progress of a movement that starts fast and ends slowly.</summary>
    public static float EaseOut(float u) => 1 - MathF.Pow(1 - u, 3);

    /// <summary>Returns a scale that grows to a peak and then returns to 1.</summary>
    /// <param name="u">Progress of the animation, 0 to 1.</param>
    /// <param name="from">Scale at the start.</param>
    /// <param name="peak">Largest scale.</param>
    /// <param name="at">Progress at which the peak is reached.</param>
    public static float GetPopScale(float u, float from, float peak, float at) =>
        u < at ? from + (peak - from) * EaseOut(u / at) : peak + (1 - peak) * (u - at) / (1 - at);
}
