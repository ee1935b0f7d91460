namespace Lampwarren.Game.Hero;

// The stages of the combo and their timing.
public sealed partial class HeroCombat
{
    private static readonly AttackStage[] ComboStages =
    [
        new(0.517f, HitTime: 0.267f, NextStageTime: 0.4f),
        new(0.6f, HitTime: 0.3f, NextStageTime: 0.46f),
        new(0.62f, HitTime: 0.29f, NextStageTime: 0.45f) { SpinTimes = (0.13f, 0.3f) },
        new(1, HitTime: 0.62f, NextStageTime: 1) { TrailTimes = (0.3f, 0.66f), HasGroundWave = true },
    ];

    /// <summary>One attack of the combo. Times are in seconds at normal speed.</summary>
    /// <param name="NextStageTime">The next attack may start from this time on.</param>
    private readonly record struct AttackStage(float Duration, float HitTime, float NextStageTime)
    {
        /// <summary>The blade leaves a trail between these times.</summary>
        public (float Start, float End) TrailTimes { get; init; } = (HitTime - 0.14f, HitTime + 0.06f);

        /// <summary>The blade circles the hero between these times. Both are 0 when it doesn't.</summary>
        public (float Start, float End) SpinTimes { get; init; }

        public bool HasGroundWave { get; init; }
    }
}
