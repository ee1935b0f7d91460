namespace Lampwarren.Game.Hero.Staff;

/// <summary>A loose piece of a staff. It swings, or beats like a wing.</summary>
/// <param name="X">Distance from the shaft to the right, in pixels of the staff's sprite.</param>
/// <param name="Y">Distance from the top of the staff, in the same pixels.</param>
/// <param name="WingSide">−1 for a left wing, 1 for a right one, and 0 for a piece that swings.</param>
public sealed record StaffPiece(string SpriteName, float X, float Y, int WingSide = 0);
