using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>Turns a worn staff into spells.</summary>
public sealed class HeroStaff : Component
{
    /// <summary>The key of the worn staff, or null.</summary>
    public string? Kind { get; set; }
}
