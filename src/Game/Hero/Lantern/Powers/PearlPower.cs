using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Collects a pearl each time the hero is hurt. When there are enough, they burst at his next attack and damage the enemies around him.</summary>
public sealed class PearlPower : LanternPower
{
    private static readonly Color PearlColor = Color.FromBytes(255, 224, 240), GlowColor = new(1, 0.84f, 0.94f);

    private int pearlCount;

    private int PearlsNeeded => HitsToTriggerOrMaxStacks;

    private bool HasAllPearls => PearlsNeeded > 0 && pearlCount >= PearlsNeeded;

    public override void OnHurt()
    {
        if (pearlCount >= PearlsNeeded) return;
        pearlCount++;
        GameSfx.Play("pop", volume: 1.5f);
    }

    public override void OnAttack(Vector2 target)
    {
        if (!HasAllPearls) return;
        pearlCount = 0;
        if (LanternFx.Get() is { } fx)
        {
            fx.Burst(HeroChest, PowerRangeCells, PearlColor, duration: 0.5f);
            fx.Scatter(LanternSprites.Pearl, HeroChest, count: 5, size: 0.22f, speed: 3.2f, gravity: 0, duration: 0.5f, Color.White);
        }
        HitEnemiesAround(HeroFeet, PowerRangeCells, GetDamage(PowerStrength), knockback: 1.2f, PearlColor);
        GameSfx.Play("burst");
    }

    public override void DrawEffectsOnHero(LanternFx fx)
    {
        var time = Clock.Time;
        var (size, opacity) = HasAllPearls ? (0.56f, 0.6f + 0.25f * time.GetWave(8)) : (0.38f, 0.35f);
        for (var i = 0; i < pearlCount; i++)
        {
            var (sin, cos) = MathF.SinCos(time.GetAngle(1.6f) + MathF.Tau * i / Math.Max(PearlsNeeded, 1));
            var position = HeroFeet + new Vector2(0.62f * cos, 0.62f + 0.26f * sin);
            // The pearls circle around the hero. On the far half of the circle, they are behind him.
            var order = sin > 0 ? DrawOrders.BehindFigures : DrawOrders.LanternEffectsOnHero + 3;
            fx.Put(LanternSprites.Glow, position, size, size, GlowColor.WithAlpha(opacity), order, isAdditive: true);
            fx.Put(LanternSprites.Pearl, position, 0.27f, LanternFx.SizeFromAspectRatio, Color.White, order + 1);
        }
    }
}
