/*
 * Keeps the sound bank current: BakeChangedSounds compares a stamp with a fingerprint and, if they
 * differ or a file is missing, has RenderAll build the clips.
 */
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Sound;

/// <summary>Renders all sound effects into one file, the sound bank, if their code has changed. The game itself renders the music.</summary>
public static class SoundBaker
{
    private static readonly string[] SourceFolders = ["src/Content/Sounds", "tools/Bake/Sound"];

    public static void BakeChangedSounds(string folder)
    {
        var bank = Path.Combine(folder, "Audio", "SfxBank");
        var stamp = bank + ".stamp";
        // The file signature is included so that a change to it also causes a new bank.
        var fingerprint = ClipFile.FileSignature + Fingerprint.Of(SourceFolders);
        if (File.Exists(bank) && File.Exists(stamp) && File.ReadAllText(stamp) == fingerprint) return;
        Directory.CreateDirectory(Path.GetDirectoryName(bank)!);
        ClipFile.Write(bank, RenderAll());
        // Comes last, so a failed render leaves no new stamp.
        File.WriteAllText(stamp, fingerprint);
    }

    private static List<(string Group, AudioClip Clip)> RenderAll() =>
        [.. SfxClips.All().AsParallel().AsOrdered().Select(static e => (e.Group, ConvertToClip(e.Name, e.Render())))];

    /// <summary>
    /// Scales to 16 bits: 1 becomes 32767, -1 becomes -32767 and 0.5 becomes 16384.
    /// </summary>
    private static AudioClip ConvertToClip(string name, float[] samples) =>
        AudioClip.FromSamples(name, channels: 1, Array.ConvertAll(samples, static v => (short)MathF.Round(v * short.MaxValue)));
}
