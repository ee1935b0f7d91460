using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Scrolls content that is taller than the rectangle. Add a <see cref="ClipArea"/> to hide what sticks out.</summary>
public sealed class ScrollView : UiElement, IDragTarget, IWheelTarget
{
    // Scrolling slows down smoothly. These shares of the speed or of the remaining distance are left after a second.
    private const float SpeedShareAfterOneSecond = 0.06f;
    private const float WheelDistanceShareAfterOneSecond = 1e-7f;
    private const float HeldSpeedShareAfterOneSecond = 1e-14f;

    // The content stops when it is slower than this, in design pixels per second.
    private const float MinSpeedPxPerSecond = 10;

    private float speedPxPerSecond, remainingWheelDistancePx;
    private bool isHeld;

    /// <summary>The rectangle that is moved. It must be anchored to the top of the view, and not change its height with the view.</summary>
    public UiRect? Content
    {
        get;
        set
        {
            if (IsRunning && field != null) field.Resized -= LimitOffset;
            field = value;
            if (IsRunning && field != null) field.Resized += LimitOffset;
        }
    }

    public bool CanScroll { get; set; } = true;

    /// <summary>Design pixels per line. A notch of the mouse wheel scrolls three lines.</summary>
    public float WheelScrollPxPerLine { get; set; } = 30;

    /// <summary>Distance by which the content is moved up, from 0 to <see cref="MaxScrolledPx"/>.</summary>
    public float ScrolledPx
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, MaxScrolledPx);
            // Move by whole screen pixels. Otherwise pixel art and letters would shimmer while scrolling.
            if (Content != null)
                Content.Position = Content.Position with { Y = MathF.Round(field * Screen.PixelsPerDesignPixel) / Screen.PixelsPerDesignPixel };
        }
    }

    /// <summary>How much taller the content is than the view.</summary>
    public float MaxScrolledPx => MathF.Max((Content?.Height ?? 0) - Area.Height, 0);

    /// <summary>1 at the top, 0 at the bottom. Setting it stops the movement.</summary>
    public float PositionShareFromBottom
    {
        get => MaxScrolledPx > 0 ? 1 - ScrolledPx / MaxScrolledPx : 1;
        set
        {
            Stop();
            ScrolledPx = (1 - value) * MaxScrolledPx;
        }
    }

    bool IDragTarget.CanDrag => CanScrollNow;

    bool IWheelTarget.CanUseWheel => CanScrollNow;

    private bool CanScrollNow => CanScroll && MaxScrolledPx > 0;

    public void Stop() => speedPxPerSecond = remainingWheelDistancePx = 0;

    void IDragTarget.OnDragBegin(UiPointer pointer)
    {
        isHeld = true;
        Stop();
    }

    void IDragTarget.OnDrag(UiPointer pointer)
    {
        var distance = pointer.Movement.Y / Screen.PixelsPerDesignPixel;
        ScrolledPx += distance;
        if (Clock.UnscaledDeltaSeconds > 0) speedPxPerSecond += (distance / Clock.UnscaledDeltaSeconds - speedPxPerSecond) * 0.6f;
    }

    void IDragTarget.OnDragEnd(UiPointer pointer) => isHeld = false;

    void IWheelTarget.OnWheel(UiPointer pointer)
    {
        speedPxPerSecond = 0;
        remainingWheelDistancePx -= pointer.WheelNotches * 3 * WheelScrollPxPerLine;
    }

    protected override void OnUpdate()
    {
        var elapsed = Clock.UnscaledDeltaSeconds;
        if (isHeld)
        {
            // A finger that rests before it is lifted doesn't throw the content.
            speedPxPerSecond *= MathF.Pow(HeldSpeedShareAfterOneSecond, elapsed);
            return;
        }
        if (remainingWheelDistancePx != 0)
        {
            // The wheel moves the content more and more slowly. If less than a pixel is left, move all of it in this frame.
            var shareToMove = MathF.Abs(remainingWheelDistancePx) < 1 ? 1 : 1 - MathF.Pow(WheelDistanceShareAfterOneSecond, elapsed);
            var distance = remainingWheelDistancePx * shareToMove;
            remainingWheelDistancePx -= distance;
            ScrolledPx += distance;
        }
        // After the player has thrown the content, it moves on and gets slower.
        if (speedPxPerSecond == 0) return;
        ScrolledPx += speedPxPerSecond * elapsed;
        speedPxPerSecond = MathF.Abs(speedPxPerSecond) < MinSpeedPxPerSecond ? 0 : speedPxPerSecond * MathF.Pow(SpeedShareAfterOneSecond, elapsed);
    }

    protected override void OnEnabled()
    {
        Area.Resized += LimitOffset;
        if (Content != null) Content.Resized += LimitOffset;
    }

    protected override void OnDisabled()
    {
        Area.Resized -= LimitOffset;
        if (Content != null) Content.Resized -= LimitOffset;
        Stop();
        isHeld = false;
    }

    private void LimitOffset() => ScrolledPx = ScrolledPx; // The setter limits it.
}
