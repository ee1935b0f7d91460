namespace Lampwarren.Engine.Rigs;

/// <summary>A point in a clip at which <see cref="RigPlayer.EventPassed"/> is raised, for example with the name "OnSkill".</summary>
public readonly record struct RigEvent(float Time, string Name, string? Text = null);
