using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters;

/// <summary>Particles and rings that all monsters share: where they hit the hero, where they are hit, and when they die.</summary>
public static class MonsterFx
{
    private static readonly Color[] WhiteColors = [Color.FromBytes(255, 255, 255), Color.FromBytes(255, 232, 160)];
    private static readonly Color[] FireColors = [Color.FromBytes(255, 208, 74), Color.FromBytes(255, 106, 42)];
    private static readonly Color[] SandColors = [Color.FromBytes(232, 200, 128), Color.FromBytes(200, 160, 96)];
    private static readonly Color SparkColor = Color.FromBytes(255, 243, 220), BigSparkColor = Color.FromBytes(255, 233, 160);

    /// <summary>Shows a ring where a monster hits.</summary>
    /// <param name="ringColor">White by default. An orange ring throws embers, and a yellow one throws sand.</param>
    public static void HitRing(Vector2 position, Color? ringColor = null, string? text = null)
    {
        if (text != null) FieldText.Instance?.RingText(position, text);
        if (FieldFx.Instance is not { } fx) return;
        fx.Ring(position, startRadiusPx: 14, endRadiusPx: 48, life: 0.3f, ringColor ?? Color.White);
        fx.Splash(position + new Vector2(0, 18 / FieldFx.PxPerCell), GetSplashColorsMatchingRing(ringColor), count: 8);
    }

    /// <summary>Throws up grains where a monster digs or slides. Each grain has one of the two colours, at random.</summary>
    public static void Spray(Vector2 center, float grainsPerSecond, float dt, Color colorA, Color colorB)
    {
        if (FieldFx.Instance is not { } fx || !Rand.Visuals.RollChance(grainsPerSecond * dt)) return;
        var speed = new Vector2(Rand.Visuals.NextFloat(-0.4f, 0.4f), Rand.Visuals.NextFloat(0.3f, 0.7f));
        fx.Dot(center + 0.3f * Rand.Visuals.NextPointInDisc(), speed, gravity: 2, life: 0.35f, Rand.Visuals.RollChance(0.5f) ? colorA : colorB, artPixels: 1);
    }

    public static void Damaged(Monster monster, bool isHeavy)
    {
        if (FieldFx.Instance is not { } fx) return;
        var middle = monster.Position + new Vector2(0, 0.45f * monster.Height);
        fx.Star(middle, isHeavy);
        fx.Burst(middle, isHeavy ? BigSparkColor : SparkColor, isHeavy ? 7 : 4);
    }

    public static void Killed(Monster monster)
    {
        FieldFx.Instance?.Burst(monster.Position + new Vector2(0, 0.5f), Color.White, count: 10);
        if (monster.grade == Grade.Elite) FieldFx.Shake(0.35f);
    }

    internal static Color[] GetSplashColorsMatchingRing(Color? hitRingColor) => hitRingColor switch
    {
        // An orange ring.
        { R: > 0.999f, G: < 0.7f } => FireColors,
        // A yellow ring.
        { R: > 0.85f, B: < 0.6f } => SandColors,
        _ => WhiteColors,
    };
}
