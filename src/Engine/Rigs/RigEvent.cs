namespace Lampwarren.Engine.Rigs;

/// <summary>Calls the listeners of <see cref="RigPlayer.EventPassed"/> when a clip reaches this time, for example with the name "OnSkill".</summary>
public readonly record struct RigEvent(float Time, string Name, string? Text = null);
