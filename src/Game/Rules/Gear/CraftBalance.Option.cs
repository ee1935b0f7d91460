using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Gear;

public static partial class CraftBalance
{
    /// <summary>A value of the hero that gear can raise, such as attack or speed.</summary>
    public sealed class Option(string id, string unit, float step)
    {
        public string Id { get; } = id;
        public string NameKey { get; } = "craft_opt_" + id.ToLowerInvariant();
        /// <summary>"%" or "sec".</summary>
        public string UnitId { get; } = unit;
        /// <summary>How much the option grows with each option level. Negative for an option that shortens something.</summary>
        public float Step { get; } = step;
        public bool AccOnly { get; init; }
        /// <summary>True when the option is never rolled. Pieces only have it if their row in the gear table names it.</summary>
        public bool Fixed { get; init; }

        public bool IsSec => UnitId == "sec";
        /// <summary>Higher results are better for the player, also for options that shorten something.</summary>
        public float NegateIfLowerIsBetter(float value) => value * MathF.Sign(Step);

        public string Name => Loc.Get(NameKey);
        public string Unit => IsSec ? Loc.Get("craft_unit_sec") : UnitId;
    }
}
