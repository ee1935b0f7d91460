using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>The companions that come with worn accessories.</summary>
public sealed class HeroPets : Component
{
    private static readonly StaticReset Resets = new(() => Hidden = false);

    /// <summary>A cutscene doesn't want them in the picture.</summary>
    public static bool Hidden { get; set; }

    public bool DoubleOre() => false;
}
