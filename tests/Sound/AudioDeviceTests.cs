using System.Diagnostics;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Tests.Support;
using SDL;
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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheSoundComesBackWithItsServer(bool late)
    {
        if (!OperatingSystem.IsLinux()) return;
        using var folder = new TestFolder();
        try
        {
            OpenAndLose(folder.File("pipe"));
            SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, folder.File("none/heard"));
            Calendar.Pass(3);
            LookAgain();
            if (late)
            {
                Calendar.Pass(5);
                LookAgain();
            }
            Directory.CreateDirectory(folder.File("none"));
            LookAgain();
            Assert.Empty(Directory.GetFiles(folder.File("none")));

            Calendar.Pass(5);
            LookAgain();
            if (late)
            {
                // Further looks could hold up a fight.
                Assert.Empty(Directory.GetFiles(folder.File("none")));
                AudioDevice.PlayerCame();
            }
            Assert.True(SpinWait.SpinUntil(() => new FileInfo(folder.File("none/heard")) is { Exists: true, Length: > 0 }, 5000));
        }
        finally
        {
            AudioDevice.Close();
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        }
    }

    [Fact]
    public void NoFrameWaitsForADevice()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var folder = new TestFolder();
        try
        {
            Assert.True(OpenAndLose(folder.File("pipe")));
        }
        finally
        {
            AudioDevice.Close();
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        }
    }

    /// <summary>
    /// Plays into a pipe: such a device opens once somebody listens, and is lost when he leaves. Tells whether the game went on
    /// before it opened.
    /// </summary>
    private static bool OpenAndLose(string pipe)
    {
        using (var mkfifo = Process.Start("mkfifo", pipe)) mkfifo.WaitForExit();
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "disk"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, pipe);
        var opening = Task.Run(AudioDevice.Open);
        var goesOn = SpinWait.SpinUntil(() => opening.IsCompleted, 5000);
        var opened = opening.ContinueWith(static _ => AudioDevice.FinishWork());
        // To the end of the opening: a full pipe would hold it.
        using (var listener = File.OpenRead(pipe))
            do Assert.NotEqual(-1, listener.ReadByte());
            while (!opened.IsCompleted);
        // SDL has to hear of it before it ends, or it looks at the freed device later.
        Assert.True(SpinWait.SpinUntil(DeviceIsGone, 5000));
        return goesOn;
    }

    /// <summary>What goes on beside the frames answers first, and opens then.</summary>
    private static void LookAgain()
    {
        for (var round = 0; round < 2; round++)
        {
            AudioDevice.Watch();
            AudioDevice.FinishWork();
        }
    }

    private static unsafe bool DeviceIsGone()
    {
        var gone = false;
        SDL_Event e;
        // To the end of the round: SDL marks it, and the mark would end the next round at once.
        while (SDL_PollEvent(&e)) gone |= e.Type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED;
        if (gone) AudioDevice.DeviceGone();
        return gone;
    }
}
