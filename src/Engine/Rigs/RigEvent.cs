namespace Lampwarren.Engine.Rigs;

/// <summary>A notice that a clip gives when it passes a moment, such as "OnSkill".</summary>
public readonly record struct RigEvent(float T, string Name, string? Text = null);
