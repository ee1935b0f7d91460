using System.Collections.Immutable;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Camp;

public static partial class CampLevels
{
    /// <summary>What one level costs and adds. Bonuses are shares: 0.05 is 5 %.</summary>
    public sealed record Level
    {
        public int Lv { get; init; }
        /// <summary>Side of the camp's square in cells.</summary>
        public int Size { get; init; } = 12;
        public Dictionary<string, int> Cost { get; init; } = [];
        public ImmutableArray<Need> Needs { get; init; } = [];

        /// <summary>For ever.</summary>
        public float Atk { get; init; }
        public float Hp { get; init; }
        /// <summary>For a while after the hero sets out.</summary>
        public float TripAtk { get; init; }
        public float TripHp { get; init; }

        /// <summary>More places to keep on the map.</summary>
        public int WpSlot { get; init; }
        /// <summary>The furnace level that it brings, 0 for none.</summary>
        public int Furnace { get; init; }
        /// <summary>Maps show ore from now on.</summary>
        public bool OreMap { get; init; }
        /// <summary>Smelting times are multiplied by it.</summary>
        public float Smelt { get; init; } = 1;
        /// <summary>The campfire turns golden.</summary>
        public bool Gold { get; init; }

        /// <summary>What is added, a line each.</summary>
        public ImmutableArray<string> AddKeys { get; init; } = [];
        /// <summary>What will be added one day.</summary>
        public ImmutableArray<string> SoonAddKeys { get; init; } = [];

        public string[] Adds => [.. AddKeys.Select(FormatText)];
        public string[] SoonAdds => [.. SoonAddKeys.Select(FormatText)];

        /// <summary>
        /// A text about this level. Its places are: 0 the level, 1 the furnace's, 2 more map pins, 3 attack, 4 health, 5 and 6 the same for
        /// a trip, 7 its minutes.
        /// </summary>
        public string FormatText(string key) => Loc.Get(key, Lv, Furnace, WpSlot, FormatPercent(Atk), FormatPercent(Hp), FormatPercent(TripAtk), FormatPercent(TripHp), TripMinutes);
    }

    /// <summary>Something to do before a level can be had: a region to reach, or else a boss to beat.</summary>
    public sealed class Need
    {
        public string? Boss { get; init; }
        /// <summary>1 normal, 2 hard.</summary>
        public int Diff { get; init; }
        public string? Region { get; init; }
    }
}
