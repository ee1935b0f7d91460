using System.Runtime.InteropServices;
using System.Text;

namespace Lampwarren.Bench.Save;

/// <summary>Reconstructs which files a folder contained after each change in it. Systems other than Linux only get the files at the end.</summary>
internal static partial class FolderWatcher
{
    // Constants of inotify, the interface with which Linux reports changes of files.
    private const int NonblockingQueue = 0x800, FileMovedAway = 0x40, FileMovedHere = 0x80, FileCreated = 0x100, FileDeleted = 0x200;
    // Each event begins with a header of fixed size, which the file's name follows. Sizes and offsets are in bytes.
    private const int EventHeaderBytes = 16, EventKindOffsetBytes = 4, FileNameLengthOffsetBytes = 12;
    private static readonly int EventQueue = OperatingSystem.IsLinux() ? OpenEventQueue(NonblockingQueue) : -1;
    private static readonly byte[] EventBuffer = new byte[1 << 16];

    public static void StartWatching(string folder)
    {
        if (EventQueue < 0) return;
        AddFolderWatch(EventQueue, folder, FileMovedAway | FileMovedHere | FileCreated | FileDeleted);
        // Forget earlier changes.
        while (ReadEvents(EventQueue, EventBuffer, EventBuffer.Length) > 0) { }
    }

    /// <summary>
    /// Returns what the next start of the game would find if the computer had crashed meanwhile: the files after each deletion, after each renaming, and
    /// at the end. For example, a game renames "save" to "save.bak" and then "save.tmp" to "save". After the first step there are "save.bak" and "save.tmp".
    /// </summary>
    public static List<SavedFile[]> GetFilesAfterEachChange(SavedFile[] filesBefore, SavedFile[] filesNow)
    {
        // Each file has an index in "contents", which it keeps when it is renamed.
        var contents = filesBefore.Select(static file => (SaveContent?)file.Content).ToList();
        var indexByName = filesBefore.Select(static (file, i) => (file.Name, i)).ToDictionary();
        var statesAfterCrash = new List<Dictionary<string, int>>();
        // A renaming consists of two events: the file first leaves its old name and then appears under the new one.
        var indexOfMovedFile = 0;
        foreach (var (kind, name) in ReadChanges())
        {
            switch (kind)
            {
                case FileCreated:
                    // The new file's content isn't known yet. A crash at this moment needn't be examined, because creating a file destroys no save.
                    indexByName[name] = contents.Count;
                    contents.Add(null);
                    break;
                case FileMovedAway:
                    indexByName.Remove(name, out indexOfMovedFile);
                    break;
                case FileMovedHere:
                    indexByName[name] = indexOfMovedFile;
                    statesAfterCrash.Add(new(indexByName));
                    break;
                case FileDeleted:
                    indexByName.Remove(name);
                    statesAfterCrash.Add(new(indexByName));
                    break;
            }
        }
        // After all renamings, the contents of new files can be looked up by their final names.
        foreach (var (name, content) in filesNow)
            if (indexByName.TryGetValue(name, out var index)) contents[index] ??= content;
        // Leave out files that were created and deleted again, because their contents are unknown.
        var files = statesAfterCrash.Select(state => state.Where(file => contents[file.Value] != null)
            .Select(file => new SavedFile(file.Key, contents[file.Value]!)).ToArray());
        return [.. files, filesNow];
    }

    private static IEnumerable<(int Kind, string Name)> ReadChanges()
    {
        var length = EventQueue < 0 ? 0 : (int)ReadEvents(EventQueue, EventBuffer, EventBuffer.Length);
        for (var start = 0; start < length;)
        {
            var kind = BitConverter.ToInt32(EventBuffer, start + EventKindOffsetBytes);
            var nameLength = BitConverter.ToInt32(EventBuffer, start + FileNameLengthOffsetBytes);
            // The name is filled up with zeros.
            yield return (kind, Encoding.UTF8.GetString(EventBuffer, start + EventHeaderBytes, nameLength).TrimEnd('\0'));
            start += EventHeaderBytes + nameLength;
        }
    }

    [LibraryImport("libc", EntryPoint = "inotify_init1")]
    private static partial int OpenEventQueue(int flags);
    [LibraryImport("libc", EntryPoint = "inotify_add_watch", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int AddFolderWatch(int eventQueue, string folder, int eventKinds);
    [LibraryImport("libc", EntryPoint = "read")]
    private static partial nint ReadEvents(int queue, byte[] events, nint size);
}
