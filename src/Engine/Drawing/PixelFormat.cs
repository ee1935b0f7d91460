namespace Lampwarren.Engine.Drawing;

public enum PixelFormat
{
    Rgba,

    /// <summary>One byte a pixel, which shaders read as red.</summary>
    R8,
}
