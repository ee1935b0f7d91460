using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Rigs;

/// <summary>The pictures that dress a rig; figures that look alike share one.</summary>
public sealed class RigSkin
{
    /// <param name="find">Gives the sprite for a picture name of the rig; null leaves that picture out.</param>
    public RigSkin(Rig rig, Func<string, Sprite?> find) => Sprites = [.. rig.Pictures.Select(find)];

    /// <summary>In the order of <see cref="Rig.Pictures"/>.</summary>
    internal Sprite?[] Sprites { get; }
}
