using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;

namespace Lampwarren.Game.Shrines;

/// <summary>
/// A cutscene that shows how the next torch in front of a gate is lit. After the last torch, it also shows how the gate breaks.
/// </summary>
/// <param name="gate">The gate.</param>
/// <param name="litTorchCount">Number of burning torches, the new one included.</param>
/// <param name="torchIndex">Index of the new torch.</param>
internal sealed class ShrineCutscene(ShrineGate gate, int litTorchCount, int torchIndex)
{
    // 1. The view turns black.
    // 2. The hero is moved to the gate, where he is invisible. The view follows him and becomes bright again.
    // 3. The new torch is lit. If it is the last one, the gate breaks.
    // 4. The view turns black, the hero returns to his old position, and the view becomes bright again.
    //
    // All times are in seconds.

    /// <summary>When the view starts to turn black. In seconds since the beginning of the cutscene.</summary>
    private const float FadeStartsAtSeconds = 1;
    /// <summary>When the hero is moved to the gate. In seconds since the beginning of the cutscene.</summary>
    private const float MoveToGateSeconds = 1.5f;
    /// <summary>When the torch is lit. In seconds since the hero was moved to the gate.</summary>
    private const float TorchLitAtSeconds = 1.7f;
    /// <summary>When the gate breaks, if this was the last torch. In seconds since the hero was moved to the gate.</summary>
    private const float GateBreaksAtSeconds = 2.4f;
    /// <summary>The view turns black again this long after the hero was moved to the gate. After the last torch, the gate is shown longer.</summary>
    private const float LeaveGateAtSeconds = 3.1f;
    private const float FadeSeconds = 0.5f;

    public ShrineGate Gate => gate;
    public int LitTorchCount => litTorchCount;
    public int TorchIndex => torchIndex;

    /// <summary>True when the new torch is the last one. Then the gate breaks.</summary>
    public bool IsLightingLastTorch => litTorchCount >= gate.TorchCount;

    /// <summary>Seconds since the beginning of the cutscene.</summary>
    public float Elapsed { get; private set; }

    /// <summary>The value of <see cref="Elapsed"/> when the hero was moved to the gate.</summary>
    public float GateReachedAt { get; private set; }
    /// <summary>The value of <see cref="Elapsed"/> when the view began to turn black at the gate.</summary>
    public float FadeOutStartedAt { get; private set; }
    /// <summary>The value of <see cref="Elapsed"/> when the hero was moved back.</summary>
    public float HeroReturnedAt { get; private set; }

    public bool IsAtGate { get; private set; }

    /// <summary>True when the new torch burns.</summary>
    public bool IsTorchLit { get; private set; }

    public bool IsFadingOut { get; private set; }
    public bool HasHeroReturned { get; private set; }

    /// <summary>The position from which the hero came and to which he returns.</summary>
    public Vector2 HeroReturnPosition { get; private set; }

    /// <summary>Opacity of the black that covers the view. It can be less than 0 or more than 1.</summary>
    public float FadeOpacity
    {
        get
        {
            if (HasHeroReturned) return 1 - (Elapsed - HeroReturnedAt) / FadeSeconds;
            if (IsFadingOut) return (Elapsed - FadeOutStartedAt) / FadeSeconds;
            if (IsAtGate) return 1 - (Elapsed - GateReachedAt) / FadeSeconds;
            return (Elapsed - FadeStartsAtSeconds) / FadeSeconds;
        }
    }

    /// <summary>Continues the cutscene. Returns false when it is over.</summary>
    public bool UpdateAndCheckIfRunning(float dt)
    {
        Elapsed += dt;
        // UpdateAtGate sets IsAtGate to false again when the hero returns.
        if (!IsAtGate && !HasHeroReturned && Elapsed >= MoveToGateSeconds)
        {
            HeroReturnPosition = GameField.Instance?.Hero?.Object.WorldPosition ?? default;
            MoveHero(gate.CutsceneSpot, hide: true);
            (IsAtGate, GateReachedAt) = (true, Elapsed);
        }
        if (IsAtGate) UpdateAtGate(Elapsed - GateReachedAt, dt);
        // The cutscene is over when the hero is back and the view has become bright again.
        return !HasHeroReturned || Elapsed - HeroReturnedAt < FadeSeconds;
    }

    /// <summary>Lights the torch, then breaks the gate if this was the last torch, then fades out and brings the hero back.</summary>
    private void UpdateAtGate(float timeAtGate, float dt)
    {
        if (timeAtGate >= TorchLitAtSeconds && !IsTorchLit)
        {
            IsTorchLit = true;
            gate.LightTorch(this);
        }
        // After the last torch, the gate breaks, so it is shown longer.
        if (IsLightingLastTorch && timeAtGate >= GateBreaksAtSeconds) gate.StartBreaking();
        gate.UpdateBreaking(dt);
        var leaveAt = IsLightingLastTorch ? gate.SecondsAtGateForLastTorch : LeaveGateAtSeconds;
        if (!IsFadingOut && timeAtGate >= leaveAt) (IsFadingOut, FadeOutStartedAt) = (true, Elapsed);
        var isViewBlack = IsFadingOut && Elapsed - FadeOutStartedAt >= FadeSeconds;
        if (!isViewBlack) return;
        // The player can't see now how the hero is moved.
        MoveHero(HeroReturnPosition, hide: false);
        gate.StopBreaking();
        (IsAtGate, HasHeroReturned, HeroReturnedAt) = (false, true, Elapsed);
    }

    /// <summary>Moves the hero and the view to a position.</summary>
    private static void MoveHero(Vector2 to, bool hide)
    {
        if (GameField.Instance is not { Hero: { } hero } field) return;
        hero.Object.WorldPosition = to;
        if (hero.Object.Find("Visual") is { } figure) figure.IsActive = !hide;
        HeroPets.Hidden = hide;
        field.FieldCamera?.Snap();
    }
}
