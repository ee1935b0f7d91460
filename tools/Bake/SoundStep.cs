using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Lampwarren.Content.Music;
using Lampwarren.Content.Songs;
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake;

/// <summary>Renders all effects and songs into the sound bank. It takes seconds, so it runs only when they changed.</summary>
public static class SoundStep
{
    private static readonly string[] Sources = ["src/Content/Sounds", "src/Content/Music", "src/Content/Songs", "src/Engine/Audio"];

    public static void Run(string folder)
    {
        string bank = Path.Combine(folder, "Audio", "SfxBank"), stamp = bank + ".stamp", now = Fingerprint();
        if (File.Exists(bank) && File.Exists(stamp) && File.ReadAllText(stamp) == now) return;
        Directory.CreateDirectory(Path.GetDirectoryName(bank)!);
        ClipFile.Write(bank, Render());
        File.WriteAllText(stamp, now);
    }

    /// <summary>Every clip of the bank, effects first.</summary>
    public static List<(string Group, AudioClip Clip)> Render() =>
    [
        // The longest work first, so that no core waits at the end.
        .. Songs.All.AsParallel().AsOrdered().WithMergeOptions(ParallelMergeOptions.FullyBuffered)
            .Select(s => ("music", ToClip(s.Name, SongPlayer.Channels, SongPlayer.Render(s)))),
        .. SfxClips.All().AsParallel().AsOrdered().Select(e => ("sfx", ToClip(e.Name, 1, e.Render()))),
    ];

    private static AudioClip ToClip(string name, int channels, float[] wave) =>
        AudioClip.Of(name, channels, Array.ConvertAll(wave, static v => (short)MathF.Round(Math.Clamp(v, -1, 1) * short.MaxValue)));

    /// <summary>Of all the code that shapes a sound; without the sources at hand every call differs.</summary>
    private static string Fingerprint([CallerFilePath] string here = "")
    {
        var root = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "..", ".."));
        if (!Directory.Exists(root + "/src")) return Guid.NewGuid().ToString();
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var folder in Sources)
            foreach (var file in Directory.GetFiles(Path.Combine(root, folder), "*.cs").Order(StringComparer.Ordinal))
                hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(hash.GetHashAndReset());
    }
}
