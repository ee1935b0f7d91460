using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>
/// The rules of the forge and of gear options (bonuses). Gear comes in tiers: tier 0 is the gear that the hero starts with, and each
/// tier above is made in the forge.
/// </summary>
public static partial class CraftBalance
{
    /// <summary>The categories of gear that the forge makes. "Cat" is short for "category".</summary>
    public enum Cat
    {
        Pick = 0,
        Weapon = 1,
        Armor = 2,
    }

    /// <summary>Attack of a hero without a weapon.</summary>
    public const int HandAttack = 5;

    /// <summary>Mining power of a hero without a pick, and the seconds between two of his hits at a wall.</summary>
    public const int BasePower = 10;
    public const float BaseMineSec = 0.4f;

    /// <summary>Returns the type that the gear table uses for a category.</summary>
    public static string Type(GearCategory category) => category switch
    {
        GearCategory.Pick => GearDB.Pick,
        GearCategory.Weapon => GearDB.Weapon,
        _ => GearDB.Armor,
    };

    /// <summary>Returns the category of a row. Staffs and all gear that the forge doesn't make count as weapons.</summary>
    public static GearCategory CatOf(GearData? row) => row?.type switch
    {
        GearDB.Pick => GearCategory.Pick,
        GearDB.Armor => GearCategory.Armor,
        _ => GearCategory.Weapon,
    };

    public static GearData? Chain(GearCategory category, int tier) => GearDB.Chain(Type(category), tier);

    public static int MaxTier(GearCategory category) => GearDB.MaxTier(Type(category));

    public static int OptionCount(GearCategory category, int tier) => Chain(category, tier)?.opt_count ?? 0;

    public static string Name(GearCategory category, int tier) => Chain(category, tier)?.name ?? category switch
    {
        GearCategory.Pick => Loc.Get("craft_no_pick"),
        GearCategory.Weapon => Loc.Get("craft_bare_hand"),
        _ => "",
    };

    public static string Name(GearCategory category, GearItem? piece) => GearDB.Of(piece)?.name is { Length: > 0 } name ? name : Name(category, 0);

    /// <summary>
    /// Returns the main value of a piece: attack, health or mining power. A staff has the attack of the forged weapon whose tier
    /// equals the staff's grade.
    /// </summary>
    public static int Stat(GearData? row, int staffGrade) => row?.type switch
    {
        null => 0,
        GearDB.Pick => row.mine,
        GearDB.Armor => row.hp,
        GearDB.Staff => GearDB.Chain(GearDB.Weapon, staffGrade)?.atk ?? 0,
        _ => row.atk,
    };

    public static int Stat(GearCategory category, int tier) => Chain(category, tier) is { } row ? Stat(row, 0) : GetMainStatWithoutGear(category);

    public static int Stat(GearCategory category, GearItem? piece) =>
        GearDB.Of(piece) is { } row ? Stat(row, piece!.Lv) : GetMainStatWithoutGear(category);

    public static string StatName(GearCategory category) => Loc.Get(category switch
    {
        GearCategory.Pick => "craft_opt_mine",
        GearCategory.Weapon => "craft_opt_atk",
        _ => "craft_opt_hp",
    });

    /// <summary>Returns the short text on the badge of a piece, such as its tier.</summary>
    public static string Label(GearItem? piece)
    {
        if (GearDB.Of(piece) is not { } row) return "";
        if (row.type != GearDB.Staff) return row.label;
        return piece!.Lv > 0 ? Loc.Get("craft_tier_n", piece.Lv) : "";
    }

    private static int GetMainStatWithoutGear(GearCategory category) => category switch
    {
        GearCategory.Pick => BasePower,
        GearCategory.Weapon => HandAttack,
        _ => 0,
    };
}
