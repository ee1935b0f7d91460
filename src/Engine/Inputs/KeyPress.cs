namespace Lampwarren.Engine.Inputs;

/// <summary>A key that went down, or repeats while held: for text fields.</summary>
public readonly record struct KeyPress(Key Key, bool Shift, bool Control, bool Repeat);
