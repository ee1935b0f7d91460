using Lampwarren.Content.Music;
using Lampwarren.Content.Songs;
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>Measures the sound bank and says what is wrong with it.</summary>
public static class SoundCheck
{
    /// <summary>Effects whose recipes are settled: all others must be about as loud.</summary>
    private static readonly string[] Settled =
    [
        "hit", "mine_stone", "break_stone", "mine_lava", "break_ore", "roar", "shrine", "shrinePure", "shrineClean", "bless",
        "campLevelUp", "forgeCraft", "lanternCraft", "missionReward",
    ];

    /// <summary>Prints all measurements; with a folder it also draws and writes every sound.</summary>
    /// <returns>The exit code: 1 when something is wrong.</returns>
    public static int Run(string? folder)
    {
        var all = Measured(All());
        Console.WriteLine(Measure.Head);
        foreach (var m in all.Effects.Concat(all.Songs)) Console.WriteLine(m);
        foreach (var song in Songs.All) Console.WriteLine(SongClashes.Of(song, Score.Read(song)));
        if (folder != null) Write(folder, all.Effects, all.Songs);
        var faults = Faults(all.Effects, all.Songs).ToList();
        foreach (var fault in faults) Console.WriteLine("WRONG: " + fault);
        return faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Every effect and every song.</summary>
    public static IReadOnlyList<(string Group, AudioClip Clip)> All() =>
        [.. ClipFile.Read(BakedFiles.Path("Audio/SfxBank")), .. Songs.All.AsParallel().AsOrdered().Select(static s => ("music", SongPlayer.Render(s)))];

    /// <summary>Clicks, clipping, silence where there should be sound, and sounds too loud or too soft for the others.</summary>
    public static IEnumerable<string> Faults(IReadOnlyList<(string Group, AudioClip Clip)> clips)
    {
        var (effects, songs) = Measured(clips);
        return Faults(effects, songs);
    }

    private static IEnumerable<string> Faults(List<Measure> effects, List<Measure> songs)
    {
        foreach (var m in effects.Concat(songs))
        {
            if (m.Peak > 0.99f) yield return m.Clip.Name + " clips";
            if (m.Seam > 1) yield return m.Clip.Name + " clicks where it loops";
            if (m.Hole > 0.2f) yield return $"{m.Clip.Name} is silent for {m.Hole:0.0} s";
        }
        foreach (var m in effects)
            if (!SfxSynth.Loops.ContainsKey(m.Clip.Name) && Math.Max(Math.Abs(m.Wave[0]), Math.Abs(m.Wave[^1])) > 0.01f)
                yield return m.Clip.Name + " clicks at its start or end";

        var settled = effects.Where(m => Settled.Contains(m.Clip.Name)).Select(m => m.Loudness).DefaultIfEmpty().ToList();
        foreach (var m in effects)
        {
            if (m.Clip.Name == "swing" || SfxSynth.Loops.ContainsKey(m.Clip.Name)) continue;
            if (m.Loudness < settled.Min() - 2) yield return $"{m.Clip.Name} is too soft: {m.Loudness:0.0} dB";
            if (m.Loudness > settled.Max() + 3) yield return $"{m.Clip.Name} is too loud: {m.Loudness:0.0} dB";
        }
        foreach (var m in songs)
        {
            if (Math.Abs(m.Mean - songs.Average(s => s.Mean)) > 2)
                yield return $"{m.Clip.Name} is as loud as no other song: {m.Mean:0.0} dB";
            foreach (var fault in BrokenSeconds(m)) yield return fault;
        }
    }

    /// <summary>Music flows: no second falls far out of the others, in loudness or in hiss.</summary>
    private static IEnumerable<string> BrokenSeconds(Measure song)
    {
        for (var second = 0; second < (int)song.Clip.Seconds; second++)
        {
            Range part = (second * AudioClip.Rate / song.Hop)..((second + 1) * AudioClip.Rate / song.Hop);
            var loud = Measure.MeanOf(song.Curve[part]);
            var hiss = song.Spectrum.Columns[part].Average(c => c[(Spectrum.Size / 4)..].Sum() / (c.Sum() + 1e-9f));
            if (loud < song.Mean - 12) yield return $"{song.Clip.Name} drops away at {second} s: {loud:0.0} dB";
            if (loud > song.Mean + 8) yield return $"{song.Clip.Name} bursts out at {second} s: {loud:0.0} dB";
            if (hiss > 0.02f) yield return $"{song.Clip.Name} hisses at {second} s";
        }
    }

    private static (List<Measure> Effects, List<Measure> Songs) Measured(IReadOnlyList<(string Group, AudioClip Clip)> clips)
    {
        var all = clips.AsParallel().AsOrdered().Select(c => (c.Group, Measure: new Measure(c.Clip, c.Group == "music" ? 4096 : 256)));
        var groups = all.ToLookup(m => m.Group, m => m.Measure);
        return ([.. groups["sfx"]], [.. groups["music"]]);
    }

    private static void Write(string folder, List<Measure> effects, List<Measure> songs)
    {
        Directory.CreateDirectory(folder);
        foreach (var m in effects.Concat(songs)) WavFile.Write(Path.Combine(folder, m.Clip.Name + ".wav"), m.Clip);
        SoundPictures.Effects(Path.Combine(folder, "effects.png"), effects);
        foreach (var m in songs)
        {
            var song = Songs.All.Single(s => s.Name == m.Clip.Name);
            SoundPictures.Song(Path.Combine(folder, "song-" + song.Name + ".png"), song, Score.Read(song), m);
        }
    }
}
