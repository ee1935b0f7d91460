/*
 * Draws one picture for each entry in a table of places, all on a single stage whose field and
 * hero are reused from one region to the next. For each region it clears ground, removes the
 * monsters already there, lines up its own in a grid and lets frames pass before the picture.
 * Whatever is switched off for a picture is switched on again afterwards, because the next region
 * runs on the same field.
 */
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
/// "MonsterShots DIR" writes a sheet of each region with its monsters, slimes and elite. Each is shown awake, asleep, hurt and in the
/// moment of a hit.
/// </summary>
public static class MonsterShots
{
    /// <summary>
    /// The cell in the middle of each sheet. The ground around it is cleared and the hero is moved
    /// there.
    /// </summary>
    private static readonly (RegionId Region, int X, int Y)[] Places =
    [
        (RegionId.Camp, 1050, 1000), (RegionId.Moss, 1000, 1130), (RegionId.Hive, 1000, 1183), (RegionId.Desert, 1000, 850),
        (RegionId.Ice, 700, 1000), (RegionId.Crystal, 1330, 1100), (RegionId.Hell, 900, 680),
    ];

    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(dark: false);
        var field = stage.Field;
        CheatFlags.NoAttack = CheatFlags.God = true;
        foreach (var (region, x, y) in Places) WriteSheet(stage, field, region, new CellPos(x, y), Path.Combine(folder, region + ".png"));
    }

    private static void WriteSheet(FilmStage stage, GameField field, RegionId id, CellPos at, string path)
    {
        var spawner = field.Spawner!;
        ClearGround(field, at, 8);
        stage.PlayFrames(60);
        spawner.ClearNear(static _ => true);
        // Stays off until the picture is written, so that the sheet shows just the monsters added
        // below.
        spawner.IsEnabled = false;
        var region = spawner.regions[(int)id];
        var (row, hitLater) = (0, new List<Monster>());
        // A template that is listed several times in mobs gets a single row.
        foreach (var template in region.mobs.Distinct().Concat(region.slimes))
        {
            // Rows go downwards: row 0 is at 6.6 above the middle, row 1 at 4.85. The columns are
            // at -4.3, -1.9, 0.5 and 2.9.
            AddRow(template, new(-4.3f, 6.6f - 1.75f * row), 2.4f);
            row++;
        }
        // Starts at 6.2 instead of 6.6, which leaves 0.4 more room above the elite. After four
        // rows it stands at -0.8.
        if (region.elite is { } elite) AddRow(elite, new(-4.3f, 6.2f - 1.75f * row), 2.7f);
        stage.PlayFrames(60);
        // Just 3 frames pass between this hit and the picture, while the monsters in column 2 were
        // hurt 63 frames before it.
        foreach (var m in hitLater) m.Damage(1, false, default, 0, false);
        stage.PlayFrames(3);
        // Hide what would cover the monsters.
        SceneObject[] covering = [FieldHud.Instance!.Object, field.Hero!.Object];
        foreach (var one in covering) one.IsActive = false;
        PictureFile.WritePng(stage.TakePicture(), path);
        foreach (var one in covering) one.IsActive = true;
        while (Monster.Active.Count > 0) Monster.Active[^1].Object.Destroy();
        spawner.IsEnabled = true;

        // Awake, asleep, hurt, and one that is hit just before the picture.
        void AddRow(Engine.Assets.Template template, Vector2 first, float gap)
        {
            for (var column = 0; column < 4; column++)
            {
                var m = AddMonster(field, template, region, at.Center + new Vector2(first.X + gap * column, first.Y), column == 1);
                if (column == 2) m.Damage(m.Hp / 3, false, default, 0, false);
                else if (column == 3) hitLater.Add(m);
            }
        }
    }

    /// <summary>Adds a monster that never attacks.</summary>
    internal static Monster AddMonster(GameField field, Engine.Assets.Template template, MonsterSpawner.Region region, Vector2 at, bool asleep)
    {
        var made = template.Create();
        made.Position = at;
        made.SetParent(field.UnitRoot);
        var monster = made.Require<Monster>();
        monster.Setup(asleep, region.hpMul, region.atkMul);
        monster.NoWakeUntil = new Instant(double.MaxValue);
        monster.OnSpawn();
        // Must outlast the 63 frames until the picture.
        monster.StunFor(100);
        return monster;
    }

    private static void ClearGround(GameField field, CellPos at, int reach)
    {
        // Both ends are included, so a reach of 8 clears 17 × 17 cells.
        for (var y = at.Y - reach; y <= at.Y + reach; y++)
            for (var x = at.X - reach; x <= at.X + reach; x++) field.World!.Clear(x, y, out _);
        field.Teleport(at.Center);
    }
}
