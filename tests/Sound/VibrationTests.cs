/*
 * Checks that GameSfx.Buzz reaches a real SDL gamepad path, without any hardware. SDL gets a
 * virtual joystick whose rumble callback is OnRumble, and PassEventsToGamepads hands SDL's events
 * to Gamepads, so that the game knows the pad before the first Buzz. Each accepted vibration then
 * raises the static rumbleCount, which the test compares.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Tests.Support;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Tests.Sound;

/// <summary>Uses a virtual gamepad that counts how often it rumbles.</summary>
public sealed unsafe class VibrationTests : GameTest
{
    /// <summary>
    /// Static because OnRumble, which native code calls through a function pointer, has no instance
    /// to store its count in.
    /// </summary>
    private static int rumbleCount;

    [Fact]
    public void BuzzLetsTheGamepadRumbleUnlessVibrationIsOff()
    {
        rumbleCount = 0;
        Assert.True(SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD));
        var virtualPad = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
            nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT,
            Rumble = &OnRumble,
        };
        var pad = SDL_AttachVirtualJoystick(&virtualPad);
        try
        {
            PassEventsToGamepads();
            // Neither an empty vibration nor one that is switched off reaches the gamepad.
            GameSfx.Buzz(0);
            // GameSfx reads the options of this save.
            var option = TestSave.CreateInMemory().Option;
            option.VibrationOn = false;
            GameSfx.Buzz(60);
            Assert.Equal(0, rumbleCount);
            option.VibrationOn = true;
            // Several durations are added up to one vibration.
            GameSfx.Buzz(20, 30);
            Assert.Equal(1, rumbleCount);
        }
        finally
        {
            // Detaching queues events too, so they are passed on before the subsystem quits.
            // Otherwise Gamepads would not hear of the removal.
            SDL_DetachVirtualJoystick(pad);
            PassEventsToGamepads();
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        }
    }

    private static void PassEventsToGamepads()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) Gamepads.HandleEvent(e);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnRumble(nint data, ushort low, ushort high)
    {
        // A call with a low strength of 0, which stops a rumble, is not counted.
        if (low > 0) rumbleCount++;
        return true;
    }
}
