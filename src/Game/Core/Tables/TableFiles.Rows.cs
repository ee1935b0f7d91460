/*
 * Turns one parsed row at a time into the data objects that ReadAllTables collects into tables. A
 * gear row always yields a GearData and, depending on its file and its "mats" cell, further
 * objects with the same idx, which is what links them across tables. An absent column or empty
 * cell becomes empty or 0, while a malformed number throws and stops the reading. Texts must be
 * read and loaded before any gear row is converted.
 */
namespace Lampwarren.Game.Core.Tables;

// Converts the rows of the authored files to rows of the tables.
internal static partial class TableFiles
{
    /// <summary>
    /// Keeps a written "\n" as two characters; GetKoreanText and Loc.Get turn it into a line break
    /// when they look the text up.
    /// </summary>
    private static LocalData CreateText(TsvRow row) => new()
    {
        key = row.GetText("key"),
        ko = row.GetText("ko"),
        en = row.GetText("en"),
        ja = row.GetText("ja"),
    };

    /// <summary>
    /// The kind comes from the file's name after "Tables/", not from a column.
    /// </summary>
    private static GearData CreateGear(TsvRow row, string kind, Local texts)
    {
        var idx = row.GetInt("idx");
        return new()
        {
            idx = idx,
            type = kind,
            key = row.GetText("key"),
            // At first, the names and descriptions are Korean. GearText translates them when the player's language is known.
            name = GetKoreanText(texts, idx, "name"),
            desc = GetKoreanText(texts, idx, "desc"),
            source = row.GetText("source"),
            tier = row.GetInt("tier"),
            grade = row.GetInt("grade"),
            label = GetKoreanText(texts, idx, "label"),
            atk = row.GetInt("atk"),
            hp = row.GetInt("hp"),
            mine = row.GetInt("mine"),
            mine_sec = row.GetFloat("mine_sec"),
            mine_tier = row.GetInt("mine_tier"),
            opt_count = row.GetInt("opt_count"),
            opt_lv = row.GetInt("opt_lv"),
            icon = row.GetText("icon"),
            art = row.GetText("art"),
            art_front = row.GetText("art_front"),
            art_back = row.GetText("art_back"),
            trail = row.GetText("trail"),
            trail_final = row.GetText("trail_final"),
            aura = row.GetText("aura"),
            opt_fix = row.GetText("opt_fix"),
        };
    }

    /// <summary>
    /// Called only for rows whose "mats" cell has text. A cell "a:2,b:1" gives the two entries
    /// "a:2" and "b:1", with the counts still attached.
    /// </summary>
    private static GearCraftData CreateRecipe(TsvRow row) => new()
    {
        idx = row.GetInt("idx"),
        result = row.GetInt("idx"),
        need = row.GetInt("need"),
        mats = row.GetTexts("mats"),
    };

    /// <summary>
    /// An empty "fix_v" or "v" cell gives an empty list, not three zeros.
    /// </summary>
    private static GearAccData CreateAccessory(TsvRow row, Local texts) => new()
    {
        idx = row.GetInt("idx"),
        kind = GetKoreanText(texts, row.GetInt("idx"), "kind"),
        fix = row.GetText("fix"),
        fix_v = row.GetFloats("fix_v"),
        pet = row.GetText("pet"),
        skill = row.GetText("skill"),
        skill_type = row.GetText("skill_type"),
        every = row.GetFloat("every"),
        cd = row.GetFloat("cd"),
        range = row.GetFloat("range"),
        v = row.GetFloats("v"),
        rush_text = GetKoreanText(texts, row.GetInt("idx"), "rush"),
    };

    /// <summary>
    /// Unlike the names of gear, the region is taken straight from its cell, without a look-up in
    /// the texts.
    /// </summary>
    private static GearLanternData CreateLantern(TsvRow row) => new()
    {
        idx = row.GetInt("idx"),
        region = row.GetText("region"),
        art_no = row.GetInt("art_no"),
        light_in = row.GetInt("light_in"),
        light_out = row.GetInt("light_out"),
        bright = row.GetInt("bright"),
        dark = row.GetInt("dark"),
        color = row.GetText("color"),
        ab_chance = row.GetFloat("ab_chance"),
        ab_value = row.GetFloat("ab_value"),
        ab_every = row.GetInt("ab_every"),
        ab_time = row.GetFloat("ab_time"),
        ab_range = row.GetFloat("ab_range"),
        ab_value2 = row.GetFloat("ab_value2"),
        ab_grip = row.GetFloat("ab_grip"),
    };

    private static GearStaffData CreateStaff(TsvRow row, Local texts) => new()
    {
        idx = row.GetInt("idx"),
        spell = GetKoreanText(texts, row.GetInt("idx"), "spell"),
        mana = row.GetInt("mana"),
    };

    /// <summary>
    /// For idx 12 and "name" this looks up "gear_12_name". A missing text gives "" without an
    /// error.
    /// </summary>
    private static string GetKoreanText(Local texts, int idx, string field) => texts.GetData(GearData.GetTextKey(idx, field))?.ko.Replace("\\n", "\n") ?? "";
}
