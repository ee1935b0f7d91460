using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>Moves and zooms a map: one finger drags and throws it, two pinch it, the wheel zooms.</summary>
public sealed class MapDrag : UiElement, IPressTarget, IDragTarget, IWheelTarget
{
    /// <summary>By which a notch of the wheel zooms.</summary>
    private const float Notch = 1.25f;
    // What is left after a second: of the speed, of the zoom's way, of the speed that a finger had before.
    private const float Slide = 0.005f, Glide = 1e-7f, Before = 1e-14f;
    private const float Slowest = 10;

    /// <summary>In the order in which they went down.</summary>
    private readonly List<(int Id, Vector2 At)> held = [];
    private float pinch;
    private Vector2 speed, moved, zoomAt;
    /// <summary>The factor that the map has still to be zoomed by.</summary>
    private float zoomLeft = 1;

    /// <summary>By how many design pixels.</summary>
    public Action<Vector2>? OnDragged { get; set; }

    /// <summary>By which factor, and around which point of this rectangle.</summary>
    public Action<float, Vector2>? OnZoom { get; set; }

    /// <summary>Zooms there within a moment instead of jumping.</summary>
    /// <param name="at">The point of this rectangle that stays where it is.</param>
    public void GlideTo(float by, Vector2 at)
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
        Remember(pointer.Id, pointer.Position);
        if (held.Count == 2) pinch = Apart();
    }

    public void OnPointerUp(UiPointer pointer) => Forget(pointer);

    public void OnDrag(UiPointer pointer)
    {
        // One that went down on a pin is met here first.
        Remember(pointer.Id, pointer.Position);
        if (held.Count == 1)
        {
            var way = pointer.Delta / Screen.Scale;
            OnDragged?.Invoke(way);
            moved += way;
            return;
        }
        var apart = Apart();
        if (pinch > 0 && apart > 0) Zoom(apart / pinch, (held[0].At + held[1].At) / 2);
        pinch = apart;
    }

    public void OnDragEnd(UiPointer pointer) => Forget(pointer);

    public void OnWheel(UiPointer pointer)
    {
        if (Area.TryGetLocalPoint(pointer.Position, out var local)) GlideTo(MathF.Pow(Notch, pointer.Wheel), local);
    }

    protected override void OnEnabled()
    {
        held.Clear();
        pinch = 0;
        Stop();
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledDelta;
        if (zoomLeft != 1)
        {
            var by = MathF.Abs(MathF.Log(zoomLeft)) < 0.002f ? zoomLeft : MathF.Pow(zoomLeft, 1 - MathF.Pow(Glide, time));
            zoomLeft = by == zoomLeft ? 1 : zoomLeft / by;
            OnZoom?.Invoke(by, zoomAt);
        }
        if (held.Count > 0 || moved != default)
        {
            // A finger that rests before it lets go doesn't throw.
            if (time > 0) speed = Vector2.Lerp(moved / time, speed, MathF.Pow(Before, time));
            moved = default;
        }
        else if (speed != default)
        {
            OnDragged?.Invoke(speed * time);
            speed = speed.Length() < Slowest ? default : speed * MathF.Pow(Slide, time);
        }
    }

    private void Zoom(float by, Vector2 at)
    {
        if (Area.TryGetLocalPoint(at, out var local)) OnZoom?.Invoke(by, local);
    }

    private float Apart() => Vector2.Distance(held[0].At, held[1].At);

    private void Remember(int id, Vector2 at)
    {
        for (var i = 0; i < held.Count; i++)
        {
            if (held[i].Id != id) continue;
            held[i] = (id, at);
            return;
        }
        held.Add((id, at));
    }

    private void Forget(UiPointer pointer)
    {
        for (var i = held.Count - 1; i >= 0; i--)
            if (held[i].Id == pointer.Id) held.RemoveAt(i);
        if (held.Count < 2) pinch = 0;
    }
}
