using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;

namespace Lampwarren.Game.Hud;

// The pictures of goals and rewards, with a word where a picture is missing.
public sealed partial class HudMission
{
    private const string FacePrefix = "face:", PickPrefix = "pick";

    /// <summary>The picture of what a mission asks for, and the word that stands in for it.</summary>
    public static (Sprite? Sprite, string? Text) IconOf(MissionBalance.Mission m) => m.Icon switch
    {
        "FIRE" => (Ui("campfire-base"), null),
        "FURN" => (Ui("furnace-lv3"), null),
        "FIGHT" => (Ui("Explore_icon_Battle"), null),
        "map" => (Ui("icon-mission-map"), Loc.Get("hud_mission_icon_map")),
        "pin" => (Ui("icon-mission-pin"), Loc.Get("hud_mission_icon_pin")),
        "den" => (Ui("icon-mission-den"), Loc.Get("hud_mission_icon_den")),
        { } face when face.StartsWith(FacePrefix, StringComparison.Ordinal) =>
            (Ui(BossBalance.Get(face[FacePrefix.Length..])?.Icon), Loc.Get("hud_mission_icon_boss")),
        { } pick when pick.StartsWith(PickPrefix, StringComparison.Ordinal) =>
            (Gear(CraftBalance.Cat.Pick, int.Parse(pick[PickPrefix.Length..], CultureInfo.InvariantCulture)), null),
        _ => GoalIcon(m.Goal),
    };

    private static (Sprite? Sprite, string? Text) GoalIcon(MissionBalance.Goal goal) => goal.Type switch
    {
        "gear" => (Gear(goal.Cat switch
        {
            "pick" => CraftBalance.Cat.Pick,
            "armor" => CraftBalance.Cat.Armor,
            _ => CraftBalance.Cat.Weapon,
        }, goal.N), null),
        "mats" or "mine" => (goal.MatOrder!.Select(MatIcons.Icon).FirstOrDefault(static s => s != null) ?? MatSprite(goal.MatOrder![0]), null),
        _ => (Ui("icon-mission-scroll"), Loc.Get("hud_mission_icon_guide")),
    };

    private static (Sprite? Sprite, string? Text) RewardOf(MissionBalance.Reward reward)
    {
        if (reward.Frame != null) return (Ui("icon-reward-frame"), null);
        if (reward.Gems > 0) return (Ui("HUD_Icon_Goods_Gem"), reward.Gems.ToString(CultureInfo.InvariantCulture));
        if (reward.Bless) return (Ui("icon-reward-blessing"), Loc.Get("hud_mission_bless"));
        if (reward.Feathers > 0) return (Ui("wing-feather"), reward.Feathers.ToString(CultureInfo.InvariantCulture));
        return reward.Mats.Count > 0 ? (MatSprite(reward.Mats[0].Mat), "+" + reward.Mats[0].Count) : (Ui("icon-reward-gift"), null);
    }

    internal static Sprite MatSprite(string key) => MatIcons.Icon(key) ?? MatIcons.Get(key, MatIcons.Square.Ui);

    private static void ShowPicture(Image image, Sprite? sprite)
    {
        image.IsEnabled = sprite != null;
        image.Sprite = sprite;
        // Signs fill their picture, things leave room around them.
        image.Object.Scale = new(sprite?.Name.StartsWith("icon-", StringComparison.Ordinal) == true ? 0.82f : 1);
    }

    private static Sprite? Gear(CraftBalance.Cat cat, int tier) => GearDB.Icon(CraftBalance.Chain(cat, tier));

    private static Sprite? Ui(string? name) => AtlasManager.Instance.Find(name);
}
