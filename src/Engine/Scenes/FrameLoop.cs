using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Engine.Scenes;

/// <summary>Runs a frame of the game, except for its drawing. The window, the headless host and tests share it.</summary>
public static class FrameLoop
{
    /// <summary>Runs a frame, <paramref name="elapsed"/> seconds after the previous one. Report its input to <see cref="Input"/> first.</summary>
    public static void Step(float elapsed)
    {
        Clock.Advance(elapsed);
        AssetLoader.CompleteReadyRequests();
        UiPointers.HandleInput();
        SceneTree.RunFrame();
    }

    /// <summary>Ends the frame. Call it after drawing, also when nothing was drawn.</summary>
    public static void EndFrameAfterDrawing()
    {
        SceneTree.ContinueRoutinesAfterDrawing();
        Input.EndFrame();
    }
}
