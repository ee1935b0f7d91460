namespace Lampwarren.Game.Rules.Gear;

public static partial class AccBalance
{
    /// <summary>One kind of accessory. Lists contain one value for each number of stars, from one star to three.</summary>
    public sealed class Acc
    {
        public required int Idx { get; init; }
        public required string Id { get; init; }
        public required string Name { get; init; }
        /// <summary>The sort of jewellery, such as "Hairpin", in the player's language.</summary>
        public required string Kind { get; init; }

        /// <summary>The bonus that this accessory always gives: its id, such as "hp", and its values.</summary>
        public required string Fix { get; init; }
        public required IReadOnlyList<float> FixV { get; init; }

        /// <summary>Name of the pet that comes with the accessory, and name of its skill.</summary>
        public required string Pet { get; init; }
        public required string Skill { get; init; }
        /// <summary>What the skill does: "heal", "double", "thorn" or "star".</summary>
        public required string Type { get; init; }
        /// <summary>The words that the pet shouts when it attacks, if it has any.</summary>
        public string? RushText { get; init; }
        /// <summary>Strength of the skill for one, two and three stars, as a share: 0.3 is 30 %.</summary>
        public required IReadOnlyList<float> V { get; init; }
        /// <summary>For a skill that the pet uses regularly: seconds between two uses.</summary>
        public float Every { get; init; }
        /// <summary>For a skill that reacts to a hit: seconds until the pet can react again.</summary>
        public float Cd { get; init; }
        public float Range { get; init; }
    }

    /// <summary>The pet that comes with one owned accessory, with the values for its number of stars.</summary>
    public sealed class PetInfo
    {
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
