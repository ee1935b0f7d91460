using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Light;

/// <summary>
/// Keeps the hero visible: a second camera films him alone, and its picture lies faintly over walls that cover him. Over
/// monsters before him, and while he blinks, a bright rim shows where he is.
/// </summary>
public sealed class HeroXray : Component
{
    private const string HeroVisualName = "Visual";

    /// <summary>Cells that the picture is wide and high; he and what he holds fit in.</summary>
    private const float PictureSize = 3;

    private const int MinPictureSizePx = 16;

    /// <summary>What of him must be seen, around his feet.</summary>
    private static readonly Rect BodyArea = Rect.FromEdges(-0.35f, 0.2f, 0.35f, 1.1f);
    /// <summary>How clearly he shows through monsters.</summary>
    private const float AlphaBehindMonsters = 0.5f;
    /// <summary>What is left of him in the moments of a blink in which he isn't drawn.</summary>
    private const float AlphaWhileInvisible = 0.4f;
    /// <summary>He shows through them within a tenth of a second.</summary>
    private const float CoverFadeRate = 10;

    private static readonly StaticReset Resets = new(() => BossSeeThrough = false);

    public float alpha = 0.1f;
    /// <summary>Pixels of the picture for each one of the screen.</summary>
    public float resolution = 1;
    public bool bossSeeThrough = true;
    /// <summary>He shows best in a circle around him, in world units.</summary>
    public float circleRadius = 0.9f, circleSoft = 0.4f;
    /// <summary>What is left of him outside the circle.</summary>
    public float circleMinAlpha = 0.5f;
    /// <summary>How far above his feet the circle's middle is.</summary>
    public float circleLift = 0.5f;

    private GameField? field;
    private Camera? fieldCamera, heroCamera;
    private RenderTarget? heroPicture;
    private MeshView quad = null!;
    private Material material = null!;
    private HeroBlink? blink;
    /// <summary>How much of the rim is there because of monsters.</summary>
    private float monsterCover;
    private bool wasInvisible;

    /// <summary>A boss who stands before the hero is drawn see-through.</summary>
    public static bool BossSeeThrough { get; private set; }

    /// <summary>How clearly he shows.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            alpha = Math.Clamp(value, 0, 1);
            material?.Set("_Alpha", alpha);
        }
    }

    protected override int ScriptOrder => ScriptOrders.HeroXray;

    public void Init(GameField gameField)
    {
        field = gameField;
        fieldCamera = gameField.FieldCamera?.Camera ?? Camera.Main;
        var shader = Shader.Find("Lampwarren/HeroXray");
        var figure = gameField.Hero?.Object.Find(HeroVisualName);
        if (figure == null || fieldCamera == null || shader == null)
        {
            Log.Warn("[HeroXray] 레이어·카메라·셰이더가 없어 실루엣을 끕니다.");
            IsEnabled = false;
            return;
        }
        blink = gameField.Hero!.Object.Get<HeroBlink>();
        material = new Material(shader, "HeroXray");
        Alpha = alpha;
        heroCamera = new SceneObject("HeroXrayCam", Object).Add<Camera>(c =>
        {
            c.Root = figure;
            c.Order = fieldCamera.Order - 1;
            c.HalfHeight = PictureSize / 2;
        });
        quad = new SceneObject("HeroXray", Object).Add<MeshView>(q =>
        {
            q.Mesh = Mesh.UnitQuad("HeroXrayQuad");
            q.Material = material;
            q.Order = DrawOrders.HeroXray;
        });
        quad.Object.Scale = new Vector2(PictureSize);
        EnsureTarget();
    }

    protected override void OnLateUpdate()
    {
        if (heroCamera == null || fieldCamera == null) return;
        BossSeeThrough = bossSeeThrough;
        if (field is { Hero: { } hero, World: { } world }) UpdatePicture(hero.Object.WorldPosition, world);
        Shader.Globals.Set("_XrayRadius", circleRadius);
        Shader.Globals.Set("_XraySoft", MathF.Min(circleSoft, circleRadius));
        Shader.Globals.Set("_XrayMinAlpha", circleMinAlpha);
    }

    private void UpdatePicture(Vector2 feet, WorldGrid world)
    {
        var (blinks, hides, behind) = (blink is { Blinks: true }, blink is { Hides: true }, FieldDepth.IsBehind(world, feet));
        var step = CoverFadeRate * Clock.Delta;
        monsterCover = IsCoveredByMonster(feet) ? MathF.Min(monsterCover + step, 1) : MathF.Max(monsterCover - step, 0);
        material.Set("_Rim", blinks ? 1 : monsterCover);
        material.Set("_Alpha", MathF.Max(AlphaBehindMonsters * monsterCover, hides ? AlphaWhileInvisible : behind ? alpha : 0));
        quad.IsEnabled = behind || blinks || monsterCover > 0;
        var center = feet + new Vector2(0, circleLift);
        heroCamera!.Object.WorldPosition = quad.Object.WorldPosition = center;
        Shader.Globals.Set("_XrayCenter", center);
        heroCamera.IsEnabled = quad.IsEnabled && !hides;
        if (heroCamera.IsEnabled || (hides && !wasInvisible)) EnsureTarget();
        // In a moment he isn't there to be filmed: this picture stays until he is back.
        if (hides && !wasInvisible) heroCamera.RenderToTarget();
        wasInvisible = hides;
    }

    /// <summary>A monster stands or leaps before him.</summary>
    private static bool IsCoveredByMonster(Vector2 feet)
    {
        var body = BodyArea.Move(feet);
        for (var i = 0; i < Foes.All.Count; i++)
        {
            if (Foes.All[i] is not Monster { Under: false } foe || foe.Position.Y >= feet.Y) continue;
            var (at, half) = (foe.Position, foe.Radius);
            if (body.Overlaps(new Rect(at.X - half, at.Y + foe.Z, 2 * half, foe.Height))) return true;
        }
        return false;
    }

    protected override void OnDestroyed()
    {
        BossSeeThrough = false;
        heroPicture?.Dispose();
    }

    /// <summary>The picture never shrinks, or it would be made anew all the time while the view zooms.</summary>
    private void EnsureTarget()
    {
        var size = Math.Max(MinPictureSizePx, (int)MathF.Round(resolution * PictureSize * fieldCamera!.PixelHeight / (2 * fieldCamera.HalfHeight)));
        if (heroPicture != null && heroPicture.Width >= size) return;
        heroPicture?.Dispose();
        heroCamera!.Target = heroPicture = new RenderTarget(size, size, "HeroXray");
        material.Set("_Hero", heroPicture);
    }
}
