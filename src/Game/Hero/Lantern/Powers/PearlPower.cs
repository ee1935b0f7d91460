using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Every blow the hero takes leaves a pearl; when they are enough, his next attack bursts them.</summary>
public sealed class PearlPower : LanternPower
{
    private static readonly Color Pearl = Color.FromBytes(255, 224, 240), Shine = new(1, 0.84f, 0.94f);

    private int pearls;

    private bool Full => Row.AbEvery > 0 && pearls >= Row.AbEvery;

    public override void Hurt()
    {
        if (pearls >= Row.AbEvery) return;
        pearls++;
        GameSfx.Play("pop", 1.5f);
    }

    public override void Struck(Vector2 at)
    {
        if (!Full) return;
        pearls = 0;
        if (LanternFx.Get() is { } fx)
        {
            fx.Burst(Chest, Row.AbRange, Pearl, 0.5f);
            fx.Scatter(LanternSprites.Pearl, Chest, 5, 0.22f, 3.2f, 0, 0.5f, Color.White);
        }
        HitAround(Feet, Row.AbRange, Damage(Row.AbValue), 1.2f, Pearl);
        GameSfx.Play("burst");
    }

    // They circle him, now before and now behind.
    public override void MarkHero(LanternFx fx)
    {
        var t = Clock.Time;
        var (size, alpha) = Full ? (0.56f, 0.6f + 0.25f * t.GetWave(8)) : (0.38f, 0.35f);
        for (var i = 0; i < pearls; i++)
        {
            var (sin, cos) = MathF.SinCos(t.GetAngle(1.6f) + MathF.Tau * i / Math.Max(Row.AbEvery, 1));
            var at = Feet + new Vector2(0.62f * cos, 0.62f + 0.26f * sin);
            var order = sin > 0 ? DrawOrders.BehindFigures : DrawOrders.HeroMarks + 3;
            fx.Put(LanternSprites.Glow, at, size, size, Shine.WithAlpha(alpha), order, light: true);
            fx.Put(LanternSprites.Pearl, at, 0.27f, 0, Color.White, order + 1);
        }
    }
}
