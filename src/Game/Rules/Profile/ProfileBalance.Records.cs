using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Profile;

public static partial class ProfileBalance
{
    /// <summary>A frame around the hero's portrait. All conditions that are set must hold, unless it has a price.</summary>
    public sealed record Frame
    {
        public required string Id { get; init; }
        public Color Outer { get; init; }
        public Color Mid { get; init; }
        public Color Inner { get; init; }

        /// <summary>All of these were reached.</summary>
        public ImmutableArray<string> Regions { get; init; } = [];
        /// <summary>All of these were beaten.</summary>
        public ImmutableArray<string> Bosses { get; init; } = [];
        public int BossDiff { get; init; } = 1;
        public int Kills { get; init; }
        /// <summary>Broken walls.</summary>
        public int Broke { get; init; }
        /// <summary>Above 0: some boss was beaten on hard.</summary>
        public int AnyHard { get; init; }
        /// <summary>The share of the world that was seen.</summary>
        public float Explored { get; init; }
        /// <summary>In gems.</summary>
        public int Price { get; init; }

        public string Name => Loc.Get("profile_frame_" + Id);
    }

    /// <summary>A face for the portrait.</summary>
    /// <param name="Sprite">Null for faces that have a portrait of their own.</param>
    /// <param name="Need">The boss that must be beaten, null for none.</param>
    public sealed record IconDef(string Id, string? Sprite, string? Need)
    {
        public string Name => Loc.Get("profile_icon_" + Id);
    }
}
