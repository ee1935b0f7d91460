using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field;

/// <summary>
/// Follows the hero, or turns to something worth a look; shakes, and reddens when he is hurt. The picture is always the
/// same number of cells wide.
/// </summary>
public sealed class FieldCamera : Component
{
    /// <summary>Design pixels that the picture shakes for each second of shaking left.</summary>
    public const float ShakePx = 22;

    private const float LeastZoom = 0.05f;

    /// <summary>How far above its target the view's middle stands, as a share of the view's height.</summary>
    private const float AboveTarget = GameUnits.HeroScreenOffsetRatio;

    public float visibleCellsX = GameUnits.DefaultVisibleCellsX;
    public float zoom = 1;
    /// <summary>Rates for each second.</summary>
    public float zoomLerp = 6;
    /// <summary>0 stays exactly on the target.</summary>
    public float followLerp;
    public float lookLerp = 4;

    private float shake, hurt, lookBlend;
    private Func<Vector2>? look;
    private Vector2 lookAt, basePosition, shaken;
    private SpriteView? hurtOverlay;

    public Camera Camera { get; private set; } = null!;

    public SceneObject? Target { get; private set; }

    public float Zoom
    {
        get => zoom;
        set
        {
            zoom = ZoomTarget = MathF.Max(value, LeastZoom);
            ApplySize();
        }
    }

    /// <summary>What the zoom is on its way to.</summary>
    public float ZoomTarget { get; private set; }

    /// <summary>World units for each design pixel: what is sized by it looks the same at any zoom.</summary>
    public float UnitsPerRefPx => CellsAcross / GameUnits.ReferenceWidth;

    private float CellsAcross => visibleCellsX / MathF.Max(zoom, LeastZoom);

    public void ZoomTo(float value) => ZoomTarget = MathF.Max(value, LeastZoom);

    public void SetTarget(SceneObject? newTarget, bool snap)
    {
        Target = newTarget;
        if (snap) Snap();
    }

    /// <summary>Jumps to where it would go.</summary>
    public void Snap()
    {
        zoom = ZoomTarget;
        ApplySize();
        if (Target == null) return;
        Object.WorldPosition = basePosition = Above(Target.WorldPosition);
    }

    /// <summary>In seconds; a running shake that is stronger stays.</summary>
    public void Shake(float amount) => shake = MathF.Max(shake, amount);

    public void HurtFlash(float amount) => hurt = MathF.Max(hurt, amount);

    /// <summary>Turns the view to a point of interest; null turns it back to the target.</summary>
    public void Look(Func<Vector2>? at)
    {
        if (at != null && lookBlend <= 0) lookAt = at();
        look = at;
    }

    /// <summary>The cells on the screen and so many more on every side.</summary>
    public World.CellRect GetVisibleCells(int margin)
    {
        var view = Camera.View;
        var (low, high) = (GameUnits.WorldToCell(view.Min), GameUnits.WorldToCell(view.Max));
        return new(low.X - margin, low.Y - margin, high.X - low.X + 1 + 2 * margin, high.Y - low.Y + 1 + 2 * margin);
    }

    protected override int LateUpdateOrder => ScriptOrders.CameraLateUpdate;

    protected override void OnCreated()
    {
        Camera = Object.Require<Camera>();
        ZoomTarget = zoom;
        basePosition = Object.WorldPosition;
        ApplySize();
    }

    protected override void OnLateUpdate()
    {
        var dt = Clock.Delta;
        zoom += (ZoomTarget - zoom) * Share(zoomLerp, dt);
        if (MathF.Abs(ZoomTarget - zoom) < 0.001f) zoom = ZoomTarget;
        // Also takes up a window that changed its shape.
        ApplySize();
        if (Target == null) return;

        var wanted = Turned(Above(Target.WorldPosition), dt);
        basePosition = followLerp > 0 ? Vector2.Lerp(basePosition, wanted, Share(followLerp, dt)) : wanted;
        Object.WorldPosition = basePosition + Shaken(dt);
        hurt = MathF.Max(0, hurt - dt);
        ShowHurt();
    }

    /// <summary>How much of the way an easing goes in this time, the same at any frame rate.</summary>
    private static float Share(float rate, float dt) => Math.Clamp(1 - MathF.Exp(-rate * dt), 0, 1);

    private static Color Hurt(float strength) => new(1, 30 / 255f, 30 / 255f, MathF.Min(1, strength * 1.4f));

    private static Sprite MakeHurt() => FxSprites.Radial(128, static d => Math.Clamp((d * 800 - 250) / 550, 0, 1), Color.White);

    private Vector2 Above(Vector2 point) => point with { Y = point.Y + 2 * Camera.HalfHeight * AboveTarget };

    private Vector2 Turned(Vector2 wanted, float dt)
    {
        var goal = 0f;
        if (look != null)
        {
            lookAt += (look() - lookAt) * Math.Clamp(Share(lookLerp, dt) * 1.5f, 0, 1);
            // The call may have ended the look.
            goal = look != null ? 1 : 0;
        }
        var step = dt * lookLerp * 0.4f;
        lookBlend = lookBlend < goal ? MathF.Min(lookBlend + step, goal) : MathF.Max(lookBlend - step, goal);
        return lookBlend > 0 ? Vector2.Lerp(wanted, Above(lookAt), lookBlend * lookBlend * (3 - 2 * lookBlend)) : wanted;
    }

    private Vector2 Shaken(float dt)
    {
        // Behind an open window nothing trembles.
        if (dt == 0) return shaken;
        shake = MathF.Max(0, shake - dt);
        if (shake <= 0) return shaken = Vector2.Zero;
        var reach = shake * ShakePx * UnitsPerRefPx;
        var x = Rand.Looks.NextFloat(-reach, reach);
        return shaken = new Vector2(x, Rand.Looks.NextFloat(-reach, reach));
    }

    private void ApplySize() => Camera.HalfHeight = CellsAcross * 0.5f / MathF.Max(Camera.Aspect, 0.01f);

    private void ShowHurt()
    {
        if (hurt <= 0)
        {
            if (hurtOverlay != null) hurtOverlay.IsEnabled = false;
            return;
        }
        hurtOverlay ??= new SceneObject("HurtOverlay", Object).Add<SpriteView>(static s =>
        {
            s.Order = DrawOrders.HurtFlash;
            s.Sprite = FxSprites.Get("fx-hurt", MakeHurt);
        });
        hurtOverlay.IsEnabled = true;
        // The slimmest windows are higher than that.
        var across = UnitsPerRefPx * 1600;
        hurtOverlay.Object.Scale = new Vector2(across, MathF.Max(across, 2 * Camera.HalfHeight));
        hurtOverlay.Color = Hurt(hurt);
    }
}
