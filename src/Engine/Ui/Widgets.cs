using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Creates the elements of screens. With <c>using static</c>, the code of a screen has the same structure as the screen itself. Each method
/// returns the main component of the new element. <see cref="UiExtensions"/> sets its position, size and children. docs/screens.md has examples.
/// </summary>
public static class Widgets
{
    /// <summary>Creates an empty element, for example as a parent of children that no layout places.</summary>
    public static UiRect Layer(string name = "Layer") => UiRect.Create(name);

    /// <summary>Places children side by side, in the size that they ask for. With <paramref name="stretch"/>, they are as high as the row.</summary>
    public static LinearLayout Row(float gap = 0, Insets pad = default, Align align = Align.MiddleLeft, bool stretch = false) =>
        CreateLayout("Row", false, gap, pad, align, stretch);

    /// <summary>Places children one below the other. They are as wide as the column, unless <paramref name="stretch"/> is off.</summary>
    public static LinearLayout Column(float gap = 0, Insets pad = default, Align align = Align.UpperLeft, bool stretch = true) =>
        CreateLayout("Column", true, gap, pad, align, stretch);

    /// <summary>Places children row by row in cells of the same size.</summary>
    public static GridLayout Grid(int columns, Vector2 cell, Vector2 gap = default, Insets pad = default, Align align = Align.UpperLeft) =>
        UiRect.Create("Grid").Object.Add(new GridLayout { ColumnCount = columns, CellSize = cell, Spacing = gap, Padding = pad, Align = align });

    /// <summary>Creates empty room that takes all remaining room of a row or column.</summary>
    public static UiRect FlexibleSpace() => UiRect.Create("Spring").Grow(1, 1);

    /// <summary>Creates empty room of a fixed length.</summary>
    public static UiRect Gap(float length) => UiRect.Create("Gap").Size(length, length);

    public static Label Text(float size, Color color, string text = "", Align align = Align.MiddleLeft, bool wrap = false, bool bold = true) =>
        UiRect.Create("Text").Object.Add(new Label { Size = size, Color = color, Text = text, Align = align, IsWrapped = wrap, IsBold = bold });

    /// <summary>Shows a sprite without distorting it.</summary>
    public static Image Icon(Sprite? sprite, float width, float heightIfNotSquare = 0) =>
        UiRect.Create("Icon").Object.Add(new Image { Sprite = sprite, ShouldKeepAspect = true })
            .Size(width, heightIfNotSquare > 0 ? heightIfNotSquare : width);

    /// <summary>Shows a sprite that is stretched while its borders keep their width.</summary>
    public static Image SlicedImage(Sprite? sprite, Color? color = null, float borderDivisor = 1) =>
        UiRect.Create("Surface").Object.Add(new Image
        {
            Sprite = sprite, Mode = ImageMode.Sliced, Color = color ?? Color.White, SlicedBorderDivisor = borderDivisor,
        });

    /// <summary>Creates an area in a single colour. A transparent one is invisible and only catches taps.</summary>
    public static Image ColorArea(Color color) => UiRect.Create("Plain").Object.Add(new Image { Color = color, CanCatchTaps = color.A == 0 });

    /// <summary>Shows a texture, for example a map, a portrait or an animated figure.</summary>
    public static TextureView TextureArea(Texture? texture = null) => UiRect.Create("View").Object.Add(new TextureView { Texture = texture });

    /// <summary>Creates a view that scrolls taller content up and down and hides what sticks out.</summary>
    public static ScrollView ScrollArea(UiNode content)
    {
        // An invisible area behind the content lets the player also scroll by dragging the gaps between the items.
        var view = ColorArea(Color.Clear).WithName("Scroll").WithChildren(content);
        view.Object.Add<ClipArea>();
        // The content is as wide as the view, is attached to its top, and has the height that it needs.
        var area = content.Object.GetOrAdd<UiRect>();
        area.SetAnchors(min: new Vector2(0, 1), max: Vector2.One, ownPivot: new Vector2(0.5f, 1));
        area.ShouldFitContentHeight = true;
        return view.Object.Add(new ScrollView { Content = area });
    }

    private static LinearLayout CreateLayout(string name, bool vertical, float gap, Insets pad, Align align, bool stretchChildrenAcross) =>
        UiRect.Create(name).Object.Add(new LinearLayout
        {
            IsVertical = vertical, Spacing = gap, Padding = pad, Align = align,
            ShouldStretchWidth = vertical && stretchChildrenAcross, ShouldStretchHeight = !vertical && stretchChildrenAcross,
        });
}
