using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>
/// Puts the staff into the hero's paw and bends him as his spell wants it. It lies over whatever his clips do; for a blow or
/// a dash he holds the staff like any weapon.
/// </summary>
public sealed partial class HeroStaffHold : Component
{
    /// <summary>The height of a staff in world units, and of its art in texels; the grip is so far below the top.</summary>
    private const float StaffH = 1.47f, Texels = 240, GripY = 172;

    private const float GripScale = 0.0039461884f;

    /// <summary>Where the left paw holds it, from where the clips have the paw.</summary>
    private static readonly Vector2 Hand = new(0.06f, 0.055f), Grip = new(0.015f, -0.025f);

    private HeroStaff staff = null!;
    private HeroAnimator? anim;
    private RigView? rig;
    private RigNode? body, tail, eyeL, eyeR, handL, itemL;
    /// <summary>What the staff takes the place of.</summary>
    private RigNode?[] hidden = [];
    private SceneObject hold = null!;
    private SpriteView staffR = null!, gripR = null!;
    private Spell? built;
    private Instant idle;

    /// <summary>The staff is in his paw, and its head is at <see cref="Tip"/> in the world.</summary>
    public bool HasTip { get; private set; }

    public Vector2 Tip { get; private set; }

    protected override int ScriptOrder => ScriptOrders.StaffHold;

    protected override void OnCreated()
    {
        staff = Object.Require<HeroStaff>();
        anim = Object.GetInSelfOrChildren<HeroAnimator>();
        rig = Object.GetInSelfOrChildren<RigView>();
        if (rig?.Player is not { } player) return;
        (body, tail) = (player.Find("Bone_Body"), player.Find("Bone_Tail"));
        (eyeL, eyeR, handL) = (player.Find("Bone_Eye_L"), player.Find("Bone_Eye_R"), player.Find("Bone_Hand_L"));
        itemL = player.Find("Item_L_Img");
        hidden = [player.Find("Hand_L"), itemL, player.Find("Item_R_Img"), player.Find("Fx_Attack_Img")];
        hold = new SceneObject("StaffHold", rig.Object) { IsActive = false };
        staffR = new SceneObject("Staff", hold).Add<SpriteView>();
        gripR = new SceneObject("Grip", hold).Add<SpriteView>();
        var last = player.Nodes.Max(static n => n.Order);
        gripR.Order = (last + 1) * RigSortOrder.Step;
    }

    protected override void OnDisabled() => LetGo();

    protected override void OnLateUpdate()
    {
        if (staff.Spell is not { } spell || rig == null || handL == null
            || anim is not { IsWalkMining: false, CurrentAction: HeroAction.Idle or HeroAction.Move or HeroAction.Cast })
        {
            LetGo();
            return;
        }
        if (built != spell) Build(spell);
        if (!hold.IsActive) Take(true);
        var pose = Pose(spell);
        Bend(pose);

        hold.Position = handL.Position + Grip;
        hold.Rotation = -pose.Tilt * 180 / MathF.PI;
        staffR.Order = (itemL?.Order ?? 0) * RigSortOrder.Step;
        HasTip = staffR.Sprite != null;
        Tip = staffR.Object.ToWorld(At(0, spell.Head));
        MovePieces(pose, Clock.Delta);
    }

    /// <summary>A point of the staff's art, from the shaft and from the top, in the frame of its grip.</summary>
    private static Vector2 At(float x, float y) => new Vector2(x, GripY - y) / Texels;

    private static Sprite? Art(string name) => AtlasManager.Instance.Find(name);

    private void Build(Spell spell)
    {
        built = spell;
        // Its loose pieces are here by themselves.
        staffR.Sprite = (spell.Pieces.Length > 0 ? Art($"staff-{spell.Kind}-bare") : null) ?? StaffBalance.Art(spell.Kind);
        hold.Scale = new Vector2(StaffH);
        gripR.Sprite = Art("staff-grip-paw");
        gripR.Object.Scale = new Vector2((gripR.Sprite?.PixelsPerUnit ?? 1) * GripScale / StaffH);
        BuildPieces(spell);
    }

    private void Take(bool on)
    {
        hold.IsActive = on;
        foreach (var node in hidden)
            if (node != null) node.IsForcedOff = on;
    }

    private void LetGo()
    {
        HasTip = false;
        if (rig == null || !hold.IsActive) return;
        Take(false);
        idle = default;
        Bend(new StaffPose());
        if (handL != null) handL.ExtraOffset = default;
    }

    private StaffPose Pose(Spell spell)
    {
        var running = anim!.CurrentAction == HeroAction.Move;
        if (staff.CastTime is >= 0 and var t) return StaffPose.Cast(spell.Motion, t, running);
        if (running)
        {
            var player = rig!.Player;
            return StaffPose.Run(player.GetClipName() == HeroAnimator.StateRun ? player.GetProgress() * MathF.Tau : 0);
        }
        idle += Clock.Delta;
        return StaffPose.Idle(idle);
    }

    private void Bend(in StaffPose pose)
    {
        (body!.ExtraRotation, body.ExtraScale) = (pose.BodyZ, new Vector2(pose.Sx, pose.Sy));
        if (tail != null) tail.ExtraRotation = pose.Tail;
        var eyes = new Vector2(pose.Squint, 1 + 0.2f * (1 - pose.Squint));
        if (eyeL != null) eyeL.ExtraScale = eyes;
        if (eyeR != null) eyeR.ExtraScale = eyes;
        handL!.ExtraOffset = Hand + new Vector2(pose.Pdx, pose.Pdy);
    }
}
