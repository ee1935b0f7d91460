using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Moss on the hero's sides takes the next blow in his place, and grows back.</summary>
public sealed class MossPower : LanternPower
{
    private const float Flank = 0.48f, MostLean = 25.8f, BlockLife = 0.45f, BlockHold = 0.15f, SweepTime = 0.48f;
    private const float PlateHeight = 0.31f;
    private const int Leaves = 8, Order = DrawOrders.HeroMarks + 1;

    private static readonly Color Green = new(0.55f, 0.95f, 0.35f);

    private RigView? rig;
    private RigNode? body;
    private bool shield = true;
    private float regrow, sweep = -1;
    private int sweepSide;

    public override bool Block(Vector2 from)
    {
        if (!shield) return false;
        (shield, regrow) = (false, MathF.Max(Row.AbTime, 0.5f));
        var off = from.X - Feet.X;
        Burst(MathF.Abs(off) > 0.05f ? MathF.Sign(off) : Hero.Side);
        GameSfx.Play("clank", 1.3f);
        return true;
    }

    public override void Step(float dt)
    {
        if (sweep >= 0 && (sweep += dt) >= SweepTime) sweep = -1;
        if (shield || (regrow -= dt) > 0) return;
        (shield, sweep, sweepSide) = (true, 0, Hero.Side);
        GameSfx.Play("vine", 0.8f);
    }

    public override void MarkHero(LanternFx fx)
    {
        if (shield)
        {
            var p = 0.85f + 0.08f * Clock.Time.GetWave(2.8f);
            Put(fx, LanternSprites.MossReady, Hero.Side, 0.46f, 54, p, Order, 0.38f * p);
            Put(fx, LanternSprites.MossReady, -Hero.Side, 0.19f, 42, 0.8f * p, Order, 0.28f * p);
        }
        if (sweep < 0) return;
        var k = Math.Clamp(sweep / SweepTime, 0, 1);
        var a = MathF.Sin(MathF.PI * k);
        Put(fx, LanternSprites.MossRecharge, sweepSide, 0.11f + 0.47f * (1 - (1 - k) * (1 - k)), 100, a, Order + 1, 0.55f * a);
    }

    private void Put(LanternFx fx, Sprite s, int side, float height, float px, float alpha, int order, float glow)
    {
        var (at, lean) = Anchor(side, height);
        var size = px / GameUnits.HtmlCellPx;
        fx.Put(LanternSprites.Glow, at, 0.7f * size, 1.15f * size, Green.WithAlpha(glow), order - 1, light: true);
        fx.Put(s, at, 0, size, Color.White.WithAlpha(alpha), order, degrees: lean, flip: side < 0);
    }

    /// <summary>Where moss sits on the hero's side: it goes with his body and leans with it.</summary>
    private (Vector2 At, float Lean) Anchor(int side, float height)
    {
        rig ??= Hero.Object.GetInSelfOrChildren<RigView>();
        body ??= rig?.Player.Find("Bone_Body");
        if (rig == null || body == null) return (Feet + new Vector2(side * 46, 90 * height + 16) / GameUnits.HtmlCellPx, 0);
        var place = rig.ToWorld(body);
        var up = Vector2.TransformNormal(Vector2.UnitY, place);
        var lean = Math.Clamp(MathF.Atan2(-up.X, up.Y) * (180 / MathF.PI), -MostLean, MostLean);
        return (Vector2.Transform(new Vector2(MathF.Sign(place.M11) * side * Flank, height), place), lean);
    }

    private void Burst(int side)
    {
        if (LanternFx.Get() is not { } fx) return;
        var plate = fx.Spawn(BlockLife, PaintPlate);
        plate.Side = side;
        var hit = Anchor(side, PlateHeight).At;
        for (var i = 0; i < Leaves; i++)
        {
            var leaf = fx.Spawn(BlockLife, PaintLeaf);
            (leaf.At, leaf.Side, leaf.Number) = (hit, side, i);
        }
    }

    // It stays on him while he moves.
    private void PaintPlate(LanternFx fx, Piece plate)
    {
        var (at, lean) = Anchor(plate.Side, PlateHeight);
        var t = plate.T;
        var scale = t < 0.06f ? 0.8f + 0.3f * t / 0.06f : t < 0.14f ? 1.1f - 0.1f * (t - 0.06f) / 0.08f : 1;
        var alpha = 0.95f * (t < BlockHold ? 1 : MathF.Pow(Math.Clamp(1 - (t - BlockHold) / 0.3f, 0, 1), 1.6f));
        fx.Put(LanternSprites.Glow, at, 1.0625f, 1.5f, Green.WithAlpha(0.65f * alpha), Order, light: true);
        fx.Put(LanternSprites.MossBlock, at, 0, 108 * scale / GameUnits.HtmlCellPx, Color.White.WithAlpha(alpha), Order + 1,
            degrees: lean, flip: plate.Side < 0);
    }

    private static void PaintLeaf(LanternFx fx, Piece leaf)
    {
        var (x, i) = (leaf.K, leaf.Number);
        var off = new Vector2(leaf.Side * (x * (26 + 70 * Fixed(i, 51)) + 16), -(22 * x * x + (x + 0.4f) * 11 * (i - 3.5f)));
        var turned = -(3 * x + 0.82f * i) * leaf.Side * (180 / MathF.PI);
        fx.Put(LanternSprites.MossLeaf, leaf.At + off / GameUnits.HtmlCellPx, 0, (14 + 4 * (i % 3)) / GameUnits.HtmlCellPx,
            Color.White.WithAlpha(0.91f * (1 - x)), Order + 2, degrees: turned, flip: leaf.Side < 0);
    }
}
