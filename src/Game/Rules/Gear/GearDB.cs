using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>Every question about gear rows goes through here. Without tables the answer is "nothing".</summary>
public static partial class GearDB
{
    /// <summary>What the hero starts with.</summary>
    public const int Stick = 10000, BasicCape = 20000, BasicLantern = 40000;

    public const string Weapon = "weapon";
    public const string Staff = "staff";
    public const string Armor = "armor";
    public const string Pick = "pick";
    public const string Lantern = "lantern";
    public const string Acc = "acc";

    /// <summary>The gear rows in the player's language.</summary>
    public static Core.Tables.Gear? Gears => RawGears;

    internal static Core.Tables.Gear? RawGears => Table<Core.Tables.Gear>();
    internal static GearStaff? RawStaff => Table<GearStaff>();
    internal static GearAcc? RawAcc => Table<GearAcc>();

    public static GearData? Get(int idx) => Gears?.GetData(idx);

    public static GearStaffData? StaffOf(int idx) => RawStaff?.GetData(idx);

    public static GearLanternData? LanternOf(int idx) => Table<GearLantern>()?.GetData(idx);

    public static GearAccData? AccOf(int idx) => RawAcc?.GetData(idx);

    /// <summary>The recipe that makes this gear row.</summary>
    public static GearCraftData? CraftOf(int resultIdx) => Table<GearCraft>()?.GetData(resultIdx);

    /// <summary>A new list of every row of a kind, by idx.</summary>
    public static List<GearData> OfType(string? type) => [];

    /// <summary>The first row with this kind and key, 0 for none.</summary>
    public static int IdxOf(string? type, string? key) => 0;

    /// <summary>The row of a kind's crafting chain at a tier; tier 0 is what the hero starts with.</summary>
    public static GearData? Chain(string? type, int tier) => null;

    /// <summary>The highest tier that the forge makes of a kind.</summary>
    public static int MaxTier(string? type) => 0;

    /// <summary>The materials of a recipe in order.</summary>
    public static List<(string Key, int Count)> Mats(GearCraftData? craft) => [];

    private static T? Table<T>() where T : TableBase => TableManager.Instance.GetTable<T>();
}
