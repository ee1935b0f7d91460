using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Light;

/// <summary>Any number of lights of one order, told anew each frame. They add up, so their order among themselves is free.</summary>
internal sealed class GlowLayer : Drawable
{
    private readonly List<(Sprite Sprite, Rect Area, Color Color)> stamps = [];

    public GlowLayer() => Material = Material.Additive;

    /// <summary>Its night dims them.</summary>
    public FieldDarkness? Under { get; set; }

    public override Rect LocalBounds => default;

    public int Count => stamps.Count;

    public void Clear() => stamps.Clear();

    /// <param name="sprite">A round one.</param>
    /// <param name="at">In the world, like the radius.</param>
    /// <param name="radius">Of the sprite's picture.</param>
    /// <param name="color">Its alpha is the strength.</param>
    public void Add(Sprite sprite, Vector2 at, float radius, Color color) =>
        stamps.Add((sprite, Rect.Around(at, new Vector2(2 * radius)), color));

    protected override void Collect(SortList list)
    {
        if (stamps.Count > 0) list.Add(this, Order, 0);
    }

    protected override void Draw(DrawList list, int part)
    {
        foreach (var (sprite, area, color) in stamps)
        {
            var seen = 1 - (Under?.NightAt(area.Center) ?? 0);
            if (seen > 0) list.Sprite(sprite, area, Matrix3x2.Identity, color.Fade(seen));
        }
    }
}
