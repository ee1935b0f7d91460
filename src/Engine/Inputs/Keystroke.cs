namespace Lampwarren.Engine.Inputs;

/// <summary>One thing done on the keyboard, as a text field hears it: a key, finished text, or what is being composed from now on.</summary>
public readonly record struct Keystroke(KeyPress? Press = null, string? Typed = null, string? Composed = null);
