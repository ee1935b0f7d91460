using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Ctrl+C, a closing terminal and a polite kill end the game like a closed window: the main loop saves first, and the
/// handler waits for it, since the process dies when the handler returns.
/// </summary>
public sealed class QuitSignals : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(4);
    private readonly ManualResetEventSlim ended = new();
    private readonly List<PosixSignalRegistration> registrations = [];
    private volatile bool asked;

    public QuitSignals()
    {
        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT })
            registrations.Add(PosixSignalRegistration.Create(signal, Handle));
    }

    /// <summary>The main loop looks at this once a frame.</summary>
    public bool Asked => asked;

    /// <summary>All is saved; the process may end.</summary>
    public void Done() => ended.Set();

    public void Dispose()
    {
        ended.Set();
        foreach (var registration in registrations) registration.Dispose();
    }

    private void Handle(PosixSignalContext context)
    {
        context.Cancel = true;
        asked = true;
        ended.Wait(Patience);
    }
}
