using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Save;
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

    private static readonly List<GearData> None = [];

    /// <summary>The gear rows in the player's language.</summary>
    public static Core.Tables.Gear? Gears
    {
        get
        {
            var table = RawGears;
            GearText.Ensure(table);
            return table;
        }
    }

    internal static Core.Tables.Gear? RawGears => Table<Core.Tables.Gear>();
    internal static GearStaff? RawStaff => Table<GearStaff>();
    internal static GearAcc? RawAcc => Table<GearAcc>();

    public static GearData? Get(int idx) => Gears?.GetData(idx);

    public static GearData? Of(GearItem? item) => item == null ? null : Get(item.Idx);

    public static GearStaffData? StaffOf(int idx) => RawStaff?.GetData(idx);

    public static GearLanternData? LanternOf(int idx) => Table<GearLantern>()?.GetData(idx);

    public static GearAccData? AccOf(int idx) => RawAcc?.GetData(idx);

    /// <summary>The recipe that makes this gear row.</summary>
    public static GearCraftData? CraftOf(int resultIdx) => Table<GearCraft>()?.GetData(resultIdx);

    /// <summary>A new list of every row of a kind, by idx.</summary>
    public static List<GearData> OfType(string? type) =>
        [.. Rows.Where(r => r.type == type).OrderBy(r => r.idx)];

    /// <summary>The first row with this kind and key, 0 for none.</summary>
    public static int IdxOf(string? type, string? key)
    {
        if (string.IsNullOrEmpty(key)) return 0;
        foreach (var row in Rows)
            if (row.type == type && row.key == key) return row.idx;
        return 0;
    }

    /// <summary>The row of a kind's crafting chain at a tier; tier 0 is what the hero starts with.</summary>
    public static GearData? Chain(string? type, int tier)
    {
        foreach (var row in Rows)
            if (row.type == type && (tier <= 0 ? row.source == "base" : row.source == "craft" && row.tier == tier)) return row;
        return null;
    }

    /// <summary>The highest tier that the forge makes of a kind.</summary>
    public static int MaxTier(string? type)
    {
        var highest = 0;
        foreach (var row in Rows)
            if (row.type == type && row.source == "craft") highest = Math.Max(highest, row.tier);
        return highest;
    }

    /// <summary>The piece is one that the hero starts with.</summary>
    public static bool IsBase(GearItem? item) => Of(item)?.source == "base";

    /// <summary>The materials of a recipe in order; entries that aren't "key:count" are left out.</summary>
    public static List<(string Key, int Count)> Mats(GearCraftData? craft)
    {
        var mats = new List<(string, int)>();
        foreach (var text in craft?.mats ?? [])
        {
            var colon = text.LastIndexOf(':');
            if (colon > 0 && int.TryParse(text.AsSpan(colon + 1), NumberStyles.Integer, CultureInfo.InvariantCulture, out var count))
                mats.Add((text[..colon], count));
        }
        return mats;
    }

    /// <summary>The options that every piece of a row has, null when the row names none.</summary>
    public static List<GearOption>? FixedOptions(GearData? row)
    {
        var options = new List<GearOption>();
        foreach (var entry in (row?.opt_fix ?? "").Split(','))
        {
            var parts = entry.Split(':');
            if (parts.Length == 2 && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out var value))
                options.Add(new GearOption { Id = parts[0].Trim(), V = value });
        }
        return options.Count > 0 ? options : null;
    }

    /// <summary>The atlas sprite of that name, null while there is none.</summary>
    public static Sprite? Sprite(string? name) => AtlasManager.Instance.Find(name);

    public static Sprite? Icon(GearData? row) => Sprite(row?.icon);

    public static Sprite? Icon(GearItem? item) => Icon(Of(item));

    /// <summary>A colour such as "#ffb860"; clear for anything else.</summary>
    public static Color Hex(string? text) => Color.Parse(text);

    private static List<GearData> Rows => Gears?.ListData ?? None;

    private static T? Table<T>() where T : TableBase => TableManager.Instance.GetTable<T>();
}
