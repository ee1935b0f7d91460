using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// The area on the ground between a circle with radius R0 and a larger one with radius R1. It hits the hero only if the middle of his feet is in it. So a hero
/// between two neighbouring rings is hit by one of them, not by both.
/// </summary>
public readonly record struct Ring(Vector2 At, float R0, float R1) : IShape
{
    /// <summary>A circle with this radius surrounds the whole floor, wherever in the arena its middle is.</summary>
    private const float FloorCoveringRadiusPx = 1250;

    /// <summary>Returns a wider ring, which hits the hero as soon as the original ring touches him.</summary>
    public Ring GrowByHeroRadius() => new(At, R0 - BossBrain.HeroFoot, R1 + BossBrain.HeroFoot);

    public bool Reaches(Vector2 hero) => GroundGeometry.GetDistance(At, hero) is var far && far >= R0 && far < R1;

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1) =>
        layer.Zone(At.X, At.Y, R0, BossBrain.Lerp(R0, MathF.Min(R1, FloorCoveringRadiusPx), filledShare), color);

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        if (R0 > 0) layer.StrokeZone(At.X, At.Y, R0 + width / 2, width, color, dash, gap);
        if (R1 < FloorCoveringRadiusPx) layer.StrokeZone(At.X, At.Y, R1 - width / 2, width, color, dash, gap);
    }
}
