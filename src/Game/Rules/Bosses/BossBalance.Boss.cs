using System.Collections.Immutable;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Bosses;

public static partial class BossBalance
{
    /// <summary>One boss.</summary>
    public sealed record Boss
    {
        public required string Id { get; init; }
        public required string AreaKey { get; init; }
        public required string NameKey { get; init; }
        /// <summary>Name of the sprite that shows its face.</summary>
        public required string Icon { get; init; }
        /// <summary>Key of the region where it lives.</summary>
        public required string Region { get; init; }
        public int TokenNormal { get; init; }
        public int TokenHard { get; init; }

        /// <summary>Key of the accessory that it may drop, if any.</summary>
        public string? Acc { get; init; }
        public string? AccNameKey { get; init; }
        /// <summary>The accessory is sure until the hero got it once.</summary>
        public bool AccKey { get; init; }
        /// <summary>Chances of the accessory by difficulty, where they are its own.</summary>
        public ImmutableArray<float> AccDrop { get; init; }

        public string Name => Loc.Get(NameKey);
        public string Area => Loc.Get(AreaKey);
        public string? AccName => AccNameKey == null ? null : Loc.Get(AccNameKey);
    }
}
