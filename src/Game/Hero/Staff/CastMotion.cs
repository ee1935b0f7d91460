namespace Lampwarren.Game.Hero.Staff;

/// <summary>How the hero and his staff move while he casts a spell. Each function gets the seconds since the cast began. Rotations are anticlockwise.</summary>
public sealed class CastMotion
{
    /// <summary>How far the staff leans forward, in radians.</summary>
    public required Func<float, float> TiltRadiansAtTime { get; init; }

    public Func<float, float> PawXCellsAtTime { get; init; } = static _ => 0;

    public Func<float, float> PawYCellsAtTime { get; init; } = static _ => 0;

    public Func<float, float> BodyDegreesAtTime { get; init; } = static _ => 0;

    public Func<float, float> TailDegreesAtTime { get; init; } = static _ => 0;

    public Func<float, float> BodyScaleXAtTime { get; init; } = static _ => 1;

    public Func<float, float> BodyScaleYAtTime { get; init; } = static _ => 1;

    /// <summary>1 is normal, less makes him squint.</summary>
    public Func<float, float> EyeOpeningAtTime { get; init; } = static _ => 1;

    /// <summary>Speed and size of the wing beats, for a staff with wings.</summary>
    public Func<float, (float Speed, float Size)> WingBeatAtTime { get; init; } = static _ => HeroStaffPose.CalmWingBeat;
}
