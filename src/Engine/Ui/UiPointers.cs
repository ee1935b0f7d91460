using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Passes the actions of mouse and fingers on to the UI, at the start of each frame.</summary>
public static class UiPointers
{
    /// <summary>A held pointer starts to drag after moving this far, in design pixels. Until then it may still click.</summary>
    public const float DragThresholdPx = 10;

    private static readonly List<UiPointer> Pointers = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () =>
    {
        Pointers.Clear();
        TapCountSinceGameStart = 0;
    });

    /// <summary>How often the player released the mouse button or lifted a finger, even after a drag. Ignored second clicks don't count.</summary>
    public static int TapCountSinceGameStart { get; private set; }

    /// <summary>Handles the input of this frame. Called before all updates.</summary>
    public static void HandleInput()
    {
        QuickClicks.ForgetOldClicks();
        var events = Input.PointerEvents;
        for (var i = 0; i < events.Count; i++) HandleEvent(events[i]);
        if (Input.WheelNotches != 0) TurnWheel(Input.WheelNotches);
    }

    /// <summary>Ends all presses, and doesn't count them as clicks. Call it when the window lost the focus, because no releases follow.</summary>
    public static void ReleaseAll()
    {
        for (var i = 0; i < Pointers.Count; i++) Release(Pointers[i], canClick: false);
    }

    internal static SceneObject? FindClickTarget(Vector2 pixels) =>
        FindSelfOrParent(Canvas.FindGraphicAt(pixels)?.Object, static c => c is IClickTarget);

    private static void HandleEvent(in PointerEvent e)
    {
        var pointer = GetPointer(e.Id);
        pointer.Movement = e.Action == PointerAction.Press ? default : e.Position - pointer.Position;
        pointer.Position = e.Position;
        switch (e.Action)
        {
            case PointerAction.Press: Press(pointer); break;
            case PointerAction.Move: Move(pointer); break;
            case PointerAction.Release: Release(pointer, canClick: true); break;
            case PointerAction.Cancel: Release(pointer, canClick: false); break;
        }
    }

    private static void Press(UiPointer pointer)
    {
        if (pointer.IsHeld) Release(pointer, canClick: false);
        pointer.PressPosition = pointer.Position;
        pointer.IsHeld = pointer.IsOverPressedControl = true;
        var hit = Canvas.FindGraphicAt(pointer.Position)?.Object;
        pointer.PressTarget = FindSelfOrParent(hit, static c => c is IPressTarget or IClickTarget);
        pointer.ClickTarget = FindSelfOrParent(hit, static c => c is IClickTarget);
        pointer.DragTarget = FindSelfOrParent(hit, static c => c is IDragTarget { CanDrag: true });
        // A quick second click may be meant for a control that the first one has replaced. The new control must not get it.
        pointer.EarlierClickRepeatedByAccident = pointer.ClickTarget == null
            ? null
            : QuickClicks.FindEarlierClickRepeatedByAccident(pointer.Position, pointer.ClickTarget);
        var isMeantForOldControl = pointer.EarlierClickRepeatedByAccident != null;
        if (isMeantForOldControl)
        {
            // The control gets neither press nor click. But a separate press target inside of it, for example a text field, still gets the press.
            if (pointer.PressTarget == pointer.ClickTarget) pointer.PressTarget = null;
            pointer.ClickTarget = null;
        }
        CallComponents(pointer.PressTarget, pointer, static (c, p) => (c as IPressTarget)?.OnPointerDown(p));
    }

    private static void Move(UiPointer pointer)
    {
        if (!pointer.IsHeld) return;
        var isFarAway = Vector2.Distance(pointer.Position, pointer.PressPosition) > DragThresholdPx * Screen.PixelsPerDesignPixel;
        if (!pointer.IsDragging && pointer.DragTarget != null && isFarAway) BeginDrag(pointer);
        if (pointer.IsDragging) CallComponents(pointer.DragTarget, pointer, static (c, p) => (c as IDragTarget)?.OnDrag(p));
        if (!pointer.IsOverPressedControl || pointer.PressTarget == null) return;
        // The pointer may have left the control that it pressed. Then the control doesn't look pressed any more.
        if (Canvas.FindGraphicAt(pointer.Position)?.Object.IsSelfOrDescendantOf(pointer.PressTarget) != true) LeavePressTarget(pointer);
    }

    private static void BeginDrag(UiPointer pointer)
    {
        pointer.IsDragging = true;
        pointer.ClickTarget = null;
        // The pointer may drag something else than it has pressed, for example the list around a button. Then the press ends.
        if (pointer.PressTarget != pointer.DragTarget)
        {
            LeavePressTarget(pointer);
            pointer.PressTarget = null;
        }
        CallComponents(pointer.DragTarget, pointer, static (c, p) => (c as IDragTarget)?.OnDragBegin(p));
    }

    private static void LeavePressTarget(UiPointer pointer)
    {
        if (!pointer.IsOverPressedControl) return;
        pointer.IsOverPressedControl = false;
        CallComponents(pointer.PressTarget, pointer, static (c, p) => (c as IPressTarget)?.OnPointerExit(p));
    }

    private static void Release(UiPointer pointer, bool canClick)
    {
        if (!pointer.IsHeld) return;
        // The callbacks may change the pointer, so remember its targets.
        var pressTarget = pointer.PressTarget;
        var clickTarget = pointer.ClickTarget;
        var dragTarget = pointer.IsDragging ? pointer.DragTarget : null;
        // If this click only repeats an earlier one by accident, it has no click target and is ignored. The player must then pause before clicks
        // count again, and each ignored click restarts this pause.
        var earlierClick = pointer.EarlierClickRepeatedByAccident;
        if (earlierClick != null) earlierClick.RestartPauseAfterClick();
        else if (canClick) TapCountSinceGameStart++;
        CallComponents(pressTarget, pointer, static (c, p) => (c as IPressTarget)?.OnPointerUp(p));
        if (canClick && clickTarget != null && FindClickTarget(pointer.Position) == clickTarget)
        {
            QuickClicks.Remember(pointer.Position, clickTarget);
            CallComponents(clickTarget, pointer, static (c, p) => (c as IClickTarget)?.OnPointerClick(p));
        }
        CallComponents(dragTarget, pointer, static (c, p) => (c as IDragTarget)?.OnDragEnd(p));
        pointer.Reset();
    }

    private static void TurnWheel(float notches)
    {
        const int mouseId = 0;
        var mouse = GetPointer(mouseId);
        mouse.Position = Input.MousePosition;
        mouse.WheelNotches = notches;
        var target = FindSelfOrParent(Canvas.FindGraphicAt(mouse.Position)?.Object, static c => c is IWheelTarget { CanUseWheel: true });
        CallComponents(target, mouse, static (c, p) => (c as IWheelTarget)?.OnWheel(p));
        // The value is only valid during the callbacks.
        mouse.WheelNotches = 0;
    }

    private static UiPointer GetPointer(int id)
    {
        foreach (var pointer in Pointers)
            if (pointer.Id == id) return pointer;
        var newPointer = new UiPointer(id);
        Pointers.Add(newPointer);
        return newPointer;
    }

    private static SceneObject? FindSelfOrParent(SceneObject? from, Func<Component, bool> isTarget)
    {
        for (var at = from; at != null; at = at.Parent)
            for (var i = 0; i < at.Components.Count; i++)
                if (at.Components[i].IsRunning && isTarget(at.Components[i])) return at;
        return null;
    }

    private static void CallComponents(SceneObject? target, UiPointer pointer, Action<Component, UiPointer> call)
    {
        if (target == null) return;
        for (var i = 0; i < target.Components.Count; i++)
        {
            var component = target.Components[i];
            if (!component.IsRunning) continue;
            try
            {
                call(component, pointer);
            }
            catch (Exception e)
            {
                Log.Exception(e, component.GetType().Name);
            }
        }
    }
}
