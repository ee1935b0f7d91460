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
/// Keeps the hero visible where something covers him. A second camera draws only him, and the result is shown faintly over the walls
/// in front of him. Where a monster covers him, and while he blinks after a hit, a bright outline shows where he is.
/// </summary>
public sealed class HeroXray : Component
{
    private const string HeroVisualName = "Visual";

    // Width and height of the second camera's view. The hero and what he holds fit into it.
    private const float ViewSizeCells = 3;

    private const int MinTextureSizePx = 16;

    /// <summary>The hero counts as covered when a monster overlaps this area. It is relative to his feet.</summary>
    private static readonly Rect BodyArea = Rect.FromEdges(-0.35f, 0.2f, 0.35f, 1.1f);
    /// <summary>Opacity of the hero where a monster covers him.</summary>
    private const float AlphaBehindMonsters = 0.5f;
    /// <summary>While the hero blinks, he changes between fully visible and this opacity.</summary>
    private const float BlinkingHeroMinAlpha = 0.4f;
    private const float OutlineFadePerSecond = 10;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => BossSeeThrough = false);

    public float alpha = 0.1f;
    /// <summary>Pixels of the hero's texture for each pixel of the screen.</summary>
    public float resolution = 1;
    public bool bossSeeThrough = true;
    // When a wall covers the hero, he is shown most clearly in a circle with a soft edge. circleMinAlpha is the share of his opacity that is left outside it,
    // and circleLift the height of its centre above his feet. Lengths are world units.
    public float circleRadius = 0.9f, circleSoft = 0.4f;
    public float circleMinAlpha = 0.5f;
    public float circleLift = 0.5f;

    private GameField? field;
    private Camera? fieldCamera, heroCamera;
    private RenderTarget? heroTexture;
    private MeshView heroQuad = null!;
    private Material material = null!;
    private HeroBlink? blink;
    /// <summary>Visibility of the hero's outline while a monster covers him, 0 to 1.</summary>
    private float outlineVisibility;
    private bool wasInvisible;

    /// <summary>Whether a boss in front of the hero is drawn transparent.</summary>
    public static bool BossSeeThrough { get; private set; }

    /// <summary>Opacity of the hero behind walls, 0 to 1.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            alpha = Math.Clamp(value, 0, 1);
            material?.Set("_Alpha", alpha);
        }
    }

    protected override int UpdateOrder => UpdateOrders.HeroXray;

    public void Init(GameField gameField)
    {
        // A second camera draws only the hero into a texture, and a rectangle shows this texture over everything else.
        field = gameField;
        fieldCamera = gameField.FieldCamera?.Camera ?? Camera.Main;
        var shader = Shader.Find("Lampwarren/HeroXray");
        var figure = gameField.Hero?.Object.Find(HeroVisualName);
        if (figure == null || fieldCamera == null || shader == null)
        {
            // "There is no layer, camera or shader, so the silhouette is off."
            Log.Warn("[HeroXray] 레이어·카메라·셰이더가 없어 실루엣을 끕니다.");
            IsEnabled = false;
            return;
        }
        blink = gameField.Hero!.Object.Get<HeroBlink>();
        material = new Material(shader, "HeroXray");
        // Setting this property to its own value passes it on to the new material.
        Alpha = alpha;
        heroCamera = new SceneObject("HeroXrayCam", Object).Add<Camera>(c =>
        {
            c.RootToDraw = figure;
            c.RenderOrder = fieldCamera.RenderOrder - 1;
            c.ViewHalfHeight = ViewSizeCells / 2;
        });
        heroQuad = new SceneObject("HeroXray", Object).Add<MeshView>(q =>
        {
            q.Mesh = Mesh.CreateUnitQuad("HeroXrayQuad");
            q.Material = material;
            q.DrawOrder = DrawOrders.HeroXray;
        });
        heroQuad.Object.Scale = new Vector2(ViewSizeCells);
        EnsureRenderTarget();
    }

    protected override void OnLateUpdate()
    {
        if (heroCamera == null || fieldCamera == null) return;
        // Bosses read this static property. If it is true, a boss is drawn transparent where it covers the hero. Copy the setting in each frame, because it
        // may change while the game runs.
        BossSeeThrough = bossSeeThrough;
        // The image of the hero is clearest in a circle around him, which has a soft edge.
        if (field is { Hero: { } hero, World: { } world }) UpdateHeroImage(hero.Object.WorldPosition, world);
        Shader.Globals.Set("_XrayRadius", circleRadius);
        Shader.Globals.Set("_XraySoft", MathF.Min(circleSoft, circleRadius));
        Shader.Globals.Set("_XrayMinAlpha", circleMinAlpha);
    }

    private void UpdateHeroImage(Vector2 feet, WorldGrid world)
    {
        // The hero's camera takes an image of him alone, and a rectangle shows it over everything else. This is needed in three cases: a wall
        // covers him, a monster covers him, or he blinks after a hit, which means that he is invisible again and again for a moment.
        var (isBlinking, isInvisible) = (blink is { IsBlinking: true }, blink is { IsHiddenByBlink: true });
        var isBehindWall = FieldDepth.IsBehindWall(world, feet);
        // The outline fades in within a tenth of a second while a monster covers him, and out afterwards.
        var fadeStep = OutlineFadePerSecond * Clock.DeltaSeconds;
        outlineVisibility = IsCoveredByMonster(feet) ? MathF.Min(outlineVisibility + fadeStep, 1) : MathF.Max(outlineVisibility - fadeStep, 0);
        // _Rim is the strength of the bright outline, _Alpha the opacity of the whole image.
        material.Set("_Rim", isBlinking ? 1 : outlineVisibility);
        material.Set("_Alpha", GetImageOpacity(isBehindWall, isInvisible));
        heroQuad.IsEnabled = isBehindWall || isBlinking || outlineVisibility > 0;

        var heroCenter = feet + new Vector2(0, circleLift);
        heroCamera!.Object.WorldPosition = heroQuad.Object.WorldPosition = heroCenter;
        Shader.Globals.Set("_XrayCenter", heroCenter);
        // While the hero is invisible, the texture keeps his last image, because a new one would be empty.
        heroCamera.IsEnabled = heroQuad.IsEnabled && !isInvisible;
        if (heroCamera.IsEnabled) EnsureRenderTarget();
        // HeroBlink hides the hero only after this method. So the first frame in which he is invisible can still render his last image.
        if (isInvisible && !wasInvisible) RenderLastVisibleImage();
        wasInvisible = isInvisible;
    }

    private void RenderLastVisibleImage()
    {
        EnsureRenderTarget();
        heroCamera!.RenderToTarget();
    }

    private float GetImageOpacity(bool isBehindWall, bool isInvisible)
    {
        var opacityBehindMonster = AlphaBehindMonsters * outlineVisibility;
        if (isInvisible) return MathF.Max(opacityBehindMonster, BlinkingHeroMinAlpha);
        return isBehindWall ? MathF.Max(opacityBehindMonster, alpha) : opacityBehindMonster;
    }

    private static bool IsCoveredByMonster(Vector2 feet)
    {
        var body = BodyArea.Move(feet);
        for (var i = 0; i < Enemies.All.Count; i++)
        {
            // Figures farther up are behind the hero, and those underground can't be seen.
            if (Enemies.All[i] is not Monster { IsUnderground: false } enemy || enemy.Position.Y >= feet.Y) continue;
            var (position, radius) = (enemy.Position, enemy.Radius);
            if (body.Overlaps(new Rect(position.X - radius, position.Y + enemy.Z, 2 * radius, enemy.Height))) return true;
        }
        return false;
    }

    protected override void OnDestroyed()
    {
        BossSeeThrough = false;
        heroTexture?.Dispose();
    }

    private void EnsureRenderTarget()
    {
        // The hero needs as many pixels as the field's camera uses for an area of this size. That camera shows 2 * ViewHalfHeight cells from bottom to top. The
        // texture never shrinks, otherwise it would be created again and again while the view zooms.
        var size = Math.Max(MinTextureSizePx, (int)MathF.Round(resolution * ViewSizeCells * fieldCamera!.PixelHeight / (2 * fieldCamera.ViewHalfHeight)));
        if (heroTexture != null && heroTexture.Width >= size) return;
        heroTexture?.Dispose();
        heroCamera!.Target = heroTexture = new RenderTarget(size, size, "HeroXray");
        material.Set("_Hero", heroTexture);
    }
}
