using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>
/// A text with its look, laid out in a box. World and screen labels keep one each and change it; it is laid out anew
/// only when something that matters changed. Sizes are in design pixels, y up, and the same at every window size.
/// </summary>
public sealed partial class TextBlock
{
    /// <summary>From line to line, in parts of the font size, for every font.</summary>
    public const float NaturalLineHeight = 1.15f;

    private bool parsed, placed, finished;

    /// <summary>May hold tags, see <see cref="Rich"/>, and line breaks.</summary>
    public string Text
    {
        get;
        set => Parse(ref field, value ?? "");
    } = "";

    /// <summary>Tags are read; off, they are shown as they stand.</summary>
    public bool Rich
    {
        get;
        set => Parse(ref field, value);
    } = true;

    /// <summary>The height of an em.</summary>
    public float Size
    {
        get;
        set => Parse(ref field, value);
    } = 24;

    /// <summary>On from the start: thin letters are hard to read on pictures.</summary>
    public bool Bold
    {
        get;
        set => Parse(ref field, value);
    } = true;

    /// <summary>Of what no tag colours; its alpha fades everything.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>None when its width is 0.</summary>
    public TextOutline Outline
    {
        get;
        set => Finish(ref field, value);
    }

    /// <summary>Lines end at the box's edge; off, only at line breaks.</summary>
    public bool Wrap
    {
        get;
        set => Place(ref field, value);
    } = true;

    /// <summary>More room between lines, in hundredths of the font size.</summary>
    public float LineSpacing
    {
        get;
        set => Parse(ref field, value);
    }

    /// <summary>Where the text stands in its box: (0, 0) is lower left, (0.5, 0.5) the middle.</summary>
    public Vector2 Align
    {
        get;
        set => Place(ref field, value);
    } = new(0.5f, 0.5f);

    /// <summary>The box the text stands in.</summary>
    public Vector2 Box
    {
        get;
        set => Place(ref field, value);
    }

    /// <summary>Shows only the first characters; tags don't count, and nothing moves.</summary>
    public int VisibleCharacters
    {
        get;
        set => Finish(ref field, value);
    } = int.MaxValue;

    private void Parse<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value)) return;
        place = value;
        parsed = placed = false;
    }

    private void Place<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value)) return;
        place = value;
        placed = false;
    }

    private void Finish<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value)) return;
        place = value;
        finished = false;
    }
}
