using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Reveal;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>Presents a new lantern: an ember falls into it, it lights up in its own colour, and small lights keep rising around it.</summary>
public sealed partial class LanternCraftReveal : CraftReveal
{
    /// <summary>Brightness up to which a lantern has the smallest glow, and the difference to the brightness with the largest glow.</summary>
    private const int LanternBrightnessAtMinGlow = 72, ExtraBrightnessForMaxGlow = 150;

    public Image glow = null!, ring = null!, pang = null!, statBulb = null!, abilityEdge = null!;
    public Image[] motes = [], bursts = [];
    public FadeGroup ember = null!, abilityGroup = null!;
    public Label abilityText = null!;
    public UiRect abilityShine = null!;
    public float minGlow = 300, maxGlow = 700;

    private Color lightColor;
    private int lanternBrightness, brightnessInText;
    private float fullGlowSizePx;
    /// <summary>Seconds since the start of the reveal. The value stops at <see cref="EndTime"/>.</summary>
    private float elapsedSeconds;
    /// <summary>Like <see cref="elapsedSeconds"/>, but it doesn't stop at the end, because the small lights keep rising.</summary>
    private Instant moteClock;
    /// <summary>Time from which the flicker of the glow is calculated. It runs on between reveals, because the flicker has no beginning.</summary>
    private Instant glowClock;
    private bool isLit;
    private Vector2? lanternPosition;
    private Vector2 emberStart;
    private Vector2[] burstSparkEndOffsets = [], moteStartPositions = [];
    private float[] moteDelays = [], moteSidewaysDriftsPx = [];

    /// <param name="noAbility">True for the first lantern, which has no ability. The box around its description then has a fainter edge.</param>
    public void Play(Sprite? sprite, Color colour, int brightness, string name, string desc, bool noAbility)
    {
        ShowItem(sprite, name);
        // The layout places the ember where its fall ends, in the lantern. Remember this position at the first call, before the ember moves.
        if (lanternPosition == null)
        {
            lanternPosition = ember.Area.Position;
            emberStart = lanternPosition.Value with { Y = 20 }; // Just above the upper edge of the layout.
        }
        (lightColor, lanternBrightness, brightnessInText) = (colour, brightness, -1);
        fullGlowSizePx = float.Lerp(minGlow, maxGlow, Clamp01((float)(brightness - LanternBrightnessAtMinGlow) / ExtraBrightnessForMaxGlow));
        abilityText.Text = desc;
        // Give all parts the colour of the lantern's light, some of them mixed with white.
        abilityEdge.Color = lightColor.WithAlpha(noAbility ? 0.25f : 0.55f);
        statBulb.Color = lightColor;
        SetTint(glow, whiteShare: 0);
        SetTint(ring, whiteShare: 0.4f);
        foreach (var mote in motes) SetTint(mote, whiteShare: 0.5f);
        foreach (var burst in bursts) SetTint(burst, whiteShare: 0.7f);
        RandomizeParticles();
        (elapsedSeconds, moteClock) = (0, default);
        isLit = false;
        UpdateAnimation();
    }

    protected override void OnUpdate()
    {
        moteClock += Clock.UnscaledDeltaSeconds;
        glowClock += Clock.UnscaledDeltaSeconds;
        if (!IsDone) elapsedSeconds = MathF.Min(elapsedSeconds + Clock.UnscaledDeltaSeconds, EndTime);
        UpdateAnimation();
    }

    protected override void JumpToEnd()
    {
        elapsedSeconds = EndTime;
        if (moteClock < new Instant(EndTime)) moteClock = new Instant(EndTime);
        UpdateAnimation();
    }

    private void SetTint(Image image, float whiteShare) => image.Color = Color.Lerp(lightColor, Color.White, whiteShare).WithAlpha(image.Color.A);

    private void RandomizeParticles()
    {
        burstSparkEndOffsets = [.. bursts.Select((_, i) =>
        {
            // The sparks fly in all directions, with nearly equal angles between them.
            var (sin, cos) = MathF.SinCos(0.4f * Rand.Visuals.NextFraction + MathF.Tau * i / bursts.Length);
            return new Vector2(cos, 0.85f * sin) * (90 + 70 * Rand.Visuals.NextFraction);
        })];
        // The small lights start at random positions around the lantern's lower half, at different times, and drift to one side while they rise.
        moteStartPositions = [.. motes.Select(_ =>
            itemArea.Position + fullGlowSizePx * new Vector2((Rand.Visuals.NextFraction - 0.5f) * 0.8f, -0.4f * (Rand.Visuals.NextFraction - 0.3f)))];
        moteDelays = [.. motes.Select(static _ => 3 * Rand.Visuals.NextFraction)];
        moteSidewaysDriftsPx = [.. motes.Select(static _ => 80 * (Rand.Visuals.NextFraction - 0.5f))];
    }
}
