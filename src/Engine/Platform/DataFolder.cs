using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Platform;

/// <summary>Where the player's save and log live. One running game holds the folder at a time.</summary>
public static class DataFolder
{
    private static FileStream? held;

    /// <summary>Ends with no separator; the folder exists once <see cref="TryHold"/> succeeded.</summary>
    public static string Path { get; private set; } = Default();

    /// <summary>Another running game has it.</summary>
    public static bool Taken { get; private set; }

    /// <summary>Takes the folder for this process; false when another running game has it or it can't be written.</summary>
    public static bool TryHold(string? folder, out string problem)
    {
        Path = System.IO.Path.GetFullPath(string.IsNullOrEmpty(folder) ? Default() : folder);
        problem = "";
        FileStream? hold = null;
        try
        {
            Directory.CreateDirectory(Path);
            hold = new FileStream(System.IO.Path.Combine(Path, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            // An old lock can be opened in a folder that takes no new file.
            new FileStream(System.IO.Path.Combine(Path, "trial"), FileMode.Create, FileAccess.Write, FileShare.None, 0, FileOptions.DeleteOnClose).Dispose();
            held = hold;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            hold?.Dispose();
            Taken = IsTaken(e);
            problem = Taken
                ? $"Lampwarren is already running with the saves in {Path}."
                : $"The folder for saves can't be written: {Path} ({e.Message})";
            return false;
        }
    }

    /// <summary>For tests and tools: uses a folder without holding it.</summary>
    public static void Use(string folder)
    {
        Directory.CreateDirectory(folder);
        Path = System.IO.Path.GetFullPath(folder);
    }

    public static void LetGo()
    {
        held?.Dispose();
        held = null;
        Log.CloseFile();
    }

    // The systems' own numbers for a file that another process holds: Linux, Windows, macOS.
    private static bool IsTaken(Exception e) => e is IOException && (e.HResult & 0xffff) is 11 or 32 or 35;

    /// <summary>Only names it: the player may have asked for another one because this can't be written.</summary>
    private static string Default()
    {
        // Unless told not to look, .NET answers with an empty text for a folder that doesn't exist yet.
        static string Of(Environment.SpecialFolder folder) =>
            Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

        if (OperatingSystem.IsWindows())
            return System.IO.Path.Combine(Of(Environment.SpecialFolder.ApplicationData), "Lampwarren");
        if (OperatingSystem.IsMacOS())
            return System.IO.Path.Combine(Of(Environment.SpecialFolder.UserProfile), "Library", "Application Support", "Lampwarren");
        return System.IO.Path.Combine(Of(Environment.SpecialFolder.LocalApplicationData), "lampwarren");
    }
}
