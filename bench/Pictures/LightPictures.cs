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
/// "LightShots [DIR]" takes pictures of light and darkness: the camp, a cave with ores in each region, the hero behind a wall, with the
/// brightest lantern, without a lantern, and on a walk.
/// </summary>
[Command("LightShots")]
public static class LightPictures
{
    internal static readonly (string RegionName, float X, float Y)[] OnePlacePerRegion =
    [
        ("dirt", 1018, 1018), ("moss", 1000, 1110), ("hive", 1000, 1200), ("desert", 1000, 880), ("ice", 700, 1000),
        ("crystal", 1300, 1000), ("hell", 1000, 700),
    ];

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7, isDark: true);
        EquipLantern(LanternBalance.Basic);
        Shoot("camp", frames: 10);
        Walk(new Vector2(-0.02f, 0.046f), frames: 120);
        Shoot("camp-edge");
        foreach (var (name, x, y) in OnePlacePerRegion)
        {
            CarveCave(field, x, y);
            field.Teleport(new Vector2(x, y));
            Shoot(name, frames: 30);
        }
        // Put the hero behind a wall that covers him.
        var hero = field.Hero!.Object;
        var cell = CellPos.FromPoint(hero.WorldPosition);
        field.World!.Set(cell.X, cell.Y - 1, CellData.Wall(WallType.Lava, need: 0));
        hero.WorldPosition = new Vector2(cell.X + 0.5f, cell.Y + 0.05f);
        Shoot("behind", frames: 30);
        EquipLantern("lava");
        Shoot("widest");
        UserDataManager.Instance.Data.Inventory.LanternOn = null!;
        FieldDarkness.VigReset();
        Shoot("no-lantern");
        for (var i = 0; i < 6; i++)
        {
            Walk(new Vector2(0.046f, 0), frames: 6);
            Shoot("walk-" + i, frames: 1);
        }

        void Walk(Vector2 step, int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                field.Hero!.Object.WorldPosition += step;
                stage.DrawFrame();
            }
        }

        void Shoot(string name, int frames = 2)
        {
            for (var i = 0; i < frames; i++) stage.DrawFrame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.TakeScreenshot(), Path.Combine(folder, name + ".png"));
        }
    }

    internal static void EquipLantern(string id)
    {
        LanternBalance.Give(id);
        LanternBalance.Equip(id);
    }

    /// <summary>Carves a cave with round shapes around this cell. Some of its walls contain the ores of the region.</summary>
    internal static void CarveCave(GameField field, float x, float y)
    {
        var (world, noise) = (field.World!, new WorldNoise(3));
        var region = WorldRegions.Get(world.Generator.RegionAt((int)x, (int)y));
        const int Size = 40;
        for (var i = 0; i < Size * Size; i++)
        {
            var (dx, dy) = (i % Size - Size / 2, i / Size - Size / 2);
            var (cellX, cellY) = ((int)x + dx, (int)y + dy);
            // The noise decides where the cave is open, which walls contain ore, and which of the region's two ores. The middle is always open.
            var isOpen = noise.Value(cellX / 4.0, cellY / 4.0, channel: 1) > 0.5 || dx * dx + dy * dy < 6;
            var hasOre = noise.Hash(cellX, cellY, channel: 2) < 0.12;
            var isOuterOre = noise.Hash(cellX, cellY, channel: 3) < 0.5 || region.OreDeep == 0;
            var ore = isOuterOre ? region.OreOuter : region.OreDeep;
            var wall = hasOre && ore > 0 ? CellData.OreCell(ore, region.WallA, region.Need) : CellData.Wall(region.WallA, region.Need);
            world.Set(cellX, cellY, isOpen ? CellData.Floor : wall);
        }
    }
}
