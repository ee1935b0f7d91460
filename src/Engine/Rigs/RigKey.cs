namespace Lampwarren.Engine.Rigs;

/// <summary>
/// Pose of one part at a certain time of a clip, relative to its resting position. Times are in seconds, angles in degrees
/// anticlockwise.
/// </summary>
public readonly record struct RigKey(
    float T, float X = 0, float Y = 0, float Turn = 0, float Sx = 1, float Sy = 1, float Alpha = 1, Ease Ease = Ease.Soft);
