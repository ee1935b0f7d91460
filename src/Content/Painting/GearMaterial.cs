using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

/// <summary>The material of gear of one tier: its colour, and the colours of its lit and shaded sides.</summary>
public sealed record GearMaterial(string Name, SKColor Main, SKColor Light, SKColor Dark)
{
    /// <summary>True when the ore breaks into crystals instead of nuggets.</summary>
    public bool HasCrystalOre => Name is not ("copper" or "iron");

    private static GearMaterial Create(string name, string main, string light, string dark) => new(name, Hex(main), Hex(light), Hex(dark));

    /// <summary>The materials in the order in which the hero gets them. From copper on, each has the name of its ore.</summary>
    public static readonly GearMaterial[] CraftingOrder =
    [
        Create("stick", "#b07a48", "#dcae74", "#74492f"),
        Create("stone", "#9d97a0", "#cfc9c9", "#645d6c"),
        Create("copper", "#e07a46", "#ffc08a", "#8a3a1e"),
        Create("iron", "#c3cad6", "#f4f7fb", "#5d6577"),
        Create("jade", "#4fd08e", "#c6ffdc", "#1f6e4a"),
        Create("ruby", "#ec3f5a", "#ffb3be", "#7a1426"),
        Create("frost", "#78dcff", "#eafcff", "#2f7ea6"),
        Create("amethyst", "#b56cff", "#efdcff", "#5a2c98"),
        Create("moon", "#9ec0ff", "#ffffff", "#4a5aa8"),
        Create("fire", "#e34b48", "#ffc77e", "#742638"),
        Create("nebula", "#8374ca", "#7eddd8", "#39376e"),
    ];

    /// <summary>The materials of crafted gear, and those of the sun, starlight and dawn sets.</summary>
    public static readonly GearMaterial[] All =
    [
        .. CraftingOrder,
        Create("sun", "#ffc23a", "#fff3b0", "#c4682a"),
        Create("starlight", "#a8c8f8", "#fffbe0", "#5a6fc0"),
        Create("dawn", "#ff9fb0", "#fff0cc", "#b8568a"),
    ];

    /// <summary>The ores in the cave's walls, by tier.</summary>
    public static readonly GearMaterial[] Ores = CraftingOrder[2..];

    // The stick has the colours of wood, and the sun set those of gold.
    public static readonly GearMaterial StickWood = Get("stick"), SunGold = Get("sun");

    public static GearMaterial Get(string name) => Array.Find(All, m => m.Name == name) ?? throw new ArgumentException($"No material \"{name}\".");
}
