using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Sets the size, position and children of an element while a screen is built. Most methods return it, so calls can be chained.</summary>
public static class UiExtensions
{
    /// <summary>Adds children in this order. Later ones cover earlier ones.</summary>
    public static T WithChildren<T>(this T element, params ReadOnlySpan<UiNode> children) where T : Component
    {
        foreach (var child in children) child.Object.SetParent(element.Object);
        return element;
    }

    public static T WithChildren<T>(this T element, IEnumerable<Component> children) where T : Component
    {
        foreach (var child in children) child.Object.SetParent(element.Object);
        return element;
    }

    /// <summary>Gives the element exactly this size, inside or outside of a layout.</summary>
    public static T Size<T>(this T element, float width, float height) where T : Component => element.Width(width).Height(height);

    public static T Width<T>(this T element, float width) where T : Component
    {
        var area = GetArea(element);
        area.MinWidth = area.PreferredWidth = area.Width = width;
        area.FreeWidthShare = 0;
        return element;
    }

    public static T Height<T>(this T element, float height) where T : Component
    {
        var area = GetArea(element);
        area.MinHeight = area.PreferredHeight = area.Height = height;
        area.FreeHeightShare = 0;
        return element;
    }

    /// <summary>In a layout, makes the element take a share of the remaining room, in proportion to these numbers.</summary>
    public static T Grow<T>(this T element, float width = 1, float height = 0) where T : Component
    {
        var area = GetArea(element);
        if (width > 0) area.FreeWidthShare = width;
        if (height > 0) area.FreeHeightShare = height;
        return element;
    }

    /// <summary>In a row, makes the element as wide as all others with this setting, whatever they contain.</summary>
    public static T ShareWidthEvenly<T>(this T element) where T : Component
    {
        var area = GetArea(element);
        (area.MinWidth, area.PreferredWidth, area.FreeWidthShare) = (0, 0, 1);
        return element;
    }

    /// <summary>Outside of a layout, makes the element as large as its content prefers.</summary>
    public static T FitContent<T>(this T element, bool width = true, bool height = true) where T : Component
    {
        var area = GetArea(element);
        (area.ShouldFitContentWidth, area.ShouldFitContentHeight) = (width, height);
        return element;
    }

    /// <summary>
    /// Pins the element to a corner, a side or the middle of its parent. Layouts ignore it. The distances x and y go to the right and up. But
    /// from the right side of the parent, x goes to the left, and from the upper side, y goes down.
    /// </summary>
    public static T Pin<T>(this T element, Align at, float x = 0, float y = 0, float? width = null, float? height = null) where T : Component
    {
        var area = GetArea(element);
        area.SetAnchors(at);
        area.Position = new Vector2(at.GetXShare() == 1 ? -x : x, at.GetYShare() == 1 ? -y : y);
        if (width is { } w) area.Width = w;
        if (height is { } h) area.Height = h;
        area.IsIgnoredByLayout = true;
        return element;
    }

    /// <summary>Makes the element cover its parent, except for the insets. Layouts ignore it.</summary>
    public static T FillParent<T>(this T element, Insets inset = default) where T : Component
    {
        var area = GetArea(element);
        area.CoverParent(inset);
        area.IsIgnoredByLayout = true;
        return element;
    }

    /// <summary>Makes the element catch taps, even where it shows nothing.</summary>
    public static T MakeTappable<T>(this T element) where T : Component
    {
        (element.Object.Get<Graphic>() ?? element.Object.Add(new Image { Color = Color.Clear })).CanCatchTaps = true;
        return element;
    }

    public static Button MakeButton<T>(this T element, Action? clicked = null) where T : Component
    {
        element.MakeTappable();
        var button = element.Object.Add<Button>();
        if (clicked != null) button.Clicked += clicked;
        return button;
    }

    /// <summary>Adds a component to the same object and returns the new component. For example a screen, a cell or an animation.</summary>
    public static TNew AddComponent<TNew>(this Component element, TNew component) where TNew : Component => element.Object.Add(component);

    /// <summary>Adds a component to the same object and returns the element.</summary>
    public static T WithComponent<T>(this T element, Component component) where T : Component
    {
        element.Object.Add(component);
        return element;
    }

    /// <summary>Sets properties for which there is no method here.</summary>
    public static T Configure<T>(this T element, Action<T> set) where T : Component
    {
        set(element);
        return element;
    }

    public static T WithName<T>(this T element, string name) where T : Component
    {
        element.Object.Name = name;
        return element;
    }

    /// <summary>Switches the element off. It can be switched on later.</summary>
    public static T StartHidden<T>(this T element) where T : Component
    {
        element.Object.IsActive = false;
        return element;
    }

    private static UiRect GetArea(Component element) => element as UiRect ?? element.Object.GetOrAdd<UiRect>();
}
