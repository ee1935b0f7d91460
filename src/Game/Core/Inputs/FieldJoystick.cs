using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>
/// A joystick on the screen. It moves to the finger that touches its area, and back to its resting position afterwards. It is hidden
/// while the player uses keys or a gamepad, so that it doesn't cover the field.
/// </summary>
public sealed class FieldJoystick : UiElement, IPressTarget, IDragTarget
{
    private const int NoPointer = -1;

    /// <summary>Position while nobody touches the joystick, in design pixels: x from the middle of the area, y from its lower edge.</summary>
    public Vector2 restPosition = new(0, 284);
    /// <summary>The knob can be moved this many design pixels from the middle of the ring.</summary>
    public float radius = 95;
    /// <summary>Movements of the knob that are shorter than this share of <see cref="radius"/> are ignored.</summary>
    public float deadZone = 0.12f;
    public float idleAlpha = 0.5f;
    public float activeAlpha = 1;

    /// <summary>The ring around the knob.</summary>
    public UiRect stickBase = null!;
    public UiRect knob = null!;
    public FadeGroup? visualGroup;
    /// <summary>Touches in this area control the joystick.</summary>
    public UiRect? area;

    private int pointerId = NoPointer;
    private bool isHidden;
    private Vector2 touchStart;

    /// <summary>True while a finger holds the joystick.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The direction of the knob with the length 1, or zero in the dead zone.</summary>
    public Vector2 Direction { get; private set; }

    protected override void OnCreated()
    {
        area ??= Area;
        area.Resized += () =>
        {
            if (!IsActive) PlaceAtRest();
        };
    }

    protected override void OnEnabled()
    {
        FieldInput.Register(this);
        Release();
    }

    protected override void OnDisabled()
    {
        FieldInput.Unregister(this);
        Release();
    }

    protected override void OnUpdate()
    {
        if (isHidden || IsActive || FieldInput.KeyOrGamepadDirection == Vector2.Zero) return;
        isHidden = true;
        SetOpacity(idleAlpha);
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        if (pointerId != NoPointer || !TryGetPointInArea(pointer, out var touched)) return;
        isHidden = false;
        pointerId = pointer.Id;
        IsActive = true;
        Direction = Vector2.Zero;
        touchStart = touched;
        stickBase.Position = touchStart;
        knob.Position = Vector2.Zero;
        SetOpacity(activeAlpha);
    }

    void IDragTarget.OnDrag(UiPointer pointer)
    {
        if (pointer.Id != pointerId || !TryGetPointInArea(pointer, out var point)) return;
        var offset = point - touchStart;
        var length = offset.Length();
        if (length > radius) offset *= radius / length;
        knob.Position = offset;
        Direction = length > radius * deadZone ? Vector2.Normalize(offset) : Vector2.Zero;
    }

    void IPressTarget.OnPointerUp(UiPointer pointer)
    {
        if (pointer.Id == pointerId) Release();
    }

    /// <summary>Makes the joystick look and steer as if a finger held the knob. Developers use this to film trailers.</summary>
    /// <param name="direction">A vector of length 1.</param>
    internal void SimulateTouch(Vector2 direction)
    {
        (IsActive, isHidden) = (true, false);
        Direction = direction;
        knob.Position = direction * radius * 0.85f;
        SetOpacity(activeAlpha);
    }

    internal void Release()
    {
        pointerId = NoPointer;
        IsActive = false;
        Direction = Vector2.Zero;
        PlaceAtRest();
        knob.Position = Vector2.Zero;
        SetOpacity(idleAlpha);
    }

    private void PlaceAtRest() => stickBase.Position = restPosition - new Vector2(0, area!.Height / 2);

    private void SetOpacity(float alpha)
    {
        if (visualGroup != null) visualGroup.Alpha = isHidden ? 0 : alpha;
    }

    /// <summary>Converts the position of a pointer to a point relative to the middle of the area.</summary>
    private bool TryGetPointInArea(UiPointer pointer, out Vector2 point)
    {
        var mapped = area!.TryGetLocalPoint(pointer.Position, out point);
        point -= area.LocalRect.Center;
        return mapped;
    }
}
