using Lampwarren.Content.Music;
using Lampwarren.Content.Songs;
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>Measures the sound bank and says what is wrong with it.</summary>
public static class SoundCheck
{
    /// <summary>
    /// How loud every song is, and what is left of it while the game plays it, in decibels: beside a blow, and a boss's
    /// beside something that lasts.
    /// </summary>
    private const float Song = -21.6f, InGame = -6.9f, Beside = Song + InGame, BesideLasting = -18.3f + InGame;

    /// <summary>
    /// What sounds in the same moments must not be taken for one another: the pick in soft ground, and a blow that lands.
    /// </summary>
    private static readonly (string, string)[] Apart = [("mine_soil", "hit"), ("mine_moss", "hit"), ("mine_soil", "mine_moss")];

    /// <summary>Great blows are great on every speaker.</summary>
    private static readonly string[] Heavy = ["slam", "slamBig", "killBig", "spikeUp", "shockwave", "eclipseBoom", "explode", "fireBoom", "fireBoomBig"];

    /// <summary>Prints all measurements; with a folder it also draws and writes every sound.</summary>
    /// <returns>The exit code: 1 when something is wrong.</returns>
    public static int Run(string? folder)
    {
        var all = Measured(All());
        Console.WriteLine(Measure.Head);
        foreach (var m in all.SelectMany(static g => g)) Console.WriteLine(m);
        foreach (var song in Songs.All) Console.WriteLine(SongClashes.Of(song, Score.Read(song)));
        if (folder != null) Write(folder, all);
        var faults = Faults(all).ToList();
        foreach (var fault in faults) Console.WriteLine("WRONG: " + fault);
        return faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Every effect and every song.</summary>
    public static IReadOnlyList<(string Group, AudioClip Clip)> All() =>
        [.. ClipFile.Read(BakedFiles.Path("Audio/SfxBank")), .. Songs.All.AsParallel().AsOrdered().Select(static s => ("music", SongPlayer.Render(s)))];

    /// <summary>
    /// Clicks, clipping, silence where there should be sound, sounds too loud or too soft beside the music, and those that
    /// can't be told apart.
    /// </summary>
    public static IEnumerable<string> Faults(IReadOnlyList<(string Group, AudioClip Clip)> clips) => Faults(Measured(clips));

    private static IEnumerable<string> Faults(ILookup<string, Measure> all)
    {
        var takes = all[SfxClips.Once].ToLookup(static m => m.Clip.Name);
        return
        [
            .. all.SelectMany(static g => g).SelectMany(Torn), .. all[SfxClips.Once].SelectMany(Misheard),
            .. Alike(takes), .. Digging(takes), .. all[SfxClips.Lasting].SelectMany(Uneven), .. all["music"].SelectMany(BrokenSeconds),
        ];
    }

    private static IEnumerable<string> Torn(Measure m)
    {
        if (m.Peak > 0.99f) yield return m.Clip.Name + " clips";
        if (m.Seam > 1) yield return m.Clip.Name + " clicks where it loops";
        if (m.Hole > 0.2f) yield return $"{m.Clip.Name} is silent for {m.Hole:0.0} s";
    }

    private static IEnumerable<string> Misheard(Measure m)
    {
        if (Math.Max(Math.Abs(m.Wave[0]), Math.Abs(m.Wave[^1])) > 0.01f) yield return m.Clip.Name + " clicks at its start or end";
        if (m.Loudness < Beside - 2) yield return $"{m.Clip.Name} is too soft: {m.Loudness:0.0} dB";
        if (m.Loudness > Beside + 10) yield return $"{m.Clip.Name} is too loud: {m.Loudness:0.0} dB";
        if (m.Small < Beside + (Heavy.Contains(m.Clip.Name) ? 2 : -2)) yield return $"{m.Clip.Name} is lost on small speakers: {m.Small:0.0} dB";
    }

    /// <summary>A lasting sound is a bed: always there, under everything else.</summary>
    private static IEnumerable<string> Uneven(Measure m)
    {
        if (m.Dip > 8) yield return $"{m.Clip.Name} has holes: {m.Dip:0} dB";
        if (m.Level < BesideLasting - 5) yield return $"{m.Clip.Name} drowns in the music: {m.Level:0.0} dB";
        if (m.Level > BesideLasting - 1) yield return $"{m.Clip.Name} covers the music: {m.Level:0.0} dB";
    }

    /// <summary>A strong pick fells a wall with every blow: its hit and its break sound at once, again and again.</summary>
    private static IEnumerable<string> Digging(ILookup<string, Measure> effects)
    {
        foreach (var hit in effects.Where(static e => e.Key.StartsWith("mine_", StringComparison.Ordinal)))
        {
            if (effects[hit.Key.Replace("mine_", "break_")].FirstOrDefault() is not { } broke) continue;
            var both = hit.First().Curve.Zip(broke.Curve, static (a, b) => Measure.MeanOf([a, b]) + 3).Max();
            if (both > Beside + 5) yield return $"{hit.Key} and its break are too loud together: {both:0.0} dB";
        }
    }

    private static IEnumerable<string> Alike(ILookup<string, Measure> takes)
    {
        foreach (var (one, other) in Apart)
            if (takes[one].Any() && takes[other].Any() && Measure.Likeness(takes[one].First(), takes[other].First()) is > 0.75f and var likeness)
                yield return $"{one} sounds like {other}: {likeness:0.00}";
        foreach (var name in takes)
        {
            if (!SfxSynth.Sounds.TryGetValue(name.Key, out var sound) || sound.Gap > SfxSynth.Often) continue;
            var same = name.SelectMany((a, i) => name.Skip(i + 1).Select(b => Measure.Sameness(a, b))).DefaultIfEmpty(1).Max();
            if (same > 0.75f) yield return $"{name.Key} is always the same: {same:0.00}";
        }
    }

    /// <summary>Music flows: no second falls far out of the others, in loudness or in hiss.</summary>
    private static IEnumerable<string> BrokenSeconds(Measure song)
    {
        if (Math.Abs(song.Mean - Song) > 2) yield return $"{song.Clip.Name} is as loud as no other song: {song.Mean:0.0} dB";
        for (var second = 0; second < (int)song.Clip.Seconds; second++)
        {
            Range part = (second * AudioClip.SampleRate / song.Hop)..((second + 1) * AudioClip.SampleRate / song.Hop);
            var loud = Measure.MeanOf(song.Curve[part]);
            var hiss = song.Spectrum.Columns[part].Average(c => c[(Spectrum.Size / 4)..].Sum() / (c.Sum() + 1e-9f));
            if (loud < song.Mean - 12) yield return $"{song.Clip.Name} drops away at {second} s: {loud:0.0} dB";
            if (loud > song.Mean + 8) yield return $"{song.Clip.Name} bursts out at {second} s: {loud:0.0} dB";
            if (hiss > 0.02f) yield return $"{song.Clip.Name} hisses at {second} s";
        }
    }

    private static ILookup<string, Measure> Measured(IReadOnlyList<(string Group, AudioClip Clip)> clips) =>
        clips.AsParallel().AsOrdered()
            .Select(static c => (c.Group, Measure: new Measure(c.Clip, c.Group == "music" ? 4096 : 256, round: c.Group != SfxClips.Once)))
            .ToLookup(static m => m.Group, static m => m.Measure);

    private static void Write(string folder, ILookup<string, Measure> all)
    {
        Directory.CreateDirectory(folder);
        foreach (var group in all)
            foreach (var takes in group.GroupBy(static m => m.Clip.Name))
                foreach (var (i, m) in takes.Index()) WavFile.Write(Path.Combine(folder, $"{group.Key}-{takes.Key}-{i + 1}.wav"), m.Clip);
        SoundPictures.Effects(Path.Combine(folder, "effects.png"), [.. all[SfxClips.Once], .. all[SfxClips.Lasting]]);
        foreach (var m in all["music"])
        {
            var song = Songs.All.Single(s => s.Name == m.Clip.Name);
            SoundPictures.Song(Path.Combine(folder, "song-" + song.Name + ".png"), song, Score.Read(song), m);
        }
    }
}
