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
/// The visible body of a boss and its shadow: a rig, the slime king, or nothing when the brain paints the body. It decides
/// nothing about the fight.
/// </summary>
public sealed partial class BossView : Component
{
    private const float Px = 1 / GameUnits.HtmlCellPx;
    private const int Lowest = -30000;

    private BossCore core = null!;
    private SceneObject body = null!, flip = null!;
    private SpriteView shadow = null!;
    private Boss? boss;
    private RigView? rig;
    private RigFlash? flash;

    /// <summary>How fast its motions run.</summary>
    public float Speed
    {
        get;
        set
        {
            field = value;
            if (rig != null) rig.Player.Speed = value;
        }
    } = 1;

    public static BossView Create(BossCore core, BossArt? art, SceneObject parent)
    {
        var view = new SceneObject("View", parent).Add<BossView>(v => v.core = core);
        view.Object.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        view.Build(art);
        return view;
    }

    /// <summary>Whether the body has such a motion.</summary>
    public bool HasState(string s) => rig?.Player.Rig.Has(s) ?? (king != null && s is "Idle" or "Die");

    /// <summary>From its start; "Idle" when the body has no such motion.</summary>
    public void Play(string name)
    {
        (ani, kingT) = (name, 0);
        rig?.Player.Play(HasState(name) ? name : "Idle");
    }

    /// <summary>The time of the fight, which powers slow.</summary>
    public void Tick(float dt)
    {
        kingT += Speed * dt;
        if (king != null) king.Rage = Math.Clamp(king.Rage + (Angry ? dt : -dt) / RageFade, 0, 1);
    }

    public void Show(bool on) => Object.IsActive = on;

    /// <summary>Puts the body where it is in this frame.</summary>
    /// <param name="x">The ground under it, in pixels of the arena.</param>
    /// <param name="y">The same.</param>
    /// <param name="jit">How far it trembles sideways.</param>
    /// <param name="z">Above the ground.</param>
    /// <param name="sx">Stretches it.</param>
    /// <param name="sy">The same.</param>
    /// <param name="white">How strongly it flashes, 0 to 1.</param>
    /// <param name="red">The same.</param>
    /// <param name="sh">Half axes of the shadow, and how far below it lies.</param>
    /// <param name="air">Shrinks the shadow.</param>
    /// <param name="fade">How much of it is still to be seen.</param>
    public void Place(float x, float y, float jit, float z, float sx, float sy, float white, float red, Vector3 sh, float air,
        float fade)
    {
        Object.WorldPosition = core.Paint.U(x, y);
        shadow.Object.Position = new Vector2(0, -sh.Z * air * Px);
        shadow.Object.Scale = 2 * air * Px * new Vector2(sh.X, sh.Y) / shadow.Sprite!.Size;
        shadow.Color = core.Def.ShadowColor.Fade(fade);
        body.Position = new Vector2(jit, z - core.Def.DrawDY) * Px;
        var covers = HeroXray.BossSeeThrough && GameField.Instance is { Hero: { } hero, World: { } world } &&
            FieldDepth.Covers(world, Object.WorldPosition, hero.Object.WorldPosition);
        if (king != null) PlaceKing(king, sx, sy, white, red, covers);
        if (rig == null) return;
        flip.Scale = new Vector2(core.Facing * boss!.Facing * sx, sy);
        flash!.Apply(fade, white, red, covers);
    }

    /// <summary>The look of a raging boss; the slime king has a temper of his own.</summary>
    public void AngryFace(bool on)
    {
        if (rig != null) rig.Player.Skin = RigSkins.GetBoss(boss!, on);
    }

    /// <summary>Switches all parts of that name.</summary>
    public void SetNode(string name, bool on)
    {
        foreach (var node in rig?.Player.Nodes ?? [])
            if (node.Name == name) node.IsActive = on;
    }

    private void Build(BossArt? art)
    {
        shadow = new SceneObject("Shadow", Object).Add<SpriteView>(static s => (s.Sprite, s.Order) = (FxSprites.Circle, Lowest));
        body = new SceneObject("Body", Object);
        flip = new SceneObject("Flip", body);
        if (core.Def.CustomBody) return;
        if (string.IsNullOrEmpty(core.Def.Rig))
        {
            if (art != null) BuildKing(art);
            return;
        }
        boss = Content.Bosses.Bosses.OfRig(core.Def.Rig);
        if (boss == null)
        {
            Engine.Diagnostics.Log.Warn("[BossView] 리그가 없습니다: " + core.Def.Rig);
            return;
        }
        var player = new RigPlayer(boss.Rig, RigSkins.GetBoss(boss));
        player.Play("Idle");
        rig = flip.Add<RigView>(r => r.Player = player);
        flash = new RigFlash(rig);
    }
}
