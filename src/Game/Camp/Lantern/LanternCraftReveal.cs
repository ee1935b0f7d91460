using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Reveal;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>A new lantern: an ember falls into it, it flares up in its own colour, and lights keep rising around it.</summary>
public sealed partial class LanternCraftReveal : CraftReveal
{
    // Light scores between which the glow grows.
    private const int DimScore = 72, ScoreSpan = 150;

    public Image glow = null!, ring = null!, pang = null!, statBulb = null!, abilityEdge = null!;
    public Image[] motes = [], bursts = [];
    public FadeGroup ember = null!, abilityGroup = null!;
    public Label abilityText = null!;
    public UiRect abilityShine = null!;
    public float minGlow = 300, maxGlow = 700;

    private Color col;
    private int bright, shownBright;
    /// <summary>How large the glow becomes.</summary>
    private float gr;
    /// <summary>Seconds since the start: until the end only, for ever, and over all reveals.</summary>
    private float t;
    private Instant life, clock;
    private bool lit;
    private Vector2? emberTo;
    private Vector2 emberFrom;
    private Vector2[] burstDir = [], motePos = [];
    private float[] moteDelay = [], moteDx = [];

    /// <param name="noAbility">The first lantern has no power to boast of.</param>
    public void Play(Sprite? sprite, Color colour, int brightness, string name, string desc, bool noAbility)
    {
        Begin(sprite, name);
        if (emberTo == null)
        {
            emberTo = ember.Area.Position;
            emberFrom = emberTo.Value with { Y = 20 };
        }
        (col, bright, shownBright) = (colour, brightness, -1);
        gr = float.Lerp(minGlow, maxGlow, Clamp01((float)(brightness - DimScore) / ScoreSpan));
        abilityText.Text = desc;
        abilityEdge.Color = col.WithAlpha(noAbility ? 0.25f : 0.55f);
        statBulb.Color = col;
        Tint(glow, 0);
        Tint(ring, 0.4f);
        foreach (var mote in motes) Tint(mote, 0.5f);
        foreach (var burst in bursts) Tint(burst, 0.7f);
        Scatter();
        (t, life) = (0, default);
        lit = false;
        Apply();
    }

    protected override void OnUpdate()
    {
        life += Clock.UnscaledDelta;
        clock += Clock.UnscaledDelta;
        if (!Done) t = MathF.Min(t + Clock.UnscaledDelta, End);
        Apply();
    }

    protected override void ShowEnd()
    {
        t = End;
        if (life < new Instant(End)) life = new Instant(End);
        Apply();
    }

    private void Tint(Image image, float white) => image.Color = Color.Lerp(col, Color.White, white).WithAlpha(image.Color.A);

    /// <summary>Where the sparks fly to, and where and when lights rise.</summary>
    private void Scatter()
    {
        burstDir = [.. bursts.Select((_, i) =>
        {
            var (sin, cos) = MathF.SinCos(0.4f * Rand.Looks.NextShare + MathF.Tau * i / bursts.Length);
            return new Vector2(cos, 0.85f * sin) * (90 + 70 * Rand.Looks.NextShare);
        })];
        motePos = [.. motes.Select(_ => stage.Position + gr * new Vector2((Rand.Looks.NextShare - 0.5f) * 0.8f, -0.4f * (Rand.Looks.NextShare - 0.3f)))];
        moteDelay = [.. motes.Select(static _ => 3 * Rand.Looks.NextShare)];
        moteDx = [.. motes.Select(static _ => 80 * (Rand.Looks.NextShare - 0.5f))];
    }
}
