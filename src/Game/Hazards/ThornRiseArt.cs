using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hazards;

/// <summary>Draws thorns that rise out of the ground.</summary>
public static class ThornRiseArt
{
    private const int FrameCount = 4;

    /// <summary>Distance from the sprite's upper edge to the ground, as a share of the sprite's height.</summary>
    private const float TopToGroundShareOfHeight = 0.875f;

    private static readonly string[] FrameNames = [.. Enumerable.Range(0, FrameCount).Select(static i => "Field/MossHazards/moss-thorn-rise-64/" + i)];

    /// <summary>Returns the sprite for thorns that have risen this far.</summary>
    /// <param name="rise">0 for flat thorns, 1 for fully risen ones.</param>
    public static Sprite? Frame(float rise) => AtlasManager.Instance.Find(FrameNames[Math.Min(FrameCount - 1, (int)(Math.Clamp(rise, 0, 1) * FrameCount))]);

    /// <summary>Draws thorns that stand on a point of the ground. Coordinates and width are design pixels.</summary>
    public static void Draw(BossPaint.Layer layer, float x, float y, float width, float rise, float alpha)
    {
        if (alpha > 0) layer.Sprite(Frame(rise), x, y, width, Color.White.WithAlpha(alpha), rotation: 0, anchorX: 0.5f, 1 - TopToGroundShareOfHeight);
    }
}
