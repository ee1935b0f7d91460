using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

// Builders for areas and layouts.
public abstract partial class GamePopup
{
    protected static UiRect New(string name, UiRect parent) => UiRect.Create(name, parent.Object);

    /// <summary>Sets a fixed width and height. If one of them is 0, it depends on the content instead.</summary>
    protected static UiRect Fixed(Component component, float width, float height)
    {
        var area = component.Object.GetOrAdd<UiRect>();
        if (width > 0) area.MinWidth = area.PreferredWidth = width;
        if (height > 0) area.MinHeight = area.PreferredHeight = height;
        return area;
    }

    protected static T Grow<T>(T component) where T : Component
    {
        component.Object.GetOrAdd<UiRect>().FreeWidthShare = 1;
        return component;
    }

    /// <summary>Stretches an area over its parent. Left and bottom move its lower left corner, right and top its upper right one.</summary>
    protected static UiRect Stretch(UiRect area, float left, float bottom, float right, float top)
    {
        area.CoverParent();
        (area.LowerLeftFromAnchor, area.UpperRightFromAnchor, area.IsIgnoredByLayout) = (new Vector2(left, bottom), new Vector2(right, top), true);
        return area;
    }

    protected static UiRect PinTopRight(UiRect area, float right, float top, Vector2 size)
    {
        area.Pin(Align.UpperRight, right, top);
        if (size != default) area.Size = size;
        return area;
    }

    protected static LinearLayout Col(UiRect parent, float spacing = 6, Align align = Align.UpperLeft) =>
        AddLinearLayout(New("Col", parent), true, 0, spacing, align, false);

    protected static LinearLayout Row(UiRect parent, float spacing = 10, Align align = Align.MiddleCentre, bool wrapWidth = false) =>
        AddLinearLayout(New("Row", parent), false, 0, spacing, align, wrapWidth);

    protected static UiRect Gap(UiRect parent, float height) => Fixed(New("Gap", parent), 0, height);

    protected static GridLayout Grid(UiRect parent, int columns, Vector2 cellSize, float spacing = 8, Align align = Align.UpperLeft) =>
        New("Grid", parent).Object.Add(new GridLayout { ColumnCount = columns, CellSize = cellSize, Spacing = new Vector2(spacing), Align = align });

    /// <summary>Adds a scrollable list, which keeps its position during a refresh. Returns the container for the entries.</summary>
    protected LinearLayout Scroll(UiRect parent, float height, float spacing = 10)
    {
        var content = AddLinearLayout(UiRect.Create("Content"), true, (2, 2, 2, 8), spacing, Align.UpperLeft, true);
        innerListScroll = Widgets.ScrollArea(content);
        innerListScroll.Object.SetParent(parent.Object);
        Fixed(innerListScroll, 0, height).FreeWidthShare = 1;
        return content;
    }

    private static LinearLayout AddLinearLayout(UiRect target, bool isVertical, Insets padding, float spacing, Align align, bool shouldStretchWidth) =>
        target.Object.Add(new LinearLayout
        {
            IsVertical = isVertical, Padding = padding, Spacing = spacing, Align = align, ShouldStretchWidth = shouldStretchWidth,
        });
}
