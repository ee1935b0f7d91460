using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "TutorialShots DIR [LANGUAGE]" plays the whole tutorial by taps and writes a picture of each line, and some of the moment in which
/// the hero gets his lantern.
/// </summary>
[Command("TutorialShots")]
public static class TutorialPictures
{
    private static HeadlessGame game = null!;
    private static Renderer renderer = null!;
    private static string folder = "", lastSpeech = "";
    private static int pictureCount;

    private static TutorialView CurrentView => TutorialView.Instance!;

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        PopupPictures.PlayNewGame((g, r) =>
        {
            (game, renderer) = (g, r);
            var field = GameField.Instance!;
            PlayFirstLesson();
            PlaySmithLesson();
            PlayFaintLesson(field);
            PlayMapLesson(field);
            Console.WriteLine($"{pictureCount} pictures; tutorial completed: {FieldTutorial.AllDone}");
        }, playTutorialInLanguage: args.Length > 1 ? args[1] : "en");
    }

    private static void PlayFirstLesson()
    {
        // The hero wakes up in the dark, and meets the keeper of the lanterns. The keeper gives him a lantern.
        TakePicturesAndTapLines(7);
        for (var i = 0; i < 9; i++)
        {
            game.RunSeconds(0.32f);
            WritePicture("gift");
        }
        // They say goodbye. Then the player must walk to a wall and break it.
        TakePicturesAndTapLines(3);
        TakePictureOfNextLine();
        Input.ReportStick(new Vector2(-0.7f, -0.7f));
        game.RunUntil(() => Camp.Tutorial == FieldTutorial.Guide, maxSeconds: 60);
        Input.ReportStick(default);
        // The hero is happy about his first treasure. This line disappears without a tap.
        TakePictureOfNextLine();
        // He reads the first mission. These materials complete it, and the player takes the reward.
        TakePicturesAndTapLines(1);
        Inventory.ForceAdd("dirt", 40);
        Inventory.ForceAdd("stone", 40);
        TakePictureOfNextLine();
        Tap(HudMission.Panel!);
    }

    private static void PlaySmithLesson()
    {
        // The smith talks to the hero once the camp has its second level. Then the hero asks the player to open the forge.
        GameField.Instance!.Camp!.LevelUp(free: true);
        TakePicturesAndTapLines(3);
        TakePictureOfNextLine();
        PopupManager.Instance.OpenPopup<ForgePopup>();
        game.RunSeconds(0.5f);
        PopupManager.Instance.CloseAll();
    }

    private static void PlayFaintLesson(GameField field)
    {
        // The hero leaves the camp and faints.
        field.Teleport(new Vector2(1030.5f, 1000.5f));
        game.RunSeconds(1);
        // More damage than any hero survives.
        field.HeroHealth!.Hurt(100000, field.Hero!.Object.WorldPosition);
        game.RunUntil(() => PopupManager.Instance.FindOpen<FaintPopup>() != null);
        // The screen takes no taps in its first second.
        game.RunSeconds(1);
        Tap(PopupManager.Instance.FindOpen<FaintPopup>()!.dropButton.Area);
        // The hero notices that he has lost his bag, and asks the player to look for it on the map.
        TakePicturesAndTapLines(2);
        TakePictureOfNextLine();
        Tap(FieldHud.Instance!.Minimap!);
        game.RunSeconds(1);
        WritePicture("lost-bag");
        PopupManager.Instance.CloseAll();
    }

    private static void PlayMapLesson(GameField field)
    {
        // The lesson about the map begins far from the camp, once the mission to build the third level of the camp is reached.
        var mission = 0;
        while (MissionBalance.Get(mission)!.Goal is not { Type: "camp", N: 3 }) mission++;
        MissionTracker.DebugJump(mission);
        field.Teleport(new Vector2(1000.5f, 1030.5f));
        // The hero asks the player to open the map.
        TakePicturesAndTapLines(1);
        TakePictureOfNextLine();
        Tap(FieldHud.Instance!.Minimap!);
        // He explains that a pin saves the way back, and the player sets one.
        TakePicturesAndTapLines(1);
        TakePictureOfNextLine();
        Tap(PopupManager.Instance.FindOpen<MapPopup>()!.SaveButtonRect);
        // At last, the player travels to the camp and confirms it.
        TakePicturesAndTapLines(1);
        TakePictureOfNextLine();
        Tap(PopupManager.Instance.FindOpen<MapPopup>()!.CampButtonRect);
        TakePictureOfNextLine();
        Tap(PopupManager.Instance.FindOpen<MapPopup>()!.GoButtonRect);
        game.RunSeconds(2);
        WritePicture("home");
    }

    private static void TakePicturesAndTapLines(int lineCount)
    {
        for (var i = 0; i < lineCount; i++)
        {
            TakePictureOfNextLine();
            Tap(CurrentView.tap.Area);
        }
    }

    /// <summary>Takes a picture of the next complete line. If the line waits for a tap, call TakePicturesAndTapLines instead.</summary>
    private static void TakePictureOfNextLine()
    {
        var hasAppeared = game.RunUntil(
            () => CurrentView.bubble.Object.IsActive && CurrentView.body.Text != lastSpeech && !CurrentView.Typing, maxSeconds: 20);
        if (!hasAppeared) Console.WriteLine("No line appeared after: " + lastSpeech);
        lastSpeech = CurrentView.body.Text;
        game.RunSeconds(0.3f);
        if (CurrentView.body.PreferredHeight > CurrentView.body.Area.Height) Console.WriteLine("This line is too long for its bubble: " + lastSpeech);
        WritePicture("line");
    }

    private static void Tap(UiRect place)
    {
        var at = place.ToScreen(place.LocalRect.Center);
        Input.ReportPointer(0, PointerAction.Press, at);
        game.RunFrames(2);
        Input.ReportPointer(0, PointerAction.Release, at);
        game.RunFrames(2);
    }

    private static void WritePicture(string name)
    {
        renderer.Draw();
        PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, $"{pictureCount++:00}-{name}-{Loc.Lang}.png"));
    }
}
