using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Field.Missions;

/// <summary>Follows the current mission.</summary>
public sealed class MissionTracker : Component
{
    /// <summary>One site is cleared, such as "bigDen".</summary>
    public static void OnSite(string type)
    {
    }
}
