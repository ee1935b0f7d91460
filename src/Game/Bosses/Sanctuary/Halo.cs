using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>A ring on the ground with gaps. It hits a hero whose feet are in the ring, but not in a gap.</summary>
/// <param name="At">Middle of the ring.</param>
/// <param name="R0">Radius of the inner edge.</param>
/// <param name="R1">Radius of the outer edge.</param>
/// <param name="Gaps">Directions of the gaps in radians, in ascending order.</param>
/// <param name="Half">Half the width of a gap, in radians.</param>
internal readonly record struct Halo(Vector2 At, float R0, float R1, float[] Gaps, float Half) : IShape
{
    /// <summary>Returns a wider ring, which hits the hero as soon as the original ring touches him. The gaps stay the same.</summary>
    public Halo GrowByHeroRadius() => this with { R0 = R0 - BossBrain.HeroFoot, R1 = R1 + BossBrain.HeroFoot };

    public bool HitsHeroAt(Vector2 hero)
    {
        var distance = BossBrain.Flat(At, hero);
        if (distance <= R0 || distance >= R1) return false;
        var angle = BossBrain.GetAngle(At.X, At.Y, hero.X, hero.Y);
        foreach (var gap in Gaps)
            if (MathF.Abs(BossBrain.WrapAngle(angle - gap)) < Half) return false;
        return true;
    }

    public void Fill(BossPaint.Layer layer, Color color, float share = 1)
    {
        for (var i = 0; i < Gaps.Length; i++)
        {
            var next = i + 1 < Gaps.Length ? Gaps[i + 1] : Gaps[0] + MathF.Tau;
            layer.ZoneRing(At.X, At.Y, R0, BossBrain.Lerp(R0, R1, share), color, Gaps[i] + Half, next - Half);
        }
    }

    /// <summary>Paints the edges of the gaps.</summary>
    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        foreach (var middle in Gaps)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var from = BossBrain.GetPointAt(At.X, At.Y, middle + side * Half, R0);
                var to = BossBrain.GetPointAt(At.X, At.Y, middle + side * Half, R1);
                layer.DashLine(from.X, from.Y, to.X, to.Y, width, color, dash, gap);
            }
        }
    }
}
