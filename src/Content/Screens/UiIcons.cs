/*
 * Turns tables of names and drawing instructions into sprites for the atlas. CreateSprites goes
 * through Icons and then Potions and hands each entry to CreateIcon, which makes an empty canvas,
 * lets the painter draw on it, adds the outline and wraps the result. Painters only draw on the
 * canvas they receive and return nothing. The tones declared here are shared by the painters in
 * all parts of the class. To add an icon, write a painter and list it in Icons.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Paints the icons of the screens: training, goods, potions and buttons, and the small icons in texts.</summary>
// All icons are 32 × 32 pixels of the art. Coordinates start at the upper left. The outline is added afterwards.
public static partial class UiIcons
{
    /// <summary>
    /// Each tone lists main, light and dark, in this order. Painters use the light one for
    /// highlights and the dark one for shade, so a change here recolours every icon that uses the
    /// tone.
    /// </summary>
    private static readonly Tone Steel = Tone.Of("#c9d3e0", "#ffffff", "#7f8ea8"), Wood = Tone.Of("#a86c44", "#d49a68", "#74452f"),
            Gold = Tone.Of("#ffd04a", "#fff0a6", "#dc9430"),
        Red = Tone.Of("#e8505a", "#ffb0a8", "#a8304e"), Blue = Tone.Of("#4f9dff", "#b0e0ff", "#2c60c0"),
            Green = Tone.Of("#6fbf4a", "#c8ee8a", "#3f8440"),
        Paper = Tone.Of("#f6e0b4", "#fff6dc", "#cfa676"), Violet = Tone.Of("#a878f0", "#e2ccff", "#6a44b0"),
            Pink = Tone.Of("#f2609c", "#ffc0dc", "#b0347c"),
        Fur = Tone.Of("#f2a65a", "#ffd296", "#c9743a"), Teal = Tone.Of("#3f8f9c", "#86ccd0", "#2a6478");

    private static readonly SKColor Night = Hex("#3a2c44");

    /// <summary>
    /// Names go into the sprites unchanged. A painter may appear under several names, as PaintMap
    /// does for a mission and a button, and each entry then becomes a sprite of its own. A name
    /// listed twice would give two sprites with that name. Lambdas supply the extra arguments of
    /// shared painters and run only when the icon is painted. The symbols for PaintManaDrop are 7
    /// rows of 7 characters, divided by slashes, where "a" marks a painted pixel.
    /// </summary>
    private static readonly (string Name, Action<Dots> Paint)[] Icons =
    [
        // Training.
        ("icon-skill-combo", PaintClaws), ("icon-skill-power", PaintPawPunch), ("icon-skill-attack-speed", PaintSwiftSword),
        ("icon-skill-move-speed", PaintWingBoot), ("icon-skill-crit-chance", PaintTarget), ("icon-skill-crit-damage", PaintExclamationStar),
        ("icon-skill-mana-max", d => PaintManaDrop(d, isFull: true, Green, "...a.../...a.../...a.../aaaaaaa/...a.../...a.../...a...")),
        ("icon-skill-mana-regen", d => PaintManaDrop(d, isFull: true, Teal, "..aaa../.a....a/a...aaa/a....a./a....../.a...a./..aaa..")),
        ("icon-skill-mana-thrift", d => PaintManaDrop(d, isFull: false, Gold, "......./......./......./aaaaaaa/......./......./.......")),

        // Goods.
        ("HUD_Icon_Goods_Gem", PaintGem), ("wing-feather", PaintFeather),

        // Small icons in texts.
        ("icon-status-magic", PaintMagicSparks), ("icon-status-crown", PaintCrown), ("icon-status-rage", PaintAngryFace),
        ("icon-hazard-sandstorm", PaintSandstorm), ("icon-hazard-heatwave", PaintHeatwave), ("icon-map-torch", PaintTorch),
        ("icon-map-lost-bag", PaintLostBag), ("icon-map-abandoned-house", PaintOldHouse), ("icon-map-dense", PaintMonsterCrowd),
        ("icon-reward-boss-accessory", PaintAmulet), ("icon-reward-blessing", PaintSpirit), ("icon-shop-sprout", PaintSprout),
        ("icon-mission-den", PaintMonsterDen), ("icon-goods-gem", PaintGem), ("icon-tab-attack", d => PaintSword(d, degrees: 45, Red)),
        ("icon-tab-body", PaintPaw), ("icon-tab-magic", PaintSpellBook),

        // Missions, rewards and the bubble that announces a fight.
        ("icon-mission-map", PaintMap), ("icon-mission-pin", PaintMapPin), ("icon-mission-scroll", PaintScroll), ("icon-reward-frame", PaintWingedFrameWithCat),
        ("icon-reward-gift", PaintGift), ("Explore_icon_Battle", PaintCrossedSwords),

        // Options.
        ("icon-option-music", PaintMusicNotes), ("icon-option-sound", PaintBell), ("icon-option-vibration", PaintVibratingPhone),
        ("icon-option-language", PaintSpeechBubbles),

        // Buttons.
        ("btn-bag", PaintBackpack), ("btn-gear", PaintSwordAndShield), ("btn-map", PaintMap), ("btn-shop", PaintShop), ("btn-options", PaintCog),
        ("btn-ad", PaintAdTv), ("btn-close", PaintCross), ("btn-lock", PaintLock), ("btn-check", PaintCheck), ("btn-arrow", PaintArrow),
        ("btn-dash", PaintSpeedArrows), ("btn-plus", PaintPlus), ("btn-forge", PaintAnvil), ("btn-furnace", PaintFurnace), ("btn-camp", PaintCampfire),
        ("btn-pickaxe", PaintPickaxe), ("btn-cape", PaintCape), ("btn-lantern", PaintLantern), ("btn-pin", PaintMapPin),
        ("btn-heart", PaintHeart), ("btn-boss", PaintTotem), ("icon-staff-random", PaintRandomMagicStaff),

        // Benefits of shop packs.
        ("perk-smelt", d => PaintWithPlus(d, PaintFurnace)), ("perk-waypoint", d => PaintWithPlus(d, PaintMapPin)),
        ("perk-bag", d => PaintWithPlus(d, PaintBackpack)),
        ("perk-ore", d => PaintWithPlus(d, PaintOre)), ("perk-vein", PaintOreVein), ("perk-store", d => PaintChestWithArrow(d, Green, pointsDown: true)),
        ("perk-take", d => PaintChestWithArrow(d, Gold, pointsDown: false)), ("perk-remote", PaintWingedChest), ("perk-noads", PaintTicket),
        ("perk-noads-all", PaintSleepingTv),
    ];

    /// <summary>
    /// Potions differ only in colours and symbol, so they are rows of data for PaintPotion instead
    /// of painters of their own. Each symbol has 6 rows of 7 characters, one row fewer than those
    /// of the mana skills. The Id becomes part of the sprite's name: "heal" gives "potion-heal".
    /// </summary>
    private static readonly (string Id, string Light, string Dark, string Symbol)[] Potions =
    [
        ("heal", "#FF5F78", "#B8314A", ".aa.aa./aaaaaaa/aaaaaaa/.aaaaa./..aaa../...a..."),
        ("power", "#FF8F3A", "#B85618", "...a.../..aaa../.aaaaa./aaaaaaa/..aaa../..aaa.."),
        ("swift", "#FFD23F", "#C08F12", "...aaa./..aaa../.aaaaa./...aa../..aa.../..a...."),
        ("wind", "#52D494", "#1F8A58", "..aaa../.a...a./.....a./aaaaaa./......./aaaa..."),
        ("mana", "#4F9DFF", "#2456B8", "...a.../..aaa../..aaa../.aaaaa./.aaaaa./..aaa.."),
    ];

    /// <summary>
    /// The collection is filled completely before it is returned, so all painting happens during
    /// the call, and a second call paints everything again. Icons come first, then potions, in the
    /// order of their tables.
    /// </summary>
    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        .. Icons.Select(s => CreateIcon(s.Name, s.Paint)),
        .. Potions.Select(p => CreateIcon("potion-" + p.Id, d => PaintPotion(d, p.Light, p.Dark, p.Symbol))),
    ];

    /// <summary>
    /// Public, so that other classes can make an icon with the same canvas, outline and pivot from
    /// their own painter.
    /// </summary>
    public static AtlasSprite CreateIcon(string name, Action<Dots> paint)
    {
        // Every icon gets a fresh canvas, so nothing carries over from the one before. Painters
        // use fixed coordinates for 32 × 32 pixels, so a different size would not scale their
        // drawings.
        var d = new Dots(IconBrush.IconSizePx, IconBrush.IconSizePx);
        paint(d);
        // The outline follows what has been painted, so it must come after the painter has
        // finished.
        return new AtlasSprite(name, Picture.PivotInMiddle(d.Outline()));
    }
}
