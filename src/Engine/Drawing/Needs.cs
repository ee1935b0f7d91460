namespace Lampwarren.Engine.Drawing;

/// <summary>Features that a batch of triangles needs from its shader program. Each one costs time for every pixel.</summary>
[Flags]
internal enum Needs
{
    None = 0,

    /// <summary>The texture isn't on a shared page.</summary>
    Standalone = 1,

    /// <summary>The texture is a render target, so its colours are already multiplied by their alpha.</summary>
    RenderTarget = 2,

    /// <summary>Some textures aren't smoothed, so their pixels need sharp edges.</summary>
    SharpPixels = 4,

    /// <summary>The shader must be able to paint a colour over shapes, or to use additive blending.</summary>
    Overlay = 8,

    Mask = 16,
    All = 31,
}
