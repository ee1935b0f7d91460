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

// The stations of the camp, with the action and the screen of each one.
public sealed partial class CampSite
{
    private const float ChestOpenDistanceCells = 1.4f;

    /// <summary>When the hero is near several stations, the first one in this list is offered.</summary>
    private static readonly ImmutableArray<Station> Stations =
    [
        //   action       offered   position                     exists when                                 bubble  opens
        //                within (cells)                                                                     height above the ground (px)
        new(Act.Smith,    1.7f,     static _ => SmithAt,            static c => c.anvilObject != null,         100,    OpenScreen<ForgePopup>),
        new(Act.Furnace,  1.6f,     static _ => FurnaceAt,          static c => c.furnaceView != null,         150,    OpenScreen<FurnacePopup>),
        new(Act.Trainer,  1.6f,     static _ => TrainerAt,          static c => c.trainer != null,             100,    OpenScreen<TrainerPopup>),
        new(Act.Potion,   1.6f,     static _ => PotionAt,           static c => c.potionSeller != null,        100,    OpenScreen<PotionPopup>),
        new(Act.Lantern,  1.4f,     static c => c.LanternTableSpot, static c => c.lanternTableObject != null,  175,    OpenScreen<LanternWorkbenchPopup>)
        {
            GetGroundUnderActionBubble = static c => c.LanternNpcSpot,
        },
        new(Act.Store,    1.4f,     static _ => StoreAt,            static c => c.chest != null,               110,    OpenScreen<StoragePopup>),
        new(Act.Totem,    1.6f,     static _ => TotemAt,            static c => c.totem != null,               140,    OpenScreen<BossPopup>),
        new(Act.Camp,     1.7f,     static _ => FireRangeAt,        static c => c.fireView != null,            104,    OpenScreen<CampPopup>)
        {
            GetGroundUnderActionBubble = static _ => FireAt,
        },
    ];

    /// <summary>Returns the station of an action, or the campfire for actions without a station.</summary>
    private static Station GetStation(Act heroAction)
    {
        foreach (var station in Stations)
            if (station.Act == heroAction) return station;
        return Stations[^1];
    }

    private static void OpenScreen<T>() where T : PopupBase => PopupManager.Instance.OpenPopup<T>();

    /// <param name="MaxDistance">The action is offered when the hero is nearer than this.</param>
    /// <param name="GetPosition">Returns the position from which the hero's distance is measured.</param>
    /// <param name="BubbleHeight">Height of the action bubble above the ground, in design pixels.</param>
    private sealed record Station(
        Act Act, float MaxDistance, Func<CampSite, Vector2> GetPosition, Func<CampSite, bool> IsBuilt, float BubbleHeight, Action Open)
    {
        /// <summary>Returns the ground position below the action bubble if it differs from <see cref="GetPosition"/>.</summary>
        public Func<CampSite, Vector2>? GetGroundUnderActionBubble { get; init; }
    }
}
