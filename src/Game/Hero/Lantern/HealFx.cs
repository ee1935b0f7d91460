using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>Shows that a lantern has healed the hero: light at his feet, rising plus signs, and the number of hit points.</summary>
public static class HealFx
{
    private const int Order = DrawOrders.LanternEffectsOnHero + 2;
    private const int PlusSignCount = 6;

    /// <param name="amount">Number of hit points to show; 0 shows no number.</param>
    public static void Play(Vector2 feet, Color color, int amount)
    {
        if (LanternFx.Get() is not { } fx) return;
        Add(life: 0.5f, PaintLightOnGround, feet);
        Add(life: 0.6f, PaintLightColumn, feet + new Vector2(0, 0.55f));
        var random = Rand.Visuals;
        for (var i = 0; i < PlusSignCount; i++)
        {
            var delay = 0.05f * i;
            var sign = Add(0.8f + delay, PaintPlusSign, feet + new Vector2(random.NextFloat(-0.38f, 0.38f), random.NextFloat(0.25f, 0.85f)));
            // The signs appear one after another, and swing to the left and right at different times.
            sign.Delay = delay;
            sign.SwingPhase = random.NextFloat(0, 6.28f);
            if (i % 2 != 0) sign.Color = Color.Lerp(color, Color.White, 0.55f);
        }
        if (amount > 0) FieldText.Show(feet + new Vector2(0, 1.8f), "+" + amount, color, big: false);

        Piece Add(float life, Action<LanternFx, Piece> paint, Vector2 position)
        {
            var piece = fx.Spawn(life, paint);
            (piece.Position, piece.Color, piece.IsActiveWhileFieldIsFrozen) = (position, color, true);
            return piece;
        }
    }

    private static void PaintLightOnGround(LanternFx fx, Piece piece)
    {
        var width = 0.3f + 1.3f * (1 - (1 - piece.Progress) * (1 - piece.Progress));
        fx.Put(LanternSprites.Glow, piece.Position, width, 0.38f * width, piece.Color.WithAlpha(1 - piece.Progress), Order, isAdditive: true);
    }

    private static void PaintLightColumn(LanternFx fx, Piece piece) =>
        fx.Put(LanternSprites.Glow, piece.Position + new Vector2(0, 0.2f * piece.Progress), 0.9f, 1.7f,
            piece.Color.WithAlpha(0.8f * MathF.Sin(MathF.PI * piece.Progress)), Order, isAdditive: true);

    private static void PaintPlusSign(LanternFx fx, Piece piece)
    {
        var age = piece.Age - piece.Delay;
        if (age < 0) return;
        var progress = age / (piece.Life - piece.Delay);
        // The sign grows quickly from 40 % to 115 % of its size, and then shrinks slowly to 80 %.
        const float GrowEnd = 0.15f;
        var scale = progress < GrowEnd ? 0.4f + 0.75f * progress / GrowEnd : 1.15f - 0.35f * (progress - GrowEnd) / 0.85f;
        var size = 0.3f * scale;
        // The sign rises quickly at first, swings a little, and fades at the end.
        var rise = 0.9f * (1 - (1 - progress) * (1 - progress));
        var position = piece.Position + new Vector2(0.06f * MathF.Sin(7 * age + piece.SwingPhase), rise);
        var opacity = progress < 0.6f ? 1 : 1 - (progress - 0.6f) / 0.4f;
        fx.Put(LanternSprites.Plus, position, size, size, piece.Color.WithAlpha(opacity), Order);
    }
}
