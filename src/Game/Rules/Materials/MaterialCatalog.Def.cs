using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Materials;

public static partial class MaterialCatalog
{
    public enum Kind
    {
        /// <summary>Comes out of ordinary walls when they break.</summary>
        Wall = 0,
        /// <summary>The boss token, which bosses drop.</summary>
        Token = 1,
        Ore = 2,
        Ingot = 3,
        /// <summary>Dropped by monsters, elites and bosses.</summary>
        Mob = 4,
    }

    /// <summary>Rarity of the materials that monsters and bosses drop.</summary>
    public enum Rarity
    {
        Normal = 0,
        Rare = 1,
        Boss = 2,
    }

    /// <summary>One material. Some values only apply to one kind and are 0 or null for all others.</summary>
    public sealed class Def(string key)
    {
        /// <summary>Identifies the material in saves, costs and drops.</summary>
        public string Key { get; } = key;
        public string NameKey { get; init; } = "mat_" + key.Replace('-', '_');
        public Color Color { get; init; }
        public Kind Kind { get; init; }
        /// <summary>Tier of an ore or ingot. Ores begin at tier 2. An ore of tier N needs a pick of at least tier N - 1.</summary>
        public int Tier { get; init; }
        /// <summary>Name of its sprite, null for wall materials, which are shown as a coloured square.</summary>
        public string? Icon { get; init; }

        /// <summary>For ingots: the number of ores, the seconds and the furnace level that one ingot needs. The camp level can shorten the time.</summary>
        public int Ratio { get; init; }
        public float Seconds { get; init; }
        public int FurnaceLv { get; init; }

        /// <summary>For ores: light and dark shade. Ore near the hero pulses in the light one.</summary>
        public Color Light { get; init; }
        public Color Dark { get; init; }
        /// <summary>For ores: true when it glows in the dark.</summary>
        public bool Glow { get; init; }

        public Rarity Rarity { get; init; }
        /// <summary>For drops: key of the region whose monsters drop it, null when monsters of all regions do.</summary>
        public string? Region { get; init; }

        public string Name => Loc.Get(NameKey);
    }
}
