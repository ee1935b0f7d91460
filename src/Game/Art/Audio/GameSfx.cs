using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>Sound effects by name, and vibration. Callers hold nothing and hear nothing back.</summary>
public static class GameSfx
{
    /// <summary>Plays one variant of an effect, unless the same name has only just sounded.</summary>
    public static void Play(string name, float power = 1)
    {
    }

    /// <summary>Starts or stops the lasting sound of a name.</summary>
    public static void Loop(string name, bool on, float power = 1)
    {
    }

    public static void StopLoops()
    {
    }

    /// <summary>A pick hits or breaks a wall.</summary>
    public static void Wall(WallType type, bool ore, bool broke)
    {
    }

    /// <summary>Vibrates for the sum of these milliseconds.</summary>
    public static void Buzz(params ReadOnlySpan<int> ms)
    {
    }
}
