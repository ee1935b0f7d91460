using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

// Builders: what can be tapped.
public abstract partial class GamePopup
{
    protected static Button Click(Component c, Action action) => c.MakeButton(action);

    protected Button Btn(UiRect parent, string label, Color bg, Action? onClick, bool enabled = true, float minWidth = 0)
    {
        var (face, text) = !enabled ? (Off, OffText)
            : Same(bg, Orange) || Same(bg, FlatPopupStyle.Primary) ? (FlatPopupStyle.Primary, FlatPopupStyle.Paper)
            : Same(bg, Green) || Same(bg, FlatPopupStyle.Success) ? (FlatPopupStyle.Success, FlatPopupStyle.Paper)
            : (bg, Ink);
        var place = New("Button", parent);
        (place.MinHeight, place.FlexibleWidth) = (72, 1);
        if (minWidth > 0) place.MinWidth = minWidth;
        var button = place.MakeButton(onClick);
        button.IsInteractable = enabled;
        Round(New("Edge", place).FillParent().Object.Add<Image>(), 15, face);
        Round(New("Fill", place).FillParent(2).Object.Add<Image>(), 13, face);
        Text(place, label, 24, text, wrap: false).FillParent();
        place.Object.Add<PressScale>();
        return button;
    }

    protected Button SmallBtn(UiRect parent, string label, Color bg, Action? onClick, bool enabled = true, float w = 108, float h = 64, float size = 20)
    {
        var button = Btn(parent, label, bg, onClick, enabled).Size(w, h);
        var text = button.Object.GetInSelfOrChildren<Label>()!;
        (text.Size, text.IsWrapped) = (size, true);
        return button;
    }

    /// <summary>Looks as if it was off, and can still be tapped.</summary>
    protected Button OffBtn(UiRect parent, string label, Action? onClick, float w = 0, float h = 0, float size = 0)
    {
        var button = w > 0 ? SmallBtn(parent, label, Off, onClick, true, w, h, size) : Btn(parent, label, Off, onClick);
        Restyle(button, Off, OffEdge, OffText);
        return button;
    }

    protected static void Restyle(Button b, Color bg, Color edge, Color text)
    {
        if (b.Object.Find("Edge")?.Get<Image>() is { } rim) rim.Color = edge;
        if (b.Object.Find("Fill")?.Get<Image>() is { } fill) fill.Color = bg;
        if (b.Object.GetInSelfOrChildren<Label>() is { } label) label.Color = text;
    }

    protected UiRect SegTabs(UiRect parent, IReadOnlyList<string> labels, int sel, Action<int> pick)
    {
        var bar = Panel(parent, FlatPopupStyle.Neutral, radius: 16);
        Line(bar, false, 5, 5, Align.UpperLeft, true);
        for (var i = 0; i < labels.Count; i++)
        {
            var index = i;
            var tab = Grow(Fixed(New("Tab", bar), 0, 51));
            if (i == sel) Round(New("Bg", tab).FillParent().Object.Add<Image>(), 12, FlatPopupStyle.Paper);
            Text(tab, labels[i], 23, i == sel ? Ink : Soft, wrap: false).FillParent();
            Click(tab, () => pick(index));
        }
        return bar;
    }

    protected UiRect DgTabs(UiRect parent, IReadOnlyList<string> labels, int sel, Action<int> pick) => SegTabs(parent, labels, sel, pick);

    protected UiRect InvCell(UiRect parent, int tier, Sprite? art, int count, float size, Action? onTap)
    {
        var cell = New("Cell", parent).Size(size, size);
        CellBg(cell, tier, onTap != null, false);
        if (art != null) New("Ic", cell).Pin(Align.MiddleCentre, 0, 2, size * 0.7f, size * 0.7f).Object.Add(new Image { Sprite = art, ShouldKeepAspect = true });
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

    private static bool Same(Color a, Color b) => Vector4.DistanceSquared(a.ToVector(), b.ToVector()) < 1e-10f;
}
