using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Twins;

// The dragon becomes a sun that bursts. Only the shadow of the bat saves, and it wanders.
public sealed partial class TwinsBrain
{
    private const int EclBeams = 26;

    private const float EclRise = 1, EclTime = 8, EclShadowR = 235, EclSafeR = EclShadowR - HeroHalf, EclSpeed = 175,
        EclTurnMin = 1.8f, EclTurnMax = 2.8f, EclTurnWarn = 0.55f, EclDiveR = 88, EclDiveDmg = 1, EclFlash = 0.9f, EclTired = 3,
        EclSunZ = 300, EclCharge = 1.5f, EclHold = 0.15f, EclBeamSpread = 0.35f;

    /// <summary>The middle of the shadow stays in here.</summary>
    private static readonly Rect EclBox = Rect.FromEdges(Area.Left + 0.8f * EclShadowR, Area.Bottom + 0.5f * EclShadowR,
        Area.Right - 0.8f * EclShadowR, Area.Top - 0.6f * EclShadowR);

    /// <summary>The middle of the shadow that saves, or null when there is no eclipse.</summary>
    internal Vector2? Shadow => now.Eclipse?.At;

    internal bool SunBurst => now.Eclipse is { Burst: true };

    private void ToEclipse()
    {
        now = new Attacks();
        var at = Clamp(Bat.At, EclBox);
        var a = GetAngle(at.X, at.Y, Hx, Hy) + Rand(-1.2f, 1.2f);
        now.Eclipse = new EclipseS { At = at, A = a, NewA = a, NextTurn = Rand(EclTurnMin, EclTurnMax) };
        foreach (var tw in twins)
        {
            tw.St = "ecl";
            tw.Play("Move", 1.4f);
        }
    }

    private void UpdateEclipse(EclipseS e, float dt)
    {
        e.T += dt;
        var k = MathF.Min(3 * dt, 1);
        Dragon.At = Vector2.Lerp(Dragon.At, new Vector2(Center.X, Area.Top - 130), k);
        Dragon.Z = Lerp(Dragon.Z, EclSunZ, k);
        Dragon.FaceTo(Hx);
        if (!e.Burst && e.T < EclTime - 1) Wander(e, dt);

        // It hangs high above its shadow, and falls into it at the end.
        var fall = Clamp(e.T - (EclTime - 1), 0, 1);
        Bat.At = Vector2.Lerp(Bat.At, e.At, MathF.Min(6 * dt, 1));
        Bat.Z = e.Burst ? 0 : Lerp(DiveHigh, 0, fall * fall);
        Bat.FaceTo(e.At.X + 50 * MathF.Cos(e.A));

        if (!e.Burst) AwaitBurst(e);
        if (!e.Burst || !StepBurst(e, dt)) return;
        now.Eclipse = null;
        ToGlide("eclDown");
        BatRest(EclTired);
    }

    /// <summary>True when the light is gone.</summary>
    private bool StepBurst(EclipseS e, float dt)
    {
        e.Boom += dt;
        foreach (ref var beam in CollectionsMarshal.AsSpan(e.Beams))
        {
            if (beam.Hit || beam.D > e.Boom) continue;
            beam.Hit = true;
            if (RandForLooks(0, 1) < 0.35f) B.Puff(beam.At.X, beam.At.Y, 60, 0.3f);
            GameSfx.Play("beamStrike", 0.7f);
        }
        return e.Boom >= EclFlash;
    }

    /// <summary>The shadow drifts; a screech tells before it turns.</summary>
    private void Wander(EclipseS e, float dt)
    {
        if (e.WarnT > 0)
        {
            e.WarnT -= dt;
            if (e.WarnT <= 0) e.A = e.NewA;
        }
        else if (e.T > EclRise)
        {
            e.NextTurn -= dt;
            var ahead = GetPointAt(e.At.X, e.At.Y, e.A, 140);
            var leaves = Clamp(ahead, EclBox) != ahead;
            if (leaves || e.NextTurn <= 0)
            {
                e.NewA = leaves ? GetAngle(e.At.X, e.At.Y, Center.X, Center.Y) + Rand(-0.6f, 0.6f) : e.A + MathF.PI + Rand(-0.7f, 0.7f);
                (e.WarnT, e.NextTurn) = (EclTurnWarn, Rand(EclTurnMin, EclTurnMax));
                Bat.Replay("Skill", 1.6f);
                GameSfx.Play("batScreech", 0.7f);
            }
        }
        var speed = e.T < EclRise ? 0 : e.WarnT > 0 ? 0.55f * EclSpeed : EclSpeed;
        e.A += MathF.Sin(1.3f * e.T) * 0.35f * dt;
        e.At = Clamp(GetPointAt(e.At.X, e.At.Y, e.A, speed * dt), EclBox);
        Bleed(e, dt);
    }

    private void AwaitBurst(EclipseS e)
    {
        var last = EclTime - e.T;
        if (last is < EclCharge and > EclHold) B.Shake((1 - last / EclCharge) * 0.2f + 0.05f);
        if (last < EclCharge && !e.Charged)
        {
            e.Charged = true;
            GameSfx.Play("chargeUp");
        }
        if (last > 0) return;
        e.Boom = 0;
        B.Shake(1);
        B.Burst(e.At.X, e.At.Y, EclDiveR, 0.5f * EclDiveR, 10, 200);
        B.Chips(e.At.X, e.At.Y, 8, 1.2f);
        GameSfx.Play("eclipseBoom");
        AddBeams(e);
        ground.Scorch = MakeScorch(e.At);
        if (!Strike(Bat, e.Dive, EclDiveDmg) && !IsHeroIn(e.Shadow) && !B.HeroOff)
            GameField.Instance?.HeroHealth?.Smite(B.Paint.U(Hx, Hy));
    }

    /// <summary>Light falls on the ground outside, first near the sun.</summary>
    private void AddBeams(EclipseS e)
    {
        for (var tries = 0; tries < 400 && e.Beams.Count < EclBeams; tries++)
        {
            var at = new Vector2(RandForLooks(Area.Left - 60, Area.Right + 60), RandForLooks(Area.Bottom - 40, Area.Top));
            if (Flat(at, e.At) < EclShadowR + 40) continue;
            var delay = RandForLooks(0, 0.06f) + Flat(Dragon.At, at) / 1500 * EclBeamSpread + 0.04f;
            e.Beams.Add(new Beam { At = at, W = RandForLooks(40, 72), D = delay });
        }
    }

    private sealed class EclipseS
    {
        /// <summary>The middle of the shadow, and where it drifts.</summary>
        public Vector2 At;
        public float A, NewA;

        /// <summary>Until it turns, and until it wants to turn again.</summary>
        public float WarnT, NextTurn;

        /// <summary>Until the next drop of blood.</summary>
        public float DropT = 1.4f;

        public float T;

        /// <summary>Since the sun burst; below 0 it hasn't.</summary>
        public float Boom = -1;

        public bool Charged;

        public readonly List<Beam> Beams = [];

        public bool Burst => Boom >= 0;

        public Ring Shadow => new(At, 0, EclSafeR);

        /// <summary>Where the bat falls into it.</summary>
        public Disc Dive => new(At, EclDiveR);
    }

    private struct Beam
    {
        public Vector2 At;

        /// <summary>Its width, and when it strikes.</summary>
        public float W, D;

        public bool Hit;
    }
}
