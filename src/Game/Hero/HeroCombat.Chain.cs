namespace Lampwarren.Game.Hero;

// The stages of the combo and their timing.
public sealed partial class HeroCombat
{
    private static readonly AttackStage[] ComboStages =
    [
        new(0.517f, HitTime: 0.267f, NextStageTime: 0.4f),
        new(0.6f, HitTime: 0.3f, NextStageTime: 0.46f),
        new(0.62f, HitTime: 0.29f, NextStageTime: 0.45f) { SpinWindow = new Vector2(0.13f, 0.3f) },
        new(1, HitTime: 0.62f, NextStageTime: 1) { TrailWindow = new Vector2(0.3f, 0.66f), HasGroundWave = true },
    ];

    /// <summary>One attack of the combo. Times are in seconds at normal speed.</summary>
    /// <param name="Duration">Length of the whole attack.</param>
    /// <param name="HitTime">When the attack hits its targets.</param>
    /// <param name="NextStageTime">The next attack may start from this time on.</param>
    private readonly record struct AttackStage(float Duration, float HitTime, float NextStageTime)
    {
        /// <summary>Start (X) and end (Y) of the time in which the blade leaves a trail.</summary>
        public Vector2 TrailWindow { get; init; } = new(HitTime - 0.14f, HitTime + 0.06f);

        /// <summary>Start (X) and end (Y) of the time in which the blade circles the hero. Zero when it doesn't.</summary>
        public Vector2 SpinWindow { get; init; }

        /// <summary>True when the hit sends a wave over the ground.</summary>
        public bool HasGroundWave { get; init; }
    }
}
