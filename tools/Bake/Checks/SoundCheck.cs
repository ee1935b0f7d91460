using Lampwarren.Content.Music;
using Lampwarren.Content.Songs;
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>Measures all sound effects and songs, and reports faults such as clicks, gaps and wrong loudness.</summary>
public static class SoundCheck
{
    private const string MusicGroup = "music";

    // Effects are compared with the loudness of the songs. The game plays songs softer than they are recorded (see GameMusic.Vol).
    private const float MusicVolumeDecibels = -6.9f, SongLoudnessDecibels = -21.6f;
    private const float SongLoudnessInGameDecibels = SongLoudnessDecibels + MusicVolumeDecibels;

    /// <summary>The <see cref="ClipMeasurement.KWeightedLoudness"/> of boss songs in the game. Loops are compared with it.</summary>
    private const float BossSongLoudnessInGameDecibels = -18.3f + MusicVolumeDecibels;

    /// <summary>Effects that often sound at the same time, so the player must be able to tell them apart.</summary>
    private static readonly (string, string)[] EffectsThatMustDiffer = [("mine_soil", "hit"), ("mine_moss", "hit"), ("mine_soil", "mine_moss")];

    /// <summary>Effects that must sound powerful, even on small speakers.</summary>
    private static readonly string[] EffectsLoudOnSmallSpeakers =
        ["slam", "slamBig", "killBig", "spikeUp", "shockwave", "eclipseBoom", "explode", "fireBoom", "fireBoomBig"];

    /// <summary>Prints all measurements and faults. If a folder is given, also writes WAV files and pictures of the sounds.</summary>
    /// <returns>The exit code of the program: 1 if there are faults.</returns>
    public static int PrintFaultsAndGetExitCode(string? folder)
    {
        var sounds = MeasureClips(GetAllSounds());
        Console.WriteLine(ClipMeasurement.TableHeader);
        foreach (var sound in sounds.SelectMany(static group => group)) Console.WriteLine(sound);
        foreach (var song in Songs.All) Console.WriteLine(SongReport.Describe(song, Score.CreateNotes(song)));
        if (folder != null) WriteWavFilesAndPictures(folder, sounds);
        var faults = FindFaults(sounds).ToList();
        foreach (var fault in faults) Console.WriteLine("WRONG: " + fault);
        return faults.Count == 0 ? 0 : 1;
    }

    public static IReadOnlyList<(string Group, AudioClip Clip)> GetAllSounds() =>
        [.. ClipFile.Read(BakedFiles.GetPath("Audio/SfxBank")), .. Songs.All.AsParallel().AsOrdered().Select(static s => (MusicGroup, SongPlayer.Render(s)))];

    /// <summary>Returns one sentence for each fault. It begins with the name of the clip.</summary>
    public static IEnumerable<string> FindFaults(IReadOnlyList<(string Group, AudioClip Clip)> clips) => FindFaults(MeasureClips(clips));

    private static IEnumerable<string> FindFaults(ILookup<string, ClipMeasurement> sounds)
    {
        var effects = sounds[SfxClips.OneShotBankGroup].ToLookup(static e => e.Clip.Name);
        return
        [
            .. sounds.SelectMany(static group => group).SelectMany(CheckForClicksAndSilence),
            .. sounds[SfxClips.OneShotBankGroup].SelectMany(CheckEffect),
            .. CheckEffectsThatMustDiffer(effects),
            .. CheckThatVariantsDiffer(effects),
            .. CheckTotalLoudnessWhenWallsBreak(effects),
            .. sounds[SfxClips.LoopBankGroup].SelectMany(CheckLoop),
            .. sounds[MusicGroup].SelectMany(CheckSong),
        ];
    }

    private static IEnumerable<string> CheckForClicksAndSilence(ClipMeasurement sound)
    {
        if (sound.PeakAmplitude > 0.99f) yield return sound.Clip.Name + " clips";
        if (sound.SampleJumpWhereLoopRestarts > 1) yield return sound.Clip.Name + " clicks where it loops";
        if (sound.LongestSilenceSeconds > 0.2f) yield return $"{sound.Clip.Name} is silent for {sound.LongestSilenceSeconds:0.0} s";
    }

    private static IEnumerable<string> CheckEffect(ClipMeasurement effect)
    {
        var name = effect.Clip.Name;
        if (Math.Max(Math.Abs(effect.Wave[0]), Math.Abs(effect.Wave[^1])) > 0.01f) yield return name + " clicks at its start or end";
        if (effect.MaxLoudness < SongLoudnessInGameDecibels - 2) yield return $"{name} is too soft: {effect.MaxLoudness:0.0} dB";
        if (effect.MaxLoudness > SongLoudnessInGameDecibels + 10) yield return $"{name} is too loud: {effect.MaxLoudness:0.0} dB";
        var lowestLoudness = SongLoudnessInGameDecibels + (EffectsLoudOnSmallSpeakers.Contains(name) ? 2 : -2);
        if (effect.LoudnessOnSmallSpeakers < lowestLoudness) yield return $"{name} is too soft on small speakers: {effect.LoudnessOnSmallSpeakers:0.0} dB";
    }

    /// <summary>Checks a continuous sound, such as wind. It must always be audible, but must not cover anything else.</summary>
    private static IEnumerable<string> CheckLoop(ClipMeasurement loop)
    {
        if (loop.LargestDropBelowMeanLoudness > 8) yield return $"{loop.Clip.Name} has holes: {loop.LargestDropBelowMeanLoudness:0} dB";
        var loudness = loop.KWeightedLoudness;
        if (loudness < BossSongLoudnessInGameDecibels - 5) yield return $"{loop.Clip.Name} drowns in the music: {loudness:0.0} dB";
        if (loudness > BossSongLoudnessInGameDecibels - 1) yield return $"{loop.Clip.Name} covers the music: {loudness:0.0} dB";
    }

    /// <summary>Checks the hit that breaks a wall, because it plays two sounds at the same time, such as "mine_soil" and "break_soil".</summary>
    private static IEnumerable<string> CheckTotalLoudnessWhenWallsBreak(ILookup<string, ClipMeasurement> effects)
    {
        foreach (var hits in effects.Where(static e => e.Key.StartsWith("mine_", StringComparison.Ordinal)))
        {
            if (effects[hits.Key.Replace("mine_", "break_")].FirstOrDefault() is not { } breakingWall) continue;
            // The sum of two powers is 3 dB above their average.
            var sums = hits.First().LoudnessOverTime.Zip(breakingWall.LoudnessOverTime, static (a, b) => ClipMeasurement.AverageDecibels([a, b]) + 3);
            var peak = sums.Max();
            if (peak > SongLoudnessInGameDecibels + 5)
                yield return $"{hits.Key} and the sound of the breaking wall are too loud together: {peak:0.0} dB";
        }
    }

    private static IEnumerable<string> CheckEffectsThatMustDiffer(ILookup<string, ClipMeasurement> effects)
    {
        foreach (var (a, b) in EffectsThatMustDiffer)
        {
            if (!effects[a].Any() || !effects[b].Any()) continue;
            var similarity = ClipMeasurement.GetTimbreSimilarity(effects[a].First(), effects[b].First());
            if (similarity > 0.75f) yield return $"{a} sounds like {b}: {similarity:0.00}";
        }
    }

    /// <summary>Checks effects that often repeat quickly. They need several variants that differ, or they sound mechanical.</summary>
    private static IEnumerable<string> CheckThatVariantsDiffer(ILookup<string, ClipMeasurement> effects)
    {
        foreach (var variants in effects)
        {
            var canRepeatQuickly = SfxSynth.Sounds.TryGetValue(variants.Key, out var sound) && sound.Gap <= SfxSynth.QuickRepeatMaxSeconds;
            if (!canRepeatQuickly) continue;
            // Compare each variant with all that come after it, and find the two that are most alike. A single variant counts as two equal ones.
            var similarities = variants.SelectMany((a, i) => variants.Skip(i + 1).Select(b => ClipMeasurement.GetWaveSimilarity(a, b)));
            var similarity = similarities.DefaultIfEmpty(1).Max();
            if (similarity > 0.75f) yield return $"{variants.Key} always sounds the same: {similarity:0.00}";
        }
    }

    /// <summary>Checks the loudness of a song, and looks for seconds that are much softer or louder than the rest, or hiss.</summary>
    private static IEnumerable<string> CheckSong(ClipMeasurement song)
    {
        var name = song.Clip.Name;
        if (Math.Abs(song.MeanLoudness - SongLoudnessDecibels) > 2)
            yield return $"{name} isn't as loud as the other songs: {song.MeanLoudness:0.0} dB";
        for (var second = 0; second < (int)song.Clip.Seconds; second++)
        {
            // The columns of the spectrum that belong to this second.
            Range columns = (second * AudioClip.SampleRate / song.HopSizeSamples)..((second + 1) * AudioClip.SampleRate / song.HopSizeSamples);
            var loudness = ClipMeasurement.AverageDecibels(song.LoudnessOverTime[columns]);
            // Hiss shows in the upper half of the spectrum, above 11 kHz.
            var hiss = song.Spectrum.SpectrumByTime[columns].Average(c => c[(c.Length / 2)..].Sum() / (c.Sum() + 1e-9f));
            if (loudness < song.MeanLoudness - 12) yield return $"{name} drops away at {second} s: {loudness:0.0} dB";
            if (loudness > song.MeanLoudness + 8) yield return $"{name} bursts out at {second} s: {loudness:0.0} dB";
            if (hiss > 0.02f) yield return $"{name} hisses at {second} s";
        }
    }

    /// <summary>Measures all clips and groups the results. Songs are long, so they are measured less finely than effects.</summary>
    private static ILookup<string, ClipMeasurement> MeasureClips(IReadOnlyList<(string Group, AudioClip Clip)> clips) =>
        clips.AsParallel().AsOrdered()
            .Select(static c => (c.Group, Measurement:
                new ClipMeasurement(c.Clip, hopSize: c.Group == MusicGroup ? 4096 : 256, loops: c.Group != SfxClips.OneShotBankGroup)))
            .ToLookup(static m => m.Group, static m => m.Measurement);

    private static void WriteWavFilesAndPictures(string folder, ILookup<string, ClipMeasurement> sounds)
    {
        Directory.CreateDirectory(folder);
        foreach (var group in sounds)
            foreach (var variants in group.GroupBy(static m => m.Clip.Name))
                foreach (var (i, sound) in variants.Index())
                    WavFile.Write(Path.Combine(folder, $"{group.Key}-{variants.Key}-{i + 1}.wav"), sound.Clip);
        SoundPictures.DrawEffectSpectrograms(Path.Combine(folder, "effects.png"), [.. sounds[SfxClips.OneShotBankGroup], .. sounds[SfxClips.LoopBankGroup]]);
        foreach (var sound in sounds[MusicGroup])
        {
            var song = Songs.All.Single(s => s.Name == sound.Clip.Name);
            SoundPictures.DrawSong(Path.Combine(folder, "song-" + song.Name + ".png"), song, Score.CreateNotes(song), sound);
        }
    }
}
