using Lampwarren.Game.Camp.Furnace;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp.Furnace;

public sealed class FurnacePopupTests : FieldTest
{
    private static readonly MaterialCatalog.Def CopperIngot = MaterialCatalog.Get("i_copper")!;

    private static FurnacePopup Screen => PopupManager.Instance.FindOpen<FurnacePopup>()!;

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    private static SmeltJob? Job => Camp.Furnace[0];

    public FurnacePopupTests()
    {
        LoadTablesAndAtlases();
        var save = new UserData();
        save.Camp.Lv = 3;
        OpenField(save);
    }

    [Fact]
    public void TakingFinishedIngotsOutDoesNotStopTheJob()
    {
        // Nine copper ores are enough for three ingots, which need 10 seconds each.
        Inventory.AddMat("copper", 9);
        OpenFurnace();
        Screen.goButton.Button.Click();
        Assert.Equal((0, 3), (Inventory.Total("copper"), Job!.Count));
        PopupManager.Instance.CloseAll();

        // After 25 seconds, two are finished and the third is half finished.
        ClockSource.Advance(seconds: 25);
        Assert.Equal(2, FurnacePopup.Done(Job));
        OpenFurnace();
        RunFrames();
        var slot = Screen.slots.Object.GetInSelfOrChildren<SmeltSlot>()!;
        Assert.Equal(0.5f, slot.fill.Height / slot.fill.Parent!.Height, 0.05f);
        Screen.Tap(slot: 0);
        Assert.Equal(2, Inventory.Count("i_copper"));
        Assert.Equal((1, 0), (Job!.Count, FurnacePopup.Done(Job)));
        Assert.InRange(FurnacePopup.LeftSec, 4, 5.1);
        ClockSource.Advance(seconds: 5.1);
        Screen.Tap(slot: 0);
        Assert.Equal(3, Inventory.Count("i_copper"));
        Assert.Null(Job);
    }

    [Fact]
    public void TheScreenOpensAgainWithTheLastChosenIngot()
    {
        // At this level, the furnace can make more than one kind of ingot.
        UserDataManager.Instance.Data.Camp.Lv = 8;
        OpenFurnace();
        var copper = Screen.oreName.Text;
        Screen.ingots.Object.Children[1].Require<IngotCell>().onTap!();
        var iron = Screen.oreName.Text;
        Assert.NotEqual(copper, iron);
        PopupManager.Instance.CloseAll();
        OpenFurnace();
        Assert.Equal(iron, Screen.oreName.Text);
    }

    [Theory]
    [InlineData("")]
    [InlineData("stone")]
    public void AnInvalidJobIsRemovedFromItsSlot(string ingot)
    {
        // The furnace only makes ingots. Neither stone nor an empty name is an ingot.
        Camp.Furnace.Add(new SmeltJob { Ingot = ingot, Count = 3, Seconds = 10, Ratio = 3 });
        Assert.Equal(0, FurnacePopup.FreeSlot);
        Assert.Null(Job);
    }

    [Fact]
    public void NothingIsLostIfTheGameIsKilledAfterAnySave()
    {
        // Nine copper ores make three ingots, which need 10 seconds each. An ad (AdCutAll) saves half an hour, so it finishes them all.
        using var folder = new TestFolder();
        UserDataManager.SaveDirectory = folder.Path;
        CheatFlags.NoSave = false;
        Inventory.AddMat("copper", 9);
        OpenFurnace();
        var (saves, badSaves) = (0, 0);
        UserDataManager.Instance.Saving += () =>
        {
            saves++;
            // All copper must be there: as ore, as ingots, or in the furnace.
            var ingots = Inventory.Total("i_copper") + Camp.Furnace.Sum(static job => job?.Count ?? 0);
            var hasLostCopper = Inventory.Total("copper") + CopperIngot.Ratio * ingots != 9;
            // If the player has watched an ad, the job must be finished.
            var hasLostAd = AdService.Used(AdService.Furnace) > 0 && FurnacePopup.LeftSec > 0;
            if (hasLostCopper || hasLostAd) badSaves++;
        };

        // After each of the four actions, load the save again, as if the game had been killed.
        Screen.goButton.Button.Click();
        UserDataManager.Instance.Load();
        ClockSource.Advance(seconds: 10.1);
        Screen.Tap(slot: 0);
        UserDataManager.Instance.Load();
        Assert.Equal((1, 2), (Inventory.Count("i_copper"), Job!.Count));
        // Watch an ad to finish the other two, and take them.
        Screen.AdCutAll();
        UserDataManager.Instance.Load();
        Screen.Tap(slot: 0);
        UserDataManager.Instance.Load();
        Assert.Equal(3, Inventory.Count("i_copper"));
        Assert.Null(Job);
        Assert.Equal((4, 0), (saves, badSaves));
        CheatFlags.NoSave = true;
    }

    [Fact]
    public void IngotsThatDoNotFitIntoTheBagStayInTheFurnace()
    {
        // Five ingots are finished in the first slot. The second slot has just begun to make two, each of 4 ore.
        Camp.Furnace.AddRange([new SmeltJob { Ingot = "i_copper", Count = 5, Seconds = 10, Ratio = 3, StartUtc = FurnacePopup.Now - 50_000 },
            new SmeltJob { Ingot = "i_copper", Count = 2, Seconds = 10, Ratio = 4, StartUtc = FurnacePopup.Now }]);
        // Fill the bag, except for the two slots of ore and ingots.
        Inventory.AddMat("dirt", Inventory.WallStack * (Inventory.BaseMatSlots - 2));
        Inventory.AddMat("copper", 1);
        Inventory.AddMat("i_copper", Inventory.Stack - 2);
        OpenFurnace();
        // There is room for two ingots. Three stay in the furnace.
        Screen.Tap(slot: 0);
        Assert.Equal(Inventory.Stack, Inventory.Count("i_copper"));
        Assert.Equal((3, 3), (Job!.Count, FurnacePopup.Done(Job)));
        // A job without a finished ingot stops when it is tapped, and returns its ore.
        Screen.Tap(slot: 1);
        Assert.Equal(1 + 2 * 4, Inventory.Count("copper"));
        Assert.Null(Camp.Furnace[1]);
    }

    [Fact]
    public void AJobStillFinishesAfterTheClockWasSetBack()
    {
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 2, Seconds = 10, Ratio = 3, StartUtc = FurnacePopup.Now });
        ClockSource.SetUtcNow(ClockSource.UtcNow.AddYears(-1));
        OpenFurnace();
        ClockSource.Advance(seconds: 20.1);
        Screen.Tap(slot: 0);
        Assert.Equal(2, Inventory.Count("i_copper"));
    }

    [Fact]
    public void ADoubleTapTakesIngotsOutWithoutStoppingTheJob()
    {
        // The job makes an ingot each minute, and has run for a little more than three minutes.
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 10, Seconds = 60, Ratio = 3, StartUtc = FurnacePopup.Now - 190_000 });
        OpenFurnace();
        RunFrames();
        var slot = Screen.slots.Object.GetInSelfOrChildren<SmeltSlot>()!;
        // After the first tap, no finished ingot is left, so another tap stops the job. But the second tap of a double tap is ignored.
        Tap(slot.Area);
        Tap(slot.Area);
        Assert.Equal((3, 7), (Inventory.Count("i_copper"), Job!.Count));
        // A later tap does stop it. The ore of the other seven ingots returns.
        WaitWhilePlayerReadsScreen();
        Tap(slot.Area);
        Assert.Equal(7 * 3, Inventory.Count("copper"));
    }

    [Fact]
    public void AnAdShortensSmeltingByHalfAnHourAndGemsFinishAllJobs()
    {
        const int Gems = 100;
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, Gems);
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_nebula", Count = 4, Seconds = 600, Ratio = 12, StartUtc = FurnacePopup.Now });
        OpenFurnace();
        Screen.AdCutAll();
        const int SecondsLeft = 4 * 600 - 30 * 60;
        Assert.InRange(FurnacePopup.LeftSec, SecondsLeft - 5, SecondsLeft);
        // Each minute costs 3 gems.
        Screen.GemFinishAll();
        Assert.Equal(4, FurnacePopup.Done(Job));
        Assert.Equal(Gems - 3 * SecondsLeft / 60, (int)UserDataManager.Instance.Data.Currency.Get(CurrencyType.Gem));
    }

    [Fact]
    public void AnAdThatEndsAfterTheScreenWasClosedStillCounts()
    {
        var services = FakeServices.Install();
        RewardedAds.Init(onDone: static _ => { });
        services.GiveConsent();
        RunFrames();
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 1, Seconds = 600, Ratio = 3, StartUtc = FurnacePopup.Now });
        OpenFurnace();
        // The player watches an ad to shorten all jobs. The screen is closed before the ad ends.
        Screen.AdCutAll();
        PopupManager.Instance.CloseAll();
        services.EarnReward();
        RunFrames(2);
        Assert.Equal(1, AdService.Used(AdService.Furnace));
        Assert.Equal(1, FurnacePopup.Done(Job));
    }

    [Fact]
    public void TheThirdSlotIsBoughtWithTwoTapsWithinTwoSeconds()
    {
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, 250);
        OpenFurnace();
        Screen.BuySlot();
        // The first tap has only asked whether the player is sure. The question disappears after two seconds, so the next tap asks again.
        Game.RunSeconds(2.2f);
        Screen.BuySlot();
        // This tap is ignored, because the player can't have read the question yet.
        Screen.BuySlot();
        Assert.False(IsThirdSlotOpen());
        WaitWhilePlayerReadsScreen();
        Screen.BuySlot();
        Assert.True(IsThirdSlotOpen());

        static bool IsThirdSlotOpen() => FurnacePopup.Open(2);
    }

    [Theory]
    [InlineData(59, "59 s")]
    [InlineData(59.2, "1 min 0 s")]
    [InlineData(3600, "1 h")]
    [InlineData(3601, "1 h 1 min")]
    [InlineData(7170, "2 h")]
    public void DurationsAreRoundedUpToReadableTexts(double seconds, string text)
    {
        Loc.Set("en");
        Assert.Equal(text, FurnacePopup.FormatTime(seconds));
    }

    private void OpenFurnace()
    {
        PopupManager.Instance.OpenPopup<FurnacePopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<FurnacePopup>()));
    }
}
