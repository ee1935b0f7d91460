using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Light;

/// <summary>Any number of lights of one order, told anew each frame. They add up, so their order among themselves is free.</summary>
internal sealed class GlowLayer : Drawable
{
    private readonly List<(Sprite Sprite, Rect Area, Color Color)> glows = [];

    public GlowLayer() => Material = Material.Additive;

    /// <summary>Its night dims them.</summary>
    public FieldDarkness? DimmedBy { get; set; }

    public override Rect LocalBounds => default;

    public int Count => glows.Count;

    public void Clear() => glows.Clear();

    /// <param name="sprite">A round one.</param>
    /// <param name="center">In the world, like the radius.</param>
    /// <param name="radius">Of the sprite's picture.</param>
    /// <param name="color">Its alpha is the strength.</param>
    public void Add(Sprite sprite, Vector2 center, float radius, Color color) =>
        glows.Add((sprite, Rect.Around(center, new Vector2(2 * radius)), color));

    protected override void Collect(SortList list)
    {
        if (glows.Count > 0) list.Add(this, Order, 0);
    }

    protected override void Draw(DrawList list, int part)
    {
        foreach (var (sprite, area, color) in glows)
        {
            var seen = 1 - (DimmedBy?.GetNightOpacity(area.Center) ?? 0);
            if (seen > 0) list.Sprite(sprite, area, Matrix3x2.Identity, color.Fade(seen));
        }
    }
}
