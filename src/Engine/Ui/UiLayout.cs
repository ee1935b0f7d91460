using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Updates the layout of all canvases, once per frame after the late updates. Call <see cref="UpdateAll"/> to do it earlier.</summary>
public static class UiLayout
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => isUpdatedEveryFrame = false);
    private static bool isUpdatedEveryFrame;

    public static void UpdateAll() => Canvas.UpdateLayouts();

    internal static void StartUpdatingEveryFrame()
    {
        if (isUpdatedEveryFrame) return;
        isUpdatedEveryFrame = true;
        SceneTree.UiLayoutRequestedBeforeDrawing += UpdateAll;
    }
}
