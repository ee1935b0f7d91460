namespace Lampwarren.Engine.Scenes;

// Position, rotation and scale of an object. Lengths are in world units, y points up, and angles are in degrees anticlockwise.
public sealed partial class SceneObject
{
    private Vector2 position;
    private Vector2 scale = Vector2.One;
    private float rotationDegrees;
    private Matrix3x2 worldMatrix = Matrix3x2.Identity;
    private bool isWorldMatrixStale = true;

    /// <summary>Position relative to the parent.</summary>
    public Vector2 Position
    {
        get => position;
        set
        {
            if (position == value) return;
            position = value;
            MarkWorldMatrixStale();
        }
    }

    /// <summary>Rotation relative to the parent.</summary>
    public float RotationDegrees
    {
        get => rotationDegrees;
        set
        {
            if (rotationDegrees == value) return;
            rotationDegrees = value;
            MarkWorldMatrixStale();
        }
    }

    /// <summary>Scale relative to the parent. A negative x mirrors the object.</summary>
    public Vector2 Scale
    {
        get => scale;
        set
        {
            if (scale == value) return;
            scale = value;
            MarkWorldMatrixStale();
        }
    }

    public Vector2 WorldPosition
    {
        get
        {
            var matrix = WorldMatrix;
            return new Vector2(matrix.M31, matrix.M32);
        }
        set => Position = Parent == null ? value : Parent.ToLocal(value);
    }

    /// <summary>The product of the scales of this object and all its parents. Rotations are ignored.</summary>
    public Vector2 WorldScale => Parent == null ? scale : Parent.WorldScale * scale;

    public Matrix3x2 WorldMatrix
    {
        get
        {
            if (!isWorldMatrixStale) return worldMatrix;
            worldMatrix = LocalMatrix;
            if (Parent != null) worldMatrix *= Parent.WorldMatrix;
            isWorldMatrixStale = false;
            return worldMatrix;
        }
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, WorldMatrix);

    public Vector2 ToLocal(Vector2 point) => Matrix3x2.Invert(WorldMatrix, out var inverse) ? Vector2.Transform(point, inverse) : point - WorldPosition;

    private Matrix3x2 LocalMatrix
    {
        get
        {
            if (rotationDegrees == 0) return new Matrix3x2(scale.X, 0, 0, scale.Y, position.X, position.Y);
            var (sin, cos) = MathF.SinCos(rotationDegrees * MathF.PI / 180f);
            return new Matrix3x2(scale.X * cos, scale.X * sin, -scale.Y * sin, scale.Y * cos, position.X, position.Y);
        }
    }

    // Marks the world matrices of this object and everything below it as out of date. The children of a marked object are always
    // marked already, so the method can stop there.
    private void MarkWorldMatrixStale()
    {
        if (isWorldMatrixStale) return;
        isWorldMatrixStale = true;
        for (var i = 0; i < children.Count; i++) children[i].MarkWorldMatrixStale();
    }

    private void SetWorldMatrix(Matrix3x2 target)
    {
        var local = target;
        if (Parent != null && Matrix3x2.Invert(Parent.WorldMatrix, out var inverse)) local = target * inverse;
        // If a rotated object gets a parent with an uneven scale, the matrix is slanted. An object can't be slanted, so leave the slant out.
        var scaleX = MathF.Sqrt(local.M11 * local.M11 + local.M12 * local.M12);
        var scaleY = MathF.Sqrt(local.M21 * local.M21 + local.M22 * local.M22);
        // If the matrix mirrors the object, the object gets a negative x scale.
        var mirrored = local.GetDeterminant() < 0;
        position = new Vector2(local.M31, local.M32);
        scale = new Vector2(mirrored ? -scaleX : scaleX, scaleY);
        rotationDegrees = MathF.Atan2(-local.M21, local.M22) * 180f / MathF.PI;
    }
}
