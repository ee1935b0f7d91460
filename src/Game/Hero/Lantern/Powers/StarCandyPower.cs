using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Gives the hero a candy for each killed monster. Each candy makes him attack faster for some time.</summary>
public sealed class StarCandyPower : LanternPower
{
    /// <summary>Remaining seconds of each candy. The oldest is first.</summary>
    private readonly List<float> candySecondsLeft = [];

    public override float AttackSpeedFactor => 1 + PowerStrength * candySecondsLeft.Count;

    public override void OnKill(Monster monster)
    {
        if (HitsToTriggerOrMaxStacks <= 0) return;
        if (candySecondsLeft.Count >= HitsToTriggerOrMaxStacks) candySecondsLeft.RemoveAt(0);
        candySecondsLeft.Add(PowerSeconds);
        GameSfx.Play("pop", volume: 1.2f);
    }

    public override void Update(float dt)
    {
        for (var i = candySecondsLeft.Count - 1; i >= 0; i--)
        {
            candySecondsLeft[i] -= dt;
            if (candySecondsLeft[i] <= 0) candySecondsLeft.RemoveAt(i);
        }
    }

    public override void DrawEffectsOnHero(LanternFx fx)
    {
        // Draw the candies above the lantern, also when it floats higher than usual.
        const float HeightAboveFeet = 2.05f, CandySpacing = 0.26f;
        var height = HeightAboveFeet + (Owner.Object.Get<HeroLantern>()?.CellsAboveShoulder ?? 0);
        for (var i = 0; i < candySecondsLeft.Count; i++)
        {
            var bob = 0.02f * Clock.Time.GetWave(radiansPerSecond: 4, offset: i);
            var position = HeroFeet + new Vector2((i - (candySecondsLeft.Count - 1) / 2f) * CandySpacing, height + bob);
            // A candy fades out in about its last half second.
            var color = Color.White.WithAlpha(Math.Clamp(1.9f * candySecondsLeft[i], 0, 1));
            fx.Put(LanternSprites.Candy, position, 0.23f, LanternFx.SizeFromAspectRatio, color, DrawOrders.LanternEffectsOnHero + 4);
        }
    }
}
