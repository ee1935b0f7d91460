using System.Globalization;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Text;

namespace Lampwarren.Engine.Platform;

/// <summary>Gives back to the system what the game doesn't need any more. It takes some milliseconds: for moments when nothing moves.</summary>
public static partial class SpareMemory
{
    private const int MapFrom = -3, DontNeed = 4;

    /// <summary>No library of the game's own has so many bytes of code.</summary>
    private const long LargeCode = 32 << 20;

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
        GlyphSheets.Forget();
        GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        // Drivers and libraries free what they needed in pieces, and the C library keeps these.
        if (!Tells) return;
        Trim(0);
        DropCompilers();
    }

    /// <summary>
    /// A driver that works without a graphics card brings a whole compiler, which only runs when a shader is first used. Its code
    /// needn't stay: what runs again comes back from the system's cache.
    /// </summary>
    private static void DropCompilers()
    {
        foreach (var line in File.ReadLines("/proc/self/maps"))
        {
            // from-to rights offset device inode path
            var parts = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length < 6 || parts[1] != "r-xp" || !parts[5].StartsWith('/')) continue;
            var ends = parts[0].Split('-').Select(static end => long.Parse(end, NumberStyles.HexNumber)).ToArray();
            if (ends[1] - ends[0] >= LargeCode) Advise((nint)ends[0], (nuint)(ends[1] - ends[0]), DontNeed);
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint from, nuint length, int advice);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int what, int value);
}
