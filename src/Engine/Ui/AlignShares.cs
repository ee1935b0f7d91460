namespace Lampwarren.Engine.Ui;

/// <summary>Converts positions to shares of the width and height. The values of <see cref="Align"/> form a 3 × 3 grid, from the upper left.</summary>
public static class AlignShares
{
    /// <summary>0 at the left, 1 at the right.</summary>
    public static float GetXShare(this Align align) => (int)align % 3 / 2f;

    /// <summary>0 at the bottom, 1 at the top.</summary>
    public static float GetYShare(this Align align) => 1 - (int)align / 3 / 2f;

    public static Vector2 GetPoint(this Align align) => new(align.GetXShare(), align.GetYShare());
}
