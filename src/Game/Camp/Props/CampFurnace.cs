using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The furnace: it always smokes a little, and burns while something is in it.</summary>
public sealed class CampFurnace
{
    private const float BodyWidth = 1.5f;
    private const float EffectScale = 0.90361446f;
    private const int Smokes = 4, Sparks = 3;

    private readonly SpriteView body, badge, flame, glow;
    private readonly SpriteView[] smoke = new SpriteView[Smokes], sparks = new SpriteView[Sparks];
    private readonly IReadOnlyList<Sprite> bodies, badges, flameFrames;
    private readonly Vector2 fireAt, badgeAt, chimneyAt;

    /// <param name="parent">What it is put under.</param>
    /// <param name="ground">Where it stands.</param>
    /// <param name="bodies">One for each tier.</param>
    /// <param name="badges">One for each tier from the second.</param>
    /// <param name="circle">A disc, for shadow and sparks.</param>
    /// <param name="flameFrames">The fire in its mouth.</param>
    /// <param name="fireGlow">The light of that fire.</param>
    /// <param name="softGlow">A puff of smoke.</param>
    public CampFurnace(SceneObject? parent, Vector2 ground, IReadOnlyList<Sprite> bodies, IReadOnlyList<Sprite> badges, Sprite? circle,
        IReadOnlyList<Sprite> flameFrames, Sprite? fireGlow, Sprite? softGlow)
    {
        (this.bodies, this.badges, this.flameFrames) = (bodies, badges, flameFrames);
        Go = Group(parent, "Furnace", ground);
        Go.Shadow(circle, 1.4351852f * EffectScale, 0.57407403f * EffectScale);
        body = Go.Part("Art", bodies.Count > 0 ? bodies[0] : null, 1);
        var height = body.Sprite?.Size.Y ?? BodyWidth * 1.2289157f;
        (fireAt, badgeAt, chimneyAt) = (new Vector2(0, 0.18f * height), new Vector2(0, 0.61f * height), new Vector2(0, 0.93f * height));
        badge = Go.Part("Badge", null, 2);
        glow = Go.Part("Glow", fireGlow, 2);
        glow.Object.Position = fireAt + new Vector2(0, 0.13f * EffectScale);
        Resize(glow, 1.4f, 1.05f);
        flame = Go.Part("Flame", flameFrames.Count > 0 ? flameFrames[0] : null, 3);
        flame.Object.Position = fireAt;
        Resize(flame, 0.5f, 0.5f);
        for (var i = 0; i < Smokes; i++) smoke[i] = Go.Part("Smoke", softGlow, 3);
        for (var i = 0; i < Sparks; i++)
        {
            sparks[i] = Go.Part("Spark", circle, 4);
            Resize(sparks[i], 0.028f, 0.039f);
        }
        Burn(false);
    }

    /// <summary>The furnace itself.</summary>
    public SceneObject Go { get; }

    /// <summary>What it has grown to, from 1.</summary>
    public void SetTier(int tier)
    {
        if (bodies.Count > 0) body.Sprite = bodies[Math.Clamp(tier, 1, bodies.Count) - 1];
        badge.Sprite = tier >= 2 && tier - 2 < badges.Count ? badges[tier - 2] : null;
        badge.Centre(badgeAt);
    }

    public void Update(Instant time, bool busy)
    {
        if (flame.IsEnabled != busy) Burn(busy);
        var (speed, thick, spread, rise) = busy ? (0.56f, 0.53f, 0.32f, 0.72f) : (0.36f, 0.25f, 0.2f, 0.47f);
        for (var i = 0; i < Smokes; i++)
        {
            var up = time.GetCycleProgress(speed, i / (float)Smokes);
            smoke[i].Object.Position = chimneyAt + EffectScale * up * new Vector2(0.16f + 0.05f * MathF.Sin(2.1f * i + 4 * up), rise);
            smoke[i].Color = new Color(0.69f, 0.6f, 0.71f, thick * MathF.Sin(MathF.PI * up));
            var size = 0.1f + spread * up;
            Resize(smoke[i], size, 0.82f * size);
        }
        if (!busy) return;
        glow.Color = Color.White.Fade(0.73f + 0.18f * time.GetWave(9));
        if (flameFrames.Count > 0) flame.Sprite = flameFrames[time.CountCycles(9) % flameFrames.Count];
        for (var i = 0; i < Sparks; i++)
        {
            var up = time.GetCycleProgress(0.17f * i + 1.3f, 0.29f * i);
            var sway = (0.05f + 0.13f * up) * MathF.Sin(2.7f * i + 3 * up);
            sparks[i].Object.Position = fireAt + EffectScale * new Vector2(sway, 0.06f + 0.53f * up);
            sparks[i].Color = new Color(1, 0.67f + 0.23f * (1 - up), 0.33f, MathF.Sin(MathF.PI * up));
        }
    }

    private static void Resize(SpriteView view, float width, float height) => view.Stretch(width * EffectScale, height * EffectScale);

    private void Burn(bool busy)
    {
        glow.IsEnabled = flame.IsEnabled = busy;
        foreach (var spark in sparks) spark.IsEnabled = busy;
    }
}
