using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>A ring on the ground with gaps. It strikes a hero who stands in it between them.</summary>
/// <param name="At">Its middle.</param>
/// <param name="R0">Its inner edge.</param>
/// <param name="R1">Its outer edge.</param>
/// <param name="Gaps">The middles of the gaps, from 0 upwards.</param>
/// <param name="Half">Half the width of a gap, in radians.</param>
internal readonly record struct Halo(Vector2 At, float R0, float R1, float[] Gaps, float Half) : IShape
{
    /// <summary>The same, but it also strikes a hero whom it only touches from within or without.</summary>
    public Halo Touching() => this with { R0 = R0 - BossBrain.HeroFoot, R1 = R1 + BossBrain.HeroFoot };

    public bool HitsHeroAt(Vector2 hero)
    {
        if (BossBrain.Flat(At, hero) is var far && (far <= R0 || far >= R1)) return false;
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

    /// <summary>The edges of its gaps.</summary>
    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        foreach (var middle in Gaps)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var (from, to) = (BossBrain.GetPointAt(At.X, At.Y, middle + side * Half, R0), BossBrain.GetPointAt(At.X, At.Y, middle + side * Half, R1));
                layer.DashLine(from.X, from.Y, to.X, to.Y, width, color, dash, gap);
            }
        }
    }
}
