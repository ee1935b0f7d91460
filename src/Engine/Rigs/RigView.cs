using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Rigs;

/// <summary>Plays a rig at its object and draws its parts. Put it under a <see cref="SortGroup"/>, so that the parts of two
/// figures never mix.</summary>
public sealed class RigView : Drawable
{
    private readonly List<(SceneObject Object, RigNode Node)> attached = [];

    /// <summary>The figure; set it before the object wakes.</summary>
    public RigPlayer Player { get; set; } = null!;

    /// <summary>Goes on while the game is paused.</summary>
    public bool Unscaled { get; set; }

    /// <summary>Keeps the pose it was given: afterimages, portraits.</summary>
    public bool Still { get; set; }

    /// <summary>Painted over all parts' shapes; its alpha is the strength: flashes, silhouettes, afterimages.</summary>
    public Color Fill { get; set; }

    public override Rect LocalBounds
    {
        get
        {
            var all = default(Rect);
            for (var i = 0; i < Player.Nodes.Count; i++)
                if (Player.Nodes[i] is { Visible: true } node) all = all.Empty ? node.Bounds : all.Union(node.Bounds);
            return all;
        }
    }

    /// <summary>After all that still bends the pose in the late pass.</summary>
    protected override int LateOrder => 900;

    /// <summary>From a part's frame to the world.</summary>
    public Matrix3x2 ToWorld(RigNode node) => node.Matrix * Object.WorldMatrix;

    /// <summary>Hangs an object, a child of this one, on a part: it goes where the part goes.</summary>
    public void Attach(SceneObject child, RigNode node)
    {
        attached.Add((child, node));
        Follow(child, node);
    }

    protected override void OnAnimate()
    {
        if (!Still) Player.Advance(Unscaled ? Clock.UnscaledDelta : Clock.Delta);
    }

    protected override void OnLateUpdate()
    {
        for (var i = attached.Count - 1; i >= 0; i--)
        {
            if (attached[i].Object.Alive) Follow(attached[i].Object, attached[i].Node);
            else attached.RemoveAt(i);
        }
    }

    protected internal override void Collect(SortList list)
    {
        if (!list.Sees(Bounds)) return;
        var ground = Object.WorldPosition.Y;
        for (var i = 0; i < Player.Nodes.Count; i++)
        {
            var node = Player.Nodes[i];
            if (node.Visible) list.Add(this, node.SortingOrder ?? node.Order, ground, i);
        }
    }

    protected internal override void Draw(DrawList list, int part)
    {
        var node = Player.Nodes[part];
        if (node.Sprite is not { } sprite) return;
        list.Fill = Fill;
        list.Sprite(sprite, ToWorld(node), Color * node.Color.Fade(node.Alpha));
    }

    private static void Follow(SceneObject child, RigNode node)
    {
        var place = node.Matrix;
        child.Position = place.Translation;
        child.Rotation = MathF.Atan2(place.M12, place.M11) * 180 / MathF.PI;
    }
}
