using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>How the hero holds his staff in one frame. <see cref="StaffMotion"/> explains the values.</summary>
internal struct StaffPose()
{
    public static readonly (float Speed, float Size) CalmWingBeat = (6, 0.45f);

    public float Tilt, PawX, PawY, BodyRotation, TailRotation;
    public float BodyWidth = 1, BodyHeight = 1, EyeOpening = 1;
    public (float Speed, float Size) WingBeat = CalmWingBeat;

    /// <param name="time">Seconds since the cast began.</param>
    /// <param name="isRunning">If true, the body and the tail keep the movements of running.</param>
    public static StaffPose GetCastPose(StaffMotion motion, float time, bool isRunning)
    {
        var pose = new StaffPose
        {
            Tilt = motion.Tilt(time), PawX = motion.PawX(time), PawY = motion.PawY(time), EyeOpening = motion.EyeOpening(time),
            WingBeat = motion.WingBeat(time),
        };
        // The run animation already moves the body and the tail of a running hero.
        if (isRunning) return pose;
        pose.BodyRotation = motion.BodyRotation(time);
        pose.TailRotation = motion.TailRotation(time);
        pose.BodyWidth = motion.BodyWidth(time);
        pose.BodyHeight = motion.BodyHeight(time);
        return pose;
    }

    /// <param name="stepAngle">Progress of the running cycle in radians.</param>
    public static StaffPose GetRunPose(float stepAngle) => new() { Tilt = 0.16f - 0.12f * MathF.Sin(stepAngle), WingBeat = (10, 0.6f) };

    public static StaffPose GetIdlePose(Instant time)
    {
        var breath = time.GetAngle(Math.Tau / 1.5);
        return new StaffPose { Tilt = 0.1f + 0.045f * MathF.Sin(breath), PawY = 0.012f * MathF.Sin(breath + 0.6f) };
    }
}
