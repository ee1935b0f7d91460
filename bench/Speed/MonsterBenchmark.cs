using System.Diagnostics;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// Measures 150 monsters that chase the hero through the cave, with 60 shots in the air and 20 puddles on the ground. They may take 3 ms a
/// frame and must allocate nothing.
/// </summary>
[Command("MonsterSpeed")]
public static class MonsterBenchmark
{
    private const int MonsterCount = 150, ShotCount = 60, PuddleCount = 20;

    public static void Run(string[] args)
    {
        using var game = new HeadlessGame();
        GameStart.PrepareForFirstScene();
        CavePictures.FinishLoading(AtlasManager.Instance.Load());
        CheatFlags.NoSave = CheatFlags.God = CheatFlags.NoAttack = true;
        UserDataManager.Instance.Data = new UserData();
        FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        scene.GetInSelfOrChildren<GameField>()!.debugSeed = 7;
        SceneTree.OpenScene(scene);
        game.RunFrames(2);
        var field = GameField.Instance!;
        // Dig a large hall. Every sixth column stays a wall with gaps, so that the monsters must find their way around it.
        for (var y = 1025; y <= 1075; y++)
            for (var x = 1025; x <= 1075; x++)
                if (x % 6 != 0 || y % 4 == 0) field.World!.Clear(x, y, out _);
        field.Teleport(new Vector2(1050.5f, 1050.5f));
        var spawner = field.Spawner!;
        game.RunFrames(60);
        // Remove the monsters that have appeared by themselves.
        spawner.ClearNear(static _ => true);
        game.RunFrames(60);
        var (timeWithout, bytesWithout) = MeasureFrames(game, field, spawner, monsterCount: 0);
        var (timeWith, bytesWith) = MeasureFrames(game, field, spawner, monsterCount: MonsterCount);
        Console.WriteLine($"{MonsterCount} monsters, {ShotCount} shots, {PuddleCount} puddles: {timeWith - timeWithout:0.00} ms a frame (at most 3), "
            + $"at most {bytesWith} bytes in 3 of 4 frames; without them {timeWithout:0.00} ms, {bytesWithout} bytes");
    }

    /// <summary>Returns the median time of frames with this many monsters, and the upper quartile of the bytes that they allocate.</summary>
    private static (double MedianMs, long AllocatedBytes) MeasureFrames(HeadlessGame game, GameField field, MonsterSpawner spawner, int monsterCount)
    {
        const int WarmUpRounds = 22, MeasuredRounds = 8;
        var (times, bytes) = (new List<double>(), new List<long>());
        // The monsters belong to this object, so that the spawner can find and remove them before the next round.
        var owner = new object();
        var chunkOfHall = new CellPos(32, 32);
        for (var round = -WarmUpRounds; round < MeasuredRounds; round++)
        {
            spawner.RemoveOwned(owner);
            var hero = field.Hero!.Object.WorldPosition;
            // Spread random monsters of all regions around the hero in rows of 15, so that all of them have to walk.
            for (var i = 0; i < monsterCount; i++)
            {
                var region = (RegionId)(i % 7);
                var at = hero + new Vector2(i % 15 * 1.3f - 9.1f, i / 15 * 1.6f - 7.2f);
                spawner.SpawnKid(region, at, chunkOfHall, owner);
            }
            game.RunFrames(20);
            for (var frame = 0; frame < 120; frame++)
            {
                if (monsterCount > 0) AddShotsAndPuddles(field, hero);
                var before = GC.GetAllocatedBytesForCurrentThread();
                var began = Stopwatch.GetTimestamp();
                game.RunFrames();
                // Don't measure the first rounds, because they also compile the code.
                if (round < 0) continue;
                times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            }
        }
        if (monsterCount > 0) Console.WriteLine($"{Monster.Active.Count(static m => m.Animation == Monster.Anim.Move)} monsters are walking");
        times.Sort();
        bytes.Sort();
        // Single frames may allocate memory. If more than a quarter of them do, something allocates regularly.
        return (times[times.Count / 2], bytes[bytes.Count * 3 / 4]);
    }

    /// <summary>Replaces the shots and puddles that have disappeared, so that their number stays the same.</summary>
    private static void AddShotsAndPuddles(GameField field, Vector2 hero)
    {
        var template = AssetLoader.LoadNow<Template>(MonsterShotTemplate.Address)!;
        for (var i = PoolManager.Instance.GetPool(template)!.ActiveCount; i < ShotCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i);
            var from = hero + new Vector2(cos, sin) * 3;
            var shot = PoolManager.Instance.Spawn<MonsterShot>(template, from, field.FxRoot)!;
            // The shots fly past the hero. Every third one flies in an arc.
            if (i % 3 == 0)
            {
                shot.Lob(PixelShotArt.Load("lava"), from, startHeight: 0.5f, target: hero + new Vector2(-sin, cos) * 3, arcHeightArtPixels: 30, seconds: 1.5f,
                    isLarge: true, splashColors: [], damage: 1);
            }
            else
            {
                shot.Line(PixelShotArt.Load("fire"), from, startHeight: 0.5f, direction: new Vector2(-sin, cos), speedPx: 100, isFollowing: false,
                    damage: 1, holdSeconds: 0, bounces: 2);
            }
        }
        var puddles = FieldPools.Instance!;
        for (var i = puddles.PoolCount; i < PuddleCount; i++)
        {
            // Four rows of five puddles, of the first four kinds.
            var position = hero + new Vector2(i % 5 - 2, i / 5 - 2) * 1.7f;
            var kind = (FieldPools.Kind)(i % 4);
            puddles.AddPool(kind, position, radiusPx: 75, lifetime: 2, damage: 1, fillColor: Color.White, edgeColor: Color.White);
        }
    }
}
