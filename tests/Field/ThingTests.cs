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
        PutHeroOnOpenGround(1040, 1040, radius: 9);
        var nest = Things.DebugNest(new Vector2(3, 0))!;
        // The first monster comes out after two seconds, the next ones every four seconds.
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

        // A nest that already has three monsters replaces a dead one after a second.
        KillOne();
        Game.RunSeconds(0.9f);
        Assert.Equal(2, CountMonsters());
        Game.RunSeconds(0.3f);
        Assert.Equal(3, CountMonsters());

        // A destroyed nest sends no more monsters.
        nest.Hit(nest.Max, big: false, HeroPosition);
        KillOne();
        Game.RunSeconds(6);
        Assert.Equal(2, CountMonsters());
        Assert.True(nest.Gone);
        Assert.False(nest.CanHit);

        int CountMonsters() => Field.Spawner!.CountOwned(nest);

        // Some monsters are under the ground for a while, where they can't be hit.
        void KillOne()
        {
            Assert.True(Game.RunUntil(static () => Monster.Active.Any(static m => m.CanBeHit)));
            Monster.Active.First(static m => m.CanBeHit).Damage(100_000, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        }
    }

    [Fact]
    public void ANestThatWasNeverSeenDoesNothing()
    {
        PutHeroOnOpenGround(1040, 1040, radius: 2);
        // The hero has never seen the nest, because there is rock between them.
        var nest = Things.DebugNest(new Vector2(5, 0))!;
        Game.RunSeconds(5);
        Assert.False(nest.Root!.IsActive);
        // It still waits for its first two seconds to pass.
        Assert.Equal(2, nest.Cd);
    }

    [Theory]
    [InlineData(Chest.OrdinaryChest, 2, false, 3, 5, 2, 4)]
    [InlineData(Chest.OrdinaryChest, 2, true, 6, 10, 4, 6)]
    [InlineData(Chest.DenOrBossChest, 2, false, 8, 12, 5, 8)]
    [InlineData(Chest.Barrel, 1, false, 2, 3, 0, 2)]
    public void ChestsContainTheMaterialsOfTheirRegion(char chestKind, int hitsToOpen, bool isRichChest,
        int minMoss, int maxMoss, int minJade, int maxJade)
    {
        // In this region, the walls give moss, and the ore is jade.
        PutHeroOnOpenGround(1000, 1120, radius: 3);
        // The contents are random, so open many of them.
        for (var i = 0; i < 20; i++)
        {
            var (mossBefore, jadeBefore) = (CountMaterialInBagAndField("moss"), CountMaterialInBagAndField("jade"));
            var chest = Things.Add(new Chest { Kind = chestKind, Rich = isRichChest, Hp = hitsToOpen, Pos = HeroPosition + Vector2.UnitX });
            for (var hit = 1; hit <= hitsToOpen; hit++)
            {
                Assert.False(chest.Open);
                // The damage of a hit doesn't matter.
                chest.Hit(damage: 1000, big: true, HeroPosition);
            }
            Assert.Equal((true, false), (chest.Open, chest.CanHit));
            Assert.InRange(CountMaterialInBagAndField("moss") - mossBefore, minMoss, maxMoss);
            Assert.InRange(CountMaterialInBagAndField("jade") - jadeBefore, minJade, maxJade);
        }
    }

    [Fact]
    public void AChestAppearsWhenItsGuardsAreDead()
    {
        PutHeroOnOpenGround(1040, 1040, radius: 3);
        var chest = Things.Add(new Chest { Id = "den", Kind = Chest.DenOrBossChest, Need = ["one", "two"], Pos = HeroPosition + Vector2.UnitX });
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
        PutHeroOnOpenGround(1000, 1120, radius: 4);
        var currency = UserDataManager.Instance.Data.Currency;
        var chest = Things.Add(new Chest { Id = "house", House = true, Pos = HeroPosition + Vector2.UnitX });
        HitTwice();
        WaitForQuestion();
        Assert.False(chest.CanHit);
        // A screen asks the player whether to open the chest. They close the screen, so the chest stays closed.
        PopupManager.Instance.CloseAll();
        RunFrames();
        Assert.Equal((false, false, 0), (chest.CanHit, chest.Open, CountMaterialInBagAndField("moss")));

        // The hero can't hit the chest again before he has been 2.5 cells away from it.
        HeroPosition = chest.Pos + new Vector2(2.4f, 0);
        RunFrames();
        Assert.False(chest.CanHit);
        HeroPosition = chest.Pos + new Vector2(2.6f, 0);
        RunFrames();
        Assert.True(chest.CanHit);
        HitTwice();
        WaitForQuestion().adButton.onTap!();
        Assert.True(chest.Open);
        Assert.True(Field.Save!.IsDone("house"));
        // The chest gives 5 gems and 2 feathers. The player already had 5 feathers.
        Assert.Equal((5, 7), ((int)currency.Gem, currency.Feathers));
        // Materials come in tens, and ores in threes.
        Assert.True(CountMaterialInBagAndField("moss") is 30 or 40 or 50);
        Assert.True(CountMaterialInBagAndField("jade") is 6 or 9 or 12);

        void HitTwice()
        {
            chest.Hit(damage: 1, big: false, HeroPosition);
            chest.Hit(damage: 1, big: false, HeroPosition);
        }

        BossRewardPopup WaitForQuestion()
        {
            Assert.True(Game.RunUntil(static () => PopupManager.Instance.FindOpen<BossRewardPopup>() != null, maxSeconds: 2));
            return PopupManager.Instance.FindOpen<BossRewardPopup>()!;
        }
    }

    [Fact]
    public void DiggingDoesNotMoveChests()
    {
        // Walk until there is a chest nearby.
        var (chestPosition, id) = (default(Vector2), default(string));
        for (var start = new Vector2(1040, 1040); id == null; start.Y += 32)
        {
            HeroPosition = start;
            Game.RunSeconds(1);
            Things.Nearest(nest: false, HeroPosition, out chestPosition, out id);
        }
        // Chests are placed on open ground whenever their chunk is loaded. Ground that was dug free must not count, so dig away 400 cells there.
        var (chunkX, chunkY) = WorldGrid.GetChunkPosition((int)chestPosition.X, (int)chestPosition.Y);
        for (var i = 0; i < 400; i++) World.Clear(chunkX * 32 + i % 32, chunkY * 32 + i / 32, out _);
        // Go far away, so that the chunk is unloaded, and come back.
        HeroPosition = chestPosition + new Vector2(200, 0);
        Game.RunSeconds(1);
        Assert.False(World.IsChunkLoaded(chunkX, chunkY));
        HeroPosition = chestPosition + Vector2.UnitX;
        Game.RunSeconds(1);
        Assert.True(Things.Nearest(nest: false, chestPosition, out var newPosition, out var newId));
        Assert.Equal((chestPosition, id), (newPosition, newId));
    }

    [Fact]
    public void ABossChestGivesNothingButReportsItsOpening()
    {
        var openedAt = new List<Vector2>();
        // A second chest of the same boss replaces the first one.
        Things.AddBossChest("slime", HeroPosition, _ => Assert.Fail("it was replaced"));
        Things.AddBossChest("slime", HeroPosition + Vector2.UnitX, openedAt.Add);
        var chest = Assert.Single(FieldHittables.All.OfType<Chest>());
        // Unlike other chests, it stays when its surroundings are unloaded.
        World.UnloadFar(new CellPos(600, 600), keepRadiusChunks: 0);

        // This screen asks the player whether to open another chest. The boss's chest needs the same screen, so it can't be hit until they answer.
        BossRewardPopup.OpenChest(art: null, "chest", [], static _ => { });
        chest.Hit(damage: 2, big: false, HeroPosition);
        Assert.False(chest.CanHit);
        PopupManager.Instance.CloseAll();
        RunFrames();

        // The hit during the question didn't count, so the chest needs two more.
        chest.Hit(damage: 1, big: false, HeroPosition);
        chest.Hit(damage: 1, big: false, HeroPosition);
        Assert.Equal([HeroPosition + Vector2.UnitX], openedAt);
        Assert.Empty(Field.Drops!.RewardsOnTheWayToBag);
        Things.RemoveBossChest("slime");
        Assert.Equal(0, Things.ChestCount);
        Assert.Empty(FieldHittables.All.OfType<Chest>());
    }

    /// <summary>Breaks one nest or chest of each kind. They must stay gone when their chunks are loaded again, and in the next game.</summary>
    [Fact]
    public void BrokenNestsAndChestsStayGone()
    {
        var all = ReloadAndListThings();
        Assert.Equal(all, ReloadAndListThings());
        var oneIdOfEachKind = new Dictionary<string, string>();
        foreach (var (id, kind) in all) oneIdOfEachKind.TryAdd(kind, id);
        Assert.True(oneIdOfEachKind.Count >= 7, string.Join(' ', oneIdOfEachKind));

        foreach (var thing in FieldHittables.All.OfType<BreakableObject>().Where(t => oneIdOfEachKind.ContainsValue(t.Id!)).ToArray())
            for (var i = 0; i < 2; i++) thing.Hit(damage: 100_000, big: false, thing.Pos); // A nest breaks at the first hit, a chest at the second.
        var rest = all.ExceptBy(oneIdOfEachKind.Values, static thing => thing.Id);
        Assert.Equal(rest, ReloadAndListThings());
        // Load the save, as in the next game.
        Field.Save!.CopyFromField(Field);
        OpenField(UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(UserDataManager.Instance.Data)));
        Assert.Equal(rest, ReloadAndListThings());
    }

    /// <summary>The ids depend on the open ground of the undug cave. If they changed, chests that were opened would come back in every save.</summary>
    [Fact]
    public void TheIdsOfNestsAndChestsNeverChange()
    {
        var names = string.Join(' ', ReloadAndListThings().Select(static thing => thing.Id));
        Assert.Equal("35106125F9AEF0FB", Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(names)))[..16]);
    }

    /// <summary>Loads some chunks again, and returns the id and kind of each nest and chest there.</summary>
    private List<(string Id, string Kind)> ReloadAndListThings()
    {
        // First unload everything. Then load a square of 12 by 12 chunks around the camp, and keep them all.
        Field.wallStreamer!.keepChunks = 100;
        World.UnloadFar(new CellPos(600, 600), keepRadiusChunks: 0);
        for (var i = 0; i < 12 * 12; i++) World.EnsureChunk(26 + i % 12, 28 + i / 12);
        RunFrames(60);
        var all = new List<(string, string)>();
        // Leave out chests in houses. They ask the player before they open, so hits alone don't break them.
        foreach (var thing in FieldHittables.All.OfType<BreakableObject>().Where(static t => t is not Chest { House: true }))
        {
            var look = thing is Chest chest ? $"{chest.Kind} {chest.Skin}" : $"beehive: {((Nest)thing).Bee}";
            // Sites are houses, dens and other places with a fixed plan. Things there count as kinds of their own.
            var isInSite = thing.Id!.StartsWith("site", StringComparison.Ordinal);
            all.Add((thing.Id, $"{look}, in site: {isInSite}"));
        }
        return [.. all.Order()];
    }

    /// <summary>Counts the units of a material in the bag, on their way there and on the ground.</summary>
    private static int CountMaterialInBagAndField(string material) =>
        Inventory.Count(material) + Field.Drops!.All.Concat(Field.Drops.RewardsOnTheWayToBag).Where(d => d.Key == material).Sum(static d => d.N);
}
