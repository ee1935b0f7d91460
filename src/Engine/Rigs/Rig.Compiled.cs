namespace Lampwarren.Engine.Rigs;

// Replaces the names of parts and sprites by indices, so that nothing has to be looked up while a clip plays.
public sealed partial class Rig
{
    private readonly Dictionary<string, CompiledClip> clips = [];
    private readonly List<string> spriteNames = [];
    private string[] partNames = [];

    internal RestingPart[] Rest { get; private set; } = [];

    /// <summary>For each part: whether the arm layer moves it.</summary>
    internal bool[] IsArmPart { get; private set; } = [];

    internal CompiledClip? FindClip(string name) => clips.GetValueOrDefault(name);

    private void Compile(float worldUnitsPerRigUnit, RigClip[] sourceClips, string[] armParts)
    {
        partNames = [.. Parts.Select(p => p.Name)];
        // All parts in their resting position. They refer to each other by their indices in this list. −1 means that there is no such part.
        Rest = [.. Parts.Select((p, i) => new RestingPart(
            At: new Vector2(p.X, p.Y) * worldUnitsPerRigUnit,
            // When the parent is hidden, this part is hidden, too.
            VisibilityParentIndex: FindParent(p, i),
            // The part with which this one moves. Usually it is the parent.
            MovesWithIndex: p.MovesWith is { } bone ? GetPartIndex(bone, neededBy: p.Path) : FindParent(p, i),
            // The part that the end of this limb must reach, for example the hand for an arm. −1 if this part is no limb.
            LimbTargetIndex: p.LimbTarget is { } end ? GetPartIndex(end, neededBy: p.Path) : -1,
            LimbLength: p.Length * worldUnitsPerRigUnit,
            SpriteIndex: GetSpriteIndex(p.SpriteName),
            Order: p.Order))];
        // The position of a part is computed from that of its carrier, in the order of this list.
        for (int i = 0; i < Rest.Length; i++)
            if (Rest[i].MovesWithIndex >= i) throw new ArgumentException($"{Name}: {Parts[i].Path} must come after the part that carries it");
        IsArmPart = new bool[Parts.Count];
        foreach (string part in armParts) IsArmPart[GetPartIndex(part, neededBy: "arm")] = true;
        foreach (var clip in sourceClips)
            clips.Add(clip.Name, new CompiledClip(clip, worldUnitsPerRigUnit, part => GetPartIndex(part, neededBy: clip.Name), GetSpriteIndex));
    }

    private int FindParent(RigPart part, int index)
    {
        int slash = part.Path.LastIndexOf('/');
        if (slash < 0) return -1;
        for (int i = 0; i < index; i++)
            if (Parts[i].Path.Length == slash && part.Path.StartsWith(Parts[i].Path, StringComparison.Ordinal)) return i;
        throw new ArgumentException($"{Name}: there is no parent part for {part.Path}");
    }

    private int GetPartIndex(string part, string neededBy) =>
        Find(part) is >= 0 and var i ? i : throw new ArgumentException($"{Name}: {neededBy} uses the unknown part {part}");

    private int GetSpriteIndex(string? name)
    {
        if (name == null) return -1;
        int index = spriteNames.IndexOf(name);
        if (index >= 0) return index;
        spriteNames.Add(name);
        return spriteNames.Count - 1;
    }

    internal readonly record struct RestingPart(
        Vector2 At, int VisibilityParentIndex, int MovesWithIndex, int LimbTargetIndex, float LimbLength, int SpriteIndex, int Order);

    internal readonly record struct CompiledTrack(int PartIndex, RigKey[] Keys);

    // T is the time in the clip, in seconds.
    internal readonly record struct CompiledSwap(float T, int PartIndex, int SpriteIndex, int? Order);

    internal sealed class CompiledClip(RigClip source, float worldUnitsPerRigUnit, Func<string, int> findPart, Func<string?, int> getSpriteIndex)
    {
        // A copy of the source clip, with indices instead of the names of parts and sprites, and with positions in world units.
        public readonly string Name = source.Name;
        public readonly float DurationSeconds = source.DurationSeconds;
        public readonly bool Loop = source.IsLooping;
        public readonly RigEvent[] Events = source.Events;

        public readonly CompiledTrack[] Tracks = [.. source.Tracks.Select(t => new CompiledTrack(
            findPart(t.Key), [.. t.Value.Select(k => k with { X = k.X * worldUnitsPerRigUnit, Y = k.Y * worldUnitsPerRigUnit })]))];

        // A swap shows another sprite from a certain time on. It can also change the part's drawing order.
        public readonly CompiledSwap[] SpriteSwaps = [.. source.SpriteSwaps.OrderBy(s => s.Time).Select(s => new CompiledSwap(
            s.Time, findPart(s.Part), getSpriteIndex(s.SpriteName), s.Order))];
    }
}
