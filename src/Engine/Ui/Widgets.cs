using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// The pieces of which screens are written, see docs/screens.md: <c>using static</c> makes a screen read like its
/// picture. Each returns the component that matters most; <see cref="Arranging"/> says where it goes and what it holds.
/// </summary>
public static class Widgets
{
    /// <summary>A node of its own, or one whose children are placed by hand.</summary>
    public static UiRect Layer(string name = "Layer") => UiRect.New(name);

    /// <summary>Side by side, as wide and high as they ask.</summary>
    public static LinearLayout Row(float gap = 0, Insets pad = default, Align align = Align.MiddleLeft, bool stretch = false) =>
        Linear("Row", false, gap, pad, align, stretch);

    /// <summary>One below the other, each as wide as the column unless <paramref name="stretch"/> is off.</summary>
    public static LinearLayout Column(float gap = 0, Insets pad = default, Align align = Align.UpperLeft, bool stretch = true) =>
        Linear("Column", true, gap, pad, align, stretch);

    /// <summary>Cells of one size, row by row.</summary>
    public static GridLayout Grid(int columns, Vector2 cell, Vector2 gap = default, Insets pad = default, Align align = Align.UpperLeft) =>
        UiRect.New("Grid").Object.Add(new GridLayout { Columns = columns, Cell = cell, Spacing = gap, Padding = pad, Align = align });

    /// <summary>Takes the room that is left in a row or column.</summary>
    public static UiRect Spring() => UiRect.New("Spring").Grow(1, 1);

    /// <summary>Empty room between neighbours.</summary>
    public static UiRect Gap(float length) => UiRect.New("Gap").Size(length, length);

    public static Label Text(float size, Color color, string text = "", Align align = Align.MiddleLeft, bool wrap = false, bool bold = true) =>
        UiRect.New("Text").Object.Add(new Label { Size = size, Color = color, Text = text, Align = align, Wrap = wrap, Bold = bold });

    /// <summary>A picture that keeps its shape in a square, or in a rectangle when a height is given.</summary>
    public static Image Icon(Sprite? sprite, float size, float height = 0) =>
        UiRect.New("Icon").Object.Add(new Image { Sprite = sprite, KeepsAspect = true }).Size(size, height > 0 ? height : size);

    /// <summary>A picture whose borders keep their width while it is stretched.</summary>
    public static Image Surface(Sprite? sprite, Color? color = null, float borderDivisor = 1) =>
        UiRect.New("Surface").Object.Add(new Image
        {
            Sprite = sprite, Mode = ImageMode.Sliced, Color = color ?? Color.White, BorderDivisor = borderDivisor,
        });

    /// <summary>An area of one colour; a clear one only catches taps.</summary>
    public static Image Plain(Color color) =>
        UiRect.New("Plain").Object.Add(new Image { Color = color, CatchesTaps = color.A == 0 });

    /// <summary>A texture: a map, a portrait, a filmed figure.</summary>
    public static TextureView View(Texture? texture = null) => UiRect.New("View").Object.Add(new TextureView { Texture = texture });

    /// <summary>Scrolls a taller content up and down, and cuts off what stands out.</summary>
    public static ScrollView Scroll(UiNode content)
    {
        var view = Plain(Color.Clear).Named("Scroll").Of(content);
        view.Object.Add<ClipArea>();
        var area = content.Object.GetOrAdd<UiRect>();
        area.Hold(new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        area.FitHeight = true;
        return view.Object.Add(new ScrollView { Content = area });
    }

    private static LinearLayout Linear(string name, bool vertical, float gap, Insets pad, Align align, bool stretch) =>
        UiRect.New(name).Object.Add(new LinearLayout
        {
            Vertical = vertical, Spacing = gap, Padding = pad, Align = align,
            StretchesWidth = vertical && stretch, StretchesHeight = !vertical && stretch,
        });
}
