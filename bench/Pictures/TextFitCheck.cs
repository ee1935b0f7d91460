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
/// "TextFit DIR [TAPS]" finds texts that are too large for their places in any language, prints them and writes pictures. It taps
/// random buttons in every screen (TAPS, 40 by default), and shows every mission, every bonus of gear and every message over the field.
/// </summary>
[Command("TextFit")]
public static class TextFitCheck
{
    private static readonly HashSet<string> ReportedTexts = [];

    private static HeadlessGame game = null!;
    private static Renderer renderer = null!;
    private static string folder = "";

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var tapsPerScreen = args.Length > 1 ? int.Parse(args[1]) : 40;
        PopupPictures.PlayNewGame((g, r) =>
        {
            (game, renderer) = (g, r);
            // First with a new save: later most missions would be completed and show only their rewards.
            CheckMissionTexts();
            PopupPictures.GivePlayerRiches();
            CheckScreenTexts(tapsPerScreen);
            CheckGearBonusTexts();
            CheckMessages();
        });
    }

    private static void CheckMissionTexts()
    {
        var panel = SceneTree.SceneRoot.GetInSelfOrChildren<HudMission>()!;
        for (var i = 0; i < MissionBalance.Count; i++)
        {
            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                CheckMessage(kind: "mission", label: panel.hint, show: () => MissionTracker.DebugJump(i));
            }
        }
    }

    private static void CheckScreenTexts(int tapsPerScreen)
    {
        var data = UserDataManager.Instance.Data;
        // Use large numbers, because they need the most room.
        (data.Currency.Feathers, data.Shop.Pass) = (12400, true);
        data.Camp.Waypoints = [.. Enumerable.Range(0, Waypoints.MaxSlots).Select(static i => new Waypoint { X = 1000 + i, Y = 1010 })];
        var random = new Rand(5);
        foreach (var screen in RandomInputTest.ScreenTypes)
        {
            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                for (var i = 0; i < tapsPerScreen; i++)
                {
                    // Open the screen, at first and whenever a tap has closed it.
                    if (!PopupManager.Instance.IsAnyOpen)
                    {
                        data.Camp.Lv = random.NextInt(2, CampLevels.Max);
                        RandomInputTest.OpenPopupMethod.MakeGenericMethod(screen).Invoke(PopupManager.Instance, [null]);
                        game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
                    }
                    game.RunFrames(12);
                    ReportTooLargeTexts(screen.Name);
                    if (!TapRandomButton(random)) break;
                }
                PopupManager.Instance.CloseAll();
                game.RunFrames(5);
            }
        }
    }

    /// <summary>Returns false if there is no button.</summary>
    private static bool TapRandomButton(Rand random)
    {
        var buttons = new List<Button>();
        foreach (var popup in PopupManager.Instance.OpenPopups) popup.Object.GetAllInSelfOrChildren(buttons);
        buttons.RemoveAll(static b => !b.Object.IsActiveInScene);
        if (buttons.Count == 0) return false;
        var area = buttons[random.NextInt(0, buttons.Count)].Area;
        var at = area.ToScreen(area.LocalRect.Center);
        Input.ReportPointer(0, PointerAction.Press, at);
        game.RunFrames(2);
        Input.ReportPointer(0, PointerAction.Release, at);
        game.RunFrames(2);
        return true;
    }

    private static void CheckGearBonusTexts()
    {
        foreach (var language in Loc.Codes)
        {
            Loc.Set(language);
            // A piece of gear has three or four bonuses. Show them with their highest values, because these are the longest.
            foreach (var options in CraftBalance.Options.Chunk(3).Concat(CraftBalance.Options.Chunk(4)))
            {
                var piece = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, CraftBalance.MaxTier(CraftBalance.Cat.Weapon));
                var best = options.Select(static o => new GearOption { Id = o.Id, V = GetHighestValue(o) });
                // The old values are a little lower, so that the screen marks the new ones as better.
                piece.Opts = [.. best.Select(static o => new GearOption { Id = o.Id, V = o.V - 0.1f })];
                piece.NewOpts = [.. best];
                GearOptionPopup.Open(piece, sprite: null, kind: "", name: "");
                CheckAndCloseScreen("bonuses");
                // The forge presents the same piece with the new values.
                piece.Opts = piece.NewOpts;
                PopupManager.Instance.OpenPopup<ForgePopup>(p => p.PreviewReveal(CraftBalance.Cat.Weapon, piece));
                CheckAndCloseScreen("forged");
            }
        }
    }

    private static float GetHighestValue(CraftBalance.Option option)
    {
        // Options have at most level 5, and their values are up to 30 % higher than usual for the level. Only values in seconds have a decimal place.
        const float HighestFactor = 6.5f;
        return option.IsSec ? MathF.Round(10 * HighestFactor * option.Step) / 10 : MathF.Round(HighestFactor * option.Step);
    }

    /// <summary>Waits until a screen is open and complete, reports its large texts, and closes it.</summary>
    private static void CheckAndCloseScreen(string screenName)
    {
        game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
        game.RunSeconds(3);
        ReportTooLargeTexts(screenName);
        PopupManager.Instance.CloseAll();
        game.RunFrames(5);
    }

    /// <summary>Opens the screen after a faint with and without materials in the bag, and with and without a lost bag from an earlier faint.</summary>
    private static void CheckScreenAfterFaint()
    {
        foreach (var materials in (int[])[0, 1234])
        {
            foreach (var oldBag in (LostBagSave?[])[null, new LostBagSave { Mats = { ["stone"] = 1234 }, Gear = [new GearItem()] }])
            {
                FaintPopup.Open(materials > 0 ? new() { ["stone"] = materials } : [], bagGear: [], oldBag, onAnswer: static _ => { });
                CheckAndCloseScreen("faint");
            }
        }
    }

    private static void CheckMessages()
    {
        GameField.Instance!.Spawner!.IsEnabled = false;
        var hud = FieldHud.Instance!;
        foreach (var language in Loc.Codes)
        {
            Loc.Set(language);
            CheckScreenAfterFaint();
            foreach (var text in FieldMessages.GetBannerTexts()) CheckMessage("ribbon", hud.bannerText!, () => hud.Banner(text, seconds: 1));
            foreach (var text in FieldMessages.GetToastTexts()) CheckMessage("toast", hud.toastText!, () => hud.Toast(text, seconds: 1));
            foreach (var text in FieldMessages.GetTextsFloatingInCave()) CheckTextFloatingInCave(text);
        }
    }

    private static void CheckMessage(string kind, Label label, Action show)
    {
        show();
        game.RunFrames(2);
        ReportTooLargeTexts(kind);
        if (!label.Object.IsActiveInScene) return;
        var lines = label.Block.GetLines().ToArray();
        var isLastLineShort = lines.Length > 1 && lines[^1].Length < lines[^2].Length / 3;
        if (isLastLineShort) Console.WriteLine($"{Loc.Lang} {kind}: the last line is very short: \"{lines[^1]}\"");
    }

    private static void CheckTextFloatingInCave(string text)
    {
        FieldText.Show(GameField.Instance!.Hero!.Object.WorldPosition, text, FieldText.Gold, big: true);
        game.RunSeconds(0.3f);
        var texts = new List<TextView>();
        FieldText.Instance!.Object.GetAllInSelfOrChildren(texts);
        var shown = texts.Find(w => w.IsRunning && w.Text == text)!;
        // The animation is over, so a smaller font means that the text was shrunk because it is wider than the view.
        var shareOfNormalSize = shown.FontSize / shown.FontSizeOfLetterImages;
        if (shareOfNormalSize < 0.99f) Console.WriteLine($"{Loc.Lang} sentence: {shareOfNormalSize:0%} of the normal size: {text}");
    }

    private static void ReportTooLargeTexts(string screenName)
    {
        var labels = new List<Label>();
        SceneTree.SceneRoot.GetAllInSelfOrChildren(labels);
        // One picture shows all of these texts. Write it at the first text, and print its number in brackets.
        var hasPicture = false;
        foreach (var label in labels)
        {
            if (!label.Object.IsActiveInScene || label.Text.Length == 0 || label.Area.Width < 1) continue;
            var tooWide = label.IsWrapped ? 0 : label.PreferredWidth - label.Area.Width;
            tooWide = MathF.Max(tooWide, GetOverhangPx(label));
            var tooHigh = label.IsWrapped ? label.PreferredHeight - label.Area.Height : 0;
            // Players don't notice smaller differences.
            if (tooWide < 1.5f && tooHigh < 3) continue;
            if (!ReportedTexts.Add(Loc.Lang + label.Text)) continue;
            var problem = tooWide > 0 ? $"{tooWide:0} pixels too wide" : $"{tooHigh:0} pixels too high";
            var pictureNumber = hasPicture ? "" : $"  [{ReportedTexts.Count}]";
            Console.WriteLine($"{Loc.Lang} {screenName}: {problem} for {label.Area.Width:0}x{label.Area.Height:0}: "
                + label.Text.Replace("\n", "\\n") + pictureNumber);
            if (hasPicture) continue;
            hasPicture = true;
            renderer.Draw();
            PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, $"{ReportedTexts.Count:000}-{screenName}-{Loc.Lang}.png"));
        }
    }

    private static float GetOverhangPx(Label label)
    {
        var widestOverhang = 0f;
        // A row or column (LinearLayout) that is too narrow for its content lets the label stick out to the left or right.
        for (var row = label.Area.Parent; row?.Object.Get<LinearLayout>() != null; row = row.Parent)
        {
            var (labelArea, rowArea) = (label.Area.GetRectIn(row), row.LocalRect);
            var (overhangLeft, overhangRight) = (rowArea.Left - labelArea.Left, labelArea.Right - rowArea.Right);
            widestOverhang = MathF.Max(widestOverhang, MathF.Max(overhangLeft, overhangRight));
        }
        return widestOverhang;
    }
}
