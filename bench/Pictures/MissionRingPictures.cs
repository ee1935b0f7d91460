using Lampwarren.Bench.Playing.Whole;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "RingMaps DIR" takes pictures of the map for each mission that marks its area with a ring. It opens the map in the camp and at the
/// place of the previous mission, at several zoom levels and in every language.
/// </summary>
[Command("RingMaps")]
public static class MissionRingPictures
{
    private static readonly string[] GoalTypesWithMapRing = ["altar", "frost", "spirit"];

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        for (var i = 0; i < MissionBalance.Count; i++)
        {
            if (MissionBalance.Get(i)!.Goal is not { } goal || !GoalTypesWithMapRing.Contains(goal.Type)) continue;
            PopupPictures.PlayNewGame((game, renderer) => WriteMapPictures(game, renderer, folder, i, goal));
        }
    }

    private static void WriteMapPictures(HeadlessGame game, Renderer renderer, string folder, int missionIndex, MissionBalance.Goal goal)
    {
        var field = GameField.Instance!;
        MissionSkip.SkipToMission(field, missionIndex);
        // "before" is where the previous mission has ended.
        foreach (var (place, spot) in ((string, Vector2)[])[("camp", field.HomeSpot), ("before", GetHeroPositionAtMissionStart(field, goal))])
        {
            field.Teleport(spot);
            field.Hero!.MoveToFreeGround();
            // Each factor changes the zoom with which the map opens.
            foreach (var (zoom, factor) in ((string, float)[])[("opened", 1), ("near", 1.33f), ("far", 0.4f), ("farthest", 0.1f)])
            {
                PopupManager.Instance.OpenPopup<MapPopup>();
                game.RunUntil(() => PopupManager.Instance.IsAnyOpen);
                game.RunFrames(2);
                var map = PopupManager.Instance.FindOpen<MapPopup>()!;
                map.drag.OnZoom!(factor, map.drag.Area.LocalRect.Center);
                foreach (var language in Loc.Codes)
                {
                    Loc.Set(language);
                    // Wait until the markers at the edge of the map have moved to free places.
                    game.RunSeconds(2);
                    renderer.Draw();
                    PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, $"{missionIndex + 1}-{place}-{zoom}-{language}.png"));
                }
                PopupManager.Instance.CloseAll();
                game.RunFrames(2);
            }
        }
    }

    /// <summary>Returns where the hero probably is when the mission begins: at the goal of the previous mission.</summary>
    private static Vector2 GetHeroPositionAtMissionStart(GameField field, MissionBalance.Goal goal) => goal.Type switch
    {
        // N is the number of the goal, counted from 1.
        "altar" when goal.N > 1 => field.Shrines!.DebugSpot(FieldShrineMaps.Altars[goal.N - 2].Id),
        "frost" when goal.N > 1 => field.Shrines!.DebugSpot(FieldShrineMaps.Frosts[goal.N - 2].Id),
        "spirit" when goal.N > 1 => field.Shrines!.DebugSpot(FieldShrineMaps.HellSites[goal.N - 2].Id),
        // Before the first goal, the hero has just entered the region.
        "altar" => new(1210, 1010),
        _ => new(1000, 740),
    };
}
