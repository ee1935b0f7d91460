using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Sets the size, position and children of an element while a screen is built. Almost all methods return the element itself, so that
/// calls can be chained.
/// </summary>
public static class Arranging
{
    /// <summary>Adds children in this order. Later ones cover earlier ones.</summary>
    public static T Of<T>(this T piece, params ReadOnlySpan<UiNode> children) where T : Component
    {
        foreach (var child in children) child.Object.SetParent(piece.Object);
        return piece;
    }

    public static T Of<T>(this T piece, IEnumerable<Component> children) where T : Component
    {
        foreach (var child in children) child.Object.SetParent(piece.Object);
        return piece;
    }

    /// <summary>Gives the element exactly this size, inside or outside of a layout.</summary>
    public static T Size<T>(this T piece, float width, float height) where T : Component => piece.Width(width).Height(height);

    public static T Width<T>(this T piece, float width) where T : Component
    {
        var area = AreaOf(piece);
        area.MinWidth = area.PreferredWidth = area.Width = width;
        area.FlexibleWidth = 0;
        return piece;
    }

    public static T Height<T>(this T piece, float height) where T : Component
    {
        var area = AreaOf(piece);
        area.MinHeight = area.PreferredHeight = area.Height = height;
        area.FlexibleHeight = 0;
        return piece;
    }

    /// <summary>In a layout, makes the element take a share of the remaining room, in proportion to these numbers.</summary>
    public static T Grow<T>(this T piece, float width = 1, float height = 0) where T : Component
    {
        var area = AreaOf(piece);
        if (width > 0) area.FlexibleWidth = width;
        if (height > 0) area.FlexibleHeight = height;
        return piece;
    }

    /// <summary>In a row, makes the element as wide as all others with this setting, whatever they contain.</summary>
    public static T Even<T>(this T piece) where T : Component
    {
        var area = AreaOf(piece);
        (area.MinWidth, area.PreferredWidth, area.FlexibleWidth) = (0, 0, 1);
        return piece;
    }

    /// <summary>Outside of a layout, makes the element as large as its content prefers.</summary>
    public static T Fit<T>(this T piece, bool width = true, bool height = true) where T : Component
    {
        var area = AreaOf(piece);
        (area.FitWidth, area.FitHeight) = (width, height);
        return piece;
    }

    /// <summary>
    /// Pins the element to a corner, a side or the middle of its parent. Layouts ignore it. At a side, positive distances go inwards.
    /// Otherwise they go to the right and up.
    /// </summary>
    public static T Pin<T>(this T piece, Align at, float x = 0, float y = 0, float? width = null, float? height = null) where T : Component
    {
        var area = AreaOf(piece);
        area.Hold(at);
        area.Position = new Vector2(at.X() == 1 ? -x : x, at.Y() == 1 ? -y : y);
        if (width is { } w) area.Width = w;
        if (height is { } h) area.Height = h;
        area.Excluded = true;
        return piece;
    }

    /// <summary>Makes the element cover its parent, except for the insets. Layouts ignore it.</summary>
    public static T Fill<T>(this T piece, Insets inset = default) where T : Component
    {
        var area = AreaOf(piece);
        area.Cover(inset);
        area.Excluded = true;
        return piece;
    }

    /// <summary>Makes the element catch taps, even where it shows nothing.</summary>
    public static T Tappable<T>(this T piece) where T : Component
    {
        (piece.Object.Get<Graphic>() ?? piece.Object.Add(new Image { Color = Color.Clear })).CatchesTaps = true;
        return piece;
    }

    /// <summary>Makes the whole element a button and returns the button.</summary>
    public static Button Button<T>(this T piece, Action? clicked = null) where T : Component
    {
        piece.Tappable();
        var button = piece.Object.Add<Button>();
        if (clicked != null) button.Clicked += clicked;
        return button;
    }

    /// <summary>Adds a component to the same object and returns the new component. For example a screen, a cell or an animation.</summary>
    public static TNew As<TNew>(this Component piece, TNew component) where TNew : Component => piece.Object.Add(component);

    /// <summary>Adds a component to the same object and returns the element.</summary>
    public static T And<T>(this T piece, Component component) where T : Component
    {
        piece.Object.Add(component);
        return piece;
    }

    /// <summary>Sets properties for which there is no method here.</summary>
    public static T With<T>(this T piece, Action<T> set) where T : Component
    {
        set(piece);
        return piece;
    }

    public static T Named<T>(this T piece, string name) where T : Component
    {
        piece.Object.Name = name;
        return piece;
    }

    /// <summary>Switches the element off. It can be switched on later.</summary>
    public static T Hidden<T>(this T piece) where T : Component
    {
        piece.Object.Active = false;
        return piece;
    }

    private static UiRect AreaOf(Component piece) => piece as UiRect ?? piece.Object.GetOrAdd<UiRect>();
}
