/*
 * Run leaves the bank alone while its stamp equals the current fingerprint; otherwise Render makes
 * the clips and both files are rewritten.
 */
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Sound;

/// <summary>Renders all effects into the sound bank, when they have changed. Songs are played by the game itself.</summary>
public static class SoundStep
{
    /// <summary>
    /// A change in the rendering step itself also counts, hence the second folder.
    /// </summary>
    private static readonly string[] Sources =
        ["src/Content/Sounds", "tools/Bake/Sound"];

    public static void Run(string folder)
    {
        string bank = Path.Combine(folder, "Audio", "SfxBank"), stamp = bank + ".stamp", now = ClipFile.FileSignature + Fingerprint.Of(Sources);
        if (File.Exists(bank) && File.Exists(stamp) && File.ReadAllText(stamp) == now) return;
        Directory.CreateDirectory(Path.GetDirectoryName(bank)!);
        ClipFile.Write(bank, Render());
        // Written after the bank, so that an exception above leaves the old stamp.
        File.WriteAllText(stamp, now);
    }

    /// <summary>
    /// Effects render in parallel, but AsOrdered keeps them in the order of SfxClips.All.
    /// </summary>
    private static List<(string Group, AudioClip Clip)> Render() =>
        [.. SfxClips.All().AsParallel().AsOrdered().Select(static e => (e.Group, Clip(e.Name, e.Render())))];

    private static AudioClip Clip(string name, float[] wave) =>
        AudioClip.FromSamples(name, 1, Array.ConvertAll(wave, static v => (short)MathF.Round(v * short.MaxValue)));
}
