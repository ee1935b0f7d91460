using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hazards;

/// <summary>Thorns that rise out of the ground.</summary>
public static class ThornRiseArt
{
    private const int FrameCount = 4;

    /// <summary>Where the ground lies, in parts of the picture from its top.</summary>
    private const float FootY = 0.875f;

    private static readonly string[] Names =
        [.. Enumerable.Range(0, FrameCount).Select(static i => "Field/MossHazards/moss-thorn-rise-64/" + i)];

    /// <param name="rise">From 0, still flat, to 1.</param>
    public static Sprite? Frame(float rise) =>
        AtlasManager.Instance.Find(Names[Math.Min(FrameCount - 1, (int)(Math.Clamp(rise, 0, 1) * FrameCount))]);

    /// <summary>Stands on a point of the ground.</summary>
    /// <param name="layer">Takes the picture.</param>
    /// <param name="x">In design pixels.</param>
    /// <param name="y">In design pixels.</param>
    /// <param name="width">In design pixels.</param>
    /// <param name="rise">From 0, still flat, to 1.</param>
    /// <param name="alpha">How visible.</param>
    public static void Draw(BossPaint.Layer layer, float x, float y, float width, float rise, float alpha)
    {
        if (alpha > 0) layer.Sprite(Frame(rise), x, y, width, Color.White.WithAlpha(alpha), 0, 0.5f, 1 - FootY);
    }
}
