using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>
/// An invisible cover that catches taps for a moment when something appears unexpectedly, because the player's first taps were meant
/// for what was there before. The cover stays while the player keeps tapping. It is back whenever its object is activated again.
/// Until the cover disappears, the back key doesn't close the popup under it. Components that react to other keys have to check
/// <see cref="HasStoppedBlocking"/>.
/// </summary>
public sealed class EarlyTapBlocker(bool shouldBlockBriefly) : UiElement, IPressTarget
{
    private const float ShortBlockSec = 0.6f;

    private float remainingSec;
    private PopupBase? coveredPopup;

    public bool HasStoppedBlocking => remainingSec <= 0;

    /// <summary>Put the cover above everything that reacts to taps.</summary>
    /// <param name="tapOnlyContinuesText">True if a wrong tap does no harm. The cover then disappears sooner, even if taps continue.</param>
    public static EarlyTapBlocker Create(bool tapOnlyContinuesText = false) =>
        ColorArea(Color.Clear).FillParent().WithName("FirstMoment").AddComponent(new EarlyTapBlocker(shouldBlockBriefly: tapOnlyContinuesText));

    protected override void OnEnabled()
    {
        remainingSec = shouldBlockBriefly ? ShortBlockSec : QuickClicks.SecondsToReadScreenChange;
        coveredPopup = Object.GetInSelfOrParents<PopupBase>() is { BlockBackKey: false } popup ? popup : null;
        if (coveredPopup != null) coveredPopup.BlockBackKey = true;
    }

    protected override void OnUpdate()
    {
        remainingSec -= Clock.DeltaSecondsWithoutHitches;
        if (!shouldBlockBriefly && Input.HasPressThisFrame()) remainingSec = MathF.Max(remainingSec, QuickClicks.SecondsToNoticeScreenChange);
        if (HasStoppedBlocking) Object.IsActive = false;
    }

    protected override void OnDisabled()
    {
        if (coveredPopup != null) coveredPopup.BlockBackKey = false;
    }
}
