using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;

namespace Lampwarren.Engine.Ui;

/// <summary>A text in a rectangle; sizes are design pixels.</summary>
public sealed class Label : Graphic
{
    private readonly TextBlock block = new() { Wrap = false };
    private Align align = Align.MiddleLeft;
    private Insets margins;

    public Label() => block.Align = align.Point();

    /// <summary>May hold tags and line breaks.</summary>
    public string Text { get => block.Text; set => block.Text = Fresh(block.Text, value); }

    /// <summary>The height of an em.</summary>
    public float Size { get => block.Size; set => block.Size = Fresh(block.Size, value); }

    public bool Bold { get => block.IsBold; set => block.IsBold = Fresh(block.IsBold, value); }

    /// <summary>Tags are read; off, they are shown as they stand.</summary>
    public bool Rich { get => block.HasTags; set => block.HasTags = Fresh(block.HasTags, value); }

    /// <summary>Lines end at the rectangle's edge; off, only at line breaks.</summary>
    public bool Wrap { get => block.Wrap; set => block.Wrap = Fresh(block.Wrap, value); }

    /// <summary>More room between lines, in hundredths of the font size.</summary>
    public float LineSpacing { get => block.LineSpacing; set => block.LineSpacing = Fresh(block.LineSpacing, value); }

    /// <summary>Room kept free between the rectangle and the text.</summary>
    public Insets Margins { get => margins; set => margins = Fresh(margins, value); }

    public Align Align
    {
        get => align;
        set => block.Align = (align = value).Point();
    }

    /// <summary>A rim around the letters; none when its width is 0.</summary>
    public TextOutline Outline { get => block.Outline; set => block.Outline = value; }

    /// <summary>Shows only the first characters; tags don't count, and nothing moves.</summary>
    public int VisibleCharacters { get => block.VisibleCharacterCount; set => block.VisibleCharacterCount = value; }

    /// <summary>Without tags.</summary>
    public int CharacterCount => block.CharacterCount;

    /// <summary>As wide as the longest line when no line is wrapped, margins included.</summary>
    public float PreferredWidth => MathF.Ceiling(block.PreferredWidth) + margins.Width;

    /// <summary>At the present width, margins included.</summary>
    public float PreferredHeight => HeightAt(Area.Width);

    protected internal override bool HeightFollowsWidth => Wrap;

    /// <summary>The text itself, for those who must know where its letters stand.</summary>
    internal TextBlock Block
    {
        get
        {
            block.BoxSize = Inner.Size;
            return block;
        }
    }

    /// <summary>The rectangle within the margins.</summary>
    internal Rect Inner
    {
        get
        {
            var own = Area.Local;
            return new Rect(own.X + margins.Left, own.Y + margins.Bottom,
                MathF.Max(own.Width - margins.Width, 0), MathF.Max(own.Height - margins.Height, 0));
        }
    }

    /// <summary>How high the text is in a rectangle of this width.</summary>
    public float HeightAt(float width) => MathF.Ceiling(block.Measure(MathF.Max(width - margins.Width, 0)).Y) + margins.Height;

    protected internal override Rect Bounds
    {
        get
        {
            // Unwrapped lines may stand out on both sides.
            var own = Area.Local;
            return Wrap ? own : own.Union(Rect.Around(own.Center, new Vector2(2 * PreferredWidth, own.Height)));
        }
    }

    protected internal override Wish Measure(Axis axis)
    {
        var length = axis == Axis.X ? PreferredWidth : PreferredHeight;
        return new Wish(axis == Axis.X && Wrap ? 0 : length, length);
    }

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
        var text = Block;
        text.Color = color;
        text.Draw(list, Matrix3x2.CreateTranslation(Inner.Min) * place);
    }

    private T Fresh<T>(T old, T value)
    {
        if (Object != null && !EqualityComparer<T>.Default.Equals(old, value)) Area.AskLayout();
        return value;
    }
}
