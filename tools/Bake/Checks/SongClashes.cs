using Lampwarren.Content.Music;

namespace Lampwarren.Bake.Checks;

/// <summary>Looks at the notes of a song: how rough its strong beats are and how its tune moves.</summary>
public static class SongClashes
{
    /// <summary>
    /// Of all pairs that sound together on the first and the middle beat of a bar the share of semitones and of tritones;
    /// the semitones of the tune against everybody else, and where; the tune's range, steps and leaps.
    /// </summary>
    public static string Of(Song song, List<Note> notes)
    {
        var pitched = notes.Where(n => n.Voice is not Drums).ToList();
        int pairs = 0, clashes = 0, tritones = 0, tunePairs = 0, tuneClashes = 0, half = song.Beats % 2 == 0 ? 2 : 1;
        var where = new SortedSet<int>();
        for (var k = 0; k < song.Bars * half; k++)
        {
            var at = k * song.Beats / (float)half * song.Steps * song.StepTime + 0.03f;
            var now = pitched.Where(n => n.Start <= at && n.Start + n.Length > at + 0.05f).ToList();
            for (var i = 0; i < now.Count; i++)
                for (var j = i + 1; j < now.Count; j++)
                {
                    var apart = Math.Abs(now[i].Pitch - now[j].Pitch) % 12;
                    var clash = apart is 1 or 11;
                    pairs++;
                    if (clash) clashes++;
                    if (apart == 6) tritones++;
                    if (now[i].Tune == now[j].Tune) continue;
                    tunePairs++;
                    if (!clash) continue;
                    tuneClashes++;
                    where.Add(k / half + 1);
                }
        }
        var tune = notes.Where(n => n.Tune).OrderBy(n => n.Start).ToList();
        var moves = tune.Zip(tune.Skip(1), (a, b) => Math.Abs(a.Pitch - b.Pitch)).ToList();
        return $"{song.Name,-15} clashes {100f * clashes / pairs:0.0}%, tritones {100f * tritones / pairs:0.0}%, "
            + $"with the tune {100f * tuneClashes / tunePairs:0.0}% (bars {string.Join(",", where)}); "
            + $"range {tune.Min(n => n.Pitch)}-{tune.Max(n => n.Pitch)}, steps {100 * moves.Count(m => m is > 0 and < 3) / moves.Count}%, "
            + $"leaps over an octave {moves.Count(m => m > 12)}";
    }
}
