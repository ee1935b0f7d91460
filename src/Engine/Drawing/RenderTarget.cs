namespace Lampwarren.Engine.Drawing;

/// <summary>A texture that the game can draw into. Without a graphics card, drawing into it does nothing and its pixels stay transparent.</summary>
public sealed class RenderTarget : Texture
{
    public RenderTarget(int width, int height, string name = "") : base(width, height, name)
    {
    }

    /// <summary>
    /// True while the drawn content is still there. The graphics card can lose it, for example while the computer sleeps. Code
    /// that doesn't draw into the target in every frame must check this and draw again.
    /// </summary>
    public bool HasContent => pagesResetCountWhenDrawn == SharedPages.ResetCount;

    /// <summary>Begins a pass, which is drawn first in the next frame. Draw with the returned list, then call <see cref="EndDrawing"/>.</summary>
    /// <param name="view">The area that the target shows, in units of your choice.</param>
    /// <param name="clear">Colour that fills the target first. Null keeps the old content.</param>
    /// <param name="yDown">True if the y axis of the view points down.</param>
    public DrawList BeginDrawing(Rect view, Color? clear = null, bool yDown = false) => List.BeginPass(this, Width, view, clear, yDown);

    public void EndDrawing() => List.EndPass();

    /// <summary>Draws all recorded passes and copies the result into <see cref="Texture.Pixels"/>, without premultiplied alpha.</summary>
    public void DownloadPixels() => Renderer.Current?.ReadPixels(this);

    private int pagesResetCountWhenDrawn = SharedPages.ResetCount;

    internal void MarkDrawn() => pagesResetCountWhenDrawn = SharedPages.ResetCount;

    private static DrawList List => Renderer.Current == null ? DrawList.Dummy : DrawList.ForNextFrame;
}
