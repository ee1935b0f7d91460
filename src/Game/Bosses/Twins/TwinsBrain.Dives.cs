using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The bat's dives. Shades dive beside it while it rages.
public sealed partial class TwinsBrain
{
    private const float DiveTime = 0.3f, DiveHigh = 373, DiveR = 117, DiveDamage = 0.9f, DiveGap = 0.35f, MoonNear = 178, MoonSpread = 276;

    private static readonly Color CloneTint = new(1, 0.42f, 0.5f);

    private readonly List<Vector2> clones = [];
    private Vector2 diveFrom, diveTo;
    private float diveFromZ, diveWarn;

    private void BatDiveWarn()
    {
        diveWarn = L.DiveWarn * (Bat.Enraged ? MoonWarnK : 1);
        (Bat.St, Bat.T) = ("diveWarn", diveWarn);
        (diveFrom, diveFromZ, diveTo) = (Bat.At, Bat.Z, Clamp(HeroPosition, BossArea));
        Bat.FaceTo(diveTo.X);
        Bat.Play("Move", 1.6f);
        GameSfx.Play("batFlap");
        clones.Clear();
        for (var i = 0; Bat.Enraged && i < L.Clones; i++) clones.Add(Clamp(PickSpotAroundHero(MoonNear, MoonSpread), BossArea));
    }

    private void StepDiveWarn()
    {
        // It hangs over the spot for a while before it falls.
        var t = MathF.Min((1 - MathF.Max(Bat.T, 0) / diveWarn) * 1.6f, 1);
        Bat.At = Vector2.Lerp(diveFrom, diveTo, t);
        Bat.Z = Lerp(diveFromZ, DiveHigh, t);
        if (Bat.T > 0) return;
        (Bat.St, Bat.T) = ("dive", DiveTime);
        Bat.Replay("Skill", 1.5f);
        GameSfx.Play("swing");
    }

    private void BatLand()
    {
        (Bat.St, Bat.T, Bat.Z) = ("diveGap", DiveGap, 0);
        left--;
        Bat.Play("Idle");
        B.Shake(0.22f);
        B.Burst(Bat.X, Bat.Y, 97, 42, 6, 146);
        B.Chips(Bat.X, Bat.Y, 5, 1);
        GameSfx.Play("hitBig", 0.8f);
        foreach (var spot in clones) B.Burst(spot.X, spot.Y, 81, 36, 5, 130);
        // However many of them land on him, he is hurt once.
        if (Strike(Bat, DiveOn(Bat.At), DiveDamage)) return;
        foreach (var spot in clones)
            if (Strike(Bat, DiveOn(spot), DiveDamage)) return;
    }

    private static Disc DiveOn(Vector2 spot) => new(spot, DiveR);

    private void PaintDives(BossPaint.Layer layer)
    {
        var air = Bat.St == "dive";
        if (Bat.Dead || !air && Bat.St != "diveWarn") return;
        var k = air ? 1 : 1 - Bat.T / diveWarn;
        PaintFallWarning(layer, DiveOn(diveTo), k);
        foreach (var spot in clones) PaintFallWarning(layer, DiveOn(spot), k);
    }

    private void PaintClones()
    {
        cloneBats.Begin();
        if (Bat is { Dead: false, St: "dive" })
            foreach (var spot in clones)
                cloneBats.Draw(B.Paint.U(spot.X, spot.Y), InCells(Bat.Z), InCells(0.8f * BatD.Height), Hx > spot.X, 0.6f, CloneTint);
        cloneBats.End();
    }
}
