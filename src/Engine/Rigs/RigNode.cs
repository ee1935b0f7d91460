using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Rigs;

/// <summary>
/// A part of one character in the game. Clips set its pose, sprite and order in each frame. The properties that can be set here
/// change the result of the clips, and keep their values until code changes them.
/// </summary>
public sealed class RigNode
{
    private readonly RigPlayer player;

    internal RigNode(RigPlayer player, RigPart part, int index, RigNode? parent)
    {
        (this.player, Index, Parent) = (player, index, parent);
        Name = part.Name;
        Path = part.Path;
        HasSprite = part.SpriteName != null;
        IsActive = !part.StartsHidden;
    }

    public string Name { get; }
    public string Path { get; }
    public int Index { get; }

    /// <summary>Whether the rig gives this part a sprite. Otherwise it is a bone that only carries other parts.</summary>
    public bool HasSprite { get; }

    /// <summary>Hiding the parent also hides this part. This part moves with <see cref="RigPart.MovesWith"/>, which can be another part.</summary>
    public RigNode? Parent { get; }

    /// <summary>Shows or hides this part together with all parts below it. Clips don't change this.</summary>
    public bool IsActive { get; set { field = value; player.MarkMatricesOutdated(); } }

    /// <summary>Hides the sprite of this part only. The parts below it stay visible.</summary>
    public bool IsSpriteHidden { get; set; }

    public bool IsActiveInTree => player.IsActive(Index);

    /// <summary>Name of the sprite that the clips have chosen.</summary>
    public string? SpriteName => player.GetPose(Index).SpriteIndex is >= 0 and var i ? player.Rig.SpriteNames[i] : null;

    /// <summary>The sprite that the part shows now.</summary>
    public Sprite? Sprite => SpriteOverride ?? player.GetSprite(Index);

    /// <summary>Replaces the sprite that the clips choose, for example by a held item, a cape or a face.</summary>
    public Sprite? SpriteOverride { get; set; }

    /// <summary>Whether the part is drawn: it has a sprite, and nothing hides it.</summary>
    public bool IsVisible => !IsSpriteHidden && Sprite != null && IsActiveInTree;

    /// <summary>Tint that is multiplied with the sprite's colours.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Offset that is added to the clip's, in the coordinates of the part that carries this one.</summary>
    public Vector2 ExtraOffset { get; set { field = value; player.MarkMatricesOutdated(); } }

    /// <summary>Rotation that is added to the clip's, in degrees anticlockwise.</summary>
    public float ExtraRotationDegrees { get; set { field = value; player.MarkMatricesOutdated(); } }

    /// <summary>Scale that is multiplied with the clip's.</summary>
    public Vector2 ExtraScale { get; set { field = value; player.MarkMatricesOutdated(); } } = Vector2.One;

    /// <summary>Drawing order that the clips have set.</summary>
    public int DrawOrder => player.GetPose(Index).DrawOrder;

    /// <summary>Replaces <see cref="DrawOrder"/> when the part is drawn. Null uses the clips' order.</summary>
    public int? DrawOrderOverride { get; set; }

    /// <summary>Opacity that the clips have set.</summary>
    public float Alpha => player.GetPose(Index).Alpha;

    /// <summary>Converts coordinates of this part to those of the rig, whose origin is at the object of the <see cref="RigView"/>.</summary>
    public Matrix3x2 MatrixToRig => player.GetMatrix(Index);

    /// <summary>Position in the coordinates of the rig.</summary>
    public Vector2 PositionInRig => player.GetMatrix(Index).Translation;

    /// <summary>Area that the sprite covers, in the coordinates of the rig. Empty if there is no sprite.</summary>
    public Rect BoundsInRig => Sprite is { } sprite ? sprite.Bounds.Place(MatrixToRig) : default;

    internal void CopySettingsFrom(RigNode other)
    {
        IsActive = other.IsActive;
        IsSpriteHidden = other.IsSpriteHidden;
        SpriteOverride = other.SpriteOverride;
        Color = other.Color;
        (ExtraOffset, ExtraRotationDegrees, ExtraScale) = (other.ExtraOffset, other.ExtraRotationDegrees, other.ExtraScale);
    }
}
