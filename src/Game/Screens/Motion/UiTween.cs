using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Short motions of screens, for routines; they go on while the game is paused.</summary>
public static class UiTween
{
    /// <summary>Shows every share of the way: 0 at once, 1 once at its end.</summary>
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

    /// <summary>Fast at first.</summary>
    public static float Out(float u) => 1 - MathF.Pow(1 - u, 3);

    /// <summary>Up to a peak at a share of the way, then back to 1.</summary>
    public static float Pop(float u, float from, float peak, float at) =>
        u < at ? from + (peak - from) * Out(u / at) : peak + (1 - peak) * (u - at) / (1 - at);
}
