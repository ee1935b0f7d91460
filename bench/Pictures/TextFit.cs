using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "TextFit DIR [TAPS]" opens every screen in every language, taps around in it, and names each text that is larger than its
/// place, with a picture of the first sight of it.
/// </summary>
public static class TextFit
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args[0]).FullName;
        var taps = args.Length > 1 ? int.Parse(args[1]) : 40;
        var seen = new HashSet<string>();
        Popups.Play((game, renderer) =>
        {
            Popups.GetRich();
            var way = new Rand(5);
            var labels = new List<Label>();
            var buttons = new List<Button>();
            foreach (var screen in Monkey.Screens)
            {
                foreach (var language in Loc.Codes)
                {
                    Loc.Set(language);
                    for (var i = 0; i < taps; i++)
                    {
                        if (!PopupManager.Instance.IsAnyOpen)
                        {
                            UserDataManager.Instance.Data.Camp.Lv = way.Int(2, CampLevels.Max);
                            Monkey.OpenPopup.MakeGenericMethod(screen).Invoke(PopupManager.Instance, [null]);
                            game.Until(static () => PopupManager.Instance.IsAnyOpen);
                        }
                        game.Frames(12);
                        Look(language, screen.Name);
                        buttons.Clear();
                        foreach (var popup in PopupManager.Instance.OpenPopups) popup.Object.GetAllBelow(buttons);
                        buttons.RemoveAll(static b => !b.Object.ActiveInTree);
                        if (buttons.Count == 0) break;
                        var place = buttons[way.Int(0, buttons.Count)].Area;
                        var at = place.ToScreen(place.Local.Center);
                        Input.Pointer(0, PointerAction.Press, at);
                        game.Frames(2);
                        Input.Pointer(0, PointerAction.Release, at);
                        game.Frames(2);
                    }
                    PopupManager.Instance.CloseAll();
                    game.Frames(5);
                }
            }

            void Look(string language, string screen)
            {
                labels.Clear();
                SceneTree.Scene.GetAllBelow(labels);
                var shot = false;
                foreach (var label in labels)
                {
                    if (!label.Object.ActiveInTree || label.Text.Length == 0 || label.Area.Width < 1) continue;
                    var wide = label.Wrap ? 0 : label.PreferredWidth - label.Area.Width;
                    var high = label.Wrap ? label.PreferredHeight - label.Area.Height : 0;
                    if (wide < 1.5f && high < 3) continue;
                    if (!seen.Add(language + label.Text)) continue;
                    Console.WriteLine($"{language} {screen}: {(wide > 0 ? wide : high):0} too {(wide > 0 ? "wide" : "high")} of {label.Area.Width:0}x{label.Area.Height:0}: "
                        + label.Text.Replace("\n", "\\n") + (shot ? "" : $"  [{seen.Count}]"));
                    if (shot) continue;
                    shot = true;
                    renderer.Draw();
                    PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{seen.Count:000}-{screen}-{language}.png"));
                }
            }
        });
    }
}
