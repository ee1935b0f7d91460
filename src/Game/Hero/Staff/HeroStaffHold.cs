using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>
/// Shows the staff in the hero's paw, and changes his pose while he holds it or casts a spell. The pose is added to his normal
/// animations. During an attack or a dash this component does nothing, and he holds the staff like any other weapon.
/// </summary>
public sealed partial class HeroStaffHold : Component
{
    /// <summary>Height of a staff in world units.</summary>
    private const float StaffHeightCells = 1.47f;

    /// <summary>Height of a staff's sprite, and distance from its top to the paw. In pixels of the sprite.</summary>
    private const float SpriteHeightTexels = 240;
    private const float GripTexelY = 172;

    /// <summary>Size of one pixel of the paw's sprite in world units.</summary>
    private const float CellsPerPawTexel = 0.0039461884f;

    private static readonly Vector2 PawOffsetFromAnimatedPosition = new(0.06f, 0.055f);

    /// <summary>Offset from the paw to the point of the staff that it holds.</summary>
    private static readonly Vector2 StaffOffsetFromPaw = new(0.015f, -0.025f);

    private HeroStaff staff = null!;
    private HeroAnimator? animator;
    private RigView? rig;
    private RigNode? body, tail, leftEye, rightEye, leftHand, leftItem;
    /// <summary>Parts of the figure that are hidden while the staff is shown: weapons, and the paw, which gripView replaces.</summary>
    private RigNode?[] hiddenNodes = [];
    private SceneObject staffRoot = null!;
    private SpriteView staffView = null!, gripView = null!;
    private Spell? spellOfCurrentSprites;
    private Instant idleAnimationTime;

    /// <summary>True when the staff is shown. Only then <see cref="Tip"/> is valid.</summary>
    public bool HasTip { get; private set; }

    /// <summary>World position where spells leave the staff.</summary>
    public Vector2 Tip { get; private set; }

    protected override int UpdateOrder => UpdateOrders.StaffInHeroPaw;

    protected override void OnCreated()
    {
        staff = Object.Require<HeroStaff>();
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        rig = Object.GetInSelfOrChildren<RigView>();
        if (rig?.Player is not { } figure) return;
        (body, tail) = (figure.Find("Bone_Body"), figure.Find("Bone_Tail"));
        (leftEye, rightEye, leftHand) = (figure.Find("Bone_Eye_L"), figure.Find("Bone_Eye_R"), figure.Find("Bone_Hand_L"));
        leftItem = figure.Find("Item_L_Img");
        hiddenNodes = [figure.Find("Hand_L"), leftItem, figure.Find("Item_R_Img"), figure.Find("Fx_Attack_Img")];
        staffRoot = new SceneObject("StaffHold", rig.Object) { IsActive = false };
        staffView = new SceneObject("Staff", staffRoot).Add<SpriteView>();
        gripView = new SceneObject("Grip", staffRoot).Add<SpriteView>();
        // The paw that holds the staff is in front of all parts of the hero.
        var frontOrder = figure.Nodes.Max(static node => node.DrawOrder);
        gripView.DrawOrder = (frontOrder + 1) * RigSortOrder.Step;
    }

    protected override void OnDisabled() => StopHolding();

    protected override void OnLateUpdate()
    {
        var canHoldStaff = animator is { IsWalkMining: false, CurrentAction: HeroAction.Idle or HeroAction.Move or HeroAction.Cast };
        if (!canHoldStaff || staff.Spell is not { } spell || rig == null || leftHand == null)
        {
            StopHolding();
            return;
        }
        if (spellOfCurrentSprites != spell) BuildStaff(spell);
        if (!staffRoot.IsActive) SetStaffVisible(true);
        var pose = GetPose(spell);
        ApplyPose(pose);

        staffRoot.Position = leftHand.PositionInRig + StaffOffsetFromPaw;
        staffRoot.RotationDegrees = -pose.StaffTiltRadians * 180 / MathF.PI;
        // Give the staff the draw order of an item in the left hand. As for all parts of the hero, multiply it by Step.
        staffView.DrawOrder = (leftItem?.DrawOrder ?? 0) * RigSortOrder.Step;
        HasTip = staffView.Sprite != null;
        Tip = staffView.Object.ToWorld(ConvertSpritePointToStaff(0, spell.StaffHeadTexelY));
        MoveLooseStaffPieces(pose, Clock.DeltaSeconds);
    }

    /// <summary>Converts a point of the staff's sprite to a position relative to the paw. x counts from the shaft, y from the top.</summary>
    private static Vector2 ConvertSpritePointToStaff(float x, float y) => new Vector2(x, GripTexelY - y) / SpriteHeightTexels;

    private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    private void BuildStaff(Spell spell)
    {
        spellOfCurrentSprites = spell;
        // Use the sprite without the loose pieces, because they are separate objects.
        var bareStaff = spell.LooseStaffPieces.Length > 0 ? FindSprite($"staff-{spell.Kind}-bare") : null;
        staffView.Sprite = bareStaff ?? StaffBalance.Art(spell.Kind);
        staffRoot.Scale = new Vector2(StaffHeightCells);
        gripView.Sprite = FindSprite("staff-grip-paw");
        // Divide by the scale of staffRoot, the paw's parent, so that the paw has the size of the hero's other parts.
        gripView.Object.Scale = new Vector2((gripView.Sprite?.PixelsPerUnit ?? 1) * CellsPerPawTexel / StaffHeightCells);
        BuildLooseStaffPieces(spell);
    }

    private void SetStaffVisible(bool isVisible)
    {
        staffRoot.IsActive = isVisible;
        foreach (var node in hiddenNodes)
            if (node != null) node.IsSpriteHidden = isVisible;
    }

    private void StopHolding()
    {
        HasTip = false;
        if (rig == null || !staffRoot.IsActive) return;
        SetStaffVisible(false);
        idleAnimationTime = default;
        // Remove what ApplyPose has added to the animations.
        ApplyPose(new HeroStaffPose());
        if (leftHand != null) leftHand.ExtraOffset = default;
    }

    private HeroStaffPose GetPose(Spell spell)
    {
        var isRunning = animator!.CurrentAction == HeroAction.Move;
        // The cast time is negative when the hero casts no spell.
        if (staff.CastTime is >= 0 and var castTime) return HeroStaffPose.GetCastPose(spell.Motion, castTime, isRunning);
        if (isRunning)
        {
            var player = rig!.Player;
            var stepAngle = player.GetClipName() == HeroAnimator.StateRun ? player.GetProgress() * MathF.Tau : 0;
            return HeroStaffPose.GetRunPose(stepAngle);
        }
        idleAnimationTime += Clock.DeltaSeconds;
        return HeroStaffPose.GetIdlePose(idleAnimationTime);
    }

    private void ApplyPose(in HeroStaffPose pose)
    {
        (body!.ExtraRotationDegrees, body.ExtraScale) = (pose.BodyDegrees, new Vector2(pose.BodyScaleX, pose.BodyScaleY));
        if (tail != null) tail.ExtraRotationDegrees = pose.TailDegrees;
        // When the hero squints, his eyes become upright slits: narrower, and a little higher.
        var eyeScale = new Vector2(pose.EyeScaleX, 1 + 0.2f * (1 - pose.EyeScaleX));
        if (leftEye != null) leftEye.ExtraScale = eyeScale;
        if (rightEye != null) rightEye.ExtraScale = eyeScale;
        leftHand!.ExtraOffset = PawOffsetFromAnimatedPosition + new Vector2(pose.PawXCells, pose.PawYCells);
    }
}
