using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>The glow of a special weapon.</summary>
public sealed class WeaponAura : Component
{
    /// <summary>The hero attacks with the weapon.</summary>
    public bool Swinging { get; set; }

    /// <summary>The glow along the blade, once there is one.</summary>
    public SpriteView? Glow => null;

    /// <param name="rig">The hero's figure.</param>
    /// <param name="item">The part of it that shows what the hero holds.</param>
    public void Init(RigView rig, RigNode item)
    {
    }

    /// <summary>Null for a weapon without an aura.</summary>
    public void SetKind(string? name)
    {
    }

    /// <summary>The colour that the aura gives to slashes; false when it leaves them to the weapon.</summary>
    public bool Trail(out Color c)
    {
        c = Color.White;
        return false;
    }

    /// <summary>Particles where a blow lands.</summary>
    public void Burst(Vector2 p)
    {
    }
}
