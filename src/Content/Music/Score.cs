using static Lampwarren.Content.Music.Notation;

namespace Lampwarren.Content.Music;

/// <summary>Turns a song into the notes that are played. They are slightly uneven, so that the music sounds like a live band.</summary>
public sealed class Score
{
    private readonly Song song;
    // The fixed seed makes a song sound the same after every build.
    private readonly Random random = new(7);
    private readonly List<Note> notes = [];

    private Score(Song song) => this.song = song;

    public static List<Note> CreateNotes(Song song)
    {
        var score = new Score(song);
        var step = 0;
        foreach (var section in song.Sections) step += score.AddSectionAndGetStepCount(section, step);
        return score.notes;
    }

    private int AddSectionAndGetStepCount(Section section, int firstStep)
    {
        var chords = Harmony.GetChordOfEachStep(song, section.Chords);
        var stepCount = chords.Count;
        List<Note> melody = [];
        foreach (var line in section.Lines)
        {
            // A second voice accompanies the melody, which comes before it in the section.
            if (line.IsSecondVoice) notes.AddRange(CreateSecondVoice(melody, line, chords, firstStep));
            else if (line.IsRepeatedPattern)
            {
                // Each letter of the pattern is a drum or a tone of the current chord.
                foreach (var token in ReadPattern(song, line.Notes, stepCount))
                    foreach (var letter in token.Text)
                    {
                        var pitch = line.Instrument is Drums ? letter : GetPitchOfPatternLetter(chords, token, letter, line.CentrePitch);
                        notes.Add(CreateNote(section, line, firstStep, token, pitch, isMelody: false));
                    }
            }
            else
            {
                melody = [.. ReadMelody(song, line.Notes, stepCount)
                    .Select(token => CreateNote(section, line, firstStep, token, ReadPitch(token.Text), isMelody: true))];
                notes.AddRange(melody);
            }
        }
        return stepCount;
    }

    private Note CreateNote(Section section, Line line, int firstStep, NoteToken token, int pitch, bool isMelody)
    {
        // The first beat of a bar is the loudest. Every four bars, the music becomes louder and softer again.
        var stepInBar = token.StartStep % song.StepsPerBar;
        var accent = stepInBar == 0 ? 1 : stepInBar % song.StepsPerBeat == 0 ? 0.9f : 0.8f;
        var swell = 0.9f + 0.16f * MathF.Sin(MathF.PI * (token.StartStep / (float)song.StepsPerBar % 4) / 4);
        // The drums are exactly on time. All other instruments come in a little late, like human players.
        var delay = line.Instrument is Drums ? 0 : 0.006f * random.NextSingle();
        var volume = section.Volume * line.Volume * accent * swell * (0.95f + 0.1f * random.NextSingle());
        var start = (firstStep + token.StartStep) * song.StepSeconds + delay;
        return new Note(start, token.LengthSteps * song.StepSeconds, pitch, volume, line.Instrument, isMelody);
    }

    private int GetPitchOfPatternLetter(List<Harmony> chords, NoteToken token, char letter, int centrePitch)
    {
        var chord = chords[token.StartStep];
        // "1" is the lowest tone of the chord.
        if (char.IsDigit(letter)) return chord.GetPitchOfTone(letter - '1', centrePitch);
        var bass = Harmony.GetPitchNear(chord.Bass, centrePitch);
        var nextChord = chords[(token.StartStep + token.LengthSteps) % chords.Count];
        return letter switch
        {
            // Bass note, and its octave
            'b' => bass,
            'o' => bass + 12,
            // Fifth of the bass note, which is seven semitones higher. If that tone isn't in the chord, the octave is played instead.
            'q' when !chord.Tones.Contains((bass + 7) % 12) => bass + 12,
            'q' => GetFifthNearCentre(bass, centrePitch),
            // A tone that leads to the next bass note
            '>' => GetTransitionPitch(Harmony.GetPitchNear(nextChord.Bass, centrePitch), bass, centrePitch),
            _ => throw new FormatException($"{song.Name}: \"{letter}\" is no letter of a pattern"),
        };
    }

    /// <summary>Returns the fifth of a bass note. It is above a low note and below a high one.</summary>
    private static int GetFifthNearCentre(int bass, int centrePitch) => bass + (bass > centrePitch ? -5 : 7);

    private int GetTransitionPitch(int nextBass, int bass, int centrePitch)
    {
        // If the bass rises, the tone of the scale below the next note leads to it, otherwise the tone above.
        if (nextBass == bass) return GetFifthNearCentre(bass, centrePitch);
        var side = nextBass > bass ? -1 : 1;
        var tone = FindScaleTone(nextBass, side);
        return tone == bass ? FindScaleTone(nextBass, -side) : tone;
    }

    /// <summary>Returns the next tone of the scale above (direction = 1) or below (direction = -1) a pitch.</summary>
    private int FindScaleTone(int pitch, int direction)
    {
        var scale = song.GetScalePitchClasses();
        do pitch += direction;
        while (!scale.Contains(pitch % 12));
        return pitch;
    }

    /// <summary>Creates a second voice, which accompanies each note of a melody with a lower one.</summary>
    private IEnumerable<Note> CreateSecondVoice(List<Note> melody, Line line, List<Harmony> chords, int firstStepOfSection)
    {
        const int smallestDistanceSemitones = 3;
        var scale = song.GetScalePitchClasses();
        foreach (var note in melody)
        {
            var stepInSection = Math.Clamp((int)MathF.Round(note.Start / song.StepSeconds) - firstStepOfSection, 0, chords.Count - 1);
            // If the melody's note belongs to the chord, the second voice plays a tone of the chord as well, otherwise a tone of the scale.
            var allowedTones = chords[stepInSection].Tones.Contains(note.Pitch % 12) ? chords[stepInSection].Tones : scale;
            var pitch = note.Pitch - smallestDistanceSemitones;
            while (!allowedTones.Contains(pitch % 12)) pitch--;
            yield return note with { Pitch = pitch, Volume = note.Volume * line.Volume, Instrument = line.Instrument, IsMelody = false };
        }
    }
}
