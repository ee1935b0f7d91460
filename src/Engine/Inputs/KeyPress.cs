namespace Lampwarren.Engine.Inputs;

/// <summary>A key that went down, or that repeats because it is held. For text fields.</summary>
public readonly record struct KeyPress(Key Key, bool Shift, bool Control, bool Repeat);
