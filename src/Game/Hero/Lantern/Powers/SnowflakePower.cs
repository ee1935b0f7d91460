using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Snow falls around the hero and slows everybody in it.</summary>
public sealed class SnowflakePower : LanternPower
{
    private const int Flakes = 36;
    private const float Fall = 1.45f;

    private static readonly Color Snow = Color.FromBytes(180, 226, 255);

    public override void Step(float dt)
    {
        if (Down) return;
        var (move, attack) = (Math.Clamp(1 - Row.AbValue, 0.05f, 1), Math.Clamp(1 - Row.AbValue2, 0.05f, 1));
        // Also who sleeps or is in the ground.
        var all = Monster.Active;
        for (var i = 0; i < all.Count; i++)
            if (!all[i].IsDead && Monster.FlatDistance(Feet, all[i].Position) <= Row.AbRange) all[i].AuraSlow(move, attack);
        foreach (var foe in Enemies.FindWithin(Feet, Row.AbRange, radiusShare: 0))
            if (foe.IsBoss) foe.AuraSlow(move, attack);
    }

    public override void MarkFoes(LanternFx fx)
    {
        const int Order = DrawOrders.LanternGroundEffects + 2;
        var all = Monster.Active;
        for (var i = 0; i < all.Count; i++)
        {
            if (!all[i].InAura) continue;
            fx.Put(LanternSprites.Glow, all[i].Position, 0.7f, 0.26f, new Color(0.6f, 0.85f, 1, 0.5f), Order, light: true);
            fx.Put(LanternSprites.Ring, all[i].Position, 0.55f, 0.19f, new Color(0.65f, 0.89f, 1, 0.7f), Order + 1);
        }
    }

    public override void MarkHero(LanternFx fx)
    {
        var (t, r, squash) = (Clock.Time, Row.AbRange, GameUnits.GroundYScale);
        fx.Put(LanternSprites.Glow, Feet, 2.2f * r, 2.2f * r * squash, new Color(0.47f, 0.72f, 1, 0.2f),
            DrawOrders.LanternGroundEffects, light: true);
        fx.Put(LanternSprites.Ring, Feet, 2 * r, 2 * r * squash, Snow.WithAlpha(0.5f), DrawOrders.LanternGroundEffects + 1);
        for (var i = 0; i < Flakes; i++)
        {
            var u = t.GetCycleProgress(0.18f + 0.12f * Fixed(i, 4), Fixed(i, 5));
            var (sin, cos) = MathF.SinCos(MathF.Tau * Fixed(i, 6));
            var far = (r - 0.1f) * MathF.Sqrt(Fixed(i, 7));
            var at = Feet + new Vector2(0.09f * t.GetWave(1, i) + far * cos, squash * far * sin + Fall * (1 - u));
            var size = (1.2f + 2 * Fixed(i, 12)) * 2.4f / GameUnits.HtmlCellPx;
            var color = new Color(0.9f, 0.96f, 1, 0.87f * MathF.Sin(MathF.PI * u));
            fx.Put(LanternSprites.Dot, at, size, size, color, DrawOrders.HeroMarks);
        }
    }
}
