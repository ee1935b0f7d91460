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
/// "MonsterShots DIR" writes a sheet of each region with its monsters, slimes and elite. Each is shown awake, asleep, hurt and being hit.
/// </summary>
[Command("MonsterShots")]
public static class MonsterPictures
{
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
        // Offsets from the middle of the place, and distances between monsters, in cells.
        const float LeftColumn = -4.3f, TopRow = 6.6f, RowHeight = 1.75f, ColumnWidth = 2.4f;
        // Elites are larger than other monsters.
        const float RoomAboveElite = 0.4f, EliteColumnWidth = 2.7f;
        var spawner = field.Spawner!;
        ClearGround(field, at, reach: 8);
        stage.PlayFrames(60);
        spawner.ClearNear(static _ => true);
        spawner.IsEnabled = false;
        var region = spawner.regions[(int)id];
        var hitBeforePicture = new List<Monster>();
        var rowY = TopRow;
        foreach (var template in region.mobs.Distinct().Concat(region.slimes))
        {
            AddRow(template, rowY, ColumnWidth);
            rowY -= RowHeight;
        }
        if (region.elite is { } elite) AddRow(elite, rowY - RoomAboveElite, EliteColumnWidth);
        stage.PlayFrames(60);
        foreach (var monster in hitBeforePicture) FilmStage.Damage(monster, 1);
        stage.PlayFrames(3);
        // Hide what would cover the monsters.
        SceneObject[] coveringObjects = [FieldHud.Instance!.Object, field.Hero!.Object];
        foreach (var covering in coveringObjects) covering.IsActive = false;
        PictureFile.WritePng(stage.TakePicture(), path);
        foreach (var covering in coveringObjects) covering.IsActive = true;
        while (Monster.Active.Count > 0) Monster.Active[^1].Object.Destroy();
        spawner.IsEnabled = true;

        void AddRow(Engine.Assets.Template template, float y, float columnWidth)
        {
            // The monster awake, asleep, hurt, and in the moment of a hit.
            Add(column: 0);
            Add(column: 1, asleep: true);
            var hurt = Add(column: 2);
            FilmStage.Damage(hurt, hurt.Hp / 3);
            hitBeforePicture.Add(Add(column: 3));

            Monster Add(int column, bool asleep = false) =>
                AddMonster(field, template, region, at.Center + new Vector2(LeftColumn + columnWidth * column, y), asleep);
        }
    }

    /// <summary>Adds a monster that never attacks.</summary>
    internal static Monster AddMonster(GameField field, Engine.Assets.Template template, MonsterSpawner.Region region, Vector2 at, bool asleep)
    {
        var made = template.Create();
        made.Position = at;
        made.SetParent(field.UnitRoot);
        var monster = made.Require<Monster>();
        monster.Setup(startsAsleep: asleep, region.hpMul, region.atkMul);
        // A sleeping monster never wakes, and one that is awake is stunned. So they stay as they are while the pictures are taken.
        monster.NoWakeUntil = new Instant(double.MaxValue);
        monster.OnSpawn();
        monster.StunFor(seconds: 100);
        return monster;
    }

    private static void ClearGround(GameField field, CellPos at, int reach)
    {
        for (var y = at.Y - reach; y <= at.Y + reach; y++)
            for (var x = at.X - reach; x <= at.X + reach; x++) field.World!.Clear(x, y, out _);
        field.Teleport(at.Center);
    }
}
