/*
 * Holds a fixed table of cat looks, each giving a name, colours, a coat and optional clothes, hat,
 * extra, cape and held item. The table is built once, when the class is initialised, from colours
 * parsed by Hex and from shared ones such as Cream and Gold. Callers pick a look by its name, so
 * the names act as keys and must stay unique.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>The looks of the hero and of all cats in the camp.</summary>
public static class CatLooks
{
    /// <summary>
    /// These must stay above All: static fields are initialised in text order, so entries built
    /// earlier would get the default, fully transparent SKColor instead.
    /// </summary>
    private static readonly SKColor Snow = Hex("#fbf4ea"), Steel = Hex("#b9c6d8"), Brown = Hex("#5a3a30");

    /// <summary>
    /// Arguments go by position until an entry skips an optional one, and from there they are
    /// named. For example, crowd1 goes from Coat.Tuxedo straight to Hat: and so keeps the default
    /// dress.
    /// </summary>
    public static readonly Look[] All =
    [
        new("hero", Hex("#f2a65a"), Hex("#d9803f"), Cream, Hex("#3f8f7f"), Coat.Tabby, Cape: "cape-basic",
            Held: "sword-iron"),
        new("keeper", Hex("#a9a5ad"), Hex("#837d8c"), Snow, Hex("#6d86a8"), Coat.Tabby, Dress.Robe, Hex("#7d5a48"),
            Hex("#e0b36a"), Hat.Hood, Hex("#7d5a48"), Extra.Moustache, Held: "key", HeldTurn: 50),
        new("smith", Hex("#a8673f"), Hex("#7e4630"), Hex("#efc79a"), Hex("#a85a2a"), Coat.Tabby, Dress.Apron,
            Hex("#6a4b50"), Hex("#c9926a"), Hat.Bandana, Hex("#d3493f"), Extra.Scar, Held: "hammer"),
        new("trainer", Hex("#fbf1e2"), Hex("#5a4d5c"), Snow, Hex("#4a8a5a"), Coat.Patch, Dress.Belt, Hex("#f4ead8"),
            Hex("#463a4c"), Hat.Headband, Hex("#e0503f"), Held: "sword-stick"),
        new("potion", Hex("#f0dcc0"), Hex("#8a6258"), Hex("#fff4e0"), Hex("#4f9fd0"), Coat.Mask, Dress.Vest,
            Hex("#5fae6a"), Hex("#f4dc8a"), Hat.Leaf, Hex("#5fae6a"), Extra.Glasses, Held: "bottle", HeldTurn: 0),
        new("lantern", Hex("#5d5470"), Hex("#463d5c"), Hex("#8d83a4"), Gold, Coat.Plain, Dress.Vest, Hex("#3f6fa8"),
            Gold, Hat.LampCap, Hex("#c98a3f"), Held: "lamp", HeldTurn: 0),
        new("princess", Hex("#fff6ec"), Hex("#f3d9cf"), Hex("#fffdf6"), Hex("#4fa8d8"), Coat.Plain, Dress.Gown,
            Hex("#f28fae"), Hex("#fff0c8"), Hat.Tiara, Gold, Extra.Lashes),
        new("sword", Hex("#8fa3bd"), Hex("#677a99"), Snow, Hex("#e0a03a"), Coat.Tabby, Dress.Mail, Steel,
            Hex("#d3493f"), Hat.Plume, Hex("#d3493f"), Cape: "cape-ruby", Held: "sword-iron"),
        new("mage", Hex("#cdb9dd"), Hex("#a58cc0"), Hex("#f6eefb"), Hex("#8a4fd0"), Coat.Plain, Dress.Robe,
            Hex("#6a54b0"), Gold, Hat.Pointed, Hex("#6a54b0"), Held: "staff-star", HeldTurn: 34),
        new("crowd0", Hex("#fff4e4"), Hex("#ef9a50"), Hex("#fffaf0"), Hex("#5a8f4a"), Coat.Calico, Dress.Vest,
            Hex("#6fb5c9"), Cream),
        new("crowd1", Hex("#54495e"), Hex("#3f364a"), Snow, Hex("#8fc94f"), Coat.Tuxedo, Hat: Hat.Bow,
            HatColour: Hex("#e05a6a")),
        new("crowd2", Hex("#f6d9a8"), Hex("#e0b878"), Hex("#fff6e4"), Hex("#5a8fc0"), Coat.Plain, Dress.Gown,
            Hex("#8fc26a"), Cream, Hat.Flower, Hex("#ff9ab0"), Extra.Lashes),
        new("crowd3", Hex("#e58a4a"), Hex("#c0653a"), Cream, Hex("#4a7f5a"), Coat.Tabby, Dress.Apron, Hex("#f4ead8"),
            Hex("#e0503f"), Hat.Beret, Hex("#fff4e4")),
        new("crowd4", Hex("#efe0cc"), Hex("#6f5660"), Hex("#fff6e8"), Hex("#58b0dc"), Coat.Mask, Dress.Belt,
            Hex("#d86a5a"), Gold),
        new("crowd5", Hex("#9a7a62"), Hex("#74584a"), Hex("#ecd8bc"), Hex("#c98a2a"), Coat.Tabby, Dress.Vest,
            Hex("#d8a04a"), Brown, Hat.Straw, Hex("#f0cf7a"), Extra.Monocle),
    ];

    /// <summary>
    /// Scans the table from the start and returns the first match, so a later duplicate name would
    /// never be found. The comparison is case-sensitive, and a name with no entry, such as "crowd6"
    /// or "Hero", throws InvalidOperationException rather than giving a fallback look.
    /// </summary>
    public static Look Get(string name) => All.First(l => l.Name == name);
}
