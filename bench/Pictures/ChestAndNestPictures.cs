/*
 * Plays a fixed scene with chests, a barrel and nests in the dark cave and takes pictures at each
 * stage. Run clears a space, places the things around the hero, and then hits them in steps: once
 * for damage, again to open the chests, and hard enough to end the nests. Wait plays game time
 * between the steps and Shoot writes a picture, so the order of the calls is the script of the
 * scene.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>"ThingShots DIR" takes pictures of nests and chests: all styles side by side, how chests open, and how nests are destroyed.</summary>
[Command("ThingShots")]
public static class ChestAndNestPictures
{
    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7, isDark: true);
        // Comes after OpenField, which replaces the save data. The field is dark here, so the
        // lantern matters for the pictures.
        LightPictures.EquipLantern(LanternBalance.Basic);
        CheatFlags.NoAttack = true;
        stage.DrawFrame();
        // Monsters and hazards would disturb the scene while it waits.
        field.Spawner!.IsEnabled = field.Hazards!.IsEnabled = false;
        var things = field.Things!;

        // The upper two rows contain chests and a barrel, the lowest one contains nests.
        OpenCave(1000, 1110);
        // At adds the hero's position, so the things can be placed only after OpenCave has moved
        // him.
        things.Add(new Chest { Kind = Chest.DenOrBossChest, Pos = At(-2.4f, 3) });
        things.Add(new Chest { Kind = Chest.DenOrBossChest, BigDen = true, Pos = At(0, 3) });
        things.Add(new Chest { Rich = true, Pos = At(2.4f, 3) });
        things.Add(new Chest { Pos = At(-2.4f, 1) });
        // The two debug methods are given the bare offset from the hero, without At.
        things.DebugChest(new Vector2(2.4f, 1), Chest.Barrel);
        things.DebugNest(new Vector2(-2.4f, -2));
        things.Add(new Nest { Region = RegionId.Hive, Bee = true, Pos = At(2.4f, -2) });
        Wait(1.8f);
        Shoot("styles");
        // Hit everything once. This damages the nests and breaks the barrel.
        foreach (var thing in FieldHittables.All.ToArray()) Hit(thing, damage: thing is Nest ? 90 : 1);
        Wait(0.05f);
        Shoot("hit");
        Wait(0.5f);
        // Chests open at the second hit.
        foreach (var chest in FieldHittables.All.OfType<Chest>().Where(static c => !c.Open).ToArray()) Hit(chest, damage: 1);
        // Six pictures, 0.25 seconds apart, follow the opening for 1.5 seconds.
        for (var i = 0; i < 6; i++)
        {
            Wait(0.25f);
            Shoot("open-" + i);
        }
        // The first hit did 90 damage to each nest. This one is meant to finish them.
        foreach (var nest in FieldHittables.All.OfType<Nest>().ToArray()) Hit(nest, damage: 1000, big: true);
        for (var i = 0; i < 6; i++)
        {
            Wait(0.18f);
            Shoot("end-" + i);
        }

        void OpenCave(int x, int y)
        {
            // Clears 9 × 11 cells, which leaves room around the outermost things at 2.4 to the
            // side and 3 above.
            for (var dy = -5; dy <= 5; dy++)
                for (var dx = -4; dx <= 4; dx++) field.World!.Set(x + dx, y + dy, CellData.Floor);
            field.Teleport(new Vector2(x, y));
            // Wait until the region's name has disappeared.
            Wait(4);
        }

        static void Hit(IFieldHittable thing, int damage, bool big = false) => thing.Hit(damage, big, from: default);

        Vector2 At(float x, float y) => field.Hero!.Object.WorldPosition + new Vector2(x, y);

        void Wait(float seconds)
        {
            // Counts in game time, which moves on only because each pass plays a frame. Health is
            // refilled every time, so the hero can't die during a long wait.
            for (var end = Clock.Time + seconds; Clock.Time < end;)
            {
                field.HeroHealth!.SetMax(1_000_000, fill: true);
                stage.PlayFrameWithoutDrawing();
            }
        }

        void Shoot(string name)
        {
            // Wait doesn't draw its frames, so one is drawn here before the screenshot.
            stage.DrawFrame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.TakeScreenshot(), Path.Combine(folder, name + ".png"));
        }
    }
}
