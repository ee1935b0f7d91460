using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Notices whatever would end the process behind the main loop's back: Ctrl+C, a closing terminal, a polite kill, an
/// exception on another thread. The loop ends as for a closed window and saves; meanwhile the handler waits, since the
/// process dies when it returns.
/// </summary>
internal sealed class EndWatch : IDisposable
{
    /// <summary>Whoever hasn't come to its end by then hangs.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>For what closes when all is written and told.</summary>
    private static readonly TimeSpan LastPatience = TimeSpan.FromSeconds(3);

    private readonly ManualResetEventSlim ended = new();
    private readonly List<PosixSignalRegistration> registrations = [];
    private readonly Thread mainThread = Thread.CurrentThread;
    private volatile bool asked, saved;

    public EndWatch()
    {
        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT })
            registrations.Add(PosixSignalRegistration.Create(signal, OnSignal));
        AppDomain.CurrentDomain.UnhandledException += OnUnhandled;
    }

    /// <summary>The main loop looks at this once a frame.</summary>
    public bool Asked => asked;

    /// <summary>Why the game ends, when it shouldn't.</summary>
    public Exception? Crash { get; set; }

    /// <summary>What the player is told of it.</summary>
    public string Report { get; set; } = "Lampwarren had to stop.";

    /// <summary>The player only reads why the game ended: a signal ends the process at once now, a broken thread waits for him.</summary>
    public void AllSaved()
    {
        saved = true;
        Forget();
    }

    /// <summary>All is written and told. A sound server that hangs may never let the main thread go: the process ends all the same.</summary>
    public void Leave() => Task.Delay(LastPatience).ContinueWith(_ => Environment.Exit(Crash == null ? 0 : 2));

    public void Dispose()
    {
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandled;
        ended.Set();
        Forget();
    }

    private void Forget()
    {
        foreach (var registration in registrations) registration.Dispose();
        registrations.Clear();
    }

    private void OnSignal(PosixSignalContext context)
    {
        asked = true;
        context.Cancel = Ends();
    }

    private void OnUnhandled(object sender, UnhandledExceptionEventArgs e)
    {
        Crash ??= e.ExceptionObject as Exception;
        asked = true;
        if (Thread.CurrentThread == mainThread) return;
        Ends();
    }

    /// <summary>Waits for the end; false when the game hangs. A slow disk may need long for a save, and the player to read.</summary>
    private bool Ends()
    {
        while (!ended.Wait(Patience))
            if (!saved && !Background.IsBusy) return false;
        return true;
    }
}
