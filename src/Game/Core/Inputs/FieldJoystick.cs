using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>
/// The floating joystick: it comes to the finger that touches its area and rests at its place otherwise. Who steers by keys or
/// a gamepad doesn't need it, and sees the field instead.
/// </summary>
public sealed class FieldJoystick : UiElement, IPressTarget, IDragTarget
{
    private const int Nobody = -1;

    /// <summary>x from the middle of the area, y from its lower edge.</summary>
    public Vector2 restPosition = new(0, 284);
    public float radius = 95;
    public float deadZone = 0.12f;
    public float idleAlpha = 0.5f;
    public float activeAlpha = 1;

    public UiRect stickBase = null!;
    public UiRect knob = null!;
    public FadeGroup? visualGroup;
    public UiRect? area;

    private int pointerId = Nobody;
    private bool unneeded;
    private Vector2 origin;

    public bool IsActive { get; private set; }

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
        if (unneeded || IsActive || FieldInput.Axes == Vector2.Zero) return;
        unneeded = true;
        Show(idleAlpha);
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        if (pointerId != Nobody || !FromMiddle(pointer, out var touched)) return;
        unneeded = false;
        pointerId = pointer.Id;
        IsActive = true;
        Direction = Vector2.Zero;
        origin = touched;
        stickBase.Position = origin;
        knob.Position = Vector2.Zero;
        Show(activeAlpha);
    }

    void IDragTarget.OnDrag(UiPointer pointer)
    {
        if (pointer.Id != pointerId || !FromMiddle(pointer, out var point)) return;
        var offset = point - origin;
        var length = offset.Length();
        if (length > radius) offset *= radius / length;
        knob.Position = offset;
        Direction = length > radius * deadZone ? Vector2.Normalize(offset) : Vector2.Zero;
    }

    void IPressTarget.OnPointerUp(UiPointer pointer)
    {
        if (pointer.Id == pointerId) Release();
    }

    /// <summary>For films: looks and steers as if a finger held the knob.</summary>
    /// <param name="direction">1 long.</param>
    internal void Lead(Vector2 direction)
    {
        (IsActive, unneeded) = (true, false);
        Direction = direction;
        knob.Position = direction * radius * 0.85f;
        Show(activeAlpha);
    }

    internal void Release()
    {
        pointerId = Nobody;
        IsActive = false;
        Direction = Vector2.Zero;
        PlaceAtRest();
        knob.Position = Vector2.Zero;
        Show(idleAlpha);
    }

    private void PlaceAtRest() => stickBase.Position = restPosition - new Vector2(0, area!.Height / 2);

    private void Show(float alpha)
    {
        if (visualGroup != null) visualGroup.Alpha = unneeded ? 0 : alpha;
    }

    private bool FromMiddle(UiPointer pointer, out Vector2 point)
    {
        var mapped = area!.TryGetLocalPoint(pointer.Position, out point);
        point -= area.LocalRect.Center;
        return mapped;
    }
}
