namespace Lampwarren.Engine.Rigs;

/// <summary>Current pose of one part, in the coordinates of the part that carries it.</summary>
internal struct RigPose
{
    public float X, Y, RotationDegrees, ScaleX, ScaleY, Alpha;
    public int SpriteIndex, DrawOrder;

    /// <summary>Blends towards another pose. Sprite and order aren't blended, but replaced.</summary>
    public void BlendTowards(in RigPose target, float amount)
    {
        X += (target.X - X) * amount;
        Y += (target.Y - Y) * amount;
        // The remainder is from -180 to 180, so the part turns the shorter way.
        RotationDegrees += MathF.IEEERemainder(target.RotationDegrees - RotationDegrees, 360) * amount;
        ScaleX += (target.ScaleX - ScaleX) * amount;
        ScaleY += (target.ScaleY - ScaleY) * amount;
        Alpha += (target.Alpha - Alpha) * amount;
        SpriteIndex = target.SpriteIndex;
        DrawOrder = target.DrawOrder;
    }
}
