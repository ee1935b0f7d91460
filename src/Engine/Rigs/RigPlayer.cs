using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Rigs;

/// <summary>
/// Animates one character. It plays clips of a rig on a body layer and an arm layer, and computes where each part is. Time
/// passes only when <see cref="Advance"/> is called. In a scene, a <see cref="RigView"/> does that and draws the character.
/// </summary>
public sealed partial class RigPlayer
{
    private readonly RigNode[] nodes;
    private readonly RigPose[] poses, posesBeforeFade;
    private readonly Matrix3x2[] matrices;
    private readonly bool[] isPartActive;
    private readonly Layer[] layers = [new(), new()];
    private float fadeSecondsLeft, fadeSeconds;
    private bool areMatricesOutdated = true;

    public RigPlayer(Rig rig, RigSkin? skin = null)
    {
        (Rig, Skin) = (rig, skin);
        var count = rig.Parts.Count;
        nodes = new RigNode[count];
        poses = new RigPose[count];
        posesBeforeFade = new RigPose[count];
        matrices = new Matrix3x2[count];
        isPartActive = new bool[count];
        // A rig lists each parent before its children, so the parent's node exists already.
        var restingParts = rig.Rest;
        for (var i = 0; i < count; i++)
            nodes[i] = new RigNode(this, rig.Parts[i], i, restingParts[i].VisibilityParentIndex is >= 0 and var parent ? nodes[parent] : null);
        // The body layer always has its full effect. The arm layer has none until SetWeight is called.
        layers[Rig.Body].Weight = 1;
        UpdatePoses();
    }

    public Rig Rig { get; }

    /// <summary>The sprites. Can be replaced at any time to change the character's look.</summary>
    public RigSkin? Skin { get; set; }

    public IReadOnlyList<RigNode> Nodes => nodes;

    /// <summary>Speed of all layers. 1 is normal, 0 stops them.</summary>
    public float SpeedFactor { get; set; } = 1;

    /// <summary>Raised when a clip passes one of its events, with the event's name and text.</summary>
    public event Action<string, string?>? EventPassed;

    /// <summary>Returns the first part with this name or path, or null.</summary>
    public RigNode? Find(string nameOrPath) => Rig.Find(nameOrPath) is >= 0 and var i ? nodes[i] : null;

    public void Advance(float seconds)
    {
        foreach (var layer in layers) AdvanceLayer(layer, seconds * SpeedFactor);
        fadeSecondsLeft = MathF.Max(fadeSecondsLeft - seconds, 0);
        UpdatePoses();
    }

    /// <summary>Copies the current pose of another player with the same rig, including the changes by code. For afterimages and portraits.</summary>
    public void CopyPoseFrom(RigPlayer other)
    {
        Array.Copy(other.poses, poses, poses.Length);
        for (var i = 0; i < nodes.Length; i++) nodes[i].CopySettingsFrom(other.nodes[i]);
        areMatricesOutdated = true;
    }

    internal ref RigPose GetPose(int node) => ref poses[node];

    internal void MarkMatricesOutdated() => areMatricesOutdated = true;

    internal ref readonly Matrix3x2 GetMatrix(int node)
    {
        if (areMatricesOutdated) UpdateMatrices();
        return ref matrices[node];
    }

    internal Sprite? GetSprite(int node) => poses[node].SpriteIndex is >= 0 and var i ? Skin?.Sprites[i] : null;

    internal bool IsActive(int node)
    {
        if (areMatricesOutdated) UpdateMatrices();
        return isPartActive[node];
    }

    private void UpdateMatrices()
    {
        areMatricesOutdated = false;
        for (var i = 0; i < nodes.Length; i++)
        {
            ref var pose = ref poses[i];
            var node = nodes[i];
            isPartActive[i] = node.IsActive && (node.Parent == null || isPartActive[node.Parent.Index]);
            var rotation = pose.RotationDegrees + node.ExtraRotationDegrees;
            var (sin, cos) = rotation == 0 ? (0, 1) : MathF.SinCos(rotation * MathF.PI / 180);
            var (scaleX, scaleY) = (pose.ScaleX * node.ExtraScale.X, pose.ScaleY * node.ExtraScale.Y);
            matrices[i] = new Matrix3x2(scaleX * cos, scaleX * sin, -scaleY * sin, scaleY * cos, pose.X + node.ExtraOffset.X, pose.Y + node.ExtraOffset.Y);
            // The matrix is still relative to the carrier, the part with which this part moves. Usually that is the parent, but the cat's tail, for
            // example, is hidden together with the cat and moves with a bone. The carrier comes earlier in the list, so its matrix is ready.
            if (Rig.Rest[i].MovesWithIndex is >= 0 and var carrier) matrices[i] *= matrices[carrier];
        }
        // A limb reaches from its joint to another part, for example an arm from the shoulder to the paw. Update limbs last, because
        // the other part may come after the limb in the list.
        for (var i = 0; i < nodes.Length; i++)
        {
            var end = Rig.Rest[i].LimbTargetIndex;
            if (end >= 0) matrices[i] = CreateLimbMatrix(matrices[i].Translation, matrices[end].Translation, Rig.Rest[i].LimbLength);
        }
    }

    private static Matrix3x2 CreateLimbMatrix(Vector2 joint, Vector2 end, float spriteLength)
    {
        // The sprite of a limb hangs down from its joint. Turn and stretch it, so that it reaches the end.
        var distance = end - joint;
        var length = distance.Length();
        var direction = length > 1e-6f ? distance / length : -Vector2.UnitY;
        var stretch = length / spriteLength;
        // The sprite's y axis points from the end of the limb to the joint, and its x axis is at a right angle to that.
        var xAxis = new Vector2(-direction.Y, direction.X);
        var yAxis = -direction * stretch;
        return new Matrix3x2(xAxis.X, xAxis.Y, yAxis.X, yAxis.Y, joint.X, joint.Y);
    }

    private sealed class Layer
    {
        public Rig.CompiledClip? Clip;
        public float SecondsInClip, Weight, SpeedFactor = 1;
    }
}
