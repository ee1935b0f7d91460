/*
 * Empties SDL's event queue and turns each event into a call on Input, TextInput, Gamepads or
 * AudioDevice, or into state that the main loop reads. HandlePending takes the events and Handle
 * chooses by type; touches go on to HandleFinger, which gives the finger a pointer number. Mouse
 * and finger positions both pass through ToScreenPixels, which uses Screen's current height and
 * margins. Focus and minimise events set the fields behind IsInBackground, which in turn decides
 * whether the next HandlePending may wait.
 */
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Passes the window's events on to <see cref="Input"/>, and stores those that the main loop needs.</summary>
internal sealed unsafe class WindowEvents(SDL_Window* window)
{
    /// <summary>
    /// Numbers of the fingers being tracked, from 1 up. An entry lasts until its finger is lifted
    /// or cancelled, so its number stays the same during a gesture.
    /// </summary>
    private readonly Dictionary<SDL_FingerID, int> pointerIds = [];
    private readonly WheelNotches wheelNotches = new(SDL_GetPlatform());
    /// <summary>
    /// hadFocus stays true after the first gain of focus, while hasFocus follows each change.
    /// </summary>
    private bool hadFocus, hasFocus, isMinimised;

    public SystemTextInput TextInput { get; } = new(window);

    public bool IsCloseRequested { get; private set; }

    // Before the window has had the focus, the game runs without it, because some systems without a window manager never give a window the focus.
    public bool IsInBackground => isMinimised || (hadFocus && !hasFocus);

    /// <summary>True when the window must be drawn again. The main loop resets it after drawing.</summary>
    public bool NeedsRedraw { get; set; }

    /// <summary>Handles all waiting events. While the player is away, waits up to 0.1 seconds for one.</summary>
    public void HandlePending()
    {
        SDL_Event e;
        // The wait takes its event out of the queue, so it must be handled here or it would be
        // lost.
        if (IsInBackground && SDL_WaitEventTimeout(&e, 100)) Handle(e);
        while (SDL_PollEvent(&e)) Handle(e);
        TextInput.StopWhenDue();
    }

    public void FitScreenToWindow()
    {
        int width, height;
        // If the size can't be read, Screen keeps its previous one.
        if (SDL_GetWindowSizeInPixels(window, &width, &height)) Screen.FitToWindow(width, height);
    }

    private void Handle(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                IsCloseRequested = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                FitScreenToWindow();
                NeedsRedraw = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                NeedsRedraw = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                isMinimised = true;
                break;
            // A minimised window may come back maximised. Without that case, the game could stay
            // in the background.
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                isMinimised = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                hadFocus = hasFocus = true;
                // Losing the focus deactivated the input method, so bring it back if the player is
                // still typing.
                if (Input.IsTyping) InputMethod.Activate(window);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                hasFocus = false;
                InputMethod.Deactivate();
                // A key let go while another window has the focus may not be reported here, and
                // would seem to be held down.
                Input.ReleaseKeysAndPointers();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                // Scancodes stand for positions on the keyboard, not for letters of its layout.
                // Ctrl and the Windows or Command key count as the same modifier.
                Input.ReportKeyDown(Keyboard.GetKey(e.key.scancode), (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0,
                    (e.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0, e.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.ReportKeyUp(Keyboard.GetKey(e.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                TextInput.Type(PtrToStringUTF8(e.text.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                TextInput.Compose(PtrToStringUTF8(e.edit.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.ReportPointer(0, PointerAction.Move, ToScreenPixels(e.motion.x, e.motion.y));
                break;
            // Button 1 is the left one. Events of other buttons fail this condition and end in the
            // default case.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.button == 1:
                Input.ReportPointer(0, PointerAction.Press, ToScreenPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.button == 1:
                Input.ReportPointer(0, PointerAction.Release, ToScreenPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.ReportWheel(wheelNotches.ToNotches(e.wheel.y, Clock.RealSecondsSinceStart));
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !e.adevice.recording:
                AudioDevice.OnDeviceAdded();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !e.adevice.recording:
                AudioDevice.OnDeviceRemoved();
                break;
            // The four finger events have consecutive values, so this range includes motion.
            case >= SDL_EventType.SDL_EVENT_FINGER_DOWN and <= SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                HandleFinger(e.tfinger);
                break;
            default:
                Gamepads.HandleEvent(e);
                break;
        }
    }

    private void HandleFinger(in SDL_TouchFingerEvent e)
    {
        // Ignore trackpads: they also report fingers, but those don't touch the screen.
        if (SDL_GetTouchDeviceType(e.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT) return;
        // A known finger keeps its number. If 1 and 3 are taken, a new one gets 2.
        if (!pointerIds.TryGetValue(e.fingerID, out var id))
        {
            // Each finger gets the lowest free number. 0 belongs to the mouse.
            id = 1;
            while (pointerIds.ContainsValue(id)) id++;
            pointerIds[e.fingerID] = id;
        }
        int width, height;
        // SDL gives finger positions as fractions of the window: 0.5 in a window 800 points wide
        // is 400, the unit that mouse events use.
        SDL_GetWindowSize(window, &width, &height);
        var action = e.type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => PointerAction.Press,
            SDL_EventType.SDL_EVENT_FINGER_UP => PointerAction.Release,
            SDL_EventType.SDL_EVENT_FINGER_CANCELED => PointerAction.Cancel,
            _ => PointerAction.Move,
        };
        Input.ReportPointer(id, action, ToScreenPixels(e.x * width, e.y * height));
        if (action is PointerAction.Release or PointerAction.Cancel) pointerIds.Remove(e.fingerID);
    }

    private Vector2 ToScreenPixels(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        // SDL measures y down from the top in points, the result up from the bottom in pixels.
        // With density 2, window height 1200 and bottom margin 100, y = 50 becomes 1200 − 100 −
        // 100 = 1000.
        return new Vector2(x * density - Screen.LeftMarginPx, Screen.WindowHeight - y * density - Screen.BottomMarginPx);
    }
}
