using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>
/// A text in the world, centred on its object, never wrapped. A font size of 10 is one unit high. New colours, sizes
/// and fades cost no new layout.
/// </summary>
public sealed class TextView : Drawable
{
    private const float SizePerUnit = 10;

    // How the block's own units, design pixels, relate to the world's.
    private const float PixelsPerUnit = 86.4f;

    private readonly TextBlock block = new() { Wrap = false };
    private float restSize;

    public string Text
    {
        get => block.Text;
        set => block.Text = value;
    }

    /// <summary>Ten times the height in units.</summary>
    public float FontSize { get; set; } = SizePerUnit;

    /// <summary>The size a popping or pulsing text settles at: its letters are made for it. 0 for the present size.</summary>
    public float RestSize
    {
        get => restSize;
        set => restSize = value;
    }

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

    /// <summary>In units, at the present size.</summary>
    public float PreferredWidth => block.PreferredWidth * Scale;

    public override Rect LocalBounds => default;

    private float Scale => FontSize / SizePerUnit / block.Size;

    protected internal override void Draw(DrawList list, int part)
    {
    }
}
