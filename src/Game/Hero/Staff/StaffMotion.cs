namespace Lampwarren.Game.Hero.Staff;

/// <summary>The gesture of a spell: how the cat moves over the time of the cast.</summary>
public sealed class StaffMotion
{
    /// <summary>How far the staff leans forward, in radians.</summary>
    public required Func<float, float> Tilt { get; init; }

    /// <summary>Where the paw goes, in world units.</summary>
    public Func<float, float> Pdx { get; init; } = static _ => 0;

    public Func<float, float> Pdy { get; init; } = static _ => 0;

    /// <summary>The turns of body and tail, in degrees anticlockwise.</summary>
    public Func<float, float> BodyZ { get; init; } = static _ => 0;

    public Func<float, float> Tail { get; init; } = static _ => 0;

    /// <summary>The size of the body.</summary>
    public Func<float, float> Sx { get; init; } = static _ => 1;

    public Func<float, float> Sy { get; init; } = static _ => 1;

    /// <summary>How wide the eyes are.</summary>
    public Func<float, float> Squint { get; init; } = static _ => 1;

    /// <summary>How fast and how far wings beat.</summary>
    public Func<float, (float Speed, float Far)> Flap { get; init; } = static _ => StaffPose.CalmFlap;
}
