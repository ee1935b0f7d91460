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
    public void WithoutADeviceTheGameIsSilentAndLogsOneWarning()
    {
        var messages = new List<string>();
        void CollectMessages(LogLevel level, string text) => messages.Add(text);
        Log.MessageWritten += CollectMessages;
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "there is none"u8);
        try
        {
            AudioDevice.Open();
            GameSfx.Play("hit");
            GameMusic.Want("camp");
            RunFrames(10);
            AudioDevice.Close();
            Assert.StartsWith("no sound: ", Assert.Single(messages));
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            Log.MessageWritten -= CollectMessages;
        }
    }

    /// <summary>After two failed attempts, the game tries again only when the player returns to the window.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheSoundReturnsAfterTheServerRestarts(bool doBothAttemptsToReopenFail)
    {
        if (!OperatingSystem.IsLinux()) return;
        // The first attempt comes after two seconds, the second one four seconds later. These times are a little longer.
        const double SecondsToFirstAttempt = 3, SecondsToSecondAttempt = 5;
        using var folder = new TestFolder();
        try
        {
            OpenAndLoseDevice(folder.GetFilePath("pipe"), out _);
            // SDL can't open the output while its folder is missing, just as if the sound server were down.
            var outputFolder = folder.GetFilePath("none");
            SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, folder.GetFilePath("none/heard"));
            ClockSource.Advance(SecondsToFirstAttempt);
            UpdateDevice();
            // To make the second attempt fail as well, let it come while the folder is still missing.
            if (doBothAttemptsToReopenFail)
            {
                ClockSource.Advance(SecondsToSecondAttempt);
                UpdateDevice();
            }
            // The server is back, but the game notices it only at the next attempt.
            Directory.CreateDirectory(outputFolder);
            UpdateDevice();
            Assert.Empty(Directory.GetFiles(outputFolder));

            ClockSource.Advance(SecondsToSecondAttempt);
            UpdateDevice();
            if (doBothAttemptsToReopenFail)
            {
                // There is no third attempt by itself, because that could interrupt a fight.
                Assert.Empty(Directory.GetFiles(outputFolder));
                AudioDevice.OnPlayerReturnedToWindow();
            }
            Assert.True(SpinWait.SpinUntil(() => new FileInfo(folder.GetFilePath("none/heard")) is { Exists: true, Length: > 0 }, 5000));
        }
        finally
        {
            AudioDevice.Close();
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        }
    }

    [Fact]
    public void OpeningADeviceDoesntBlockTheGame()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var folder = new TestFolder();
        try
        {
            OpenAndLoseDevice(folder.GetFilePath("pipe"), out var didOpenReturnAtOnce);
            Assert.True(didOpenReturnAtOnce);
        }
        finally
        {
            AudioDevice.Close();
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        }
    }

    /// <summary>Opens a pipe as the device, and closes it, as if it were unplugged.</summary>
    private static void OpenAndLoseDevice(string pipePath, out bool didOpenReturnAtOnce)
    {
        using (var mkfifo = Process.Start("mkfifo", pipePath)) mkfifo.WaitForExit();
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "disk"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, pipePath);
        // The device opens only when the loop below reads from the pipe. But Open must return at once. Otherwise the game would stand still.
        var callOfOpen = Task.Run(AudioDevice.Open);
        didOpenReturnAtOnce = SpinWait.SpinUntil(() => callOfOpen.IsCompleted, 5000);
        var waitForDevice = callOfOpen.ContinueWith(static _ => AudioDevice.WaitForDeviceOpening());
        // Read until the device is open, because a full pipe would block it.
        using (var pipeReader = File.OpenRead(pipePath))
            do Assert.NotEqual(-1, pipeReader.ReadByte());
            while (!waitForDevice.IsCompleted);
        // The pipe has no reader any more. Wait until SDL has noticed it. Otherwise SDL would still use this device after the game has closed it.
        Assert.True(SpinWait.SpinUntil(TryHandleDeviceRemoval, 5000));
    }

    /// <summary>Updates twice, because the first update only checks the device and the second one opens it.</summary>
    private static void UpdateDevice()
    {
        for (var round = 0; round < 2; round++)
        {
            AudioDevice.Update();
            AudioDevice.WaitForDeviceOpening();
        }
    }

    private static unsafe bool TryHandleDeviceRemoval()
    {
        var wasRemoved = false;
        SDL_Event e;
        // Take all events. SDL puts an invisible mark behind the last one. If this loop ended earlier, the mark would stay in the queue, and the next
        // loop would end there, before newer events.
        while (SDL_PollEvent(&e)) wasRemoved |= e.Type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED;
        if (wasRemoved) AudioDevice.OnDeviceRemoved();
        return wasRemoved;
    }
}
