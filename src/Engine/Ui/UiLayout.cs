using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Settles what changed on all canvases, once a frame after the late updates, or at once on request.</summary>
public static class UiLayout
{
    private static readonly StaticReset Resets = new(() => attending = false);
    private static bool attending;

    public static void RebuildAll() => Canvas.LayOutAll();

    internal static void Attend()
    {
        if (attending) return;
        attending = true;
        SceneTree.LayoutRequested += RebuildAll;
    }
}
