namespace Lampwarren.Engine.Drawing;

public enum Blend
{
    /// <summary>Draws over the existing pixels, or adds to them if the material is additive.</summary>
    Over,

    /// <summary>Erases the existing pixels. The more opaque the drawn sprite is, the less remains.</summary>
    Erase,
}
