namespace Lampwarren.Game.Hero;

// The blows of a combo.
public sealed partial class HeroCombat
{
    private static readonly AttackStage[] ComboStages =
    [
        new(0.517f, HitTime: 0.267f, NextStageTime: 0.4f),
        new(0.6f, HitTime: 0.3f, NextStageTime: 0.46f),
        new(0.62f, HitTime: 0.29f, NextStageTime: 0.45f) { SpinWindow = new Vector2(0.13f, 0.3f) },
        new(1, HitTime: 0.62f, NextStageTime: 1) { TrailWindow = new Vector2(0.3f, 0.66f), HasGroundWave = true },
    ];

    /// <summary>One blow, in seconds at the usual speed.</summary>
    /// <param name="Duration">How long it lasts.</param>
    /// <param name="HitTime">When it lands.</param>
    /// <param name="NextStageTime">From when on the next one may begin.</param>
    private readonly record struct AttackStage(float Duration, float HitTime, float NextStageTime)
    {
        /// <summary>From when to when the blade leaves a trail.</summary>
        public Vector2 TrailWindow { get; init; } = new(HitTime - 0.14f, HitTime + 0.06f);

        /// <summary>From when to when the blade goes once around the hero; never when zero.</summary>
        public Vector2 SpinWindow { get; init; }

        /// <summary>Sends a wave over the ground.</summary>
        public bool HasGroundWave { get; init; }
    }
}
