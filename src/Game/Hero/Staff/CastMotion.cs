namespace Lampwarren.Game.Hero.Staff;

/// <summary>How the hero and his staff move while he casts a spell. Each function gets the seconds since the cast began. Rotations are anticlockwise.</summary>
public sealed class CastMotion
{
    /// <summary>How far the staff leans forward, in radians.</summary>
    public required Func<float, float> StaffTiltRadiansAtSecond { get; init; }

    public Func<float, float> PawXCellsAtSecond { get; init; } = static _ => 0;

    public Func<float, float> PawYCellsAtSecond { get; init; } = static _ => 0;

    public Func<float, float> BodyDegreesAtSecond { get; init; } = static _ => 0;

    public Func<float, float> TailDegreesAtSecond { get; init; } = static _ => 0;

    public Func<float, float> BodyScaleXAtSecond { get; init; } = static _ => 1;

    public Func<float, float> BodyScaleYAtSecond { get; init; } = static _ => 1;

    /// <summary>1 is normal, less makes him squint.</summary>
    public Func<float, float> EyeScaleXAtSecond { get; init; } = static _ => 1;

    /// <summary>Speed and size of the wing beats, for a staff with wings.</summary>
    public Func<float, (float Speed, float Size)> WingBeatAtSecond { get; init; } = static _ => HeroStaffPose.CalmWingBeat;
}
