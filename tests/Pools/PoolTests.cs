/*
 * Checks how PoolManager creates, hands out, takes back and replaces pooled scene objects, and how
 * it loads templates by address. The constructor runs before each test: it builds a bat template,
 * a parent for spawned bats and an inactive storage for idle ones, and gives the storage to the
 * manager. Two counters carry the results: createdCount tells how often the template really built
 * an object, and the Bat component counts its own spawn and despawn calls.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Pools;

public sealed class PoolTests : GameTest
{
    private readonly Template template;
    private readonly SceneObject spawnParent, storage;
    /// <summary>
    /// Grows by one for each run of the template's factory, not for each spawn, so a reused bat
    /// leaves it unchanged.
    /// </summary>
    private int createdCount;

    public PoolTests()
    {
        template = new Template("Mob/Bat", () =>
        {
            createdCount++;
            // A spawned bat must be called "Bat", the last part of "Mob/Bat". The check of the
            // name only proves this while the name here is a different one.
            var bat = new SceneObject("any");
            bat.Add<Bat>();
            // OnSpawn must also be called for the wing, although it is inactive.
            new SceneObject("Wing", bat) { IsActive = false }.Add<Bat>();
            return bat;
        });
        spawnParent = new SceneObject("Field", SceneTree.SceneRoot) { Position = new Vector2(3, 0) };
        storage = new SceneObject("Storage", SceneTree.SceneRoot) { IsActive = false };
        PoolManager.Instance.Init(storage);
    }

    private static PoolManager Pools => PoolManager.Instance;

    [Fact]
    public void ReleasedInstancesAreUsedAgain()
    {
        var bats = new SceneObject[20];
        for (var round = 0; round < 50; round++)
        {
            // All 20 bats are out at the same time, so each call needs an instance of its own.
            for (var i = 0; i < bats.Length; i++) bats[i] = Pools.Spawn(template, new Vector2(i, 7), spawnParent)!;
            foreach (var bat in bats) Pools.Despawn(bat);
        }
        // 50 rounds of 20 bats are 1000 spawns, but only the first round may build objects.
        Assert.Equal(20, createdCount);
        Assert.Equal(0, Pools.GetPool(template)!.ActiveCount);
        Assert.Equal(20, Pools.GetPool(template)!.IdleCount);
    }

    [Fact]
    public void InstancesAreToldWhenTheyAreSpawnedAndDespawned()
    {
        // The position is in the world. The bat's parent is at (3, 0).
        var bat = Pools.Spawn<Bat>(template, new Vector2(5, 7), spawnParent)!;
        Assert.Equal("Bat", bat.Object.Name);
        Assert.Equal(new Vector2(5 - 3, 7), bat.Object.Position);
        Assert.True(bat.IsRunning);
        Assert.Equal(1, bat.SpawnCount);
        Assert.Equal(0, bat.DespawnCount);
        Assert.Equal(1, bat.Object.Find("Wing")!.Get<Bat>()!.SpawnCount);

        var warnings = 0;
        void CountWarnings(LogLevel level, string text) => warnings += level == LogLevel.Warning ? 1 : 0;
        Log.MessageWritten += CountWarnings;
        Pools.Despawn(bat.Object);
        // Despawning the bat again only causes a warning.
        Pools.Despawn(bat.Object);
        // The event is static, so the handler would stay subscribed after the test.
        Log.MessageWritten -= CountWarnings;
        Assert.Equal(1, warnings);
        Assert.Equal(1, bat.DespawnCount);
        Assert.Equal(storage, bat.Object.Parent);
        Assert.False(bat.Object.IsActive);
        Assert.Equal(0, Pools.GetPool(template)!.ActiveCount);
        // The second call must not store the bat twice, or two later spawns could get the same
        // object.
        Assert.Equal(1, Pools.GetPool(template)!.IdleCount);
    }

    [Fact]
    public void DestroyedInstancesAreReplacedAndForeignObjectsDestroyed()
    {
        var bat = Pools.Spawn<Bat>(template, position: default, spawnParent)!;
        Pools.Despawn(bat.Object);
        // The bat is destroyed while it lies idle in the pool, so the next spawn must not hand it
        // out.
        bat.Object.Destroy();
        Assert.NotSame(bat, Pools.Spawn<Bat>(template, position: default, spawnParent));

        // This object doesn't come from a pool.
        var stranger = new SceneObject("Stranger", spawnParent);
        Pools.Despawn(stranger);
        Pools.Despawn(null);
        Assert.False(stranger.IsAlive);
    }

    [Fact]
    public void PrewarmCreatesOnlyMissingInstances()
    {
        // The steps share one pool, and the count is a target, not an addition: 4 builds four, 10
        // adds six, and 3 adds none.
        foreach (var (count, total) in ((int, int)[])[(4, 4), (10, 10), (3, 10)])
        {
            Pools.Prewarm(template, count);
            Assert.Equal(total, createdCount);
        }
        // Instances that were made in advance haven't been spawned yet.
        Assert.Equal(0, storage.Children[0].Get<Bat>()!.SpawnCount);
    }

    [Fact]
    public void SpawningWithoutATemplateIsLoggedAsAnError()
    {
        ExpectedLoggedErrorCount = 1;
        Assert.Null(Pools.Spawn(template: null, position: default, spawnParent));
    }

    [Fact]
    public void TemplateIsLoadedOnceForAllCallers()
    {
        // An empty address and an unknown one are logged as errors. Their callbacks get null.
        ExpectedLoggedErrorCount = 2;
        AssetLoader.Add("Pool/Bat", () => template);
        var callbacks = new List<string>();
        // A null template adds nothing to the text, so a failed load leaves only the word and its
        // space, such as "none ".
        Pools.Load("Pool/Bat", t => callbacks.Add("first " + t?.Name));
        Pools.Load("Pool/Bat", t => callbacks.Add("second " + t?.Name));
        Pools.Load("", t => callbacks.Add("empty " + t?.Name));
        // Lets the first load finish, so that the next call for this address finds the template
        // already loaded.
        RunFrames(2);
        Pools.Load("Pool/Bat", t => callbacks.Add("known " + t?.Name));
        Pools.Load("Pool/None", t => callbacks.Add("none " + t?.Name));
        RunFrames(2);
        // The call with an empty address is answered at once. The calls before it have to wait until the template is loaded.
        Assert.Equal(["empty ", "first Bat", "second Bat", "known Bat", "none "], callbacks);
        Assert.True(Pools.TryGetLoaded("Pool/Bat", out _));
        Assert.False(Pools.TryGetLoaded("Pool/None", out _));
    }

    /// <summary>
    /// Sits on the bat and on its wing. Each component has its own counts, which shows whether the
    /// pool reached both.
    /// </summary>
    private sealed class Bat : Component, IPoolable
    {
        public int SpawnCount { get; private set; }
        public int DespawnCount { get; private set; }

        public void OnSpawn() => SpawnCount++;
        public void OnDespawn() => DespawnCount++;
    }
}
