namespace Lampwarren.Game.Art.Audio;

/// Plays one track at a time. Callers say which one they wish for, as often as they like.
public sealed class GameMusic
{
    /// Wishes for the track of a key, or for silence.
    public static void Want(string? key)
    {
    }
}
