using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>How the hero holds his staff in one frame; see <see cref="StaffMotion"/>.</summary>
internal struct StaffPose()
{
    public static readonly (float Speed, float Far) CalmFlap = (6, 0.45f);

    public float Tilt, Pdx, Pdy, BodyZ, Tail;
    public float Sx = 1, Sy = 1, Squint = 1;
    public (float Speed, float Far) Flap = CalmFlap;

    /// <param name="motion">The gesture.</param>
    /// <param name="t">The time of the cast.</param>
    /// <param name="running">His body then runs on.</param>
    public static StaffPose Cast(StaffMotion motion, float t, bool running)
    {
        var pose = new StaffPose
        {
            Tilt = motion.Tilt(t), Pdx = motion.Pdx(t), Pdy = motion.Pdy(t), Squint = motion.Squint(t), Flap = motion.Flap(t),
        };
        if (running) return pose;
        pose.BodyZ = motion.BodyZ(t);
        pose.Tail = motion.Tail(t);
        pose.Sx = motion.Sx(t);
        pose.Sy = motion.Sy(t);
        return pose;
    }

    /// <param name="step">How far he is in his step, in radians.</param>
    public static StaffPose Run(float step) => new() { Tilt = 0.16f - 0.12f * MathF.Sin(step), Flap = (10, 0.6f) };

    public static StaffPose Idle(Instant time)
    {
        var breath = time.GetAngle(Math.Tau / 1.5);
        return new StaffPose { Tilt = 0.1f + 0.045f * MathF.Sin(breath), Pdy = 0.012f * MathF.Sin(breath + 0.6f) };
    }
}
