/*
 * Shows pairs of messages and measures which boxes on the display overlap. Run prepares the camp
 * and the potions, then fills two tables: the parts of the display to measure, and the actions
 * that each say one thing. For each language, place and pair it calls the first action, then the
 * second, and calls Look in each of the frames that follow. Look turns interface parts, field
 * texts, loot and the hero into screen rectangles, compares them all and gathers the overlaps in a
 * dictionary that is printed at the end.
 */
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
/// "Together DIR" says each two things at once over the field, one a little after the other, in every language, and names
/// those that cover each other or a part of the display, with a picture of the first.
/// </summary>
public static class Together
{
    /// <summary>
    /// All three are frames: the second message comes 15 after the first, 24 more pass unmeasured,
    /// and the next 40 are checked one by one.
    /// </summary>
    private const int Apart = 15, Settle = 24, Watch = 40;

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.Need(0)).FullName;
        Popups.Play((game, renderer) =>
        {
            var field = GameField.Instance!;
            var hud = FieldHud.Instance!;
            field.Spawner!.IsEnabled = false;
            var data = UserDataManager.Instance.Data;
            field.Camp!.LevelUp(free: true);
            game.RunSeconds(8);
            foreach (var potion in TrainBalance.Potions.Take(4)) data.Train.Pots[potion.Id] = 3;
            TrainBalance.PutPot(0, "heal");
            data.Camp.Lv = 5;
            // The key is "one on other". Langs begins with a note on the first sighting, and the
            // languages are added behind it.
            var found = new SortedDictionary<string, (int Frames, string Langs)>();
            var potions = SceneTree.Scene.GetInSelfOrChildren<HudPotions>()!;
            var action = SceneTree.Scene.GetInSelfOrChildren<HudAction>()!;
            var boss = SceneTree.Scene.GetInSelfOrChildren<BossHud>()!;
            (string Name, UiRect Part)[] parts =
            [
                ("portrait", hud.avatarButton!.Area.Parent!), ("shop", hud.shopButton!.Area), ("mission", hud.mission!), ("minimap", hud.minimap!),
                ("gear", hud.gearButton!.Area), ("bag", hud.bagButton!.Area), ("potion", potions.slots[0].Area), ("potion2", potions.slots[1].Area),
                ("chip", potions.chips[0].Get<UiRect>()!), ("wall", hud.wallStrip!), ("toast", hud.toastBox!), ("ribbon", hud.banner!.Area),
                ("level", hud.levelTitleText!.Area), ("levelsub", hud.levelSubText!.Area), ("speech", TutorialView.Instance!.bubble), ("action", action.bubble.Area),
                ("fire", action.fireAlert.Area), ("smith", action.smithAlert.Area), ("bar", boss.barRoot), ("card", boss.cardName.Area), ("rage", boss.banner.Area),
            ];
            // The actions below capture this variable, not its value, so they speak at the place
            // to which the hero was moved last.
            var at = Vector2.Zero;
            (string Name, Action Say)[] all =
            [
                ("toast", () => hud.Toast(FieldWords.Toasts()[0], 2)),
                ("button", () => hud.Toast(Loc.Get("hud_mission_done", Loc.Get("mission_reward_gems", 30)), Loc.Get("hud_mission_icon_map"), () => { })),
                ("ribbon", () => hud.Banner(FieldWords.Ribbons()[^1], 2)),
                ("level", () => hud.LevelTitle("Lv. 2", CampLevels.Get(4).FormatText("camplv_add_atk5"))),
                ("storm", () => FieldText.Show(at - new Vector2(0, 2.4f), TextIcon.Sand + Loc.Get("shrine_sand_hint"), FieldText.Gold, true)),
                ("above", () => FieldText.Show(at + new Vector2(0, 2.2f), Loc.Get("shrine_crystal_gate_hint", 2, 4), FieldText.Gold, true)),
                ("full", () => FieldText.Show(at + new Vector2(0, 1.7f), Loc.Get("field_bag_full"), FieldText.Gold, false)),
                ("pick", () => FieldText.Show(at + new Vector2(0, 2.3f), Loc.Get("hero_need_pick", "X"), FieldText.Gold, false)),
                ("loot", () => field.Drops!.ShowLoot(at, [FieldLootShow.Reward.Feather(1), FieldLootShow.Reward.Gem(1)], [])),
                ("speech", () => TutorialView.Instance.Say(new TutorialView.Speaker(null, "hero", Color.White), "tut_b_forge", () => at + new Vector2(0, 2.1f), false, () => at - new Vector2(0, 0.4f), true)),
            ];
            var home = field.HomeSpot;
            (string Name, Vector2 Place)[] places = [("camp", home), ("below smith", CampSite.SmithAt - new Vector2(0, 1.4f)), ("beside smith", CampSite.SmithAt + new Vector2(1.1f, 0))];
            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                foreach (var (where, place) in places)
                {
                    field.Teleport(at = place);
                    game.RunSeconds(1);
                    // English tries both orders of a pair, other languages only one, and only at
                    // home. With ten actions that makes 88 pairs at each place in English and 44
                    // in another language.
                    for (var i = 0; i < all.Length; i++)
                        for (var j = language == "en" ? 0 : i + 1; j < all.Length; j++)
                        {
                            // The first two actions both use the toast, so they are never paired
                            // with each other.
                            if (i == j || i < 2 && j < 2 || language != "en" && place != home) continue;
                            all[i].Say();
                            game.RunFrames(Apart);
                            all[j].Say();
                            game.RunFrames(Settle);
                            for (var f = 0; f < Watch; f++)
                            {
                                game.RunFrames();
                                Look($"{where}: {all[i].Name} then {all[j].Name}");
                            }
                            // The speech is taken away by hand, and the wait gives the other
                            // messages time to end, so that they don't count for the next pair.
                            TutorialView.Instance.Clear();
                            game.RunSeconds(1.7f);
                        }
                }
            }
            // Frames add up over all pairs, places and languages. A frame counts more than once if
            // several boxes of the same names overlap in it.
            foreach (var (what, (frames, langs)) in found) Console.WriteLine($"{what}: {frames} frames, {langs}");

            void Look(string when)
            {
                // The order of this list decides the names in the key: parts, then field views,
                // then the hero. So "words on HERO" can appear but not the reverse, and the key
                // doesn't tell which is drawn on top.
                var boxes = new List<(string Name, Rect Box)>();
                var camera = field.FieldCamera!.Camera;
                // Parts that are hidden or have nearly faded can't disturb anything, so they are
                // left out.
                foreach (var (name, part) in parts)
                    if (part.Object.IsActiveInScene && Alpha(part) > 0.3f) boxes.Add((name, OnScreen(part)));
                var views = new List<Drawable>();
                // These texts and pictures live in the world and have no UiRect, so their bounds
                // go through the camera to become comparable with the parts.
                foreach (var root in new[] { FieldText.Instance!.Object, FieldLootShow.Instance!.Object }) root.GetAllInSelfOrChildren(views);
                foreach (var view in views)
                {
                    if (!view.IsRunning || view.Color.A < 0.3f || view.Object.Name is "Label" || view is SpriteView { Sprite: null }) continue;
                    var (low, high) = (camera.WorldToScreen(view.Bounds.Min), camera.WorldToScreen(view.Bounds.Max));
                    boxes.Add((view is SpriteView ? "loot" : "words", Rect.FromEdges(low.X, low.Y, high.X, high.Y)));
                }
                var hero = field.Hero!.Object.WorldPosition;
                // The hero counts as a box 0.8 wide and 1.2 high in world units, standing on his
                // position.
                var (from, to) = (camera.WorldToScreen(hero + new Vector2(-0.4f, 0)), camera.WorldToScreen(hero + new Vector2(0.4f, 1.2f)));
                boxes.Add(("HERO", Rect.FromEdges(from.X, from.Y, to.X, to.Y)));
                for (var i = 0; i < boxes.Count; i++)
                    for (var j = i + 1; j < boxes.Count; j++)
                    {
                        var (a, b) = (boxes[i], boxes[j]);
                        var covered = a.Box.Intersect(b.Box);
                        // Pieces of loot may lie on each other. Other overlaps must reach 6 in
                        // both directions, so a strip of 40x5 is ignored.
                        if (a.Name == b.Name && a.Name == "loot" || covered.Width < 6 || covered.Height < 6) continue;
                        var key = $"{a.Name} on {b.Name}";
                        // At the first sighting old is empty and its Langs is null. The block must
                        // fill it before the line after it searches in it.
                        if (!found.TryGetValue(key, out var old))
                        {
                            renderer.Draw();
                            PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, key.Replace(' ', '-') + ".png"));
                            Console.WriteLine($"{key}: {when}, {covered.Width:0}x{covered.Height:0}");
                            old.Langs = $"first {when}, {covered.Width:0}x{covered.Height:0},";
                        }
                        found[key] = (old.Frames + 1, old.Langs.Contains(" " + Loc.Lang) ? old.Langs : old.Langs + " " + Loc.Lang);
                    }
            }
        });
    }

    /// <summary>
    /// Multiplies the fading of the part and of all its parents, as a FadeGroup may sit on any of
    /// them. Two groups at 0.5 give 0.25, which Look treats as invisible.
    /// </summary>
    private static float Alpha(UiRect part)
    {
        var alpha = 1f;
        for (SceneObject? at = part.Object; at != null; at = at.Parent) alpha *= at.Get<FadeGroup>()?.Alpha ?? 1;
        return alpha;
    }

    /// <summary>
    /// Converts two opposite corners, so that parts from different places in the tree can be
    /// compared.
    /// </summary>
    private static Rect OnScreen(UiRect part)
    {
        var (low, high) = (part.ToScreen(part.LocalRect.Min), part.ToScreen(part.LocalRect.Max));
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }
}
