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
internal sealed class ShrineCut(ShrineGate gate, int n, int torch)
{
    private const float DarkAt = 1, GoesAt = 1.5f, FadeSec = 0.5f;
    private const float LitAt = 1.7f, BreaksAt = 2.4f, ViewSec = 3.1f;

    public ShrineGate Gate => gate;
    public int N => n;
    public int Torch => torch;

    /// <summary>With the last torch the gate breaks.</summary>
    public bool Last => n >= gate.Count;

    /// <summary>Seconds since it began.</summary>
    public float T { get; private set; }

    /// <summary>When the view reached the gate, when it began to leave, and when the hero was back.</summary>
    public float Ta { get; private set; }
    public float Tb { get; private set; }
    public float Td { get; private set; }

    public bool AtGate { get; private set; }

    /// <summary>The new torch burns.</summary>
    public bool Lit { get; private set; }

    public bool Back { get; private set; }
    public bool Done { get; private set; }

    /// <summary>Where the hero was, and will be.</summary>
    public Vector2 Home { get; private set; }

    /// <summary>How black the view is.</summary>
    public float Fade =>
        Done ? 1 - (T - Td) / FadeSec
        : Back ? (T - Tb) / FadeSec
        : !AtGate ? (T - DarkAt) / FadeSec
        : 1 - (T - Ta) / FadeSec;

    /// <summary>Whether it goes on.</summary>
    public bool Step(float dt)
    {
        T += dt;
        if (!AtGate && !Done && T >= GoesAt)
        {
            Home = GameField.Instance?.Hero?.Object.WorldPosition ?? default;
            MoveHero(gate.CutSpot, hide: true);
            (AtGate, Ta) = (true, T);
        }
        if (AtGate) StepAtGate(T - Ta, dt);
        return !Done || T - Td < FadeSec;
    }

    private void StepAtGate(float since, float dt)
    {
        if (since >= LitAt && !Lit)
        {
            Lit = true;
            gate.LightTorch(this);
        }
        if (Last && since >= BreaksAt) gate.Break();
        gate.StepBreak(dt);
        if (!Back && since >= (Last ? gate.LastViewSec : ViewSec)) (Back, Tb) = (true, T);
        if (!Back || T - Tb < FadeSec) return;
        MoveHero(Home, hide: false);
        gate.EndBreak();
        (AtGate, Done, Td) = (false, true, T);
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
