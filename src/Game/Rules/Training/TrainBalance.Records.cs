using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Training;

public static partial class TrainBalance
{
    /// <summary>Something that the trainer raises.</summary>
    public sealed record Skill
    {
        public required string Key { get; init; }
        public required string Branch { get; init; }
        /// <summary>Written behind its value.</summary>
        public required string Unit { get; init; }
        public required string NameKey { get; init; }
        public required string IconKey { get; init; }
        /// <summary>Name of its picture.</summary>
        public required string Emoji { get; init; }
        /// <summary>The highest level.</summary>
        public int Max { get; init; }
        /// <summary>What each level adds.</summary>
        public float Per { get; init; }
        /// <summary>The value before any training.</summary>
        public float Base { get; init; }
        /// <summary>It takes something away: shown with a minus.</summary>
        public bool Neg { get; init; }

        public string Name => Loc.Get(NameKey);
        /// <summary>A syllable where there is no picture.</summary>
        public string Icon => Loc.Get(IconKey);
    }

    /// <summary>Which materials training costs from a part of the way to the top on.</summary>
    /// <param name="Side">Other materials, and how much of them for each of the main one.</param>
    public readonly record struct Band(float At, string Main, ImmutableArray<(string Mat, float Ratio)> Side);

    public sealed record Potion
    {
        public required string Id { get; init; }
        /// <summary>The option that its buff raises, if any.</summary>
        public string? Opt { get; init; }
        public required string NameKey { get; init; }
        public required string DescKey { get; init; }
        public Color Light { get; init; }
        public Color Dark { get; init; }
        /// <summary>Seconds of its buff.</summary>
        public int Dur { get; init; }
        /// <summary>Its price.</summary>
        public int Gem { get; init; }

        public string Name => Loc.Get(NameKey);
        public string Desc => Loc.Get(DescKey, Dur == 60 ? Loc.Get("train_pot_minute") : Loc.Get("train_pot_minutes", Dur / 60), PotBuff);
        /// <summary>The name of its picture.</summary>
        public string Icon => field ??= "potion-" + Id;
    }
}
