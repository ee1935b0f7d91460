using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>The area between two circles on the ground. It hits a hero whose feet are in it, so that two rings can lie next to each other.</summary>
public readonly record struct Ring(Vector2 At, float R0, float R1) : IShape
{
    /// <summary>Beyond this distance there is no floor, wherever in the arena the middle is.</summary>
    private const float MaxRadiusPx = 1250;

    /// <summary>Returns a wider ring, which hits the hero as soon as the original ring touches him.</summary>
    public Ring GrowByHeroRadius() => new(At, R0 - BossBrain.HeroFoot, R1 + BossBrain.HeroFoot);

    public bool HitsHeroAt(Vector2 hero) => BossBrain.Flat(At, hero) is var far && far >= R0 && far < R1;

    public void Fill(BossPaint.Layer layer, Color color, float share = 1) =>
        layer.Zone(At.X, At.Y, R0, BossBrain.Lerp(R0, MathF.Min(R1, MaxRadiusPx), share), color);

    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        if (R0 > 0) layer.StrokeZone(At.X, At.Y, R0 + width / 2, width, color, dash, gap);
        if (R1 < MaxRadiusPx) layer.StrokeZone(At.X, At.Y, R1 - width / 2, width, color, dash, gap);
    }
}
