using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Moves a taller content up and down within its rectangle. Add a <see cref="ClipArea"/> to cut off what stands out.</summary>
public sealed class ScrollView : UiElement, IDragTarget, IWheelTarget
{
    // What is left after a second: of the speed, of the wheel's way, of the speed under a finger at rest.
    private const float Slide = 0.06f, Glide = 1e-7f, Rest = 1e-14f;
    private const float Slowest = 10;

    private float speed, wheel;
    private bool held;

    /// <summary>What is moved: anchored to the top, it says itself how high it is.</summary>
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

    /// <summary>Off, the player can't scroll.</summary>
    public bool Scrolls { get; set; } = true;

    /// <summary>Design pixels for each line of the wheel, of which a notch has three.</summary>
    public float Sensitivity { get; set; } = 30;

    /// <summary>How far the content is moved up, from 0 to <see cref="Range"/>.</summary>
    public float Offset
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Range);
            // On whole pixels: dots and letters would shimmer on the way.
            if (Content != null) Content.Position = Content.Position with { Y = MathF.Round(field * Screen.Scale) / Screen.Scale };
        }
    }

    /// <summary>By how much the content is higher than the view.</summary>
    public float Range => MathF.Max((Content?.Height ?? 0) - Area.Height, 0);

    /// <summary>1 at the top, 0 at the bottom; stops the movement.</summary>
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
        var way = pointer.Delta.Y / Screen.Scale;
        Offset += way;
        if (Clock.UnscaledDelta > 0) speed += (way / Clock.UnscaledDelta - speed) * 0.6f;
    }

    void IDragTarget.OnDragEnd(UiPointer pointer) => held = false;

    void IWheelTarget.OnWheel(UiPointer pointer)
    {
        speed = 0;
        wheel -= pointer.Wheel * 3 * Sensitivity;
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledDelta;
        if (held)
        {
            // A finger that rests before it lets go doesn't throw.
            speed *= MathF.Pow(Rest, time);
            return;
        }
        if (wheel != 0)
        {
            var way = MathF.Abs(wheel) < 1 ? wheel : wheel * (1 - MathF.Pow(Glide, time));
            wheel -= way;
            Offset += way;
        }
        if (speed == 0) return;
        Offset += speed * time;
        speed = MathF.Abs(speed) < Slowest ? 0 : speed * MathF.Pow(Slide, time);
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
