using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.DevTools.Gallery;

namespace Lampwarren.Bench;

/// <summary>Every sound of the game on a key, in a window of its own.</summary>
public static class SoundBoard
{
    public static void Run(string[] args) =>
        GameProgram.Run(new ProgramOptions { Title = "Lampwarren: sounds", DataFolder = Directory.CreateTempSubdirectory().FullName }, () =>
        {
            GameStart.Prepare();
            ScreenGallery.Open(args.ElementAtOrDefault(0) ?? "Sounds");
        });
}
