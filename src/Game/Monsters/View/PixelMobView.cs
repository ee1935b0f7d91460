using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Monsters.View;

/// <summary>Shows a monster: its body in the right pose, and the marks around it.</summary>
public sealed partial class PixelMobView : Component
{
    /// <summary>Of a monster without pictures.</summary>
    public const float DefaultHeight = 0.9f;

    private const float Px = 1 / GameUnits.HtmlCellPx;
    private const float MinFlash = 0.35f;
    private const int HoverDots = 8;

    public PixelMobArt? art;
    public SpriteView? body, shadow, mark;
    public SceneObject? hpBar;
    public SpriteView? hpBg, hpLag, hpFill;
    public Sprite? eliteCrownSprite;

    private bool elite;
    private float scale = 1;
    /// <summary>Where the body stands, whether it rolls or not.</summary>
    private Vector2 bodyOffset;

    public PixelMobArt? Art => art;

    public float Height => art?.VisualHeight(elite) ?? DefaultHeight;

    /// <summary>In world units, as large as it shows.</summary>
    public float Dot => scale * PixelMobArt.DotUnits;

    /// <summary>For each new life.</summary>
    public void Setup(bool isElite)
    {
        elite = isElite;
        scale = elite ? PixelMobArt.EliteScale : 1;
        Object.Scale = new Vector2(scale);
        if (body != null) body.Sprite = art?.illustratedBody;
        if (art != null && shadow != null) PixelSprites.SetShadow(shadow, art.widthDots - 4);
        SetUpBar();
        foreach (var ghost in afterimages) ghost.IsEnabled = false;
        if (crown != null) crown.IsEnabled = false;
        SetMound(false, 0, default, default);
        HideAimMound();
    }

    public void Render(in MobVisual visual, List<Vector3> ghostPoints)
    {
        if (art == null || body == null) return;
        var pose = ChooseSprite(visual, out var shape);
        body.Sprite = pose;
        body.FlipX = art.face != 0 && visual.Dir != art.face;
        RotateBody(visual, pose, out var turned);
        var hover = art.fly ? HoverDots + 2 * visual.Age.GetWave(4) - (visual.Dashing ? 5 : 0) : 0;
        var lift = hover + visual.Z / Dot;
        PlaceBody(visual, shape, pose, turned, lift);
        PlaceShadow(visual, lift);
        ScaleFigure(visual, shape.Breathing);
        ShowMarks(visual);
        ShowAfterimages(ghostPoints, (turned + new Vector2(0, hover * PixelMobArt.DotUnits)) * Object.Scale);
    }

    protected override void OnDisabled() => HideAimMound();

    protected override void OnDestroyed() => aimRoot?.Destroy();

    /// <summary>Turns a rolling body around its middle.</summary>
    /// <param name="offset">What that needs: the picture stands on its foot.</param>
    private void RotateBody(in MobVisual visual, Sprite? pose, out Vector2 offset)
    {
        offset = default;
        var turn = 0f;
        if (visual.Dashing && art!.illustratedRoll && pose != null)
        {
            turn = -visual.RollDistance / (pose.Size.Y / 2);
            var middle = pose.Bounds.Center;
            if (body!.FlipX) middle.X = -middle.X;
            offset = middle - Vector2.Transform(middle, Matrix3x2.CreateRotation(turn));
        }
        body!.Object.Rotation = turn * 180 / MathF.PI;
    }

    private void PlaceBody(in MobVisual visual, in PoseShape shape, Sprite? pose, Vector2 rotationOffset, float lift)
    {
        var depth = art!.illustratedMound != null
            ? (art.illustratedMoundFront != null ? pose : art.illustratedBody)?.Bounds.Top ?? 0
            : ((art.fly ? 10 : 0) + art.bodyDots) * PixelMobArt.DotUnits;
        bodyOffset = new Vector2(shape.OffsetX, lift * PixelMobArt.DotUnits - visual.Hide * depth);
        body!.Object.Position = rotationOffset + bodyOffset;
        body.Object.Scale = new Vector2(1, shape.StretchY);
        var red = Math.Clamp(1.6f * shape.Redness, 0, 1);
        body.Color = new Color(1, 1 - 0.55f * red, 1 - 0.6f * red, visual.Alpha);
        body.Fill = visual.Flash > MinFlash && visual.Hide <= 0 ? Color.White : Color.Clear;
        body.IsEnabled = visual.Hide < 0.98f;
        // What has sunk in is cut off at the ground.
        body.CutOffY = visual.Hide > 0 ? Object.WorldPosition.Y : null;
        FadeMound(visual.Alpha);
    }

    private void PlaceShadow(in MobVisual visual, float lift)
    {
        if (shadow == null) return;
        shadow.Object.Scale = new Vector2(lift > 5 ? 0.6f : 1, 1);
        shadow.Color = Color.White.WithAlpha(visual.Alpha * (1 - visual.Hide));
    }

    private void ScaleFigure(in MobVisual visual, float breathing)
    {
        var hit = visual.Squash > 0 ? MathF.Min(visual.Squash, 1.3f) * MathF.Sin(MathF.Min(visual.Squash, 1) * MathF.PI / 2) : 0;
        var size = (visual.Spawn > 0 ? visual.Spawn : 1) * scale;
        Object.Scale = new Vector2((1 + 0.14f * hit) * (1 + breathing), (1 - 0.16f * hit) * (1 - breathing)) * size;
    }
}
