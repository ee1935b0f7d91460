/*
 * Displays what the screen passes in: Set supplies text and tap action, SetState the look, and
 * parts that are null are skipped.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>One tab of a bar. The screen decides which tab is selected.</summary>
public sealed class FlatTab : TappableElement
{
    public Label? label;
    public SceneObject? selected, dot;
    public Color onText = Color.Black, offText = new(0.5f, 0.5f, 0.5f);

    public Label? Label => label;

    /// <summary>
    /// Null text keeps the present text, but a null tap replaces the present action.
    /// </summary>
    public void Set(string? text, Action? tap)
    {
        SetText(text);
        onTap = tap;
    }

    public void SetText(string? text)
    {
        if (text != null && label != null) label.Text = text;
    }

    /// <summary>
    /// Changes only the look; a selected tab keeps its tap action.
    /// </summary>
    public void SetState(bool isSelected, bool hasDot)
    {
        if (selected != null) selected.IsActive = isSelected;
        if (label != null) label.Color = isSelected ? onText : offText;
        if (dot != null) dot.IsActive = hasDot;
    }
}
