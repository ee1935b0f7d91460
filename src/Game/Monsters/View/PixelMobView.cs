using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Monsters.View;

/// <summary>Shows a monster: its body, its shadow, and the marks above it.</summary>
public sealed partial class PixelMobView : Component
{
    public const float MonsterHeightWithoutArtCells = 0.9f;

    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    private const float MinFlashStrength = 0.35f;
    private const int AverageFlyHeightDots = 8;

    public PixelMobArt? art;
    public SpriteView? body, shadow, mark;
    public SceneObject? hpBar;
    public SpriteView? hpBg, hpLag, hpFill;
    public Sprite? eliteCrownSprite;

    private bool elite;
    private float scale = 1;
    /// <summary>Where the body's feet are while it is upright. The crown is placed above this position even while the body rolls.</summary>
    private Vector2 uprightBodyPosition;

    public PixelMobArt? Art => art;

    public float Height => art?.VisualHeight(elite) ?? MonsterHeightWithoutArtCells;

    /// <summary>Size of an art pixel on this monster. In world units.</summary>
    public float Dot => scale * PixelMobArt.DotUnits;

    /// <summary>Prepares the view for a new life of the monster.</summary>
    public void Setup(bool isElite)
    {
        elite = isElite;
        scale = elite ? PixelMobArt.EliteScale : 1;
        Object.Scale = new Vector2(scale);
        if (body != null) body.Sprite = art?.illustratedBody;
        // widthDots contains a margin of four art pixels, which the shadow doesn't need.
        if (art != null && shadow != null) PixelSprites.SetShadow(shadow, art.widthDots - 4);
        SetUpHpBar();
        foreach (var ghost in afterimages) ghost.IsEnabled = false;
        if (crown != null) crown.IsEnabled = false;
        HideMound();
        HideAimMound();
    }

    public void Render(in MobVisual visual, List<Vector3> ghostPoints)
    {
        if (art == null || body == null) return;
        var pose = ChooseSprite(visual, out var shape);
        body.Sprite = pose;
        body.IsFlippedX = art.face != 0 && visual.Dir != art.face;
        RotateBody(visual, pose, out var rotationOffset);
        // Flying monsters hover up and down, and sink a little when they charge.
        var chargeSinkDots = visual.Dashing ? 5 : 0;
        var hoverDots = art.fly ? AverageFlyHeightDots + 2 * visual.Age.GetWave(4) - chargeSinkDots : 0;
        // Dots are art pixels. Dot is the size of one on this monster, and DotUnits its size before Object.Scale enlarges an elite.
        var liftDots = hoverDots + visual.Z / Dot;
        PlaceBody(visual, shape, pose, rotationOffset, liftDots);
        PlaceShadow(visual, liftDots);
        ScaleFigure(visual, shape.BreathingSquash);
        ShowStatusMarks(visual);
        ShowAfterimages(ghostPoints, (rotationOffset + new Vector2(0, hoverDots * PixelMobArt.DotUnits)) * Object.Scale);
    }

    protected override void OnDisabled() => HideAimMound();

    protected override void OnDestroyed() => surfacingMoundRoot?.Destroy();

    private void RotateBody(in MobVisual visual, Sprite? pose, out Vector2 offset)
    {
        // Some monsters (illustratedRoll) roll during a charge: the body turns around its middle. All others stay upright.
        offset = default;
        var angle = 0f;
        var isRolling = visual.Dashing && art!.illustratedRoll;
        if (isRolling && pose != null)
        {
            // A ball that has rolled as far as its radius has turned by 1 radian.
            angle = -visual.RollDistance / (pose.Size.Y / 2);
            // The sprite rotates around its foot. Shift it, so that its middle stays in place.
            var middle = pose.Bounds.Center;
            if (body!.IsFlippedX) middle.X = -middle.X;
            offset = middle - Vector2.Transform(middle, Matrix3x2.CreateRotation(angle));
        }
        body!.Object.RotationDegrees = angle * 180 / MathF.PI;
    }

    private void PlaceBody(in MobVisual visual, in PoseShape shape, Sprite? pose, Vector2 rotationOffset, float liftDots)
    {
        // A monster that digs sinks into the ground instead of being lifted.
        var buriedShare = visual.BuriedShare;
        uprightBodyPosition = new Vector2(shape.OffsetXCells, liftDots * PixelMobArt.DotUnits - buriedShare * GetFullyBuriedDepthCells(pose));
        body!.Object.Position = rotationOffset + uprightBodyPosition;
        body.Object.Scale = new Vector2(1, shape.BodyScaleY);
        var red = Math.Clamp(1.6f * shape.Redness, 0, 1);
        body.Color = new Color(1, 1 - 0.55f * red, 1 - 0.6f * red, visual.Alpha);
        var isFlashing = visual.Flash > MinFlashStrength && buriedShare <= 0;
        body.OverlayColor = isFlashing ? Color.White : Color.Clear;
        body.IsEnabled = buriedShare < 0.98f;
        // Cut off the part of the body that is below the ground.
        body.HiddenBelowWorldY = buriedShare > 0 ? Object.WorldPosition.Y : null;
        FadeMound(visual.Alpha);
    }

    /// <summary>Returns how far the body must sink until it is completely in the ground.</summary>
    private float GetFullyBuriedDepthCells(Sprite? pose)
    {
        if (art!.illustratedMound == null) return ((art.fly ? 10 : 0) + art.bodyDots) * PixelMobArt.DotUnits;
        var sprite = art.illustratedMoundFront != null ? pose : art.illustratedBody;
        return sprite?.Bounds.Top ?? 0;
    }

    private void PlaceShadow(in MobVisual visual, float liftDots)
    {
        if (shadow == null) return;
        shadow.Object.Scale = new Vector2(liftDots > 5 ? 0.6f : 1, 1);
        shadow.Color = Color.White.WithAlpha(visual.Alpha * (1 - visual.BuriedShare));
    }

    // A hit squashes the figure. Breathing makes it a little wider and lower, then narrower and higher.
    private void ScaleFigure(in MobVisual visual, float breathing)
    {
        // The figure springs back to its normal shape as visual.Squash falls to 0.
        var hit = visual.Squash > 0 ? MathF.Min(visual.Squash, 1.3f) * MathF.Sin(MathF.Min(visual.Squash, 1) * MathF.PI / 2) : 0;
        var size = (visual.Spawn > 0 ? visual.Spawn : 1) * scale;
        Object.Scale = new Vector2((1 + 0.14f * hit) * (1 + breathing), (1 - 0.16f * hit) * (1 - breathing)) * size;
    }
}
