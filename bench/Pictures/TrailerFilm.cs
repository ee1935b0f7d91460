using Lampwarren.Engine.Scenes;
using Lampwarren.Game.DevTools.Filming;

namespace Lampwarren.Bench.Pictures;

/// <summary>"TrailerFilm DIR [--dry] [--scenes mine,boss]" films the trailer, 30 pictures for each second. "--dry" writes only every 15th.</summary>
public static class TrailerFilm
{
    public static void Run(string[] args)
    {
        var writesFewPictures = args.Contains("--dry");
        // The names of the scenes are in the argument after "--scenes". Without it, all scenes are filmed.
        var scenes = args.SkipWhile(static argument => argument != "--scenes").ElementAtOrDefault(1);
        PopupPictures.PlayNewGame((game, renderer) =>
        {
            VideoDirector.Dir = Path.GetFullPath(args.GetRequired(0));
            game.Draw = renderer.Draw;
            VideoDirector.Run(dry: writesFewPictures, scenes);
            var status = "";
            do
            {
                game.RunFrames();
                if (status != VideoDirector.Status) Console.WriteLine(VideoDirector.Status);
                status = VideoDirector.Status;
            }
            while (SceneTree.SceneRoot.GetInSelfOrChildren<VideoDirector>() != null);
        });
    }
}
