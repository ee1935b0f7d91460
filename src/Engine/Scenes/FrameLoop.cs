using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Engine.Scenes;

/// <summary>One frame of the game without its drawing: what the window, the headless host and tests share.</summary>
public static class FrameLoop
{
    /// <summary>Runs a frame that comes so many seconds after the one before; input was fed already.</summary>
    public static void Step(float elapsed)
    {
        Clock.Advance(elapsed);
        AssetLoader.Deliver();
        UiPointers.Route();
        SceneTree.RunFrame();
    }

    /// <summary>After the picture was drawn, or would have been.</summary>
    public static void Finish()
    {
        SceneTree.PictureDrawn();
        Input.EndFrame();
    }
}
