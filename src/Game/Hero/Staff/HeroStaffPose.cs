using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>How the hero holds his staff in one frame. <see cref="CastMotion"/> explains the values.</summary>
internal struct HeroStaffPose()
{
    public static readonly (float Speed, float Size) CalmWingBeat = (6, 0.45f);

    public float StaffTiltRadians, PawXCells, PawYCells, BodyDegrees, TailDegrees;
    public float BodyScaleX = 1, BodyScaleY = 1, EyeScaleX = 1;
    public (float Speed, float Size) WingBeat = CalmWingBeat;

    /// <param name="isRunning">If true, the body and the tail keep the movements of running.</param>
    public static HeroStaffPose GetCastPose(CastMotion motion, float seconds, bool isRunning)
    {
        var pose = new HeroStaffPose
        {
            StaffTiltRadians = motion.StaffTiltRadiansAtSecond(seconds), PawXCells = motion.PawXCellsAtSecond(seconds),
                PawYCells = motion.PawYCellsAtSecond(seconds),
            EyeScaleX = motion.EyeScaleXAtSecond(seconds), WingBeat = motion.WingBeatAtSecond(seconds),
        };
        // The run animation already moves the body and the tail of a running hero.
        if (isRunning) return pose;
        pose.BodyDegrees = motion.BodyDegreesAtSecond(seconds);
        pose.TailDegrees = motion.TailDegreesAtSecond(seconds);
        pose.BodyScaleX = motion.BodyScaleXAtSecond(seconds);
        pose.BodyScaleY = motion.BodyScaleYAtSecond(seconds);
        return pose;
    }

    /// <param name="stepAngle">Progress of the running cycle in radians.</param>
    public static HeroStaffPose GetRunPose(float stepAngle) => new() { StaffTiltRadians = 0.16f - 0.12f * MathF.Sin(stepAngle), WingBeat = (10, 0.6f) };

    public static HeroStaffPose GetIdlePose(Instant time)
    {
        var breath = time.GetAngle(Math.Tau / 1.5);
        return new HeroStaffPose { StaffTiltRadians = 0.1f + 0.045f * MathF.Sin(breath), PawYCells = 0.012f * MathF.Sin(breath + 0.6f) };
    }
}
