using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.DevTools.Practice;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "MonsterShots DIR" writes a sheet of each region: its monsters awake, asleep, hurt and just hit, its slimes and its
/// elite, on its own ground.
/// </summary>
public static class MonsterShots
{
    private static readonly (RegionId Region, int X, int Y)[] Places =
    [
        (RegionId.Camp, 1050, 1000), (RegionId.Moss, 1000, 1130), (RegionId.Hive, 1000, 1183), (RegionId.Desert, 1000, 850),
        (RegionId.Ice, 700, 1000), (RegionId.Crystal, 1330, 1100), (RegionId.Hell, 900, 680),
    ];

    public static void Run(string[] args)
    {
        var folder = args.Need(0);
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(dark: false);
        var field = stage.Field;
        CheatFlags.NoAttack = CheatFlags.God = true;
        foreach (var (region, x, y) in Places) Sheet(stage, field, region, new CellPos(x, y), Path.Combine(folder, region + ".png"));
    }

    private static void Sheet(FilmStage stage, GameField field, RegionId id, CellPos at, string path)
    {
        var spawner = field.Spawner!;
        Clearing(field, at, 8);
        stage.Pass(60);
        spawner.ClearNear(static _ => true);
        spawner.IsEnabled = false;
        var region = spawner.regions[(int)id];
        var (line, flashed) = (0, new List<Monster>());
        foreach (var template in region.mobs.Distinct().Concat(region.slimes))
        {
            for (var column = 0; column < 4; column++)
            {
                var m = Place(field, template, region, at.Center + new Vector2(-4.3f + 2.4f * column, 6.6f - 1.75f * line), column == 1);
                if (column == 2) m.Damage(m.Hp / 3, false, default, 0, false);
                else if (column == 3) flashed.Add(m);
            }
            line++;
        }
        if (region.elite is { } elite)
        {
            for (var column = 0; column < 4; column++)
            {
                var m = Place(field, elite, region, at.Center + new Vector2(-4.3f + 2.7f * column, 6.2f - 1.75f * line), column == 1);
                if (column == 2) m.Damage(m.Hp / 3, false, default, 0, false);
                else if (column == 3) flashed.Add(m);
            }
        }
        stage.Pass(60);
        foreach (var m in flashed) m.Damage(1, false, default, 0, false);
        stage.Pass(3);
        // Nothing stands before the monsters.
        SceneObject[] before = [FieldHud.Instance!.Object, field.Hero!.Object];
        foreach (var one in before) one.IsActive = false;
        PictureFile.WritePng(stage.Shot(), path);
        foreach (var one in before) one.IsActive = true;
        while (Monster.Active.Count > 0) Monster.Active[^1].Object.Destroy();
        spawner.IsEnabled = true;
    }

    internal static Monster Place(GameField field, Engine.Assets.Template template, MonsterSpawner.Region region, Vector2 at, bool asleep)
    {
        var made = template.Create();
        made.Position = at;
        made.SetParent(field.UnitRoot);
        var monster = made.Require<Monster>();
        monster.Setup(asleep, region.hpMul, region.atkMul);
        monster.NoWakeUntil = new Instant(double.MaxValue);
        monster.OnSpawn();
        monster.StunFor(100);
        return monster;
    }

    private static void Clearing(GameField field, CellPos at, int reach)
    {
        for (var y = at.Y - reach; y <= at.Y + reach; y++)
            for (var x = at.X - reach; x <= at.X + reach; x++) field.World!.Clear(x, y, out _);
        field.Teleport(at.Center);
    }
}
