using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Materials;

public static partial class MaterialCatalog
{
    public enum Kind
    {
        /// <summary>What ordinary walls are made of.</summary>
        Wall = 0,
        Token = 1,
        Ore = 2,
        Ingot = 3,
        /// <summary>Dropped by monsters, elites and bosses.</summary>
        Mob = 4,
    }

    /// <summary>Of what monsters drop.</summary>
    public enum Rarity
    {
        Normal = 0,
        Rare = 1,
        Boss = 2,
    }

    /// <summary>One material.</summary>
    public sealed class Def(string key)
    {
        /// <summary>Its name in bags, costs, drops and saves.</summary>
        public string Key { get; } = key;
        public string NameKey { get; init; } = "mat_" + key.Replace('-', '_');
        public Color Color { get; init; }
        public Kind Kind { get; init; }
        /// <summary>From 2 for ores and ingots, else 0. Cells know an ore by its tier, and the pick of the tier below breaks it.</summary>
        public int Tier { get; init; }
        /// <summary>Name of its sprite; null for what is shown as a coloured square.</summary>
        public string? Icon { get; init; }

        /// <summary>Ingots: ore that goes into one.</summary>
        public int Ratio { get; init; }
        /// <summary>Ingots: time in the furnace, before the camp's rate.</summary>
        public float Seconds { get; init; }
        /// <summary>Ingots: furnace level from which it can be smelted.</summary>
        public int FurnaceLv { get; init; }

        /// <summary>Ores: light shade, in which ore near the hero pulses.</summary>
        public Color Light { get; init; }
        public Color Dark { get; init; }
        /// <summary>Ores: shines in the dark.</summary>
        public bool Glow { get; init; }

        public Rarity Rarity { get; init; }
        /// <summary>Key of the region whose monsters drop it; null for what drops everywhere or not at all.</summary>
        public string? Region { get; init; }

        public string Name => Loc.Get(NameKey);
    }
}
