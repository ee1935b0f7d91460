/*
 * Run drives one offscreen field through a fixed series of scenes, and Shoot writes each as a PNG
 * named after its scene. The scenes share the field, the hero and the equipped lantern, so their
 * order matters: "behind" and everything after it take place in the last cave of Places. Carve
 * builds each cave from fixed-seed noise, which gives the same layout for the same coordinates.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// Takes pictures of the dark at design size: the camp, a cave in each region with ores in its walls, without a lantern and
/// with the widest one, behind a wall, and a walk. Argument: folder.
/// </summary>
public static class LightShots
{
    internal static readonly (string Name, float X, float Y)[] Places =
    [
        ("dirt", 1018, 1018), ("moss", 1000, 1110), ("hive", 1000, 1200), ("desert", 1000, 880), ("ice", 700, 1000),
        ("crystal", 1300, 1000), ("hell", 1000, 700),
    ];

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var field = CaveShots.OpenField(7, dark: true);
        TakeLantern(LanternBalance.Basic);
        Shoot("camp", 10);
        Walk(new Vector2(-0.02f, 0.046f), 120);
        Shoot("camp-edge");
        foreach (var (name, x, y) in Places)
        {
            // Carve before teleporting, so that the hero arrives on the open floor in the middle.
            Carve(field, x, y);
            field.Teleport(new Vector2(x, y));
            Shoot(name, 30);
        }
        var hero = field.Hero!.Object;
        var cell = CellPos.FromPoint(hero.WorldPosition);
        field.World!.Set(cell.X, cell.Y - 1, CellData.Wall(WallType.Lava, 0));
        // He stands 0.05 above the lower edge of his cell, right against the wall just set in the
        // row below.
        hero.WorldPosition = new Vector2(cell.X + 0.5f, cell.Y + 0.05f);
        Shoot("behind", 30);
        TakeLantern("lava");
        Shoot("widest");
        UserDataManager.Instance.Data.Inventory.LanternOn = null!;
        FieldDarkness.VigReset();
        Shoot("no-lantern");
        for (var i = 0; i < 6; i++)
        {
            Walk(new Vector2(0.046f, 0), 6);
            // One frame instead of two keeps the walk nearly continuous: he moves 6 * 0.046 =
            // 0.276 cells between pictures.
            Shoot("walk-" + i, 1);
        }

        void Walk(Vector2 step, int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                field.Hero!.Object.WorldPosition += step;
                stage.Frame();
            }
        }

        void Shoot(string name, int frames = 2)
        {
            for (var i = 0; i < frames; i++) stage.Frame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.Screenshot(), Path.Combine(folder, name + ".png"));
        }
    }

    internal static void TakeLantern(string id)
    {
        LanternBalance.Give(id);
        LanternBalance.Equip(id);
    }

    /// <summary>A cave of soft shapes, some of its walls with the ores of the region.</summary>
    internal static void Carve(GameField field, float x, float y)
    {
        var (world, noise) = (field.World!, new WorldNoise(3));
        var region = WorldRegions.Get(world.Generator.RegionAt((int)x, (int)y));
        for (var i = 0; i < 40 * 40; i++)
        {
            // Offsets run from -20 to 19 on both axes: i = 0 gives (-20, -20), and i = 1599 gives
            // (19, 19).
            var (dx, dy) = (i % 40 - 20, i / 40 - 20);
            var (cx, cy) = ((int)x + dx, (int)y + dy);
            // The second condition opens the middle whatever the noise says: (2, 1) gives 5 and is
            // open, (2, 2) gives 8 and depends on the noise.
            var open = noise.Value(cx / 4.0, cy / 4.0, 1) > 0.5 || dx * dx + dy * dy < 6;
            // About 12% of cells get an ore, split evenly between outer and deep unless the region
            // has no deep one. Zero means a plain wall.
            var ore = noise.Hash(cx, cy, 2) < 0.12 ? noise.Hash(cx, cy, 3) < 0.5 || region.OreDeep == 0 ? region.OreOuter : region.OreDeep : 0;
            world.Set(cx, cy, open ? CellData.Floor : ore > 0 ? CellData.OreCell(ore, region.WallA, region.Need) : CellData.Wall(region.WallA, region.Need));
        }
    }
}
