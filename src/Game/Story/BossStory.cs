using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Story;

/// <summary>The comics that come before a boss and after it.</summary>
public static class BossStory
{
    public static bool Playing => false;

    /// <summary>The boss whose story plays.</summary>
    public static string? PlayingId => null;

    /// <summary>True the first time.</summary>
    public static bool MarkSeen(string id)
    {
        var seen = UserDataManager.Instance.Data.Camp.StorySeen;
        if (seen.Contains(id)) return false;
        seen.Add(id);
        return true;
    }

    /// <summary>Shows a story and then tells the caller.</summary>
    public static void Play(string id, Action? done) => done?.Invoke();
}
