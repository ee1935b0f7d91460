using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Screens.Controls;

// What all screens ask about gear.
public abstract partial class GamePopup
{
    private static readonly (Color Edge, Color Light, Color Mid)[] Tiers =
    [
        (Hex(0xC9A88F), Hex(0xFFF7E6), Hex(0xF3E4CF)),
        (Hex(0x8C8478), Hex(0xF6F3EE), Hex(0xE0DBD2)),
        (Hex(0xC0612E), Hex(0xFFF0E4), Hex(0xF5CDB0)),
        (Hex(0x5F7894), Hex(0xEEF3F8), Hex(0xCDD9E6)),
        (Hex(0x2F9E68), Hex(0xEAFAF1), Hex(0xBFEAD3)),
        (Hex(0xD23A55), Hex(0xFFF0F2), Hex(0xF8C6CF)),
        (Hex(0x2AA6D8), Hex(0xEAF8FF), Hex(0xBDE9FB)),
        (Hex(0x9150E0), Hex(0xF5EEFF), Hex(0xDCCAF8)),
        (Hex(0x6F7FE0), Hex(0xF1F3FF), Hex(0xD9DEFF)),
        (Hex(0xE8820C), Hex(0xFFF6E0), Hex(0xFFE2A0)),
        (Hex(0xB04FE0), Hex(0xFBF0FF), Hex(0xF2D6FF)),
    ];

    /// <summary>The strong colour of a gear tier, the light one for fills, and one between them.</summary>
    public static (Color Edge, Color Light, Color Mid) Tier(int t) => Tiers[t > 0 && t < Tiers.Length ? t : 0];

    /// <summary>The icon of what is forged at a tier; 0 is what everybody starts with.</summary>
    public static Sprite? GearSprite(CraftBalance.Cat c, int g) => GearDB.Icon(CraftBalance.Chain(c, g));

    /// <summary>The icon of an owned piece, whatever its category.</summary>
    public static Sprite? GearSprite(CraftBalance.Cat c, GearItem? item) => GearDB.Icon(item);

    protected static string GearName(CraftBalance.Cat c, GearItem? item) => CraftBalance.Name(c, item);
}
