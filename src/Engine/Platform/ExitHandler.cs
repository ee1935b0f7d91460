using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Handles everything that would end the process outside of the main loop: Ctrl+C, a closed terminal, a signal to terminate, or an exception on another thread.
/// The main loop then saves and ends as if the window had been closed. The handler waits for that, because the process ends as soon as it returns.
/// </summary>
internal sealed class ExitHandler : IDisposable
{
    /// <summary>If the game is still running this long after it was told to end, it counts as hanging, except while it saves.</summary>
    private static readonly TimeSpan MaxWaitForGameEnd = TimeSpan.FromSeconds(15);

    /// <summary>Time for closing sound and window after everything has been saved.</summary>
    private static readonly TimeSpan MaxClosingTime = TimeSpan.FromSeconds(3);

    private readonly ManualResetEventSlim hasEnded = new();
    private readonly List<PosixSignalRegistration> signalRegistrations = [];
    private readonly Thread mainThread = Thread.CurrentThread;
    private volatile bool isEndRequested, isShowingCrashMessage;

    public ExitHandler()
    {
        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT })
            signalRegistrations.Add(PosixSignalRegistration.Create(signal, OnSignal));
        AppDomain.CurrentDomain.UnhandledException += OnUnhandledException;
    }

    /// <summary>True when the game should end. The main loop checks this in every frame.</summary>
    public bool IsEndRequested => isEndRequested;

    public Exception? Crash { get; set; }

    public string CrashMessage { get; set; } = "Lampwarren had to stop.";

    /// <summary>
    /// Call this after everything has been saved, just before the message about a crash is shown. From then on a signal ends the process
    /// immediately, and a crashed thread waits until the player has closed the message.
    /// </summary>
    public void OnCrashMessageOpening()
    {
        isShowingCrashMessage = true;
        RemoveSignalHandlers();
    }

    /// <summary>Ends the process after a short time, even if the main thread is still busy. A sound server that hangs could block it forever.</summary>
    public void ForceExitSoon() => Task.Delay(MaxClosingTime).ContinueWith(_ => Environment.Exit(Crash == null ? 0 : GameProgram.CrashExitCode));

    public void Dispose()
    {
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandledException;
        hasEnded.Set();
        RemoveSignalHandlers();
    }

    private void RemoveSignalHandlers()
    {
        foreach (var registration in signalRegistrations) registration.Dispose();
        signalRegistrations.Clear();
    }

    private void OnSignal(PosixSignalContext context)
    {
        isEndRequested = true;
        context.Cancel = WaitUntilGameHasEnded();
    }

    private void OnUnhandledException(object sender, UnhandledExceptionEventArgs e)
    {
        Crash ??= e.ExceptionObject as Exception;
        isEndRequested = true;
        if (Thread.CurrentThread == mainThread) return;
        WaitUntilGameHasEnded();
    }

    private bool WaitUntilGameHasEnded()
    {
        while (!hasEnded.Wait(MaxWaitForGameEnd))
        {
            // Keep waiting while the game saves to a slow disk, or while the player reads the message about a crash. In all other cases the game hangs.
            if (!isShowingCrashMessage && !BackgroundTasks.IsBusy) return false;
        }
        return true;
    }
}
