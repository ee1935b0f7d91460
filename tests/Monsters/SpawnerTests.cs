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
    public SpawnerTests() => Open();

    private static MonsterSpawner Spawner => Field.Spawner!;

    [Fact]
    public void AWorldHasItsPlacesAndChanceWhoStandsThere()
    {
        var first = Look(1060, 1060);
        Open();
        Rand.SeedAll(99);
        var second = Look(1060, 1060);
        Assert.True(first.Count > 10);
        Assert.Equal(first.Select(static m => m.Id), second.Select(static m => m.Id));
        // Wide ones stand a little farther from the walls.
        Assert.All(first.Zip(second), static both => AssertNear(both.First.At, both.Second.At, 0.3f));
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
            // The camp's own chunk.
            Assert.False(at is { X: >= 992 and < 1024, Y: >= 992 and < 1024 }, id);
            // Places in sites are drawn by hand.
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
    public void TheKilledComeBackLateAndUnseen(bool elite, int seconds)
    {
        var (id, at, kind) = Find(m => m.SpawnId!.EndsWith(":e", StringComparison.Ordinal) == elite && m.SpawnId.Contains(':'));
        Kill(id);
        // Away, but the place stays in reach.
        HeroPosition = at + new Vector2(0, 20);
        Wait(seconds - 1);
        Assert.Null(At(id));
        HeroPosition = at + new Vector2(0, 7);
        Wait(4);
        Assert.Null(At(id));
        HeroPosition = at + new Vector2(0, 20);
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
        HeroPosition = at;
        RunFrames(20);
        Assert.Null(At(id));
    }

    [Fact]
    public void OnlyThoseNearTheHeroLiveAndTheOthersAreRemembered()
    {
        var (id, at, _) = Find(static m => !m.Site && m.Hp > 5);
        HeroPosition = at;
        RunFrames(2);
        At(id)!.Damage(3, false, at, 0, false);
        var hp = At(id)!.Hp;
        HeroPosition = at + new Vector2(27, 0);
        RunFrames(2);
        Assert.Null(At(id));
        Assert.True(Spawner.RecordCount > Spawner.AttachedCount);
        HeroPosition = at + new Vector2(23, 0);
        RunFrames(2);
        Assert.Equal((hp, false), (At(id)!.Hp, At(id)!.IsAsleep));
    }

    /// <summary>Even who lands on the very place of one.</summary>
    [Fact]
    public void WhoFliesBackFindsThemAsHeLeftThemButNotInHisBody()
    {
        var (id, at, _) = Find(static m => !m.Site && m.Hp > 5);
        HeroPosition = at;
        RunFrames(2);
        At(id)!.Damage(3, false, at, 0, false);
        var (hp, left) = (At(id)!.Hp, At(id)!.Position);
        Field.Teleport(at + new Vector2(60, 0));
        RunFrames(2);
        Field.Teleport(left);
        RunFrames();
        var foe = At(id)!;
        Assert.Equal((hp, false), (foe.Hp, foe.IsAsleep));
        Assert.True(Vector2.Distance(foe.Position, HeroPosition) > foe.Radius);
    }

    [Fact]
    public void WhoCallsUpMonstersKeepsTrackOfThem()
    {
        PutHeroOnOpenGround(1040, 1040, 6);
        var (owner, other) = (new object(), new object());
        var chunk = new CellPos(32, 32);
        var named = Spawner.SpawnKidOf(["Bat"], RegionId.Camp, HeroPosition + Vector2.UnitX, chunk, owner)!;
        var minion = Spawner.SpawnMinion("Monster_Slime_Snow", RegionId.Hell, HeroPosition - Vector2.UnitX, owner)!;
        Spawner.SpawnRig("Golem", true, RegionId.Camp, HeroPosition, other);
        Assert.Null(Spawner.SpawnRig("Nobody", false, RegionId.Camp, HeroPosition, other));
        Assert.Equal(("Monster_Bat", "Monster_Slime_Snow", true), (named.Object.Name, minion.Object.Name, minion.NoLoot));
        // As strong as the region it is called to.
        Assert.Equal(MonsterTable.FindRow("Slime_Snow", elite: false)!.Hp * 165, minion.MaxHp);

        HeroPosition += new Vector2(60, 0);
        RunFrames(3);
        Assert.Equal((2, 1), (Spawner.CountOwned(owner), Spawner.CountOwned(other)));
        Spawner.RemoveOwned(owner);
        Assert.Equal((0, 1), (Spawner.CountOwned(owner), Spawner.CountOwned(other)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWaveComesFromAfarAlsoAfterTheHeroWasAway(bool wasAway)
    {
        PutHeroOnOpenGround(1040, 1040, 16);
        var at = HeroPosition;
        new MonsterWave(Spawner).Call("Imp", false, RegionId.Hell, at - new Vector2(14, 0));
        if (wasAway)
        {
            HeroPosition = at + new Vector2(14, 0);
            RunFrames(2);
            Assert.DoesNotContain(Monster.Active, static m => m.SpawnId == null);
            HeroPosition = at;
            RunFrames(2);
        }
        var one = Monster.Active.Single(static m => m.SpawnId == null);
        Game.RunSeconds(2);
        Assert.InRange(Vector2.Distance(at, one.Position), 0, 13);
    }

    [Fact]
    public void ChanceAloneChoosesWhoComesOutOfANestAndNobodyStandsInAnother()
    {
        PutHeroOnOpenGround(1040, 1040, 6);
        bool twins = false, flowers = false;
        for (var round = 0; round < 200; round++)
        {
            object hive = new(), nest = new();
            var mouth = HeroPosition + new Vector2(0, 3);
            for (var i = 0; i < 3; i++)
            {
                Spawner.SpawnKidOf(["Bee", "Hbee", "Wasp"], RegionId.Hive, mouth, new CellPos(32, 32), hive);
                Spawner.SpawnKid(RegionId.Moss, mouth, new CellPos(32, 32), nest);
            }
            var all = Monster.Active;
            twins |= all.GroupBy(static m => m.Object.Name).Any(static g => g.Key is "Monster_Bee" or "Monster_Hbee" or "Monster_Wasp" && g.Count() == 3);
            flowers |= all.Count(static m => m.Object.Name == "Monster_Flower") > 1;
            foreach (var one in all) Assert.DoesNotContain(all, m => m != one && Vector2.Distance(m.Position, one.Position) < one.Radius);
            Spawner.RemoveOwned(hive);
            Spawner.RemoveOwned(nest);
        }
        Assert.True(twins && flowers);
    }

    private static Monster? At(string id) => Monster.Active.FirstOrDefault(m => m.SpawnId == id && !m.IsDead);

    private static void Kill(string id) => At(id)!.Damage(100_000, false, default, 0, false);

    private void Open()
    {
        OpenField(monsters: true);
        CheatFlags.God = CheatFlags.NoAttack = true;
    }

    private void Wait(float seconds) => RunFrames((int)(seconds * 25), 0.04f);

    /// <summary>Goes through the cave until one like this lives near, and not under the ground.</summary>
    private (string Id, Vector2 At, string Kind) Find(Func<Monster, bool> like)
    {
        for (var y = 1040; y < 1300; y += 40)
        {
            for (var x = 1040; x < 1300; x += 40)
            {
                Look(x, y);
                if (Monster.Active.FirstOrDefault(m => m.SpawnId != null && !m.Under && like(m)) is { } one)
                    return (one.SpawnId!, one.Home, one.Object.Name);
            }
        }
        throw new InvalidOperationException("nobody like this");
    }

    /// <summary>All who live around a point.</summary>
    private List<(string Id, Vector2 At, string Kind)> Look(int x, int y)
    {
        HeroPosition = new Vector2(x, y);
        RunFrames(15);
        return [.. Monster.Active.Select(static m => (m.SpawnId!, m.Home, m.Object.Name)).OrderBy(static m => m.Item1)];
    }
}
