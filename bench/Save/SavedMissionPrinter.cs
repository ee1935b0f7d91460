using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Save;

/// <summary>"SavedMission DIR" prints the current mission of the save in a folder, counted from 1.</summary>
[Command("SavedMission")]
public static class SavedMissionPrinter
{
    public static void Run(string[] args)
    {
        DataFolder.UseWithoutLocking(args.GetRequired(0));
        using var game = new HeadlessGame();
        GameStart.Run();
        game.RunUntil(() => UserDataManager.Instance.IsLoaded);
        Console.WriteLine($"mission {UserDataManager.Instance.Data.Camp.MissionIndex + 1}");
    }
}
