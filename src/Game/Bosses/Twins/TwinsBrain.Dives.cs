/*
 * Runs the bat's dive as a warning, the dive itself and a landing that deals the damage.
 * WarnOfDive must come first, because it fixes the target, the clone spots and the warning time
 * that the other steps read. UpdateDiveWarning then carries the bat over the target and switches
 * "diveWarn" to "dive", and LandAfterDive tests the hits. The paint methods pick what to show from
 * the bat's state.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The dives of the bat. While it is enraged, clones of it dive at the same time.
public sealed partial class TwinsBrain
{
    private const float DiveSeconds = 0.3f;
    /// <summary>
    /// The bat also hovers at this height above its shadow in an eclipse.
    /// </summary>
    private const float HeightBeforeDivePx = 373;
    private const float DiveRadiusPx = 117;
    private const float DiveDamageFactor = 0.9f;
    private const float PauseAfterDiveSeconds = 0.35f;
    /// <summary>
    /// More than DiveRadiusPx, so a clone aims beside the hero, unless Clamp pulls its spot closer.
    /// </summary>
    private const float MinCloneDistanceToHeroPx = 178;
    private const float MaxCloneDistanceToHeroPx = 276;

    private static readonly Color CloneTint = new(1, 0.42f, 0.5f);

    private readonly List<Vector2> cloneSpots = [];
    private Vector2 diveWarningStart, diveTarget;
    private float diveWarningStartHeight, diveWarningSeconds;

    private void WarnOfDive()
    {
        diveWarningSeconds = Tuning.DiveWarningSeconds * (Bat.Enraged ? EnragedDiveWarningFactor : 1);
        Bat.SetState("diveWarn", diveWarningSeconds);
        (diveWarningStart, diveWarningStartHeight, diveTarget) = (Bat.Position, Bat.Z, Clamp(HeroPosition, BossMoveArea));
        Bat.FaceTo(diveTarget.X);
        Bat.Play("Move", speed: 1.6f);
        GameSfx.Play("batFlap");
        // Clear before the return below, or a dive without clones would reuse the spots of an
        // earlier one.
        cloneSpots.Clear();
        if (!Bat.Enraged) return;
        for (var i = 0; i < Tuning.CloneCount; i++)
            cloneSpots.Add(Clamp(PickSpotAroundHero(MinCloneDistanceToHeroPx, MaxCloneDistanceToHeroPx), BossMoveArea));
    }

    private void UpdateDiveWarning()
    {
        // The bat reaches its target early, and then stays above it until the warning ends.
        var progress = MathF.Min((1 - MathF.Max(Bat.StateSecondsLeft, 0) / diveWarningSeconds) * 1.6f, 1);
        // Halfway through the warning, progress is 0.5 * 1.6 = 0.8. It reaches 1 after 62.5% of
        // the time.
        Bat.Position = Vector2.Lerp(diveWarningStart, diveTarget, progress);
        Bat.Z = Lerp(diveWarningStartHeight, HeightBeforeDivePx, progress);
        if (Bat.StateSecondsLeft > 0) return;
        Bat.SetState("dive", DiveSeconds);
        Bat.RestartAnimation("Skill", speed: 1.5f);
        GameSfx.Play("swing");
    }

    private void LandAfterDive()
    {
        Bat.SetState("diveGap", PauseAfterDiveSeconds);
        Bat.Z = 0;
        divesOrBatRowsLeft--;
        Bat.Play("Idle");
        Boss.Shake(strength: 0.22f);
        Boss.Burst(Bat.X, Bat.Y, radiusX: 97, radiusY: 42, count: 6, size: 146);
        Boss.Chips(Bat.X, Bat.Y, count: 5, force: 1);
        GameSfx.Play("hitBig", volume: 0.8f);
        foreach (var spot in cloneSpots) Boss.Burst(spot.X, spot.Y, radiusX: 81, radiusY: 36, count: 5, size: 130);
        // The hero is damaged only once, even if the bat and several clones land on him.
        if (HitHero(Bat, GetDiveArea(Bat.Position), DiveDamageFactor)) return;
        foreach (var spot in cloneSpots)
            if (HitHero(Bat, GetDiveArea(spot), DiveDamageFactor)) return;
    }

    /// <summary>
    /// Shared by warnings and hits, so that both have the same size. The bat's hit is centred on
    /// Bat.Position, which must still be at diveTarget on landing to match its warning.
    /// </summary>
    private static Disc GetDiveArea(Vector2 spot) => new(spot, DiveRadiusPx);

    private void PaintDiveWarnings(BossPaint.Layer layer)
    {
        var isDiving = Bat.State == "dive";
        if (Bat.Dead || !isDiving && Bat.State != "diveWarn") return;
        // Unlike the bat's flight, this takes the whole warning time to reach 1.
        var progress = isDiving ? 1 : 1 - Bat.StateSecondsLeft / diveWarningSeconds;
        PaintImpactWarning(layer, GetDiveArea(diveTarget), progress);
        foreach (var spot in cloneSpots) PaintImpactWarning(layer, GetDiveArea(spot), progress);
    }

    private void PaintClones()
    {
        cloneBats.Begin();
        // Clones appear only in the dive itself and share Bat.Z, so they fall in step with the
        // bat.
        if (Bat is { Dead: false, State: "dive" })
            foreach (var spot in cloneSpots)
                cloneBats.Draw(Boss.ArenaToWorld(spot), ToWorldUnits(Bat.Z), ToWorldUnits(0.8f * BatDef.Height), HeroPosition.X > spot.X, 0.6f, CloneTint);
        cloneBats.End();
    }
}
