namespace Lampwarren.Engine.Inputs;

/// <summary>An action of a finger or the mouse. The mouse has the id 0. Positions are in screen pixels, y up.</summary>
public readonly record struct PointerEvent(int Id, PointerAction Action, Vector2 Position);
