namespace Lampwarren.Game.Story;

/// <summary>The comics that come before a boss and after it.</summary>
public static class BossStory
{
    public static bool Playing => false;

    /// <summary>The boss whose story plays.</summary>
    public static string? PlayingId => null;
}
