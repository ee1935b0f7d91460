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
    private const string Figure = "Visual";

    /// <summary>Cells that the picture is wide and high; he and what he holds fit in.</summary>
    private const float Across = 3;

    private const int LeastPixels = 16;

    /// <summary>What of him must be seen, around his feet.</summary>
    private static readonly Rect Body = Rect.FromEdges(-0.35f, 0.2f, 0.35f, 1.1f);
    /// <summary>How clearly he shows through monsters.</summary>
    private const float ThroughFoes = 0.5f;
    /// <summary>What is left of him in the moments of a blink in which he isn't drawn.</summary>
    private const float Blinked = 0.4f;
    /// <summary>He shows through them within a tenth of a second.</summary>
    private const float CoverRate = 10;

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
    private Camera? main, xcam;
    private RenderTarget? rt;
    private MeshView quad = null!;
    private Material mat = null!;
    private HeroBlink? blink;
    /// <summary>How much of the rim is there because of monsters.</summary>
    private float cover;
    private bool hidden;

    /// <summary>A boss who stands before the hero is drawn see-through.</summary>
    public static bool BossSeeThrough { get; private set; }

    /// <summary>How clearly he shows.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            alpha = Math.Clamp(value, 0, 1);
            mat?.Set("_Alpha", alpha);
        }
    }

    protected override int ScriptOrder => ScriptOrders.HeroXray;

    public void Init(GameField f)
    {
        field = f;
        main = f.FieldCamera?.Camera ?? Camera.Main;
        var shader = Shader.Find("Lampwarren/HeroXray");
        var figure = f.Hero?.Object.Find(Figure);
        if (figure == null || main == null || shader == null)
        {
            Log.Warn("[HeroXray] 레이어·카메라·셰이더가 없어 실루엣을 끕니다.");
            IsEnabled = false;
            return;
        }
        blink = f.Hero!.Object.Get<HeroBlink>();
        mat = new Material(shader, "HeroXray");
        Alpha = alpha;
        xcam = new SceneObject("HeroXrayCam", Object).Add<Camera>(c =>
        {
            c.Root = figure;
            c.Order = main.Order - 1;
            c.HalfHeight = Across / 2;
        });
        quad = new SceneObject("HeroXray", Object).Add<MeshView>(q =>
        {
            q.Mesh = Mesh.UnitQuad("HeroXrayQuad");
            q.Material = mat;
            q.Order = DrawOrders.HeroXray;
        });
        quad.Object.Scale = new Vector2(Across);
        EnsureTarget();
    }

    protected override void OnLateUpdate()
    {
        if (xcam == null || main == null) return;
        BossSeeThrough = bossSeeThrough;
        if (field is { Hero: { } hero, World: { } world }) Show(hero.Object.WorldPosition, world);
        Shader.Globals.Set("_XrayRadius", circleRadius);
        Shader.Globals.Set("_XraySoft", MathF.Min(circleSoft, circleRadius));
        Shader.Globals.Set("_XrayMinAlpha", circleMinAlpha);
    }

    private void Show(Vector2 feet, WorldGrid world)
    {
        var (blinks, hides, behind) = (blink is { Blinks: true }, blink is { Hides: true }, FieldDepth.IsBehind(world, feet));
        var step = CoverRate * Clock.Delta;
        cover = IsCovered(feet) ? MathF.Min(cover + step, 1) : MathF.Max(cover - step, 0);
        mat.Set("_Rim", blinks ? 1 : cover);
        mat.Set("_Alpha", MathF.Max(ThroughFoes * cover, hides ? Blinked : behind ? alpha : 0));
        quad.IsEnabled = behind || blinks || cover > 0;
        var center = feet + new Vector2(0, circleLift);
        xcam!.Object.WorldPosition = quad.Object.WorldPosition = center;
        Shader.Globals.Set("_XrayCenter", center);
        xcam.IsEnabled = quad.IsEnabled && !hides;
        if (xcam.IsEnabled || (hides && !hidden)) EnsureTarget();
        // In a moment he isn't there to be filmed: this picture stays until he is back.
        if (hides && !hidden) xcam.RenderToTarget();
        hidden = hides;
    }

    /// <summary>A monster stands or leaps before him.</summary>
    private static bool IsCovered(Vector2 feet)
    {
        var body = Body.Move(feet);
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
        rt?.Dispose();
    }

    /// <summary>The picture never shrinks, or it would be made anew all the time while the view zooms.</summary>
    private void EnsureTarget()
    {
        var size = Math.Max(LeastPixels, (int)MathF.Round(resolution * Across * main!.PixelHeight / (2 * main.HalfHeight)));
        if (rt != null && rt.Width >= size) return;
        rt?.Dispose();
        xcam!.Target = rt = new RenderTarget(size, size, "HeroXray");
        mat.Set("_Hero", rt);
    }
}
