using Lampwarren.Content.Music;
using Lampwarren.Content.Songs;
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Sound;

/// <summary>Renders all effects and songs into the sound bank, when they have changed.</summary>
public static class SoundStep
{
    private static readonly string[] Sources =
        ["src/Content/Sounds", "src/Content/Music", "src/Content/Songs", "tools/Bake/Sound"];

    public static void Run(string folder)
    {
        string bank = Path.Combine(folder, "Audio", "SfxBank"), stamp = bank + ".stamp", now = ClipFile.Mark + Fingerprint.Of(Sources);
        if (File.Exists(bank) && File.Exists(stamp) && File.ReadAllText(stamp) == now) return;
        Directory.CreateDirectory(Path.GetDirectoryName(bank)!);
        ClipFile.Write(bank, Render());
        File.WriteAllText(stamp, now);
    }

    /// <summary>Every clip of the bank. Songs come first: they take longest, and no core should wait at the end.</summary>
    private static List<(string Group, AudioClip Clip)> Render() =>
    [
        .. Songs.All.AsParallel().AsOrdered().WithMergeOptions(ParallelMergeOptions.FullyBuffered)
            .Select(s => ("music", Clip(s.Name, SongPlayer.Channels, SongPlayer.Render(s)))),
        .. SfxClips.All().AsParallel().AsOrdered().Select(e => ("sfx", Clip(e.Name, 1, e.Render()))),
    ];

    private static AudioClip Clip(string name, int channels, float[] wave) =>
        AudioClip.Of(name, channels, Array.ConvertAll(wave, static v => (short)MathF.Round(v * short.MaxValue)));
}
