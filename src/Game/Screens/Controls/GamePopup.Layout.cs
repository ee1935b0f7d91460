using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

// Builders: places and layouts.
public abstract partial class GamePopup
{
    protected static UiRect New(string name, UiRect parent) => UiRect.Create(name, parent.Object);

    /// <summary>0 leaves a side to the content.</summary>
    protected static UiRect Fixed(Component c, float w, float h)
    {
        var area = c.Object.GetOrAdd<UiRect>();
        if (w > 0) area.MinWidth = area.PreferredWidth = w;
        if (h > 0) area.MinHeight = area.PreferredHeight = h;
        return area;
    }

    protected static T Grow<T>(T c) where T : Component
    {
        c.Object.GetOrAdd<UiRect>().FlexibleWidth = 1;
        return c;
    }

    /// <summary>Covers the parent; the offsets are those of the lower left and the upper right corner.</summary>
    protected static UiRect Stretch(UiRect rt, float l, float b, float r, float t)
    {
        rt.CoverParent();
        (rt.OffsetMin, rt.OffsetMax, rt.IsIgnoredByLayout) = (new Vector2(l, b), new Vector2(r, t), true);
        return rt;
    }

    protected static UiRect PinTopRight(UiRect rt, float right, float top, Vector2 size)
    {
        rt.Pin(Align.UpperRight, right, top);
        if (size != default) rt.Size = size;
        return rt;
    }

    protected static LinearLayout Col(UiRect parent, float spacing = 6, Align align = Align.UpperLeft) =>
        Line(New("Col", parent), true, 0, spacing, align, false);

    protected static LinearLayout Row(UiRect parent, float spacing = 10, Align align = Align.MiddleCentre, bool wrapWidth = false) =>
        Line(New("Row", parent), false, 0, spacing, align, wrapWidth);

    protected static UiRect Gap(UiRect parent, float h) => Fixed(New("Gap", parent), 0, h);

    protected static GridLayout Grid(UiRect parent, int cols, Vector2 cell, float spacing = 8, Align align = Align.UpperLeft) =>
        New("Grid", parent).Object.Add(new GridLayout { Columns = cols, CellSize = cell, Spacing = new Vector2(spacing), Align = align });

    /// <summary>A list of fixed height; the refresh keeps its place. Returns what holds the entries.</summary>
    protected LinearLayout Scroll(UiRect parent, float height, float spacing = 10)
    {
        var content = Line(UiRect.Create("Content"), true, (2, 2, 2, 8), spacing, Align.UpperLeft, true);
        scroll = Widgets.ScrollArea(content);
        scroll.Object.SetParent(parent.Object);
        Fixed(scroll, 0, height).FlexibleWidth = 1;
        return content;
    }

    private static LinearLayout Line(UiRect on, bool vertical, Insets pad, float spacing, Align align, bool stretch) =>
        on.Object.Add(new LinearLayout { IsVertical = vertical, Padding = pad, Spacing = spacing, Align = align, ShouldStretchWidth = stretch });
}
