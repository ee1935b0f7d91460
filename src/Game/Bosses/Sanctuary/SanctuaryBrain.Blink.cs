/*
 * Moves the boss by blinking: it fades out, is moved while hidden, and fades back in. ToBlink
 * stores the target in dest and starts the "blinkOut" state; StepBlinkOut, StepGone and
 * StepBlinkIn then each run until B.T is used up and set the next state, and the last one calls
 * Next. BlinkScale derives the boss's size from the same timer, and B.Bury follows from that size.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// It thins out, and light gathers where it will stand.
public sealed partial class SanctuaryBrain
{
    private const float Blink = 0.45f, BlinkGap = 0.3f, BlinkIn = 0.35f, BlinkDist = 406, BlinkNear = 260;

    private static readonly Color DestGlow = C("#f6ffd855");

    private Vector2 dest;

    /// <summary>The place that lies nearest to a good distance from the hero.</summary>
    private Vector2 PickDest()
    {
        // A spot must score above −1 to win, so one more than 66 away from BlinkDist has no
        // chance, even with the full random bonus of 65. If none of the 24 tries qualifies, the
        // result stays Center.
        var (found, best) = (Center, -1f);
        for (var i = 0; i < 24; i++)
        {
            var spot = PickSpotInside(BossArea, 0, 0);
            var far = Flat(spot, HeroPosition);
            var score = Rand(0, 65) - MathF.Abs(far - BlinkDist);
            if (far > BlinkNear && score > best) (found, best) = (spot, score);
        }
        return found;
    }

    private void ToBlink(Vector2 to)
    {
        dest = to;
        (B.State, B.T) = ("blinkOut", Blink);
        B.Anim("Idle");
        Sparkle(B.X, B.Y + 0.5f * B.Def.Height, 10);
        GameSfx.Play("blinkOut");
    }

    private void StepBlinkOut()
    {
        // Dividing by 0.92 undoes the width factor in Thinning, so Bury is k squared: halfway
        // through the blink it is 0.25.
        B.Bury = Clamp(1 - BlinkScale().X / 0.92f, 0, 1);
        if (B.DustT <= 0)
        {
            B.DustT = 0.06f;
            Gather(dest.X, dest.Y + 0.45f * B.Def.Height, 2);
        }
        if (B.T > 0) return;
        (B.State, B.T, B.Bury) = ("gone", BlinkGap, 1);
        (B.X, B.Y) = (dest.X, dest.Y);
    }

    private void StepGone()
    {
        if (B.DustT <= 0)
        {
            B.DustT = 0.05f;
            Gather(B.X, B.Y + 0.45f * B.Def.Height, 3);
        }
        if (B.T > 0) return;
        (B.State, B.T) = ("blinkIn", BlinkIn);
        B.FaceBoss(Hx - B.X);
        Sparkle(B.X, B.Y + 0.5f * B.Def.Height, 12);
        B.Shake(0.1f);
        GameSfx.Play("blinkIn");
    }

    private void StepBlinkIn()
    {
        B.Bury = Clamp(1 - BlinkScale().X, 0, 1);
        if (B.T > 0) return;
        // Growing ends at 1 only up to rounding, so the boss is set fully visible here before Next
        // takes over.
        B.Bury = 0;
        Next();
    }

    private (float X, float Y) BlinkScale()
    {
        if (B.State == "blinkOut") return Thinning(1 - B.T / Blink);
        var size = Growing(Clamp(1 - B.T / BlinkIn, 0, 1));
        return (size, size);
    }

    /// <summary>To nothing, the width first.</summary>
    private static (float X, float Y) Thinning(float k) => (0.92f * (1 - k * k), 1.06f * (1 - k * k));

    /// <summary>A little too large, then right.</summary>
    private static float Growing(float k) =>
        k < 0.6f ? 1.1f * (1 - (1 - k / 0.6f) * (1 - k / 0.6f)) : 1.1f - 0.1f * (k - 0.6f) / 0.4f;

    private void PaintDest(BossPaint.Layer layer)
    {
        if (B.State is "blinkOut" or "gone")
            layer.Oval(dest.X, dest.Y, 0.8f * B.Def.Foot.X, 0.8f * B.Def.Foot.Y, DestGlow.Fade(0.5f + 0.2f * Time.GetWave(20)));
    }
}
