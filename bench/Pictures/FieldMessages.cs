using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>All messages that appear over the field, in the present language. In the game it would take hours to see them all.</summary>
internal static class FieldMessages
{
    public static string[] GetBannerTexts() =>
    [
        .. WorldRegions.All.Select(static r => Loc.Get(r.NameKey)),
        .. new[] { "blink", "guard", "rain", "sweep" }.Select(static a => Loc.Get("shrine_altar_" + a) + " · " + Loc.Get($"shrine_altar_{a}_tip")),
        .. BossFightTest.AllBossIds.Select(static b => GetTextWithBossName("bossfx_retreat", b)),
        // Only the two bosses of hell can flee from their sites.
        .. BossFightTest.AllBossIds[^2..].Select(static b => GetTextWithBossName("shrine_boss_fled", b)),
        .. GetTexts("shrine_h3_waves", "shrine_h3_clear", "shrine_crystal_gate_open", "shrine_fire_gate_open", "lostbag_faint_camp", "lostbag_faint_drop",
            "lostbag_faint_lost", "lostbag_faint_lost_new", "lostbag_kept", "lostbag_kept_old", "lostbag_revived"),
        TextIcon.Sand + Loc.Get("field_sandstorm_soon"), TextIcon.Heat + Loc.Get("field_heatwave_soon"),
    ];

    public static string[] GetToastTexts() =>
    [
        // The numbers in the texts are examples.
        Loc.Get("hero_trip_start", 5, Loc.Get("hero_buff_atk", 10) + " · " + Loc.Get("hero_buff_hp", 10)), Loc.Get("hero_bless_start", 3, 30),
        Loc.Get("hud_mission_done_bless", MissionBalance.RewardText(MissionBalance.Get(40)!.Reward)),
        .. GetTexts("hero_trip_end", "hero_bless_end", "hud_mission_all_done", "save_unreadable", "save_fails", "save_works", "save_came", "save_beside",
            "save_kept", "hud_potion_none"),
    ];

    /// <summary>Returns the messages that <see cref="FieldText"/> shows inside the cave, beside the hero or a thing.</summary>
    public static string[] GetTextsFloatingInCave() =>
    [
        TextIcon.Sand + Loc.Get("shrine_sand_hint"), TextIcon.Heat + Loc.Get("shrine_heat_hint"),
        .. new[] { "h1", "h2", "h3" }.Select(static s => Loc.Get("shrine_hell_site_hint", Loc.Get("shrine_site_" + s))),
        .. new[] { "shrine_crystal_gate_hint", "shrine_fire_gate_hint", "shrine_wave_n", "shrine_wave_clear", "shrine_hell_awake", "shrine_frost_awake",
            "shrine_forest_awake", "shrine_statue_n", "shrine_guard_wave", "shrine_spirit_brazier_n" }.Select(static k => Loc.Get(k, 2, 4)),
        .. new[] { "shrine_bush_left", "shrine_altar_left", "shrine_spirit_left" }.Select(static k => Loc.Get(k, 2)),
        .. Enumerable.Range(1, 9).Select(static n => Loc.Get("hero_need_pick", HeroMiner.PickName(n))),
        .. GetTexts("shrine_brazier_hint", "shrine_brazier_reset", "shrine_brazier_all", "shrine_vines_gone", "shrine_altar_broken", "bossfx_twins_flee",
            "elite_rage", "lostbag_taken", "field_bag_full", "hero_wall_hard", "hero_wall_unbreakable", "hero_water_ahead", "hero_lava_ahead"),
    ];

    private static IEnumerable<string> GetTexts(params string[] keys) => keys.Select(Loc.Get);

    /// <summary>Returns a text that contains the name of a boss. In Korean, the particle after the name depends on its last letter.</summary>
    private static string GetTextWithBossName(string key, string boss)
    {
        var name = Loc.Get("bossname_" + boss);
        return Loc.Get(key, BossBalance.GetNameInSentence(name), TrainBalance.Josa(name, "이", "가"));
    }
}
