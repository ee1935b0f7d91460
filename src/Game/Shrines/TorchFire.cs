using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines;

/// <summary>Fire in a bowl: the flame itself, and sparks that rise from it.</summary>
internal static class TorchFire
{
    private const int FrameCount = 16;
    private const float FramesPerSecond = 15;

    private static readonly string[][] FrameNames =
        [.. new[] { "ember", "gold", "violet" }.Select(static c => Enumerable.Range(0, FrameCount).Select(f => $"Field/hell-brazier-fire-{c}/{f}").ToArray())];

    /// <summary>How the light of a fire trembles, around 0.</summary>
    public static float GetFlicker(Instant t) => t.GetWave(12) * 0.07f + t.GetWave(21) * 0.04f;

    /// <param name="on">Where it is painted.</param>
    /// <param name="colour">0 ember, 1 gold, 2 violet.</param>
    /// <param name="x">The middle of its foot.</param>
    /// <param name="foot">Where it burns.</param>
    /// <param name="w">How wide it is.</param>
    /// <param name="t">Fires with different times don't burn alike.</param>
    public static void Flame(this BossPaint.Layer on, int colour, float x, float foot, float w, Instant t) =>
        on.Sprite(AtlasManager.Instance.Find(FrameNames[colour][t.CountCycles(FramesPerSecond) % FrameCount]), x, foot, w, Color.White);

    public static void Sparks(this BossPaint.Layer on, float x, float foot, Color color, Instant t)
    {
        for (var i = 0; i < 3; i++)
        {
            var up = t.GetCycleProgress(0.15f * i + 1.25f, i / 3f);
            var r = 3 - 2 * up;
            on.Oval(x + t.GetWave(3.5f, 2.4f * i) * (22 * up + 8), foot + 35 + 75 * up, r, 1.35f * r, color.WithAlpha(0.85f * MathF.Sin(MathF.PI * up)));
        }
    }

    /// <summary>A light that falls from the sky into a bowl, swaying, as a cutscene begins to light it.</summary>
    /// <param name="on">Where it is painted.</param>
    /// <param name="cut">The cutscene.</param>
    /// <param name="x">The bowl's fire.</param>
    /// <param name="y">The bowl's fire.</param>
    /// <param name="color">Its colour.</param>
    public static void FallingLight(BossPaint.Layer on, ShrineCutscene cut, float x, float y, Color color)
    {
        const float Begins = 0.5f, Falls = 1.2f, From = 900;
        var fallen = (cut.Elapsed - cut.GateReachedAt - Begins) / Falls;
        if (cut.IsTorchLit || fallen < 0) return;
        var left = MathF.Pow(1 - MathF.Min(1, fallen), 2);
        x += 30 * left * MathF.Sin(9 * fallen);
        y += From * left;
        on.Glow(x, y, 100, color, 0.6f);
        for (var i = 5; i > 0; i--) on.Rect(SnapToArtPixel(x) - 5, SnapToArtPixel(y + 22 * i), 10, 10, color.WithAlpha(0.7f * (1 - i / 6f)));
        on.Rect(SnapToArtPixel(x) - 10, SnapToArtPixel(y) - 10, 20, 20, Color.White);
    }
}
