using System.Collections.Immutable;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Bosses;

public static partial class BossBalance
{
    public sealed record Boss
    {
        public required string Id { get; init; }
        public required string AreaKey { get; init; }
        public required string NameKey { get; init; }
        /// <summary>Name of the sprite that shows the boss's face.</summary>
        public required string Icon { get; init; }
        /// <summary>Key of the region where the boss lives.</summary>
        public required string Region { get; init; }
        /// <summary>Numbers of boss tokens that the player gets for a win on normal and on hard.</summary>
        public int TokenNormal { get; init; }
        public int TokenHard { get; init; }

        /// <summary>Key of the accessory that the boss can drop, null for none.</summary>
        public string? Acc { get; init; }
        public string? AccNameKey { get; init; }
        /// <summary>True when every win drops the accessory until the player has received it once.</summary>
        public bool AccKey { get; init; }
        /// <summary>Chances of the accessory by difficulty. Only set for bosses that don't have the usual chances.</summary>
        public ImmutableArray<float> AccDrop { get; init; }

        public string Name => Loc.Get(NameKey);
        public string Area => Loc.Get(AreaKey);
        public string? AccName => AccNameKey == null ? null : Loc.Get(AccNameKey);
    }
}
