using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The background of a button, with a sprite for each state. The content of the button moves down while it is pressed.</summary>
public sealed class ButtonFace : UiElement, IPressTarget
{
    private const float PressDepthPx = 4;

    public Image image = null!;
    public LinearLayout content = null!;
    public Sprite? raised, pressed, disabled;

    private bool isEnabled = true, isPressed;

    public void SetEnabled(bool canPress)
    {
        isEnabled = canPress;
        SetPressed(isPressed && canPress);
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        if (isEnabled) SetPressed(true);
    }

    void IPressTarget.OnPointerUp(UiPointer pointer) => SetPressed(false);

    void IPressTarget.OnPointerExit(UiPointer pointer) => SetPressed(false);

    protected override void OnDisabled() => SetPressed(false);

    private void SetPressed(bool isDown)
    {
        // Always set the sprite, because the button may have been enabled or disabled. The content moves only if the button was pressed or released.
        if (isDown) image.Sprite = pressed;
        else image.Sprite = isEnabled ? raised : disabled;
        if (isPressed == isDown) return;
        isPressed = isDown;
        // Move the content down or up by changing its padding.
        var pad = content.Padding;
        var offset = isDown ? PressDepthPx : -PressDepthPx;
        content.Padding = pad with { Top = pad.Top + offset, Bottom = pad.Bottom - offset };
    }
}
