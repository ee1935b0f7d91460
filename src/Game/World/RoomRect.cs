namespace Lampwarren.Game.World;

/// <summary>
/// A room or door of a hand-drawn place. Both ends are part of it: X ≤ x ≤ X + W, Y ≤ y ≤ Y + H, so a width of
/// 2 covers three cells.
/// </summary>
public readonly record struct RoomRect(int X, int Y, int W, int H);
