using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field;

/// <summary>Follows the hero, or turns to a point of interest. The view's width in cells depends on the zoom, not on the size of the window.</summary>
public sealed class FieldCamera : Component
{
    /// <summary>How far a shake moves the view at most, in design pixels for each second that the shake still lasts.</summary>
    public const float ShakePx = 22;

    private const float MinZoom = 0.05f;

    /// <summary>How far the centre of the view is above the target, as a share of the view's height.</summary>
    private const float CentreAboveTargetInViewHeights = GameUnits.HeroScreenOffsetRatio;

    public float visibleCellsX = GameUnits.DefaultVisibleCellsX;
    public float zoom = 1;
    /// <summary>How quickly the zoom approaches its target: after t seconds, exp(-rate * t) of the way is left. The next two rates work alike.</summary>
    public float zoomLerp = 6;
    /// <summary>At 0 the camera stays exactly on the target, without easing.</summary>
    public float followLerp;
    public float lookLerp = 4;

    private float shakeTimeLeft, hurtTimeLeft, lookPointBlend;
    private Func<Vector2>? getPointOfInterest;
    private Vector2 lookPoint, positionWithoutShake, shakeOffset;
    private SpriteView? hurtOverlay;

    public Camera Camera { get; private set; } = null!;

    public SceneObject? Target { get; private set; }

    public float Zoom
    {
        get => zoom;
        set
        {
            zoom = ZoomTarget = MathF.Max(value, MinZoom);
            ApplyZoom();
        }
    }

    public float ZoomTarget { get; private set; }

    /// <summary>World units for each design pixel. Sizes that are multiplied by it look the same at any zoom.</summary>
    public float UnitsPerRefPx => ViewWidth / GameUnits.ReferenceWidth;

    private float ViewWidth => visibleCellsX / MathF.Max(zoom, MinZoom);

    public void ZoomTo(float value) => ZoomTarget = MathF.Max(value, MinZoom);

    public void SetTarget(SceneObject? newTarget, bool snap)
    {
        Target = newTarget;
        if (snap) Snap();
    }

    /// <summary>Moves to the target and to the wanted zoom at once, without easing.</summary>
    public void Snap()
    {
        zoom = ZoomTarget;
        ApplyZoom();
        if (Target == null) return;
        Object.WorldPosition = positionWithoutShake = GetViewCentre(Target.WorldPosition);
    }

    /// <summary>Shakes the view for this many seconds, or longer if a longer shake is still running. A longer shake is also stronger.</summary>
    public void Shake(float seconds) => shakeTimeLeft = MathF.Max(shakeTimeLeft, seconds);

    /// <summary>Tints the view red for this many seconds. The tint fades.</summary>
    public void HurtFlash(float seconds) => hurtTimeLeft = MathF.Max(hurtTimeLeft, seconds);

    /// <summary>Turns the view to a point of interest. The function is called in each frame, so the point may move. Null turns the view back.</summary>
    public void Look(Func<Vector2>? getPoint)
    {
        if (getPoint != null && lookPointBlend <= 0) lookPoint = getPoint();
        getPointOfInterest = getPoint;
    }

    /// <summary>Returns the cells in the view, enlarged by a margin on every side.</summary>
    public World.CellRect GetVisibleCells(int margin)
    {
        var view = Camera.View;
        var (low, high) = (GameUnits.WorldToCell(view.Min), GameUnits.WorldToCell(view.Max));
        return new(low.X - margin, low.Y - margin, high.X - low.X + 1 + 2 * margin, high.Y - low.Y + 1 + 2 * margin);
    }

    protected override int LateUpdateOrder => UpdateOrders.CameraLateUpdate;

    protected override void OnCreated()
    {
        Camera = Object.Require<Camera>();
        ZoomTarget = zoom;
        positionWithoutShake = Object.WorldPosition;
        ApplyZoom();
    }

    protected override void OnLateUpdate()
    {
        var dt = Clock.DeltaSeconds;
        zoom += (ZoomTarget - zoom) * GetShareOfRemainingDistance(zoomLerp, dt);
        if (MathF.Abs(ZoomTarget - zoom) < 0.001f) zoom = ZoomTarget;
        // The window may have changed its shape.
        ApplyZoom();
        if (Target == null) return;

        // The camera follows its target, usually the hero, or shows a point of interest.
        var wantedPosition = GetNextViewCentre(GetViewCentre(Target.WorldPosition), dt);
        positionWithoutShake = followLerp > 0 ? Vector2.Lerp(positionWithoutShake, wantedPosition, GetShareOfRemainingDistance(followLerp, dt))
            : wantedPosition;
        UpdateShakeOffset(dt);
        Object.WorldPosition = positionWithoutShake + shakeOffset;
        hurtTimeLeft = MathF.Max(0, hurtTimeLeft - dt);
        UpdateHurtOverlay();
    }

    /// <summary>Returns the share of the remaining way that an easing covers in this time. It doesn't depend on the frame rate.</summary>
    private static float GetShareOfRemainingDistance(float rate, float dt) => Math.Clamp(1 - MathF.Exp(-rate * dt), 0, 1);

    private static Color GetHurtColor(float strength) => new(1, 30 / 255f, 30 / 255f, MathF.Min(1, strength * 1.4f));

    // Transparent up to 250 design pixels from the middle of the view, then more and more opaque up to 800.
    private static Sprite CreateHurtSprite() => FxSprites.Radial(128, static d => Math.Clamp((d * 800 - 250) / 550, 0, 1), Color.White);

    private static float SmoothStep(float progress) => progress * progress * (3 - 2 * progress);

    private Vector2 GetViewCentre(Vector2 point) => point with { Y = point.Y + 2 * Camera.ViewHalfHeight * CentreAboveTargetInViewHeights };

    /// <summary>Turns the view smoothly between the target and a point of interest, and returns its new centre.</summary>
    private Vector2 GetNextViewCentre(Vector2 centreOnTarget, float dt)
    {
        // lookLerp is the speed of two movements: lookPoint follows the point of interest, and lookPointBlend turns the view there or back.
        const float PointFollowFactor = 1.5f, BlendSpeedFactor = 0.4f;
        var wantedBlend = 0f; // 0 for the target, 1 for the point of interest.
        if (getPointOfInterest != null)
        {
            var followShare = Math.Clamp(GetShareOfRemainingDistance(lookLerp, dt) * PointFollowFactor, 0, 1);
            lookPoint += (getPointOfInterest() - lookPoint) * followShare;
            // The callback may have set getPointOfInterest to null. Then the view returns to the target.
            wantedBlend = getPointOfInterest != null ? 1 : 0;
        }
        var maxChange = dt * lookLerp * BlendSpeedFactor;
        lookPointBlend = lookPointBlend < wantedBlend ? MathF.Min(lookPointBlend + maxChange, wantedBlend) : MathF.Max(lookPointBlend - maxChange, wantedBlend);
        return lookPointBlend > 0 ? Vector2.Lerp(centreOnTarget, GetViewCentre(lookPoint), SmoothStep(lookPointBlend)) : centreOnTarget;
    }

    private void UpdateShakeOffset(float dt)
    {
        // While an open screen stops the game, the view keeps still.
        if (dt == 0) return;
        shakeTimeLeft = MathF.Max(0, shakeTimeLeft - dt);
        shakeOffset = Vector2.Zero;
        if (shakeTimeLeft <= 0) return;
        var maxOffset = shakeTimeLeft * ShakePx * UnitsPerRefPx;
        var x = Rand.Visuals.NextFloat(-maxOffset, maxOffset);
        shakeOffset = new Vector2(x, Rand.Visuals.NextFloat(-maxOffset, maxOffset));
    }

    private void ApplyZoom() => Camera.ViewHalfHeight = ViewWidth * 0.5f / MathF.Max(Camera.Aspect, 0.01f);

    private void UpdateHurtOverlay()
    {
        if (hurtTimeLeft <= 0)
        {
            if (hurtOverlay != null) hurtOverlay.IsEnabled = false;
            return;
        }
        hurtOverlay ??= new SceneObject("HurtOverlay", Object).Add<SpriteView>(static s =>
        {
            s.DrawOrder = DrawOrders.HurtFlash;
            s.Sprite = FxSprites.Get("fx-hurt", CreateHurtSprite);
        });
        hurtOverlay.IsEnabled = true;
        // The overlay is 1600 design pixels wide and high, which is larger than the view. Only in a very slim window, it must be higher.
        var size = UnitsPerRefPx * 1600;
        hurtOverlay.Object.Scale = new Vector2(size, MathF.Max(size, 2 * Camera.ViewHalfHeight));
        hurtOverlay.Color = GetHurtColor(hurtTimeLeft);
    }
}
