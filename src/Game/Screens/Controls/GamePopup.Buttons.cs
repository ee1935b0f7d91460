using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

// Builders for everything that can be tapped.
public abstract partial class GamePopup
{
    protected static Button Click(Component c, Action action) => c.MakeButton(action);

    protected Button Btn(UiRect parent, string label, Color bg, Action? onClick, bool isEnabled = true, float minWidth = 0)
    {
        var (face, text) = GetButtonColors(bg, isEnabled);
        var area = New("Button", parent);
        (area.MinHeight, area.FreeWidthShare) = (72, 1);
        if (minWidth > 0) area.MinWidth = minWidth;
        var button = area.MakeButton(onClick);
        button.IsInteractable = isEnabled;
        // The edge has the same colour as the button, so it can't be seen. Restyle may give the button other colours later.
        Round(New("Edge", area).FillParent().Object.Add<Image>(), radius: 15, face);
        Round(New("Fill", area).FillParent(2).Object.Add<Image>(), radius: 13, face);
        Text(area, label, 24, text, wrap: false).FillParent();
        area.Object.Add<PressScale>();
        return button;
    }

    protected Button SmallBtn(UiRect parent, string label, Color bg, Action? onClick, bool isEnabled = true, float width = 108, float height = 64,
        float size = 20)
    {
        var button = Btn(parent, label, bg, onClick, isEnabled).Size(width, height);
        var text = button.Object.GetInSelfOrChildren<Label>()!;
        (text.Size, text.IsWrapped) = (size, true);
        return button;
    }

    /// <summary>Adds a button that looks disabled but reacts to taps, so that it can explain why it is disabled.</summary>
    protected Button OffBtn(UiRect parent, string label, Action? onClick, float width = 0, float height = 0, float size = 0)
    {
        var button = width > 0 ? SmallBtn(parent, label, Off, onClick, true, width, height, size) : Btn(parent, label, Off, onClick);
        Restyle(button, Off, OffEdge, OffText);
        return button;
    }

    protected static void Restyle(Button button, Color fillColor, Color edgeColor, Color textColor)
    {
        if (button.Object.Find("Edge")?.Get<Image>() is { } rim) rim.Color = edgeColor;
        if (button.Object.Find("Fill")?.Get<Image>() is { } fill) fill.Color = fillColor;
        if (button.Object.GetInSelfOrChildren<Label>() is { } label) label.Color = textColor;
    }

    protected UiRect SegTabs(UiRect parent, IReadOnlyList<string> labels, int selected, Action<int> onPick)
    {
        // A bar of tabs that share the width evenly.
        var bar = Panel(parent, FlatPopupStyle.Neutral, radius: 16);
        AddLinearLayout(bar, isVertical: false, padding: 5, spacing: 5, Align.UpperLeft, shouldStretchWidth: true);
        for (var i = 0; i < labels.Count; i++)
        {
            var index = i;
            var tab = New("Tab", bar);
            Fixed(tab, width: 0, height: 51);
            Grow(tab);
            // Only the selected tab has a background.
            if (i == selected) Round(New("Bg", tab).FillParent().Object.Add<Image>(), radius: 12, FlatPopupStyle.Paper);
            Text(tab, labels[i], 23, i == selected ? Ink : Soft, wrap: false).FillParent();
            Click(tab, () => onPick(index));
        }
        return bar;
    }

    protected UiRect DgTabs(UiRect parent, IReadOnlyList<string> labels, int selected, Action<int> onPick) => SegTabs(parent, labels, selected, onPick);

    protected UiRect InvCell(UiRect parent, int tier, Sprite? art, int count, float size, Action? onTap)
    {
        // A cell of the bag. Its background has the colour of the item's tier.
        var cell = New("Cell", parent).Size(size, size);
        CellBg(cell, tier, canTap: onTap != null, isSelected: false);
        if (art != null)
        {
            var icon = New("Ic", cell).Pin(Align.MiddleCentre, 0, 2, size * 0.7f, size * 0.7f);
            icon.Object.Add(new Image { Sprite = art, ShouldKeepAspect = true });
        }
        if (count > 0)
        {
            var text = Text(cell, count.ToString(CultureInfo.InvariantCulture), 19, Hex(0x5A3A2E), Align.LowerRight, wrap: false).FillParent((0, 0, 6, 2));
            text.Outline = new Engine.Text.TextOutline(Color.White);
        }
        if (onTap == null) return cell;
        Click(cell, onTap);
        cell.Object.Add<PressScale>();
        return cell;
    }

    /// <summary>Returns the colours of a button. Calmer colours are used for <see cref="Orange"/> and <see cref="Green"/>, which are too bright.</summary>
    private static (Color Face, Color Text) GetButtonColors(Color requested, bool isEnabled)
    {
        if (!isEnabled) return (Off, OffText);
        if (IsSameColor(requested, Orange) || IsSameColor(requested, FlatPopupStyle.Primary)) return (FlatPopupStyle.Primary, FlatPopupStyle.Paper);
        if (IsSameColor(requested, Green) || IsSameColor(requested, FlatPopupStyle.Success)) return (FlatPopupStyle.Success, FlatPopupStyle.Paper);
        return (requested, Ink);
    }

    private static bool IsSameColor(Color a, Color b) => Vector4.DistanceSquared(a.ToVector(), b.ToVector()) < 1e-10f;
}
