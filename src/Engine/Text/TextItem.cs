using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A character, inline image or gap of a text. Tags have been read. Sizes are in design pixels.</summary>
internal struct TextItem
{
    public TextItemKind Kind;

    /// <summary>How good the place before this item is for ending a line.</summary>
    public LineEndQuality LineEndQualityBeforeItem;

    /// <summary>True when a tag gives the item its own colour.</summary>
    public bool HasTint;

    public Glyph? Glyph;

    public Sprite? Sprite;

    public int IndexInTaggedText;

    public float FontSize, AdvanceWidth;

    /// <summary>Distance of its left edge from the start of the line. Set when the lines are placed.</summary>
    public float LeftInLine;

    /// <summary>The item's own colour.</summary>
    public Pixel Tint;

    /// <summary>Colour of the highlight behind the item. Transparent for none.</summary>
    public Pixel HighlightColor;
}
