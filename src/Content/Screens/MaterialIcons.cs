using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Everything the hero can carry home: ore, ingots, the boss coin and what monsters leave behind.</summary>
public static partial class MaterialIcons
{
    private static readonly Tone Rock = Tone.Of("#85727c", "#ab979c", "#63525f"), Leaf = Tone.Of("#6fae4a"),
        Gold = Tone.Of("#ffd04a", "#fff0a6", "#dc9430");

    private static readonly SKColor Bark = Hex("#6b4632"), Mint = Hex("#8fe6c0"), Violet = Hex("#b06cff");

    /// <summary>
    /// Name in the sheet, the three colours, the shape standing on the rock and the sign on the ingot.
    /// </summary>
    private static readonly (string Word, int Tier, Tone Tone, Action<Dots, Tone> Ore, string Sign)[] Metals =
    [
        ("copper", 2, Tone.Of(Metal.Get("copper")), Nuggets,
            "..aaa../.aaaaa./aaaaaaa/aaaaaaa/aaaaaaa/.aaaaa./..aaa.."),
        ("iron", 3, Tone.Of(Metal.Get("iron")), Cubes,
            "aaaaaaa/aaaaaaa/......./......./......./aaaaaaa/aaaaaaa"),
        ("jade", 4, Tone.Of(Metal.Get("jade")), Pebble,
            "....aaa/..aaaaa/.aaaa.a/.aaa.a./aaa.aa./aaaaa../a.aa..."),
        ("ruby", 5, Tone.Of(Metal.Get("ruby")), CutGem,
            ".aaaaa./aaaaaaa/aaaaaaa/aaaaaaa/.aaaaa./..aaa../...a..."),
        ("frost", 6, Tone.Of(Metal.Get("frost")), Spires,
            "...a.../.a.a.a./..aaa../aaaaaaa/..aaa../.a.a.a./...a..."),
        ("amethyst", 7, Tone.Of(Metal.Get("amethyst")), Geode,
            "...a.../...a.../..aaa../..aaa../.aaaaa./.aaaaa./aaaaaaa"),
        ("moonlight", 8, Tone.Of(Metal.Get("moon")), MoonStone,
            "..aaaa./.aaa.../aaa..../aaa..../aaa...a/.aaaaaa/..aaaa."),
        ("fire", 9, Tone.Of(Metal.Get("fire")), Blaze,
            "...a.../..aa.../..aaa../.aaaaa./aaaaaaa/aaa.aaa/.aa.aa."),
        ("nebula", 10, Tone.Of(Metal.Get("nebula")), StarRock,
            "...a.../...a.../aaaaaaa/.aaaaa./..aaa../.aa.aa./.a...a."),
    ];

    private static readonly Dictionary<string, (string Colour, Action<Dots, Tone> Paint)> Drops = new()
    {
        ["mob-jelly"] = ("#b9a7ef", Jelly),
        ["mob-bat-wing"] = ("#7a6a8a", BatWing),
        ["mob-web"] = ("#eeeef4", Web),
        ["mob-spore"] = ("#c85a5a", Spore),
        ["mob-toad-slime"] = ("#8fd06a", ToadSlime),
        ["mob-petal"] = ("#f4a6c0", Petal),
        ["mob-sting"] = ("#f0d040", Sting),
        ["mob-wax"] = ("#f2c45a", Wax),
        ["mob-scorp-sting"] = ("#c0582e", ScorpionSting),
        ["mob-bone"] = ("#f0e6cc", Bone),
        ["mob-frost-fur"] = ("#e8f4ff", FrostFur),
        ["mob-crab-claw"] = ("#e0604a", CrabClaw),
        ["mob-wing-dust"] = ("#c8a8f0", WingDust),
        ["mob-golem-shard"] = ("#9090a8", GolemShard),
        ["mob-ash"] = ("#6a6070", Ash),
        ["mob-salamander-scale"] = ("#e0502a", Scale),
        ["mob-ghost-cloth"] = ("#e8ecf4", GhostCloth),
        ["rare-shell"] = ("#4f8a74", Shell),
        ["rare-glow-mushroom"] = ("#5ee0d0", Mushroom),
        ["rare-gold-honey"] = ("#ffb21a", Honey),
        ["rare-desert-eye"] = ("#e0902a", DesertEye),
        ["rare-eternal-ice"] = ("#8fdcff", EternalIce),
        ["rare-glow-core"] = ("#d090ff", GlowCore),
        ["rare-hellfire-heart"] = ("#ff3a2a", HellHeart),
        ["boss-slime-crown"] = ("#ffd04a", SlimeCrown),
        ["boss-gold-carrot"] = ("#ffa83a", GoldCarrot),
        ["boss-old-seed"] = ("#8a9a4a", OldSeed),
        ["boss-royal-jelly"] = ("#fff0c0", RoyalJelly),
        ["boss-amber-thorn"] = ("#ff9a2a", AmberThorn),
        ["boss-ice-crown"] = ("#9ad8ff", IceCrown),
        ["boss-crystal-horn"] = ("#c8b0ff", CrystalHorn),
        ["boss-twin-ember"] = ("#ff5a6a", TwinEmber),
    };

    /// <summary>Every icon by its sprite name, in the order of the bag.</summary>
    public static IEnumerable<AtlasSprite> All() =>
    [
        .. Metals.Select(m => Icon($"wall-ore-tier-{m.Tier}-{m.Word}-64", d => m.Ore(d, m.Tone))),
        .. Metals.Select(m => Icon($"ingot-{m.Tier}-{m.Word}-64", d => Ingot(d, m.Tone, m.Sign))),
        Icon("boss-token-64", d => Token(d, Gold)),
        .. Drops.Select(drop => Icon(drop.Key, d => drop.Value.Paint(d, Tone.Of(drop.Value.Colour)))),
    ];

    private static AtlasSprite Icon(string name, Action<Dots> paint) => UiIcons.Icon(name, paint);
}
