using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Monsters.View;

/// <summary>Shows a monster: its body in the right pose, and the marks around it.</summary>
public sealed partial class PixelMobView : Component
{
    /// <summary>Of a monster without pictures.</summary>
    public const float UsualHeight = 0.9f;

    private const float Px = 1 / GameUnits.HtmlCellPx;
    private const float FlashFrom = 0.35f;
    private const int FlyDots = 8;

    public PixelMobArt? art;
    public SpriteView? body, shadow, mark;
    public SceneObject? hpBar;
    public SpriteView? hpBg, hpLag, hpFill;
    public Sprite? eliteCrownSprite;

    private bool elite;
    private float scale = 1;
    /// <summary>Where the body stands, whether it rolls or not.</summary>
    private Vector2 foot;

    public PixelMobArt? Art => art;

    public float Height => art?.VisualHeight(elite) ?? UsualHeight;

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
        foreach (var ghost in ghosts) ghost.IsEnabled = false;
        if (crown != null) crown.IsEnabled = false;
        SetMound(false, 0, default, default);
        HideAimMound();
    }

    public void Render(in MobVisual v, List<Vector3> ghostPoints)
    {
        if (art == null || body == null) return;
        var pose = Choose(v, out var shape);
        body.Sprite = pose;
        body.FlipX = art.face != 0 && v.Dir != art.face;
        Roll(v, pose, out var turned);
        var hover = art.fly ? FlyDots + 2 * v.Age.GetWave(4) - (v.Dashing ? 5 : 0) : 0;
        var lift = hover + v.Z / Dot;
        PlaceBody(v, shape, pose, turned, lift);
        PutShadow(v, lift);
        Squash(v, shape.Breath);
        ShowMarks(v);
        ShowGhosts(ghostPoints, (turned + new Vector2(0, hover * PixelMobArt.DotUnits)) * Object.Scale);
    }

    protected override void OnDisabled() => HideAimMound();

    protected override void OnDestroyed() => aim?.Destroy();

    /// <summary>Turns a rolling body around its middle.</summary>
    /// <param name="shift">What that needs: the picture stands on its foot.</param>
    private void Roll(in MobVisual v, Sprite? pose, out Vector2 shift)
    {
        shift = default;
        var turn = 0f;
        if (v.Dashing && art!.illustratedRoll && pose != null)
        {
            turn = -v.RollDistance / (pose.Size.Y / 2);
            var middle = pose.Bounds.Center;
            if (body!.FlipX) middle.X = -middle.X;
            shift = middle - Vector2.Transform(middle, Matrix3x2.CreateRotation(turn));
        }
        body!.Object.Rotation = turn * 180 / MathF.PI;
    }

    private void PlaceBody(in MobVisual v, in Shape shape, Sprite? pose, Vector2 turned, float lift)
    {
        var depth = art!.illustratedMound != null
            ? (art.illustratedMoundFront != null ? pose : art.illustratedBody)?.Bounds.Top ?? 0
            : ((art.fly ? 10 : 0) + art.bodyDots) * PixelMobArt.DotUnits;
        foot = new Vector2(shape.X, lift * PixelMobArt.DotUnits - v.Hide * depth);
        body!.Object.Position = turned + foot;
        body.Object.Scale = new Vector2(1, shape.Stretch);
        var red = Math.Clamp(1.6f * shape.Red, 0, 1);
        body.Color = new Color(1, 1 - 0.55f * red, 1 - 0.6f * red, v.Alpha);
        body.Fill = v.White > FlashFrom && v.Hide <= 0 ? Color.White : Color.Clear;
        body.IsEnabled = v.Hide < 0.98f;
        // What has sunk in is cut off at the ground.
        body.CutOffY = v.Hide > 0 ? Object.WorldPosition.Y : null;
        FadeMound(v.Alpha);
    }

    private void PutShadow(in MobVisual v, float lift)
    {
        if (shadow == null) return;
        shadow.Object.Scale = new Vector2(lift > 5 ? 0.6f : 1, 1);
        shadow.Color = Color.White.WithAlpha(v.Alpha * (1 - v.Hide));
    }

    private void Squash(in MobVisual v, float breath)
    {
        var hit = v.Squash > 0 ? MathF.Min(v.Squash, 1.3f) * MathF.Sin(MathF.Min(v.Squash, 1) * MathF.PI / 2) : 0;
        var size = (v.Spawn > 0 ? v.Spawn : 1) * scale;
        Object.Scale = new Vector2((1 + 0.14f * hit) * (1 + breath), (1 - 0.16f * hit) * (1 - breath)) * size;
    }
}
