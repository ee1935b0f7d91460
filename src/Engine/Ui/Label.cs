using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>A text in a rectangle; sizes are design pixels.</summary>
public sealed partial class Label : Graphic
{
    /// <summary>May hold tags and line breaks.</summary>
    public string Text { get; set; } = "";

    /// <summary>The height of an em.</summary>
    public float Size { get; set; } = 24;

    public bool Bold { get; set; } = true;

    /// <summary>Tags are read; off, they are shown as they stand.</summary>
    public bool Rich { get; set; } = true;

    /// <summary>Lines end at the rectangle's edge; off, only at line breaks.</summary>
    public bool Wrap { get; set; }

    public Align Align { get; set; } = Align.MiddleLeft;

    /// <summary>Room kept free between the rectangle and the text.</summary>
    public Insets Margins { get; set; }

    /// <summary>More room between lines, in hundredths of the font size.</summary>
    public float LineSpacing { get; set; }

    /// <summary>Shows only the first characters; tags don't count, and nothing moves.</summary>
    public int VisibleCharacters { get; set; } = int.MaxValue;

    /// <summary>Clear for none.</summary>
    public Color OutlineColor { get; set; }

    public float OutlineWidth { get; set; } = 3;

    protected internal override bool HeightFollowsWidth => Wrap;

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
    }
}
