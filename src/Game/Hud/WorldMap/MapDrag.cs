using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>Moves and zooms a map: one finger drags and throws it, two pinch it, the wheel zooms.</summary>
public sealed class MapDrag : UiElement, IPressTarget, IDragTarget, IWheelTarget
{
    /// <summary>By which a notch of the wheel zooms.</summary>
    private const float WheelZoomFactor = 1.25f;
    // What is left after a second: of the speed, of the zoom's way, of the speed that a finger had before.
    private const float ThrowRemainder = 0.005f, ZoomRemainder = 1e-7f, OldSpeedRemainder = 1e-14f;
    private const float MinSpeed = 10;

    /// <summary>In the order in which they went down.</summary>
    private readonly List<(int Id, Vector2 At)> pointers = [];
    private float pinchDistance;
    private Vector2 speed, moved, zoomAt;
    /// <summary>The factor that the map has still to be zoomed by.</summary>
    private float zoomLeft = 1;

    /// <summary>By how many design pixels.</summary>
    public Action<Vector2>? OnDragged { get; set; }

    /// <summary>By which factor, and around which point of this rectangle.</summary>
    public Action<float, Vector2>? OnZoom { get; set; }

    /// <summary>Zooms there within a moment instead of jumping.</summary>
    /// <param name="at">The point of this rectangle that stays where it is.</param>
    public void ZoomSmoothly(float by, Vector2 at)
    {
        speed = default;
        zoomLeft *= by;
        zoomAt = at;
    }

    /// <summary>The map stands still at once.</summary>
    public void Stop() => (speed, moved, zoomLeft) = (default, default, 1);

    public void OnPointerDown(UiPointer pointer)
    {
        Stop();
        UpdatePointer(pointer.Id, pointer.Position);
        if (pointers.Count == 2) pinchDistance = GetPointerDistance();
    }

    public void OnPointerUp(UiPointer pointer) => RemovePointer(pointer);

    public void OnDrag(UiPointer pointer)
    {
        // One that went down on a pin is met here first.
        UpdatePointer(pointer.Id, pointer.Position);
        if (pointers.Count == 1)
        {
            var way = pointer.Delta / Screen.Scale;
            OnDragged?.Invoke(way);
            moved += way;
            return;
        }
        var apart = GetPointerDistance();
        if (pinchDistance > 0 && apart > 0) Zoom(apart / pinchDistance, (pointers[0].At + pointers[1].At) / 2);
        pinchDistance = apart;
    }

    public void OnDragEnd(UiPointer pointer) => RemovePointer(pointer);

    public void OnWheel(UiPointer pointer)
    {
        if (Area.TryGetLocalPoint(pointer.Position, out var local)) ZoomSmoothly(MathF.Pow(WheelZoomFactor, pointer.Wheel), local);
    }

    protected override void OnEnabled()
    {
        pointers.Clear();
        pinchDistance = 0;
        Stop();
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledDelta;
        if (zoomLeft != 1)
        {
            var by = MathF.Abs(MathF.Log(zoomLeft)) < 0.002f ? zoomLeft : MathF.Pow(zoomLeft, 1 - MathF.Pow(ZoomRemainder, time));
            zoomLeft = by == zoomLeft ? 1 : zoomLeft / by;
            OnZoom?.Invoke(by, zoomAt);
        }
        if (pointers.Count > 0 || moved != default)
        {
            // A finger that rests before it lets go doesn't throw.
            if (time > 0) speed = Vector2.Lerp(moved / time, speed, MathF.Pow(OldSpeedRemainder, time));
            moved = default;
        }
        else if (speed != default)
        {
            OnDragged?.Invoke(speed * time);
            speed = speed.Length() < MinSpeed ? default : speed * MathF.Pow(ThrowRemainder, time);
        }
    }

    private void Zoom(float by, Vector2 at)
    {
        if (Area.TryGetLocalPoint(at, out var local)) OnZoom?.Invoke(by, local);
    }

    private float GetPointerDistance() => Vector2.Distance(pointers[0].At, pointers[1].At);

    private void UpdatePointer(int id, Vector2 at)
    {
        for (var i = 0; i < pointers.Count; i++)
        {
            if (pointers[i].Id != id) continue;
            pointers[i] = (id, at);
            return;
        }
        pointers.Add((id, at));
    }

    private void RemovePointer(UiPointer pointer)
    {
        for (var i = pointers.Count - 1; i >= 0; i--)
            if (pointers[i].Id == pointer.Id) pointers.RemoveAt(i);
        if (pointers.Count < 2) pinchDistance = 0;
    }
}
