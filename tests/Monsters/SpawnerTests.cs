using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

public sealed class SpawnerTests : FieldTest
{
    public SpawnerTests() => Open();

    private static MonsterSpawner Spawner => Field.Spawner!;

    [Fact]
    public void AWorldHasItsPlacesAndChanceWhoStandsThere()
    {
        var first = Look(1060, 1060);
        Open();
        Rand.Seed(99);
        var second = Look(1060, 1060);
        Assert.True(first.Count > 10);
        Assert.Equal(first.Select(static m => m.Id), second.Select(static m => m.Id));
        // Wide ones stand a little farther from the walls.
        Assert.All(first.Zip(second), static both => Near(both.First.At, both.Second.At, 0.3f));
        Assert.NotEqual(first.Select(static m => m.Kind), second.Select(static m => m.Kind));
    }

    [Fact]
    public void NobodyStandsInTheCampOrWhereOthersRule()
    {
        (int X, int Y)[] places = [(1020, 1020), (980, 980), (932, 974), (988, 1069), (955, 1135), (800, 1079), (1060, 960)];
        var seen = places.SelectMany(p => Look(p.X, p.Y)).ToList();
        Assert.True(seen.Count > 50);
        foreach (var (id, at, _) in seen)
        {
            // Places in sites are drawn by hand.
            if (id.StartsWith("site", StringComparison.Ordinal)) continue;
            Assert.True(Vector2.Distance(at, WorldGenerator.CampCenter) > 15.5f, id);
            Assert.False(FieldLairs.NearLair(at) || FieldShrineMaps.InShrine(at.X, at.Y), id);
            Assert.False(World.Generator.Sites.InSite(at.X, at.Y), id);
            var cell = CellPos.Of(at);
            Assert.False(World.IsSolid(cell.X, cell.Y), id);
        }
    }

    [Theory]
    [InlineData(false, 40)]
    [InlineData(true, 180)]
    public void TheKilledComeBackLateAndUnseen(bool elite, int seconds)
    {
        var (id, at, kind) = Find(m => m.SpawnId!.EndsWith(":e", StringComparison.Ordinal) == elite && m.SpawnId.Contains(':'));
        Here = at;
        Frames(5);
        Kill(id);
        // Away, but the place stays in reach.
        Here = at + new Vector2(0, 20);
        Wait(seconds - 1);
        Assert.Null(At(id));
        Here = at + new Vector2(0, 7);
        Wait(4);
        Assert.Null(At(id));
        Here = at + new Vector2(0, 20);
        Wait(2);
        var back = At(id);
        Assert.Equal((true, at), (back!.IsAsleep, back.Home));
        if (elite) Assert.Equal(kind, back.Object.Name);
    }

    [Fact]
    public void WhoFallsInASiteStaysDead()
    {
        var (id, at, _) = Find(static m => m.Site);
        Kill(id);
        Assert.True(Field.Save!.IsDead(id));
        World.UnloadFar(new CellPos(600, 600), 0);
        Here = at;
        Frames(20);
        Assert.Null(At(id));
    }

    [Fact]
    public void OnlyThoseNearTheHeroLiveAndTheOthersAreRemembered()
    {
        var (id, at, _) = Find(static m => !m.Site && m.Hp > 5);
        Here = at;
        Frames(2);
        At(id)!.Damage(3, false, at, 0, false);
        var hp = At(id)!.Hp;
        Here = at + new Vector2(27, 0);
        Frames(2);
        Assert.Null(At(id));
        Assert.True(Spawner.RecordCount > Spawner.AttachedCount);
        Here = at + new Vector2(23, 0);
        Frames(2);
        Assert.Equal((hp, false), (At(id)!.Hp, At(id)!.IsAsleep));
    }

    [Fact]
    public void WhoLandsFindsRoomAndThoseHeLeftAwakeAsleep()
    {
        var (id, at, _) = Find(static m => !m.Site && m.Hp > 5);
        Here = at;
        Frames(2);
        At(id)!.Damage(3, false, at, 0, false);
        foreach (var (far, there) in ((float, bool)[])[(12, true), (3, false)])
        {
            Here = at + new Vector2(60, 0);
            Frames(2);
            Here = at + new Vector2(far, 0);
            Spawner.Welcome(Here);
            Frames(2);
            Assert.Equal(there, At(id) is { IsAsleep: true });
            // Nobody comes back before his eyes.
            Wait(3);
            Assert.Equal(there, At(id) != null);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoLandsLooksRoundBeforeAnybodyWakes(bool unloaded)
    {
        var (id, at, _) = Find(static m => m is { Site: false, grade: Grade.Mob });
        ComeNear();
        Wait(6);
        Assert.False(At(id)!.IsAsleep);
        Here = at + new Vector2(0, 45);
        Frames(2);
        if (unloaded) World.UnloadFar(new CellPos(600, 600), 0);
        Here = at + new Vector2(7, 0);
        Spawner.Welcome(Here);
        Frames(5);
        ComeNear();
        Wait(2);
        Assert.True(At(id)!.IsAsleep);
        Wait(4);
        Assert.False(At(id)!.IsAsleep);

        void ComeNear()
        {
            var cell = CellPos.Of(at);
            Clear(cell.X, cell.Y, 9);
            Here = at + new Vector2(7, 0);
        }
    }

    [Fact]
    public void WhoCallsUpMonstersKeepsTrackOfThem()
    {
        Clear(1040, 1040, 6);
        var (owner, other) = (new object(), new object());
        var chunk = new CellPos(32, 32);
        var named = Spawner.SpawnKidOf(["Bat"], RegionId.Camp, Here + Vector2.UnitX, chunk, owner)!;
        var minion = Spawner.SpawnMinion("Monster_Slime_Snow", RegionId.Hell, Here - Vector2.UnitX, owner)!;
        Spawner.SpawnRig("Golem", true, RegionId.Camp, Here, other);
        Assert.Null(Spawner.SpawnRig("Nobody", false, RegionId.Camp, Here, other));
        Assert.Equal(("Monster_Bat", "Monster_Slime_Snow", true), (named.Object.Name, minion.Object.Name, minion.NoLoot));
        // As strong as the region it is called to.
        Assert.Equal(18 * 165, minion.MaxHp);

        Here += new Vector2(60, 0);
        Frames(3);
        Assert.Equal((2, 1), (Spawner.CountOwned(owner), Spawner.CountOwned(other)));
        Spawner.RemoveOwned(owner);
        Assert.Equal((0, 1), (Spawner.CountOwned(owner), Spawner.CountOwned(other)));
    }

    [Fact]
    public void ABeehiveSendsEachOfItsKindsBeforeAnyTwice()
    {
        Clear(1040, 1040, 6);
        for (var round = 0; round < 5; round++)
        {
            var hive = new object();
            var sent = Enumerable.Range(0, 3).Select(_ => Spawner.SpawnKidOf(["Bee", "Hbee", "Wasp"], RegionId.Hive, Here, new CellPos(32, 32), hive)!.Object.Name);
            Assert.Equal(["Monster_Bee", "Monster_Hbee", "Monster_Wasp"], sent.Order(StringComparer.Ordinal));
            Spawner.RemoveOwned(hive);
        }
    }

    /// <summary>All that a nest sends come out at the same place.</summary>
    [Fact]
    public void OneOfThoseSentMayBeRootedInAPlaceOfItsOwn()
    {
        Clear(1040, 1040, 6);
        object[] nests = [new(), new(), new()];
        for (var i = 0; i < 60; i++) Spawner.SpawnKid(RegionId.Moss, Here, new CellPos(32, 32), nests[i % 3]);
        var flowers = Monster.Active.Where(static m => m.Object.Name == "Monster_Flower").ToArray();
        Assert.Equal(3, flowers.Length);
        foreach (var one in flowers) Assert.DoesNotContain(Monster.Active, m => m != one && Vector2.Distance(m.Position, one.Position) < 1);
    }

    private static Monster? At(string id) => Monster.Active.FirstOrDefault(m => m.SpawnId == id && !m.IsDead);

    private static void Kill(string id) => At(id)!.Damage(100_000, false, default, 0, false);

    private void Open()
    {
        Begin(monsters: true);
        CheatFlags.God = CheatFlags.NoAttack = true;
    }

    private void Wait(float seconds) => Frames((int)(seconds * 25), 0.04f);

    /// <summary>Goes through the cave until one like this lives near.</summary>
    private (string Id, Vector2 At, string Kind) Find(Func<Monster, bool> like)
    {
        for (var y = 1040; y < 1300; y += 40)
        {
            for (var x = 1040; x < 1300; x += 40)
            {
                Look(x, y);
                if (Monster.Active.FirstOrDefault(m => m.SpawnId != null && like(m)) is { } one)
                    return (one.SpawnId!, one.Home, one.Object.Name);
            }
        }
        throw new InvalidOperationException("nobody like this");
    }

    /// <summary>All who live around a point.</summary>
    private List<(string Id, Vector2 At, string Kind)> Look(int x, int y)
    {
        Here = new Vector2(x, y);
        Frames(15);
        return [.. Monster.Active.Select(static m => (m.SpawnId!, m.Home, m.Object.Name)).OrderBy(static m => m.Item1)];
    }
}
