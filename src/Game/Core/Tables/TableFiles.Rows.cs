namespace Lampwarren.Game.Core.Tables;

internal static partial class TableFiles
{
    private static LocalData TextOf(TsvRow row) => new()
    {
        key = row.Text("key"),
        ko = row.Text("ko"),
        en = row.Text("en"),
        ja = row.Text("ja"),
    };

    private static GearData GearOf(TsvRow row, string kind, Local texts)
    {
        var idx = row.Int("idx");
        return new()
        {
            idx = idx,
            type = kind,
            key = row.Text("key"),
            name = Korean(texts, idx, "name"),
            desc = Korean(texts, idx, "desc"),
            source = row.Text("source"),
            tier = row.Int("tier"),
            grade = row.Int("grade"),
            label = Korean(texts, idx, "label"),
            atk = row.Int("atk"),
            hp = row.Int("hp"),
            mine = row.Int("mine"),
            mine_sec = row.Float("mine_sec"),
            mine_tier = row.Int("mine_tier"),
            opt_count = row.Int("opt_count"),
            opt_lv = row.Int("opt_lv"),
            icon = row.Text("icon"),
            art = row.Text("art"),
            art_front = row.Text("art_front"),
            art_back = row.Text("art_back"),
            trail = row.Text("trail"),
            trail_final = row.Text("trail_final"),
            aura = row.Text("aura"),
            opt_fix = row.Text("opt_fix"),
        };
    }

    private static GearCraftData CraftOf(TsvRow row) => new()
    {
        idx = row.Int("idx"),
        result = row.Int("idx"),
        need = row.Int("need"),
        mats = row.Texts("mats"),
    };

    private static GearAccData AccOf(TsvRow row, Local texts) => new()
    {
        idx = row.Int("idx"),
        kind = Korean(texts, row.Int("idx"), "kind"),
        fix = row.Text("fix"),
        fix_v = row.Floats("fix_v"),
        pet = row.Text("pet"),
        skill = row.Text("skill"),
        skill_type = row.Text("skill_type"),
        every = row.Float("every"),
        cd = row.Float("cd"),
        range = row.Float("range"),
        v = row.Floats("v"),
        rush_text = Korean(texts, row.Int("idx"), "rush"),
    };

    private static GearLanternData LanternOf(TsvRow row) => new()
    {
        idx = row.Int("idx"),
        region = row.Text("region"),
        art_no = row.Int("art_no"),
        light_in = row.Int("light_in"),
        light_out = row.Int("light_out"),
        bright = row.Int("bright"),
        dark = row.Int("dark"),
        color = row.Text("color"),
        ab_chance = row.Float("ab_chance"),
        ab_value = row.Float("ab_value"),
        ab_every = row.Int("ab_every"),
        ab_time = row.Float("ab_time"),
        ab_range = row.Float("ab_range"),
        ab_value2 = row.Float("ab_value2"),
        ab_grip = row.Float("ab_grip"),
    };

    private static GearStaffData StaffOf(TsvRow row, Local texts) => new()
    {
        idx = row.Int("idx"),
        spell = Korean(texts, row.Int("idx"), "spell"),
        mana = row.Int("mana"),
    };

    /// <summary>The rows carry their Korean texts; those are written beside the other languages.</summary>
    private static string Korean(Local texts, int idx, string field) => texts.GetData(GearData.TextKey(idx, field))?.ko.Replace("\\n", "\n") ?? "";
}
