using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class DropTests : FieldTest
{
    /// <summary>When more stacks than this lie on the ground, those that are nearest to each other are merged.</summary>
    private const int MaxStacksOnGround = 200;

    /// <summary>If each of these stones is dropped on its own, some of them have to be merged.</summary>
    private const int TooManyStones = MaxStacksOnGround + 50;

    public DropTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        HeroPosition = new Vector2(1000, 1000);
    }

    private static FieldDrops Drops => Field.Drops!;

    private static int StonesOnGround => Drops.All.Where(static d => d.Key == "stone").Sum(static d => d.Count);

    private static Vector2 PositionBesideHero => HeroPosition + new Vector2(3, 0);

    /// <summary>All drops, such as "stone:5* gear:1". The star marks what the player put there, until the hero has walked away from it.</summary>
    private static string DropsOnGround => string.Join(" ", Drops.All.Select(static d => $"{d.Key}:{d.Count}{(d.IsLockedUntilHeroLeaves ? "*" : "")}"));

    [Fact]
    public void RewardsThatDoNotFitLieAtTheirSource()
    {
        FillBagLeavingRoomFor("copper", freeUnits: 3);
        // Three of these six units fit into the bag and fly there. The others lie at their source.
        Drops.MatFly("copper", count: 5, PositionBesideHero);
        Drops.MatFly("copper", count: 1, PositionBesideHero);
        Assert.Equal("copper:3", DropsOnGround);
        AssertNear(PositionBesideHero, Drops.All[0].Pos, 0.3f);
        Assert.Equal((Inventory.Stack - 3, 3), (Inventory.Count("copper"), Drops.RewardsOnTheWayToBag.Sum(static d => d.Count)));
        Game.RunSeconds(2);
        Assert.Equal((Inventory.Stack, 0, "copper:3"), (Inventory.Count("copper"), Drops.RewardsOnTheWayToBag.Count, DropsOnGround));

        // The hero stands on the drop, but he can't take it until there is room.
        HeroPosition = PositionBesideHero;
        Game.RunSeconds(0.1f);
        Assert.Equal("copper:3", DropsOnGround);
        Inventory.RemoveMat("copper", 2);
        Game.RunSeconds(2);
        Assert.Equal((Inventory.Stack, "copper:1"), (Inventory.Count("copper"), DropsOnGround));
    }

    [Fact]
    public void FlyingRewardsFallAtTheHerosFeetWhenTheBagFillsUp()
    {
        FillBagLeavingRoomFor("copper", freeUnits: 3);
        Drops.MatFly("copper", count: 3, PositionBesideHero);
        // While these three fly, the bag gets two others. So when they arrive, there is only room for one.
        Inventory.ForceAdd("copper", 2);
        Drops.Arrive("copper", count: 3);
        Assert.Equal((Inventory.Stack, "copper:2"), (Inventory.Count("copper"), DropsOnGround));
        AssertNear(HeroPosition, Drops.All[0].Pos, 0.6f);
    }

    [Fact]
    public void TheHeroPicksUpWhatThePlayerPutDownOnlyWhenHeHasWalkedAwayFromIt()
    {
        // The player puts two stones at the hero's feet. The hero can't pick them up yet, which is shown by a star.
        Drops.AddDrop("stone", count: 2, HeroPosition, isPlacedByPlayer: true);
        // These two stones lie near each other, out of his reach. They are merged.
        Drops.AddDrop("stone", count: 1, PositionBesideHero, isPlacedByPlayer: false);
        Drops.AddDrop("stone", count: 1, PositionBesideHero + new Vector2(0.4f, 0), isPlacedByPlayer: false);
        // This stone isn't merged with them, because the player put it there. It gets no star, because the hero is far enough away.
        Drops.AddDrop("stone", count: 1, PositionBesideHero, isPlacedByPlayer: true);
        Game.RunSeconds(1);
        Assert.Equal("stone:2* stone:2 stone:1", DropsOnGround);
        // The hero walks away in two steps. Only the second one takes him more than 1.6 cells away. When he comes back, he picks up the first stack.
        var home = HeroPosition;
        HeroPosition += new Vector2(0, 1.3f);
        RunFrames();
        Assert.StartsWith("stone:2*", DropsOnGround);
        HeroPosition += new Vector2(0, 0.7f);
        RunFrames();
        HeroPosition = home;
        Game.RunSeconds(2);
        Assert.Equal((2, "stone:2 stone:1"), (Inventory.Count("stone"), DropsOnGround));
    }

    [Fact]
    public void DropsBehindAWallMoveToWhereTheyAreVisible()
    {
        PlaceWalls((1000, 999));
        HeroPosition = new Vector2(1000.5f, 1000.24f);
        // The hero is behind the wall, which hides the lower part of his cell. A drop at his feet would be hidden, too, so it must lie farther up.
        var hiddenPosition = HeroPosition - new Vector2(0, 0.3f);
        for (var i = 0; i < 5; i++) Drops.AddDrop("stone", count: 1, hiddenPosition, isPlacedByPlayer: true);
        Drops.AddGearDrop(new GearItem(), hiddenPosition, isPlacedByPlayer: true);
        Drops.Restore("stone", count: 1, hiddenPosition);
        // The star marks drops that the player put there. The hero can't pick them up yet.
        Assert.Equal("stone:5* gear:1* stone:1", DropsOnGround);
        // The wall hides everything below y = 1000.85.
        Assert.All(Drops.All, static d => Assert.InRange(d.Pos.Y, 1000.84f, 1001));
    }

    [Fact]
    public void ManyStacksAreMergedWithoutLosingAnything()
    {
        PutHeroOnOpenGround(1100, 1000, radius: 50);
        var farAway = HeroPosition + new Vector2(0, 40);
        // The limit doesn't apply to gear, nor to what the player put on the ground. These stacks must stay as they are.
        for (var i = 0; i < MaxStacksOnGround; i++) Drops.AddGearDrop(new GearItem { Id = i + 1 }, farAway, isPlacedByPlayer: i % 2 == 0);
        for (var i = 0; i < 10; i++) Drops.AddDrop("stone", count: 5, farAway + new Vector2(2 * i, 0), isPlacedByPlayer: true);
        Drop[] unlimitedStacks = [.. Drops.All];
        // The stacks that are nearest to each other are merged first. This one is far away from all others, so it stays.
        Drops.AddDrop("stone", count: 90, HeroPosition + new Vector2(40, 0), isPlacedByPlayer: false);
        var lonelyStack = Drops.All[^1];
        RunFrames();
        DropTooManyStones();
        Assert.Equal([.. unlimitedStacks, lonelyStack], Drops.All.Take(unlimitedStacks.Length + 1));
        Assert.All(unlimitedStacks, static d => Assert.Equal(d.Gear == null ? 5 : 1, d.Count));
        Assert.Equal(MaxStacksOnGround, Drops.All.Count - unlimitedStacks.Length);
        Assert.Equal(10 * 5 + 90 + TooManyStones, StonesOnGround);
    }

    [Fact]
    public void StacksNearTheHeroAreMergedOnlyWhenHeHasGoneAway()
    {
        // Stacks near the hero aren't merged, because the player may be making room in the bag for them.
        PutHeroOnOpenGround(1100, 1000, radius: 50);
        DropTooManyStones();
        Drops.AddDrop("ruby", count: 1, HeroPosition, isPlacedByPlayer: false);
        Drops.AddDrop("ruby", count: 1, HeroPosition + new Vector2(2, 0), isPlacedByPlayer: false);
        Assert.EndsWith("ruby:1 ruby:1", DropsOnGround);
        // The hero goes away. The next stone is one stack too many. The rubies are merged, because no other two stacks are as near to each other.
        HeroPosition += new Vector2(0, 40);
        Drops.AddDrop("stone", count: 1, HeroPosition - new Vector2(0, 5), isPlacedByPlayer: false);
        Assert.EndsWith("ruby:2 stone:1", DropsOnGround);
        Assert.Equal((MaxStacksOnGround, TooManyStones + 1), (Drops.All.Count, StonesOnGround));
    }

    /// <summary>Puts the stones on the ground around the hero, three cells apart.</summary>
    private static void DropTooManyStones()
    {
        for (var i = 0; i < TooManyStones; i++)
            Drops.AddDrop("stone", count: 1, HeroPosition + 3 * new Vector2(i % 16 - 8, i / 16 - 8), isPlacedByPlayer: false);
    }

    [Fact]
    public void GearFliesIntoTheBagOrLiesOnTheGroundWhenItIsFull()
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        // Fill the bag, except for one slot, which is then reserved for a lantern.
        var freeSlots = Inventory.GearRoom;
        for (var i = 1; i < freeSlots; i++) bag.Picks.Add(Inventory.NewItem(GearDB.IdxOf(GearDB.Pick, "stone")));
        var lantern = Inventory.NewItem(GearDB.OfType(GearDB.Lantern)[1].idx);
        Assert.True(Drops.ReserveGear());
        var reservedStones = Drops.ReserveMat("stone", count: 2, PositionBesideHero);
        Drops.ShowLoot(PositionBesideHero, [FieldLootShow.Reward.Mat("stone", reservedStones)], [lantern]);
        // No slot is left for the stick, so it stays on the ground.
        Drops.GiveGear(Inventory.NewItem(GearDB.Stick), PositionBesideHero);
        Assert.False(Drops.ReserveGear());
        Assert.Equal("gear:1", DropsOnGround);
        Assert.Equal([("stone", null), ("gear", lantern)], Drops.RewardsOnTheWayToBag.Select(static d => (d.Key, d.Gear)));
        Game.RunSeconds(5);
        Assert.Same(lantern, bag.Lanterns[^1]);
        Assert.Equal((2, 0), (Inventory.Count("stone"), Drops.RewardsOnTheWayToBag.Count));
    }

    [Fact]
    public void LeavingTheGamePutsFlyingRewardsIntoTheBag()
    {
        Drops.MatFly("stone", count: 5, PositionBesideHero);
        // Rewards that are shown before they fly need reserved space in the bag.
        var reservedDirt = Drops.ReserveMat("dirt", count: 2, PositionBesideHero);
        Drops.ShowLoot(PositionBesideHero, [FieldLootShow.Reward.Mat("dirt", reservedDirt), FieldLootShow.Reward.Gem(9)], gear: []);
        Drops.GiveGear(Inventory.NewItem(GearDB.IdxOf(GearDB.Pick, "stone")), PositionBesideHero);
        Game.RunSeconds(0.2f);
        // The player leaves the game, for example for another app. That pauses it.
        SceneTree.NotifyPause(true);
        Assert.Equal((5, 2, 1), (Inventory.Count("stone"), Inventory.Count("dirt"), UserDataManager.Instance.Data.Inventory.Picks.Count));
        Assert.Empty(Drops.RewardsOnTheWayToBag);
        Assert.Empty(UserDataManager.Instance.Data.Cave.Drops);
    }

    [Fact]
    public void LootAppearsOneByOneAndFliesToTheBagOrGearButton()
    {
        var hud = FieldHud.Instance!;
        // Materials fly to the first button, gear to the second one.
        hud.bagButton ??= CreateButton(y: 138);
        hud.gearButton ??= CreateButton(y: 242);
        var show = FieldLootShow.Instance!;
        var startTime = Clock.Time;
        var data = UserDataManager.Instance.Data;
        var feathers = data.Currency.Feathers;
        // The player gets stones, feathers, dirt and a pick. Only materials and gear need reserved space in the bag.
        var stones = FieldLootShow.Reward.Mat("stone", Drops.ReserveMat("stone", count: 2, PositionBesideHero));
        var dirt = FieldLootShow.Reward.Mat("dirt", Drops.ReserveMat("dirt", count: 1, PositionBesideHero));
        Drops.ReserveGear();
        show.Show(PositionBesideHero, [stones, FieldLootShow.Reward.Feather(3), dirt], GearDB.Make(GearDB.IdxOf(GearDB.Pick, "stone"), staffGrade: 0));

        // The rewards appear in this order, one after another. All times are seconds since the start.
        foreach (var (time, visibleCount) in new[] { (0.05f, 1), (0.1f, 2), (0.2f, 3), (0.3f, 4), (1, 4) })
        {
            Game.RunSeconds(time - (Clock.Time - startTime));
            Assert.Equal(visibleCount, show.Object.Children.Count(static c => c.IsActive));
        }
        Assert.Equal(0, Inventory.Count("stone"));
        // The feathers are the second of three rewards in a row. So they are in its middle, 1.9 cells above the ground where the rewards came out.
        AssertNear(PositionBesideHero + new Vector2(0, 1.9f), show.Object.Children[1].WorldPosition);

        // Each item leaves a little after the one before it, the piece of gear last.
        var stonesArrivalTime = RunUntil(() => Inventory.Count("stone") == 2);
        var dirtArrivalTime = RunUntil(() => Inventory.Count("dirt") == 1);
        var gearArrivalTime = RunUntil(() => data.Inventory.Picks.Count == 1);
        Assert.InRange(stonesArrivalTime, 1.1f, 1.7f);
        Assert.InRange(dirtArrivalTime - stonesArrivalTime, 0.15f, 0.3f);
        Assert.InRange(gearArrivalTime, 1.9f, 2.6f);
        // The feathers were only shown. The caller must add them to the save.
        Assert.Equal(feathers, data.Currency.Feathers);
        Assert.Equal(0, show.Object.Children.Count(static c => c.IsActive));

        float RunUntil(Func<bool> hasArrived) => Game.RunUntil(hasArrived, maxSeconds: 3) ? Clock.Time - startTime : 0;
    }

    private static Button CreateButton(float y) =>
        Widgets.Layer().Pin(Align.LowerLeft, 16, y, 92, 92).Configure(b => b.Object.SetParent(FieldHud.Instance!.Object)).MakeButton();

    private static void FillBagLeavingRoomFor(string key, int freeUnits)
    {
        Inventory.ForceAdd("iron", Inventory.Stack * (Inventory.MatSlots - 1));
        Inventory.ForceAdd(key, Inventory.Stack - freeUnits);
    }
}
