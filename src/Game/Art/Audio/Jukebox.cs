using Lampwarren.Content.Music;
using Lampwarren.Content.Songs;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Art.Audio;

/// <summary>
/// Renders songs from their notes into clips. This takes a second or two on a worker thread. The last two songs are kept, so that the
/// music can change between a fight and the region around it without waiting.
/// </summary>
internal static class Jukebox
{
    private const int MaxKeptSongs = 2;

    private static readonly List<(string Key, Task<AudioClip>? Clip)> KeptSongs = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () =>
    {
        KeptSongs.Clear();
        StartRendering = RenderInBackground;
    });

    /// <summary>Starts to render a song. Tests replace this with songs of their own.</summary>
    internal static Func<string, Task<AudioClip>?> StartRendering { get; set; } = RenderInBackground;

    /// <summary>Returns the song's clip, which may still be rendering. Null when there is no such song or no sound output.</summary>
    public static Task<AudioClip>? GetClip(string key)
    {
        // At most two songs are kept, the last used one at the end. If this song is the first of them, move it to the end.
        if (KeptSongs.Count > 0 && KeptSongs[0].Key == key)
        {
            var song = KeptSongs[0];
            KeptSongs.RemoveAt(0);
            KeptSongs.Add(song);
        }
        if (KeptSongs.Count > 0 && KeptSongs[^1].Key == key) return KeptSongs[^1].Clip;
        if (!AudioMixer.HasOutputDevice) return null;
        if (KeptSongs.Count == MaxKeptSongs) KeptSongs.RemoveAt(0);
        KeptSongs.Add((key, StartRendering(key)));
        return KeptSongs[^1].Clip;
    }

    /// <summary>If two songs are kept, frees the one that was requested longer ago. It is rendered again when it is needed.</summary>
    public static void FreeOlderKeptSong()
    {
        if (KeptSongs.Count == MaxKeptSongs) KeptSongs.RemoveAt(0);
    }

    private static Task<AudioClip>? RenderInBackground(string key) =>
        Array.Find(Songs.All, s => s.Name == key) is { } song ? Task.Run(() => SongPlayer.Render(song)) : null;
}
