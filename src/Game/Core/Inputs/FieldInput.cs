using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>The direction in which the player wants the hero to go. The joystick is used while it is held, otherwise keys or a gamepad.</summary>
public static class FieldInput
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => joystick = null);
    private static FieldJoystick? joystick;

    /// <summary>The direction. Its length is at most 1, and 0 if the hero should stand still.</summary>
    public static Vector2 Move => joystick is { IsActive: true } ? joystick.Direction : KeyOrGamepadDirection;

    /// <summary>The direction from keys and gamepad, without the joystick.</summary>
    internal static Vector2 KeyOrGamepadDirection
    {
        get
        {
            var axes = new Vector2(Input.HorizontalAxis, Input.VerticalAxis);
            return axes.LengthSquared() > 0.01f ? Vector2.Normalize(axes) : Vector2.Zero;
        }
    }

    public static void Register(FieldJoystick stick) => joystick = stick;

    public static void Unregister(FieldJoystick stick)
    {
        if (joystick == stick) joystick = null;
    }
}
