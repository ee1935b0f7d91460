using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>Where the player wants the hero to go: from the joystick while it is held, else from keys or a gamepad.</summary>
public static class FieldInput
{
    private static readonly StaticReset Resets = new(() => joystick = null);
    private static FieldJoystick? joystick;

    /// <summary>At most 1 long.</summary>
    public static Vector2 Move => joystick is { IsActive: true } ? joystick.Direction : Axes;

    /// <summary>What keys and gamepad alone say.</summary>
    internal static Vector2 Axes
    {
        get
        {
            var axes = new Vector2(Input.Horizontal, Input.Vertical);
            return axes.LengthSquared() > 0.01f ? Vector2.Normalize(axes) : Vector2.Zero;
        }
    }

    public static void Register(FieldJoystick stick) => joystick = stick;

    public static void Unregister(FieldJoystick stick)
    {
        if (joystick == stick) joystick = null;
    }
}
