namespace Lampwarren.Engine.Inputs;

/// <summary>Cancel ends a press without a click: the system took the finger away.</summary>
public enum PointerAction { Press, Move, Release, Cancel }
