using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>Turns a worn staff into spells.</summary>
public sealed class HeroStaff : Component
{
    /// <summary>The key of the worn staff, or null.</summary>
    public string? Kind { get; set; }

    /// <summary>How far its spells reach, in design pixels.</summary>
    public float RangePx => Kind == "bubble" ? 240 : 330;

    /// <summary>A spell is being cast.</summary>
    public bool Casting => false;

    /// <summary>Begins a spell when a target is in range and the mana suffices.</summary>
    /// <param name="atk">The hero's attack.</param>
    public bool TryCast(int atk) => false;

    public void Step(float dt)
    {
    }

    /// <summary>Ends the cast; what it called up already goes on.</summary>
    public void Cancel()
    {
    }
}
