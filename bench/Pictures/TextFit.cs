/*
 * Plays one session in the bench game, brings up its texts in each language and prints those that
 * don't fit. The functions inside Run share the game, the renderer, the reused lists and the set
 * of texts already named. Order matters: the missions are shown before the save gets its riches,
 * then come the screens, the gear bonuses and the messages over the field. Each step sets the
 * language, shows something, lets frames run and calls Look, which measures the labels in the
 * scene. Only Sentence measures for itself, because its texts shrink instead of growing out of a
 * label.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Screens.Gear;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "TextFit DIR [TAPS]" opens every screen in every language, taps around in it, and names each text that is larger than its
/// place, with a picture of the first sight of it. Before that it reads every mission, then it looks at every bonus, and hears
/// all that is said over the field.
/// </summary>
public static class TextFit
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.Need(0)).FullName;
        // The number of rounds for each screen in each language, not for the whole run.
        var taps = args.Length > 1 ? int.Parse(args[1]) : 40;
        // Holds language plus text for the whole run, so a text is named once in each language
        // even if several screens show it. Its count also numbers the pictures.
        var seen = new HashSet<string>();
        Popups.Play((game, renderer) =>
        {
            // The fixed seed gives the same row of draws in each run, so a finding can be reached
            // again with the same number of taps.
            var way = new Rand(5);
            var labels = new List<Label>();
            var buttons = new List<Button>();
            var words = new List<TextView>();
            Missions();
            Popups.GetRich();
            // Long numbers need the most room.
            var data = UserDataManager.Instance.Data;
            (data.Currency.Feathers, data.Shop.Pass) = (12400, true);
            data.Camp.Waypoints = [.. Enumerable.Range(0, Waypoints.MaxSlots).Select(static i => new Waypoint { X = 1000 + i, Y = 1010 })];
            foreach (var screen in Monkey.Screens)
            {
                foreach (var language in Loc.Codes)
                {
                    Loc.Set(language);
                    for (var i = 0; i < taps; i++)
                    {
                        if (!PopupManager.Instance.IsAnyOpen)
                        {
                            data.Camp.Lv = way.NextInt(2, CampLevels.Max);
                            // The type of the screen is known only at run time, so the generic
                            // method has to be built and called by reflection. The null is its
                            // single argument.
                            Monkey.OpenPopup.MakeGenericMethod(screen).Invoke(PopupManager.Instance, [null]);
                            game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
                        }
                        game.RunFrames(12);
                        // Looking comes before tapping, so the untouched screen is measured too.
                        // The name stays that of the screen opened here, even if a tap has opened
                        // another one over it.
                        Look(language, screen.Name);
                        buttons.Clear();
                        foreach (var popup in PopupManager.Instance.OpenPopups) popup.Object.GetAllInSelfOrChildren(buttons);
                        buttons.RemoveAll(static b => !b.Object.IsActiveInScene);
                        // Without a button no tap can change the screen, so the remaining rounds
                        // are dropped.
                        if (buttons.Count == 0) break;
                        // The upper bound of NextInt is exclusive, which keeps the index inside
                        // the list.
                        var place = buttons[way.NextInt(0, buttons.Count)].Area;
                        var at = place.ToScreen(place.LocalRect.Center);
                        Input.ReportPointer(0, PointerAction.Press, at);
                        game.RunFrames(2);
                        Input.ReportPointer(0, PointerAction.Release, at);
                        game.RunFrames(2);
                    }
                    // The next language must begin with nothing open, or the old screen would be
                    // looked at instead of a new one.
                    PopupManager.Instance.CloseAll();
                    game.RunFrames(5);
                }
            }

            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                // Each option appears once in a group of three and once in a group of four. The
                // last group can be shorter: ten options give 3, 3, 3, 1 and then 4, 4, 2.
                foreach (var options in CraftBalance.Options.Chunk(3).Concat(CraftBalance.Options.Chunk(4))) Options(language, options);
            }

            GameField.Instance!.Spawner!.IsEnabled = false;
            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                foreach (var mats in (int[])[0, 1234])
                    foreach (var oldBag in (LostBagSave?[])[null, new LostBagSave { Mats = { ["stone"] = 1234 }, Gear = [new GearItem()] }]) Faint(language, mats, oldBag);
                foreach (var text in FieldWords.Ribbons()) Notice(language, "ribbon", FieldHud.Instance!.bannerText!, () => FieldHud.Instance.Banner(text, 1));
                foreach (var text in FieldWords.Toasts()) Notice(language, "toast", FieldHud.Instance!.toastText!, () => FieldHud.Instance.Toast(text, 1));
                foreach (var text in FieldWords.Sentences()) Sentence(language, text);
            }

            // The screen that opens when the hero has fainted. It can't be opened without saying what he carried.
            void Faint(string language, int mats, LostBagSave? oldBag)
            {
                FaintPopup.Open(mats > 0 ? new() { ["stone"] = mats } : [], [], oldBag, static _ => { });
                game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
                game.RunSeconds(1);
                Look(language, "faint");
                PopupManager.Instance.CloseAll();
                game.RunFrames(5);
            }

            // Each has its longest value, and is better than before.
            void Options(string language, CraftBalance.Option[] options)
            {
                var piece = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, CraftBalance.MaxTier(CraftBalance.Cat.Weapon));
                // Seconds keep one decimal place, other values none: a step of 0.25 gives 16.25,
                // then 16, then 1.6 seconds, and a step of 3 gives 19.5, then 20. The query runs
                // anew each time it is read, so the old and the new list get separate objects.
                var best = options.Select(static o => new GearOption { Id = o.Id, V = o.IsSec ? MathF.Round(65 * o.Step) / 10 : MathF.Round(6.5f * o.Step) });
                (piece.Opts, piece.NewOpts) = ([.. best.Select(static o => new GearOption { Id = o.Id, V = o.V - 0.1f })], [.. best]);
                GearOptionPopup.Open(piece, null, "", "");
                See("bonuses");
                // This changes the piece that the first screen was given, so it has to wait until
                // See has closed that screen.
                piece.Opts = piece.NewOpts;
                PopupManager.Instance.OpenPopup<ForgePopup>(p => p.PreviewReveal(CraftBalance.Cat.Weapon, piece));
                See("forged");

                void See(string what)
                {
                    game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
                    game.RunSeconds(3);
                    Look(language, what);
                    PopupManager.Instance.CloseAll();
                    game.RunFrames(5);
                }
            }

            // As whoever has nothing yet sees them: all else only asks for his reward.
            void Missions()
            {
                var panels = new List<HudMission>();
                SceneTree.Scene.GetAllInSelfOrChildren(panels);
                for (var i = 0; i < MissionBalance.Count; i++)
                {
                    foreach (var language in Loc.Codes)
                    {
                        Loc.Set(language);
                        // The jump is repeated after each change of language, so that the hint is
                        // written anew in it.
                        Notice(language, "mission", panels[0].hint, () => MissionTracker.DebugJump(i));
                    }
                }
            }

            // Its last line must not be a word that was torn off.
            void Notice(string language, string kind, Label label, Action show)
            {
                show();
                game.RunFrames(2);
                Look(language, kind);
                if (!label.Object.IsActiveInScene) return;
                var lines = label.Block.GetLines().ToArray();
                // Whole-number division sets the limit: after a line of 20 characters the last one
                // is named if it has fewer than 6.
                if (lines.Length > 1 && lines[^1].Length < lines[^2].Length / 3) Console.WriteLine($"{language} {kind}: alone on its line: {lines[^1]}");
            }

            // In the cave a text that is too wide is written smaller.
            void Sentence(string language, string text)
            {
                FieldText.Show(GameField.Instance!.Hero!.Object.WorldPosition, text, FieldText.Gold, big: true);
                game.RunSeconds(0.3f);
                words.Clear();
                FieldText.Instance!.Object.GetAllInSelfOrChildren(words);
                // Earlier sentences may still be running, so the right one is found by its text.
                var shown = words.Find(w => w.IsRunning && w.Text == text)!;
                if (shown.FontSize < 0.99f * shown.FinalFontSize) Console.WriteLine($"{language} sentence: {shown.FontSize / shown.FinalFontSize:0%} of its size: {text}");
            }

            void Look(string language, string screen)
            {
                labels.Clear();
                SceneTree.Scene.GetAllInSelfOrChildren(labels);
                var shot = false;
                foreach (var label in labels)
                {
                    if (!label.Object.IsActiveInScene || label.Text.Length == 0 || label.Area.Width < 1) continue;
                    // A wrapped label can only become too high, and one without wrapping only too
                    // wide. Sticking out of a row counts for both.
                    var wide = label.IsWrapped ? 0 : label.PreferredWidth - label.Area.Width;
                    wide = MathF.Max(wide, StandsOut(label));
                    var high = label.IsWrapped ? label.PreferredHeight - label.Area.Height : 0;
                    if (wide < 1.5f && high < 3) continue;
                    // Only texts that failed the size test get here, so the set counts findings
                    // and not all texts.
                    if (!seen.Add(language + label.Text)) continue;
                    Console.WriteLine($"{language} {screen}: {(wide > 0 ? wide : high):0} too {(wide > 0 ? "wide" : "high")} of {label.Area.Width:0}x{label.Area.Height:0}: "
                        + label.Text.Replace("\n", "\\n") + (shot ? "" : $"  [{seen.Count}]"));
                    // One picture serves all findings of this look. The number in brackets after
                    // the first one is that of the file: the seventh finding of the run gives 007.
                    if (shot) continue;
                    shot = true;
                    renderer.Draw();
                    PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{seen.Count:000}-{screen}-{language}.png"));
                }
            }
        });
    }

    /// <summary>Rows that have too little room for their pieces let them stand out.</summary>
    private static float StandsOut(Label label)
    {
        var most = 0f;
        // Climbs through nested rows and stops at the first parent without a LinearLayout. A label
        // outside any row gives 0.
        for (var row = label.Area.Parent; row?.Object.Get<LinearLayout>() != null; row = row.Parent)
        {
            var (own, around) = (label.Area.GetRectIn(row), row.LocalRect);
            // In a row from 0 to 100, a label from 10 to 112 gives -10 on the left and 12 on the
            // right, so 12. Sides that fit are negative and lose against the 0 at the start.
            most = MathF.Max(most, MathF.Max(around.Left - own.Left, own.Right - around.Right));
        }
        return most;
    }
}
