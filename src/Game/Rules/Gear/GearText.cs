using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>
/// Writes the texts of the player's language into the loaded gear rows, so that everybody else simply reads the rows.
/// </summary>
public static class GearText
{
    private static readonly StaticReset Resets = new(Reset);

    /// <summary>The texts that the rows came with, by text key, as first seen.</summary>
    private static readonly Dictionary<string, string> Authored = [];

    private static bool hooked, applying;
    private static Core.Tables.Gear? appliedTable;
    private static string? appliedLang;

    /// <summary>Runs one pass over all rows now.</summary>
    public static void Apply()
    {
        if (applying) return;
        applying = true;
        try
        {
            if (!hooked) Loc.Changed += Apply;
            hooked = true;
            appliedTable = GearDB.RawGears;
            appliedLang = Loc.Lang;
            Write(Translated);
        }
        finally
        {
            applying = false;
        }
    }

    /// <summary>Runs a pass when the table or the language is another than at the last one.</summary>
    public static void Ensure(Core.Tables.Gear? table)
    {
        if (!applying && (table != appliedTable || Loc.Lang != appliedLang)) Apply();
    }

    /// <summary>Gives all rows their authored texts back.</summary>
    public static void Restore()
    {
        Write((key, now) => Authored.GetValueOrDefault(key, now));
        appliedTable = null;
        appliedLang = null;
    }

    /// <summary>Gives every text of every row anew, from its key and what stands there now.</summary>
    private static void Write(Func<string, string, string> text)
    {
        foreach (var row in GearDB.RawGears?.ListData ?? [])
        {
            row.name = text(GearData.GetTextKey(row.idx, "name"), row.name);
            row.desc = text(GearData.GetTextKey(row.idx, "desc"), row.desc);
            row.label = text(GearData.GetTextKey(row.idx, "label"), row.label);
        }
        foreach (var row in GearDB.RawStaff?.ListData ?? []) row.spell = text(GearData.GetTextKey(row.idx, "spell"), row.spell);
        foreach (var row in GearDB.RawAcc?.ListData ?? [])
        {
            row.kind = text(GearData.GetTextKey(row.idx, "kind"), row.kind);
            row.rush_text = text(GearData.GetTextKey(row.idx, "rush"), row.rush_text);
        }
    }

    /// <summary>An empty text stays empty, and a text that nobody translated stays as it was authored.</summary>
    private static string Translated(string key, string now)
    {
        Authored.TryAdd(key, now);
        var authored = Authored[key];
        return Loc.IsKorean || string.IsNullOrEmpty(authored) || !Loc.Has(key) ? authored : Loc.Get(key);
    }

    private static void Reset()
    {
        Authored.Clear();
        hooked = applying = false;
        appliedTable = null;
        appliedLang = null;
    }
}
