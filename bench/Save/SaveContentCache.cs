using System.Runtime.InteropServices;

namespace Lampwarren.Bench.Save;

/// <summary>Remembers everything that was ever written into a file. Files with the same bytes share one <see cref="SaveContent"/>.</summary>
internal sealed class SaveContentCache
{
    private readonly Dictionary<(UInt128 Start, long Size), SaveContent> contentsByStart = [];
    private readonly Dictionary<string, SavedFile[]> filesByFolder = [];

    /// <summary>Returns a folder's files, the oldest content first. Names contain random numbers, so their order would differ between two runs.</summary>
    public SavedFile[] GetFiles(string folder) =>
        filesByFolder.TryGetValue(folder, out var files) ? files : filesByFolder[folder] = ReadFolder(folder);

    /// <summary>Call this after changing files in a folder. Otherwise <see cref="GetFiles"/> returns the old ones.</summary>
    public void ForgetFolder(string folder) => filesByFolder.Remove(folder);

    private SavedFile[] ReadFolder(string folder) =>
        [.. Directory.GetFiles(folder).Select(file => new SavedFile(Path.GetFileName(file), GetContent(file)))
            .OrderBy(static file => file.Content.IndexInWritingOrder).ThenBy(static file => file.Name)];

    private SaveContent GetContent(string path)
    {
        // Each save begins with 16 random bytes. Recognising it by these and its length is faster than reading the whole file again.
        using var file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        Span<byte> start = stackalloc byte[16];
        // A half copied file may be shorter.
        start.Clear();
        RandomAccess.Read(file, start, fileOffset: 0);
        var key = (MemoryMarshal.Read<UInt128>(start), RandomAccess.GetLength(file));
        if (!contentsByStart.TryGetValue(key, out var content)) contentsByStart[key] = content = new(contentsByStart.Count, File.ReadAllBytes(path));
        return content;
    }
}
