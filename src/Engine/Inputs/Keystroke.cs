namespace Lampwarren.Engine.Inputs;

/// <summary>One keyboard event for a text field. Only one value is set: a key, finished text, or the text that an input method is now composing.</summary>
public readonly record struct Keystroke(KeyPress? Press = null, string? Typed = null, string? UnfinishedWord = null);
