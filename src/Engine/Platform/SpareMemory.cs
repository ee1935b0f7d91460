using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Platform;

/// <summary>Gives back to the system what the game doesn't need any more. It takes some milliseconds: for moments when nothing moves.</summary>
public static partial class SpareMemory
{
    private static bool trims = OperatingSystem.IsLinux();

    public static void GiveBack()
    {
        GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        if (!trims) return;
        try
        {
            // Drivers and libraries free what they needed at the start in pieces, and the C library keeps these.
            Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // Not every C library has something to trim.
            trims = false;
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
