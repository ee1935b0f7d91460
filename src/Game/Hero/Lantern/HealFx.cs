using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>Shows that a lantern healed the hero: light at his feet, rising signs and the number.</summary>
public static class HealFx
{
    private const int Order = DrawOrders.HeroMarks + 2, Pluses = 6;

    /// <param name="amount">0 shows no number.</param>
    public static void Play(Vector2 feet, Color col, int amount)
    {
        if (LanternFx.Get() is not { } fx) return;
        Add(0.5f, PaintGround, feet);
        Add(0.6f, PaintColumn, feet + new Vector2(0, 0.55f));
        var r = Rand.Looks;
        for (var i = 0; i < Pluses; i++)
        {
            var delay = 0.05f * i;
            var plus = Add(0.8f + delay, PaintPlus, feet + new Vector2(r.NextFloat(-0.38f, 0.38f), r.NextFloat(0.25f, 0.85f)));
            (plus.A, plus.B) = (delay, r.NextFloat(0, 6.28f));
            if (i % 2 != 0) plus.Color = Color.Lerp(col, Color.White, 0.55f);
        }
        if (amount > 0) FieldText.Show(feet + new Vector2(0, 1.8f), "+" + amount, col, big: false);

        Piece Add(float life, Action<LanternFx, Piece> paint, Vector2 at)
        {
            var piece = fx.Spawn(life, paint);
            (piece.At, piece.Color, piece.Always) = (at, col, true);
            return piece;
        }
    }

    private static void PaintGround(LanternFx fx, Piece p)
    {
        var w = 0.3f + 1.3f * (1 - (1 - p.K) * (1 - p.K));
        fx.Put(LanternSprites.Glow, p.At, w, 0.38f * w, p.Color.WithAlpha(1 - p.K), Order, light: true);
    }

    private static void PaintColumn(LanternFx fx, Piece p) =>
        fx.Put(LanternSprites.Glow, p.At + new Vector2(0, 0.2f * p.K), 0.9f, 1.7f,
            p.Color.WithAlpha(0.8f * MathF.Sin(MathF.PI * p.K)), Order, light: true);

    private static void PaintPlus(LanternFx fx, Piece p)
    {
        var t = p.T - p.A;
        if (t < 0) return;
        var k = t / (p.Life - p.A);
        var size = 0.3f * (k < 0.15f ? 0.4f + 0.75f * k / 0.15f : 1.15f - 0.35f * (k - 0.15f) / 0.85f);
        var at = p.At + new Vector2(0.06f * MathF.Sin(7 * t + p.B), 0.9f * (1 - (1 - k) * (1 - k)));
        fx.Put(LanternSprites.Plus, at, size, size, p.Color.WithAlpha(k < 0.6f ? 1 : 1 - (k - 0.6f) / 0.4f), Order);
    }
}
