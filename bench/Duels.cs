using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>
/// A new hero with nothing but his stick stands still and fights one monster of each kind: how long it takes and what it
/// costs him. Who steps aside does better. Argument: the number of regions, from the camp outwards.
/// </summary>
public static class Duels
{
    public static void Run(string[] args)
    {
        var regions = args.Length > 0 ? int.Parse(args[0]) : 2;
        using var game = new HeadlessGame();
        GameStart.Prepare();
        for (var loading = TableManager.Instance.LoadTables(); loading.MoveNext(); AssetLoader.Deliver()) Thread.Sleep(1);
        CheatFlags.NoSave = true;
        UserDataManager.Instance.Data = new UserData();
        var scene = AssetLoader.Get<Template>(GameSceneManager.MainGameSceneKey)!.Make();
        scene.GetBelow<GameField>()!.debugSeed = 7;
        SceneTree.Open(scene);
        game.Frames(2);
        var field = GameField.Instance!;
        for (var y = 995; y <= 1005; y++)
            for (var x = 1045; x <= 1055; x++) field.World!.Clear(x, y, out _);
        var spawner = field.Spawner!;
        spawner.Enabled = false;
        foreach (var region in spawner.regions.Take(regions))
            foreach (var template in region.mobs.Concat(region.slimes).Append(region.elite!))
                Fight(game, field, region, template);
    }

    private static void Fight(HeadlessGame game, GameField field, MonsterSpawner.Region region, Template template)
    {
        const int Rounds = 10;
        var (won, lost, time) = (0, 0, 0f);
        var health = field.HeroHealth!;
        for (var round = 0; round < Rounds; round++)
        {
            Rand.Seed(round);
            field.Teleport(new Vector2(1050.5f, 1000.5f));
            health.Restore(health.MaxHp);
            var made = template.Make();
            // Who can't walk is walked up to.
            var rooted = template.Sample.Require<Monster>().stats.speed == 0;
            made.Position = new Vector2(rooted ? 1051.7f : 1054.5f, 1000.5f);
            made.SetParent(field.UnitRoot);
            var foe = made.Require<Monster>();
            foe.Setup(false, region.hpMul, region.atkMul);
            foe.OnSpawn();
            var began = Clock.Time;
            while (!foe.IsDead && !health.IsDown && Clock.Time - began < 60) game.Frames();
            if (foe.IsDead) won++;
            time += Clock.Time - began;
            lost += health.MaxHp - health.Hp;
            made.Destroy();
            while (health.IsDown)
            {
                PopupManager.Instance.CloseAll();
                game.Frames();
            }
            game.Frames(90);
        }
        Console.WriteLine($"{region.id,-8} {template.Name,-22} won {won,2} of {Rounds}, {time / Rounds,5:0.0} s, "
            + $"{lost / Rounds,4} of {health.MaxHp} hit points");
    }
}
