namespace Lampwarren.Engine.Rigs;

/// <summary>Changes what a part shows from a moment of a clip on; null hides it.</summary>
public readonly record struct RigSwap(float T, string Part, string? Show, int? Order = null);
