using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Platform;

/// <summary>Gives back to the system what the game doesn't need any more. It takes some milliseconds: for moments when nothing moves.</summary>
public static partial class SpareMemory
{
    private const int MapFrom = -3;

    // Not every C library can be told so.
    private static readonly bool Tells = OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var c) &&
        NativeLibrary.TryGetExport(c, "malloc_trim", out _);

    /// <summary>Pictures of a software renderer return to the system as soon as they are freed, however large the largest was.</summary>
    public static void Begin()
    {
        if (Tells) Set(MapFrom, 1 << 20);
    }

    public static void GiveBack()
    {
        GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        // Drivers and libraries free what they needed in pieces, and the C library keeps these.
        if (Tells) Trim(0);
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int what, int value);
}
