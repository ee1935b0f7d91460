using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Draws the flames of a burning enemy, and a row of squares above it that shows how often the fire was stacked.</summary>
internal static class BurnMarks
{
    private const int Order = DrawOrders.FlyingLanternEffects;

    private static readonly Color LitColor = Color.FromBytes(255, 90, 42), UnlitColor = new(0.1f, 0.05f, 0.05f, 0.7f);

    /// <param name="seed">A number from 0 to 63. Enemies with different numbers flicker differently.</param>
    public static void DrawFire(LanternFx fx, IEnemy enemy, int stacks, int maxStacks, int seed)
    {
        // A flickering glow, and embers that rise in front of it. With more stacks, the fire is larger.
        var (feet, height, time) = (enemy.Position, enemy.Height, Clock.Time);
        var stackShare = Math.Clamp(stacks / (float)Math.Max(maxStacks, 1), 0, 1);
        var size = MathF.Max(0.7f, 1.1f * height) * (0.8f + 0.4f * stackShare);
        var flicker = 0.75f + 0.25f * time.GetWave(radiansPerSecond: 13, seed) * time.GetWave(radiansPerSecond: 7.3f, 0.7f * seed);
        fx.Put(LanternSprites.Glow, feet + new Vector2(0, 0.45f * height), size, 1.15f * size,
            new Color(1, 0.45f, 0.12f, (0.25f + 0.35f * stackShare) * flicker), Order + 1, isAdditive: true);
        for (var i = 0; i < 2 * stacks + 2; i++) DrawEmber(fx, feet, height, i, seed, time);
    }

    private static void DrawEmber(LanternFx fx, Vector2 feet, float height, int index, int seed, Instant time)
    {
        // These random numbers are the same in each frame, so an ember keeps its speed, start, position and size. Each of these four needs a
        // series of its own, otherwise they would be equal. The speed uses the enemy's seed, so that not all enemies have the same speeds.
        var speedShare = LanternPower.GetRepeatableRandom(index, series: seed);
        var startShare = LanternPower.GetRepeatableRandom(index, series: 3);
        var sideShare = LanternPower.GetRepeatableRandom(index, series: 9);
        var sizeShare = LanternPower.GetRepeatableRandom(index, series: 11);
        var rise = time.GetCycleProgress(cyclesPerSecond: 0.9f + 0.6f * speedShare, offset: startShare);
        var x = 0.05f * time.GetWave(5, index) + (sideShare - 0.5f) * 0.8f * height;
        var y = (0.15f + 1.05f * rise) * height;
        var size = (0.05f + 0.05f * sizeShare) * (1 - 0.6f * rise);
        var color = rise < 0.4f ? new Color(1, 0.9f, 0.45f) : new Color(1, 0.5f, 0.15f);
        fx.Put(LanternSprites.Dot, feet + new Vector2(x, y), size, size, color.WithAlpha(0.9f * (1 - rise)), Order + 2, isAdditive: true);
    }

    public static void DrawStacks(LanternFx fx, Vector2 position, int stacks, int maxStacks)
    {
        for (var i = 0; i < maxStacks; i++)
        {
            var at = position + new Vector2((i - (maxStacks - 1) / 2f) * 0.125f, 0);
            if (i < stacks) fx.Put(LanternSprites.Glow, at, 0.19f, 0.19f, new Color(1, 0.4f, 0.15f, 0.5f), Order + 3, isAdditive: true);
            fx.Put(LanternSprites.ProgressSquare, at, 0.1f, 0.1f, i < stacks ? LitColor : UnlitColor, Order + 4);
        }
    }
}
