using Lampwarren.Content.Cat;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hero;

/// <summary>The pictures of what a hero can wear.</summary>
public static class HeroGearTable
{
    /// <summary>A layer of a cape, by the name in its gear row; null when there is none.</summary>
    public static Sprite? Wear(string? name) => AtlasManager.Instance.Find(name);

    /// <summary>A lantern as it hangs, by the <c>Art</c> number of its row.</summary>
    public static Sprite? Lantern(int art) =>
        art >= 0 && art < Lanterns.Names.Length ? AtlasManager.Instance.Find(LanternSpriteNames[art]) : null;

    private static readonly string[] LanternSpriteNames = [.. Lanterns.Names.Select((name, i) => $"lantern-{i:00}-{name}")];
}
