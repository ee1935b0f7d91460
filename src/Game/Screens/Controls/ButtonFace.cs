using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The painted face of a button: raised, pressed or dead. What stands on it sinks with it.</summary>
public sealed class ButtonFace : UiElement, IPressTarget
{
    /// <summary>How far the pressed face lies below the raised one.</summary>
    private const float Depth = 4;

    public Image image = null!;
    public LinearLayout content = null!;
    public Sprite? raised, pressed, dead;

    private bool enabled = true, held;

    public void Show(bool alive)
    {
        enabled = alive;
        Sink(held && alive);
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        if (enabled) Sink(true);
    }

    void IPressTarget.OnPointerUp(UiPointer pointer) => Sink(false);

    void IPressTarget.OnPointerExit(UiPointer pointer) => Sink(false);

    protected override void OnDisabled() => Sink(false);

    private void Sink(bool down)
    {
        image.Sprite = down ? pressed : enabled ? raised : dead;
        if (held == down) return;
        held = down;
        var pad = content.Padding;
        var by = down ? Depth : -Depth;
        content.Padding = pad with { Top = pad.Top + by, Bottom = pad.Bottom - by };
    }
}
