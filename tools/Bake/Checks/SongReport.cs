using Lampwarren.Content.Music;

namespace Lampwarren.Bake.Checks;

/// <summary>Describes the notes of a song in numbers: how many dissonances it has, and how its melody moves.</summary>
public static class SongReport
{
    /// <summary>Two notes that sound together on a strong beat. Whole octaves between them are left out, so Semitones is 0 to 11.</summary>
    /// <param name="IncludesMelody">True when one of the notes belongs to the melody, and the other to the accompaniment.</param>
    private readonly record struct ToneInterval(int Bar, int Semitones, bool IncludesMelody)
    {
        public bool IsDissonant => Semitones is 1 or 11;

        public bool IsTritone => Semitones == 6;
    }

    public static string Describe(Song song, List<Note> notes)
    {
        var intervals = FindToneIntervals(song, notes);
        var intervalsWithMelody = intervals.FindAll(i => i.IncludesMelody);
        var barsWithMelodyClashes = intervalsWithMelody.Where(i => i.IsDissonant).Select(i => i.Bar).Distinct().Order();
        var clashPercentage = GetPercentage(intervals, i => i.IsDissonant);
        var melodyClashPercentage = GetPercentage(intervalsWithMelody, i => i.IsDissonant);
        var tritonePercentage = GetPercentage(intervals, i => i.IsTritone);

        var melody = notes.Where(n => n.IsMelody).OrderBy(n => n.Start).ToList();
        var semitonesBetweenNotes = melody.Zip(melody.Skip(1), (a, b) => Math.Abs(a.Pitch - b.Pitch)).ToList();
        var stepPercentage = 100 * semitonesBetweenNotes.Count(s => s is 1 or 2) / semitonesBetweenNotes.Count;
        var leapCount = semitonesBetweenNotes.Count(s => s > 12);
        return $"{song.Name,-15} clashes {clashPercentage:0.0}%, tritones {tritonePercentage:0.0}%, "
            + $"clashes with the melody {melodyClashPercentage:0.0}% (bars {string.Join(",", barsWithMelodyClashes)}); "
            + $"range {melody.Min(n => n.Pitch)}-{melody.Max(n => n.Pitch)}, steps {stepPercentage}%, leaps over an octave {leapCount}";
    }

    private static float GetPercentage(List<ToneInterval> intervals, Predicate<ToneInterval> condition) =>
        100f * intervals.FindAll(condition).Count / intervals.Count;

    /// <summary>Returns all intervals on the strong beats: the first of each bar, and the middle one if the number of beats is even.</summary>
    private static List<ToneInterval> FindToneIntervals(Song song, List<Note> notes)
    {
        var pitched = notes.FindAll(n => n.Instrument is not Drums);
        var strongBeatsPerBar = song.BeatsPerBar % 2 == 0 ? 2 : 1;
        var stepsPerStrongBeat = song.StepsPerBar / strongBeatsPerBar;
        var intervals = new List<ToneInterval>();
        for (var strongBeat = 0; strongBeat < song.BarCount * strongBeatsPerBar; strongBeat++)
        {
            // Look a moment after the beat, because most instruments come in a little late. Leave out notes that are about to end.
            var time = strongBeat * stepsPerStrongBeat * song.StepSeconds + 0.03f;
            var sounding = pitched.FindAll(n => n.Start <= time && n.Start + n.Length > time + 0.05f);
            for (var i = 0; i < sounding.Count; i++)
                for (var j = i + 1; j < sounding.Count; j++)
                {
                    var semitones = Math.Abs(sounding[i].Pitch - sounding[j].Pitch) % 12;
                    var includesMelody = sounding[i].IsMelody != sounding[j].IsMelody;
                    intervals.Add(new ToneInterval(Bar: strongBeat / strongBeatsPerBar + 1, semitones, includesMelody));
                }
        }
        return intervals;
    }
}
