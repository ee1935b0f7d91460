using Lampwarren.Content.Music;
using Lampwarren.Content.Songs;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Art.Audio;

/// <summary>
/// Songs are notes. Whoever wants to hear one waits a second or two while a worker plays it into a clip; the last two are kept,
/// so that a fight and the place around it take turns without a break.
/// </summary>
internal static class Jukebox
{
    private const int Kept = 2;

    private static readonly List<(string Key, Task<AudioClip>? Clip)> Played = [];
    private static readonly StaticReset Resets = new(static () =>
    {
        Played.Clear();
        Perform = Start;
    });

    /// <summary>Tests put songs of their own here.</summary>
    internal static Func<string, Task<AudioClip>?> Perform { get; set; } = Start;

    /// <summary>Null for a song that nobody wrote, and while nobody listens.</summary>
    public static Task<AudioClip>? Play(string key)
    {
        // The one that was wished for last stands last.
        if (Played.Count > 0 && Played[0].Key == key) Played.Reverse();
        if (Played.Count > 0 && Played[^1].Key == key) return Played[^1].Clip;
        if (!AudioMixer.HasOutput) return null;
        if (Played.Count == Kept) Played.RemoveAt(0);
        Played.Add((key, Perform(key)));
        return Played[^1].Clip;
    }

    /// <summary>Only the last song is kept: the other one won't be heard again soon.</summary>
    public static void ForgetOther()
    {
        if (Played.Count == Kept) Played.RemoveAt(0);
    }

    private static Task<AudioClip>? Start(string key) =>
        Array.Find(Songs.All, s => s.Name == key) is { } song ? Task.Run(() => SongPlayer.Render(song)) : null;
}
