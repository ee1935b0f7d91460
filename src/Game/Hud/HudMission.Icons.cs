/*
 * Chooses the picture for a mission's goal and for its reward, with a text beside it where one is
 * useful. GetIcon goes by the mission's icon name and leaves names it doesn't know, or a missing
 * one, to GetGoalIcon, which goes by the type of goal. GetRewardIcon picks a single reward to
 * show. ShowIcon then puts a sprite, or none, on an image.
 */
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

// Icons of goals and rewards, with a text for the case that an icon is missing.
public sealed partial class HudMission
{
    /// <summary>
    /// The rest of the name is data: a boss key after "face:", and a tier after "pick", so "pick3"
    /// means tier 3. A name that starts with "pick" must end in a whole number, or parsing throws.
    /// </summary>
    private const string FaceIconPrefix = "face:", PickaxeIconPrefix = "pick";

    /// <summary>Returns the icon of a mission's goal, and a text to show if there is no icon.</summary>
    public static (Sprite? Sprite, string? Text) GetIcon(MissionBalance.Mission mission) => mission.Icon switch
    {
        "FIRE" => (FindSprite("campfire-base"), null),
        "FURN" => (FindSprite("furnace-lv3"), null),
        "FIGHT" => (FindSprite("Explore_icon_Battle"), null),
        "map" => (FindSprite("icon-mission-map"), Loc.Get("hud_mission_icon_map")),
        "pin" => (FindSprite("icon-mission-pin"), Loc.Get("hud_mission_icon_pin")),
        "den" => (FindSprite("icon-mission-den"), Loc.Get("hud_mission_icon_den")),
        { } face when face.StartsWith(FaceIconPrefix, StringComparison.Ordinal) =>
            (FindSprite(BossBalance.Get(face[FaceIconPrefix.Length..])?.Icon), Loc.Get("hud_mission_icon_boss")),
        { } pick when pick.StartsWith(PickaxeIconPrefix, StringComparison.Ordinal) =>
            (GetGearIcon(CraftBalance.Cat.Pick, int.Parse(pick[PickaxeIconPrefix.Length..], CultureInfo.InvariantCulture)), null),
        _ => GetGoalIcon(mission.Goal),
    };

    /// <summary>
    /// For gear, N is the tier, and a category other than pick or armor counts as a weapon. For
    /// materials, the first one in MatOrder with a painted icon wins: if only the second has one,
    /// that is shown, and if none has, the first appears as a square. MatOrder must therefore have
    /// at least one entry.
    /// </summary>
    private static (Sprite? Sprite, string? Text) GetGoalIcon(MissionBalance.Goal goal) => goal.Type switch
    {
        "gear" => (GetGearIcon(goal.Cat switch
        {
            "pick" => CraftBalance.Cat.Pick,
            "armor" => CraftBalance.Cat.Armor,
            _ => CraftBalance.Cat.Weapon,
        }, goal.N), null),
        "mats" or "mine" => (goal.MatOrder!.Select(MatIcons.Icon).FirstOrDefault(static s => s != null) ?? MatSprite(goal.MatOrder![0]), null),
        _ => (FindSprite("icon-mission-scroll"), Loc.Get("hud_mission_icon_guide")),
    };

    private static (Sprite? Sprite, string? Text) GetRewardIcon(MissionBalance.Reward reward)
    {
        // The order of these checks is the priority. A reward with a frame and 50 gems shows just
        // the frame, without an amount.
        if (reward.Frame != null) return (FindSprite("icon-reward-frame"), null);
        if (reward.Gems > 0) return (FindSprite("HUD_Icon_Goods_Gem"), reward.Gems.ToString(CultureInfo.InvariantCulture));
        if (reward.Bless) return (FindSprite("icon-reward-blessing"), Loc.Get("hud_mission_bless"));
        if (reward.Feathers > 0) return (FindSprite("wing-feather"), reward.Feathers.ToString(CultureInfo.InvariantCulture));
        // Only the first material is shown, such as "+5" for five pieces. The gift stands for a
        // reward in which none of the checks found anything.
        return reward.Mats.Count > 0 ? (MatSprite(reward.Mats[0].Mat), "+" + reward.Mats[0].Count) : (FindSprite("icon-reward-gift"), null);
    }

    /// <summary>
    /// Falls back to the square for the same key, so a material without a painted icon still gets a
    /// picture.
    /// </summary>
    internal static Sprite MatSprite(string key) => MatIcons.Icon(key) ?? MatIcons.Get(key, MatIcons.Square.Ui);

    private static void ShowIcon(Image image, Sprite? sprite)
    {
        // Without a sprite the image is switched off and its scale returns to 1, so one image can
        // be used for different icons in turn.
        image.IsEnabled = sprite != null;
        image.Sprite = sprite;
        // Symbols fill their whole image, while the images of things have an empty border. Make symbols smaller so that both look equally large.
        image.Object.Scale = new(sprite?.Name.StartsWith("icon-", StringComparison.Ordinal) == true ? 0.82f : 1);
    }

    private static Sprite? GetGearIcon(CraftBalance.Cat category, int tier) => GearDB.Icon(CraftBalance.Chain(category, tier));

    /// <summary>
    /// The name is null when a mission names a boss that has no entry.
    /// </summary>
    private static Sprite? FindSprite(string? name) => AtlasManager.Instance.Find(name);
}
