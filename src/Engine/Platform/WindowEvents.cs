using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Turns the window's events into <see cref="Input"/>, and keeps what the main loop must know.</summary>
internal sealed unsafe class WindowEvents(SDL_Window* window)
{
    private readonly Dictionary<SDL_FingerID, int> fingers = [];
    private readonly WheelNotches notches = new(SDL_GetPlatform());
    private bool hadFocus, focused, minimised;

    public SystemTextInput Text { get; } = new(window);

    public bool CloseAsked { get; private set; }

    /// <summary>Minimised, or the focus was had and lost. Where no window manager gives focus, the game runs.</summary>
    public bool Away => minimised || (hadFocus && !focused);

    /// <summary>The window lost what it showed; cleared by whoever draws it anew.</summary>
    public bool Exposed { get; set; }

    /// <summary>Takes all waiting events; while away it waits a little for the next one.</summary>
    public void Take()
    {
        SDL_Event e;
        if (Away && SDL_WaitEventTimeout(&e, 100)) Handle(e);
        while (SDL_PollEvent(&e)) Handle(e);
        Text.Update();
    }

    public void FitScreen()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(window, &width, &height)) Screen.Fit(width, height);
    }

    private void Handle(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                CloseAsked = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                FitScreen();
                Exposed = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                Exposed = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                minimised = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                minimised = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                hadFocus = focused = true;
                if (Input.TextActive) InputMethod.Begin(window);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                focused = false;
                InputMethod.End();
                Input.LetGo();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Input.KeyDown(Keyboard.KeyOf(e.key.scancode), (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0,
                    (e.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0, e.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.KeyUp(Keyboard.KeyOf(e.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Text.Type(PtrToStringUTF8(e.text.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Text.Compose(PtrToStringUTF8(e.edit.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Pointer(0, PointerAction.Move, ToPicture(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.button == 1:
                Input.Pointer(0, PointerAction.Press, ToPicture(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.button == 1:
                Input.Pointer(0, PointerAction.Release, ToPicture(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Scroll(notches.Count(e.wheel.y, Clock.RealTime));
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !e.adevice.recording:
                AudioDevice.DeviceCame();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !e.adevice.recording:
                AudioDevice.DeviceGone();
                break;
            case >= SDL_EventType.SDL_EVENT_FINGER_DOWN and <= SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Finger(e.tfinger);
                break;
            default:
                Gamepads.Handle(e);
                break;
        }
    }

    private void Finger(in SDL_TouchFingerEvent e)
    {
        // Trackpads report fingers too, but those don't touch the picture.
        if (SDL_GetTouchDeviceType(e.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT) return;
        if (!fingers.TryGetValue(e.fingerID, out var id))
        {
            id = 1;
            while (fingers.ContainsValue(id)) id++;
            fingers[e.fingerID] = id;
        }
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        var action = e.type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => PointerAction.Press,
            SDL_EventType.SDL_EVENT_FINGER_UP => PointerAction.Release,
            SDL_EventType.SDL_EVENT_FINGER_CANCELED => PointerAction.Cancel,
            _ => PointerAction.Move,
        };
        Input.Pointer(id, action, ToPicture(e.x * width, e.y * height));
        if (action is PointerAction.Release or PointerAction.Cancel) fingers.Remove(e.fingerID);
    }

    private Vector2 ToPicture(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        return new Vector2(x * density - Screen.Left, Screen.WindowHeight - y * density - Screen.Bottom);
    }
}
