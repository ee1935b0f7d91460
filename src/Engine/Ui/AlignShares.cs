namespace Lampwarren.Engine.Ui;

public static class AlignShares
{
    /// <summary>0 at the left, 1 at the right.</summary>
    public static float GetX(this Align align) => (int)align % 3 / 2f;

    /// <summary>0 at the bottom, 1 at the top.</summary>
    public static float GetY(this Align align) => 1 - (int)align / 3 / 2f;

    /// <summary>The position as a share of the width and height, from (0, 0) at the lower left to (1, 1).</summary>
    public static Vector2 GetPoint(this Align align) => new(align.GetX(), align.GetY());
}
