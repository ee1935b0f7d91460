using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A text in the world, centred on its object. Lines end only at line breaks. Changes of colour, opacity and size need no new layout.</summary>
public sealed class TextView : Drawable
{
    private const float FontSizePerWorldUnit = 10;

    // Design pixels per world unit, the same as GameUnits.HtmlCellPx in the game. The text block measures in design pixels.
    private const float DesignPxPerWorldUnit = 86.4f;

    private readonly TextBlock block = new() { IsWrapped = false };
    // The font size at which the current text was first laid out.
    private float fontSizeAtFirstLayout;

    public string Text
    {
        get => block.Text;
        set
        {
            if (block.Text == value) return;
            block.Text = value;
            fontSizeAtFirstLayout = 0;
        }
    }

    /// <summary>Font size. 10 is one world unit high.</summary>
    public float FontSize { get; set; } = FontSizePerWorldUnit;

    /// <summary>Final font size of a text that pops up or pulses. Its letters are painted for this size. 0 means its first FontSize.</summary>
    public float FontSizeOfLetterImages { get; set; }

    public TextOutline Outline
    {
        get => block.Outline;
        set => block.Outline = value;
    }

    public bool IsBold
    {
        get => block.IsBold;
        set => block.IsBold = value;
    }

    /// <summary>True when tags are read. Otherwise they are shown as plain text.</summary>
    public bool HasTags
    {
        get => block.HasTags;
        set => block.HasTags = value;
    }

    /// <summary>True when the baseline of the text is at the object. Otherwise the middle of the text is.</summary>
    public bool IsPlacedByBaseline { get; set; }

    /// <summary>Number of characters without tags.</summary>
    public int CharacterCount => block.CharacterCount;

    /// <summary>Width in world units at the present font size.</summary>
    public float PreferredWidth
    {
        get
        {
            var scale = LayOutAndGetWorldUnitsPerPx();
            return block.PreferredWidth * scale;
        }
    }

    public override Rect LocalBounds
    {
        get
        {
            var scale = LayOutAndGetWorldUnitsPerPx();
            var size = block.UnwrappedSize + new Vector2(2 * block.Outline.WidthInEms * block.FontSize);
            return Rect.Around(GetTextMiddleRelativeToObject(scale), size * scale);
        }
    }

    protected internal override void Draw(DrawList list, int part)
    {
        var scale = LayOutAndGetWorldUnitsPerPx();
        block.Color = Color;
        var middle = GetTextMiddleRelativeToObject(scale);
        block.Draw(list, new Matrix3x2(scale, 0, 0, scale, middle.X, middle.Y) * Object.WorldMatrix);
    }

    private Vector2 GetTextMiddleRelativeToObject(float scale) =>
        new(0, IsPlacedByBaseline ? TextBlock.MiddleAboveBaselineInEms * block.FontSize * scale : 0);

    // Lays the text out at its final size. Returns the scale from design pixels to world units at the present size.
    private float LayOutAndGetWorldUnitsPerPx()
    {
        if (fontSizeAtFirstLayout == 0) fontSizeAtFirstLayout = FontSize;
        var finalSize = FontSizeOfLetterImages > 0 ? FontSizeOfLetterImages : fontSizeAtFirstLayout;
        if (!(finalSize > 0)) return 0;
        block.FontSize = finalSize / FontSizePerWorldUnit * DesignPxPerWorldUnit;
        return FontSize / finalSize / DesignPxPerWorldUnit;
    }
}
