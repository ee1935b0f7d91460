namespace Lampwarren.Engine.Rigs;

/// <summary>A jointed figure as data: parts, clips, and which way it faces. Written once and shared by every figure
/// that plays it.</summary>
public sealed partial class Rig
{
    /// <summary>The layer that every part follows.</summary>
    public const int Body = 0;

    /// <summary>The layer laid over the body, which moves only the parts named by <c>arm</c>.</summary>
    public const int Arm = 1;

    /// <param name="name">What the rig is called.</param>
    /// <param name="unit">World units for one unit of the parts' and keys' places.</param>
    /// <param name="facing">+1 when the pictures look right, −1 when they look left.</param>
    /// <param name="parts">Parents before children.</param>
    /// <param name="clips">All motions, on whichever layer they are played.</param>
    /// <param name="arm">The parts that the arm layer moves.</param>
    public Rig(string name, float unit, int facing, RigPart[] parts, RigClip[] clips, params string[] arm)
    {
        (Name, Facing, Parts) = (name, facing, parts);
        Compile(unit, clips, arm);
    }

    public string Name { get; }
    public int Facing { get; }
    public IReadOnlyList<RigPart> Parts { get; }

    /// <summary>The names of all pictures that parts and clips ask for; a <see cref="RigSkin"/> fills them.</summary>
    public IReadOnlyList<string> Pictures => pictures;

    /// <summary>The names of all clips.</summary>
    public IReadOnlyCollection<string> Clips => clips.Keys;

    public bool Has(string clip) => clips.ContainsKey(clip);

    /// <summary>The length of a clip in seconds at speed 1; 0 when there is none of that name.</summary>
    public float LengthOf(string clip) => clips.TryGetValue(clip, out var c) ? c.Length : 0;

    /// <summary>The place of the first part with that name or path, −1 when there is none.</summary>
    public int Find(string nameOrPath)
    {
        for (int i = 0; i < Parts.Count; i++)
            if (Parts[i].Path == nameOrPath || names[i] == nameOrPath) return i;
        return -1;
    }
}
