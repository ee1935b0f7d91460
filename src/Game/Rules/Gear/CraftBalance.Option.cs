using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Gear;

public static partial class CraftBalance
{
    /// <summary>Something that gear can raise.</summary>
    public sealed class Option(string id, string unit, float step)
    {
        public string Id { get; } = id;
        public string NameKey { get; } = "craft_opt_" + id.ToLowerInvariant();
        /// <summary>"%" or "sec".</summary>
        public string UnitId { get; } = unit;
        /// <summary>How much it is worth for each option level.</summary>
        public float Step { get; } = step;
        /// <summary>Only accessories get it.</summary>
        public bool AccOnly { get; init; }
        /// <summary>Never rolled; a gear row names it.</summary>
        public bool Fixed { get; init; }

        public bool IsSec => UnitId == "sec";
        /// <summary>Of two values the better one is worth more: some options take away.</summary>
        public float Worth(float v) => v * MathF.Sign(Step);

        public string Name => Loc.Get(NameKey);
        public string Unit => IsSec ? Loc.Get("craft_unit_sec") : UnitId;
    }
}
