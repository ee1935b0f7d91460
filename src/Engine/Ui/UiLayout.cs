using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Updates the layout of all canvases, once per frame after the late updates. Can also be called at any time.</summary>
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
