namespace Lampwarren.Engine.Rigs;

/// <summary>The pose of one part at a moment of a clip: offset from its rest place, degrees anticlockwise, size and
/// opacity.</summary>
public readonly record struct RigKey(
    float T, float X = 0, float Y = 0, float Turn = 0, float Sx = 1, float Sy = 1, float Alpha = 1, Ease Ease = Ease.Soft);
