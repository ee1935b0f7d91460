using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Training;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Together DIR" shows messages over the field in pairs, the second one shortly after the first, in every language. It prints which
/// messages cover each other or a part of the heads-up display, and writes a picture when two things cover each other for the first time.
/// </summary>
[Command("Together")]
public static class MessageOverlapCheck
{
    private const int FramesBetweenMessages = 15, FramesBeforeCheck = 24, CheckedFrames = 40;

    /// <summary>What has been found, by names such as "toast covers bag".</summary>
    private static readonly SortedDictionary<string, Overlap> OverlapsByDescription = [];

    private static HeadlessGame game = null!;
    private static Renderer renderer = null!;
    private static GameField field = null!;
    private static string folder = "";
    private static Vector2 heroPosition;

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        PopupPictures.PlayNewGame((g, r) =>
        {
            (game, renderer, field) = (g, r, GameField.Instance!);
            ShowAllHudParts();
            (string Name, Vector2 Position)[] places =
                [("camp", field.HomeSpot), ("below smith", CampSite.SmithAt - new Vector2(0, 1.4f)), ("beside smith", CampSite.SmithAt + new Vector2(1.1f, 0))];
            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                foreach (var (name, position) in places)
                {
                    heroPosition = position;
                    field.Teleport(position);
                    game.RunSeconds(1);
                    // In English, show each pair in both orders at all places. In other languages, show it in one order and only in the camp.
                    var isEnglish = language == "en";
                    if (isEnglish || position == field.HomeSpot) ShowAllPairsOfMessages(name, inBothOrders: isEnglish);
                }
            }
            foreach (var (names, overlap) in OverlapsByDescription)
                Console.WriteLine($"{names}: {overlap.FramesWithOverlap} frames, {overlap.FirstOccurrence}, {string.Join(' ', overlap.LanguagesWithOverlap)}");
        });
    }

    /// <summary>Gives the player everything that adds parts to the heads-up display.</summary>
    private static void ShowAllHudParts()
    {
        field.Spawner!.IsEnabled = false;
        // The smith comes with the second level of the camp. Then a button beside him opens the forge.
        field.Camp!.LevelUp(free: true);
        // Wait until the celebration of the new level is over.
        game.RunSeconds(8);
        var data = UserDataManager.Instance.Data;
        foreach (var potion in TrainBalance.Potions.Take(4)) data.Train.Pots[potion.Id] = 3;
        TrainBalance.PutPot(slot: 0, "heal");
        // The potions appear from this level on.
        data.Camp.Lv = 5;
    }

    private static void ShowAllPairsOfMessages(string placeName, bool inBothOrders)
    {
        var messages = GetMessages();
        for (var i = 0; i < messages.Length; i++)
        {
            for (var j = inBothOrders ? 0 : i + 1; j < messages.Length; j++)
            {
                // The first two messages, "toast" and "button", are shown in the same box, so one replaces the other.
                if (i == j || i < 2 && j < 2) continue;
                messages[i].Show();
                game.RunFrames(FramesBetweenMessages);
                messages[j].Show();
                game.RunFrames(FramesBeforeCheck);
                for (var frame = 0; frame < CheckedFrames; frame++)
                {
                    game.RunFrames();
                    RecordOverlaps($"{placeName}: {messages[i].Name} then {messages[j].Name}");
                }
                // Wait until both messages have disappeared.
                TutorialView.Instance!.Clear();
                game.RunSeconds(1.7f);
            }
        }
    }

    private static (string Name, Action Show)[] GetMessages()
    {
        var hud = FieldHud.Instance!;
        return
        [
            ("toast", () => hud.Toast(FieldMessages.GetToastTexts()[0], seconds: 2)),
            ("button", () => hud.Toast(Loc.Get("hud_mission_done", Loc.Get("mission_reward_gems", 30)), Loc.Get("hud_mission_icon_map"), () => { })),
            ("ribbon", () => hud.Banner(FieldMessages.GetBannerTexts()[^1], seconds: 2)),
            ("level", () => hud.LevelTitle("Lv. 2", CampLevels.Get(4).FormatText("camplv_add_atk5"))),
            ("storm hint", () => ShowText(TextIcon.Sand + Loc.Get("shrine_sand_hint"), cellsAboveHero: -2.4f, big: true)),
            ("gate hint", () => ShowText(Loc.Get("shrine_crystal_gate_hint", 2, 4), cellsAboveHero: 2.2f, big: true)),
            ("bag full", () => ShowText(Loc.Get("field_bag_full"), cellsAboveHero: 1.7f, big: false)),
            ("pick needed", () => ShowText(Loc.Get("hero_need_pick", "X"), cellsAboveHero: 2.3f, big: false)),
            ("loot", () => field.Drops!.ShowLoot(heroPosition, [FieldLootShow.Reward.Feather(1), FieldLootShow.Reward.Gem(1)], [])),
            ("speech", () => TutorialView.Instance!.Say(new TutorialView.Speaker(null, "hero", Color.White), "tut_b_forge",
                getHead: () => heroPosition + new Vector2(0, 2.1f), waitTap: false, getFeet: () => heroPosition - new Vector2(0, 0.4f), isAlwaysBelow: true)),
        ];

        static void ShowText(string text, float cellsAboveHero, bool big) =>
            FieldText.Show(heroPosition + new Vector2(0, cellsAboveHero), text, FieldText.Gold, big);
    }

    private static (string Name, UiRect Part)[] GetHudParts()
    {
        var hud = FieldHud.Instance!;
        var potions = SceneTree.SceneRoot.GetInSelfOrChildren<HudPotions>()!;
        var action = SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!;
        var boss = SceneTree.SceneRoot.GetInSelfOrChildren<BossHud>()!;
        return
        [
            ("portrait", hud.avatarButton!.Area.Parent!), ("shop", hud.shopButton!.Area), ("mission", hud.mission!), ("minimap", hud.minimap!),
            ("gear", hud.gearButton!.Area), ("bag", hud.bagButton!.Area), ("potion", potions.slots[0].Area), ("potion2", potions.slots[1].Area),
            ("chip", potions.chips[0].Get<UiRect>()!), ("wall", hud.wallStrip!), ("toast", hud.toastBox!), ("ribbon", hud.banner!.Area),
            ("level", hud.levelTitleText!.Area), ("levelsub", hud.levelSubText!.Area), ("speech", TutorialView.Instance!.bubble),
            ("action", action.bubble.Area), ("fire", action.fireAlert.Area), ("smith", action.smithAlert.Area),
            ("bar", boss.barRoot), ("card", boss.cardName.Area), ("rage", boss.banner.Area),
        ];
    }

    /// <summary>Counts in how many frames each pair of things overlaps. A new pair is printed and gets a picture.</summary>
    private static void RecordOverlaps(string shownMessages)
    {
        var boxes = GetVisibleBoxes();
        for (var i = 0; i < boxes.Count; i++)
        {
            for (var j = i + 1; j < boxes.Count; j++)
            {
                var (a, b) = (boxes[i], boxes[j]);
                var covered = a.Box.Intersect(b.Box);
                // Pieces of loot may cover each other. Overlaps of less than 6 pixels are only shadows and empty edges.
                if (a.Name == "loot" && b.Name == "loot" || covered.Width < 6 || covered.Height < 6) continue;
                var names = $"{a.Name} covers {b.Name}";
                if (!OverlapsByDescription.TryGetValue(names, out var overlap))
                {
                    var occurrence = $"{shownMessages}, {covered.Width:0}x{covered.Height:0}";
                    overlap = new Overlap("first " + occurrence);
                    OverlapsByDescription.Add(names, overlap);
                    Console.WriteLine($"{names}: {occurrence}");
                    renderer.Draw();
                    PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, names.Replace(' ', '-') + ".png"));
                }
                overlap.FramesWithOverlap++;
                overlap.LanguagesWithOverlap.Add(Loc.Lang);
            }
        }
    }

    /// <summary>Returns the visible parts of the heads-up display, texts, loot and the hero. Their boxes are in pixels of the screen.</summary>
    private static List<(string Name, Rect Box)> GetVisibleBoxes()
    {
        var boxes = new List<(string Name, Rect Box)>();
        var camera = field.FieldCamera!.Camera;
        foreach (var (name, part) in GetHudParts())
            if (part.Object.IsActiveInScene && GetOpacity(part) > 0.3f) boxes.Add((name, GetScreenRect(part)));
        var views = new List<Drawable>();
        FieldText.Instance!.Object.GetAllInSelfOrChildren(views);
        FieldLootShow.Instance!.Object.GetAllInSelfOrChildren(views);
        foreach (var view in views)
        {
            // The count beside a piece of loot is a "Label". It belongs to the loot, so it isn't checked by itself.
            if (!view.IsRunning || view.Color.A < 0.3f || view.Object.Name is "Label" || view is SpriteView { Sprite: null }) continue;
            boxes.Add((view is SpriteView ? "loot" : "words", ToScreen(view.Bounds.Min, view.Bounds.Max)));
        }
        var hero = field.Hero!.Object.WorldPosition;
        boxes.Add(("HERO", ToScreen(hero + new Vector2(-0.4f, 0), hero + new Vector2(0.4f, 1.2f))));
        return boxes;

        Rect ToScreen(Vector2 lowerLeft, Vector2 upperRight)
        {
            var (low, high) = (camera.WorldToScreen(lowerLeft), camera.WorldToScreen(upperRight));
            return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
        }
    }

    private static float GetOpacity(UiRect part)
    {
        var alpha = 1f;
        for (SceneObject? at = part.Object; at != null; at = at.Parent) alpha *= at.Get<FadeGroup>()?.Alpha ?? 1;
        return alpha;
    }

    private static Rect GetScreenRect(UiRect part)
    {
        var (low, high) = (part.ToScreen(part.LocalRect.Min), part.ToScreen(part.LocalRect.Max));
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    private sealed record Overlap(string FirstOccurrence)
    {
        public int FramesWithOverlap { get; set; }
        public HashSet<string> LanguagesWithOverlap { get; } = [];
    }
}
