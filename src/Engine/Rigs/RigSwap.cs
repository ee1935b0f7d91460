namespace Lampwarren.Engine.Rigs;

/// <summary>Changes the sprite and drawing order of a part from a certain time of a clip on. A sprite of null hides the part.</summary>
public readonly record struct RigSwap(float Time, string Part, string? SpriteName, int? Order = null);
