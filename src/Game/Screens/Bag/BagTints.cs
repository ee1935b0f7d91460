using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Materials;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>The colours of cells: how good a thing is can be seen without reading.</summary>
public static class BagTints
{
    private const int LastTier = 10, Rare = 11, Boss = 12;

    /// <summary>By tier or grade; the first is for what has none.</summary>
    private static readonly ImmutableArray<(Color Fill, Color Edge)> Tints =
    [
        (Hex(0xFFFFFF), Hex(0xECDBC9)), (Hex(0xF6F2EE), Hex(0xE3DAD1)), (Hex(0xFDF1E8), Hex(0xF0D2BD)), (Hex(0xF0F3F6), Hex(0xD5DDE4)),
        (Hex(0xEAF7F0), Hex(0xC3E6D3)), (Hex(0xFDECEF), Hex(0xF3C3CD)), (Hex(0xE9F5FC), Hex(0xC1E0F2)), (Hex(0xF3ECFB), Hex(0xDCCBF0)),
        (Hex(0xFAF6E2), Hex(0xEBE0A8)), (Hex(0xFFF0E4), Hex(0xF8CFB0)), (Hex(0xEFEDFB), Hex(0xD0CAF2)), (Hex(0xFFF6DF), Hex(0xF1DC9C)),
        (Hex(0xF7ECFB), Hex(0xE2C6EE)),
    ];

    /// <summary>Of gear, by its grade.</summary>
    public static (Color Fill, Color Edge) Of(int grade) => Tints[Math.Clamp(grade, 0, Tints.Length - 1)];

    public static (Color Fill, Color Edge) Of(MaterialCatalog.Def? material) => material switch
    {
        { Kind: MaterialCatalog.Kind.Ore or MaterialCatalog.Kind.Ingot } => Of(Math.Clamp(material.Tier, 1, LastTier)),
        { Kind: MaterialCatalog.Kind.Token } or { Rarity: MaterialCatalog.Rarity.Boss } => Of(Boss),
        { Rarity: MaterialCatalog.Rarity.Rare } => Of(Rare),
        _ => Of(0),
    };
}
