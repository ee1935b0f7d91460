using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

// Changing a property discards only what depends on it. There are three steps:
// 1. Parse: tags and characters become items.
// 2. Lay out: items are split into lines and get their positions.
// 3. Make quads: letters are painted, and each becomes a quad to draw.

/// <summary>A formatted text, laid out in a box. Sizes are in design pixels, y up. The screen is always 750 design pixels wide.</summary>
public sealed partial class TextBlock
{
    /// <summary>Distance from one line to the next, in ems. The same for every font.</summary>
    public const float NaturalLineHeightInEms = 1.15f;

    private bool isParsed, isLaidOut, hasQuads;

    /// <summary>May contain line breaks, and tags when <see cref="HasTags"/> is set.</summary>
    public string Text
    {
        get;
        set => SetAndParse(ref field, value ?? "");
    } = "";

    /// <summary>True when tags are read. Otherwise they are shown as plain text.</summary>
    public bool HasTags
    {
        get;
        set => SetAndParse(ref field, value);
    } = true;

    /// <summary>Font size: the height of an em.</summary>
    public float FontSize
    {
        get;
        set => SetAndParse(ref field, value);
    } = 24;

    /// <summary>True by default, because thin letters are hard to read on top of images.</summary>
    public bool IsBold
    {
        get;
        set => SetAndParse(ref field, value);
    } = true;

    /// <summary>Colour of all letters without a colour tag. Its alpha fades the whole text.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>A width of 0 means no outline.</summary>
    public TextOutline Outline
    {
        get;
        set => SetAndMakeQuads(ref field, value);
    }

    /// <summary>True when lines are wrapped at the edge of the box. Otherwise they end only at line breaks.</summary>
    public bool IsWrapped
    {
        get;
        set => SetAndLayOut(ref field, value);
    } = true;

    /// <summary>Additional distance between lines, in hundredths of the font size.</summary>
    public float LineGapPercentOfEm
    {
        get;
        set => SetAndParse(ref field, value);
    }

    /// <summary>Position of the text in its box: (0, 0) is lower left, (0.5, 0.5) the middle.</summary>
    public Vector2 Align
    {
        get;
        set => SetAndLayOut(ref field, value);
    } = new(0.5f, 0.5f);

    public Vector2 BoxSize
    {
        get;
        set => SetAndLayOut(ref field, value);
    }

    /// <summary>Shows only this many characters, not counting tags. The others keep their room, so that nothing moves.</summary>
    public int VisibleCharacterCount
    {
        get;
        set => SetAndMakeQuads(ref field, value);
    } = int.MaxValue;

    private void SetAndParse<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isParsed = isLaidOut = false;
    }

    private void SetAndLayOut<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isLaidOut = false;
    }

    private void SetAndMakeQuads<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        hasQuads = false;
    }
}
