using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>Moves and zooms a map: one finger drags it, two pinch it, the wheel zooms.</summary>
public sealed class MapDrag : UiElement, IPressTarget, IDragTarget, IWheelTarget
{
    private const float WheelIn = 1.25f, WheelOut = 0.8f;

    /// <summary>In the order in which they went down.</summary>
    private readonly List<(int Id, Vector2 At)> held = [];
    private float pinch;

    /// <summary>By how many design pixels.</summary>
    public Action<Vector2>? OnDragged { get; set; }

    /// <summary>By which factor, and around which point of this rectangle.</summary>
    public Action<float, Vector2>? OnZoom { get; set; }

    public void OnPointerDown(UiPointer pointer)
    {
        Remember(pointer.Id, pointer.Position);
        if (held.Count == 2) pinch = Apart();
    }

    public void OnPointerUp(UiPointer pointer) => Forget(pointer);

    public void OnDrag(UiPointer pointer)
    {
        if (!held.Exists(h => h.Id == pointer.Id)) Remember(pointer.Id, pointer.Position - pointer.Delta);
        Remember(pointer.Id, pointer.Position);
        if (held.Count == 1)
        {
            OnDragged?.Invoke(pointer.Delta / Screen.Scale);
            return;
        }
        var apart = Apart();
        if (pinch > 0 && apart > 0) Zoom(apart / pinch, (held[0].At + held[1].At) / 2);
        pinch = apart;
    }

    public void OnDragEnd(UiPointer pointer) => Forget(pointer);

    public void OnWheel(UiPointer pointer) => Zoom(pointer.Wheel > 0 ? WheelIn : WheelOut, pointer.Position);

    protected override void OnEnabled()
    {
        held.Clear();
        pinch = 0;
    }

    private void Zoom(float by, Vector2 at)
    {
        if (Area.FromScreen(at, out var local)) OnZoom?.Invoke(by, local);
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
