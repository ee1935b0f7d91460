using Lampwarren.Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Handles gamepads: the left stick moves the hero, buttons work like keys, and all gamepads can rumble.</summary>
public static unsafe class Gamepads
{
    /// <summary>Smaller movements of a stick are ignored, because many sticks don't return exactly to the centre. 1 is the full distance.</summary>
    private const float DeadZoneShare = 0.24f;

    private static readonly Dictionary<SDL_JoystickID, (IntPtr Pad, Vector2 Stick)> Connected = [];

    public static void Rumble(int milliseconds, float strength = 0.6f)
    {
        var force = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        foreach (var (pad, _) in Connected.Values) SDL_RumbleGamepad((SDL_Gamepad*)pad, force, force, (uint)milliseconds);
    }

    internal static void HandleEvent(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                var pad = SDL_OpenGamepad(e.gdevice.which);
                if (pad != null) Connected[e.gdevice.which] = ((IntPtr)pad, default);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (Connected.Remove(e.gdevice.which, out var gone)) SDL_CloseGamepad((SDL_Gamepad*)gone.Pad);
                UpdateStick();
                break;
            // Remember the stick positions here, because SDL may return wrong ones for a stick that hasn't been touched yet.
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when Connected.TryGetValue(e.gaxis.which, out var moved):
                var value = e.gaxis.value / 32767f;
                if (e.gaxis.axis == (byte)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX) moved.Stick.X = value;
                // In SDL, y points down.
                else if (e.gaxis.axis == (byte)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY) moved.Stick.Y = -value;
                else break;
                Connected[e.gaxis.which] = moved;
                UpdateStick();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
                Input.ReportKeyDown(GetKey(e.gbutton));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                Input.ReportKeyUp(GetKey(e.gbutton));
                break;
        }
    }

    /// <summary>Uses the stick that is farthest from its centre, so that a gamepad lying on the table doesn't disturb.</summary>
    private static void UpdateStick()
    {
        Vector2 farthest = default;
        foreach (var (_, stick) in Connected.Values)
            if (stick.Length() > Math.Max(farthest.Length(), DeadZoneShare)) farthest = stick;
        Input.ReportStick(farthest);
    }

    private static Key GetKey(in SDL_GamepadButtonEvent e)
    {
        // Choose the key by the button's label, for example A or a cross, because gamepads have the same label at different positions.
        var pad = SDL_GetGamepadFromID(e.which);
        var button = (SDL_GamepadButton)e.button;
        var label = SDL_GetGamepadType(pad) switch
        {
            // A single Joy-Con is held sideways, which SDL's labels don't consider. The left one has no letters. The right one has
            // its letters at the same positions as a GameCube gamepad.
            SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_LEFT => SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_UNKNOWN,
            SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT =>
                SDL_GetGamepadButtonLabelForType(SDL_GamepadType.SDL_GAMEPAD_TYPE_GAMECUBE, button),
            _ => SDL_GetGamepadButtonLabel(pad, button),
        };
        // The game only reads keys, so each button acts as a key: Space dashes and confirms, and Escape goes back.
        return label switch
        {
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_A or SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS => Key.Space,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B or SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CIRCLE => Key.Escape,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_UNKNOWN => GetKeyByButtonPosition(button),
            // The other buttons have no task in the game.
            _ => Key.None,
        };
    }

    private static Key GetKeyByButtonPosition(SDL_GamepadButton button) => button switch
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
