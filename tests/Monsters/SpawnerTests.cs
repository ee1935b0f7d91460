using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Kinds;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

public sealed class SpawnerTests : FieldTest
{
    public SpawnerTests() => OpenFieldWithMonsters();

    private static MonsterSpawner Spawner => Field.Spawner!;

    [Fact]
    public void SpawnPointsAreFixedAndTheKindsOfMonstersAreRandom()
    {
        var first = ListMonstersAround(1060, 1060);
        // The second field has the same seed, but other random numbers.
        OpenFieldWithMonsters();
        Rand.SeedAll(99);
        var second = ListMonstersAround(1060, 1060);
        Assert.True(first.Count > 10);
        Assert.Equal(first.Select(static m => m.Id), second.Select(static m => m.Id));
        // Positions differ a little, because wide monsters stand farther from the walls.
        Assert.All(first.Zip(second), static pair => AssertNear(pair.First.At, pair.Second.At, 0.3f));
        Assert.NotEqual(first.Select(static m => m.Kind), second.Select(static m => m.Kind));
    }

    [Fact]
    public void NoMonstersSpawnInTheCampInLairsOrInShrines()
    {
        // On both sides of the camp, two lairs, a shrine in the forest, another lair, and a place farther away from the camp.
        (int X, int Y)[] places = [(1020, 1020), (980, 980), (932, 974), (988, 1069), (955, 1135), (800, 1079), (1060, 960)];
        var found = places.SelectMany(p => ListMonstersAround(p.X, p.Y)).ToList();
        Assert.True(found.Count > 50);
        foreach (var (id, at, _) in found)
        {
            Assert.False(at is { X: >= 992 and < 1024, Y: >= 992 and < 1024 }, id); // the chunk with the camp
            // Spawn points in sites are placed by hand, so the rules below don't apply to them.
            if (id.StartsWith("site", StringComparison.Ordinal)) continue;
            Assert.True(Vector2.Distance(at, WorldGenerator.CampCenter) > 15.5f, id);
            Assert.False(FieldLairs.NearLair(at) || FieldShrineMaps.InShrine(at.X, at.Y), id);
            Assert.False(World.Generator.Sites.InSite(at.X, at.Y), id);
            var cell = CellPos.FromPoint(at);
            Assert.False(World.IsSolid(cell.X, cell.Y), id);
        }
    }

    [Theory]
    [InlineData(false, 40)]
    [InlineData(true, 180)]
    public void KilledMonstersRespawnAfterSomeTimeOutOfSight(bool elite, int seconds)
    {
        var (id, spawnPoint, kind) = FindMonster(m => IsFromCave(m.SpawnId!) && IsElite(m.SpawnId!) == elite);
        KillMonster(id);
        // The hero goes away, but the spawn point stays in range.
        HeroPosition = spawnPoint + new Vector2(0, 20);
        RunFieldFor(seconds - 1);
        Assert.Null(FindLiving(id));
        // When the time has passed, the hero can see the spawn point, so nothing appears there yet.
        HeroPosition = spawnPoint + new Vector2(0, 7);
        RunFieldFor(4);
        Assert.Null(FindLiving(id));
        HeroPosition = spawnPoint + new Vector2(0, 20);
        RunFieldFor(2);
        var monster = FindLiving(id)!;
        Assert.True(monster.IsAsleep);
        Assert.Equal(spawnPoint, monster.Home);
        // An elite stays of the same kind. Other monsters may come back as another one of the region.
        if (elite) Assert.Equal(kind, monster.Object.Name);

        // The id of a spawn point consists of its chunk and, after a colon, its name there: "e" for the elite.
        static bool IsFromCave(string id) => id.Contains(':');
        static bool IsElite(string id) => id.EndsWith(":e", StringComparison.Ordinal);
    }

    [Fact]
    public void KilledGuardsOfHousesAndDensStayDead()
    {
        var (id, at, _) = FindMonster(static m => m.IsHouseOrDenGuard);
        KillMonster(id);
        Assert.True(Field.Save!.IsDead(id));
        // Unload everything except a chunk far away, so that the site creates its monsters again.
        World.UnloadFar(new CellPos(600, 600), keepRadiusChunks: 0);
        HeroPosition = at;
        RunFrames(20);
        Assert.Null(FindLiving(id));
    }

    [Fact]
    public void OnlyMonstersNearTheHeroAreActiveAndTheOthersAreRemembered()
    {
        // Choose a monster that survives the hit below.
        var (id, at, _) = FindMonster(static m => !m.IsHouseOrDenGuard && m.Hp > 5);
        HeroPosition = at;
        RunFrames(2);
        FindLiving(id)!.Damage(3, isHeavy: false, at, knockbackFactor: 0, isCritical: false);
        var hp = FindLiving(id)!.Hp;
        // Monsters are removed when the hero is 26 cells away, and come back at 24.
        HeroPosition = at + new Vector2(27, 0);
        RunFrames(2);
        Assert.Null(FindLiving(id));
        Assert.True(Spawner.RecordCount > Spawner.AttachedCount);
        HeroPosition = at + new Vector2(23, 0);
        RunFrames(2);
        Assert.Equal((hp, false), (FindLiving(id)!.Hp, FindLiving(id)!.IsAsleep));
    }

    /// <summary>The hero lands exactly where he has left a monster. It must appear beside him.</summary>
    [Fact]
    public void AMonsterAppearsBesideAHeroWhoTeleportsOntoIt()
    {
        var (id, at, _) = FindMonster(static m => !m.IsHouseOrDenGuard && m.Hp > 5);
        HeroPosition = at;
        RunFrames(2);
        FindLiving(id)!.Damage(3, isHeavy: false, at, knockbackFactor: 0, isCritical: false);
        var (hp, lastPosition) = (FindLiving(id)!.Hp, FindLiving(id)!.Position);
        Field.Teleport(at + new Vector2(60, 0));
        RunFrames(2);
        Field.Teleport(lastPosition);
        RunFrames();
        var monster = FindLiving(id)!;
        // The monster comes back as he left it: wounded, and awake because of the hit.
        Assert.Equal((hp, false), (monster.Hp, monster.IsAsleep));
        Assert.True(Vector2.Distance(monster.Position, HeroPosition) > monster.Radius);
    }

    [Fact]
    public void TheOwnerOfSpawnedMonstersCanCountAndRemoveThem()
    {
        PutHeroOnOpenGround(1040, 1040, radius: 6);
        object owner = new(), otherOwner = new();
        var chunk = new CellPos(32, 32);
        // Each of these methods creates one monster: SpawnKidOf one of the named kinds, SpawnMinion a helper of a boss, and SpawnRig any kind.
        var bat = Spawner.SpawnKidOf(["Bat"], RegionId.Camp, HeroPosition + Vector2.UnitX, chunk, owner)!;
        var minion = Spawner.SpawnMinion("Monster_Slime_Snow", RegionId.Hell, HeroPosition - Vector2.UnitX, owner)!;
        Spawner.SpawnRig("Golem", elite: true, RegionId.Camp, HeroPosition, otherOwner);
        Assert.Null(Spawner.SpawnRig("Nobody", elite: false, RegionId.Camp, HeroPosition, otherOwner));
        Assert.Equal("Monster_Bat", bat.Object.Name);
        Assert.Equal("Monster_Slime_Snow", minion.Object.Name);
        Assert.True(minion.IsMinion);
        // A minion is as strong as the monsters of the region for which it was spawned.
        const int HpFactorOfHell = 165;
        Assert.Equal(MonsterTable.FindRow("Slime_Snow", elite: false)!.Hp * HpFactorOfHell, minion.MaxHp);

        // The monsters also count while the hero is far away.
        HeroPosition += new Vector2(60, 0);
        RunFrames(3);
        Assert.Equal((2, 1), (Spawner.CountOwned(owner), Spawner.CountOwned(otherOwner)));
        Spawner.RemoveOwned(owner);
        Assert.Equal((0, 1), (Spawner.CountOwned(owner), Spawner.CountOwned(otherOwner)));
    }

    /// <summary>Other monsters see the hero only from near, but those of a wave attack him from anywhere.</summary>
    /// <param name="wasAway">True if the hero goes so far away that the monster is removed, and then comes back.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AMonsterOfAWaveComesToTheHeroEvenAfterHeWasGone(bool wasAway)
    {
        PutHeroOnOpenGround(1040, 1040, radius: 16);
        var startPosition = HeroPosition;
        new MonsterWave(Spawner).SpawnMonster("Imp", elite: false, RegionId.Hell, startPosition - new Vector2(14, 0));
        if (wasAway)
        {
            HeroPosition = startPosition + new Vector2(14, 0);
            RunFrames(2);
            Assert.DoesNotContain(Monster.Active, IsOfWave);
            HeroPosition = startPosition;
            RunFrames(2);
        }
        var monster = Monster.Active.Single(IsOfWave);
        Game.RunSeconds(2);
        // At first, the monster was 14 cells away.
        Assert.InRange(Vector2.Distance(startPosition, monster.Position), 0, 13);

        // All other monsters belong to a spawn point.
        static bool IsOfWave(Monster monster) => monster.SpawnId == null;
    }

    [Fact]
    public void NestsSpawnRandomMonstersThatDoNotOverlap()
    {
        PutHeroOnOpenGround(1040, 1040, radius: 6);
        // In each round, two nests spawn three monsters each at the same point. Their kinds are random, so some rounds must repeat a kind.
        bool hasThreeEqualBees = false, hasSeveralFlowers = false;
        for (var round = 0; round < 200; round++)
        {
            object hive = new(), nest = new();
            var exit = HeroPosition + new Vector2(0, 3);
            for (var i = 0; i < 3; i++)
            {
                // The hive sends one of three kinds, the nest any kind of its region.
                Spawner.SpawnKidOf(["Bee", "Hbee", "Wasp"], RegionId.Hive, exit, chunk: new CellPos(32, 32), owner: hive);
                Spawner.SpawnKid(RegionId.Moss, exit, chunk: new CellPos(32, 32), owner: nest);
            }
            var all = Monster.Active;
            hasThreeEqualBees |= all.GroupBy(static m => m.Object.Name)
                .Any(static g => g.Key is "Monster_Bee" or "Monster_Hbee" or "Monster_Wasp" && g.Count() == 3);
            hasSeveralFlowers |= all.Count(static m => m.Object.Name == "Monster_Flower") > 1;
            foreach (var monster in all)
                Assert.DoesNotContain(all, m => m != monster && Vector2.Distance(m.Position, monster.Position) < monster.Radius);
            Spawner.RemoveOwned(hive);
            Spawner.RemoveOwned(nest);
        }
        Assert.True(hasThreeEqualBees && hasSeveralFlowers);
    }

    private static Monster? FindLiving(string id) => Monster.Active.FirstOrDefault(m => m.SpawnId == id && !m.IsDead);

    private static void KillMonster(string id) => FindLiving(id)!.Damage(100_000, isHeavy: false, from: default, knockbackFactor: 0, isCritical: false);

    private void OpenFieldWithMonsters()
    {
        OpenField(monsters: true);
        CheatFlags.God = CheatFlags.NoAttack = true;
    }

    /// <summary>Runs with few frames, because the tests need several minutes.</summary>
    private void RunFieldFor(float seconds) => RunFrames((int)(seconds * 25), step: 0.04f);

    /// <summary>Moves through the cave until there is a matching monster nearby that isn't underground.</summary>
    private (string Id, Vector2 At, string Kind) FindMonster(Func<Monster, bool> matches)
    {
        for (var y = 1040; y < 1300; y += 40)
        {
            for (var x = 1040; x < 1300; x += 40)
            {
                LetMonstersAppearAround(x, y);
                // Monsters without a spawn id were created by others, for example by nests.
                if (Monster.Active.FirstOrDefault(m => m.SpawnId != null && !m.IsUnderground && matches(m)) is { } monster)
                    return (monster.SpawnId!, monster.Home, monster.Object.Name);
            }
        }
        throw new InvalidOperationException("No monster in the cave matches the condition.");
    }

    private void LetMonstersAppearAround(int x, int y)
    {
        HeroPosition = new Vector2(x, y);
        RunFrames(15);
    }

    private List<(string Id, Vector2 At, string Kind)> ListMonstersAround(int x, int y)
    {
        LetMonstersAppearAround(x, y);
        return [.. Monster.Active.Select(static m => (m.SpawnId!, m.Home, m.Object.Name)).OrderBy(static m => m.Item1)];
    }
}
