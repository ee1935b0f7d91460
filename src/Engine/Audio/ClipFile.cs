using System.IO.MemoryMappedFiles;
using System.Text;
using Lampwarren.Engine.Assets;

namespace Lampwarren.Engine.Audio;

/// <summary>
/// Many clips in one file, in named groups. Reading maps the file: only what is played takes memory.
/// </summary>
public static class ClipFile
{
    /// <summary>How such a file begins; another one for each form.</summary>
    public const uint Mark = 0x314b4e42;

    /// <summary>The clips in the order in which they were written.</summary>
    public static IReadOnlyList<(string Group, AudioClip Clip)> Read(string path)
    {
        using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        using var reader = new BinaryReader(file, Encoding.UTF8);
        if (reader.ReadUInt32() != Mark) throw new InvalidDataException(path + " holds no clips");
        var list = new (string Group, string Name, int Channels, int Frames)[reader.ReadInt32()];
        for (var i = 0; i < list.Length; i++)
            list[i] = (reader.ReadString(), reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());
        var at = Even(file.Position);
        if (at + list.Sum(c => Bytes(c.Channels, c.Frames)) != file.Length) throw new InvalidDataException(path + " is cut off");

        using var map = MemoryMappedFile.CreateFromFile(file, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, true);
        var view = map.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
        var start = view.SafeMemoryMappedViewHandle.DangerousGetHandle();
        var clips = new (string, AudioClip)[list.Length];
        for (var i = 0; i < list.Length; i++)
        {
            var (group, name, channels, frames) = list[i];
            clips[i] = (group, new AudioClip(name, channels, frames, start + (nint)at, view));
            at += Bytes(channels, frames);
        }
        return clips;
    }

    /// <summary>
    /// Fetches the file from the disk on a worker, so that the sound's own thread needn't wait for it. The system keeps it
    /// at hand; the game's memory holds only what is played.
    /// </summary>
    public static void Warm(string path) => Task.Run(() =>
    {
        using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        var some = new byte[1 << 16];
        while (file.Read(some) > 0) { }
    });

    public static void Write(string path, IReadOnlyList<(string Group, AudioClip Clip)> clips) => WholeFile.Write(path, writer =>
    {
        writer.Write(Mark);
        writer.Write(clips.Count);
        foreach (var (group, clip) in clips)
        {
            writer.Write(group);
            writer.Write(clip.Name);
            writer.Write(clip.Channels);
            writer.Write(clip.Frames);
        }
        var at = writer.BaseStream.Position;
        if (at != Even(at)) writer.Write((byte)0);
        foreach (var (_, clip) in clips) writer.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(clip.Samples));
    });

    private static long Even(long position) => position + position % 2;

    private static long Bytes(int channels, int frames) => 2L * channels * frames;
}
