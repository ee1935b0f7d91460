/*
 * Shows one art sheet in a window, or goes through all sheets offscreen and saves pictures of each
 * at fixed moments. Run chooses between the two by its arguments. Both ways prepare the game
 * before they open a sheet.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.DevTools.Sheets;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Pictures;

/// <summary>"Sheets NAME" shows a sheet of the game's art in a window, such as "Sheets Pets". "Sheets DIR" writes pictures of all sheets.</summary>
[Command("Sheets")]
public static class ArtSheetPictures
{
    /// <summary>
    /// Must be in ascending order, because the last entry decides how long each sheet plays.
    /// </summary>
    private static readonly float[] PictureSecondsAfterOpening = [0.5f, 1.7f, 3.2f];

    public static void Run(string[] args)
    {
        // Anything but exactly one known sheet name leads to the pictures, with the first argument
        // as the folder.
        if (args is [var sheetName] && ArtSheet.SheetNames.Contains(sheetName)) OpenSheetInWindow(sheetName);
        else WriteSheetPictures(folder: args.ElementAtOrDefault(0) ?? "artifacts/sheets");
    }

    private static void OpenSheetInWindow(string name) =>
        GameProgram.Run(new ProgramOptions { Title = "Lampwarren: " + name, DataFolder = Directory.CreateTempSubdirectory().FullName }, () =>
        {
            GameStart.PrepareForFirstScene();
            ArtSheet.Open(name);
        });

    private static void WriteSheetPictures(string folder)
    {
        Directory.CreateDirectory(folder);
        using var screen = new Offscreen();
        GameStart.PrepareForFirstScene();
        foreach (var name in ArtSheet.SheetNames)
        {
            ArtSheet.Open(name);
            for (var frame = 0; frame <= PictureSecondsAfterOpening[^1] * 60; frame++)
            {
                screen.DrawFrame();
                // The moments fall on frames 30, 102 and 192. On other frames FindIndex returns -1
                // and nothing is written.
                var moment = Array.FindIndex(PictureSecondsAfterOpening, m => (int)(m * 60) == frame);
                if (moment >= 0) PictureFile.WritePng(screen.Renderer.TakeScreenshot(), Path.Combine(folder, $"{name}-{moment}.png"));
            }
        }
    }
}
