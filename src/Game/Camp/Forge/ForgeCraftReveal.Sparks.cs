using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Forge;

// Sparks fly on a few pictures that are used in turn.
public sealed partial class ForgeCraftReveal
{
    public UiRect sparkLayer = null!;
    public Image[] sparks = [];
    public Color sparkColor = new(1, 0.82f, 0.48f), optionSparkColor = new(0.89f, 0.78f, 1);

    private readonly List<Spark> live = [];
    private int nextSpark;

    private void Burst(Vector2 at, int n, Color color, float dist, float time)
    {
        for (var i = 0; i < n && sparks.Length > 0; i++)
        {
            var image = sparks[nextSpark++ % sparks.Length];
            live.RemoveAll(s => s.Img == image);
            image.Color = color;
            image.Object.IsActive = true;
            image.Area.Position = at;
            var (sin, cos) = MathF.SinCos(Rand.Looks.NextShare * MathF.Tau);
            var speed = (0.5f + 0.6f * Rand.Looks.NextShare) * dist;
            live.Add(new Spark(image, at, new Vector2(cos * speed, sin * speed * 0.7f + 16), 0, (0.7f + 0.5f * Rand.Looks.NextShare) * time));
        }
    }

    private void FlySparks()
    {
        for (var i = live.Count - 1; i >= 0; i--)
        {
            var spark = live[i] with { Life = live[i].Life + Clock.UnscaledDelta };
            live[i] = spark;
            if (spark.Life >= spark.Max)
            {
                spark.Img.Object.IsActive = false;
                live.RemoveAt(i);
                continue;
            }
            var share = spark.Life / spark.Max;
            spark.Img.Area.Position = spark.Pos + spark.Vel * Ease(share);
            spark.Img.Color = spark.Img.Color.WithAlpha(1 - share);
        }
    }

    private void DropSparks()
    {
        foreach (var spark in live) spark.Img.Object.IsActive = false;
        live.Clear();
    }

    private readonly record struct Spark(Image Img, Vector2 Pos, Vector2 Vel, float Life, float Max);
}
