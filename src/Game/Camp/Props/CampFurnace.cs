using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The furnace in the camp. It always smokes a little. While something is smelted, there is also a fire with sparks.</summary>
public sealed class CampFurnace
{
    private const float BodyWidthCells = 1.5f, BodyWidthCellsAtEffectScale1 = 1.66f;
    /// <summary>Scale of the shadow, fire, smoke and sparks. Without it, they would fit a furnace that is 1.66 cells wide.</summary>
    private const float EffectScale = BodyWidthCells / BodyWidthCellsAtEffectScale1;
    private const int SmokeCount = 4;
    private const int SparkCount = 3;

    private readonly SpriteView body, tierBadge, flame, glow;
    private readonly SpriteView[] smoke = new SpriteView[SmokeCount], sparks = new SpriteView[SparkCount];
    private readonly IReadOnlyList<Sprite> bodies, tierBadges, flameFrames;
    private readonly Vector2 fireOffset, badgeOffset, chimneyOffset;

    /// <param name="bodies">One sprite for each tier.</param>
    /// <param name="badges">One sprite for each tier from the second on.</param>
    /// <param name="disc">Sprite of the shadow and the sparks.</param>
    /// <param name="softGlow">Sprite of a puff of smoke.</param>
    public CampFurnace(SceneObject? parent, Vector2 ground, IReadOnlyList<Sprite> bodies, IReadOnlyList<Sprite> badges, Sprite? disc,
        IReadOnlyList<Sprite> flameFrames, Sprite? fireGlow, Sprite? softGlow)
    {
        (this.bodies, this.tierBadges, this.flameFrames) = (bodies, badges, flameFrames);
        Go = AddGroup(parent, "Furnace", ground);
        Go.AddShadow(disc, 1.4351852f * EffectScale, 0.57407403f * EffectScale);
        body = Go.AddPart("Art", bodies.Count > 0 ? bodies[0] : null, order: 1);
        var height = body.Sprite?.Size.Y ?? BodyWidthCells * 1.2289157f;
        // Place the fire, the badge and the smoke at fixed shares of the height of the furnace.
        (fireOffset, badgeOffset, chimneyOffset) = (new Vector2(0, 0.18f * height), new Vector2(0, 0.61f * height), new Vector2(0, 0.93f * height));
        tierBadge = Go.AddPart("Badge", sprite: null, order: 2);
        glow = Go.AddPart("Glow", fireGlow, order: 2);
        glow.Object.Position = fireOffset + new Vector2(0, 0.13f * EffectScale);
        SetScaledSize(glow, 1.4f, 1.05f);
        flame = Go.AddPart("Flame", flameFrames.Count > 0 ? flameFrames[0] : null, order: 3);
        flame.Object.Position = fireOffset;
        SetScaledSize(flame, 0.5f, 0.5f);
        for (var i = 0; i < SmokeCount; i++) smoke[i] = Go.AddPart("Smoke", softGlow, order: 3);
        for (var i = 0; i < SparkCount; i++)
        {
            sparks[i] = Go.AddPart("Spark", disc, order: 4);
            SetScaledSize(sparks[i], 0.028f, 0.039f);
        }
        SetFireVisible(false);
    }

    /// <summary>Root object of the furnace.</summary>
    public SceneObject Go { get; }

    /// <summary>Shows the furnace of this tier, which starts at 1.</summary>
    public void SetTier(int tier)
    {
        if (bodies.Count > 0) body.Sprite = bodies[Math.Clamp(tier, 1, bodies.Count) - 1];
        tierBadge.Sprite = tier >= 2 && tier - 2 < tierBadges.Count ? tierBadges[tier - 2] : null;
        tierBadge.CentreAt(badgeOffset);
    }

    public void Update(Instant time, bool isBusy)
    {
        if (flame.IsEnabled != isBusy) SetFireVisible(isBusy);
        // While something is smelted, the smoke is denser and rises faster and higher.
        var cyclesPerSecond = isBusy ? 0.56f : 0.36f;
        var opacity = isBusy ? 0.53f : 0.25f;
        var growth = isBusy ? 0.32f : 0.2f;
        var rise = isBusy ? 0.72f : 0.47f;
        // Each puff of smoke rises from the chimney, grows and fades, then starts again.
        for (var i = 0; i < SmokeCount; i++)
        {
            var progress = time.GetCycleProgress(cyclesPerSecond, i / (float)SmokeCount);
            smoke[i].Object.Position = chimneyOffset + EffectScale * progress * new Vector2(0.16f + 0.05f * MathF.Sin(2.1f * i + 4 * progress), rise);
            smoke[i].Color = new Color(0.69f, 0.6f, 0.71f, opacity * MathF.Sin(MathF.PI * progress));
            var size = 0.1f + growth * progress;
            SetScaledSize(smoke[i], size, 0.82f * size);
        }
        if (!isBusy) return;
        glow.Color = Color.White.Fade(0.73f + 0.18f * time.GetWave(9));
        if (flameFrames.Count > 0) flame.Sprite = flameFrames[time.CountCycles(9) % flameFrames.Count];
        for (var i = 0; i < SparkCount; i++)
        {
            // Each spark rises from the fire, sways and turns from yellow to orange. Their speeds differ, so that they don't rise together.
            var progress = time.GetCycleProgress(0.17f * i + 1.3f, 0.29f * i);
            var sway = (0.05f + 0.13f * progress) * MathF.Sin(2.7f * i + 3 * progress);
            sparks[i].Object.Position = fireOffset + EffectScale * new Vector2(sway, 0.06f + 0.53f * progress);
            sparks[i].Color = new Color(1, 0.67f + 0.23f * (1 - progress), 0.33f, MathF.Sin(MathF.PI * progress));
        }
    }

    private static void SetScaledSize(SpriteView view, float width, float height) => view.SetSize(width * EffectScale, height * EffectScale);

    private void SetFireVisible(bool isVisible)
    {
        glow.IsEnabled = flame.IsEnabled = isVisible;
        foreach (var spark in sparks) spark.IsEnabled = isVisible;
    }
}
