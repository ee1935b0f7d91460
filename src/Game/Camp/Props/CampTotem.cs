using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The boss totem: it rises out of the ground, and an orb floats over it.</summary>
public sealed partial class CampTotem
{
    private const float RiseSec = 0.6f;

    private static readonly Color Ember = Color.FromBytes(255, 106, 90);

    private readonly SceneObject pillar, orb;
    private readonly SpriteView crown;
    private readonly Instant born;

    /// <param name="parent">What it is put under.</param>
    /// <param name="foot">Where it stands.</param>
    /// <param name="circle">The shape of its shadow.</param>
    /// <param name="glowSprite">The orb's light.</param>
    /// <param name="battleIcon">What floats in the orb.</param>
    /// <param name="bornAt">When it begins to rise.</param>
    public CampTotem(SceneObject? parent, Vector2 foot, Sprite? circle, Sprite? glowSprite, Sprite? battleIcon, Instant bornAt)
    {
        born = bornAt;
        var root = Group(parent, "BossTotem", foot);
        root.Shadow(circle, 60 * Px, 24 * Px);
        pillar = root.Part("Pillar", Pillar, 1).Object;
        crown = pillar.Part("Crown", Crown, 2);
        crown.Color = Ember;
        crown.Centre(new Vector2(0, 52 * Px));
        orb = new SceneObject("Orb", root);
        var glow = orb.Part("Glow", glowSprite, 3);
        glow.Color = Ember.Fade(136 / 255f);
        glow.Stretch(92 * Px, 92 * Px);
        orb.Part("Icon", battleIcon, 4).Centre(Vector2.Zero);
    }

    public static Sprite Pillar => FxSprites.Get("fx-totem-pillar", MakePillar);

    public static Sprite Crown => FxSprites.Get("fx-totem-crown", MakeCrown);

    public void Update(Instant t)
    {
        var up = Math.Clamp((t - born) / RiseSec, 0, 1);
        pillar.Scale = new Vector2(1, MathF.Max(up, 0.001f));
        orb.Position = new Vector2(0, (26 + 104 * up + 5 * t.GetWave(2.2f)) * Px);
        orb.IsActive = up > 0.05f;
        crown.Color = crown.Color.WithAlpha(0.55f + 0.35f * t.GetWave(3));
    }
}
