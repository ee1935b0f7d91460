using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Scrolls content that is taller than the rectangle. Add a <see cref="ClipArea"/> to hide what sticks out.</summary>
public sealed class ScrollView : UiElement, IDragTarget, IWheelTarget
{
    // The share that is left after a second: of the speed after a throw, of the wheel's remaining distance, and of the speed while a
    // finger rests on the screen.
    private const float Slide = 0.06f, Glide = 1e-7f, Rest = 1e-14f;

    // The content stops when it is slower than this, in design pixels per second.
    private const float Slowest = 10;

    private float speed, wheel;
    private bool held;

    /// <summary>The rectangle that is moved. It must be anchored to the top and have its own height.</summary>
    public UiRect? Content
    {
        get;
        set
        {
            if (Running && field != null) field.Resized -= KeepWithin;
            field = value;
            if (Running && field != null) field.Resized += KeepWithin;
        }
    }

    /// <summary>When false, the player can't scroll.</summary>
    public bool Scrolls { get; set; } = true;

    /// <summary>Design pixels per line of the mouse wheel. A notch is three lines.</summary>
    public float Sensitivity { get; set; } = 30;

    /// <summary>Distance by which the content is moved up, from 0 to <see cref="Range"/>.</summary>
    public float Offset
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Range);
            // Move by whole screen pixels. Otherwise pixel art and letters would shimmer while scrolling.
            if (Content != null) Content.Position = Content.Position with { Y = MathF.Round(field * Screen.Scale) / Screen.Scale };
        }
    }

    /// <summary>How much taller the content is than the view.</summary>
    public float Range => MathF.Max((Content?.Height ?? 0) - Area.Height, 0);

    /// <summary>1 at the top, 0 at the bottom. Setting it stops the movement.</summary>
    public float Position
    {
        get => Range > 0 ? 1 - Offset / Range : 1;
        set
        {
            Stop();
            Offset = (1 - value) * Range;
        }
    }

    bool IDragTarget.TakesDrags => CanMove;

    bool IWheelTarget.TakesWheel => CanMove;

    private bool CanMove => Scrolls && Range > 0;

    public void Stop() => speed = wheel = 0;

    void IDragTarget.OnDragBegin(UiPointer pointer)
    {
        held = true;
        Stop();
    }

    void IDragTarget.OnDrag(UiPointer pointer)
    {
        var distance = pointer.Delta.Y / Screen.Scale;
        Offset += distance;
        if (Clock.UnscaledDelta > 0) speed += (distance / Clock.UnscaledDelta - speed) * 0.6f;
    }

    void IDragTarget.OnDragEnd(UiPointer pointer) => held = false;

    void IWheelTarget.OnWheel(UiPointer pointer)
    {
        speed = 0;
        wheel -= pointer.Wheel * 3 * Sensitivity;
    }

    protected override void OnUpdate()
    {
        var elapsed = Clock.UnscaledDelta;
        if (held)
        {
            // A finger that rests before it is lifted doesn't throw the content.
            speed *= MathF.Pow(Rest, elapsed);
            return;
        }
        if (wheel != 0)
        {
            // Less than a pixel is moved at once.
            var distance = MathF.Abs(wheel) < 1 ? wheel : wheel * (1 - MathF.Pow(Glide, elapsed));
            wheel -= distance;
            Offset += distance;
        }
        if (speed == 0) return;
        Offset += speed * elapsed;
        speed = MathF.Abs(speed) < Slowest ? 0 : speed * MathF.Pow(Slide, elapsed);
    }

    protected override void OnEnabled()
    {
        Area.Resized += KeepWithin;
        if (Content != null) Content.Resized += KeepWithin;
    }

    protected override void OnDisabled()
    {
        Area.Resized -= KeepWithin;
        if (Content != null) Content.Resized -= KeepWithin;
        Stop();
        held = false;
    }

    private void KeepWithin() => Offset = Offset;
}
