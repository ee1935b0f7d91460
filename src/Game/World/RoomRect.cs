namespace Lampwarren.Game.World;

/// <summary>A room or a door of a hand-drawn place. It includes the cells at both ends, from X to X + SpanX, so a span of 2 covers three cells.</summary>
public readonly record struct RoomRect(int X, int Y, int SpanX, int SpanY);
