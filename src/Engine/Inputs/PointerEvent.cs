namespace Lampwarren.Engine.Inputs;

/// <summary>One thing a finger or the mouse did; the mouse is finger 0. Positions are picture pixels, y up.</summary>
public readonly record struct PointerEvent(int Id, PointerAction Action, Vector2 Position);
