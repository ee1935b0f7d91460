namespace Lampwarren.Engine.Inputs;

/// <summary>Cancel ends a press without a click, for example because the system took over the touch.</summary>
public enum PointerAction { Press, Move, Release, Cancel }
