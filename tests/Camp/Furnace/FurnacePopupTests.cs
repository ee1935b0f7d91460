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
    private static readonly MaterialCatalog.Def Copper = MaterialCatalog.Get("i_copper")!;

    private static FurnacePopup Screen => PopupManager.Instance.Find<FurnacePopup>()!;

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
    public void JobsGoOnInRealTimeAndTakingIngotsOutKeepsTheRest()
    {
        Inventory.AddMat("copper", 9);
        Open();
        Screen.goButton.Button.Click();
        Assert.Equal((0, 3), (Inventory.Total("copper"), Job!.Count));
        PopupManager.Instance.CloseAll();

        Calendar.Advance(25);
        Assert.Equal(2, FurnacePopup.Done(Job));
        Open();
        RunFrames();
        var slot = Screen.slots.Object.GetInSelfOrChildren<SmeltSlot>()!;
        Assert.Equal(0.5f, slot.fill.Height / slot.fill.Parent!.Height, 0.05f);
        Screen.Tap(0);
        Assert.Equal((2, 1, 0), (Inventory.Count("i_copper"), Job!.Count, FurnacePopup.Done(Job)));
        Assert.InRange(FurnacePopup.LeftSec, 4, 5.1);
        Calendar.Advance(5.1);
        Screen.Tap(0);
        Assert.Equal((3, null), (Inventory.Count("i_copper"), Job));
    }

    [Fact]
    public void TheScreenOpensAgainWithTheLastChosenIngot()
    {
        UserDataManager.Instance.Data.Camp.Lv = 8;
        Open();
        var copper = Screen.oreName.Text;
        Screen.ingots.Object.Children[1].Require<IngotCell>().onTap!();
        var iron = Screen.oreName.Text;
        PopupManager.Instance.CloseAll();
        Open();
        Assert.True(iron != copper && Screen.oreName.Text == iron);
    }

    [Theory]
    [InlineData("")]
    [InlineData("stone")]
    public void AnInvalidJobIsRemovedFromItsSlot(string ingot)
    {
        Camp.Furnace.Add(new SmeltJob { Ingot = ingot, Count = 3, Seconds = 10, Ratio = 3 });
        Assert.Equal((0, null), (FurnacePopup.FreeSlot, Job));
    }

    [Fact]
    public void NothingIsLostIfTheGameIsKilledAfterAnySave()
    {
        using var folder = new TestFolder();
        UserDataManager.SaveDirectory = folder.Path;
        CheatFlags.NoSave = false;
        Inventory.AddMat("copper", 9);
        Open();
        var (saves, badSaves) = (0, 0);
        UserDataManager.Instance.Saving += () =>
        {
            saves++;
            var copper = Inventory.Total("copper") + Copper.Ratio * (Inventory.Total("i_copper") + Camp.Furnace.Sum(static job => job?.Count ?? 0));
            if (copper != 9 || AdService.Used(AdService.Furnace) > 0 && FurnacePopup.LeftSec > 0) badSaves++;
        };

        Screen.goButton.Button.Click();
        UserDataManager.Instance.Load();
        Calendar.Advance(10.1);
        Screen.Tap(0);
        UserDataManager.Instance.Load();
        Assert.Equal((1, 2), (Inventory.Count("i_copper"), Job!.Count));
        Screen.AdCutAll();
        UserDataManager.Instance.Load();
        Screen.Tap(0);
        UserDataManager.Instance.Load();
        Assert.Equal((3, null), (Inventory.Count("i_copper"), Job));
        Assert.Equal((4, 0), (saves, badSaves));
        CheatFlags.NoSave = true;
    }

    [Fact]
    public void AnAlmostFullBagTakesWhatFitsAndAStoppedJobReturnsItsOre()
    {
        Camp.Furnace.AddRange([new SmeltJob { Ingot = "i_copper", Count = 5, Seconds = 10, Ratio = 3, StartUtc = FurnacePopup.Now - 50_000 },
            new SmeltJob { Ingot = "i_copper", Count = 2, Seconds = 10, Ratio = 4, StartUtc = FurnacePopup.Now }]);
        Inventory.AddMat("dirt", 999 * 22);
        Inventory.AddMat("copper", 1);
        Inventory.AddMat("i_copper", 97);
        Open();
        Screen.Tap(0);
        Assert.Equal((99, 3, 3), (Inventory.Count("i_copper"), Job!.Count, FurnacePopup.Done(Job)));
        Screen.Tap(1);
        Assert.Equal((9, null), (Inventory.Count("copper"), Camp.Furnace[1]));
    }

    [Fact]
    public void AJobStillFinishesAfterTheClockWasSetBack()
    {
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 2, Seconds = 10, Ratio = 3, StartUtc = FurnacePopup.Now });
        Calendar.SetUtcNow(Calendar.UtcNow.AddYears(-1));
        Open();
        Calendar.Advance(20.1);
        Screen.Tap(0);
        Assert.Equal(2, Inventory.Count("i_copper"));
    }

    [Fact]
    public void ADoubleTapTakesIngotsOutWithoutStoppingTheJob()
    {
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 10, Seconds = 60, Ratio = 3, StartUtc = FurnacePopup.Now - 190_000 });
        Open();
        RunFrames();
        var slot = Screen.slots.Object.GetInSelfOrChildren<SmeltSlot>()!;
        Tap(slot.Area);
        Tap(slot.Area);
        Assert.Equal((3, 7), (Inventory.Count("i_copper"), Job!.Count));
        WaitBeforeTap();
        Tap(slot.Area);
        Assert.Equal(21, Inventory.Count("copper"));
    }

    [Fact]
    public void AnAdSavesHalfAnHourAndGemsFinishAllJobs()
    {
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, 100);
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_nebula", Count = 4, Seconds = 600, Ratio = 12, StartUtc = FurnacePopup.Now });
        Open();
        Screen.AdCutAll();
        Assert.InRange(FurnacePopup.LeftSec, 595, 600);
        Screen.GemFinishAll();
        Assert.Equal((4, 70), (FurnacePopup.Done(Job), (int)UserDataManager.Instance.Data.Currency.Get(CurrencyType.Gem)));
    }

    [Fact]
    public void AnAdThatEndsAfterTheScreenWasClosedStillCounts()
    {
        var services = FakeServices.Install();
        RewardedAds.Init(static _ => { });
        services.GiveConsent();
        RunFrames();
        services.FinishLoading(0);
        Camp.Furnace.Add(new SmeltJob { Ingot = "i_copper", Count = 1, Seconds = 600, Ratio = 3, StartUtc = FurnacePopup.Now });
        Open();
        Screen.AdCutAll();
        PopupManager.Instance.CloseAll();
        services.EarnReward();
        RunFrames(2);
        Assert.Equal((1, 1), (AdService.Used(AdService.Furnace), FurnacePopup.Done(Job)));
    }

    [Fact]
    public void TheThirdSlotIsBoughtWithTwoTapsWithinTwoSeconds()
    {
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, 250);
        Open();
        Screen.BuySlot();
        Game.RunSeconds(2.2f);
        Screen.BuySlot();
        Screen.BuySlot();
        Assert.False(FurnacePopup.Open(2));
        WaitBeforeTap();
        Screen.BuySlot();
        Assert.True(FurnacePopup.Open(2));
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

    private void Open()
    {
        PopupManager.Instance.OpenPopup<FurnacePopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<FurnacePopup>()));
    }
}
