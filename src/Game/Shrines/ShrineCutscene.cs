using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;

namespace Lampwarren.Game.Shrines;

/// <summary>A cutscene that shows how the next torch in front of a gate is lit.</summary>
/// <param name="litTorchCount">Number of burning torches, the new one included.</param>
internal sealed class ShrineCutscene(ShrineGate gate, int litTorchCount, int torchIndex)
{
    // 1. The view turns black.
    // 2. The hero is moved to the gate, where he is invisible. The view follows him and becomes bright again.
    // 3. The new torch is lit. If it is the last one, the gate breaks.
    // 4. The view turns black, the hero returns to his old position, and the view becomes bright again.
    //
    // All times are in seconds.

    /// <summary>Moments, counted from the beginning of the cutscene.</summary>
    private const float FadeStartsAtSeconds = 1, HeroMovesToGateAtSeconds = 1.5f;
    /// <summary>Moments, counted from the move to the gate. After the last torch, the hero leaves the gate later.</summary>
    private const float TorchLitAtSeconds = 1.7f, GateBreaksAtSeconds = 2.4f, HeroLeavesGateAtSeconds = 3.1f;
    private const float FadeSeconds = 0.5f;

    public ShrineGate Gate => gate;
    public int LitTorchCount => litTorchCount;
    public int TorchIndex => torchIndex;

    public bool IsLightingLastTorch => litTorchCount >= gate.TorchCount;

    /// <summary>Seconds since the cutscene began. GateReachedAtSeconds, FadeOutStartedAtSeconds and HeroReturnedAtSeconds are values of this clock.</summary>
    public float ElapsedSeconds { get; private set; }

    public float GateReachedAtSeconds { get; private set; }
    public float FadeOutStartedAtSeconds { get; private set; }
    public float HeroReturnedAtSeconds { get; private set; }

    public bool IsShowingGate { get; private set; }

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
            if (HasHeroReturned) return 1 - (ElapsedSeconds - HeroReturnedAtSeconds) / FadeSeconds;
            if (IsFadingOut) return (ElapsedSeconds - FadeOutStartedAtSeconds) / FadeSeconds;
            if (IsShowingGate) return 1 - (ElapsedSeconds - GateReachedAtSeconds) / FadeSeconds;
            return (ElapsedSeconds - FadeStartsAtSeconds) / FadeSeconds;
        }
    }

    /// <summary>Continues the cutscene. Returns false when it is over: the hero has returned, and the view is bright again.</summary>
    public bool UpdateAndCheckIfRunning(float dt)
    {
        ElapsedSeconds += dt;
        if (!IsShowingGate && !HasHeroReturned && ElapsedSeconds >= HeroMovesToGateAtSeconds)
        {
            HeroReturnPosition = GameField.Instance?.Hero?.Object.WorldPosition ?? default;
            MoveHero(gate.HeroPositionInCutscene, hide: true);
            (IsShowingGate, GateReachedAtSeconds) = (true, ElapsedSeconds);
        }
        if (IsShowingGate) UpdateGateView(ElapsedSeconds - GateReachedAtSeconds, dt);
        return !HasHeroReturned || ElapsedSeconds - HeroReturnedAtSeconds < FadeSeconds;
    }

    private void UpdateGateView(float timeAtGate, float dt)
    {
        if (timeAtGate >= TorchLitAtSeconds && !IsTorchLit)
        {
            IsTorchLit = true;
            gate.LightTorch(this);
        }
        if (IsLightingLastTorch && timeAtGate >= GateBreaksAtSeconds) gate.StartBreakingUnlessStarted();
        gate.UpdateBreaking(dt);
        // A gate that breaks after the last torch is shown longer.
        var leaveAt = IsLightingLastTorch ? gate.SecondsAtGateForLastTorch : HeroLeavesGateAtSeconds;
        if (!IsFadingOut && timeAtGate >= leaveAt) (IsFadingOut, FadeOutStartedAtSeconds) = (true, ElapsedSeconds);
        var isViewBlack = IsFadingOut && ElapsedSeconds - FadeOutStartedAtSeconds >= FadeSeconds;
        if (!isViewBlack) return;
        // The view is black, so the player can't see how the hero is moved back.
        MoveHero(HeroReturnPosition, hide: false);
        gate.StopBreaking();
        (IsShowingGate, HasHeroReturned, HeroReturnedAtSeconds) = (false, true, ElapsedSeconds);
    }

    private static void MoveHero(Vector2 to, bool hide)
    {
        if (GameField.Instance is not { Hero: { } hero } field) return;
        hero.Object.WorldPosition = to;
        if (hero.Object.Find("Visual") is { } figure) figure.IsActive = !hide;
        HeroPets.Hidden = hide;
        field.FieldCamera?.Snap();
    }
}
