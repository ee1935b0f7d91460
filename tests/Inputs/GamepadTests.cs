using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Tests.Support;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Tests.Inputs;

/// <summary>Uses two virtual gamepads.</summary>
public sealed unsafe class GamepadTests : GameTest
{
    [Fact]
    public void OfTwoGamepadsTheStickPushedFartherCounts()
    {
        // Another test may have left a window open. Without this hint, gamepads send no events while that window has no focus.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"u8);
        Assert.True(SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD));
        var plan = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
        };
        // The player holds one gamepad. The other one lies on the table, and its stick isn't quite in the middle.
        var (held, lying) = (SDL_AttachVirtualJoystick(&plan), SDL_AttachVirtualJoystick(&plan));
        try
        {
            PassEventsToGamepads();
            // Sticks that are less than 0.24 away from their middle are ignored. For the two diagonals, this distance is 0.226 and 0.255.
            (float X, float Y, bool Counts)[] pushes = [(0.23f, 0, false), (-0.16f, 0.16f, false), (0.18f, -0.18f, true), (0, 0.3f, true)];
            foreach (var (x, y, counts) in pushes)
            {
                PushStick(held, x, y);
                PushStick(lying, x / 5, y / 5);
                Assert.Equal(counts ? new Vector2(x, y) : default, GetDirection());
            }
            SDL_DetachVirtualJoystick(lying);
            Assert.Equal(new Vector2(0, 0.3f), GetDirection());
            SDL_DetachVirtualJoystick(held);
            Assert.Equal(default, GetDirection());
        }
        finally
        {
            SDL_DetachVirtualJoystick(lying);
            SDL_DetachVirtualJoystick(held);
            PassEventsToGamepads();
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        }
    }

    /// <param name="y">Positive values push the stick up.</param>
    private static void PushStick(SDL_JoystickID pad, float x, float y)
    {
        var stick = SDL_GetJoystickFromID(pad);
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, (short)(x * short.MaxValue));
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, (short)(-y * short.MaxValue));
        PassEventsToGamepads();
    }

    private static Vector2 GetDirection()
    {
        PassEventsToGamepads();
        return new Vector2(MathF.Round(Input.HorizontalAxis, 3), MathF.Round(Input.VerticalAxis, 3));
    }

    private static void PassEventsToGamepads()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) Gamepads.HandleEvent(e);
    }
}
