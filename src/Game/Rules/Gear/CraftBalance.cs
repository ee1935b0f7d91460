using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>The rules of the forge and of the options that gear carries.</summary>
public static partial class CraftBalance
{
    /// <summary>What the forge makes.</summary>
    public enum Cat
    {
        Pick = 0,
        Weapon = 1,
        Armor = 2,
    }

    /// <summary>What bare paws do: attack, mining power, and the time of one blow at a wall.</summary>
    public const int HandAttack = 5, BasePower = 10;
    public const float BaseMineSec = 0.4f;

    /// <summary>The gear kind of a category.</summary>
    public static string Type(Cat c) => c switch
    {
        Cat.Pick => GearDB.Pick,
        Cat.Weapon => GearDB.Weapon,
        _ => GearDB.Armor,
    };

    public static Cat CatOf(GearData? row) => row?.type switch
    {
        GearDB.Pick => Cat.Pick,
        GearDB.Armor => Cat.Armor,
        _ => Cat.Weapon,
    };

    /// <summary>The row of a category at a tier; tier 0 is what the hero starts with.</summary>
    public static GearData? Chain(Cat c, int g) => GearDB.Chain(Type(c), g);

    public static int MaxTier(Cat c) => GearDB.MaxTier(Type(c));

    /// <summary>How many random options a new piece of that tier gets.</summary>
    public static int OptionCount(Cat c, int g) => Chain(c, g)?.opt_count ?? 0;

    public static string Name(Cat c, int g) => Chain(c, g)?.name ?? c switch
    {
        Cat.Pick => Loc.Get("craft_no_pick"),
        Cat.Weapon => Loc.Get("craft_bare_hand"),
        _ => "",
    };

    public static string Name(Cat c, GearItem? piece) => GearDB.Of(piece)?.name is { Length: > 0 } name ? name : Name(c, 0);

    /// <summary>The main number of a row: attack, health or mining power. A staff hits like the weapon of its level.</summary>
    public static int Stat(GearData? row, int lv) => row?.type switch
    {
        null => 0,
        GearDB.Pick => row.mine,
        GearDB.Armor => row.hp,
        GearDB.Staff => GearDB.Chain(GearDB.Weapon, lv)?.atk ?? 0,
        _ => row.atk,
    };

    public static int Stat(Cat c, int g) => Chain(c, g) is { } row ? Stat(row, 0) : BareStat(c);

    public static int Stat(Cat c, GearItem? piece) => GearDB.Of(piece) is { } row ? Stat(row, piece!.Lv) : BareStat(c);

    public static string StatName(Cat c) => Loc.Get(c switch
    {
        Cat.Pick => "craft_opt_mine",
        Cat.Weapon => "craft_opt_atk",
        _ => "craft_opt_hp",
    });

    /// <summary>The few words on a piece's badge, such as its tier.</summary>
    public static string Label(GearItem? piece)
    {
        if (GearDB.Of(piece) is not { } row) return "";
        if (row.type != GearDB.Staff) return row.label;
        return piece!.Lv > 0 ? Loc.Get("craft_tier_n", piece.Lv) : "";
    }

    private static int BareStat(Cat c) => c switch
    {
        Cat.Pick => BasePower,
        Cat.Weapon => HandAttack,
        _ => 0,
    };
}
