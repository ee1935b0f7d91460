using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Light;

/// <summary>Draws any number of glows, which are added again for each frame. Their order doesn't matter, because they use additive blending.</summary>
internal sealed class GlowLayer : Drawable
{
    private readonly List<(Sprite Sprite, Rect Area, Color Color)> glows = [];

    public GlowLayer() => Material = Material.Additive;

    /// <summary>The glows fade where this darkness covers them. If it is null, they keep their full strength even at night.</summary>
    public FieldDarkness? DimmedBy { get; set; }

    public override Rect LocalBounds => default;

    public int Count => glows.Count;

    public void Clear() => glows.Clear();

    /// <summary>Adds a glow with a round sprite. The radius is in world units, and the alpha of the colour is the strength of the glow.</summary>
    public void Add(Sprite sprite, Vector2 center, float radius, Color color) => glows.Add((sprite, Rect.Around(center, new Vector2(2 * radius)), color));

    protected override void AddTo(SortList list)
    {
        if (glows.Count > 0) list.Add(this, DrawOrder, groundY: 0);
    }

    protected override void Draw(DrawList list, int part)
    {
        foreach (var (sprite, area, color) in glows)
        {
            var visibleShare = 1 - (DimmedBy?.GetNightOpacity(area.Center) ?? 0);
            if (visibleShare > 0) list.DrawSprite(sprite, area, Matrix3x2.Identity, color.Fade(visibleShare));
        }
    }
}
