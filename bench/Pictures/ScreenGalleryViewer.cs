/*
 * Opens one gallery screen in a window, or draws each of them offscreen into a PNG file. Both ways
 * call PrepareForFirstScene before ScreenGallery.Open. The picture path has no running game loop,
 * so it steps a HeadlessGame itself until the screen is ready.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.DevTools.Gallery;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Pictures;

/// <summary>"Gallery NAME" opens a screen of the gallery in a window. "Gallery pictures DIR" writes a picture of each screen.</summary>
[Command("Gallery")]
public static class ScreenGalleryViewer
{
    public static void Run(string[] args)
    {
        if (args is ["pictures", var folder]) WriteScreenPictures(folder);
        else GameProgram.Run(new ProgramOptions { Title = "Lampwarren: gallery", DataFolder = Directory.CreateTempSubdirectory().FullName }, () =>
        {
            GameStart.PrepareForFirstScene();
            ScreenGallery.Open(args.ElementAtOrDefault(0) ?? ScreenGallery.ScreenNames[0]);
        });
    }

    private static void WriteScreenPictures(string folder)
    {
        Directory.CreateDirectory(folder);
        // The renderer gets its functions from the context, so the context comes first. The three
        // are disposed in reverse order, the context last.
        using var context = GlContext.CreateOffscreen(Screen.Width, Screen.Height);
        using var renderer = new Renderer(GlContext.FindFunction);
        using var game = new HeadlessGame();
        GameStart.PrepareForFirstScene();
        foreach (var name in ScreenGallery.ScreenNames)
        {
            ScreenGallery.Open(name);
            // Loading may need real time as well as frames, hence the short sleep between them.
            for (; !ScreenGallery.IsReady; game.RunFrames()) Thread.Sleep(1);
            game.RunFrames(2);
            renderer.Draw();
            PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, name + ".png"));
        }
    }
}
