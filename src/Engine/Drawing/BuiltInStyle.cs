namespace Lampwarren.Engine.Drawing;

/// <summary>Effect of a built-in shader. All built-in shaders share one program, and the effect is passed on with the vertices.</summary>
internal enum BuiltInStyle
{
    /// <summary>The shader has a GLSL file of its own.</summary>
    NotBuiltIn,

    NormalSprite,

    /// <summary>Draws with additive blending.</summary>
    Additive,

    /// <summary>Draws the shape of the sprite in a single colour, the tint.</summary>
    Silhouette,

    Erase,
}
