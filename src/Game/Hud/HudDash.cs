using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>The dash button. It fills while the dash recharges, and glows when the dash is ready.</summary>
public sealed class HudDash : UiElement, IPressTarget
{
    /// <summary>Height of the button's inner area, in design pixels. The filling has this height when the dash is ready.</summary>
    public const float Inner = 126;

    private const float PressedSec = 0.12f;
    private const float PressedScale = 0.94f;
    /// <summary>Number of steps in which the charge is shown, so that the button doesn't change in each frame.</summary>
    private const float ChargeDisplaySteps = 200;
    private const float GlowCycleSec = 1.4f;

    private static readonly Color IdleBorderColor = Color.White.WithAlpha(112 / 255f);
    private static readonly Color ReadyBorderColor = Color.White.WithAlpha(208 / 255f);

    /// <summary>The visible part of the button. Hidden while the hero can't dash at all.</summary>
    public UiRect? root;
    public UiRect? fill, press;
    public Image? border, glow;

    private float shownCharge = -1;
    private float pressedLookSecondsLeft;

    protected override void OnUpdate()
    {
        var dash = HeroDash.Instance is { Usable: true } usable ? usable : null;
        if (root != null) root.Object.IsActive = dash != null;
        if (dash == null) return;
        var charge = MathF.Round(dash.Charge * ChargeDisplaySteps) / ChargeDisplaySteps;
        var isReady = charge >= 1;
        if (charge != shownCharge)
        {
            shownCharge = charge;
            if (fill != null) fill.Height = charge * Inner;
            if (border != null) border.Color = isReady ? ReadyBorderColor : IdleBorderColor;
        }
        if (glow != null) AnimateGlow(isReady);
        // "press" is the part of the button that shrinks for a moment after a touch.
        pressedLookSecondsLeft = MathF.Max(pressedLookSecondsLeft - Clock.UnscaledDeltaSeconds, 0);
        if (press != null) press.Object.Scale = new(pressedLookSecondsLeft > 0 && isReady ? PressedScale : 1);
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        pressedLookSecondsLeft = PressedSec;
        if (HeroDash.Instance is { } dash && !PopupManager.Instance.IsAnyOpen) dash.Try(FieldInput.Move);
    }

    private void AnimateGlow(bool ready)
    {
        glow!.IsEnabled = ready;
        if (!ready) return;
        var strength = 0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.GetAngle(Math.Tau / GlowCycleSec));
        glow.Color = glow.Color.WithAlpha(0.33f + 0.47f * strength);
        glow.Object.Scale = new(0.86f + 0.14f * strength);
    }
}
