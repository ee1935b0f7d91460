using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>Three beams of light turn around it, faster when it is weak.</summary>
internal sealed class SweepAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, 20)
{
    private const int Beams = 3, FastAt = 8;
    private const float Len = 5.2f, Near = 0.45f, WidthPx = 26, Slow = 0.45f, Fast = 0.75f, Dmg = 10;

    private static readonly Color Halo = new(1, 0.29f, 0.541f, 0.35f), Bright = Color.Parse("#ff5aa0"), Core = Color.Parse("#fff0f8");

    private float ang;

    protected override (string Rig, Vector2[] At) Escort => ("Eye", [new(3.6f, 11.6f), new(11.4f, 11.6f)]);

    protected override float LightR => On ? 560 : 400;

    protected override void Fight(float dt)
    {
        ang = (ang + (Hp <= FastAt ? Fast : Slow) * dt) % MathF.Tau;
        if (HeroDown) return;
        var to = GroundGeometry.Unsquash(Hero - Pos);
        for (var i = 0; i < Beams; i++)
        {
            var (sin, cos) = Turned(i);
            var along = to.X * cos + to.Y * sin;
            if (along is > Near and < Len && MathF.Abs(to.X * sin - to.Y * cos) * CellPx < WidthPx)
                Hazards.Hurt(Dmg, Hero.X - 0.6f * cos, Hero.Y - 0.6f * sin);
        }
    }

    protected override void Rest()
    {
    }

    protected override void DrawGround(BossPaint paint)
    {
        if (!On) return;
        var (x, y) = (Pos.X * CellPx, Pos.Y * CellPx + 10);
        for (var i = 0; i < Beams; i++)
        {
            var (sin, cos) = Turned(i);
            for (var w = 60f; w < Len * CellPx; w += 10)
                paint.Floor.Rect(Snap(x + cos * w) - 5, Snap(y + sin * w * FloorY) - 5, 10, 5, Warn.WithAlpha(0.75f));
        }
    }

    protected override void DrawAbove(BossPaint.Layer over)
    {
        var (x, y) = (Pos.X * CellPx, Pos.Y * CellPx);
        for (var i = 0; i < Beams; i++)
        {
            var (sin, cos) = Turned(i);
            var (toX, toY) = (x + cos * Len * CellPx, y + 70 + sin * Len * CellPx * FloorY);
            over.Line(x, y + 150, toX, toY, 34, Halo);
            over.Line(x, y + 150, toX, toY, 16, Bright);
            over.Line(x, y + 150, toX, toY, 6, Core);
        }
    }

    private (float Sin, float Cos) Turned(int beam) => MathF.SinCos(ang + MathF.Tau * beam / Beams);
}
