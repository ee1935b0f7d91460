using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Game.Rules.Missions;

public static partial class MissionBalance
{
    public sealed class Mission
    {
        /// <summary>Chapter, from 1.</summary>
        public int Ch { get; init; }
        public required string TitleKey { get; init; }
        /// <summary>Empty for a mission that needs no hint.</summary>
        public required string HintKey { get; init; }
        /// <summary>What the banner shows, null for nothing.</summary>
        public string? Icon { get; init; }
        public required Goal Goal { get; init; }
        public required Reward Reward { get; init; }

        public string Title => GetText(TitleKey);
        public string Hint => GetText(HintKey);

        private string GetText(string key) => Goal.Type == "camp" ? CampLevels.Get(Goal.N).FormatText(key) : Loc.Get(key);
    }

    /// <summary>What a mission asks for. Which fields count depends on its type.</summary>
    public sealed class Goal
    {
        /// <summary>The goal's word.</summary>
        public string? Type { get; set; }
        public Dictionary<string, int>? Mats { get; set; }
        /// <summary>The keys of <see cref="Mats"/> in the order in which they are shown.</summary>
        public List<string>? MatOrder { get; set; }
        /// <summary>A count, a tier, a difficulty or a camp level.</summary>
        public int N { get; set; }
        /// <summary>"pick", "weapon", "armor" or "any".</summary>
        public string? Cat { get; set; }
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
        /// <summary>A blessing waits for the hero at the camp's edge.</summary>
        public bool Bless { get; set; }
        /// <summary>A profile frame, if any.</summary>
        public string? Frame { get; set; }
    }

    /// <summary>How far one thing is that a mission asks for.</summary>
    /// <param name="Mat">The material to show, null for a plain counter.</param>
    /// <param name="V">Never more than <paramref name="N"/>.</param>
    public readonly record struct Chip(string? Mat, int V, int N)
    {
        public bool IsFull => V >= N;
    }

    public sealed class Progress
    {
        public List<Chip> Chips { get; } = [];
        public bool Done { get; set; }
        /// <summary>The chips are what the wanted piece of gear costs.</summary>
        public bool Craft { get; set; }
        /// <summary>All of that is in the bag.</summary>
        public bool MatsOk { get; set; }
    }
}
