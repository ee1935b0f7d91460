using System.Collections.Immutable;

namespace Lampwarren.Game.Rules.Missions;

public static partial class MissionBalance
{
    /// <summary>
    /// All missions in order. Each row is: chapter | title | hint | icon | goal | reward.
    /// The goal begins with its type. "mats" asks for materials that are in the bag. Its part "camp:2" makes it count as done once
    /// the camp has level 2, because growing the camp uses the materials up. "mine" counts the material that is collected during
    /// the mission.
    /// Saves contain the index of the current mission. Add new rows only at the end: inserting or removing a row anywhere else sends
    /// the players behind it to another mission, unless old saves are converted.
    /// </summary>
    public static ImmutableArray<string> Table { get; } =
    [
        "1|mission_title_01|mission_hint_01|-|mats dirt:10 stone:10 camp:2|bag copper:3",
        "1|mission_build_camp_2|mission_hint_02|FIRE|camp 2|gems 3",
        "1|mission_title_02|mission_hint_03|pick1|gear pick 1|bag stone:5",
        "1|mission_title_03|mission_hint_04|-|gear weapon 1|bag stone:5",
        "1|mission_title_04|mission_hint_05|-|gear armor 1|bag stone:5",
        "1|mission_title_05|mission_hint_06|-|mats stone:30 copper:12 camp:3|bag copper:3",
        "1|mission_build_camp_3|mission_hint_07|FIRE|camp 3|gems 3",
        "1|mission_title_06|mission_hint_08|FURN|mats i_copper:3|bag copper:3",
        "1|mission_title_07|mission_hint_09|pick2|gear pick 2|bag copper:3",

        "2|mission_title_08|mission_hint_10|-|gear weapon 2|bag copper:3",
        "2|mission_title_09|mission_hint_11|-|gear armor 2|bag stone:10 bless",
        "2|mission_title_10|mission_hint_12|face:slime|boss slime 1|bag copper:3",
        "2|mission_title_11|mission_hint_13|FIGHT|kill 15|bless",
        "2|mission_title_12|mission_hint_14|-|mine iron:40|bag iron:4",
        "2|mission_title_13|mission_hint_15|FURN|mats i_iron:10|bag iron:4",
        "2|mission_title_14|mission_hint_16|pick3|gear pick 3|bag iron:4",
        "2|mission_title_15|mission_hint_17|-|gear weapon 3|bag iron:4",
        "2|mission_title_16|mission_hint_18|-|gear armor 3|bag stone:10",
        "2|mission_title_17|mission_hint_19|face:mine|boss mine 1|bag copper:3",
        "2|mission_title_18|mission_hint_20|-|mats stone:40 dirt:20 camp:4|bag copper:3",
        "2|mission_title_19|mission_hint_20|FURN|mats i_copper:4 camp:4|bag copper:3",
        "2|mission_build_camp_4|camplv_add_atk5|FIRE|camp 4|gems 5 feathers 2",

        "3|mission_title_20|mission_hint_21|map|region moss|feathers 1",
        "3|mission_title_21|mission_hint_22|pin|wp 1|feathers 2",
        "3|mission_title_22|mission_hint_23|-|mats moss:50 dirt:20 camp:5|bag iron:4",
        "3|mission_title_23|mission_hint_23|FURN|mats i_iron:8 camp:5|bag iron:4",
        "3|mission_build_camp_5|mission_hint_24|FIRE|camp 5|gems 5",

        "4|mission_title_24|mission_hint_25|FURN|mats i_jade:4|bag moss:10",
        "4|mission_title_25|mission_hint_26|-|gear weapon 4|bag jade:5",
        "4|mission_title_26|mission_hint_27|-|gear armor 4|bag jade:5",
        "4|mission_title_27|mission_hint_28|face:moss|boss moss 1|bag iron:4",
        "4|mission_title_28|mission_hint_29|map|region hive|feathers 1",
        "4|mission_title_29|bossdata_area_queen|face:queen|boss queen 1|bag jade:5",
        "4|mission_title_30|mission_hint_30|pick4|gear pick 4|bag jade:5",
        "4|mission_title_31||FIGHT|kill 20 region:hive|bag jade:5",
        "4|mission_title_32|mission_hint_31|-|mats moss:60 honey:30 camp:6|bag jade:5",
        "4|mission_title_33|mission_hint_31|FURN|mats i_jade:10 camp:6|bag jade:5",
        "4|mission_build_camp_6|camplv_add_furnace2|FIRE|camp 6|gems 5",

        "5|mission_title_34|mission_hint_32|map|region desert|feathers 1",
        "5|mission_title_35||FIGHT|kill 20 region:desert|bless",
        "5|mission_title_36|mission_hint_33|face:slime|boss slime 2|bag ruby:6",
        "5|mission_title_37|mission_hint_34|-|gear weapon 5|bag ruby:6",
        "5|mission_title_38|mission_hint_35|-|gear armor 5|bag ruby:6",
        "5|mission_title_39|mission_hint_36|face:crystal|boss crystal 1|bag ruby:6",
        "5|mission_title_40|mission_hint_37|-|mats sand:80 stone:60 camp:7|bag ruby:6",
        "5|mission_title_41|mission_hint_37|FURN|mats i_ruby:8 camp:7|bag ruby:6",
        "5|mission_build_camp_7|mission_hint_38|FIRE|camp 7|gems 8 feathers 3",
        "5|mission_title_42|mission_hint_39|pick5|gear pick 5|bag ruby:6",

        "6|mission_title_43|mission_hint_40|map|region ice|feathers 1",
        "6|mission_title_44|mission_hint_41|-|mats ice:100 sand:60 camp:8|bag frost:7",
        "6|mission_title_45|mission_hint_42|FURN|mats i_frost:12 camp:8|bag frost:7",
        "6|mission_build_camp_8|mission_hint_43|FIRE|camp 8|gems 8",
        "6|mission_title_46|mission_hint_44|-|gear weapon 6|bag frost:7",
        "6|mission_title_47|mission_hint_45|-|gear armor 6|bag frost:7",
        "6|mission_title_48|mission_hint_46|face:penguin|boss penguin 1|bag frost:7",

        "7|mission_title_49|mission_hint_47|-|mats ice:120 sand:80 camp:9|bag ruby:6",
        "7|mission_title_50|mission_hint_48|FIGHT|kill 1 elite|bag ruby:6",
        "7|mission_title_51|mission_hint_47|FURN|mats i_ruby:10 i_frost:10 camp:9|bag ruby:6",
        "7|mission_build_camp_9|camplv_add_furnace3|FIRE|camp 9|gems 8",
        "7|mission_title_52|mission_hint_49|pick6|gear pick 6|bag ruby:6",

        "8|mission_title_53|mission_hint_50|map|region crystal|feathers 1",
        "8|mission_title_54||FIGHT|kill 30 region:crystal|bless",
        "8|mission_title_55|mission_hint_51|-|gear weapon 7|bag amethyst:8",
        "8|mission_title_56|mission_hint_52|-|gear armor 7|bag amethyst:8",
        "8|mission_title_altar_1|mission_hint_altar|map|altar 1|bag amethyst:4",
        "8|mission_title_altar_2|mission_hint_altar|map|altar 2|bag amethyst:4",
        "8|mission_title_altar_3|mission_hint_altar|map|altar 3|bag amethyst:4",
        "8|mission_title_altar_4|mission_hint_altar|map|altar 4|bag amethyst:4",
        "8|mission_title_57|mission_hint_53|face:sanctuary|boss sanctuary 1|bag amethyst:8",
        "8|mission_title_58|mission_hint_54|-|mats stone:250 moss:60 camp:10|bag amethyst:8",
        "8|mission_title_59|mission_hint_55|FURN|mats i_amethyst:15 camp:10|bag amethyst:8",
        "8|mission_build_camp_10|mission_hint_56|FIRE|camp 10|gems 10 feathers 4",
        "8|mission_title_60|mission_hint_57|pick7|gear pick 7|bag amethyst:8",

        "9|mission_title_61|mission_hint_58|-|mats stone:300 camp:11|bag moon:9",
        "9|mission_title_63|mission_hint_60|-|gear weapon 8|bag moon:9",
        "9|mission_title_64|mission_hint_60|-|gear armor 8|bag moon:9",
        "9|mission_title_65|mission_hint_58|FURN|mats i_amethyst:15 i_moon:15 camp:11|bag moon:9",
        "9|mission_build_camp_11|mission_hint_61|FIRE|camp 11|gems 10",
        "9|mission_title_66|mission_hint_62|pick8|gear pick 8|bag moon:9",

        "10|mission_title_67|mission_hint_63|map|region hell|feathers 1",
        "10|mission_title_frost_1|mission_hint_frost|map|frost 1|bag frost:7",
        "10|mission_title_frost_2|mission_hint_frost|map|frost 2|bag frost:7",
        "10|mission_title_68|mission_hint_fire|FIGHT|kill 30 region:hell|bag fire:10",
        "10|mission_title_69|mission_hint_64|-|gear weapon 9|bag fire:10",
        "10|mission_title_70|mission_hint_65|-|gear armor 9|bag fire:10",
        "10|mission_title_spirit_1|mission_hint_spirit|map|spirit 1|bag fire:4",
        "10|mission_title_spirit_2|mission_hint_spirit|map|spirit 2|bag fire:4",
        "10|mission_title_spirit_3|mission_hint_spirit|map|spirit 3|bag fire:4",
        "10|mission_title_71|bossdata_area_twins|face:twins|boss twins 1|bag fire:10",
        "10|mission_title_72|mission_hint_66|-|mats lava:250 camp:12|bag fire:10",
        "10|mission_title_73|mission_hint_66|FURN|mats i_moon:20 i_fire:25 camp:12|bag fire:10",
        "10|mission_build_camp_12|mission_hint_camp12|FIRE|camp 12|gems 10",
        "10|mission_title_74|mission_hint_67|pick9|gear pick 9|bag fire:10",

        "11|mission_title_75|mission_hint_68|-|mats lava:300 stone:99 camp:13|bag nebula:12",
        "11|mission_title_76|mission_hint_68|FURN|mats i_fire:20 i_nebula:25 camp:13|bag nebula:12",
        "11|mission_title_77|mission_hint_69|-|gear any 10|bless",
        "11|mission_title_78|mission_hint_70|face:mine|boss mine 2|bag nebula:12",
        "11|mission_title_50|mission_hint_71|FIGHT|kill 1 elite|bless",
        "11|mission_title_79|mission_hint_70|face:crystal|boss crystal 2|bag nebula:12",
        "11|mission_title_80|mission_hint_71|FIGHT|kill 40|bless",
        "11|mission_title_81|mission_hint_70|face:sanctuary|boss sanctuary 2|bag nebula:12",
        "11|mission_build_camp_13|mission_hint_72|FIRE|camp 13|gems 20 feathers 5",
    ];

    /// <summary>The rows of the table as objects, at the same index.</summary>
    public static ImmutableArray<Mission> List { get; } = [.. Table.Select(ParseMission)];
}
