/*
 * Plays the tutorial as one fixed script in four stretches, First, Smith, Faint and Map, which run
 * inside the callback of Popups.Play. Their order matters, because each goes on from the tutorial
 * line, save and mission that the one before it left. Told waits for a new line and pictures it,
 * and Read also taps it away. The helpers share the static game and renderer, so the callback must
 * set these first.
 */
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
/// Plays the whole tutorial by taps and writes a picture of each line, and some of the lantern's flight. Arguments: folder,
/// language.
/// </summary>
public static class TutorialShots
{
    private static HeadlessGame game = null!;
    private static Renderer renderer = null!;
    /// <summary>
    /// Told keeps the last pictured text in said and waits for a different one, so no line is taken
    /// for its successor.
    /// </summary>
    private static string folder = "", said = "";
    private static int count;

    private static TutorialView View => TutorialView.Instance!;

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.Need(0)).FullName;
        Popups.Play((g, r) =>
        {
            (game, renderer) = (g, r);
            var field = GameField.Instance!;
            First();
            Smith();
            Faint(field);
            Map(field);
            Console.WriteLine($"{count} pictures; all done: {FieldTutorial.AllDone}");
        }, tutorial: args.Length > 1 ? args[1] : "en");
    }

    private static void First()
    {
        Read(4 + 3);
        for (var i = 0; i < 9; i++)
        {
            game.RunSeconds(0.32f);
            Shoot("gift");
        }
        Read(3);
        Told();
        Input.ReportStick(new Vector2(-0.7f, -0.7f));
        // The stick stays as last reported, so he walks until the save reaches Guide or 60 seconds
        // pass. Then it must be let go, or he would walk on.
        game.RunUntil(() => Camp.Tutorial == FieldTutorial.Guide, 60);
        Input.ReportStick(default);
        Told();
        Read(1);
        Inventory.ForceAdd("dirt", 40);
        Inventory.ForceAdd("stone", 40);
        // Told leaves the line standing, unlike Read, because here the tap must land on the
        // mission panel and not on the tutorial's own tap area.
        Told();
        Tap(HudMission.Panel!);
    }

    private static void Smith()
    {
        GameField.Instance!.Camp!.LevelUp(free: true);
        Read(3);
        Told();
        PopupManager.Instance.OpenPopup<ForgePopup>();
        game.RunSeconds(0.5f);
        PopupManager.Instance.CloseAll();
    }

    private static void Faint(GameField field)
    {
        field.Teleport(new Vector2(1030.5f, 1000.5f));
        game.RunSeconds(1);
        field.HeroHealth!.Hurt(100000, field.Hero!.Object.WorldPosition);
        game.RunUntil(() => PopupManager.Instance.Find<FaintPopup>() != null);
        // Before that it takes no tap.
        game.RunSeconds(1);
        Tap(PopupManager.Instance.Find<FaintPopup>()!.dropButton.Area);
        Read(2);
        Told();
        Tap(FieldHud.Instance!.Minimap!);
        game.RunSeconds(1);
        Shoot("lost-bag");
        PopupManager.Instance.CloseAll();
    }

    private static void Map(GameField field)
    {
        // Looks the mission up by its goal, so missions can be added before it without changing a
        // number here. Such a mission must exist, as the loop has no other end.
        var camp3 = 0;
        while (MissionBalance.Get(camp3)!.Goal is not { Type: "camp", N: 3 }) camp3++;
        MissionTracker.DebugJump(camp3);
        field.Teleport(new Vector2(1000.5f, 1030.5f));
        Read(1);
        Told();
        Tap(FieldHud.Instance!.Minimap!);
        Read(1);
        Told();
        Tap(PopupManager.Instance.Find<MapPopup>()!.SaveButtonRect);
        Read(1);
        Told();
        Tap(PopupManager.Instance.Find<MapPopup>()!.CampButtonRect);
        Told();
        Tap(PopupManager.Instance.Find<MapPopup>()!.GoButtonRect);
        game.RunSeconds(2);
        Shoot("home");
    }

    /// <summary>Pictures of the next lines, each tapped away when it stands there whole.</summary>
    private static void Read(int lines)
    {
        for (var i = 0; i < lines; i++)
        {
            Told();
            Tap(View.tap.Area);
        }
    }

    /// <summary>A picture of the next line.</summary>
    private static void Told()
    {
        // The text must be new and typed to its end, or the picture would show the old line or
        // half of one. After 20 seconds it only prints a message and goes on, so the numbered
        // picture is still taken.
        if (!game.RunUntil(() => View.bubble.Object.IsActive && View.body.Text != said && !View.Typing, 20)) Console.WriteLine("nobody speaks after: " + said);
        said = View.body.Text;
        game.RunSeconds(0.3f);
        if (View.body.PreferredHeight > View.body.Area.Height) Console.WriteLine("too long: " + said);
        Shoot("line");
    }

    private static void Tap(UiRect place)
    {
        // The frames between press and release let the game see the pointer down before it comes
        // up; those after the release let it react.
        var at = place.ToScreen(place.LocalRect.Center);
        Input.ReportPointer(0, PointerAction.Press, at);
        game.RunFrames(2);
        Input.ReportPointer(0, PointerAction.Release, at);
        game.RunFrames(2);
    }

    private static void Shoot(string name)
    {
        renderer.Draw();
        // The number in front sorts the first hundred pictures in order of play, and the language
        // keeps runs in one folder apart.
        PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{count++:00}-{name}-{Loc.Lang}.png"));
    }
}
