using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Forge;

// The sparks of the reveal. The number of images is fixed: when all of them are flying, the oldest spark is used for the next one.
public sealed partial class ForgeCraftReveal
{
    public UiRect sparkLayer = null!;
    public Image[] sparks = [];
    public Color sparkColor = new(1, 0.82f, 0.48f), optionSparkColor = new(0.89f, 0.78f, 1);

    private readonly List<Spark> flyingSparks = [];
    private int thrownSparkCount;

    /// <summary>Lets sparks fly out from a point in all directions.</summary>
    /// <param name="seconds">Average time for which they are visible.</param>
    private void ThrowSparks(Vector2 start, int count, Color color, float distance, float seconds)
    {
        for (var i = 0; i < count && sparks.Length > 0; i++)
        {
            var image = sparks[thrownSparkCount % sparks.Length]; // "sparks" are the images, "flyingSparks" those that are in use.
            thrownSparkCount++;
            // If the image is still flying, it belongs to the oldest spark. That one ends now.
            flyingSparks.RemoveAll(s => s.Image == image);
            image.Color = color;
            image.Object.IsActive = true;
            image.Area.Position = start;
            var (sin, cos) = MathF.SinCos(Rand.Visuals.NextFraction * MathF.Tau);
            var length = (0.5f + 0.6f * Rand.Visuals.NextFraction) * distance;
            // The sparks fly less far up and down than sideways, and all of them rise a little.
            var path = new Vector2(cos * length, sin * length * 0.7f + 16);
            var lifetime = (0.7f + 0.5f * Rand.Visuals.NextFraction) * seconds;
            flyingSparks.Add(new Spark(image, start, path, Age: 0, lifetime));
        }
    }

    private void MoveSparks()
    {
        for (var i = flyingSparks.Count - 1; i >= 0; i--)
        {
            var spark = flyingSparks[i] with { Age = flyingSparks[i].Age + Clock.UnscaledDeltaSeconds };
            flyingSparks[i] = spark;
            if (spark.Age >= spark.Lifetime)
            {
                spark.Image.Object.IsActive = false;
                flyingSparks.RemoveAt(i);
                continue;
            }
            var progress = spark.Age / spark.Lifetime;
            spark.Image.Area.Position = spark.Start + spark.Path * EaseOut(progress);
            spark.Image.Color = spark.Image.Color.WithAlpha(1 - progress);
        }
    }

    private void HideSparks()
    {
        foreach (var spark in flyingSparks) spark.Image.Object.IsActive = false;
        flyingSparks.Clear();
    }

    /// <summary>A flying spark. <c>Path</c> leads from its start to its end; <c>Age</c> and <c>Lifetime</c> are in seconds.</summary>
    private readonly record struct Spark(Image Image, Vector2 Start, Vector2 Path, float Age, float Lifetime);
}
