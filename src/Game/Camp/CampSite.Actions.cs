using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp;

// The action that the HUD's button offers, which depends on the hero's position. Shrines and braziers have priority over the camp's stations.
public sealed partial class CampSite
{
    private const int FramesBetweenLevelUpChecks = 15;
    private const float StationVisibleHalfWidthCells = 0.6f;

    private int levelUpCheckedFrame = -FramesBetweenLevelUpChecks;
    private bool wasLevelUpPossible;

    public enum Act
    {
        None = 0,
        Smith = 1,
        Furnace = 2,
        Trainer = 3,
        Potion = 4,
        Store = 5,
        Totem = 6,
        Camp = 7,
        CampReady = 8,
        Shrine = 9,
        Lantern = 10,
        Brazier = 11,
        BrazierReset = 12,
    }

    public static string Label(Act heroAction) => Loc.Get(heroAction switch
    {
        Act.Smith => "campsite_act_smith",
        Act.Furnace => "campsite_act_furnace",
        Act.Trainer => "campsite_act_trainer",
        Act.Potion => "campsite_act_potion",
        Act.Store => "campsite_act_store",
        Act.Totem => "campsite_act_totem",
        Act.CampReady => "campsite_act_levelup",
        Act.Shrine => "campsite_act_shrine",
        Act.Lantern => "campsite_act_lantern",
        Act.Brazier => "campsite_act_brazier",
        Act.BrazierReset => "campsite_act_brazier_reset",
        _ => "campsite_act_camp",
    });

    /// <summary>Returns what the hero can do here: use a shrine or brazier, otherwise the first station in <see cref="Stations"/> near him.</summary>
    public Act CurrentAct()
    {
        // What NearBrazierAct returns while the hero stands beside a brazier, or beside the slab that resets the braziers.
        const int AtBrazier = 1, AtResetSlab = 2;
        if (field?.Hero is not { } hero || Busy || GameField.Frozen || PopupManager.Instance.IsAnyOpen
            || field.HeroHealth is { IsDown: true }) return Act.None;
        if (field.Shrines is { } shrines)
        {
            if (shrines.NearShrine) return Act.Shrine;
            if (shrines.NearBrazierAct == AtBrazier) return Act.Brazier;
            if (shrines.NearBrazierAct == AtResetSlab) return Act.BrazierReset;
        }
        var heroPosition = hero.Object.WorldPosition;
        foreach (var station in Stations)
        {
            if (!station.IsBuilt(this) || Vector2.Distance(heroPosition, station.GetPosition(this)) >= station.MaxDistance) continue;
            // CampReady means that the player can raise the camp's level.
            return station.Act == Act.Camp && CanLevelUpCached() ? Act.CampReady : station.Act;
        }
        return Act.None;
    }

    /// <summary>Returns the world position of the action bubble, which offers this action to the player.</summary>
    public Vector2 Spot(Act act)
    {
        if (act == Act.Shrine) return field?.Shrines?.ShrineSpot ?? FireAt;
        if (act is Act.Brazier or Act.BrazierReset) return field?.Shrines?.BrazierSpot ?? FireAt;
        var station = GetStation(act);
        return (station.GetGroundUnderActionBubble ?? station.GetPosition)(this) + new Vector2(0, station.BubbleHeight * CellsPerPx);
    }

    /// <summary>Returns how many square cells of the stations a bubble in this area would hide. HudBubble prefers areas that hide less.</summary>
    public float GetAreaOfStationsUnderBubble(in Rect bubbleArea)
    {
        var area = 0f;
        foreach (var station in Stations)
        {
            if (!station.IsBuilt(this)) continue;
            // A station reaches from its foot up to the usual position of its action bubble, which Spot returns.
            var (foot, top) = (station.GetPosition(this), Spot(station.Act).Y);
            var stationArea = Rect.FromEdges(foot.X - StationVisibleHalfWidthCells, foot.Y, foot.X + StationVisibleHalfWidthCells, top);
            var covered = bubbleArea.Intersect(stationArea);
            area += covered.Width * covered.Height;
        }
        return area;
    }

    /// <summary>Carries out an action. A station opens its screen, and None only shows the message "coming soon".</summary>
    public void Press(Act act)
    {
        if (act == Act.Smith) RememberSmithVisit();
        if (act == Act.None) ShowComingSoon();
        else if (act == Act.Shrine) field?.Shrines?.WakeShrine();
        else if (act is Act.Brazier or Act.BrazierReset) field?.Shrines?.PressBrazier();
        else GetStation(act).Open();
    }

    /// <summary>True when there is a next camp level, its conditions are met and the player can pay for it.</summary>
    public bool CanLevelUp()
    {
        if (Level >= CampLevels.Max || SavedCamp is not { } camp) return false;
        var next = CampLevels.Get(Level + 1);
        foreach (var need in next.Needs)
            if (!CampLevels.NeedOk(need, camp)) return false;
        return Inventory.CanSpend(next.Cost);
    }

    /// <summary>Calls <see cref="CanLevelUp"/> only every few frames, because the HUD asks for the current action in every frame.</summary>
    private bool CanLevelUpCached()
    {
        if (Clock.FrameCount - levelUpCheckedFrame < FramesBetweenLevelUpChecks) return wasLevelUpPossible;
        levelUpCheckedFrame = Clock.FrameCount;
        wasLevelUpPossible = CanLevelUp();
        return wasLevelUpPossible;
    }

    private static void RememberSmithVisit()
    {
        if (SavedCamp is not { Talked: false } camp) return;
        camp.Talked = true;
        UserDataManager.Instance.Save();
    }

    private static void ShowComingSoon() => FieldHud.Instance?.Toast(Loc.Get("hud_soon"), seconds: 1.7f);
}
