using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>
/// Covers what comes unasked: what the player taps in its first moment was meant for what stood there before. The moment of what
/// he should read doesn't end before he pauses; where a tap only reads on, it ends by itself. The back key doesn't close a covered
/// popup; who listens to other keys waits until the moment has <see cref="Passed"/>. Switched on again, it begins anew.
/// </summary>
public sealed class FirstMoment : UiElement, IPressTarget
{
    private const float Seconds = 0.6f;

    private float left;
    private PopupBase? held;
    private bool readsOn;

    public bool Passed => left <= 0;

    /// <summary>Put it above everything else that answers.</summary>
    /// <param name="readsOn">A tap on what is covered only reads on.</param>
    public static FirstMoment Cover(bool readsOn = false) => ColorArea(Color.Clear).FillParent().WithName("FirstMoment").AddComponent(new FirstMoment { readsOn = readsOn });

    protected override void OnEnabled()
    {
        left = readsOn ? Seconds : QuickClicks.SecondsToRead;
        held = Object.GetInSelfOrParents<PopupBase>() is { BlockBackKey: false } popup ? popup : null;
        if (held != null) held.BlockBackKey = true;
    }

    protected override void OnUpdate()
    {
        left -= Clock.PerceivedDelta;
        if (!readsOn && Input.IsAnyPressed()) left = MathF.Max(left, QuickClicks.SecondsToSee);
        if (Passed) Object.IsActive = false;
    }

    protected override void OnDisabled()
    {
        if (held != null) held.BlockBackKey = false;
    }
}
