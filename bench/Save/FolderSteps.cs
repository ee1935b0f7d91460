using System.Runtime.InteropServices;
using System.Text;

namespace Lampwarren.Bench.Save;

/// <summary>Reconstructs which files a folder contained between two changes. Systems other than Linux only get the state at the end.</summary>
internal static partial class FolderSteps
{
    // Constants of inotify, the interface with which Linux reports changes of files.
    private const int Nonblocking = 0x800, MovedFrom = 0x40, MovedTo = 0x80, Created = 0x100, Deleted = 0x200;
    // Each event begins with a header of fixed size, which the file's name follows. Sizes and offsets are in bytes.
    private const int HeaderSize = 16, KindOffset = 4, NameLengthOffset = 12;
    private static readonly int EventQueue = OperatingSystem.IsLinux() ? OpenEventQueue(Nonblocking) : -1;
    private static readonly byte[] EventBuffer = new byte[1 << 16];

    public static void BeginRecording(string folder)
    {
        if (EventQueue < 0) return;
        AddFolderWatch(EventQueue, folder, MovedFrom | MovedTo | Created | Deleted);
        // Forget earlier changes.
        while (Read(EventQueue, EventBuffer, EventBuffer.Length) > 0) { }
    }

    /// <summary>
    /// Returns which files the folder contained after each deletion and each renaming, and at the end. For example, a game renames "save" to
    /// "save.bak" and then "save.tmp" to "save". After the first step there are "save.bak" and "save.tmp", and after the second "save.bak" and "save".
    /// </summary>
    public static List<(string Name, SaveContent Content)[]> GetMoments((string Name, SaveContent Content)[] before, (string Name, SaveContent Content)[] after)
    {
        // Each file has an index in "contents", which it keeps when it is renamed.
        var contents = before.Select(static file => (SaveContent?)file.Content).ToList();
        var indexByName = before.Select(static (file, i) => (file.Name, i)).ToDictionary();
        var moments = new List<Dictionary<string, int>>();
        // A renaming consists of two events: the file first leaves its old name and then appears under the new one.
        var indexOfMovedFile = 0;
        foreach (var (kind, name) in ReadChanges())
        {
            switch (kind)
            {
                case Created:
                    // Its content isn't known yet. This is no moment to check, because a new file changes no other one.
                    indexByName[name] = contents.Count;
                    contents.Add(null);
                    break;
                case MovedFrom:
                    indexByName.Remove(name, out indexOfMovedFile);
                    break;
                case MovedTo:
                    indexByName[name] = indexOfMovedFile;
                    moments.Add(new(indexByName));
                    break;
                case Deleted:
                    indexByName.Remove(name);
                    moments.Add(new(indexByName));
                    break;
            }
        }
        // Now the new files have their last names, under which their contents can be found.
        foreach (var (name, content) in after)
            if (indexByName.TryGetValue(name, out var index)) contents[index] ??= content;
        // Leave out files that were created and deleted again, because their contents are unknown.
        var files = moments.Select(moment => moment.Where(file => contents[file.Value] != null).Select(file => (file.Key, contents[file.Value]!)).ToArray());
        return [.. files, after];
    }

    private static IEnumerable<(int Kind, string Name)> ReadChanges()
    {
        var length = EventQueue < 0 ? 0 : (int)Read(EventQueue, EventBuffer, EventBuffer.Length);
        for (var start = 0; start < length;)
        {
            var kind = BitConverter.ToInt32(EventBuffer, start + KindOffset);
            var nameLength = BitConverter.ToInt32(EventBuffer, start + NameLengthOffset);
            // The name is filled up with zeros.
            yield return (kind, Encoding.UTF8.GetString(EventBuffer, start + HeaderSize, nameLength).TrimEnd('\0'));
            start += HeaderSize + nameLength;
        }
    }

    [LibraryImport("libc", EntryPoint = "inotify_init1")]
    private static partial int OpenEventQueue(int flags);
    [LibraryImport("libc", EntryPoint = "inotify_add_watch", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int AddFolderWatch(int eventQueue, string folder, int eventKinds);
    [LibraryImport("libc", EntryPoint = "read")]
    private static partial nint Read(int queue, byte[] events, nint size);
}
