namespace Lampwarren.Game.Bosses;

// How the body is stretched, coloured and placed.
public sealed partial class BossCore
{
    private const float DeathFadeSeconds = 0.58f;
    private const float FlashDurationSeconds = 0.12f;

    /// <summary>Pause between two white flashes, in seconds. More than three flashes in a second can cause seizures.</summary>
    private const float SecondsBetweenFlashes = 0.48f;

    private float stretchX = 1, stretchY = 1;

    /// <summary>Strength of the white flash after a hit, 0 to 1.</summary>
    public float FlashWhite => 0.85f * Math.Clamp((whiteFlashCooldownSecondsLeft - SecondsBetweenFlashes) / FlashDurationSeconds, 0, 1);

    /// <summary>Strength of the red colour, 0 to 1. It is strong at a roar, and pulses weakly as long as the boss is in a rage.</summary>
    public float FlashRed
    {
        get
        {
            if (State == "dead") return 0;
            if (redFlashSecondsLeft > 0) return 0.7f * MathF.Min(redFlashSecondsLeft / 0.6f, 1);
            return Phase == 2 ? 0.14f + 0.05f * Time.GetWave(radiansPerSecond: 5) : 0;
        }
    }

    /// <summary>How far the body trembles sideways at a roar and after a hit, in pixels of the arena.</summary>
    public float BaseJitter
    {
        get
        {
            if (State == "roar" && hasRoared) return 5.7f * Time.GetWave(radiansPerSecond: 80);
            return flinchSecondsLeft > 0 ? 6.5f * MathF.Sin(90 * flinchSecondsLeft) : 0;
        }
    }

    private void RefreshPose()
    {
        float scaleX = 1, scaleY = 1;
        Brain.Pose(ref scaleX, ref scaleY);
        switch (State)
        {
            case "roar":
                // The roar interrupts what the brain was doing, so the brain's pose doesn't count.
                (scaleX, scaleY) = GetRoaringStretch(RoarSeconds - stateSecondsLeft);
                break;
            case "sleep":
                var breath = 0.025f * Time.GetWave(radiansPerSecond: 1.6f);
                scaleY *= 1 - breath;
                scaleX *= 1 + breath;
                break;
            case "wake":
                var (wakeX, wakeY) = GetWakingStretch(SecondsSinceWakingBegan);
                scaleX *= wakeX;
                scaleY *= wakeY;
                break;
        }
        var squash = 0.64f * squashSecondsLeft;
        (stretchX, stretchY) = (scaleX * (1 + squash), scaleY * (1 - squash));
    }

    /// <summary>Returns the factors for the width and height of a roaring boss. It crouches, and then jumps up a little beyond its usual size.</summary>
    private static (float X, float Y) GetRoaringStretch(float seconds)
    {
        const float StandUpSeconds = 0.12f;
        if (seconds < CrouchBeforeRoarSeconds)
        {
            var crouch = seconds / CrouchBeforeRoarSeconds;
            return (1 + 0.1f * crouch, 1 - 0.14f * crouch);
        }
        var rise = MathF.Min((seconds - CrouchBeforeRoarSeconds) / StandUpSeconds, 1);
        return (1 + 0.12f * rise, 1 + 0.1f * rise);
    }

    private static (float X, float Y) GetWakingStretch(float seconds)
    {
        // The boss crouches until it is wide and low, jumps up until it is too large, and then slowly shrinks to its usual size.
        const float CrouchEnd = 0.7f, JumpSeconds = 0.15f, JumpEnd = 0.85f, ShrinkEnd = 1.8f;
        if (seconds < CrouchEnd) return (1 + 0.1f * seconds / CrouchEnd, 1 - 0.16f * seconds / CrouchEnd);
        if (seconds < JumpEnd)
        {
            var jump = (seconds - CrouchEnd) / JumpSeconds;
            return (1.1f + 0.04f * jump, 0.84f + 0.3f * jump);
        }
        var size = seconds < ShrinkEnd ? 1.14f - 0.14f * (seconds - JumpEnd) : 1;
        return (size, size);
    }

    private void PlaceBody()
    {
        View.Show(HiddenBodyShare < 1);
        if (HiddenBodyShare >= 1) return;
        // A brain returns NaN if its boss trembles like all the others.
        var jitter = Brain.Jitter();
        if (float.IsNaN(jitter)) jitter = BaseJitter;
        // X and Y of the shape are half of the shadow's width and height, and Z is its distance below the feet.
        var shadowShape = Def.Shadow == Vector3.Zero ? new Vector3(Def.Foot, 0) : Def.Shadow;
        // The shadow shrinks while the boss jumps or digs itself in.
        var shadowSize = (1 - HiddenBodyShare) * (1 - 0.45f * Z / MathF.Max(Def.JumpHeight, 1));
        // A boss fades from the moment of its death, which is also when the fight was decided.
        var opacity = State == "dead" ? MathF.Max(1 - secondsSinceFightDecided / DeathFadeSeconds, 0) : 1;
        View.Place(X, Y, jitter, Z, stretchX, stretchY, white: FlashWhite, red: FlashRed, shadowShape, shadowSize, opacity);
    }
}
