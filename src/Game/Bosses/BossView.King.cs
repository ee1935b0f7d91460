using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses.Bodies;

namespace Lampwarren.Game.Bosses;

// The slime king. He has no animations: his layers are stretched instead.
public sealed partial class BossView
{
    private const float RageColorFadeSeconds = 0.5f, CollapseSeconds = 0.45f;
    private static readonly Color Red = new(1, 0.23f, 0.18f), GlowColor = Color.FromBytes(255, 70, 50);

    private SlimeKingVisual? slimeKing;
    private SpriteView? glow;
    private string slimeKingAnimation = "Idle";
    private float slimeKingAnimationSeconds;

    /// <summary>True when the slime king is angry: he has another face and turns red. Other bosses use <see cref="AngryFace"/>.</summary>
    public bool Angry { get; set; }

    private void CreateSlimeKing(BossArt art)
    {
        glow = new SceneObject("Glow", flipRoot) { Position = new Vector2(0, 124 * CellsPerPx), Scale = new Vector2(732 * CellsPerPx) }
            .Add<SpriteView>(static s => (s.Sprite, s.DrawOrder) = (FxSprites.SoftGlow, -1));
        slimeKing = new SlimeKingVisual(art, flipRoot);
    }

    private void PoseSlimeKing(SlimeKingVisual body, float stretchX, float stretchY, float whiteFlash, float redFlash, bool canCoverHero)
    {
        // When he dies, he sinks into a puddle, and the crown jumps up and lands on it.
        var collapse = slimeKingAnimation == "Die" ? MathF.Min(slimeKingAnimationSeconds / CollapseSeconds, 1) : 0;
        var alpha = 1 - 0.85f * collapse;
        // A red flash takes away mostly green and blue.
        var color = new Color(1 - 0.3f * redFlash, 1 - 0.75f * redFlash, 1 - 0.8f * redFlash, alpha);
        body.Pose(GetSlimeKingFace(core.Art!, collapse > 0), color);
        body.OverlayColor = GetSlimeKingFlashColor(whiteFlash, redFlash);
        body.Material = canCoverHero ? RigFlash.SeeThrough : null;
        body.Stretch(new Vector2(core.Facing * stretchX * (1 + 0.6f * collapse), stretchY * (1 - 0.78f * collapse)),
            crownLift: 0.6f * MathF.Sin(MathF.PI * collapse), crownTilt: -14 * collapse);
        glow!.IsEnabled = Angry && collapse < 1;
        var pulse = 0.5f + 0.5f * core.Time.GetWave(radiansPerSecond: 6);
        glow.Color = GlowColor.WithAlpha(alpha * (0.25f + 0.15f * pulse));
    }

    private Sprite? GetSlimeKingFace(BossArt art, bool isDead)
    {
        if (isDead) return art.KingFaceDying;
        if (slimeKingAnimation == "Sleep") return art.KingFaceAsleep;
        return Angry ? art.KingFaceAngry : art.KingFace;
    }

    private static Color GetSlimeKingFlashColor(float whiteFlash, float redFlash)
    {
        if (whiteFlash > 0) return Color.White.WithAlpha(whiteFlash);
        return redFlash > 0.2f ? Red.WithAlpha(0.5f * redFlash) : Color.Clear;
    }
}
