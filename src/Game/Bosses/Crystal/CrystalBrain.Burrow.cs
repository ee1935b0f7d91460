using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// Under the sand, where a trail of dust betrays it, and up again.
public sealed partial class CrystalBrain
{
    private const float SinkTime = 0.5f, RiseTime = 0.3f, DigTime = 2, There = 9.7f;
    private const float FarDigTime = 99, FarSpeed = 649, FarWarn = 0.5f;
    private const float PopRadius = 136 * 1.3f, PopDamage = 0.8f;

    private static readonly float[] BurrowSpeed = [195, 243, 292], PopWarn = [1, 0.8f, 0.6f];
    private static readonly Rect DigArea = Rect.FromEdges(297, 804, 920, 1778);

    /// <summary>How long the present warning lasts.</summary>
    private float warn = 1;

    /// <summary>What it strikes as it bursts up.</summary>
    private Disc Pop => new(BossPosition, PopRadius);

    /// <summary>Down to the ground: it squats, then shrinks away.</summary>
    private (float X, float Y) Sinking
    {
        get
        {
            const float Squat = 0.24f;
            var k = Math.Clamp(1 - B.T / SinkTime, 0, 1);
            if (k < Squat) return (1 + 0.12f * k / Squat, 1 - 0.15f * k / Squat);
            var gone = (k - Squat) / (1 - Squat);
            return (1.12f * (1 - gone * gone), 0.85f * (1 - gone * gone));
        }
    }

    /// <summary>It shoots up tall, then settles.</summary>
    private (float X, float Y) Rising
    {
        get
        {
            const float Tall = 0.6f;
            var k = Math.Clamp(1 - B.T / RiseTime, 0, 1);
            if (k >= Tall)
            {
                var settled = 1.15f - 0.15f * (k - Tall) / (1 - Tall);
                return (settled, settled);
            }
            var below = 1 - k / Tall;
            var s = 1.15f * (1 - below * below);
            return (0.9f * s, 1.1f * s);
        }
    }

    private void Sink(Then next)
    {
        then = next;
        (B.State, B.T) = ("sink", SinkTime);
        B.Anim("Idle", 2);
        B.Burst(B.X, B.Y, 0.8f * B.Def.Foot.X, 0.8f * B.Def.Foot.Y, 6, 146);
        B.Chips(B.X, B.Y, 5, 0.8f);
        GameSfx.Play("mine_soil");
    }

    private void StepSink()
    {
        B.Bury = Math.Clamp(1 - Sinking.X, 0, 1);
        if (Dusty(0.08f)) B.Puff(B.X + RandForLooks(-81, 81), B.Y + RandForLooks(-13, 13), 114, 0.45f);
        if (B.T > 0) return;
        (B.State, B.T) = ("under", then == Then.Rings ? DigTime : FarDigTime);
        B.Bury = 1;
        B.Burst(B.X, B.Y, 65, 29, 5, 114);
    }

    private void Dig(float dt)
    {
        var (to, speed) = then == Then.Rings ? (Clamp(HeroPosition, DigArea), BurrowSpeed[D]) : (Center, FarSpeed);
        var way = to - BossPosition;
        var (far, step) = (way.Length(), speed * dt);
        if (far > step) way *= step / far;
        B.X += way.X;
        B.Y += way.Y;
        if (Dusty(0.06f))
        {
            B.Puff(B.X + RandForLooks(-45, 45), B.Y + RandForLooks(-13, 13), RandForLooks(89, 130), 0.55f, RandForLooks(-32, 32), RandForLooks(0, 19));
            if (RandForLooks(0, 1) < 0.35f) B.Chips(B.X, B.Y, 1, 0.5f);
        }
        if (far > There && B.T > 0) return;
        warn = then == Then.Rings ? PopWarn[D] : FarWarn;
        (B.State, B.T) = ("popWarn", warn);
        GameSfx.Play("rumble", 0.8f);
    }

    private void StepWarning()
    {
        if (Dusty(0.07f)) B.Puff(B.X + RandForLooks(-57, 57), B.Y + RandForLooks(-16, 16), RandForLooks(97, 138), 0.45f, 0, 32);
        if (B.T <= 0) Rise();
    }

    private void Rise()
    {
        HitHeroIn(Pop, PopDamage);
        B.Shake(0.25f);
        B.Ring(B.X, B.Y);
        B.Burst(B.X, B.Y, 0.8f * PopRadius, 0.4f * PopRadius, 8, 178);
        B.Chips(B.X, B.Y, 8, 1.1f);
        GameSfx.Play("burst");
        (B.State, B.T) = ("rise", RiseTime);
        FaceHero();
        B.Anim("Idle");
    }

    private void StepRise()
    {
        B.Bury = Math.Clamp(1 - Rising.X, 0, 1);
        if (B.T > 0) return;
        B.Bury = 0;
        if (then == Then.Whirl) ToWhirl();
        else if (then == Then.Rain) ToRain();
        else ToWave();
    }

    /// <summary>Time for the next puff.</summary>
    private bool Dusty(float gap)
    {
        if (B.DustT > 0) return false;
        B.DustT = gap;
        return true;
    }
}
