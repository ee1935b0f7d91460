namespace Lampwarren.Game.Hero.Staff;

/// <summary>A loose piece of a staff.</summary>
/// <param name="Sprite">Its picture.</param>
/// <param name="X">Where it hangs, from the shaft to the right, in texels of the staff's art.</param>
/// <param name="Y">And from the top.</param>
/// <param name="Wing">The side on which a wing beats, −1 or 1; 0 for a piece that swings.</param>
public sealed record StaffPiece(string Sprite, float X, float Y, int Wing = 0);
