using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Growth;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "CampShots [DIR [LEVEL [X Y]]]" takes pictures of the camp and of the camp's screen at each level of the camp, or only at LEVEL.
/// X and Y are the hero's position, in cells from the middle of the camp.
/// </summary>
[Command("CampShots")]
public static class CampPictures
{
    /// <summary>A free spot near the middle of the camp.</summary>
    internal static Vector2 DefaultHeroSpot => CampSite.At(0.6f, -2.2f);

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var onlyLevel = args.Length > 1 ? int.Parse(args[1]) : 0;
        var spot = args.Length > 3 ? CampSite.At(float.Parse(args[2]), float.Parse(args[3])) : DefaultHeroSpot;
        for (var lv = 1; lv <= CampLevels.Max; lv++)
        {
            if (onlyLevel > 0 && lv != onlyLevel) continue;
            var field = OpenFieldWithCampOfLevel(stage, lv, spot);
            Shoot($"camp-{lv:00}");
            WriteBubbles(field, $"bubbles-{lv:00}");
            PopupManager.Instance.OpenPopup<CampPopup>();
            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                for (var i = 0; i < 10; i++) stage.DrawFrame();
                Shoot($"screen-{lv:00}-{language}");
            }
        }

        // Writes the action bubble of each station in the camp, with one row for each language.
        void WriteBubbles(GameField field, string name)
        {
            const int Width = 300, Height = 420;
            CampSite.Act[] actions =
                [.. Enum.GetValues<CampSite.Act>().Where(static a => a is > CampSite.Act.None and < CampSite.Act.Shrine), CampSite.Act.Lantern];
            var sheet = new Texture(Width * actions.Length, Height * Loc.Codes.Length, "bubbles");
            foreach (var (column, action) in actions.Index())
            {
                foreach (var (row, language) in Loc.Codes.Index())
                {
                    Loc.Set(language);
                    // The text of a bubble is set when the hero arrives, so he has to leave first.
                    field.Hero!.Teleport(CampSite.At(0, -9));
                    stage.DrawFrame();
                    field.Hero.Teleport(field.Camp!.Spot(action) - new Vector2(0, 1.9f));
                    field.FieldCamera!.Snap();
                    for (var i = 0; i < 25; i++) stage.DrawFrame();
                    stage.Renderer.Draw();
                    var (left, bottom) = (column * Width, sheet.Height - (row + 1) * Height);
                    FilmStage.CopyMiddle(stage.Renderer.TakeScreenshot(), sheet, left, bottom, Width, Height, pixelsBelowMiddle: 120);
                }
            }
            PictureFile.WritePng(sheet, Path.Combine(folder, name + ".png"));
        }

        void Shoot(string name)
        {
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.TakeScreenshot(), Path.Combine(folder, name + ".png"));
        }
    }

    /// <summary>Opens the field with a camp of this level and puts the hero at a spot in it.</summary>
    internal static GameField OpenFieldWithCampOfLevel(Offscreen stage, int level, Vector2 heroPosition)
    {
        var field = CavePictures.OpenField(seed: 7, isDark: true, save =>
        {
            save.Camp.Lv = level;
            // The camp's screen shows the materials for the next level. Half of the ingots are missing, and there is more than enough of the rest.
            foreach (var (key, need) in CampLevels.Get(level + 1).Cost)
            {
                var isIngot = key.StartsWith("i_");
                save.Camp.StoreMats[key] = isIngot ? need / 2 : need + 14;
            }
            // Players with this level have usually beaten the boss of the mine, and use the furnace. Its smoke must be visible, too.
            if (level >= 5) save.Camp.Cleared["mine"] = 1;
            if (level >= 6) save.Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 9, Seconds = 900, Ratio = 3, StartUtc = Inventory.NowMs });
        });
        stage.DrawFrame();
        field.Hero!.Teleport(heroPosition);
        field.FieldCamera!.Snap();
        for (var i = 0; i < 40; i++) stage.DrawFrame();
        return field;
    }
}
