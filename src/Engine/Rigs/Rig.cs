namespace Lampwarren.Engine.Rigs;

/// <summary>
/// Describes a character that is animated in parts: its parts, its clips and the direction in which it is drawn. Similar characters share a rig.
/// </summary>
public sealed partial class Rig
{
    /// <summary>Index of the main animation layer, which moves all parts.</summary>
    public const int Body = 0;

    /// <summary>Index of the layer that plays a second clip for some parts only, for example the arms.</summary>
    public const int ArmLayer = 1;

    /// <param name="name">Name for error messages.</param>
    /// <param name="unit">Size of one unit in <paramref name="parts"/> and <paramref name="clips"/>, in world units.</param>
    /// <param name="facing">1 if the sprites look to the right, −1 if they look to the left.</param>
    /// <param name="parts">All parts. A parent must come before its children.</param>
    /// <param name="clips">The clips for both layers.</param>
    /// <param name="armParts">Names of the parts that the arm layer moves.</param>
    public Rig(string name, float unit, int facing, RigPart[] parts, RigClip[] clips, params string[] armParts)
    {
        (Name, Facing, Parts) = (name, facing, parts);
        Compile(unit, clips, armParts);
    }

    public string Name { get; }
    public int Facing { get; }
    public IReadOnlyList<RigPart> Parts { get; }

    /// <summary>Names of all sprites that the parts and clips use. A <see cref="RigSkin"/> provides the sprites.</summary>
    public IReadOnlyList<string> SpriteNames => spriteNames;

    public IReadOnlyCollection<string> ClipNames => clips.Keys;

    public bool Has(string clip) => clips.ContainsKey(clip);

    /// <summary>Returns the length of a clip in seconds at normal speed, or 0 if there is no such clip.</summary>
    public float GetClipSeconds(string clip) => clips.TryGetValue(clip, out var c) ? c.DurationSeconds : 0;

    /// <summary>Returns the index of the first part with this name or path, or −1.</summary>
    public int Find(string nameOrPath)
    {
        for (int i = 0; i < Parts.Count; i++)
            if (Parts[i].Path == nameOrPath || partNames[i] == nameOrPath) return i;
        return -1;
    }
}
