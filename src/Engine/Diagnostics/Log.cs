namespace Lampwarren.Engine.Diagnostics;

/// <summary>The one log: standard error, and a file once the program has opened one. Safe from any thread.</summary>
public static class Log
{
    /// <summary>A fault that shows in every frame must not fill the player's disk.</summary>
    private const long LargestFile = 10_000_000;

    private static readonly Lock Gate = new();
    private static StreamWriter? file;
    private static int problems;

    /// <summary>Every written line; tests and the crash report listen here. May be raised from any thread.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>How many errors and exceptions were logged since the last <see cref="ClearProblems"/>.</summary>
    public static int Problems => Volatile.Read(ref problems);

    public static void ClearProblems() => Volatile.Write(ref problems, 0);

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warn(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Exception(Exception e, string? context = null) =>
        Write(LogLevel.Exception, context == null ? e.ToString() : context + ": " + e);

    /// <summary>Also writes to this file from now on; the file of the run before is kept under ".old".</summary>
    public static void OpenFile(string path)
    {
        lock (Gate)
        {
            Close();
            try
            {
                if (File.Exists(path)) File.Move(path, path + ".old", true);
                WriteTo(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine("no log file: " + e.Message);
            }
        }
    }

    public static void CloseFile()
    {
        lock (Gate) Close();
    }

    internal static void WriteTo(Stream stream) => file = new StreamWriter(stream) { AutoFlush = true };

    private static void Close()
    {
        try
        {
            file?.Dispose();
        }
        catch (IOException)
        {
            // The disk is full: its last lines are lost.
        }
        file = null;
    }

    private static void Write(LogLevel level, string text)
    {
        if (level >= LogLevel.Error) Interlocked.Increment(ref problems);
        var line = $"{DateTime.Now:HH:mm:ss.fff} {Mark(level)} {text}";
        lock (Gate)
        {
            try
            {
                Console.Error.WriteLine(line);
                if (file is { BaseStream.Length: < LargestFile }) file.WriteLine(line);
            }
            catch (IOException)
            {
                // A full disk or a closed console must not take the game down.
            }
        }
        Written?.Invoke(level, text);
    }

    private static string Mark(LogLevel level) => level switch
    {
        LogLevel.Info => "info ",
        LogLevel.Warning => "warn ",
        _ => "ERROR",
    };
}
