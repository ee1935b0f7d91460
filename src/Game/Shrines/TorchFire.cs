using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines;

/// <summary>Draws the fire of torches and braziers.</summary>
internal static class TorchFire
{
    private const int FrameCount = 16;
    private const float FramesPerSecond = 15;

    private static readonly string[][] FrameNames =
        [.. new[] { "ember", "gold", "violet" }.Select(static c => Enumerable.Range(0, FrameCount).Select(f => $"Field/hell-brazier-fire-{c}/{f}").ToArray())];

    /// <summary>Returns how much brighter or darker the light of a fire is at a moment. The average is 0.</summary>
    public static float GetFlicker(Instant time) => time.GetWave(radiansPerSecond: 12) * 0.07f + time.GetWave(radiansPerSecond: 21) * 0.04f;

    /// <summary>Draws a flame. X and footY are the middle of its lower edge.</summary>
    /// <param name="colorIndex">0 for ember, 1 for gold, 2 for violet.</param>
    /// <param name="time">Add a different number for each fire, so that they don't flicker alike.</param>
    public static void DrawFlame(this BossPaint.Layer layer, int colorIndex, float x, float footY, float width, Instant time) =>
        layer.Sprite(AtlasManager.Instance.Find(FrameNames[colorIndex][time.CountCycles(FramesPerSecond) % FrameCount]), x, footY, width, Color.White);

    public static void DrawSparks(this BossPaint.Layer layer, float x, float footY, Color color, Instant time)
    {
        // Three sparks rise from the flame again and again, sway and fade.
        for (var i = 0; i < 3; i++)
        {
            var progress = time.GetCycleProgress(cyclesPerSecond: 0.15f * i + 1.25f, offset: i / 3f);
            var radius = 3 - 2 * progress;
            layer.Oval(x + time.GetWave(radiansPerSecond: 3.5f, offset: 2.4f * i) * (22 * progress + 8), footY + 35 + 75 * progress, radius, 1.35f * radius,
                color.WithAlpha(0.85f * MathF.Sin(MathF.PI * progress)));
        }
    }

    /// <summary>Draws the light that falls from the sky into a bowl before the cutscene lights the fire in it. X and y are the position of the fire.</summary>
    public static void DrawLightFallingIntoTorch(BossPaint.Layer layer, ShrineCutscene cutscene, float x, float y, Color color)
    {
        const float StartDelay = 0.5f, FallTime = 1.2f, StartHeight = 900;
        var fallen = (cutscene.ElapsedSeconds - cutscene.GateReachedAtSeconds - StartDelay) / FallTime;
        if (cutscene.IsTorchLit || fallen < 0) return;
        // The light slows down before it reaches the bowl, and sways on its way. Then it stays there until the fire burns. A trail of squares follows it.
        var remainingShare = MathF.Pow(1 - MathF.Min(1, fallen), 2);
        x += 30 * remainingShare * MathF.Sin(9 * fallen);
        y += StartHeight * remainingShare;
        layer.DrawGlow(x, y, radius: 100, color, 0.6f);
        for (var i = 5; i > 0; i--) layer.DrawRect(SnapToArtPixel(x) - 5, SnapToArtPixel(y + 22 * i), 10, 10, color.WithAlpha(0.7f * (1 - i / 6f)));
        layer.DrawRect(SnapToArtPixel(x) - 10, SnapToArtPixel(y) - 10, 20, 20, Color.White);
    }
}
