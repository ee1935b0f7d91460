using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The button of all screens. One call sets its text, action and state; screens repeat it on every refresh.</summary>
public sealed class FlatButton : TappableElement
{
    private static readonly Color DisabledGrey = new(0.5f, 0.5f, 0.5f);

    public Image? edge, glow, fill;
    public Label? label, sub;

    /// <summary>A painted background. It can replace the tinted images <see cref="edge"/>, <see cref="glow"/> and <see cref="fill"/>.</summary>
    public ButtonFace? face;
    public Color onEdge = Color.White, onLight = Color.White, onFill = Color.White, onText = Color.Black, onSub = Color.Black;
    public Color offEdge = DisabledGrey, offLight = DisabledGrey, offFill = DisabledGrey, offText = Color.White, offSub = Color.White;

    /// <summary>Sets text, action and state. Null keeps the present text.</summary>
    public void Set(string? text, Action? tap, bool isEnabled = true)
    {
        if (text != null) SetText(text);
        onTap = tap;
        SetEnabled(isEnabled);
    }

    public void SetText(string text)
    {
        if (label == null) return;
        LocText.Release(label);
        label.Text = text;
    }

    /// <summary>Sets the smaller text below the label. Null hides it.</summary>
    public void SetSub(string? text)
    {
        if (sub == null) return;
        LocText.Release(sub);
        sub.Object.IsActive = !string.IsNullOrEmpty(text);
        sub.Text = text ?? "";
    }

    public void SetEnabled(bool isEnabled)
    {
        Button.IsInteractable = isEnabled;
        // The colours of the enabled button begin with "on". "sub" is the smaller text below the label.
        face?.SetEnabled(isEnabled);
        Tint(edge, isEnabled ? onEdge : offEdge);
        Tint(glow, isEnabled ? onLight : offLight);
        Tint(fill, isEnabled ? onFill : offFill);
        Tint(label, isEnabled ? onText : offText);
        Tint(sub, isEnabled ? onSub : offSub);
    }

    private static void Tint(Graphic? part, Color color)
    {
        if (part != null) part.Color = color;
    }
}
