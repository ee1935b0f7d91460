namespace Lampwarren.Engine.Rigs;

/// <summary>A part of a rig in its resting position.</summary>
/// <param name="Path">Name with the names of all parents, separated by slashes.</param>
/// <param name="X">Position relative to the part that carries this one, in units of the rig. X points to the right.</param>
/// <param name="Y">Points up.</param>
/// <param name="MovesWith">Name of the part that carries this one. Null means the parent in the path.</param>
/// <param name="SpriteName">Name of the sprite. Null for a bone that only carries other parts.</param>
/// <param name="Order">Parts with a higher order are drawn on top. Among equal ones, the later part is on top.</param>
/// <param name="LimbTarget">Name of another part, if this is a limb. The limb is turned and stretched so that it always ends there.</param>
/// <param name="Length">Length of a limb's sprite, from its joint to its tip, in units of the rig.</param>
/// <param name="StartsHidden">True if the part is invisible until code shows it.</param>
public sealed record RigPart(
    string Path, float X = 0, float Y = 0, string? MovesWith = null, string? SpriteName = null, int Order = 0,
    string? LimbTarget = null, float Length = 8, bool StartsHidden = false)
{
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
}
