using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The campfire: a flame between stones, its glow, and sparks that rise from it.</summary>
public sealed class CampfireView
{
    /// <summary>Width of the ring of stones.</summary>
    private const float W = 1.05f;
    /// <summary>How high the embers lie.</summary>
    private const float Bed = 0.23296873f;
    private const float GlowAlpha = 0.55f;
    private const int Sparks = 7;
    private const int FlameFrames = 6;

    private static readonly Color SparkA = Color.FromBytes(255, 230, 160), SparkB = Color.FromBytes(255, 184, 74);

    private readonly SpriteView glow, flame;
    private readonly SpriteView[] sparks = new SpriteView[Sparks];
    private readonly IReadOnlyList<Sprite> frames;

    /// <param name="ground">Stands at the same place, under all figures; the light lies there.</param>
    public CampfireView(SceneObject group, SceneObject ground, Sprite? @base, Sprite? front, IReadOnlyList<Sprite> frames, Sprite? glow, Sprite? circle)
    {
        this.frames = frames;
        var shadow = group.Shadow(circle, 1.008f, 0.17472655f);
        shadow.Color = Color.FromBytes(33, 23, 37).Fade(0.4f);
        shadow.Place(0, 3 * Px);
        this.glow = ground.Part("Glow", glow);
        this.glow.Place(0, Bed);
        (this.glow.Material, this.glow.Color) = (Material.Additive, Color.White.Fade(GlowAlpha));
        group.Part("Base", @base, 2);
        flame = group.Part("Flame", frames.Count > 0 ? frames[0] : null, 3);
        flame.Place(0, Bed);
        group.Part("Front", front, 4);
        for (var i = 0; i < Sparks; i++)
        {
            sparks[i] = group.Part("Spark", circle, 5);
            sparks[i].Color = i % 2 == 1 ? SparkA : SparkB;
            sparks[i].Stretch(0.0189f, 0.0357f);
            sparks[i].Object.Rotation = -0.2f * 180 / MathF.PI;
        }
    }

    public void Update(Instant time)
    {
        var size = 6.2f * (0.93f + 0.045f * time.GetWave(7.7f) + 0.025f * time.GetWave(17.3f));
        glow.Stretch(size, size * GameUnits.GroundYScale);
        if (frames.Count == FlameFrames) flame.Sprite = frames[time.CountCycles(9) % FlameFrames];
        for (var i = 0; i < Sparks; i++)
        {
            var up = time.GetCycleProgress(0.48f + 0.025f * i, 0.173f * i);
            var sway = 0.035f * time.GetWave(1.9f, i) + 0.12f * MathF.Sin(5.9f * i + 3.4f * up);
            sparks[i].Place(W * sway, W * (0.22f + 0.83f * up) + Bed);
            sparks[i].Color = sparks[i].Color.WithAlpha(0.8f * MathF.Sin(MathF.PI * up));
        }
    }
}
