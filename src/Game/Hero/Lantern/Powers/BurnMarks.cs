using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>How a burning foe looks: flames over his body and a row of stacks over his head.</summary>
internal static class BurnMarks
{
    private const int Order = DrawOrders.FlyingLanternEffects;

    private static readonly Color Lit = Color.FromBytes(255, 90, 42), Unlit = new(0.1f, 0.05f, 0.05f, 0.7f);

    /// <param name="seed">Differs from foe to foe, so that their flames don't flicker alike. From 0 to 63.</param>
    public static void Flames(LanternFx fx, IEnemy foe, int n, int max, int seed)
    {
        var (feet, height) = (foe.Position, foe.Height);
        var (t, k) = (Clock.Time, Math.Clamp(n / (float)Math.Max(max, 1), 0, 1));
        var size = MathF.Max(0.7f, 1.1f * height) * (0.8f + 0.4f * k);
        var flicker = 0.75f + 0.25f * t.GetWave(13, seed) * t.GetWave(7.3f, 0.7f * seed);
        fx.Put(LanternSprites.Glow, feet + new Vector2(0, 0.45f * height), size, 1.15f * size,
            new Color(1, 0.45f, 0.12f, (0.25f + 0.35f * k) * flicker), Order + 1, light: true);
        for (var i = 0; i < 2 * n + 2; i++)
        {
            var u = t.GetCycleProgress(0.9f + 0.6f * LanternPower.Fixed(i, seed), LanternPower.Fixed(i, 3));
            var at = feet + new Vector2(0.05f * t.GetWave(5, i) + (LanternPower.Fixed(i, 9) - 0.5f) * 0.8f * height,
                (0.15f + 1.05f * u) * height);
            var ember = (0.05f + 0.05f * LanternPower.Fixed(i, 11)) * (1 - 0.6f * u);
            var color = u < 0.4f ? new Color(1, 0.9f, 0.45f) : new Color(1, 0.5f, 0.15f);
            fx.Put(LanternSprites.Dot, at, ember, ember, color.WithAlpha(0.9f * (1 - u)), Order + 2, light: true);
        }
    }

    public static void Pips(LanternFx fx, Vector2 head, int n, int max)
    {
        for (var i = 0; i < max; i++)
        {
            var at = head + new Vector2((i - (max - 1) / 2f) * 0.125f, 0);
            if (i < n) fx.Put(LanternSprites.Glow, at, 0.19f, 0.19f, new Color(1, 0.4f, 0.15f, 0.5f), Order + 3, light: true);
            fx.Put(LanternSprites.Pip, at, 0.1f, 0.1f, i < n ? Lit : Unlit, Order + 4);
        }
    }
}
