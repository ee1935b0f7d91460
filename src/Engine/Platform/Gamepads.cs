using Lampwarren.Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>The gamepads that are plugged in: the left stick walks, buttons stand for keys, and all of them rumble.</summary>
public static unsafe class Gamepads
{
    private static readonly Dictionary<SDL_JoystickID, IntPtr> Open = [];
    private static Vector2 stick;

    /// <summary>Shakes them; nothing happens without any.</summary>
    public static void Rumble(int milliseconds, float strength = 0.6f)
    {
        var force = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        foreach (var pad in Open.Values) SDL_RumbleGamepad((SDL_Gamepad*)pad, force, force, (uint)milliseconds);
    }

    internal static void Handle(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                var pad = SDL_OpenGamepad(e.gdevice.which);
                if (pad != null) Open[e.gdevice.which] = (IntPtr)pad;
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (Open.Remove(e.gdevice.which, out var gone)) SDL_CloseGamepad((SDL_Gamepad*)gone);
                Input.Stick(stick = default);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                var value = e.gaxis.value / 32767f;
                if (e.gaxis.axis == (byte)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX) stick.X = value;
                else if (e.gaxis.axis == (byte)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY) stick.Y = -value;
                else break;
                Input.Stick(stick);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
                Input.KeyDown(KeyOf((SDL_GamepadButton)e.gbutton.button));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                Input.KeyUp(KeyOf((SDL_GamepadButton)e.gbutton.button));
                break;
        }
    }

    private static Key KeyOf(SDL_GamepadButton button) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => Key.Space,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => Key.Escape,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => Key.Up,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => Key.Down,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => Key.Left,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => Key.Right,
        _ => Key.None,
    };
}
