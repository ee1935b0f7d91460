using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>
/// Translates the gear tables: writes names and descriptions in the player's language into the loaded rows, so that all other
/// code can simply read the rows.
/// </summary>
public static class GearText
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);

    /// <summary>The Korean texts that the tables contained when they were loaded, by localisation key.</summary>
    private static readonly Dictionary<string, string> KoreanTextsByKey = [];

    private static bool isListeningForLanguage, isReplacingTexts;
    private static Core.Tables.Gear? translatedTable;
    private static string? translationLang;

    /// <summary>Writes the texts in the player's language into all rows.</summary>
    public static void Apply()
    {
        if (isReplacingTexts) return; // Reading GearDB.Gears can call Apply. It mustn't begin again while it is running.
        isReplacingTexts = true;
        try
        {
            if (!isListeningForLanguage) Loc.Changed += Apply;
            isListeningForLanguage = true;
            // The method Ensure compares these values later, so that nothing is translated twice.
            translatedTable = GearDB.RawGears;
            translationLang = Loc.Lang;
            ReplaceAllTexts(TranslateOrKeep);
        }
        finally
        {
            isReplacingTexts = false;
        }
    }

    /// <summary>Translates all rows if the table or the language has changed since the last time.</summary>
    public static void Ensure(Core.Tables.Gear? table)
    {
        if (!isReplacingTexts && (table != translatedTable || Loc.Lang != translationLang)) Apply();
    }

    /// <summary>Writes the Korean texts back into all rows. Only tests need this.</summary>
    public static void Restore()
    {
        ReplaceAllTexts((key, currentText) => KoreanTextsByKey.GetValueOrDefault(key, currentText));
        translatedTable = null;
        translationLang = null;
    }

    /// <param name="getNewText">Returns the new text. Its arguments are the localisation key and the current text.</param>
    private static void ReplaceAllTexts(Func<string, string, string> getNewText)
    {
        foreach (var row in GearDB.RawGears?.Rows ?? [])
        {
            row.name = getNewText(GearData.GetTextKey(row.idx, "name"), row.name);
            row.desc = getNewText(GearData.GetTextKey(row.idx, "desc"), row.desc);
            row.label = getNewText(GearData.GetTextKey(row.idx, "label"), row.label);
        }
        foreach (var row in GearDB.RawStaff?.Rows ?? []) row.spell = getNewText(GearData.GetTextKey(row.idx, "spell"), row.spell);
        foreach (var row in GearDB.RawAcc?.Rows ?? [])
        {
            row.kind = getNewText(GearData.GetTextKey(row.idx, "kind"), row.kind);
            row.rush_text = getNewText(GearData.GetTextKey(row.idx, "rush"), row.rush_text);
        }
    }

    /// <summary>Returns the translation of a text. Empty texts stay empty, and texts without a translation stay Korean.</summary>
    private static string TranslateOrKeep(string key, string currentText)
    {
        KoreanTextsByKey.TryAdd(key, currentText);
        var authored = KoreanTextsByKey[key];
        return Loc.IsKorean || string.IsNullOrEmpty(authored) || !Loc.Has(key) ? authored : Loc.Get(key);
    }

    private static void Reset()
    {
        KoreanTextsByKey.Clear();
        isListeningForLanguage = false;
        isReplacingTexts = false;
        translatedTable = null;
        translationLang = null;
    }
}
