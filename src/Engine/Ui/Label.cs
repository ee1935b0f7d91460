using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;

namespace Lampwarren.Engine.Ui;

/// <summary>Shows a text in a rectangle. All sizes are in design pixels.</summary>
public sealed class Label : Graphic
{
    private readonly TextBlock block = new() { IsWrapped = false };
    private Align align = Align.MiddleLeft;
    private Insets margins;

    public Label() => block.Align = align.GetPoint();

    /// <summary>May contain line breaks, and tags when <see cref="Rich"/> is set.</summary>
    public string Text { get => block.Text; set => block.Text = RequestLayoutIfChanged(block.Text, value); }

    /// <summary>Font size: the height of an em.</summary>
    public float Size { get => block.FontSize; set => block.FontSize = RequestLayoutIfChanged(block.FontSize, value); }

    public bool IsBold { get => block.IsBold; set => block.IsBold = RequestLayoutIfChanged(block.IsBold, value); }

    /// <summary>True when tags are read. Otherwise they are shown as plain text.</summary>
    public bool Rich { get => block.HasTags; set => block.HasTags = RequestLayoutIfChanged(block.HasTags, value); }

    /// <summary>True when lines are wrapped at the edge of the rectangle. Otherwise they end only at line breaks.</summary>
    public bool IsWrapped { get => block.IsWrapped; set => block.IsWrapped = RequestLayoutIfChanged(block.IsWrapped, value); }

    /// <summary>Additional distance between lines, in hundredths of the font size.</summary>
    public float LineGapPercentOfEm { get => block.LineGapPercentOfEm; set =>
        block.LineGapPercentOfEm = RequestLayoutIfChanged(block.LineGapPercentOfEm, value); }

    /// <summary>Free room between the edges of the rectangle and the text.</summary>
    public Insets Margins { get => margins; set => margins = RequestLayoutIfChanged(margins, value); }

    public Align Align
    {
        get => align;
        set
        {
            align = value;
            block.Align = value.GetPoint();
        }
    }

    /// <summary>An outline around the letters. None when its width is 0.</summary>
    public TextOutline Outline { get => block.Outline; set => block.Outline = value; }

    /// <summary>Shows only this many characters, not counting tags. The others keep their room, so that nothing moves.</summary>
    public int VisibleCharacterCount { get => block.VisibleCharacterCount; set => block.VisibleCharacterCount = value; }

    /// <summary>Number of characters without tags.</summary>
    public int CharacterCount => block.CharacterCount;

    /// <summary>Width of the longest line when no line is wrapped, including the margins.</summary>
    public float PreferredWidth => MathF.Ceiling(block.PreferredWidth) + margins.Width;

    /// <summary>Height at the present width, including the margins.</summary>
    public float PreferredHeight => GetHeightAtWidth(Area.Width);

    protected internal override bool HasWidthDependentHeight => IsWrapped;

    /// <summary>The laid out text, for finding the positions of its letters.</summary>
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
            var own = Area.LocalRect;
            var (width, height) = (MathF.Max(own.Width - margins.Width, 0), MathF.Max(own.Height - margins.Height, 0));
            return new Rect(own.X + margins.Left, own.Y + margins.Bottom, width, height);
        }
    }

    /// <summary>Returns the height of the text, including the margins, in a rectangle of this width.</summary>
    public float GetHeightAtWidth(float width) => MathF.Ceiling(block.Measure(MathF.Max(width - margins.Width, 0)).Y) + margins.Height;

    protected internal override Rect Bounds
    {
        get
        {
            // A line that isn't wrapped may stick out on the left, the right or both sides. Twice its width is enough for every alignment.
            var own = Area.LocalRect;
            return IsWrapped ? own : own.Union(Rect.Around(own.Center, new Vector2(2 * PreferredWidth, own.Height)));
        }
    }

    protected internal override LengthRequest Measure(Axis axis)
    {
        var length = axis == Axis.X ? PreferredWidth : PreferredHeight;
        return new LengthRequest(axis == Axis.X && IsWrapped ? 0 : length, length);
    }

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
        var text = Block;
        text.Color = color;
        text.Draw(list, Matrix3x2.CreateTranslation(Inner.Min) * place);
    }

    private T RequestLayoutIfChanged<T>(T old, T value)
    {
        if (Object != null && !EqualityComparer<T>.Default.Equals(old, value)) Area.RequestLayout();
        return value;
    }
}
