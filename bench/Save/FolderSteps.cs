using System.Runtime.InteropServices;
using System.Text;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Records each change of a folder, and reconstructs which files it contained between two changes. This works only on Linux, with inotify.
/// Other systems only get the state at the end.
/// </summary>
internal static partial class FolderSteps
{
    // Constants of inotify. The size of an event without the file's name is in bytes.
    private const int Nonblocking = 0x800, MovedFrom = 0x40, MovedTo = 0x80, Created = 0x100, Deleted = 0x200, EventSize = 16;

    private static readonly int Queue = OperatingSystem.IsLinux() ? Open(Nonblocking) : -1;
    private static readonly byte[] Events = new byte[1 << 16];

    /// <summary>Begins to record the changes of a folder. Earlier changes are forgotten.</summary>
    public static void BeginRecording(string folder)
    {
        if (Queue < 0) return;
        Watch(Queue, folder, MovedFrom | MovedTo | Created | Deleted);
        while (Read(Queue, Events, Events.Length) > 0)
        {
        }
    }

    /// <summary>Returns the files in the folder after each deletion and each renaming, and at the end.</summary>
    public static List<(string Name, SaveContent Content)[]> GetMoments((string Name, SaveContent Content)[] before, (string Name, SaveContent Content)[] after)
    {
        // Each file has an index in "contents", which it keeps when it is renamed.
        var contents = before.Select(static file => (SaveContent?)file.Content).ToList();
        var now = before.Select(static (file, i) => (file.Name, i)).ToDictionary();
        var moments = new List<Dictionary<string, int>>();
        var moved = 0;
        foreach (var (what, name) in ReadChanges())
        {
            if (what == Created)
            {
                now[name] = contents.Count;
                contents.Add(null);
                continue;
            }
            if (what == MovedTo) now[name] = moved;
            else now.Remove(name, out moved);
            if (what != MovedFrom) moments.Add(new(now));
        }
        // The content of a new file is known from its last name.
        foreach (var (name, content) in after)
            if (now.TryGetValue(name, out var file)) contents[file] ??= content;
        return [.. moments.Select(moment => moment.Where(file => contents[file.Value] != null).Select(file => (file.Key, contents[file.Value]!)).ToArray()), after];
    }

    private static IEnumerable<(int What, string Name)> ReadChanges()
    {
        var length = Queue < 0 ? 0 : (int)Read(Queue, Events, Events.Length);
        for (var at = 0; at < length;)
        {
            var size = BitConverter.ToInt32(Events, at + 12);
            yield return (BitConverter.ToInt32(Events, at + 4), Encoding.UTF8.GetString(Events, at + EventSize, size).TrimEnd('\0'));
            at += EventSize + size;
        }
    }

    [LibraryImport("libc", EntryPoint = "inotify_init1")]
    private static partial int Open(int flags);

    [LibraryImport("libc", EntryPoint = "inotify_add_watch", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Watch(int queue, string folder, int what);

    [LibraryImport("libc", EntryPoint = "read")]
    private static partial nint Read(int queue, byte[] told, nint size);
}
