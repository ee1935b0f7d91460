namespace Lampwarren.Game.Rules.Gear;

public static partial class AccBalance
{
    /// <summary>One accessory; lists hold a value for each of one, two and three stars.</summary>
    public sealed class Acc
    {
        public required int Idx { get; init; }
        public required string Id { get; init; }
        public required string Name { get; init; }
        /// <summary>What sort of thing it is, as shown to the player.</summary>
        public required string Kind { get; init; }

        /// <summary>The option that every piece has.</summary>
        public required string Fix { get; init; }
        public required IReadOnlyList<float> FixV { get; init; }

        public required string Pet { get; init; }
        public required string Skill { get; init; }
        /// <summary>"heal", "double", "thorn" or "star".</summary>
        public required string Type { get; init; }
        /// <summary>What the pet shouts when it rushes at somebody.</summary>
        public string? RushText { get; init; }
        /// <summary>Strength of the pet's skill, as a share.</summary>
        public required IReadOnlyList<float> V { get; init; }
        /// <summary>Seconds between two uses, and seconds of rest after one.</summary>
        public float Every { get; init; }
        public float Cd { get; init; }
        public float Range { get; init; }
    }

    /// <summary>The pet that comes with one owned piece.</summary>
    public sealed class PetInfo
    {
        /// <summary>The accessory's.</summary>
        public required string Id { get; init; }
        public required string Name { get; init; }
        public required string Skill { get; init; }
        public required string Type { get; init; }
        public int Star { get; init; }
        public float Every { get; init; }
        public float Cd { get; init; }
        public float Range { get; init; }
        public float V { get; init; }
    }
}
