using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Rigs;

/// <summary>The sprites for a rig. Characters that look the same share a skin.</summary>
public sealed class RigSkin
{
    /// <param name="findSprite">Returns the sprite with this name. If it returns null, the part shows nothing.</param>
    public RigSkin(Rig rig, Func<string, Sprite?> findSprite) => Sprites = [.. rig.SpriteNames.Select(findSprite)];

    /// <summary>Has the same order as <see cref="Rig.SpriteNames"/>.</summary>
    internal Sprite?[] Sprites { get; }
}
