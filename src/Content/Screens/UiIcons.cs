using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Signs of the screens: training, goods, marks inside texts, potions and buttons.</summary>
public static partial class UiIcons
{
    private static readonly Tone
        Steel = Tone.Of("#c9d3e0", "#ffffff", "#7f8ea8"), Wood = Tone.Of("#a86c44", "#d49a68", "#74452f"),
            Gold = Tone.Of("#ffd04a", "#fff0a6", "#dc9430"),
        Red = Tone.Of("#e8505a", "#ffb0a8", "#a8304e"), Blue = Tone.Of("#4f9dff", "#b0e0ff", "#2c60c0"),
            Green = Tone.Of("#6fbf4a", "#c8ee8a", "#3f8440"),
        Paper = Tone.Of("#f6e0b4", "#fff6dc", "#cfa676"), Violet = Tone.Of("#a878f0", "#e2ccff", "#6a44b0"),
            Pink = Tone.Of("#f2609c", "#ffc0dc", "#b0347c"),
        Fur = Tone.Of("#f2a65a", "#ffd296", "#c9743a"), Teal = Tone.Of("#3f8f9c", "#86ccd0", "#2a6478");

    private static readonly SKColor Night = Hex("#3a2c44");

    private static readonly (string Name, Action<Dots> Paint)[] Signs =
    [
        // Training.
        ("icon-skill-combo", Claws), ("icon-skill-power", PawPunch), ("icon-skill-attack-speed", SwiftSword),
        ("icon-skill-move-speed", WingBoot), ("icon-skill-crit-chance", Target), ("icon-skill-crit-damage", Burst),
        ("icon-skill-mana-max", d => Mana(d, 1, Green, "...a.../...a.../...a.../aaaaaaa/...a.../...a.../...a...")),
        ("icon-skill-mana-regen", d => Mana(d, 1, Teal, "..aaa../.a....a/a...aaa/a....a./a....../.a...a./..aaa..")),
        ("icon-skill-mana-thrift", d => Mana(d, .5f, Gold, "......./......./......./aaaaaaa/......./......./.......")),

        // Goods.
        ("HUD_Icon_Goods_Gem", Gem), ("wing-feather", Feather),

        // Inside texts.
        ("icon-status-magic", Magic), ("icon-status-crown", Crown), ("icon-status-rage", Rage),
        ("icon-hazard-sandstorm", Sandstorm), ("icon-hazard-heatwave", Heatwave), ("icon-map-torch", Torch),
        ("icon-map-lost-bag", LostBag), ("icon-map-abandoned-house", OldHouse), ("icon-map-dense", Crowd),
        ("icon-reward-boss-accessory", Amulet), ("icon-reward-blessing", Blessing), ("icon-shop-sprout", Sprout),
        ("icon-mission-den", Den), ("icon-goods-gem", Gem), ("icon-tab-attack", d => Sword(d, 45, Red)),
        ("icon-tab-body", Paw), ("icon-tab-magic", SpellBook),

        // Missions, rewards and the fight bubble.
        ("icon-mission-map", Map), ("icon-mission-pin", Pin), ("icon-mission-scroll", Scroll), ("icon-reward-frame", Frame),
        ("icon-reward-gift", Gift), ("Explore_icon_Battle", Battle),

        // Options.
        ("icon-option-music", Notes), ("icon-option-sound", Bell), ("icon-option-vibration", Buzz),
        ("icon-option-language", Speech),

        // Buttons.
        ("btn-bag", Backpack), ("btn-gear", Gear), ("btn-map", Map), ("btn-shop", Shop), ("btn-options", Cog),
        ("btn-ad", AdTv), ("btn-close", Cross), ("btn-lock", Lock), ("btn-check", Check), ("btn-arrow", Arrow),
        ("btn-dash", Dash), ("btn-plus", Plus), ("btn-forge", Anvil), ("btn-furnace", Furnace), ("btn-camp", Campfire),
        ("btn-pickaxe", Pickaxe), ("btn-cape", Cape), ("btn-lantern", Lantern), ("btn-pin", Pin),
        ("btn-heart", Heart), ("btn-boss", Totem), ("icon-staff-random", AnyStaff),

        // What packs add.
        ("perk-smelt", d => More(d, Furnace)), ("perk-waypoint", d => More(d, Pin)), ("perk-bag", d => More(d, Backpack)),
        ("perk-ore", d => More(d, Ore)), ("perk-vein", Vein), ("perk-store", d => Trunk(d, Green, down: true)),
        ("perk-take", d => Trunk(d, Gold, down: false)), ("perk-remote", WingedTrunk), ("perk-noads", Ticket), ("perk-noads-all", SleepingTv),
    ];

    /// <summary>Potion, its two colours and the sign on the glass.</summary>
    private static readonly (string Id, string Light, string Dark, string Sign)[] Potions =
    [
        ("heal", "#FF5F78", "#B8314A", ".aa.aa./aaaaaaa/aaaaaaa/.aaaaa./..aaa../...a..."),
        ("power", "#FF8F3A", "#B85618", "...a.../..aaa../.aaaaa./aaaaaaa/..aaa../..aaa.."),
        ("swift", "#FFD23F", "#C08F12", "...aaa./..aaa../.aaaaa./...aa../..aa.../..a...."),
        ("wind", "#52D494", "#1F8A58", "..aaa../.a...a./.....a./aaaaaa./......./aaaa..."),
        ("mana", "#4F9DFF", "#2456B8", "...a.../..aaa../..aaa../.aaaaa./.aaaaa./..aaa.."),
    ];

    public static IEnumerable<AtlasSprite> All() =>
    [
        .. Signs.Select(s => Icon(s.Name, s.Paint)),
        .. Potions.Select(p => Icon("potion-" + p.Id, d => Potion(d, p.Light, p.Dark, p.Sign))),
    ];

    public static AtlasSprite Icon(string name, Action<Dots> paint)
    {
        var d = new Dots(IconBrush.Size, IconBrush.Size);
        paint(d);
        return new AtlasSprite(name, Picture.PivotInMiddle(d.Outline()));
    }
}
