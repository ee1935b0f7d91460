using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Rigs;

/// <summary>A living part of one figure. Clips decide its pose, picture and order anew each frame; what code sets here
/// is laid over that and stays until code changes it.</summary>
public sealed class RigNode
{
    private readonly RigPlayer player;

    internal RigNode(RigPlayer player, RigPart part, int index, RigNode? parent)
    {
        (this.player, Index, Parent) = (player, index, parent);
        Name = part.Name;
        Path = part.Path;
        HasPicture = part.Show != null;
        Active = !part.Hidden;
    }

    public string Name { get; }
    public string Path { get; }
    public int Index { get; }

    /// <summary>Made to show something, rather than a bare bone.</summary>
    public bool HasPicture { get; }

    /// <summary>The part above this one in the tree of names.</summary>
    public RigNode? Parent { get; }

    /// <summary>Switches this part and all below it; clips never touch it.</summary>
    public bool Active { get; set { field = value; player.Moved(); } }

    /// <summary>Hides only this part's own picture and leaves <see cref="Active"/> as it is.</summary>
    public bool ForceOff { get; set; }

    public bool ActiveInTree => player.ActiveAt(Index);

    /// <summary>The name of the picture that the clips choose.</summary>
    public string? Picture => player.PoseOf(Index).Picture is >= 0 and var i ? player.Rig.Pictures[i] : null;

    /// <summary>What the part shows now.</summary>
    public Sprite? Sprite => Worn ?? player.SpriteOf(Index);

    /// <summary>Shown in place of whatever the clips choose: held things, capes, faces.</summary>
    public Sprite? Worn { get; set; }

    /// <summary>Switched on with all above it, not forced off, and with something to show.</summary>
    public bool Visible => !ForceOff && Sprite != null && ActiveInTree;

    /// <summary>Multiplies the picture's colours.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>An offset laid over the clip, in the frame of the part that carries this one.</summary>
    public Vector2 Shift { get; set { field = value; player.Moved(); } }

    /// <summary>Degrees anticlockwise, laid over the clip.</summary>
    public float Spin { get; set { field = value; player.Moved(); } }

    /// <summary>Multiplies the clip's size.</summary>
    public Vector2 Stretch { get; set { field = value; player.Moved(); } } = Vector2.One;

    /// <summary>The place in the drawing order as the clips have it in this frame.</summary>
    public int Order => player.PoseOf(Index).Order;

    /// <summary>The order it really draws with, for whoever spreads the parts' orders; null draws with
    /// <see cref="Order"/>.</summary>
    public int? SortingOrder { get; set; }

    /// <summary>The opacity that the clip gives it.</summary>
    public float Alpha => player.PoseOf(Index).Alpha;

    /// <summary>From this part's frame to the rig's, everything included.</summary>
    public Matrix3x2 Matrix => player.PlaceOf(Index);

    /// <summary>Where the part is in the rig's frame.</summary>
    public Vector2 Position => player.PlaceOf(Index).Translation;

    /// <summary>The box around the picture in the rig's frame; empty without one.</summary>
    public Rect Bounds => Sprite is { } sprite ? sprite.Bounds.Place(Matrix) : default;

    internal void CopyFrom(RigNode other)
    {
        Active = other.Active;
        ForceOff = other.ForceOff;
        Worn = other.Worn;
        Color = other.Color;
        (Shift, Spin, Stretch) = (other.Shift, other.Spin, other.Stretch);
    }
}
