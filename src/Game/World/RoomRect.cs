namespace Lampwarren.Game.World;

/// <summary>A room or a door of a hand-drawn place, in cells. Both ends belong to it, so a span of 2 covers three cells.</summary>
public readonly record struct RoomRect(int X, int Y, int SpanToLastCellX, int SpanToLastCellY);
