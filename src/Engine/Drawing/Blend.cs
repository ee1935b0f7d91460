namespace Lampwarren.Engine.Drawing;

public enum Blend
{
    /// <summary>Over what is there, or added to it, as the material says.</summary>
    Over,

    /// <summary>Takes away what is there, as far as the stamp is opaque.</summary>
    Erase,
}
