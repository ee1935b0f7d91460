namespace Lampwarren.Engine.Rigs;

/// <summary>One named part of a rig at rest. Its path is its place in the tree of names.</summary>
public sealed record RigPart(string Path, float X = 0, float Y = 0)
{
    /// <summary>The picture shown at rest; null for a bare bone.</summary>
    public string? Show { get; init; }

    /// <summary>Place in the drawing order; equal orders draw in the order of the list.</summary>
    public int Order { get; init; }

    /// <summary>The bone that carries this part, when it isn't the one above it in the path.</summary>
    public string? On { get; init; }

    /// <summary>A limb turns and stretches from its own joint to this other part.</summary>
    public string? Reach { get; init; }

    /// <summary>How long the picture of a limb is, from joint to tip.</summary>
    public float Length { get; init; } = 8;

    /// <summary>Off until code switches it on.</summary>
    public bool Hidden { get; init; }

    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
}
