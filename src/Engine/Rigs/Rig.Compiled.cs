namespace Lampwarren.Engine.Rigs;

/// <summary>The same data with names turned into places, so that playing looks nothing up.</summary>
public sealed partial class Rig
{
    private readonly Dictionary<string, CompiledClip> clips = [];
    private readonly List<string> pictures = [];
    private string[] names = [];

    internal RestPart[] Rest { get; private set; } = [];

    /// <summary>Parts that the arm layer moves.</summary>
    internal bool[] ArmParts { get; private set; } = [];

    internal CompiledClip? Clip(string name) => clips.GetValueOrDefault(name);

    private void Compile(float unit, RigClip[] source, string[] arm)
    {
        names = [.. Parts.Select(p => p.Name)];
        Rest = [.. Parts.Select((p, i) => new RestPart(
            new Vector2(p.X, p.Y) * unit,
            Above(p, i),
            p.On is { } bone ? Need(bone, p.Path) : Above(p, i),
            p.Reach is { } end ? Need(end, p.Path) : -1,
            p.Length * unit,
            PictureOf(p.Show),
            p.Order))];
        for (int i = 0; i < Rest.Length; i++)
            if (Rest[i].Carrier >= i) throw new ArgumentException($"{Name}: {Parts[i].Path} stands before the part that carries it");
        ArmParts = new bool[Parts.Count];
        foreach (string part in arm) ArmParts[Need(part, "arm")] = true;
        foreach (var clip in source) clips.Add(clip.Name, new CompiledClip(clip, unit, part => Need(part, clip.Name), PictureOf));
    }

    private int Above(RigPart part, int index)
    {
        int slash = part.Path.LastIndexOf('/');
        if (slash < 0) return -1;
        for (int i = 0; i < index; i++)
            if (Parts[i].Path.Length == slash && part.Path.StartsWith(Parts[i].Path, StringComparison.Ordinal)) return i;
        throw new ArgumentException($"{Name}: nothing above {part.Path}");
    }

    private int Need(string part, string by) =>
        Find(part) is >= 0 and var i ? i : throw new ArgumentException($"{Name}: {by} asks for a part {part}");

    private int PictureOf(string? name)
    {
        if (name == null) return -1;
        int at = pictures.IndexOf(name);
        if (at >= 0) return at;
        pictures.Add(name);
        return pictures.Count - 1;
    }

    internal readonly record struct RestPart(Vector2 At, int Parent, int Carrier, int Reach, float Length, int Picture, int Order);

    internal readonly record struct CompiledTrack(int Part, RigKey[] Keys);

    internal readonly record struct CompiledSwap(float T, int Part, int Picture, int? Order);

    internal sealed class CompiledClip(RigClip source, float unit, Func<string, int> part, Func<string?, int> picture)
    {
        public readonly string Name = source.Name;
        public readonly float Length = source.Length;
        public readonly bool Loop = source.Loop;
        public readonly RigEvent[] Events = source.Events;

        public readonly CompiledTrack[] Tracks = [.. source.Tracks.Select(t => new CompiledTrack(
            part(t.Key), [.. t.Value.Select(k => k with { X = k.X * unit, Y = k.Y * unit })]))];

        public readonly CompiledSwap[] Swaps = [.. source.Swaps.OrderBy(s => s.T).Select(s => new CompiledSwap(
            s.T, part(s.Part), picture(s.Show), s.Order))];
    }
}
