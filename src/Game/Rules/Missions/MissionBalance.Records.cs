using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Game.Rules.Missions;

public static partial class MissionBalance
{
    /// <summary>One mission. Its texts are in the player's language.</summary>
    public sealed class Mission
    {
        /// <summary>Chapter, from 1.</summary>
        public int Ch { get; init; }
        public required string TitleKey { get; init; }
        /// <summary>Localisation key of the hint, empty for a mission without one.</summary>
        public required string HintKey { get; init; }
        /// <summary>Names the icon on the mission banner, null for none.</summary>
        public string? Icon { get; init; }
        public required Goal Goal { get; init; }
        public required Reward Reward { get; init; }

        public string Title => GetText(TitleKey);
        public string Hint => GetText(HintKey);

        private string GetText(string key) => Goal.Type == "camp" ? CampLevels.Get(Goal.N).FormatText(key) : Loc.Get(key);
    }

    /// <summary>What the player has to do for a mission. The type decides which of the other fields are used.</summary>
    public sealed class Goal
    {
        /// <summary>First word of the goal in the mission table, such as "kill".</summary>
        public string? Type { get; set; }
        public Dictionary<string, int>? Mats { get; set; }
        /// <summary>The keys of <see cref="Mats"/> in the order in which they are shown.</summary>
        public List<string>? MatOrder { get; set; }
        /// <summary>A number of monsters or places, a gear tier, a difficulty or a camp level, depending on the type.</summary>
        public int N { get; set; }
        /// <summary>Category of the wanted gear: "pick", "weapon", "armor" or "any".</summary>
        public string? Cat { get; set; }
        /// <summary>True when only slimes or only elites count.</summary>
        public bool Slime { get; set; }
        public bool Elite { get; set; }
        public string? Region { get; set; }
        public string? Boss { get; set; }
        public string? Site { get; set; }
    }

    public sealed class Reward
    {
        public int Gems { get; set; }
        public int Feathers { get; set; }
        public List<(string Mat, int Count)> Mats { get; } = [];
        /// <summary>True when the hero gets a blessing. It begins when he leaves the camp the next time.</summary>
        public bool Bless { get; set; }
        /// <summary>Id of a frame for the player's portrait, null for none.</summary>
        public string? Frame { get; set; }
    }

    /// <summary>One part of a mission's progress, such as "7 of 10 stone". It is shown as a small label ("chip").</summary>
    /// <param name="Mat">Key of the material, null when no material is counted.</param>
    /// <param name="V">What is done already, at most <paramref name="N"/>.</param>
    /// <param name="N">What the mission asks for.</param>
    public readonly record struct Chip(string? Mat, int V, int N)
    {
        public bool IsComplete => V >= N;
    }

    /// <summary>How much of a mission is done.</summary>
    public sealed class Progress
    {
        public List<Chip> Chips { get; } = [];
        public bool Done { get; set; }
        /// <summary>True when the player still has to make a piece of gear. The chips then show the materials that it costs.</summary>
        public bool Craft { get; set; }
        /// <summary>True when the bag contains all materials for the piece of gear that the player has to make.</summary>
        public bool MatsOk { get; set; }
    }
}
