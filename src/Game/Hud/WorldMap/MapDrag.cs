using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>Moves and zooms a map. One finger drags or throws it, two fingers zoom it, and so does the mouse wheel.</summary>
public sealed class MapDrag : UiElement, IPressTarget, IDragTarget, IWheelTarget
{
    private const float WheelZoomFactor = 1.25f;
    /// <summary>Share of a thrown map's speed that is left after one second.</summary>
    private const float ThrowSpeedShareAfterOneSecond = 0.005f;
    /// <summary>Share of an animated zoom that is left after one second.</summary>
    private const float PendingZoomShareAfterOneSecond = 1e-7f;
    /// <summary>The velocity of a finger is smoothed: earlier velocities count, too, but their weight halves every 0.02 seconds.</summary>
    private const float OldVelocityWeightAfterOneSecond = 1e-14f;
    /// <summary>A thrown map stops below this speed, in design pixels a second.</summary>
    private const float MinThrowSpeedPxPerSecond = 10;

    /// <summary>Fingers on the map, in the order in which they touched it.</summary>
    private readonly List<(int Id, Vector2 At)> pointers = [];
    private float pinchDistance;
    private Vector2 velocity, movedSinceUpdate, zoomCenter;
    /// <summary>Factor by which the map still has to be zoomed.</summary>
    private float pendingZoomFactor = 1;

    /// <summary>Called when the map is dragged or thrown, with the distance in design pixels.</summary>
    public Action<Vector2>? OnDragged { get; set; }

    /// <summary>Called with the zoom factor, and with the point of this rectangle that stays in its position.</summary>
    public Action<float, Vector2>? OnZoom { get; set; }

    /// <summary>Zooms the map in a short animation.</summary>
    /// <param name="at">The point of this rectangle that stays in its position.</param>
    public void ZoomSmoothly(float factor, Vector2 at)
    {
        velocity = default;
        pendingZoomFactor *= factor;
        zoomCenter = at;
    }

    public void Stop() => (velocity, movedSinceUpdate, pendingZoomFactor) = (default, default, 1);

    public void OnPointerDown(UiPointer pointer)
    {
        Stop();
        UpdatePointer(pointer.Id, pointer.Position);
        if (pointers.Count == 2) pinchDistance = GetPointerDistance();
    }

    public void OnPointerUp(UiPointer pointer) => RemovePointer(pointer);

    public void OnDrag(UiPointer pointer)
    {
        // Usually, OnPointerDown has added the finger. But after a press on a pin, only the pin was notified, so UpdatePointer adds the finger here.
        UpdatePointer(pointer.Id, pointer.Position);
        if (pointers.Count == 1)
        {
            var movement = pointer.Movement / Screen.PixelsPerDesignPixel;
            OnDragged?.Invoke(movement);
            movedSinceUpdate += movement;
            return;
        }
        var newPinchDistance = GetPointerDistance();
        if (pinchDistance > 0 && newPinchDistance > 0) ZoomAround(newPinchDistance / pinchDistance, (pointers[0].At + pointers[1].At) / 2);
        pinchDistance = newPinchDistance;
    }

    public void OnDragEnd(UiPointer pointer) => RemovePointer(pointer);

    public void OnWheel(UiPointer pointer)
    {
        if (Area.TryGetLocalPoint(pointer.Position, out var local)) ZoomSmoothly(MathF.Pow(WheelZoomFactor, pointer.WheelNotches), local);
    }

    protected override void OnEnabled()
    {
        pointers.Clear();
        pinchDistance = 0;
        Stop();
    }

    protected override void OnUpdate()
    {
        var dt = Clock.UnscaledDeltaSeconds;
        if (pendingZoomFactor != 1) ContinueZoom(dt);
        if (pointers.Count > 0 || movedSinceUpdate != default)
        {
            // A finger moves the map. Measure its velocity, with which the map moves on when the finger is lifted. Earlier movements count less
            // and less, so the map stands still if the finger rested before.
            // The shorter the frame, the more of the old velocity is kept.
            var oldVelocityWeight = MathF.Pow(OldVelocityWeightAfterOneSecond, dt);
            if (dt > 0) velocity = Vector2.Lerp(movedSinceUpdate / dt, velocity, oldVelocityWeight);
            movedSinceUpdate = default;
        }
        else if (velocity != default)
        {
            // The finger has been lifted. The map moves on and becomes slower.
            OnDragged?.Invoke(velocity * dt);
            velocity = velocity.Length() < MinThrowSpeedPxPerSecond ? default : velocity * MathF.Pow(ThrowSpeedShareAfterOneSecond, dt);
        }
    }

    private void ContinueZoom(float dt)
    {
        var isNearlyDone = MathF.Abs(MathF.Log(pendingZoomFactor)) < 0.002f;
        var factor = isNearlyDone ? pendingZoomFactor : MathF.Pow(pendingZoomFactor, 1 - MathF.Pow(PendingZoomShareAfterOneSecond, dt));
        pendingZoomFactor = factor == pendingZoomFactor ? 1 : pendingZoomFactor / factor;
        OnZoom?.Invoke(factor, zoomCenter);
    }

    private void ZoomAround(float factor, Vector2 at)
    {
        if (Area.TryGetLocalPoint(at, out var local)) OnZoom?.Invoke(factor, local);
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
