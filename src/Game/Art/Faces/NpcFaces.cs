using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Art.Faces;

/// <summary>The faces of the people of the camp.</summary>
public static class NpcFaces
{
    private static readonly StaticReset Resets = new(() => Ready = null);

    /// <summary>A face became available: screens that show faces draw themselves again.</summary>
    public static event Action? Ready;

    internal static void RaiseReady() => Ready?.Invoke();
}
