using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>A circle on the ground. It hits the hero as soon as it touches him.</summary>
public readonly record struct Disc(Vector2 At, float R) : IShape
{
    private float HitRadius => R + BossBrain.HeroFoot;

    public bool Reaches(Vector2 hero) => GroundGeometry.GetDistance(At, hero) < HitRadius;

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1) => layer.Zone(At.X, At.Y, innerRadius: 0, HitRadius * filledShare, color);

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11) =>
        layer.StrokeZone(At.X, At.Y, HitRadius - width / 2, width, color, dash, gap);
}
