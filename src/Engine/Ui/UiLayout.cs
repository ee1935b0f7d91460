using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Updates the layout of all canvases, once per frame after the late updates. Can also be called at any time.</summary>
public static class UiLayout
{
    private static readonly StaticReset ResetBeforeNewGame = new(() => isUpdating = false);
    private static bool isUpdating;

    public static void UpdateAll() => Canvas.UpdateLayouts();

    internal static void StartUpdating()
    {
        if (isUpdating) return;
        isUpdating = true;
        SceneTree.LayoutRequested += UpdateAll;
    }
}
