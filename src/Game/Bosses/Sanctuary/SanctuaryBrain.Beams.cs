using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Beams of light: aimed at the hero, or on hard straight across the whole floor, lying and standing in turn.
public sealed partial class SanctuaryBrain
{
    private const float BeamAim = 1, BeamLock = 0.3f, BeamTime = 0.6f, BeamWidth = 114, BeamLength = 1460,
        LineAim = 0.9f, LineLock = 0.35f, LineTime = 0.5f, LineWidth = 104, BeamGap = 0.4f, BeamDamage = 0.8f;

    /// <summary>From a line to where it no longer hurts: up and down the screen the hero is less wide.</summary>
    private const float LineHalfY = 68, LineHalfX = 75;

    private static readonly Color BandMiddle = C("#ffd2c8");

    /// <summary>Of all light that it casts.</summary>
    private static readonly Color[] Rainbow = [C("#ff8a8a"), C("#ffd36b"), C("#9be38a"), C("#7cc8ff"), C("#c49bff")];

    private int beamsLeft;
    private float aimA, lineP;

    /// <summary>The next line lies across the screen, rather than standing.</summary>
    private bool lineLies = true;

    /// <summary>This beam has hurt the hero.</summary>
    private bool hitDone;

    private Beam Aimed => new(BossPosition, aimA, BeamWidth);

    private Box Line => lineLies ? Box.Row(lineP, LineHalfY) : Box.Column(lineP, LineHalfX);

    private void ToBeams(int n)
    {
        beamsLeft = n;
        ToBeam();
    }

    private void ToBeam()
    {
        if (D == 2)
        {
            (B.State, B.T) = ("lineAim", LineAim);
            lineP = lineLies ? Hy : Hx;
        }
        else
        {
            (B.State, B.T) = ("beamAim", BeamAim);
            aimA = MathF.Atan2(Hy - B.Y, Hx - B.X);
        }
        hitDone = false;
        Cast();
        GameSfx.Play("beamCharge");
    }

    private void StepBeamAim(float dt)
    {
        if (B.T > BeamLock)
        {
            aimA += MathF.Min(6 * dt, 1) * WrapAngle(MathF.Atan2(Hy - B.Y, Hx - B.X) - aimA);
            B.FaceBoss(10 * MathF.Cos(aimA));
        }
        if (B.T > 0) return;
        (B.State, B.T) = ("beamFire", BeamTime);
        B.Shake(0.15f);
        GameSfx.Play("beam");
    }

    private void StepBeamFire()
    {
        if (!hitDone) hitDone = HitHeroIn(Aimed, BeamDamage, HeroPosition - 65 * new Vector2(MathF.Cos(aimA), MathF.Sin(aimA)));
        if (B.T <= 0) BeamDone();
    }

    private void StepLineAim(float dt)
    {
        if (B.T > LineLock) lineP += MathF.Min(8 * dt, 1) * ((lineLies ? Hy : Hx) - lineP);
        if (B.T > 0) return;
        (B.State, B.T) = ("lineFire", LineTime);
        B.Shake(0.18f);
        GameSfx.Play("beam");
    }

    private void StepLineFire()
    {
        if (!hitDone) hitDone = HitHeroIn(Line, BeamDamage, lineLies ? new(Hx, lineP) : new(lineP, Hy));
        if (B.T <= 0) BeamDone();
    }

    private void BeamDone()
    {
        if (D == 2) lineLies = !lineLies;
        beamsLeft--;
        if (beamsLeft <= 0)
        {
            EndCast();
            return;
        }
        (B.State, B.T) = ("beamGap", BeamGap);
        B.Anim("Idle");
    }

    private void PaintBeam(BossPaint.Layer layer)
    {
        if (B.State == "beamAim") WarnBeam(layer, Aimed, 1 - B.T / BeamAim);
        else if (B.State == "beamFire") RainbowBand(layer, B.X, B.Y, aimA, BeamLength, BeamWidth, round: true);
    }

    private void PaintLine(BossPaint.Layer layer)
    {
        var (x, y, a, length) = lineLies ? (FloorArea.Left, lineP, 0, FloorArea.Width)
            : (lineP, FloorArea.Bottom, MathF.PI / 2, FloorArea.Height);
        if (B.State == "lineAim")
        {
            PaintWarning(layer, Line, 1 - B.T / LineAim);
            PaintWay(layer, new(x, y), a, length);
        }
        else if (B.State == "lineFire") RainbowBand(layer, x, y, a, length, LineWidth, round: false);
    }

    private void WarnBeam(BossPaint.Layer layer, in Beam beam, float k)
    {
        PaintWarning(layer, beam, k);
        PaintWay(layer, beam.At, beam.Angle, GetDistanceToEdge(beam.At, new(MathF.Cos(beam.Angle), MathF.Sin(beam.Angle)), FloorArea));
    }

    /// <summary>Dashes that run where the light will.</summary>
    private void PaintWay(BossPaint.Layer layer, Vector2 from, float a, float length)
    {
        var to = from + length * new Vector2(MathF.Cos(a), MathF.Sin(a));
        layer.DashLine(from.X, from.Y, to.X, to.Y, 4.9f, BandMiddle, 23, 16, Time.GetWrappedDistance(-97, 23 + 16));
    }

    /// <summary>A beam that burns, within the floor. A round one begins as its warning did.</summary>
    private void RainbowBand(BossPaint.Layer layer, float x, float y, float a, float len, float w, bool round)
    {
        const float Alpha = 0.9f;
        w *= 1 + 0.06f * Time.GetWave(50);
        var (sin, cos) = MathF.SinCos(a);
        ClipOn(layer);
        var stripe = w / (Rainbow.Length - 1);
        for (var i = 0; i < Rainbow.Length - 1; i++)
        {
            var (from, to) = (Rainbow[i].Fade(Alpha), Rainbow[i + 1].Fade(Alpha));
            var low = i * stripe - w / 2;
            layer.QuadG(P(Start(low), low), P(len, low), P(len, low + stripe), P(Start(low + stripe), low + stripe), from, from, to, to);
        }
        var core = 0.14f * w;
        layer.Quad(P(0, -core), P(len, -core), P(len, core), P(0, core), Color.White.Fade(0.9f * Alpha));
        ClipOff(layer);

        Vector2 P(float u, float v) => new(x + u * cos - v * sin, y + u * sin + v * cos);
        float Start(float v) => round ? w / 2 - MathF.Sqrt(MathF.Max(w * w / 4 - v * v, 0)) : 0;
    }
}
