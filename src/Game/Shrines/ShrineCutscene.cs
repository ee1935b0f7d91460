using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;

namespace Lampwarren.Game.Shrines;

/// <summary>
/// Shows how the next torch before a gate begins to burn, and how the last one breaks it. The hero waits there unseen and is
/// put back to where he was.
/// </summary>
/// <param name="gate">The gate.</param>
/// <param name="n">How many torches burn with the new one.</param>
/// <param name="torch">Which one is new.</param>
internal sealed class ShrineCutscene(ShrineGate gate, int n, int torch)
{
    private const float FadeStart = 1, GateTime = 1.5f, FadeTime = 0.5f;
    private const float TorchTime = 1.7f, BreakTime = 2.4f, ViewTime = 3.1f;

    public ShrineGate Gate => gate;
    public int LitCount => n;
    public int Torch => torch;

    /// <summary>With the last torch the gate breaks.</summary>
    public bool IsLastTorch => n >= gate.TorchCount;

    /// <summary>Seconds since it began.</summary>
    public float Elapsed { get; private set; }

    /// <summary>When the view reached the gate, when it began to leave, and when the hero was back.</summary>
    public float GateReachedAt { get; private set; }
    public float LeavingSince { get; private set; }
    public float ReturnedAt { get; private set; }

    public bool IsAtGate { get; private set; }

    /// <summary>The new torch burns.</summary>
    public bool IsTorchLit { get; private set; }

    public bool IsLeaving { get; private set; }
    public bool HasReturned { get; private set; }

    /// <summary>Where the hero was, and will be.</summary>
    public Vector2 HeroHome { get; private set; }

    /// <summary>How black the view is.</summary>
    public float FadeOpacity =>
        HasReturned ? 1 - (Elapsed - ReturnedAt) / FadeTime
        : IsLeaving ? (Elapsed - LeavingSince) / FadeTime
        : !IsAtGate ? (Elapsed - FadeStart) / FadeTime
        : 1 - (Elapsed - GateReachedAt) / FadeTime;

    /// <summary>Whether it goes on.</summary>
    public bool Update(float dt)
    {
        Elapsed += dt;
        if (!IsAtGate && !HasReturned && Elapsed >= GateTime)
        {
            HeroHome = GameField.Instance?.Hero?.Object.WorldPosition ?? default;
            MoveHero(gate.CutsceneSpot, hide: true);
            (IsAtGate, GateReachedAt) = (true, Elapsed);
        }
        if (IsAtGate) UpdateAtGate(Elapsed - GateReachedAt, dt);
        return !HasReturned || Elapsed - ReturnedAt < FadeTime;
    }

    private void UpdateAtGate(float since, float dt)
    {
        if (since >= TorchTime && !IsTorchLit)
        {
            IsTorchLit = true;
            gate.LightTorch(this);
        }
        if (IsLastTorch && since >= BreakTime) gate.StartBreaking();
        gate.UpdateBreaking(dt);
        if (!IsLeaving && since >= (IsLastTorch ? gate.LastViewTime : ViewTime)) (IsLeaving, LeavingSince) = (true, Elapsed);
        if (!IsLeaving || Elapsed - LeavingSince < FadeTime) return;
        MoveHero(HeroHome, hide: false);
        gate.StopBreaking();
        (IsAtGate, HasReturned, ReturnedAt) = (false, true, Elapsed);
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
