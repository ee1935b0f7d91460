using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Rigs;

/// <summary>
/// Draws an animated character at the position of its object. Put it below a <see cref="SortGroup"/>. Otherwise two characters that
/// stand close together would overlap limb by limb.
/// </summary>
public sealed class RigView : Drawable
{
    private readonly List<(SceneObject Object, RigNode Node)> attachedObjects = [];

    /// <summary>The animated character. Set it before the object is added to the scene.</summary>
    public RigPlayer Player { get; set; } = null!;

    /// <summary>Keeps the animation running while the game is paused.</summary>
    public bool ShouldIgnorePause { get; set; }

    /// <summary>Stops the animation, so that the character keeps its pose. Used for afterimages and portraits.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>Colour painted over the shapes of all parts, for flashes and silhouettes. Its alpha is the strength of the effect.</summary>
    public Color OverlayColor { get; set; }

    public override Rect LocalBounds
    {
        get
        {
            var all = default(Rect);
            for (var i = 0; i < Player.Nodes.Count; i++)
                if (Player.Nodes[i] is { IsVisible: true } node) all = all.IsEmpty ? node.BoundsInRig : all.Union(node.BoundsInRig);
            return all;
        }
    }

    /// <summary>High, so that attached objects are moved after all components that still change the pose.</summary>
    protected override int LateUpdateOrder => 900;

    /// <summary>Returns the matrix that converts coordinates of a part to world coordinates.</summary>
    public Matrix3x2 ToWorld(RigNode node) => node.MatrixToRig * Object.WorldMatrix;

    /// <summary>Lets an object follow a part of the character. The object must be a child of this view's object.</summary>
    public void Attach(SceneObject child, RigNode node)
    {
        attachedObjects.Add((child, node));
        MoveWithPart(child, node);
    }

    protected override void OnAnimate()
    {
        if (!IsFrozen) Player.Advance(ShouldIgnorePause ? Clock.UnscaledDeltaSeconds : Clock.DeltaSeconds);
    }

    protected override void OnLateUpdate()
    {
        for (var i = attachedObjects.Count - 1; i >= 0; i--)
        {
            if (attachedObjects[i].Object.IsAlive) MoveWithPart(attachedObjects[i].Object, attachedObjects[i].Node);
            else attachedObjects.RemoveAt(i);
        }
    }

    protected internal override void AddTo(SortList list)
    {
        if (!list.IsVisible(Bounds)) return;
        // What stands further up on the ground is drawn first. All parts use the object's place, because the character stands there.
        var groundY = Object.WorldPosition.Y;
        for (var i = 0; i < Player.Nodes.Count; i++)
        {
            var node = Player.Nodes[i];
            if (node.IsVisible) list.Add(this, node.DrawOrderOverride ?? node.DrawOrder, groundY, part: i);
        }
    }

    protected internal override void Draw(DrawList list, int part)
    {
        var node = Player.Nodes[part];
        if (node.Sprite is not { } sprite) return;
        list.OverlayColor = OverlayColor;
        list.DrawSprite(sprite, ToWorld(node), Color * node.Color.Fade(node.Alpha));
    }

    private static void MoveWithPart(SceneObject child, RigNode node)
    {
        var matrix = node.MatrixToRig;
        child.Position = matrix.Translation;
        child.RotationDegrees = MathF.Atan2(matrix.M12, matrix.M11) * 180 / MathF.PI;
    }
}
