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

// What the hero can do where he stands. The field's shrines are offered here too, before any station.
public sealed partial class CampSite
{
    private const int FramesBetweenChecks = 15;
    private const float StationHalfWidth = 0.6f;

    private int readyCheckedAt = -FramesBetweenChecks;
    private bool ready;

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

    public static string Label(Act act) => Loc.Get(act switch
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

    /// <summary>What the hero can do now; the first that is near enough.</summary>
    public Act CurrentAct()
    {
        if (field?.Hero is not { } hero || Busy || GameField.Frozen || PopupManager.Instance.IsAnyOpen
            || field.HeroHealth is { IsDown: true }) return Act.None;
        if (field.Shrines is { } shrines)
        {
            if (shrines.NearShrine) return Act.Shrine;
            if (shrines.NearBrazierAct == 1) return Act.Brazier;
            if (shrines.NearBrazierAct == 2) return Act.BrazierReset;
        }
        var at = hero.Object.WorldPosition;
        foreach (var station in Stations)
            if (station.Stands(this) && Vector2.Distance(at, station.At(this)) < station.Reach)
                return station.Act == Act.Camp && ReadyToGrow() ? Act.CampReady : station.Act;
        return Act.None;
    }

    /// <summary>Where the bubble of an action floats.</summary>
    public Vector2 Spot(Act act)
    {
        if (act == Act.Shrine) return field?.Shrines?.ShrineSpot ?? FireAt;
        if (act is Act.Brazier or Act.BrazierReset) return field?.Shrines?.BrazierSpot ?? FireAt;
        var station = StationOf(act);
        return (station.BubbleAt ?? station.At)(this) + new Vector2(0, station.Bubble * Px);
    }

    /// <summary>How much of the stations a box hides, in square cells.</summary>
    public float Covered(in Rect box)
    {
        var sum = 0f;
        foreach (var station in Stations)
        {
            if (!station.Stands(this)) continue;
            var foot = station.At(this);
            var hidden = box.Intersect(Rect.FromEdges(foot.X - StationHalfWidth, foot.Y, foot.X + StationHalfWidth, Spot(station.Act).Y));
            sum += hidden.Width * hidden.Height;
        }
        return sum;
    }

    public void Press(Act act)
    {
        if (act == Act.Smith) MeetSmith();
        if (act == Act.None) Soon();
        else if (act == Act.Shrine) field?.Shrines?.WakeShrine();
        else if (act is Act.Brazier or Act.BrazierReset) field?.Shrines?.PressBrazier();
        else StationOf(act).Open();
    }

    /// <summary>There is a next level, and everything for it is there.</summary>
    public bool CanLevelUp()
    {
        if (Level >= CampLevels.Max || Saved is not { } camp) return false;
        var next = CampLevels.Get(Level + 1);
        foreach (var need in next.Needs)
            if (!CampLevels.NeedOk(need, camp)) return false;
        return Inventory.CanSpend(next.Cost);
    }

    /// <summary>The same, asked in every frame.</summary>
    private bool ReadyToGrow()
    {
        if (Clock.FrameCount - readyCheckedAt < FramesBetweenChecks) return ready;
        readyCheckedAt = Clock.FrameCount;
        return ready = CanLevelUp();
    }

    private static void MeetSmith()
    {
        if (Saved is not { Talked: false } camp) return;
        camp.Talked = true;
        UserDataManager.Instance.Save();
    }

    private static void Soon() => FieldHud.Instance?.Toast(Loc.Get("hud_soon"), 1.7f);
}
