using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Paints the icons of all materials: ores, ingots, the boss coin, monster drops and wall materials.</summary>
// All icons are 32 × 32 pixels of the art. Coordinates start at the upper left. "t" is always the tone: the icon's colour and its light and dark
// shades. The outline is added afterwards.
public static partial class MaterialIcons
{
    private static readonly Tone Rock = Tone.Of("#85727c", "#ab979c", "#63525f"), Leaf = Tone.Of("#6fae4a"),
        Gold = Tone.Of("#ffd04a", "#fff0a6", "#dc9430");

    private static readonly SKColor Bark = Hex("#6b4632"), Mint = Hex("#8fe6c0"), Violet = Hex("#b06cff");

    /// <summary>"Name" is part of the sprite names. "Ore" paints the metal's ore on a rock. Each "a" of "Symbol" is a pixel on the ingot.</summary>
    private static readonly (string Name, int Tier, Tone Tone, Action<Dots, Tone> Ore, string Symbol)[] Metals =
    [
        ("copper", 2, Tone.Of(GearMaterial.Get("copper")), PaintNuggets, "..aaa../.aaaaa./aaaaaaa/aaaaaaa/aaaaaaa/.aaaaa./..aaa.."),
        ("iron", 3, Tone.Of(GearMaterial.Get("iron")), PaintCubes, "aaaaaaa/aaaaaaa/......./......./......./aaaaaaa/aaaaaaa"),
        ("jade", 4, Tone.Of(GearMaterial.Get("jade")), PaintPebble, "....aaa/..aaaaa/.aaaa.a/.aaa.a./aaa.aa./aaaaa../a.aa..."),
        ("ruby", 5, Tone.Of(GearMaterial.Get("ruby")), PaintCutGem, ".aaaaa./aaaaaaa/aaaaaaa/aaaaaaa/.aaaaa./..aaa../...a..."),
        ("frost", 6, Tone.Of(GearMaterial.Get("frost")), PaintCrystalSpikes, "...a.../.a.a.a./..aaa../aaaaaaa/..aaa../.a.a.a./...a..."),
        ("amethyst", 7, Tone.Of(GearMaterial.Get("amethyst")), PaintGeode, "...a.../...a.../..aaa../..aaa../.aaaaa./.aaaaa./aaaaaaa"),
        ("moonlight", 8, Tone.Of(GearMaterial.Get("moon")), PaintMoonStone, "..aaaa./.aaa.../aaa..../aaa..../aaa...a/.aaaaaa/..aaaa."),
        ("fire", 9, Tone.Of(GearMaterial.Get("fire")), PaintFlameOre, "...a.../..aa.../..aaa../.aaaaa./aaaaaaa/aaa.aaa/.aa.aa."),
        ("nebula", 10, Tone.Of(GearMaterial.Get("nebula")), PaintStarRock, "...a.../...a.../aaaaaaa/.aaaaa./..aaa../.aa.aa./.a...a."),
    ];

    private static readonly Dictionary<string, (string Colour, Action<Dots, Tone> Paint)> Drops = new()
    {
        ["mob-jelly"] = ("#b9a7ef", PaintJelly),
        ["mob-bat-wing"] = ("#7a6a8a", PaintBatWing),
        ["mob-web"] = ("#eeeef4", PaintWeb),
        ["mob-spore"] = ("#c85a5a", PaintSpore),
        ["mob-toad-slime"] = ("#8fd06a", PaintToadSlime),
        ["mob-petal"] = ("#f4a6c0", PaintPetal),
        ["mob-sting"] = ("#f0d040", PaintBeeSting),
        ["mob-wax"] = ("#f2c45a", PaintWax),
        ["mob-scorp-sting"] = ("#c0582e", PaintScorpionSting),
        ["mob-bone"] = ("#f0e6cc", PaintBone),
        ["mob-frost-fur"] = ("#e8f4ff", PaintFrostFur),
        ["mob-crab-claw"] = ("#e0604a", PaintCrabClaw),
        ["mob-wing-dust"] = ("#c8a8f0", PaintWingDust),
        ["mob-golem-shard"] = ("#9090a8", PaintGolemShard),
        ["mob-ash"] = ("#6a6070", PaintAsh),
        ["mob-salamander-scale"] = ("#e0502a", PaintSalamanderScale),
        ["mob-ghost-cloth"] = ("#e8ecf4", PaintGhostCloth),
        ["rare-shell"] = ("#4f8a74", PaintShell),
        ["rare-glow-mushroom"] = ("#5ee0d0", PaintMushroom),
        ["rare-gold-honey"] = ("#ffb21a", PaintHoney),
        ["rare-desert-eye"] = ("#e0902a", PaintDesertEye),
        ["rare-eternal-ice"] = ("#8fdcff", PaintEternalIce),
        ["rare-glow-core"] = ("#d090ff", PaintGlowCore),
        ["rare-hellfire-heart"] = ("#ff3a2a", PaintHellHeart),
        ["boss-slime-crown"] = ("#ffd04a", PaintSlimeCrown),
        ["boss-gold-carrot"] = ("#ffa83a", PaintGoldCarrot),
        ["boss-old-seed"] = ("#8a9a4a", PaintOldSeed),
        ["boss-royal-jelly"] = ("#fff0c0", PaintRoyalJelly),
        ["boss-amber-thorn"] = ("#ff9a2a", PaintAmberThorn),
        ["boss-ice-crown"] = ("#9ad8ff", PaintIceCrown),
        ["boss-crystal-horn"] = ("#c8b0ff", PaintCrystalHorn),
        ["boss-twin-ember"] = ("#ff5a6a", PaintTwinEmber),
    };

    /// <summary>Creates all icons except those of the wall materials, in the order in which the bag shows them.</summary>
    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        .. Metals.Select(m => CreateIcon($"wall-ore-tier-{m.Tier}-{m.Name}-64", d => m.Ore(d, m.Tone))),
        .. Metals.Select(m => CreateIcon($"ingot-{m.Tier}-{m.Name}-64", d => PaintIngot(d, m.Tone, m.Symbol))),
        CreateIcon("boss-token-64", d => PaintBossCoin(d, Gold)),
        .. Drops.Select(drop => CreateIcon(drop.Key, d => drop.Value.Paint(d, Tone.Of(drop.Value.Colour)))),
    ];

    private static AtlasSprite CreateIcon(string name, Action<Dots> paint) => UiIcons.CreateIcon(name, paint);
}
