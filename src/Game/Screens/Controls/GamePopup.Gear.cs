using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Screens.Controls;

// Colours, icons and names of gear.
public abstract partial class GamePopup
{
    private static readonly (Color Edge, Color Light, Color Mid)[] ColorsByTier =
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

    /// <summary>Returns the colours of a gear tier: a strong one for edges, a light one for fills, and one between them.</summary>
    public static (Color Edge, Color Light, Color Mid) GetTierColors(int tier) => ColorsByTier[tier > 0 && tier < ColorsByTier.Length ? tier : 0];

    /// <summary>Returns the icon of the gear that is crafted at a tier. Tier 0 is the gear that the hero starts with.</summary>
    public static Sprite? GearSprite(CraftBalance.Cat category, int tier) => GearDB.Icon(CraftBalance.Chain(category, tier));

    /// <summary>Returns the icon of a piece that the player owns. The category is only there to match the method above.</summary>
    public static Sprite? GearSprite(CraftBalance.Cat category, GearItem? item) => GearDB.Icon(item);

    protected static string GearName(CraftBalance.Cat category, GearItem? item) => CraftBalance.Name(category, item);
}
