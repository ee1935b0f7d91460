using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Training;

public static partial class TrainBalance
{
    /// <summary>A skill that the trainer teaches. Its value is <see cref="Base"/> plus <see cref="Per"/> for each trained level.</summary>
    public sealed record Skill
    {
        public required string Key { get; init; }
        public required string Branch { get; init; }
        /// <summary>Unit of its value, such as "%".</summary>
        public required string Unit { get; init; }
        public required string NameKey { get; init; }
        public required string IconKey { get; init; }
        /// <summary>Name of the sprite that shows the skill.</summary>
        public required string Emoji { get; init; }
        /// <summary>The highest level that can be trained.</summary>
        public int Max { get; init; }
        public float Per { get; init; }
        public float Base { get; init; }
        /// <summary>True when the skill lowers something, so that its value is shown with a minus.</summary>
        public bool Neg { get; init; }

        public string Name => Loc.Get(NameKey);
        /// <summary>A short text that is shown instead of a missing sprite.</summary>
        public string Icon => Loc.Get(IconKey);
    }

    /// <summary>The materials that training costs in one section of a skill's levels.</summary>
    /// <param name="At">Where the section begins: 0 at the first level of a skill, 1 at its last.</param>
    /// <param name="Side">Additional materials, with their amount as a share of the main material's.</param>
    public readonly record struct Band(float At, string Main, ImmutableArray<(string Mat, float Ratio)> Side);

    public sealed record Potion
    {
        public required string Id { get; init; }
        /// <summary>Id of the hero's value that the potion raises, such as "atk", null for none.</summary>
        public string? Opt { get; init; }
        public required string NameKey { get; init; }
        public required string DescKey { get; init; }
        public Color Light { get; init; }
        public Color Dark { get; init; }
        /// <summary>Seconds that the effect lasts, 0 for a potion that works at once.</summary>
        public int Dur { get; init; }
        /// <summary>Price in gems.</summary>
        public int Gem { get; init; }

        public string Name => Loc.Get(NameKey);
        public string Desc => Loc.Get(DescKey, Dur == 60 ? Loc.Get("train_pot_minute") : Loc.Get("train_pot_minutes", Dur / 60), PotBuff);
        /// <summary>Name of the sprite that shows the potion.</summary>
        public string Icon => field ??= "potion-" + Id;
    }
}
