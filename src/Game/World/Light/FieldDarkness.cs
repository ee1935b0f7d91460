using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.World.Light;

/// <summary>The dark of the cave and the lights in it.</summary>
public sealed class FieldDarkness : Component
{
    private static readonly StaticReset Resets = new(() => (VigOn, VigR0, VigR1, VigA) = (true, 140, 360, 1));

    /// <summary>The dark closes in around the hero: clear within the first radius, full from the second on.</summary>
    public static bool VigOn { get; set; } = true;
    public static float VigR0 { get; set; } = 140;
    public static float VigR1 { get; set; } = 360;
    public static float VigA { get; set; } = 1;

    /// <summary>The light around the hero is that of the worn lantern.</summary>
    public static void VigReset()
    {
        var worn = LanternBalance.Worn;
        VigOn = true;
        VigR0 = worn?.In ?? LanternBalance.NoneIn;
        VigR1 = worn?.Out ?? LanternBalance.NoneOut;
        VigA = 1;
    }

    public void Init(GameField f)
    {
    }
}
