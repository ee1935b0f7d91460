using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters;

/// <summary>The bursts that all monsters share: their blow on the hero, a hit on them, and their end.</summary>
public static class MonsterFx
{
    private static readonly Color[] White = [Color.Bytes(255, 255, 255), Color.Bytes(255, 232, 160)];
    private static readonly Color[] Fire = [Color.Bytes(255, 208, 74), Color.Bytes(255, 106, 42)];
    private static readonly Color[] Sand = [Color.Bytes(232, 200, 128), Color.Bytes(200, 160, 96)];
    private static readonly Color Spark = Color.Bytes(255, 243, 220), BigSpark = Color.Bytes(255, 233, 160);

    /// <summary>Marks where a monster's blow lands.</summary>
    /// <param name="p">On the ground.</param>
    /// <param name="ring">White when none is given; warm colours throw embers or sand.</param>
    /// <param name="text">A small text at the ring.</param>
    public static void HitRing(Vector2 p, Color? ring = null, string? text = null)
    {
        if (text != null) FieldText.Instance?.RingText(p, text);
        if (FieldFx.Instance is not { } fx) return;
        fx.Ring(p, 14, 48, 0.3f, ring ?? Color.White);
        fx.Splash(p + new Vector2(0, 18 / FieldFx.T), Palette(ring), 8);
    }

    public static void Damaged(Monster m, bool big)
    {
        if (FieldFx.Instance is not { } fx) return;
        var middle = m.Position + new Vector2(0, 0.45f * m.Height);
        fx.Star(middle, big);
        fx.Burst(middle, big ? BigSpark : Spark, big ? 7 : 4);
    }

    public static void Killed(Monster m)
    {
        FieldFx.Instance?.Burst(m.Position + new Vector2(0, 0.5f), Color.White, 10);
        if (m.grade == Grade.Elite) FieldFx.Shake(0.35f);
    }

    internal static Color[] Palette(Color? ring) => ring switch
    {
        { R: > 0.999f, G: < 0.7f } => Fire,
        { R: > 0.85f, B: < 0.6f } => Sand,
        _ => White,
    };
}
