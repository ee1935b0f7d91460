namespace Lampwarren.Engine.Rigs;

/// <summary>Pose of a part at a time of a clip, relative to its resting position. In seconds, units of the rig and degrees anticlockwise.</summary>
public readonly record struct RigKey(
    float Time, float X = 0, float Y = 0, float Rotation = 0, float ScaleX = 1, float ScaleY = 1, float Alpha = 1, Ease Ease = Ease.Smooth);
