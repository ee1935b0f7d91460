using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The breath sweeps over the place where the hero stood when the dragon took it.
public sealed partial class TwinsBrain
{
    private const float BreathSweep = 110 * MathF.PI / 180, BreathHalf = 14 * MathF.PI / 180, BreathLen = 908, BreathDamage = 0.55f,
        BreathTick = 0.25f, BreathBurn = 0.14f, BreathRageK = 0.8f, BurnR = 65;

    private static readonly Color BreathArrow = C("#ffe0d0"), Jet0 = BossPaint.Rgba(255, 245, 190, 0.22f),
        Jet1 = BossPaint.Rgba(255, 150, 50, 0.28f), Jet2 = BossPaint.Rgba(230, 70, 30, 0.16f);

    /// <summary>Flames come out of its mouth right now.</summary>
    internal bool BreathFiring => now.Breath is { Fires: true } && !Dragon.Dead && B.State == "twins";

    private void ToBreathWarn()
    {
        var (a, half) = (GetAngle(Dragon.X, Dragon.Y, Hx, Hy), BreathSweep / 2 * (Rand(0, 1) < 0.5f ? -1 : 1));
        now.Breath = new BreathS
        {
            A0 = a - half, A1 = a + half, A = a - half, Warn = L.BreathWarn, Time = L.BreathTime * (Dragon.Enraged ? BreathRageK : 1),
        };
        Dragon.St = "breath";
        Dragon.FaceTo(Hx);
        Dragon.Play("Idle");
        GameSfx.Play("breathWarn");
    }

    private void StepBreath(BreathS s, float dt)
    {
        s.T += dt;
        var fires = s.T - s.Warn;
        if (fires < 0) return;
        if (!Dragon.Plays("Skill"))
        {
            Dragon.Play("Skill", 0.8f);
            B.Shake(0.15f);
        }
        s.A = Lerp(s.A0, s.A1, MathF.Min(fires / s.Time, 1));
        // It turns once its breath would run across its own belly.
        if (MathF.Cos(s.A) * Dragon.Face < -0.3f) Dragon.Face = -Dragon.Face;
        s.Tick -= dt;
        if (s.Tick <= 0 && Strike(Dragon, Jet(s.A), BreathDamage)) s.Tick = BreathTick;
        s.BurnT -= dt;
        if (s.BurnT <= 0)
        {
            s.BurnT = BreathBurn;
            var spot = GetPointAt(Dragon.X, Dragon.Y, s.A, Rand(260, 843));
            if (Area.Contains(spot)) Burn(spot, BurnR, L.Burn);
        }
        if (fires < s.Time) return;
        now.Breath = null;
        Dragon.Play("Idle");
        DragonStep();
    }

    internal bool InBreath(Vector2 at) => now.Breath is { } breath && Jet(breath.A).HitsHeroAt(at);

    /// <summary>The ground under its flames when they point there.</summary>
    private Fan Jet(float a) => new(Dragon.At, BreathLen, a - BreathHalf, a + BreathHalf);

    private void PaintBreath(BossPaint.Layer layer)
    {
        if (now.Breath is not { } breath || Dragon.Dead) return;
        // All that it will still sweep over.
        var ahead = new Fan(Dragon.At, BreathLen, MathF.Min(breath.A, breath.A1) - BreathHalf, MathF.Max(breath.A, breath.A1) + BreathHalf);
        PaintWarning(layer, ahead, 0);
        if (!breath.Fires)
        {
            PaintStart(layer, breath);
            return;
        }
        PaintWarning(layer, Jet(breath.A), 1);
        PaintJet(layer, Jet(breath.A));
    }

    /// <summary>Where it begins, all of it from the first moment, and which way it will sweep.</summary>
    private void PaintStart(BossPaint.Layer layer, BreathS s)
    {
        ClipOn(layer);
        Jet(s.A0).Fill(layer, DangerFillColor);
        ClipOff(layer);
        Span<Vector2> way = stackalloc Vector2[40];
        for (var i = 0; i < way.Length; i++)
            way[i] = GetPointAt(Dragon.X, Dragon.Y, Lerp(s.A0, s.A1, i / (way.Length - 1f)), 0.55f * BreathLen);
        layer.Polyline(way, 9.7f, BreathArrow);
    }

    /// <summary>Its glow on the ground.</summary>
    private static void PaintJet(BossPaint.Layer layer, in Fan jet)
    {
        const int Steps = 10;
        const float Middle = 0.6f * BreathLen;
        var (x, y) = (jet.At.X, jet.At.Y);
        ClipOn(layer);
        for (var i = 0; i < Steps; i++)
        {
            var (a, b) = (Lerp(jet.From, jet.To, (float)i / Steps), Lerp(jet.From, jet.To, (i + 1f) / Steps));
            Vector2 near0 = GetPointAt(x, y, a, Middle), near1 = GetPointAt(x, y, b, Middle);
            layer.QuadG(jet.At, near0, near1, jet.At, Jet0, Jet1, Jet1, Jet0);
            layer.QuadG(near0, GetPointAt(x, y, a, BreathLen), GetPointAt(x, y, b, BreathLen), near1, Jet1, Jet2, Jet2, Jet1);
        }
        ClipOff(layer);
    }

    private sealed class BreathS
    {
        /// <summary>From where to where it sweeps, and where it is.</summary>
        public float A0, A1, A;

        public float T, Warn, Time;

        public bool Fires => T >= Warn;

        /// <summary>Until it hurts again, and until the next patch burns.</summary>
        public float Tick, BurnT;
    }
}
