using System.Collections.Immutable;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Camp;

public static partial class CampLevels
{
    /// <summary>What one level of the camp costs, and what it adds to the levels before. Attack and health bonuses are shares: 0.05 is 5 %.</summary>
    public sealed record Level
    {
        public int Lv { get; init; }
        /// <summary>Side length of the square camp, in cells.</summary>
        public int Size { get; init; } = 12;
        public Dictionary<string, int> Cost { get; init; } = [];
        public ImmutableArray<Need> Needs { get; init; } = [];

        /// <summary>Bonuses that the hero always has.</summary>
        public float Atk { get; init; }
        public float Hp { get; init; }
        /// <summary>Bonuses that the hero has for a while after he leaves the camp.</summary>
        public float TripAtk { get; init; }
        public float TripHp { get; init; }

        /// <summary>Number of additional places that the player can save on the map and travel to.</summary>
        public int WpSlot { get; init; }
        /// <summary>The new level of the furnace, 0 when it doesn't change.</summary>
        public int Furnace { get; init; }
        /// <summary>True when the maps show ore from this level on.</summary>
        public bool OreMap { get; init; }
        /// <summary>Factor for the time that smelting takes.</summary>
        public float Smelt { get; init; } = 1;
        /// <summary>True when the campfire becomes golden.</summary>
        public bool Gold { get; init; }

        /// <summary>Localisation keys of the lines that tell what the level adds.</summary>
        public ImmutableArray<string> AddKeys { get; init; } = [];
        /// <summary>Localisation keys of lines that announce what a later version of the game adds to the level. No level has any yet.</summary>
        public ImmutableArray<string> SoonAddKeys { get; init; } = [];

        public string[] Adds => [.. AddKeys.Select(FormatText)];
        public string[] SoonAdds => [.. SoonAddKeys.Select(FormatText)];

        /// <summary>
        /// Returns a text with the values of this level filled in. Its placeholders are: {0} the level, {1} the furnace level, {2} the
        /// additional places on the map, {3} attack, {4} health, {5} and {6} attack and health after leaving the camp, {7} how many minutes
        /// these last.
        /// </summary>
        public string FormatText(string key) => Loc.Get(key, Lv, Furnace, WpSlot, FormatPercent(Atk), FormatPercent(Hp),
            FormatPercent(TripAtk), FormatPercent(TripHp), CampExitBonusMinutes);
    }

    /// <summary>A condition for a camp level. Either a region must be reached or a boss must be beaten.</summary>
    public sealed class Need
    {
        public string? Boss { get; init; }
        /// <summary>The difficulty on which the boss must be beaten: 1 normal, 2 hard.</summary>
        public int Diff { get; init; }
        public string? Region { get; init; }
    }
}
