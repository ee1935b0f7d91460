using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>
/// A text in the world, centred on its object, never wrapped. A font size of 10 is one unit high. New colours, sizes
/// and fades cost no new layout.
/// </summary>
public sealed class TextView : Drawable
{
    private const float SizePerUnit = 10;

    // The block's own units are design pixels.
    private const float PixelsPerUnit = 86.4f;

    private readonly TextBlock block = new() { Wrap = false };
    private float firstSize;

    public string Text
    {
        get => block.Text;
        set
        {
            if (block.Text == value) return;
            block.Text = value;
            firstSize = 0;
        }
    }

    /// <summary>Ten times the height in units.</summary>
    public float FontSize { get; set; } = SizePerUnit;

    /// <summary>The size at which a popping or pulsing text settles: its letters are made for it. 0 when it doesn't.</summary>
    public float RestSize { get; set; }

    public TextOutline Outline
    {
        get => block.Outline;
        set => block.Outline = value;
    }

    public bool Bold
    {
        get => block.Bold;
        set => block.Bold = value;
    }

    /// <summary>Tags are read; off, they are shown as they stand.</summary>
    public bool Rich
    {
        get => block.Rich;
        set => block.Rich = value;
    }

    /// <summary>The foot of the letters stands at the object instead of their middle.</summary>
    public bool OnBaseline { get; set; }

    /// <summary>Without tags.</summary>
    public int CharacterCount => block.CharacterCount;

    /// <summary>In units, at the present size.</summary>
    public float PreferredWidth
    {
        get
        {
            var scale = Fit();
            return block.PreferredWidth * scale;
        }
    }

    public override Rect LocalBounds
    {
        get
        {
            var scale = Fit();
            var size = block.NaturalSize + new Vector2(2 * block.Outline.Width * block.Size);
            return Rect.Around(Middle(scale), size * scale);
        }
    }

    protected internal override void Draw(DrawList list, int part)
    {
        var scale = Fit();
        block.Color = Color;
        var middle = Middle(scale);
        block.Draw(list, new Matrix3x2(scale, 0, 0, scale, middle.X, middle.Y) * Object.WorldMatrix);
    }

    private Vector2 Middle(float scale) => new(0, OnBaseline ? TextBlock.Middle * block.Size * scale : 0);

    // Lays the text out for its size at rest; returns units for each design pixel, which make it as large as it is now.
    private float Fit()
    {
        if (firstSize == 0) firstSize = FontSize;
        var rest = RestSize > 0 ? RestSize : firstSize;
        if (!(rest > 0)) return 0;
        block.Size = rest / SizePerUnit * PixelsPerUnit;
        return FontSize / rest / PixelsPerUnit;
    }
}
