using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>A ring on the ground with gaps. It hits a hero whose feet are in the ring, but not in a gap.</summary>
/// <param name="GapAngles">Directions of the gaps in radians, in ascending order.</param>
/// <param name="HalfGapAngle">Half the width of a gap, in radians.</param>
internal readonly record struct Halo(Vector2 At, float InnerRadius, float OuterRadius, float[] GapAngles, float HalfGapAngle) : IShape
{
    /// <summary>
    /// Returns the ring widened by the hero's radius, so that it reaches him as soon as the original ring touches his feet. The gaps stay the same.
    /// </summary>
    public Halo GrowByHeroRadius() => this with { InnerRadius = InnerRadius - BossBrain.HeroFoot, OuterRadius = OuterRadius + BossBrain.HeroFoot };

    public bool Reaches(Vector2 hero)
    {
        var distance = GroundGeometry.GetDistance(At, hero);
        if (distance <= InnerRadius || distance >= OuterRadius) return false;
        var angle = BossBrain.GetAngle(At.X, At.Y, hero.X, hero.Y);
        foreach (var gap in GapAngles)
            if (MathF.Abs(BossBrain.WrapAngle(angle - gap)) < HalfGapAngle) return false;
        return true;
    }

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1)
    {
        for (var i = 0; i < GapAngles.Length; i++)
        {
            var next = i + 1 < GapAngles.Length ? GapAngles[i + 1] : GapAngles[0] + MathF.Tau;
            layer.ZoneRing(At.X, At.Y, InnerRadius, BossBrain.Lerp(InnerRadius, OuterRadius, filledShare), color, GapAngles[i] + HalfGapAngle, next - HalfGapAngle);
        }
    }

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        // The ring has gaps, in which the hero is safe. Paint a dashed line along both sides of each gap, so that he can see them well. The round
        // edges of the ring need no outline.
        foreach (var gapAngle in GapAngles)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var edgeAngle = gapAngle + side * HalfGapAngle;
                var from = BossBrain.GetPointAt(At.X, At.Y, edgeAngle, InnerRadius);
                var to = BossBrain.GetPointAt(At.X, At.Y, edgeAngle, OuterRadius);
                layer.DashLine(from.X, from.Y, to.X, to.Y, width, color, dash, gap);
            }
        }
    }
}
