namespace Lampwarren.Engine.Rigs;

/// <summary>What the clips make of one part at a moment, in its carrier's frame.</summary>
internal struct RigPose
{
    public float X, Y, Turn, Sx, Sy, Alpha;
    public int Picture, Order;

    /// <summary>Moves towards another pose, turning the shorter way; picture and order are the other's.</summary>
    public void Approach(in RigPose to, float share)
    {
        X += (to.X - X) * share;
        Y += (to.Y - Y) * share;
        Turn += MathF.IEEERemainder(to.Turn - Turn, 360) * share;
        Sx += (to.Sx - Sx) * share;
        Sy += (to.Sy - Sy) * share;
        Alpha += (to.Alpha - Alpha) * share;
        Picture = to.Picture;
        Order = to.Order;
    }
}
