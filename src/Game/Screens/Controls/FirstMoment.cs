using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>
/// Covers a screen that comes unasked: what the player taps in its first moment was meant for what stood there before. A
/// screen that listens to keys waits until it has <see cref="Passed"/>.
/// </summary>
public sealed class FirstMoment : UiElement, IPressTarget
{
    private const float Seconds = 0.6f;

    /// <summary>A long frame, as when a screen is loaded, shows nobody anything.</summary>
    private const float LongestStep = 0.05f;

    private float left = Seconds;

    public bool Passed => left <= 0;

    /// <summary>Put it above everything else of the screen.</summary>
    public static FirstMoment Cover() => Plain(Color.Clear).Fill().Named("FirstMoment").As(new FirstMoment());

    protected override void OnUpdate()
    {
        left -= MathF.Min(Clock.UnscaledDelta, LongestStep);
        if (Passed) Object.Active = false;
    }
}
