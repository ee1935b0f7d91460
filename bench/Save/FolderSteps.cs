using System.Runtime.InteropServices;
using System.Text;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Linux tells each step that is made in a folder, so that every moment between two of them can be looked at. Elsewhere there is only the last.
/// </summary>
internal static partial class FolderSteps
{
    private const int Nonblocking = 0x800, MovedFrom = 0x40, MovedTo = 0x80, Created = 0x100, Deleted = 0x200, Head = 16;

    private static readonly int Queue = OperatingSystem.IsLinux() ? Open(Nonblocking) : -1;
    private static readonly byte[] Told = new byte[1 << 16];

    /// <summary>What was done until now doesn't count.</summary>
    public static void Follow(string folder)
    {
        if (Queue < 0) return;
        Watch(Queue, folder, MovedFrom | MovedTo | Created | Deleted);
        while (Read(Queue, Told, Told.Length) > 0)
        {
        }
    }

    /// <summary>What stood there whenever something had gone or got another name, and at the end.</summary>
    public static List<(string Name, SaveContent Content)[]> Moments((string Name, SaveContent Content)[] before, (string Name, SaveContent Content)[] after)
    {
        // A file keeps its number under each name.
        var contents = before.Select(static file => (SaveContent?)file.Content).ToList();
        var now = before.Select(static (file, i) => (file.Name, i)).ToDictionary();
        var moments = new List<Dictionary<string, int>>();
        var moved = 0;
        foreach (var (what, name) in Steps())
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
        // What a new one holds is known where it lies in the end.
        foreach (var (name, content) in after)
            if (now.TryGetValue(name, out var file)) contents[file] ??= content;
        return [.. moments.Select(moment => moment.Where(file => contents[file.Value] != null).Select(file => (file.Key, contents[file.Value]!)).ToArray()), after];
    }

    private static IEnumerable<(int What, string Name)> Steps()
    {
        var length = Queue < 0 ? 0 : (int)Read(Queue, Told, Told.Length);
        for (var at = 0; at < length;)
        {
            var size = BitConverter.ToInt32(Told, at + 12);
            yield return (BitConverter.ToInt32(Told, at + 4), Encoding.UTF8.GetString(Told, at + Head, size).TrimEnd('\0'));
            at += Head + size;
        }
    }

    [LibraryImport("libc", EntryPoint = "inotify_init1")]
    private static partial int Open(int flags);

    [LibraryImport("libc", EntryPoint = "inotify_add_watch", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Watch(int queue, string folder, int what);

    [LibraryImport("libc", EntryPoint = "read")]
    private static partial nint Read(int queue, byte[] told, nint size);
}
