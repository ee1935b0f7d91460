namespace Lampwarren.Game.Art.Audio;

/// Plays sound effects by name and shakes the player's device. Callers hold nothing and hear nothing back.
public static class GameSfx
{
    /// Plays one variant of an effect, unless the same name has only just sounded.
    public static void Play(string name, float power = 1)
    {
    }

    /// Starts or stops the lasting sound of a name.
    public static void Loop(string name, bool on, float power = 1)
    {
    }

    public static void StopLoops()
    {
    }

    /// Vibrates for the sum of some milliseconds.
    public static void Buzz(params ReadOnlySpan<int> ms)
    {
    }
}
