using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>One character, picture or gap of a text whose tags were read. Sizes are in the text's own units.</summary>
internal struct TextItem
{
    public TextItemKind Kind;

    /// <summary>Whether a line may end before this.</summary>
    public LineEnd Before;

    /// <summary>Has a colour of its own rather than the label's.</summary>
    public bool Tinted;

    public Glyph? Glyph;

    public Sprite? Picture;

    /// <summary>Where in the text it stands, in 16-bit units.</summary>
    public int Source;

    public float Size, Advance;

    /// <summary>Left end in its line; set when the lines are placed.</summary>
    public float X;

    /// <summary>Its own colour.</summary>
    public Pixel Tint;

    /// <summary>The colour behind it, clear for none.</summary>
    public Pixel Mark;
}
