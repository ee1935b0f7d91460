using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>
/// Looks up rows of the gear tables. "Idx" is the number of a row; its key is a short name that is unique among the rows of one
/// type. While no tables are loaded, all methods return null or empty lists.
/// </summary>
public static partial class GearDB
{
    /// <summary>Row numbers of the gear that the hero starts with.</summary>
    public const int Stick = 10000, BasicCape = 20000, BasicLantern = 40000;

    // The types of gear, as the tables write them.
    public const string Weapon = "weapon";
    public const string Staff = "staff";
    public const string Armor = "armor";
    public const string Pick = "pick";
    public const string Lantern = "lantern";
    public const string Acc = "acc";

    private static readonly List<GearData> NoRows = [];

    /// <summary>The gear table. Its names and descriptions are in the player's language.</summary>
    public static Core.Tables.Gear? Gears
    {
        get
        {
            var table = RawGears;
            GearText.Ensure(table);
            return table;
        }
    }

    // GearText translates the rows of RawGears. It doesn't read Gears, because Gears itself calls GearText to translate the rows.
    internal static Core.Tables.Gear? RawGears => GetTable<Core.Tables.Gear>();
    internal static GearStaff? RawStaff => GetTable<GearStaff>();
    internal static GearAcc? RawAcc => GetTable<GearAcc>();

    public static GearData? Get(int idx) => Gears?.GetData(idx);

    public static GearData? Of(GearItem? item) => item == null ? null : Get(item.Idx);

    // These tables contain additional values for staffs, lanterns and accessories, under the same row numbers.
    public static GearStaffData? StaffOf(int idx) => RawStaff?.GetData(idx);

    public static GearLanternData? LanternOf(int idx) => GetTable<GearLantern>()?.GetData(idx);

    public static GearAccData? AccOf(int idx) => RawAcc?.GetData(idx);

    /// <summary>Returns the recipe that makes the piece of this row.</summary>
    public static GearCraftData? CraftOf(int resultIdx) => GetTable<GearCraft>()?.GetData(resultIdx);

    /// <summary>Returns a new list with all rows of a type, sorted by row number.</summary>
    public static List<GearData> OfType(string? type) => [.. Rows.Where(r => r.type == type).OrderBy(r => r.idx)];

    /// <summary>Returns the number of the row with this type and key, 0 for none.</summary>
    public static int IdxOf(string? type, string? key)
    {
        if (string.IsNullOrEmpty(key)) return 0;
        foreach (var row in Rows)
            if (row.type == type && row.key == key) return row.idx;
        return 0;
    }

    /// <summary>Finds the gear of a type that the forge makes at a tier. Tier 0 is the gear that the hero starts with.</summary>
    public static GearData? Chain(string? type, int tier)
    {
        foreach (var row in Rows)
        {
            if (row.type != type) continue;
            var isWanted = tier <= 0 ? row.source == "base" : row.source == "craft" && row.tier == tier;
            if (isWanted) return row;
        }
        return null;
    }

    public static int MaxTier(string? type)
    {
        var highest = 0;
        foreach (var row in Rows)
            if (row.type == type && row.source == "craft") highest = Math.Max(highest, row.tier);
        return highest;
    }

    /// <summary>Whether the hero started with this kind of piece.</summary>
    public static bool IsBase(GearItem? item) => Of(item)?.source == "base";

    /// <summary>Returns the materials of a recipe in their order. Skips entries that aren't written as "key:count".</summary>
    public static List<(string Key, int Count)> ParseMaterials(GearCraftData? recipe)
    {
        var materials = new List<(string, int)>();
        foreach (var text in recipe?.mats ?? [])
        {
            var colon = text.LastIndexOf(':');
            if (colon > 0 && int.TryParse(text.AsSpan(colon + 1), NumberStyles.Integer, CultureInfo.InvariantCulture, out var count))
                materials.Add((text[..colon], count));
        }
        return materials;
    }

    /// <summary>Returns the options that every piece of this gear has, null when its row names none.</summary>
    public static List<GearOption>? FixedOptions(GearData? row)
    {
        // Example: "atk:5,speed:3"
        var options = new List<GearOption>();
        foreach (var entry in (row?.opt_fix ?? "").Split(','))
        {
            var parts = entry.Split(':');
            if (parts.Length == 2 && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out var value))
                options.Add(new GearOption { Id = parts[0].Trim(), V = value });
        }
        return options.Count > 0 ? options : null;
    }

    public static Sprite? Sprite(string? name) => AtlasManager.Instance.Find(name);

    public static Sprite? Icon(GearData? row) => Sprite(row?.icon);

    public static Sprite? Icon(GearItem? item) => Icon(Of(item));

    /// <summary>Reads a colour such as "#ffb860". Returns a transparent one for any other text.</summary>
    public static Color Hex(string? text) => Color.Parse(text);

    private static List<GearData> Rows => Gears?.Rows ?? NoRows;

    private static T? GetTable<T>() where T : TableBase => TableManager.Instance.GetTable<T>();
}
