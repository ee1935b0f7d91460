namespace Lampwarren.Engine.Drawing;

public enum PixelFormat
{
    Rgba,

    /// <summary>One byte for each pixel. Shaders read it as the red channel.</summary>
    R8,
}
