using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The totem in the camp at which the player can fight beaten bosses again.</summary>
public sealed partial class CampTotem
{
    private const float RiseSeconds = 0.6f;

    private static readonly Color GlowColor = Color.FromBytes(255, 106, 90);

    private readonly SceneObject pillar, orb;
    private readonly SpriteView crown;
    private readonly Instant risesAt;

    public CampTotem(SceneObject? parent, Vector2 foot, Sprite? shadowSprite, Sprite? glowSprite, Sprite? battleIcon, Instant risesAt)
    {
        // A stone pillar with a crown on it. A glowing orb with an icon floats above. The totem starts to rise out of the ground at the time risesAt.
        this.risesAt = risesAt;
        var root = AddGroup(parent, "BossTotem", foot);
        root.AddShadow(shadowSprite, 60 * CellsPerPx, 24 * CellsPerPx);
        pillar = root.AddPart("Pillar", Pillar, order: 1).Object;
        crown = pillar.AddPart("Crown", Crown, order: 2);
        crown.Color = GlowColor;
        crown.CentreAt(new Vector2(0, 52 * CellsPerPx));
        orb = new SceneObject("Orb", root);
        var glow = orb.AddPart("Glow", glowSprite, order: 3);
        glow.Color = GlowColor.Fade(136 / 255f);
        glow.SetSize(92 * CellsPerPx, 92 * CellsPerPx);
        orb.AddPart("Icon", battleIcon, order: 4).CentreAt(Vector2.Zero);
    }

    public static Sprite Pillar => FxSprites.Get("fx-totem-pillar", MakePillar);

    public static Sprite Crown => FxSprites.Get("fx-totem-crown", MakeCrown);

    public void Update(Instant time)
    {
        const float OrbStartPx = 26, OrbRisePx = 104, OrbBobbingPx = 5;
        var progress = Math.Clamp((time - risesAt) / RiseSeconds, 0, 1);
        // The pillar grows out of the ground, and the orb rises with it. The scale starts just above 0.
        pillar.Scale = new Vector2(1, MathF.Max(progress, 0.001f));
        orb.Position = new Vector2(0, (OrbStartPx + OrbRisePx * progress + OrbBobbingPx * time.GetWave(2.2f)) * CellsPerPx);
        orb.IsActive = progress > 0.05f;
        crown.Color = crown.Color.WithAlpha(0.55f + 0.35f * time.GetWave(3));
    }
}
