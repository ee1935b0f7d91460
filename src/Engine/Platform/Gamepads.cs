using Lampwarren.Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>The gamepads that are plugged in: the left stick walks, buttons stand for keys, and all of them rumble.</summary>
public static unsafe class Gamepads
{
    /// <summary>Worn sticks rest this far from their middle, and many new ones.</summary>
    private const float DeadZone = 0.24f;

    private static readonly Dictionary<SDL_JoystickID, (IntPtr Pad, Vector2 Stick)> Open = [];

    /// <summary>Shakes them; nothing happens without any.</summary>
    public static void Rumble(int milliseconds, float strength = 0.6f)
    {
        var force = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        foreach (var (pad, _) in Open.Values) SDL_RumbleGamepad((SDL_Gamepad*)pad, force, force, (uint)milliseconds);
    }

    internal static void Handle(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                var pad = SDL_OpenGamepad(e.gdevice.which);
                if (pad != null) Open[e.gdevice.which] = ((IntPtr)pad, default);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (Open.Remove(e.gdevice.which, out var gone)) SDL_CloseGamepad((SDL_Gamepad*)gone.Pad);
                Steer();
                break;
            // Kept for each pad, not asked for: of a stick that nobody has touched yet SDL may know only nonsense.
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when Open.TryGetValue(e.gaxis.which, out var moved):
                var value = e.gaxis.value / 32767f;
                if (e.gaxis.axis == (byte)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX) moved.Stick.X = value;
                else if (e.gaxis.axis == (byte)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY) moved.Stick.Y = -value;
                else break;
                Open[e.gaxis.which] = moved;
                Steer();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
                Input.KeyDown(KeyOf(e.gbutton));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                Input.KeyUp(KeyOf(e.gbutton));
                break;
        }
    }

    /// <summary>The farthest stick counts, so that a pad that lies on the table doesn't disturb.</summary>
    private static void Steer()
    {
        Vector2 farthest = default;
        foreach (var (_, stick) in Open.Values)
            if (stick.Length() > Math.Max(farthest.Length(), DeadZone)) farthest = stick;
        Input.Stick(farthest);
    }

    /// <summary>What is printed on a button decides, wherever it lies.</summary>
    private static Key KeyOf(in SDL_GamepadButtonEvent e)
    {
        var pad = SDL_GetGamepadFromID(e.which);
        var button = (SDL_GamepadButton)e.button;
        var label = SDL_GetGamepadType(pad) switch
        {
            // Single Joy-Cons are held sideways, of which SDL's labels know nothing. The left has no letters, the right has them where
            // a GameCube's pad does.
            SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_LEFT => SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_UNKNOWN,
            SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT =>
                SDL_GetGamepadButtonLabelForType(SDL_GamepadType.SDL_GAMEPAD_TYPE_GAMECUBE, button),
            _ => SDL_GetGamepadButtonLabel(pad, button),
        };
        return label switch
        {
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_A or SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS => Key.Space,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B or SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CIRCLE => Key.Escape,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_UNKNOWN => KeyAt(button),
            _ => Key.None,
        };
    }

    private static Key KeyAt(SDL_GamepadButton button) => button switch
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
