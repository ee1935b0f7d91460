using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Art.Audio;
using static SDL.SDL3;

namespace Lampwarren.Tests.Sound;

public sealed class AudioDeviceTests : SoundTest
{
    [Fact]
    public void WithoutADeviceTheGameIsSilentAndSaysSoOnce()
    {
        var lines = new List<string>();
        void Listen(LogLevel level, string text) => lines.Add(text);
        Log.Written += Listen;
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "there is none"u8);
        try
        {
            AudioDevice.Open();
            GameSfx.Play("hit");
            GameMusic.Want("camp");
            Frames(10);
            AudioDevice.Close();
            Assert.StartsWith("no sound: ", Assert.Single(lines));
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            Log.Written -= Listen;
        }
    }
}
