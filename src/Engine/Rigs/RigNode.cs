namespace Lampwarren.Engine.Rigs;

/// <summary>A living part of one figure. Clips decide its pose, picture and order anew each frame; what code sets here
/// is laid over that and stays until code changes it.</summary>
public sealed class RigNode
{
    private readonly RigPlayer player;

    internal RigNode(RigPlayer player, RigPart part, int index, RigNode? parent)
    {
        (this.player, Index, Parent) = (player, index, parent);
        (Name, Path, Active) = (part.Name, part.Path, !part.Hidden);
    }

    public string Name { get; }
    public string Path { get; }
    public int Index { get; }

    /// <summary>The part above this one in the tree of names.</summary>
    public RigNode? Parent { get; }

    /// <summary>Switches this part and all below it; clips never touch it.</summary>
    public bool Active { get; set; }

    public bool ActiveInTree => Active && (Parent?.ActiveInTree ?? true);

    /// <summary>Hides only this part's own picture and leaves <see cref="Active"/> as it is.</summary>
    public bool ForceOff { get; set; }

    /// <summary>An offset laid over the clip, in the frame of the part that carries this one.</summary>
    public Vector2 Shift { get; set { field = value; player.Moved(); } }

    /// <summary>Degrees anticlockwise, laid over the clip.</summary>
    public float Spin { get; set { field = value; player.Moved(); } }

    /// <summary>Multiplies the clip's size.</summary>
    public Vector2 Stretch { get; set { field = value; player.Moved(); } } = Vector2.One;

    /// <summary>The place in the drawing order as the clips have it in this frame.</summary>
    public int Order => player.PoseOf(Index).Order;

    /// <summary>The opacity that the clip gives it.</summary>
    public float Alpha => player.PoseOf(Index).Alpha;

    /// <summary>From this part's frame to the rig's, everything included.</summary>
    public Matrix3x2 Matrix => player.PlaceOf(Index);

    /// <summary>Where the part is in the rig's frame.</summary>
    public Vector2 Position => player.PlaceOf(Index).Translation;

    internal void CopyFrom(RigNode other)
    {
        (Active, ForceOff) = (other.Active, other.ForceOff);
        (Shift, Spin, Stretch) = (other.Shift, other.Spin, other.Stretch);
    }
}
