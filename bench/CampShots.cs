/*
 * Opens a new field for each camp level, with a save changed to suit that level, and writes one
 * picture of it. All levels share one stage, which has to exist before the first field is opened.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Bench;

/// <summary>Takes a picture of the camp at each of its levels, at design size. Arguments: folder, one level of your own.</summary>
public static class CampShots
{
    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "pictures";
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        // Zero stands for all levels. A number above CampLevels.Max matches none, so nothing is
        // written.
        var only = args.Length > 1 ? int.Parse(args[1]) : 0;
        for (var lv = 1; lv <= CampLevels.Max; lv++)
        {
            if (only > 0 && lv != only) continue;
            // A lambda captures the loop variable itself, not its value, so it gets a copy that
            // stays the same.
            var level = lv;
            var field = CaveShots.OpenField(7, save =>
            {
                save.Camp.Lv = level;
                // The conditions add up: level 4 gets neither, level 5 the cleared mine, level 6
                // the smelting job as well.
                if (level >= 5) save.Camp.Cleared["mine"] = 1;
                if (level >= 6) save.Camp.Furnace.Add(new SmeltJob());
            });
            stage.Frame();
            field.Hero!.Teleport(CampSite.At(0.6f, -2.2f));
            field.FieldCamera!.Snap();
            for (var i = 0; i < 40; i++) stage.Frame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.Screenshot(), Path.Combine(folder, $"camp-{lv:00}.png"));
        }
    }
}
