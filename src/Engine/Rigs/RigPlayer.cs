using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Rigs;

/// <summary>One figure: plays a rig's clips on a body and an arm layer and keeps the living parts. Knows no scene and no
/// clock; <see cref="RigView"/> puts it on the stage.</summary>
public sealed partial class RigPlayer
{
    private readonly RigNode[] nodes;
    private readonly RigPose[] poses, before;
    private readonly Matrix3x2[] places;
    private readonly bool[] active;
    private readonly Layer[] layers = [new(), new()];
    private float fade, fadeLength;
    private bool stale = true;

    public RigPlayer(Rig rig, RigSkin? skin = null)
    {
        (Rig, Skin) = (rig, skin);
        var count = rig.Parts.Count;
        nodes = new RigNode[count];
        poses = new RigPose[count];
        before = new RigPose[count];
        places = new Matrix3x2[count];
        active = new bool[count];
        for (var i = 0; i < count; i++)
            nodes[i] = new RigNode(this, rig.Parts[i], i, rig.Rest[i].Parent < 0 ? null : nodes[rig.Rest[i].Parent]);
        layers[Rig.Body].Weight = 1;
        Pose();
    }

    public Rig Rig { get; }

    /// <summary>Its pictures; may change at any time, for another mood or dress.</summary>
    public RigSkin? Skin { get; set; }

    public IReadOnlyList<RigNode> Nodes => nodes;

    /// <summary>How fast all layers run; 0 stops them.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Raised with the name and text of each event that a clip passes.</summary>
    public event Action<string, string?>? Fired;

    /// <summary>The first part with that name or path, or null.</summary>
    public RigNode? Find(string nameOrPath) => Rig.Find(nameOrPath) is >= 0 and var i ? nodes[i] : null;

    /// <summary>Moves on by that many seconds and takes the new pose. Zero just takes the pose.</summary>
    public void Advance(float seconds)
    {
        foreach (var layer in layers) Step(layer, seconds * Speed);
        fade = MathF.Max(fade - seconds, 0);
        Pose();
    }

    /// <summary>Takes over another figure's present pose and what code laid over it; for afterimages and portraits. Both
    /// must play the same rig.</summary>
    public void CopyPose(RigPlayer from)
    {
        Array.Copy(from.poses, poses, poses.Length);
        for (var i = 0; i < nodes.Length; i++) nodes[i].CopyFrom(from.nodes[i]);
        stale = true;
    }

    internal ref RigPose PoseOf(int node) => ref poses[node];

    internal void Moved() => stale = true;

    internal ref readonly Matrix3x2 PlaceOf(int node)
    {
        if (stale) Place();
        return ref places[node];
    }

    internal Sprite? SpriteOf(int node) => poses[node].Picture is >= 0 and var picture ? Skin?.Sprites[picture] : null;

    internal bool ActiveAt(int node)
    {
        if (stale) Place();
        return active[node];
    }

    private void Place()
    {
        stale = false;
        for (var i = 0; i < nodes.Length; i++)
        {
            ref var p = ref poses[i];
            var node = nodes[i];
            active[i] = node.Active && (node.Parent == null || active[node.Parent.Index]);
            var (sin, cos) = p.Turn + node.Spin == 0 ? (0, 1) : MathF.SinCos((p.Turn + node.Spin) * MathF.PI / 180);
            var (sx, sy) = (p.Sx * node.Stretch.X, p.Sy * node.Stretch.Y);
            places[i] = new Matrix3x2(sx * cos, sx * sin, -sy * sin, sy * cos, p.X + node.Shift.X, p.Y + node.Shift.Y);
            if (Rig.Rest[i].Carrier is >= 0 and var carrier) places[i] *= places[carrier];
        }
        // Limbs come last: they follow parts that may stand after them.
        for (var i = 0; i < nodes.Length; i++)
        {
            if (Rig.Rest[i].Reach is not (>= 0 and var end)) continue;
            var from = places[i].Translation;
            var way = places[end].Translation - from;
            var length = way.Length();
            var along = length > 1e-6f ? way / length : -Vector2.UnitY;
            var stretch = length / Rig.Rest[i].Length;
            places[i] = new Matrix3x2(-along.Y, along.X, -along.X * stretch, -along.Y * stretch, from.X, from.Y);
        }
    }

    private sealed class Layer
    {
        public Rig.CompiledClip? Clip;
        public float Time, Weight, Speed = 1;
    }
}
