using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Materials;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>The colours of cells. They show how good an item is.</summary>
public static class BagTints
{
    /// <summary>Indices in <see cref="Tints"/>: of the highest ore tier, of rare materials and of materials from bosses.</summary>
    private const int LastTier = 10, RareIndex = 11, BossIndex = 12;

    /// <summary>Colours of a cell. The index is the gear's grade or the ore's tier. 0 is for ordinary items.</summary>
    private static readonly ImmutableArray<(Color Fill, Color Edge)> Tints =
    [
        (Hex(0xFFFFFF), Hex(0xECDBC9)), (Hex(0xF6F2EE), Hex(0xE3DAD1)), (Hex(0xFDF1E8), Hex(0xF0D2BD)), (Hex(0xF0F3F6), Hex(0xD5DDE4)),
        (Hex(0xEAF7F0), Hex(0xC3E6D3)), (Hex(0xFDECEF), Hex(0xF3C3CD)), (Hex(0xE9F5FC), Hex(0xC1E0F2)), (Hex(0xF3ECFB), Hex(0xDCCBF0)),
        (Hex(0xFAF6E2), Hex(0xEBE0A8)), (Hex(0xFFF0E4), Hex(0xF8CFB0)), (Hex(0xEFEDFB), Hex(0xD0CAF2)), (Hex(0xFFF6DF), Hex(0xF1DC9C)),
        (Hex(0xF7ECFB), Hex(0xE2C6EE)),
    ];

    /// <summary>Returns the colours of gear with this grade.</summary>
    public static (Color Fill, Color Edge) GetColors(int grade) => Tints[Math.Clamp(grade, 0, Tints.Length - 1)];

    public static (Color Fill, Color Edge) GetColors(MaterialCatalog.Def? material) => material switch
    {
        { Kind: MaterialCatalog.Kind.Ore or MaterialCatalog.Kind.Ingot } => GetColors(Math.Clamp(material.Tier, 1, LastTier)),
        { Kind: MaterialCatalog.Kind.Token } or { Rarity: MaterialCatalog.Rarity.Boss } => GetColors(BossIndex),
        { Rarity: MaterialCatalog.Rarity.Rare } => GetColors(RareIndex),
        _ => GetColors(0),
    };
}
