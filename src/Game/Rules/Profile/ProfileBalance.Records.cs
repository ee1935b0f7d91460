using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Profile;

public static partial class ProfileBalance
{
    /// <summary>
    /// A frame around the hero's portrait. A frame with a price must be bought. All others are unlocked when all conditions that
    /// are set here are met.
    /// </summary>
    public sealed record Frame
    {
        public required string Id { get; init; }
        public Color Outer { get; init; }
        public Color Mid { get; init; }
        public Color Inner { get; init; }

        /// <summary>Regions that the hero must have reached.</summary>
        public ImmutableArray<string> Regions { get; init; } = [];
        /// <summary>Bosses that must be beaten, and the difficulty on which they must be (1 normal, 2 hard).</summary>
        public ImmutableArray<string> Bosses { get; init; } = [];
        public int BossDiff { get; init; } = 1;
        /// <summary>Numbers of monsters that must be beaten, and of walls that must be broken.</summary>
        public int Kills { get; init; }
        public int Broke { get; init; }
        /// <summary>1 when the hero must have beaten at least one boss on hard, whichever it is. Otherwise 0.</summary>
        public int AnyHard { get; init; }
        /// <summary>Share of the world that the hero must have seen.</summary>
        public float Explored { get; init; }
        /// <summary>Price in gems, 0 when the frame isn't for sale.</summary>
        public int Price { get; init; }

        public string Name => Loc.Get("profile_frame_" + Id);
    }

    /// <summary>A face that the player can choose for the portrait.</summary>
    /// <param name="Sprite">Name of the boss's sprite, null for the faces of the hero and the smith, which NpcFaces draws.</param>
    /// <param name="Need">Id of the boss that must be beaten first, null for none.</param>
    public sealed record IconDef(string Id, string? Sprite, string? Need)
    {
        public string Name => Loc.Get("profile_icon_" + Id);
    }
}
