namespace Lampwarren.Engine.Drawing;

/// <summary>What a plain shader does with a picture.</summary>
internal enum PlainStyle
{
    /// <summary>Not plain: the shader has a file of its own.</summary>
    None,

    Picture,

    /// <summary>Adds to what lies below.</summary>
    Light,

    /// <summary>The tint alone, in the shape of the picture.</summary>
    Silhouette,

    Erase,
}
