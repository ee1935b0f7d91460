using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>The glow of a special weapon.</summary>
public sealed class WeaponAura : Component
{
    /// <param name="rig">The hero's figure.</param>
    /// <param name="item">The part of it that shows what the hero holds.</param>
    public void Init(RigView rig, RigNode item)
    {
    }

    /// <summary>Null for a weapon without an aura.</summary>
    public void SetKind(string? name)
    {
    }
}
