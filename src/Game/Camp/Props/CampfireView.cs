using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The campfire: a flame between stones, its light on the ground, and sparks that rise from it.</summary>
public sealed class CampfireView
{
    private const float StoneRingWidthCells = 1.05f;
    private const float FlameYCells = 0.23296873f;
    private const float GlowOpacity = 0.55f;
    private const int SparkCount = 7;
    private const int FlameFrameCount = 6;
    private const float SparkTiltDegrees = -0.2f * 180 / MathF.PI;

    private static readonly Color PaleSparkColor = Color.FromBytes(255, 230, 160), DeepSparkColor = Color.FromBytes(255, 184, 74);

    private readonly SpriteView glow, flame;
    private readonly SpriteView[] sparks = new SpriteView[SparkCount];
    private readonly IReadOnlyList<Sprite> frames;

    /// <param name="fireRoot">Parent of the fire, the stones and the sparks.</param>
    /// <param name="lightRoot">Parent of the light on the ground. It has the same position, but is drawn below all figures.</param>
    public CampfireView(SceneObject fireRoot, SceneObject lightRoot, Sprite? @base, Sprite? front, IReadOnlyList<Sprite> frames, Sprite? glow, Sprite? disc)
    {
        this.frames = frames;
        // All sizes are in cells. The order of the parts is: light, stones behind the fire, flame, stones in front of it, sparks.
        var shadow = fireRoot.AddShadow(disc, width: 1.008f, height: 0.17472655f);
        shadow.Color = Color.FromBytes(33, 23, 37).Fade(0.4f);
        shadow.MoveTo(0, 3 * CellsPerPx);
        this.glow = lightRoot.AddPart("Glow", glow);
        this.glow.MoveTo(0, FlameYCells);
        (this.glow.Material, this.glow.Color) = (Material.Additive, Color.White.Fade(GlowOpacity));
        fireRoot.AddPart("Base", @base, order: 2);
        flame = fireRoot.AddPart("Flame", frames.Count > 0 ? frames[0] : null, order: 3);
        flame.MoveTo(0, FlameYCells);
        fireRoot.AddPart("Front", front, order: 4);
        for (var i = 0; i < SparkCount; i++)
        {
            sparks[i] = fireRoot.AddPart("Spark", disc, order: 5);
            sparks[i].Color = i % 2 == 1 ? PaleSparkColor : DeepSparkColor;
            sparks[i].SetSize(0.0189f, 0.0357f);
            sparks[i].Object.RotationDegrees = SparkTiltDegrees;
        }
    }

    public void Update(Instant time)
    {
        // The light on the ground flickers with a slow and a fast wave.
        var size = 6.2f * (0.93f + 0.045f * time.GetWave(7.7f) + 0.025f * time.GetWave(17.3f));
        glow.SetSize(size, size * GameUnits.GroundYScale);
        if (frames.Count == FlameFrameCount) flame.Sprite = frames[time.CountCycles(cyclesPerSecond: 9) % FlameFrameCount];
        // Each spark rises while it sways and fades, then starts again.
        for (var i = 0; i < SparkCount; i++)
        {
            var progress = time.GetCycleProgress(cyclesPerSecond: 0.48f + 0.025f * i, offset: 0.173f * i);
            var sway = 0.035f * time.GetWave(radiansPerSecond: 1.9f, offset: i) + 0.12f * MathF.Sin(5.9f * i + 3.4f * progress);
            sparks[i].MoveTo(StoneRingWidthCells * sway, StoneRingWidthCells * (0.22f + 0.83f * progress) + FlameYCells);
            sparks[i].Color = sparks[i].Color.WithAlpha(0.8f * MathF.Sin(MathF.PI * progress));
        }
    }
}
