using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>Jewels fall around the hero, each where its shadow grows, and faster the weaker it is.</summary>
internal sealed class RainAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, 20)
{
    private const float RainFall = 0.9f, DropEnd = 2.9f, RainR = 0.75f, RainDmg = 10, RainNear = 2.4f;
    private const int Tries = 6;

    private static readonly Color Shadow = new(0.078f, 0.031f, 0.118f), Jewel1 = Color.Parse("#dcb8ff"), Jewel3 = Color.Parse("#a070f0");

    private readonly List<Drop> drops = [];
    private float dropT = 1;

    protected override (string Rig, Vector2[] At) Escort => ("Butterfly", [new(4.5f, 11), new(10.5f, 11)]);

    protected override void Fight(float dt)
    {
        dropT -= dt;
        if (dropT <= 0)
        {
            dropT = 0.3f + 0.9f * Hp / Max;
            LetFall();
        }
        for (var i = drops.Count - 1; i >= 0; i--)
        {
            var drop = drops[i];
            drop.T += dt;
            if (drop.T >= RainFall && !drop.Struck)
            {
                drop.Struck = true;
                FieldFx.Shake(0.08f);
                FieldFx.Instance?.Chips(drop.At, Chips, 6);
                HurtWithin(drop.At, RainR, RainDmg);
            }
            if (drop.T >= DropEnd) drops.RemoveAt(i);
        }
    }

    protected override void Rest() => drops.Clear();

    protected override void DrawGround(BossPaint paint)
    {
        foreach (var drop in drops)
        {
            if (drop.Struck) continue;
            var (x, y, near) = (drop.At.X * CellPx, drop.At.Y * CellPx, MathF.Min(1, drop.T / RainFall));
            paint.Floor.Zone(x, y, 0, 10 + 46 * near, Shadow.WithAlpha(0.25f + 0.35f * near));
            paint.Floor.StrokeZone(x, y, 56, 5, Warn.WithAlpha(0.4f + 0.4f * Time.GetWave(20)));
        }
    }

    protected override void DrawAbove(BossPaint.Layer over)
    {
        foreach (var drop in drops)
        {
            var (x, y) = (drop.At.X * CellPx, drop.At.Y * CellPx);
            if (drop.Struck)
            {
                var clear = 2 * (DropEnd - drop.T);
                over.Thing("BG_A_Jewel1", null, x - 8, y - 6, clear, Jewel1);
                over.Thing("BG_A_Jewel3", null, x + 18, y - 8, clear, Jewel3, flip: true);
                continue;
            }
            var fallen = (drop.T / RainFall - 0.45f) / 0.55f;
            if (fallen > 0) over.Thing("BG_A_Jewel1", null, x, y + 700 * (1 - fallen), tint: Jewel1);
        }
    }

    /// <summary>A jewel near the hero, if there is room for it.</summary>
    private void LetFall()
    {
        for (var i = 0; i < Tries; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * Rand.Rules.NextShare);
            var at = Hero + RainNear * Rand.Rules.NextShare * new Vector2(cos, 0.8f * sin);
            var cell = CellPos.FromPoint(at);
            if (Field.World!.IsSolid(cell.X, cell.Y) || !InRoom(at, new Vector2(6.4f, 5.1f)) || Vector2.Distance(at, Pos) <= 1) continue;
            drops.Add(new Drop(at));
            return;
        }
    }

    private sealed class Drop(Vector2 at)
    {
        public float T;
        public bool Struck;
        public Vector2 At => at;
    }
}
