using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>How the hero holds his staff in one frame. <see cref="CastMotion"/> explains the values.</summary>
internal struct HeroStaffPose()
{
    public static readonly (float Speed, float Size) CalmWingBeat = (6, 0.45f);

    public float Tilt, PawX, PawY, BodyRotation, TailRotation;
    public float BodyScaleX = 1, BodyScaleY = 1, EyeWidth = 1;
    public (float Speed, float Size) WingBeat = CalmWingBeat;

    /// <param name="isRunning">If true, the body and the tail keep the movements of running.</param>
    public static HeroStaffPose GetCastPose(CastMotion motion, float seconds, bool isRunning)
    {
        var pose = new HeroStaffPose
        {
            Tilt = motion.StaffTiltRadiansAtSecond(seconds), PawX = motion.PawXCellsAtSecond(seconds), PawY = motion.PawYCellsAtSecond(seconds),
            EyeWidth = motion.EyeWidthAtSecond(seconds), WingBeat = motion.WingBeatAtSecond(seconds),
        };
        // The run animation already moves the body and the tail of a running hero.
        if (isRunning) return pose;
        pose.BodyRotation = motion.BodyDegreesAtSecond(seconds);
        pose.TailRotation = motion.TailDegreesAtSecond(seconds);
        pose.BodyScaleX = motion.BodyScaleXAtSecond(seconds);
        pose.BodyScaleY = motion.BodyScaleYAtSecond(seconds);
        return pose;
    }

    /// <param name="stepAngle">Progress of the running cycle in radians.</param>
    public static HeroStaffPose GetRunPose(float stepAngle) => new() { Tilt = 0.16f - 0.12f * MathF.Sin(stepAngle), WingBeat = (10, 0.6f) };

    public static HeroStaffPose GetIdlePose(Instant time)
    {
        var breath = time.GetAngle(Math.Tau / 1.5);
        return new HeroStaffPose { Tilt = 0.1f + 0.045f * MathF.Sin(breath), PawY = 0.012f * MathF.Sin(breath + 0.6f) };
    }
}
