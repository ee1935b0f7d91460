using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Platform;

/// <summary>The folder with the player's save and log. Only one running game can use it at a time.</summary>
public static class DataFolder
{
    private static FileStream? lockFile;

    /// <summary>Path without a separator at its end. The folder may not exist before <see cref="TryLock"/> has succeeded.</summary>
    public static string Path { get; private set; } = GetDefaultPath();

    /// <summary>True when the folder can't be used because another running game has locked it.</summary>
    public static bool IsLockedByOtherProcess { get; private set; }

    /// <summary>Creates the folder and locks it for this process. Returns false if another running game uses it or if it isn't writable.</summary>
    public static bool TryLock(string? folder, out string problem)
    {
        Path = System.IO.Path.GetFullPath(string.IsNullOrEmpty(folder) ? GetDefaultPath() : folder);
        problem = "";
        FileStream? newLock = null;
        try
        {
            Directory.CreateDirectory(Path);
            newLock = new FileStream(System.IO.Path.Combine(Path, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            // Try to create a file, too: an existing lock can be opened even in a folder where no new files can be written.
            new FileStream(System.IO.Path.Combine(Path, "trial"), FileMode.Create, FileAccess.Write, FileShare.None, 0, FileOptions.DeleteOnClose).Dispose();
            lockFile = newLock;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            newLock?.Dispose();
            IsLockedByOtherProcess = IsFileLockedError(e);
            problem = IsLockedByOtherProcess
                ? $"Lampwarren is already running with the saves in {Path}."
                : $"The folder for saves can't be written: {Path} ({e.Message})";
            return false;
        }
    }

    /// <summary>Uses a folder without locking it. For tests and tools.</summary>
    public static void UseWithoutLocking(string folder)
    {
        Directory.CreateDirectory(folder);
        Path = System.IO.Path.GetFullPath(folder);
    }

    public static void Unlock()
    {
        lockFile?.Dispose();
        lockFile = null;
        Log.CloseFile();
    }

    // Error codes for a file that is locked by another process, on Linux, Windows and macOS.
    private static bool IsFileLockedError(Exception e) => e is IOException && (e.HResult & 0xffff) is 11 or 32 or 35;

    /// <summary>Returns the system's usual folder for saves. Doesn't create it: it may not be writable, and the player may use another one.</summary>
    private static string GetDefaultPath()
    {
        // Without DoNotVerify, .NET returns an empty path if the folder doesn't exist yet.
        static string GetSystemFolder(Environment.SpecialFolder folder) => Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

        if (OperatingSystem.IsWindows()) return System.IO.Path.Combine(GetSystemFolder(Environment.SpecialFolder.ApplicationData), "Lampwarren");
        if (OperatingSystem.IsMacOS())
            return System.IO.Path.Combine(GetSystemFolder(Environment.SpecialFolder.UserProfile), "Library", "Application Support", "Lampwarren");
        return System.IO.Path.Combine(GetSystemFolder(Environment.SpecialFolder.LocalApplicationData), "lampwarren");
    }
}
