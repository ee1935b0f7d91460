using Lampwarren.Content.Cat;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hero;

/// <summary>Finds the sprites of capes and lanterns.</summary>
public static class HeroGearTable
{
    /// <summary>Returns a layer of a cape by its name in the gear table, or null when there is none.</summary>
    public static Sprite? Wear(string? name) => AtlasManager.Instance.Find(name);

    /// <summary>Returns the sprite of a hanging lantern by the <c>Art</c> number in its table row.</summary>
    public static Sprite? GetLanternSprite(int art) =>
        art >= 0 && art < Lanterns.Names.Length ? AtlasManager.Instance.Find(LanternSpriteNames[art]) : null;

    private static readonly string[] LanternSpriteNames = [.. Lanterns.Names.Select((name, i) => $"lantern-{i:00}-{name}")];
}
