using System.IO.MemoryMappedFiles;
using System.Text;
using Lampwarren.Engine.Assets;

namespace Lampwarren.Engine.Audio;

/// <summary>The file format for sounds: many clips, each with the name of its group.</summary>
public static class ClipFile
{
    /// <summary>First bytes of the file. Choose another value when the format changes.</summary>
    public const uint FileSignature = 0x314b4e42;

    /// <summary>Returns the clips in the order in which they were written.</summary>
    public static IReadOnlyList<(string Group, AudioClip Clip)> Read(string path)
    {
        using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        using var reader = new BinaryReader(file, Encoding.UTF8);
        if (reader.ReadUInt32() != FileSignature) throw new InvalidDataException(path + " holds no clips");
        var list = new (string Group, string Name, int Channels, int Frames)[reader.ReadInt32()];
        for (var i = 0; i < list.Length; i++) list[i] = (reader.ReadString(), reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());
        // The samples begin at an even position, because each has two bytes.
        var position = RoundUpToEven(file.Position);
        if (position + list.Sum(c => GetByteCount(c.Channels, c.Frames)) != file.Length) throw new InvalidDataException(path + " is cut off");

        // Map the file into memory: the system then reads only the parts that are played. Each clip refers to the view, which stays valid without
        // "map" and is freed together with the last clip.
        using var map = MemoryMappedFile.CreateFromFile(file, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: true);
        var view = map.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
        var start = view.SafeMemoryMappedViewHandle.DangerousGetHandle();
        var clips = new (string, AudioClip)[list.Length];
        for (var i = 0; i < list.Length; i++)
        {
            var (group, name, channels, frames) = list[i];
            clips[i] = (group, new AudioClip(name, channels, frames, start + (nint)position, view));
            position += GetByteCount(channels, frames);
        }
        return clips;
    }

    /// <summary>Reads the file once on a worker thread, so that the sound thread later finds it in the system's cache and needn't wait for the disk.</summary>
    public static void PreloadIntoCache(string path) => Task.Run(() =>
    {
        using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        var buffer = new byte[1 << 16];
        while (file.Read(buffer) > 0) { }
    });

    public static void Write(string path, IReadOnlyList<(string Group, AudioClip Clip)> clips) => AtomicFile.Write(path, writer =>
    {
        writer.Write(FileSignature);
        writer.Write(clips.Count);
        foreach (var (group, clip) in clips)
        {
            writer.Write(group);
            writer.Write(clip.Name);
            writer.Write(clip.ChannelCount);
            writer.Write(clip.FrameCount);
        }
        var position = writer.BaseStream.Position;
        if (position != RoundUpToEven(position)) writer.Write((byte)0);
        foreach (var (_, clip) in clips) writer.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(clip.Samples));
    });

    private static long RoundUpToEven(long position) => position + position % 2;

    private static long GetByteCount(int channels, int frames) => 2L * channels * frames;
}
