namespace Lampwarren.Engine.Diagnostics;

/// <summary>Writes messages to standard error and, after <see cref="OpenFile"/>, to a log file. Can be used from any thread.</summary>
public static class Log
{
    /// <summary>Maximum size of the log file. Otherwise an error that occurs in every frame would fill the player's disk.</summary>
    private const long MaxFileBytes = 10_000_000;

    private static readonly Lock FileLock = new();
    private static StreamWriter? file;
    private static int problemCount;

    /// <summary>Raised for every message, possibly on another thread.</summary>
    public static event Action<LogLevel, string>? MessageWritten;

    /// <summary>Number of errors and exceptions since the last call of <see cref="ClearProblems"/>.</summary>
    public static int ProblemCount => Volatile.Read(ref problemCount);

    public static void ClearProblems() => Volatile.Write(ref problemCount, 0);

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warn(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Exception(Exception e, string? context = null) => Write(LogLevel.Exception, context == null ? e.ToString() : context + ": " + e);

    /// <summary>Starts writing to this file, too. The log of the previous run is renamed to end with ".old".</summary>
    public static void OpenFile(string path)
    {
        lock (FileLock)
        {
            CloseFileWhileLocked();
            try
            {
                if (File.Exists(path)) File.Move(path, path + ".old", true);
                SetOutputStream(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine("no log file: " + e.Message);
            }
        }
    }

    public static void CloseFile()
    {
        lock (FileLock) CloseFileWhileLocked();
    }

    internal static void SetOutputStream(Stream stream) => file = new StreamWriter(stream) { AutoFlush = true };

    private static void CloseFileWhileLocked()
    {
        try
        {
            file?.Dispose();
        }
        catch (IOException)
        {
            // The disk is full, so the last lines are lost.
        }
        file = null;
    }

    private static void Write(LogLevel level, string text)
    {
        if (level >= LogLevel.Error) Interlocked.Increment(ref problemCount);
        var line = $"{DateTime.Now:HH:mm:ss.fff} {GetLabel(level)} {text}";
        lock (FileLock)
        {
            try
            {
                Console.Error.WriteLine(line);
                if (file is { BaseStream.Length: < MaxFileBytes }) file.WriteLine(line);
            }
            catch (IOException)
            {
                // Ignore it: a full disk or a closed console must not stop the game.
            }
        }
        MessageWritten?.Invoke(level, text);
    }

    private static string GetLabel(LogLevel level) => level switch
    {
        LogLevel.Info => "info ",
        LogLevel.Warning => "warn ",
        _ => "ERROR",
    };
}
