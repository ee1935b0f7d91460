namespace Lampwarren.Engine.Drawing;

/// <summary>A texture that is drawn into. Without a graphics device it counts as drawn and reads back clear.</summary>
public sealed class RenderTarget : Texture
{
    public RenderTarget(int width, int height, string name = "") : base(width, height, name)
    {
    }

    /// <summary>What was drawn is still there. Whoever doesn't draw it in every frame asks, and draws anew when it is gone.</summary>
    public bool Holds => DrawnStamp == Pages.Stamp;

    /// <summary>
    /// Begins a pass into this target; draw with the list that comes back, then call <see cref="End"/>. The pass is
    /// done before anything of the coming picture is drawn.
    /// </summary>
    /// <param name="view">What the target shows, in units of your choice.</param>
    /// <param name="clear">Fills the target first; null keeps what it holds.</param>
    /// <param name="yDown">The view's y grows downwards.</param>
    public DrawList Begin(Rect view, Color? clear = null, bool yDown = false) =>
        List.BeginPass(this, Width, view, clear, yDown);

    public void End() => List.EndPass();

    /// <summary>Draws what still waits and copies the picture into <see cref="Texture.Pixels"/>, with straight alpha.</summary>
    public void ReadBack() => Renderer.Current?.Read(this);

    internal int DrawnStamp { get; set; } = Pages.Stamp;

    private static DrawList List => Renderer.Current == null ? DrawList.Nowhere : DrawList.Frame;
}
