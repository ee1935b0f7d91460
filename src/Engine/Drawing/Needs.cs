namespace Lampwarren.Engine.Drawing;

/// <summary>What the pixels of a run ask of their program.</summary>
[Flags]
internal enum Needs
{
    None = 0,

    /// <summary>The picture doesn't lie on a page.</summary>
    Alone = 1,

    /// <summary>The picture was drawn, so its colours are multiplied by their alpha already.</summary>
    Target = 2,

    /// <summary>Some pictures show crisp dots.</summary>
    Crisp = 4,

    /// <summary>Something is painted over the shapes, or adds its light.</summary>
    Fill = 8,

    Mask = 16,
    All = 31,
}
