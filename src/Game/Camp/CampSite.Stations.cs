using Lampwarren.Game.Camp.Potions;
using Lampwarren.Game.Camp.Trainer;
using System.Collections.Immutable;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Furnace;
using Lampwarren.Game.Camp.Growth;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Camp.Totem;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Screens.Bag;

namespace Lampwarren.Game.Camp;

// Where the hero can do something, and the screen that it opens.
public sealed partial class CampSite
{
    private const float StoreReach = 1.4f;

    /// <summary>In the order in which they are offered where several are near. Bubbles float so many design pixels higher.</summary>
    private static readonly ImmutableArray<Station> Stations =
    [
        //   act          near  where                              stands                                 bubble  opens
        new(Act.Smith,    1.7f, static _ => SmithAt,               static c => c.anvilGo != null,         100,    Screen<ForgePopup>),
        new(Act.Furnace,  1.6f, static _ => FurnaceAt,             static c => c.furnaceView != null,     150,    Screen<FurnacePopup>),
        new(Act.Trainer,  1.6f, static _ => TrainerAt,             static c => c.trainer != null,         100,    Screen<TrainerPopup>),
        new(Act.Potion,   1.6f, static _ => PotionAt,              static c => c.potion != null,          100,    Screen<PotionPopup>),
        new(Act.Lantern,  1.4f, static c => c.LanternTableSpot,    static c => c.lanternTableGo != null,  175,    Screen<LanternWorkbenchPopup>) { BubbleAt = static c => c.LanternNpcSpot },
        new(Act.Store,    1.4f, static _ => StoreAt,               static c => c.chest != null,           110,    Screen<StoragePopup>),
        new(Act.Totem,    1.6f, static _ => TotemAt,               static c => c.totem != null,           140,    Screen<BossPopup>),
        new(Act.Camp,     1.7f, static _ => FireRangeAt,           static c => c.fire != null,            104,    Screen<CampPopup>) { BubbleAt = static _ => FireAt },
    ];

    /// <summary>The campfire for whatever isn't done at a station.</summary>
    private static Station StationOf(Act act)
    {
        foreach (var station in Stations)
            if (station.Act == act) return station;
        return Stations[^1];
    }

    private static void Screen<T>() where T : PopupBase => PopupManager.Instance.OpenPopup<T>();

    /// <param name="Act">What is done there.</param>
    /// <param name="Reach">The hero must be nearer than this.</param>
    /// <param name="At">Where it is.</param>
    /// <param name="Stands">Whether it is there yet.</param>
    /// <param name="Bubble">How high its bubble floats, in design pixels.</param>
    /// <param name="Open">What pressing it does.</param>
    private sealed record Station(Act Act, float Reach, Func<CampSite, Vector2> At, Func<CampSite, bool> Stands, float Bubble, Action Open)
    {
        /// <summary>Where the bubble floats, if it isn't over the point that must be near.</summary>
        public Func<CampSite, Vector2>? BubbleAt { get; init; }
    }
}
