using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Where a piece of a screen goes, how large it is and what it holds. Everything returns the piece itself.</summary>
public static class Arranging
{
    /// <summary>Puts these into the piece, in this order; later ones cover earlier ones.</summary>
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

    /// <summary>Exactly this large, in a layout or without one.</summary>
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

    /// <summary>In a layout, takes this part of the room that is left over.</summary>
    public static T Grow<T>(this T piece, float width = 1, float height = 0) where T : Component
    {
        var area = AreaOf(piece);
        if (width > 0) area.FlexibleWidth = width;
        if (height > 0) area.FlexibleHeight = height;
        return piece;
    }

    /// <summary>In a row, as wide as all others that say so, whatever they hold.</summary>
    public static T Even<T>(this T piece) where T : Component
    {
        var area = AreaOf(piece);
        (area.MinWidth, area.PreferredWidth, area.FlexibleWidth) = (0, 0, 1);
        return piece;
    }

    /// <summary>Without a layout around it, as large as its content asks.</summary>
    public static T Fit<T>(this T piece, bool width = true, bool height = true) where T : Component
    {
        var area = AreaOf(piece);
        (area.FitWidth, area.FitHeight) = (width, height);
        return piece;
    }

    /// <summary>
    /// Holds on to a corner, side or the middle of what is around it, outside any layout. Distances count inwards from
    /// there; along a side or from the middle, to the right and upwards.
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

    /// <summary>Covers what is around it but for a rim, outside any layout.</summary>
    public static T Fill<T>(this T piece, Insets inset = default) where T : Component
    {
        var area = AreaOf(piece);
        area.Cover(inset);
        area.Excluded = true;
        return piece;
    }

    /// <summary>Pointers meet the piece, even where it shows nothing.</summary>
    public static T Tappable<T>(this T piece) where T : Component
    {
        (piece.Object.Get<Graphic>() ?? piece.Object.Add(new Image { Color = Color.Clear })).CatchesTaps = true;
        return piece;
    }

    /// <summary>Makes the piece a button as a whole.</summary>
    public static Button Button<T>(this T piece, Action? clicked = null) where T : Component
    {
        piece.Tappable();
        var button = piece.Object.Add<Button>();
        if (clicked != null) button.Clicked += clicked;
        return button;
    }

    /// <summary>Sits this component on the piece and goes on with it: a screen, a cell, a motion.</summary>
    public static TNew As<TNew>(this Component piece, TNew component) where TNew : Component => piece.Object.Add(component);

    /// <summary>Adds a component beside the piece and goes on with the piece.</summary>
    public static T And<T>(this T piece, Component component) where T : Component
    {
        piece.Object.Add(component);
        return piece;
    }

    /// <summary>Sets what has no word of its own here.</summary>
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

    /// <summary>Starts switched off.</summary>
    public static T Hidden<T>(this T piece) where T : Component
    {
        piece.Object.Active = false;
        return piece;
    }

    private static UiRect AreaOf(Component piece) => piece as UiRect ?? piece.Object.GetOrAdd<UiRect>();
}
