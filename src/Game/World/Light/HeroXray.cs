using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Light;

/// <summary>Keeps the hero visible behind walls: a second camera films him alone, and its picture lies faintly over them.</summary>
public sealed class HeroXray : Component
{
    private const string Figure = "Visual";

    /// <summary>Cells that the picture is wide and high; he and what he holds fit in.</summary>
    private const float Across = 3;

    private const int LeastPixels = 16;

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
            Enabled = false;
            return;
        }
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
        xcam.Enabled = quad.Enabled = field is { Hero: { } one, World: { } world } && FieldDepth.IsBehind(world, one.Object.WorldPosition);
        if (xcam.Enabled) EnsureTarget();
        if (field?.Hero is { } hero)
        {
            var center = hero.Object.WorldPosition + new Vector2(0, circleLift);
            xcam.Object.WorldPosition = quad.Object.WorldPosition = center;
            Shader.Globals.Set("_XrayCenter", center);
        }
        Shader.Globals.Set("_XrayRadius", circleRadius);
        Shader.Globals.Set("_XraySoft", MathF.Min(circleSoft, circleRadius));
        Shader.Globals.Set("_XrayMinAlpha", circleMinAlpha);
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
