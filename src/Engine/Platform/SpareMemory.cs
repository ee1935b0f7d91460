using System.Runtime.InteropServices;
using Lampwarren.Engine.Text;

namespace Lampwarren.Engine.Platform;

/// <summary>Returns memory to the system that the game has freed. Otherwise .NET and the C library would keep it for later use.</summary>
public static partial class SpareMemory
{
    // The option M_MMAP_THRESHOLD of mallopt.
    private const int MalloptMmapThreshold = -3;

    // Only the GNU C library has malloc_trim and mallopt.
    private static readonly bool IsSupported = OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var library) &&
        NativeLibrary.TryGetExport(library, "malloc_trim", out _);

    /// <summary>
    /// Lets the C library return each block of 1 MB or more as soon as it is freed. By default it would keep larger and larger blocks,
    /// for example the textures of a driver that works without a graphics card.
    /// </summary>
    public static void ReturnLargeBlocksWhenFreed()
    {
        if (IsSupported) SetAllocatorOption(MalloptMmapThreshold, 1 << 20);
    }

    /// <summary>
    /// Collects all garbage and returns the memory. This stops the game for about 10 ms, so call it behind a loading screen or when a
    /// screen closes, but never in a fight. After a change of region it saves about 40 MB.
    /// </summary>
    public static void ReturnToSystem()
    {
        GlyphSheets.ForgetImages();
        GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        // Drivers and libraries free many small blocks, which the C library would keep.
        if (IsSupported) ReturnFreeBlocks(0);
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int ReturnFreeBlocks(nuint keptBytes);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetAllocatorOption(int option, int value);
}
