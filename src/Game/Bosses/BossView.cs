using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Light;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Bosses;

/// <summary>
/// Shows the body of a boss and its shadow. The body is a rig or the slime king. If the brain paints the body itself, this class shows only the shadow.
/// </summary>
public sealed partial class BossView : Component
{
    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    private const int ShadowOrder = -30000;

    private BossCore core = null!;
    private SceneObject body = null!;

    /// <summary>Object that is mirrored when the boss turns around. It is a child of the body.</summary>
    private SceneObject flipRoot = null!;

    private SpriteView shadow = null!;
    /// <summary>Limbs and animations from which the rig is created. Null for a boss without a rig.</summary>
    private Boss? rigDefinition;
    private RigView? rig;
    private RigFlash? flash;

    /// <summary>Speed of the animations. 1 is normal.</summary>
    public float Speed
    {
        get;
        set
        {
            field = value;
            if (rig != null) rig.Player.SpeedFactor = value;
        }
    } = 1;

    public static BossView Create(BossCore core, BossArt? art, SceneObject parent)
    {
        var view = new SceneObject("View", parent).Add<BossView>(v => v.core = core);
        view.Object.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        view.CreateBody(art);
        return view;
    }

    /// <summary>Whether the body has an animation with this name.</summary>
    public bool HasState(string name) => rig?.Player.Rig.Has(name) ?? (slimeKing != null && name is "Idle" or "Die");

    /// <summary>Plays an animation from its beginning, or "Idle" if the body doesn't have it.</summary>
    public void Play(string name)
    {
        (slimeKingAnimation, slimeKingAnimationSeconds) = (name, 0);
        rig?.Player.Play(HasState(name) ? name : "Idle");
    }

    /// <summary>Advances the slime king's animation. <paramref name="dt"/> is shorter than the frame while a lantern power slows the boss.</summary>
    public void Tick(float dt)
    {
        slimeKingAnimationSeconds += Speed * dt;
        if (slimeKing != null) slimeKing.Rage = Math.Clamp(slimeKing.Rage + (Angry ? dt : -dt) / RageColorFadeSeconds, 0, 1);
    }

    public void Show(bool isVisible) => Object.IsActive = isVisible;

    /// <summary>Places and colours the body for this frame. Lengths are pixels of the arena.</summary>
    /// <param name="z">Height above the ground.</param>
    /// <param name="shadowShape">Shape of the shadow. See <see cref="BossDef.Shadow"/>.</param>
    /// <param name="shadowSize">Factor for the shadow, which shrinks during a jump.</param>
    public void Place(float x, float y, float jitter, float z, float stretchX, float stretchY, float white, float red, Vector3 shadowShape,
        float shadowSize, float alpha)
    {
        Object.WorldPosition = core.ArenaToWorld(new(x, y));
        shadow.Object.Position = new Vector2(0, -shadowShape.Z * shadowSize * CellsPerPx);
        shadow.Object.Scale = 2 * shadowSize * CellsPerPx * new Vector2(shadowShape.X, shadowShape.Y) / shadow.Sprite!.Size;
        shadow.Color = core.Def.ShadowColor.Fade(alpha);
        body.Position = new Vector2(jitter, z - core.Def.DrawDY) * CellsPerPx;
        var canCoverHero = HeroXray.BossSeeThrough && GameField.Instance is { Hero: { } hero, World: { } world } &&
            FieldDepth.IsInFront(world, Object.WorldPosition, hero.Object.WorldPosition);
        if (slimeKing != null) PoseSlimeKing(slimeKing, stretchX, stretchY, white, red, canCoverHero);
        if (rig == null) return;
        flipRoot.Scale = new Vector2(core.Facing * rigDefinition!.Facing * stretchX, stretchY);
        flash!.Apply(alpha, white, red, canCoverHero);
    }

    /// <summary>Shows how a boss looks in a rage. The slime king uses <see cref="Angry"/> instead.</summary>
    public void AngryFace(bool isAngry)
    {
        if (rig != null) rig.Player.Skin = RigSkins.GetBoss(rigDefinition!, isAngry);
    }

    /// <summary>Shows or hides all parts of the rig that have this name.</summary>
    public void SetNode(string name, bool isVisible)
    {
        foreach (var node in rig?.Player.Nodes ?? [])
            if (node.Name == name) node.IsActive = isVisible;
    }

    private void CreateBody(BossArt? art)
    {
        shadow = new SceneObject("Shadow", Object).Add<SpriteView>(static s => (s.Sprite, s.DrawOrder) = (FxSprites.Circle, ShadowOrder));
        body = new SceneObject("Body", Object);
        flipRoot = new SceneObject("Flip", body);
        if (core.Def.CustomBody) return;
        // The boss without a rig is the slime king. He consists of a few sprites.
        if (string.IsNullOrEmpty(core.Def.Rig))
        {
            if (art != null) CreateSlimeKing(art);
            return;
        }
        rigDefinition = Content.Bosses.Bosses.FindByRig(core.Def.Rig);
        if (rigDefinition == null)
        {
            Engine.Diagnostics.Log.Warn("[BossView] 리그가 없습니다: " + core.Def.Rig);
            return;
        }
        var player = new RigPlayer(rigDefinition.Rig, RigSkins.GetBoss(rigDefinition));
        player.Play("Idle");
        rig = flipRoot.Add<RigView>(r => r.Player = player);
        flash = new RigFlash(rig);
    }
}
