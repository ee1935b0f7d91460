using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Passes the actions of mouse and fingers on to the UI, at the start of each frame.</summary>
public static class UiPointers
{
    /// <summary>A held pointer starts to drag after moving this far, in design pixels. Until then it may still click.</summary>
    public const float DragStart = 10;

    private static readonly List<UiPointer> Known = [];
    private static readonly StaticReset Resets = new(static () =>
    {
        Known.Clear();
        Taps = 0;
    });

    /// <summary>Number of releases since the start, for clicks and everything else. Repeated clicks that were ignored don't count.</summary>
    public static int Taps { get; private set; }

    /// <summary>Handles the input of this frame. Called before all updates.</summary>
    public static void Route()
    {
        QuickClicks.ForgetOld();
        var events = Input.PointerEvents;
        for (var i = 0; i < events.Count; i++) Handle(events[i]);
        if (Input.Wheel != 0) Turn(Input.Wheel);
    }

    /// <summary>Ends all presses without clicks. Call it when the player turned to another window, because no releases will be reported.</summary>
    public static void LetGo()
    {
        for (var i = 0; i < Known.Count; i++) Release(Known[i], false);
    }

    /// <summary>Returns the object that a click at this point would reach, or null.</summary>
    internal static SceneObject? ControlAt(Vector2 pixels) => Above(Canvas.GraphicAt(pixels)?.Object, static c => c is IClickTarget);

    private static void Handle(in PointerEvent e)
    {
        var pointer = Find(e.Id);
        pointer.Delta = e.Action == PointerAction.Press ? default : e.Position - pointer.Position;
        pointer.Position = e.Position;
        switch (e.Action)
        {
            case PointerAction.Press: Press(pointer); break;
            case PointerAction.Move: Move(pointer); break;
            default: Release(pointer, e.Action == PointerAction.Release); break;
        }
    }

    private static void Press(UiPointer pointer)
    {
        if (pointer.Held) Release(pointer, false);
        pointer.PressedAt = pointer.Position;
        pointer.Held = pointer.Inside = true;
        var hit = Canvas.GraphicAt(pointer.Position)?.Object;
        pointer.Control = Above(hit, static c => c is IPressTarget or IClickTarget);
        pointer.Clicked = Above(hit, static c => c is IClickTarget);
        pointer.Dragged = Above(hit, static c => c is IDragTarget { TakesDrags: true });
        pointer.Repeats = pointer.Clicked == null ? null : QuickClicks.RepeatedBy(pointer.Position, pointer.Clicked);
        if (pointer.Repeats != null)
        {
            if (pointer.Control == pointer.Clicked) pointer.Control = null;
            pointer.Clicked = null;
        }
        Tell(pointer.Control, pointer, static (c, p) => (c as IPressTarget)?.OnPointerDown(p));
    }

    private static void Move(UiPointer pointer)
    {
        if (!pointer.Held) return;
        if (!pointer.Dragging && pointer.Dragged != null
            && Vector2.Distance(pointer.Position, pointer.PressedAt) > DragStart * Screen.Scale) BeginDrag(pointer);
        if (pointer.Dragging) Tell(pointer.Dragged, pointer, static (c, p) => (c as IDragTarget)?.OnDrag(p));
        if (!pointer.Inside || pointer.Control == null) return;
        if (Canvas.GraphicAt(pointer.Position)?.Object.IsWithin(pointer.Control) != true) Leave(pointer);
    }

    private static void BeginDrag(UiPointer pointer)
    {
        pointer.Dragging = true;
        pointer.Clicked = null;
        if (pointer.Control != pointer.Dragged)
        {
            Leave(pointer);
            pointer.Control = null;
        }
        Tell(pointer.Dragged, pointer, static (c, p) => (c as IDragTarget)?.OnDragBegin(p));
    }

    private static void Leave(UiPointer pointer)
    {
        if (!pointer.Inside) return;
        pointer.Inside = false;
        Tell(pointer.Control, pointer, static (c, p) => (c as IPressTarget)?.OnPointerExit(p));
    }

    private static void Release(UiPointer pointer, bool clicks)
    {
        if (!pointer.Held) return;
        var (control, clicked, dragged) = (pointer.Control, pointer.Clicked, pointer.Dragging ? pointer.Dragged : null);
        if (pointer.Repeats != null) pointer.Repeats.Repeat();
        else if (clicks) Taps++;
        Tell(control, pointer, static (c, p) => (c as IPressTarget)?.OnPointerUp(p));
        if (clicks && clicked != null && ControlAt(pointer.Position) == clicked)
        {
            QuickClicks.Remember(pointer.Position, clicked);
            Tell(clicked, pointer, static (c, p) => (c as IClickTarget)?.OnPointerClick(p));
        }
        Tell(dragged, pointer, static (c, p) => (c as IDragTarget)?.OnDragEnd(p));
        pointer.LetGo();
    }

    private static void Turn(float notches)
    {
        var mouse = Find(0);
        mouse.Position = Input.MousePosition;
        mouse.Wheel = notches;
        var target = Above(Canvas.GraphicAt(mouse.Position)?.Object, static c => c is IWheelTarget { TakesWheel: true });
        Tell(target, mouse, static (c, p) => (c as IWheelTarget)?.OnWheel(p));
        mouse.Wheel = 0;
    }

    private static UiPointer Find(int id)
    {
        foreach (var pointer in Known)
            if (pointer.Id == id) return pointer;
        var made = new UiPointer(id);
        Known.Add(made);
        return made;
    }

    private static SceneObject? Above(SceneObject? from, Func<Component, bool> takes)
    {
        for (var at = from; at != null; at = at.Parent)
            for (var i = 0; i < at.Components.Count; i++)
                if (at.Components[i].Running && takes(at.Components[i])) return at;
        return null;
    }

    private static void Tell(SceneObject? target, UiPointer pointer, Action<Component, UiPointer> what)
    {
        if (target == null) return;
        for (var i = 0; i < target.Components.Count; i++)
        {
            var component = target.Components[i];
            if (!component.Running) continue;
            try
            {
                what(component, pointer);
            }
            catch (Exception e)
            {
                Log.Exception(e, component.GetType().Name);
            }
        }
    }
}
