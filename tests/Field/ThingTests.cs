using System.Security.Cryptography;
using System.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class ThingTests : FieldTest
{
    public ThingTests()
    {
        OpenField();
        CheatFlags.God = CheatFlags.NoAttack = true;
        Field.Hazards!.IsEnabled = false;
    }

    private static FieldThings Things => Field.Things!;

    [Fact]
    public void ANestSendsUpToThreeMonstersWhileTheHeroIsNear()
    {
        PutHeroOnOpenGround(1040, 1040, 9);
        var nest = Things.DebugNest(new Vector2(3, 0))!;
        Game.RunSeconds(1.9f);
        Assert.Equal(0, CountMonsters());
        Game.RunSeconds(0.3f);
        Assert.Equal(1, CountMonsters());

        // The nest waits while the hero is too far away.
        HeroPosition -= new Vector2(5, 0);
        Game.RunSeconds(6);
        Assert.Equal(1, CountMonsters());
        HeroPosition += new Vector2(5, 0);
        Game.RunSeconds(4);
        Assert.Equal(2, CountMonsters());
        Game.RunSeconds(12);
        Assert.Equal(3, CountMonsters());

        KillOne();
        Game.RunSeconds(0.9f);
        Assert.Equal(2, CountMonsters());
        Game.RunSeconds(0.3f);
        Assert.Equal(3, CountMonsters());

        nest.Hit(nest.Max, false, HeroPosition);
        KillOne();
        Game.RunSeconds(6);
        Assert.Equal((2, true, false), (CountMonsters(), nest.Gone, nest.CanHit));

        int CountMonsters() => Field.Spawner!.CountOwned(nest);

        // Some monsters are under the ground for a while, where they can't be hit.
        void KillOne()
        {
            Assert.True(Game.RunUntil(static () => Monster.Active.Any(static m => m.CanBeHit)));
            Monster.Active.First(static m => m.CanBeHit).Damage(100_000, false, HeroPosition, 0, false);
        }
    }

    [Fact]
    public void ANestThatWasNeverSeenDoesNothing()
    {
        PutHeroOnOpenGround(1040, 1040, 2);
        var nest = Things.DebugNest(new Vector2(5, 0))!;
        Game.RunSeconds(5);
        Assert.Equal((false, 2f), (nest.Root!.IsActive, nest.Cd));
    }

    [Theory]
    [InlineData('C', 2, false, 3, 5, 2, 4)]
    [InlineData('C', 2, true, 6, 10, 4, 6)]
    [InlineData('B', 2, false, 8, 12, 5, 8)]
    [InlineData('J', 1, false, 2, 3, 0, 2)]
    public void ChestsContainTheMaterialsOfTheirRegion(char kind, int hits, bool rich, int wallMin, int wallMax, int oreMin, int oreMax)
    {
        PutHeroOnOpenGround(1000, 1120, 3);
        for (var i = 0; i < 20; i++)
        {
            var (wall, ore) = (CountReceived("moss"), CountReceived("jade"));
            var chest = Things.Add(new Chest { Kind = kind, Rich = rich, Hp = hits, Pos = HeroPosition + Vector2.UnitX });
            for (var hit = 1; hit <= hits; hit++)
            {
                Assert.False(chest.Open);
                chest.Hit(1000, true, HeroPosition);
            }
            Assert.Equal((true, false), (chest.Open, chest.CanHit));
            Assert.InRange(CountReceived("moss") - wall, wallMin, wallMax);
            Assert.InRange(CountReceived("jade") - ore, oreMin, oreMax);
        }
    }

    [Fact]
    public void AChestAppearsWhenItsGuardsAreDead()
    {
        PutHeroOnOpenGround(1040, 1040, 3);
        var chest = Things.Add(new Chest { Id = "den", Kind = 'B', Need = ["one", "two"], Pos = HeroPosition + Vector2.UnitX });
        Field.Save!.AddDead("two");
        RunFrames();
        Assert.Equal((false, false), (chest.Root!.IsActive, chest.CanHit));
        Field.Save.AddDead("one");
        RunFrames();
        Assert.Equal((true, true), (chest.Root.IsActive, chest.CanHit));
    }

    [Fact]
    public void AChestInAHouseAsksBeforeItOpens()
    {
        PutHeroOnOpenGround(1000, 1120, 4);
        var purse = UserDataManager.Instance.Data.Currency;
        var chest = Things.Add(new Chest { Id = "house", House = true, Pos = HeroPosition + Vector2.UnitX });
        Hit();
        GetQuestion();
        Assert.False(chest.CanHit);
        PopupManager.Instance.CloseAll();
        RunFrames();
        Assert.Equal((false, false, 0), (chest.CanHit, chest.Open, CountReceived("moss")));

        HeroPosition = chest.Pos + new Vector2(2.4f, 0);
        RunFrames();
        Assert.False(chest.CanHit);
        HeroPosition = chest.Pos + new Vector2(2.6f, 0);
        RunFrames();
        Assert.True(chest.CanHit);
        Hit();
        GetQuestion().adButton.onTap!();
        Assert.Equal((true, true, 5, 7), (chest.Open, Field.Save!.IsDone("house"), (int)purse.Gem, purse.Feathers));
        Assert.True(CountReceived("moss") is 30 or 40 or 50);
        Assert.True(CountReceived("jade") is 6 or 9 or 12);

        void Hit()
        {
            chest.Hit(1, false, HeroPosition);
            chest.Hit(1, false, HeroPosition);
        }

        BossRewardPopup GetQuestion()
        {
            Assert.True(Game.RunUntil(static () => PopupManager.Instance.Find<BossRewardPopup>() != null, 2));
            return PopupManager.Instance.Find<BossRewardPopup>()!;
        }
    }

    [Fact]
    public void DiggingDoesNotMoveNestsAndChests()
    {
        var (start, place, id) = (new Vector2(1040, 1040), default(Vector2), default(string));
        for (; id == null; start.Y += 32)
        {
            HeroPosition = start;
            Game.RunSeconds(1);
            Things.Nearest(nest: false, HeroPosition, out place, out id);
        }
        var (cx, cy) = WorldGrid.GetChunkPosition((int)place.X, (int)place.Y);
        for (var i = 0; i < 400; i++) World.Clear(cx * 32 + i % 32, cy * 32 + i / 32, out _);
        HeroPosition = place + new Vector2(200, 0);
        Game.RunSeconds(1);
        Assert.False(World.IsChunkLoaded(cx, cy));
        HeroPosition = place + Vector2.UnitX;
        Game.RunSeconds(1);
        Assert.True(Things.Nearest(nest: false, place, out var again, out var same));
        Assert.Equal((place, id), (again, same));
    }

    [Fact]
    public void ABossChestCallsBackAndGivesNothingItself()
    {
        var opened = new List<Vector2>();
        Things.AddBossChest("slime", HeroPosition, _ => Assert.Fail("it was replaced"));
        Things.AddBossChest("slime", HeroPosition + Vector2.UnitX, opened.Add);
        var chest = Assert.Single(FieldHittables.All.OfType<Chest>());
        World.UnloadFar(new CellPos(600, 600), 0);
        // A boss's chest must wait while the player is asked about another chest.
        BossRewardPopup.OpenChest(null, "chest", [], static _ => { });
        chest.Hit(2, false, HeroPosition);
        Assert.False(chest.CanHit);
        PopupManager.Instance.CloseAll();
        RunFrames();
        chest.Hit(1, false, HeroPosition);
        chest.Hit(1, false, HeroPosition);
        Assert.Equal([HeroPosition + Vector2.UnitX], opened);
        Assert.Empty(Field.Drops!.RewardsOnTheWay);
        Things.RemoveBossChest("slime");
        Assert.Equal((0, 0), (Things.ChestCount, FieldHittables.All.OfType<Chest>().Count()));
    }

    /// <summary>
    /// Breaks one of each kind, in the open cave and in sites. All stay gone when their chunks are loaded again, and in the next game.
    /// </summary>
    [Fact]
    public void BrokenNestsAndChestsStayGone()
    {
        var all = ReloadAndBreak(static _ => false);
        Assert.Equal(all, ReloadAndBreak(static _ => false));
        var kinds = new Dictionary<string, string>();
        foreach (var (id, kind) in all) kinds.TryAdd(kind, id);
        Assert.True(kinds.Count >= 7, string.Join(' ', kinds));

        ReloadAndBreak(thing => kinds.ContainsValue(thing.Id!));
        var rest = all.ExceptBy(kinds.Values, static p => p.Id);
        Assert.Equal(rest, ReloadAndBreak(static _ => false));
        Field.Save!.UpdateData(Field);
        OpenField(UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(UserDataManager.Instance.Data)));
        Assert.Equal(rest, ReloadAndBreak(static _ => false));
    }

    /// <summary>
    /// The ids contain how much open ground the undug cave has. A change to the cave would change them in every player's save, and chests
    /// that were opened would come back.
    /// </summary>
    [Fact]
    public void TheIdsOfNestsAndChestsNeverChange()
    {
        var names = string.Join(' ', ReloadAndBreak(static _ => false).Select(static thing => thing.Id));
        Assert.Equal("35106125F9AEF0FB", Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(names)))[..16]);
    }

    /// <summary>Loads some chunks again, and returns the id and kind of each nest and chest there. Breaks those that the callback accepts.</summary>
    private List<(string Id, string Kind)> ReloadAndBreak(Func<BreakableObject, bool> shouldBreak)
    {
        Field.wallStreamer!.keepChunks = 100;
        World.UnloadFar(new CellPos(600, 600), 0);
        for (var i = 0; i < 12 * 12; i++) World.EnsureChunk(26 + i % 12, 28 + i / 12);
        RunFrames(60);
        var all = new List<(string, string)>();
        foreach (var thing in FieldHittables.All.OfType<BreakableObject>().Where(static t => t is not Chest { House: true }).ToArray())
        {
            var site = thing.Id!.StartsWith("site", StringComparison.Ordinal);
            all.Add((thing.Id, thing is Chest chest ? $"{chest.Kind} {chest.Skin} {site}" : $"{((Nest)thing).Bee} {site}"));
            if (shouldBreak(thing))
                for (var i = 0; i < 2; i++) thing.Hit(100_000, false, thing.Pos);
        }
        return [.. all.Order()];
    }

    private static int CountReceived(string key) =>
        Inventory.Count(key) + Field.Drops!.All.Concat(Field.Drops.RewardsOnTheWay).Where(d => d.Key == key).Sum(static d => d.N);
}
