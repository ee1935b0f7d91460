using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "MapShots DIR" takes pictures of the map in every language, for a hero who has travelled far. "MapShots DIR all" measures how much
/// processor time dragging and zooming take when the whole world is explored.
/// </summary>
[Command("MapShots")]
public static class MapScreenPictures
{
    /// <summary>Parts of the cave that the hero has seen, in cells.</summary>
    private static readonly (int X, int Y, int Radius)[] ExploredCircles =
        [(1000, 1000, 60), (960, 1060, 40), (930, 980, 40), (1000, 1120, 40), (900, 1100, 35), (1060, 1150, 40), (1080, 850, 40)];

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        PopupPictures.PlayNewGame((game, renderer) =>
        {
            var field = GameField.Instance!;
            var data = UserDataManager.Instance.Data;
            data.Camp.Lv = 8;
            data.Currency.Feathers = 12;
            field.Save!.Data.BossDown.AddRange(["slime", "mine"]);
            var measures = args.Length > 1;
            if (measures) ExploreWorld(field);
            else
            {
                foreach (var (x, y, radius) in ExploredCircles) ExploreCircle(field, x, y, radius);
            }
            foreach (var (slot, x, y) in ((int, float, float)[])[(0, 1000, 1090), (1, 940, 1060), (2, 1060, 1150), (6, 900, 1100)])
                Game.Rules.Travel.Waypoints.Set(slot, new Waypoint { Name = "Camp (1, 2)", X = x, Y = y });
            field.Teleport(new Vector2(975, 1045));
            PopupManager.Instance.OpenPopup<MapPopup>();
            game.RunUntil(() => PopupManager.Instance.IsAnyOpen);
            game.RunFrames(60);
            var map = PopupManager.Instance.FindOpen<MapPopup>()!;
            if (measures)
            {
                MeasureFrameTimesOfMovingMap(game, renderer, map);
                return;
            }
            ShotInEveryLanguage("map-");
            map.zoomOut.onTap!();
            map.zoomOut.onTap!();
            ShotInEveryLanguage("map-far-");
            map.editBtn.onTap!();
            game.RunFrames(10);
            Shot("map-edit");
            map.doneBtn.onTap!();
            map.campBtn.onTap!();
            game.RunFrames(10);
            Shot("map-camp");

            void ShotInEveryLanguage(string name)
            {
                foreach (var language in Loc.Codes)
                {
                    Loc.Set(language);
                    game.RunFrames(30);
                    Shot(name + language);
                }
            }

            void Shot(string name)
            {
                renderer.Draw();
                PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, name + ".png"));
            }
        });
    }

    private static void ExploreCircle(GameField field, int x, int y, int radius)
    {
        for (var dy = -radius; dy <= radius; dy++)
            for (var dx = -radius; dx <= radius; dx++)
                if (dx * dx + dy * dy <= radius * radius) field.Sight!.MarkSeen(x + dx, y + dy);
    }

    internal static void ExploreWorld(GameField field)
    {
        for (var y = 500; y < 1500; y++)
            for (var x = 500; x < 1500; x++) field.Sight!.MarkSeen(x, y);
    }

    /// <summary>Prints the processor time of a frame while the map moves, and with the map closed. The processor also does the drawing.</summary>
    private static void MeasureFrameTimesOfMovingMap(HeadlessGame game, Renderer renderer, MapPopup map)
    {
        var middle = map.drag.Area.LocalRect.Center;
        // The map moves to and fro: it changes its direction every 50 steps.
        var step = 0;
        MeasureMoves("at rest", static () => { });
        // The map opens at zoom 6. Three taps on the button lead to about 1.5, and three more to 1.
        foreach (var zoom in (float[])[6, 1.5f, 1])
        {
            MeasureMoves($"dragged at zoom {zoom}", () => map.drag.OnDragged!(new Vector2(IsMovingBack() ? -7 : 7, 3)));
            for (var i = 0; i < 3; i++) map.zoomOut.onTap!();
            game.RunFrames(60);
        }
        MeasureMoves("zoomed", () => map.drag.OnZoom!(IsMovingBack() ? 1 / 1.03f : 1.03f, middle));
        PopupManager.Instance.CloseAll();
        game.RunFrames(60);
        MeasureMoves("map closed", static () => { });

        bool IsMovingBack() => step / 50 % 2 != 0;

        void MeasureMoves(string what, Action move)
        {
            var work = CaveBenchmark.MeasureCpuMsPerFrame(() =>
            {
                step++;
                move();
                game.RunFrames();
                renderer.Draw();
                renderer.WaitUntilDrawn();
            });
            Console.WriteLine($"{what}: {work:0.0} ms");
        }
    }
}
