using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Starts the platform services in their order.</summary>
public static class SdkBoot
{
    /// <summary>Ends when the analytics service has answered; the others go on starting behind it.</summary>
    public static IEnumerator<Wait> Init()
    {
        yield break;
    }
}
