using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>The power of the worn lantern.</summary>
public sealed class HeroLanternPower : Component
{
    private static readonly StaticReset Resets = new(() => Stealth = false);

    /// <summary>Monsters don't see the hero.</summary>
    public static bool Stealth { get; private set; }

    /// <summary>Whether the lantern takes a blow in the hero's place.</summary>
    public bool TryBlock(Vector2 from) => false;

    /// <summary>The hero is about to hit a monster or a boss: the lantern may change how.</summary>
    public void BeforeHit(IFoe target, ref int dmg, ref bool crit, ref float critMul)
    {
    }

    /// <summary>The hit landed.</summary>
    public void AfterHit(IFoe target, int final, bool crit)
    {
    }
}
