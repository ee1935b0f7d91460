using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The button of all screens: text, action and state are set in one call, on every refresh.</summary>
public sealed class FlatButton : TapPiece
{
    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    public Image? edge, glow, fill;
    public Label? label, sub;

    /// <summary>A painted face, in place of the three tinted layers or along with them.</summary>
    public ButtonFace? face;

    public Color onEdge = Color.White, onLight = Color.White, onFill = Color.White, onText = Color.Black, onSub = Color.Black;
    public Color offEdge = Grey, offLight = Grey, offFill = Grey, offText = Color.White, offSub = Color.White;

    /// <summary>A null text leaves the label as it is.</summary>
    public void Set(string? text, Action? tap, bool enabled = true)
    {
        if (text != null) SetText(text);
        onTap = tap;
        SetEnabled(enabled);
    }

    public void SetText(string text)
    {
        if (label == null) return;
        LocText.Release(label);
        label.Text = text;
    }

    /// <summary>A smaller text below; none hides it.</summary>
    public void SetSub(string? text)
    {
        if (sub == null) return;
        LocText.Release(sub);
        sub.Object.IsActive = !string.IsNullOrEmpty(text);
        sub.Text = text ?? "";
    }

    public void SetEnabled(bool enabled)
    {
        Button.IsInteractable = enabled;
        face?.Show(enabled);
        Tint(edge, enabled ? onEdge : offEdge);
        Tint(glow, enabled ? onLight : offLight);
        Tint(fill, enabled ? onFill : offFill);
        Tint(label, enabled ? onText : offText);
        Tint(sub, enabled ? onSub : offSub);
    }

    private static void Tint(Graphic? part, Color color)
    {
        if (part != null) part.Color = color;
    }
}
