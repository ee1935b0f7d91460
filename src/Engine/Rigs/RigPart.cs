namespace Lampwarren.Engine.Rigs;

/// <summary>One named part of a rig at rest.</summary>
/// <param name="Path">Its place in the tree of names.</param>
/// <param name="X">Where it hangs on the part that carries it.</param>
/// <param name="Y">The same, upwards.</param>
/// <param name="On">The bone that carries it, when that isn't the part above it in the path.</param>
/// <param name="Show">The picture shown at rest; null for a bare bone.</param>
/// <param name="Order">Place in the drawing order; equal orders draw in the order of the list.</param>
/// <param name="Reach">A limb turns and stretches from its own joint to this other part.</param>
/// <param name="Length">How long the picture of a limb is, from joint to tip.</param>
/// <param name="Hidden">Off until code switches it on.</param>
public sealed record RigPart(
    string Path, float X = 0, float Y = 0, string? On = null, string? Show = null, int Order = 0,
    string? Reach = null, float Length = 8, bool Hidden = false)
{
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
}
