using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Camp.Trainer;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Gear;
using Lampwarren.Game.Screens.Profile;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Screens;

public sealed class BagAndGearTests : FieldTest
{
    private const int HeroCellX = 1040, HeroCellY = 1040;

    private static InventoryData Items => UserDataManager.Instance.Data.Inventory;

    public BagAndGearTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        Loc.Init("en");
        PutHeroOnOpenGround(HeroCellX, HeroCellY, radius: 6);
    }

    [Fact]
    public void ADroppedStackLiesOnTheGroundAndIsNoLongerInTheBag()
    {
        Inventory.ForceAdd("copper", 120);
        var bag = Open<BagPopup>();
        // A cell holds up to 99 units, so the second cell contains the other 21.
        Tap(bag.matGrid, cell: 1);
        bag.bubble.dropButton.onTap!();
        Assert.Equal(120, Inventory.Count("copper"));
        // The button dropArmed asks for confirmation. A tap on it counts only after the player has seen it for a moment.
        WaitWhilePlayerReadsScreen();
        bag.bubble.dropArmed.onTap!();
        Assert.Equal(99, Inventory.Count("copper"));
        Assert.Equal(21, Field.Drops!.All.Sum(static drop => drop.N));
        // The hero picks the copper up again only after he has walked away from it.
        Assert.True(Field.Drops.All[0].Lock);
    }

    [Fact]
    public void EverySaveContainsEachItemExactlyOnce()
    {
        // Count the copper and the swords in each save, while the player moves them between the bag, the storage and the ground.
        var data = UserDataManager.Instance.Data;
        // The storage can be used from everywhere.
        data.Shop.Remote = true;
        Inventory.ForceAdd("copper", 120);
        var sword = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, tier: 3);
        Items.Weapons.Add(sword);
        var savedCounts = new List<(int Copper, int Swords)>();
        UserDataManager.Instance.Saving += () =>
        {
            var drops = CaveData.Current!.Drops;
            var copper = Inventory.Total("copper") + drops.Where(static drop => drop.K == "copper").Sum(static drop => drop.N);
            var droppedSwords = drops.Count(drop => drop.Gear != null && IsSword(drop.Gear));
            savedCounts.Add((copper, Items.Weapons.Count(IsSword) + data.Camp.StoreGear.Count(IsSword) + droppedSwords));
        };

        // Copper: one stack goes to the storage and back. Then it is dropped.
        var bag = Open<BagPopup>();
        Tap(bag.matGrid, cell: 0);
        bag.bubble.mainButton.onTap!();
        Assert.Equal(99, data.Camp.StoreMats["copper"]);
        bag.tabs[1].onTap!();
        Tap(bag.remoteGrid, cell: 0);
        bag.bubble.mainButton.onTap!();
        bag.tabs[0].onTap!();
        Tap(bag.matGrid, cell: 0);
        bag.bubble.dropButton.onTap!();
        WaitWhilePlayerReadsScreen();
        bag.bubble.dropArmed.onTap!();
        PopupManager.Instance.CloseAll();
        RunFrames(2);

        // The sword also goes to the storage and back, and is dropped.
        var gear = Open<GearPopup>();
        Tap(gear.bagGrid, cell: 0);
        gear.bubble.storeButton.onTap!();
        Assert.Equal(sword, data.Camp.StoreGear.Single());
        CampStorage.WithdrawGearOrGetProblem(sword);
        gear.Refresh();
        Tap(gear.bagGrid, cell: 0);
        gear.bubble.dropButton.onTap!();
        WaitWhilePlayerReadsScreen();
        gear.bubble.dropArmed.onTap!();
        PopupManager.Instance.CloseAll();
        Assert.Equal(2, Field.Drops!.All.Count);

        // The hero walks away from the dropped items and comes back. Then they fly into the bag.
        HeroPosition += new Vector2(3, 0);
        RunFrames(2);
        HeroPosition -= new Vector2(3, 0);
        for (var i = 0; i < 120; i++)
        {
            RunFrames(2);
            UserDataManager.Instance.SaveImmediate();
        }
        Assert.Equal(120, Inventory.Count("copper"));
        Assert.Equal(sword, Items.Weapons.Single(IsSword));
        Assert.True(savedCounts.Count > 120);
        Assert.All(savedCounts, static counts => Assert.Equal((120, 1), counts));

        bool IsSword(GearItem item) => item.Idx == sword.Idx;
    }

    [Fact]
    public void TheScreensShowTheHerosRealStats()
    {
        // The hero puts on the best weapon, which is in the first cell. The screen must show his new attack.
        var data = UserDataManager.Instance.Data;
        var stats = HeroStats.Instance!;
        foreach (var tier in (int[])[3, 6]) Items.Weapons.Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, tier));
        Items.Weapons[^1].Opts = [new GearOption { Id = "range", V = 1 }];
        var gear = Open<GearPopup>();
        Tap(gear.bagGrid, cell: 0);
        gear.bubble.mainButton.onTap!();
        RunFrames(3);
        Assert.Equal(stats.Attack, int.Parse(gear.statTexts[0].Text));

        // Reroll the weapon's option until it gives a chance of critical hits. The screen must show this chance.
        data.Currency.Add(CurrencyType.Gem, 10000);
        gear.wornCells[1].Object.Get<Button>()!.Click();
        gear.bubble.optionButton.onTap!();
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsOpen<GearOptionPopup>(), maxSeconds: 60));
        var reroll = PopupManager.Instance.FindOpen<GearOptionPopup>()!;
        reroll.rollButton.onTap!();
        while (Items.Weapons[^1].NewOpts![0].Id != "crit")
        {
            reroll.keepButton.onTap!();
            reroll.rollButton.onTap!();
        }
        reroll.applyButton.onTap!();
        var rolled = reroll.nowRows.Object.Children[0].Get<GearOptRow>()!.valueText.Text;
        PopupManager.Instance.CloseAll();
        RunFrames(3);
        Assert.Equal(rolled, $"+{stats.Crit:0.#}%");

        // Train the hero's critical damage. The screen must show how much he has added to the usual 150 %.
        foreach (var wall in TrainBalance.MatOrder) Inventory.ForceAdd(wall, 900);
        var trainer = Open<TrainerPopup>();
        trainer.PickTab(1);
        var row = trainer.listContent.Object.Children.Select(static child => child.Get<SkillRow>()!)
            .Single(static candidate => candidate.nameText.Text == "Critical damage");
        row.upButton.onTap!();
        // The row of the trained skill is highlighted for a moment.
        var litColor = row.fill.Color;
        Game.RunSeconds(0.7f);
        Assert.NotEqual(litColor, row.fill.Color);
        PopupManager.Instance.CloseAll();
        RunFrames(3);
        Assert.StartsWith($"+{stats.CritDmg - 150:0.#}%", row.effText.Text);

        // Drink one of two potions for speed. Its description must contain the speed that the hero really gains.
        data.Camp.Lv = 5;
        data.Train.Pots["wind"] = 2;
        TrainBalance.PutPot(slot: 0, "wind");
        RunFrames(3);
        SceneTree.SceneRoot.GetInSelfOrChildren<HudPotions>()!.slots[0].Click();
        RunFrames(3);
        Assert.Contains($"+{(stats.Speed / HeroStats.BaseSpeed - 1) * 100:0}%", TrainBalance.Pot("wind")!.Desc);
        Assert.Equal(1, TrainBalance.PotCount("wind"));
    }

    [Theory]
    [InlineData("hp", 5, 10, "▲")]
    [InlineData("hp", 10, 5, "▼")]
    // This option shortens the time between two dashes, so a lower number is better.
    [InlineData("dash", -0.3f, -0.6f, "▲")]
    [InlineData("dash", -0.6f, -0.3f, "▼")]
    public void AnArrowShowsWhetherANewGearOptionIsBetter(string optionId, float before, float after, string arrow)
    {
        var piece = new GearItem { Opts = [new() { Id = optionId, V = before }], NewOpts = [new() { Id = optionId, V = after }] };
        GearOptionPopup.Open(piece, sprite: null, kind: "", name: "");
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<GearOptionPopup>(), maxSeconds: 60));
        var popup = PopupManager.Instance.FindOpen<GearOptionPopup>()!;
        Assert.Contains(arrow, popup.newRows.Object.Children[0].Get<GearOptRow>()!.valueText.Text);
    }

    [Fact]
    public void ScrollingDeselectsTheSelectedItem()
    {
        // Collect so many items that the gear screen and the bag can scroll.
        for (var i = 0; i < 24; i++) Items.Weapons.Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, tier: 2));
        foreach (var material in TrainBalance.MatOrder) Inventory.ForceAdd(material, 3000);
        var gear = Open<GearPopup>();
        Tap(gear.bagGrid, cell: 3);
        RunFrames(30);
        Assert.True(gear.bubble.Object.IsActive);
        gear.bagScroll.ScrolledPx += 20;
        RunFrames(1);
        Assert.False(gear.bubble.Object.IsActive);
        PopupManager.Instance.CloseAll();
        RunFrames(2);

        var bag = Open<BagPopup>();
        Tap(bag.matGrid, cell: 3);
        RunFrames(30);
        Assert.True(bag.bubble.Object.IsActive);
        bag.matScroll.ScrolledPx += 20;
        RunFrames(1);
        Assert.False(bag.bubble.Object.IsActive);
    }

    [Fact]
    public void TheLastVisibleRowOfALongListIsCutOff()
    {
        // If the visible part ended between two rows, players would think that they see the whole list.
        for (var i = 0; i < 40; i++) Items.Weapons.Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 2));
        ScrollView[] lists =
            [Open<GearPopup>().bagScroll, Open<StoragePopup>().bagScroll, Open<LanternWorkbenchPopup>().gridScroll, Open<ProfilePopup>().scroll];
        Assert.All(lists, static list =>
        {
            var grid = list.Content!.Object.Get<GridLayout>()!;
            Assert.True(list.MaxScrolledPx > 0);
            // At least 20 pixels of the last visible row are cut off, and at least 20 are visible.
            Assert.InRange((list.Area.Height - grid.Padding.Top) % (grid.CellSize.Y + grid.Spacing.Y), 20, grid.CellSize.Y - 20);
        });
    }

    [Fact]
    public void AnItemIsDeletedByTwoTapsEvenIfOtherItemsArriveMeanwhile()
    {
        Inventory.ForceAdd("sand", 7);
        Inventory.ForceAdd("copper", 120);
        var bag = Open<BagPopup>();
        Tap(bag.matGrid.Object.Children[0].Get<UiRect>()!);
        var (name, kind) = (bag.bubble.nameText.Text, bag.bubble.kindText.Text);

        // A tap on the bubble beside its buttons doesn't reach the cells behind it.
        Tap(bag.bubble.whereText.Area);
        Assert.True(bag.bubble.Object.IsActive);
        // The dirt comes before the sand in the bag. But the sand must stay selected.
        Inventory.ForceAdd("dirt", 30);
        WaitWhilePlayerReadsScreen();

        // The first tap asks whether to delete the item. That makes the bubble taller, but the button stays under the pointer.
        var button = bag.bubble.delButton.Area;
        var buttonCenter = button.ToScreen(button.LocalRect.Center);
        Tap(buttonCenter);
        Assert.Equal(name, bag.bubble.nameText.Text);
        Assert.Equal(kind, bag.bubble.kindText.Text);
        // The second click of a double click neither answers the question nor closes it.
        var question = bag.bubble.delArmed.Object;
        Tap(buttonCenter);
        Assert.True(question.IsActive);
        Assert.Equal(7, Inventory.Count("sand"));
        // After a moment, a tap on the same point deletes the sand, and nothing else.
        WaitWhilePlayerReadsScreen();
        Tap(buttonCenter);
        Assert.Equal(0, Inventory.Count("sand"));
        Assert.Equal(30, Inventory.Count("dirt"));
        Assert.Equal(120, Inventory.Count("copper"));
    }

    [Fact]
    public void AnyOtherTapCancelsADeletionOrAPurchase()
    {
        // Gear: the player taps the delete button, but opens another screen instead of confirming. Afterwards, the delete button is back.
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, 10000);
        Items.Weapons.Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, 6));
        Items.Weapons[^1].Opts = [new GearOption { Id = "crit", V = 1 }];
        var gear = Open<GearPopup>();
        Tap(gear.bagGrid.Object.Children[0].Get<UiRect>()!);
        Tap(gear.bubble.delButton.Area);
        Assert.True(gear.bubble.delArmed.Object.IsActive);
        Tap(gear.bubble.optionButton.Area);
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<GearOptionPopup>(), maxSeconds: 60));
        PopupManager.Instance.ClosePopup<GearOptionPopup>();
        RunFrames(2);
        Assert.True(gear.bubble.delButton.Object.IsActive);

        // Escape closes the bubble first, then the screen.
        foreach (var isScreenOpen in (bool[])[true, false])
        {
            PopupManager.Instance.TryCloseTopByBackKey();
            Assert.False(gear.bubble.Object is { IsAlive: true, IsActive: true });
            Assert.Equal(isScreenOpen, PopupManager.Instance.IsOpen<GearPopup>());
        }

        // Frames for the hero's portrait: a purchase also needs two taps.
        var profile = Open<ProfilePopup>();
        var frames = profile.grid.Object.Children.Select(static child => child.Get<ProfileCell>()!).ToList();
        var forSale = ProfileBalance.Frames.ToList().FindIndex(static frame => frame.Price > 0);
        profile.scroll.PositionShareFromBottom = 0;
        // Another tap between the two taps on a frame cancels the purchase. Try it with a frame that isn't for sale and with the rename button.
        foreach (var other in (UiRect[])[frames[forSale - 1].Area, profile.renameButton.Area])
        {
            Tap(frames[forSale].Area);
            Tap(other);
            Tap(frames[forSale].Area);
            Assert.Empty(UserDataManager.Instance.Data.Camp.Bought);
            Tap(other);
            WaitWhilePlayerReadsScreen();
        }
        // Two taps on the frame buy it, if there was no tap elsewhere between them.
        Tap(frames[forSale].Area);
        WaitWhilePlayerReadsScreen();
        Tap(frames[forSale].Area);
        Assert.Equal([ProfileBalance.Frames[forSale].Id], UserDataManager.Instance.Data.Camp.Bought);
    }

    [Fact]
    public void GradesOutsideTheTableHaveTheColoursOfTheNearestGrade()
    {
        // BagTints has different colours for 13 grades, from 0 to 12.
        Assert.Equal(BagTints.GetColors(0), BagTints.GetColors(-3));
        Assert.Equal(BagTints.GetColors(12), BagTints.GetColors(40));
        Assert.Equal(13, Enumerable.Range(0, 13).Select(BagTints.GetColors).Distinct().Count());
        // Ore has at most the colours of grade 10. Rare materials have those of grade 11.
        var ore = new MaterialCatalog.Def("ore") { Kind = MaterialCatalog.Kind.Ore, Tier = 14 };
        var rareMaterial = new MaterialCatalog.Def("horn") { Rarity = MaterialCatalog.Rarity.Rare };
        Assert.Equal(BagTints.GetColors(10), BagTints.GetColors(ore));
        Assert.Equal(BagTints.GetColors(11), BagTints.GetColors(rareMaterial));
    }

    [Fact]
    public void TwoAccessoriesOfTheSameKindAreNeverWornTogether()
    {
        // The hero has four accessories. The first and the third are of the same kind.
        var all = AccBalance.All;
        foreach (var idx in (int[])[all[0].Idx, all[1].Idx, all[0].Idx, all[2].Idx])
        {
            var item = Inventory.NewItem(idx);
            item.Star = 1;
            Items.Accs.Add(item);
        }
        var gear = Open<GearPopup>();
        var accessoryTab = gear.chips[4];
        // The hero puts on one accessory after the other. These are the indices of the two that he wears after each step, with -1 for none.
        int[][] wornAfterStep =
        [
            [0, -1],
            [0, 1],
            [2, 1], // Accessory 2 replaces 0. Both are of the same kind and have the same effect, so no message mentions the old one.
            [3, 1], // Accessory 3 replaces 2, which is of another kind. A message says that 2 was unequipped.
        ];
        Loc.Init("en");
        for (var i = 0; i < 4; i++)
        {
            // Click the next accessory in the list. The list contains those that aren't worn, sorted by their ids.
            accessoryTab.onTap!();
            var cells = gear.bagGrid.Object.Children.Select(static child => child.Get<GearCell>()!).ToList();
            var notWorn = Items.Accs.Where(static item => item.Id != Items.AccOn && item.Id != Items.AccOn2).OrderBy(static item => item.Id).ToList();
            cells[notWorn.IndexOf(Items.Accs[i])].Object.Get<Button>()!.Click();
            gear.bubble.mainButton.onTap!();
            Assert.Equal(wornAfterStep[i].Select(static index => index < 0 ? -1 : Items.Accs[index].Id), [Items.AccOn, Items.AccOn2]);
            var isMessageShown = FieldHud.Instance!.toastText!.Text.EndsWith(all[0].Name + " unequipped");
            Assert.Equal(i == 3, isMessageShown);
        }
    }

    [Fact]
    public void OfTwoEqualLanternsOneIsWornAndTheOtherIsInTheBag()
    {
        for (var i = 0; i < 20; i++) Items.Weapons.Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, tier: 2));
        // The player lost a lantern, made the same one again, put it on, and then found the old one.
        var made = LanternBalance.Give("moss")!;
        LanternBalance.Equip("moss");
        var found = Inventory.NewItem(made.Idx);
        Items.Lanterns.Add(found);
        var gear = Open<GearPopup>();
        var shownItems = gear.bagGrid.Object.Children.Count(static child => child.Get<GearCell>()!.icon.Sprite != null);
        // The bag contains 20 weapons and the lantern that isn't worn.
        Assert.Equal("21 / 25", gear.countText.Text);
        Assert.Equal(21, shownItems);
        // The lantern comes after the 20 weapons. Delete it, and confirm that.
        Tap(gear.bagGrid, cell: 20);
        gear.bubble.delButton.onTap!();
        WaitWhilePlayerReadsScreen();
        gear.bubble.delArmed.onTap!();
        Assert.Equal(made, Items.Lanterns.Single());
        Assert.Equal("moss", LanternBalance.WornId);
    }

    private static void Tap(GridLayout grid, int cell) => grid.Object.Children[cell].Get<Button>()!.Click();

    private T Open<T>() where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsAnyOpen, maxSeconds: 60));
        RunFrames(2);
        return PopupManager.Instance.FindOpen<T>()!;
    }
}
