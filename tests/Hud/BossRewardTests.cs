using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class BossRewardTests : FieldTest
{
    // True for each offer that the player accepted by watching an ad or paying gems.
    private readonly List<bool> wasEachOfferAccepted = [];

    public BossRewardTests()
    {
        LoadTablesAndAtlases();
        OpenField();
    }

    private static CurrencyData Purse => UserDataManager.Instance.Data.Currency;

    private BossRewardPopup OpenBossReward(string boss = "slime")
    {
        var loot = new BossLoot { Battle = boss, Diff = 1, Mats = new() { ["dirt"] = 40, ["stone"] = 0 } };
        BossRewardPopup.Open(new BossChestSave { Id = boss, Loot = loot }, wasEachOfferAccepted.Add);
        return WaitForPopup();
    }

    private BossRewardPopup WaitForPopup()
    {
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<BossRewardPopup>()));
        return PopupManager.Instance.FindOpen<BossRewardPopup>()!;
    }

    [Fact]
    public void EachBossDoublesItsRewardForOneAdADayAndThenForRisingGemPrices()
    {
        var popup = OpenBossReward();
        Assert.True(popup.adButton.Object.IsActive);
        Assert.False(popup.gemButton.Object.IsActive);
        popup.adButton.onTap!();
        Assert.True(Game.RunUntil(() => wasEachOfferAccepted.Count == 1));
        Assert.Equal([true], wasEachOfferAccepted);
        wasEachOfferAccepted.Clear();

        // The player has watched today's only ad for the slime's reward. Another boss still offers one. Closing the screen declines the offer.
        Assert.False(OpenBossReward().adButton.Object.IsActive);
        PopupManager.Instance.CloseAll();
        Assert.True(OpenBossReward("mine").adButton.Object.IsActive);
        PopupManager.Instance.CloseAll();
        Assert.Equal([false, false], wasEachOfferAccepted);
        wasEachOfferAccepted.Clear();

        // Now the player pays 20 gems.
        Purse.Add(CurrencyType.Gem, 59);
        OpenBossReward().gemButton.onTap!();
        Assert.Equal(59 - 20, Purse.Get(CurrencyType.Gem));
        Assert.Equal([true], wasEachOfferAccepted);
        wasEachOfferAccepted.Clear();

        // The second time costs 40 gems. The player can't pay, so the screen stays open.
        OpenBossReward().gemButton.onTap!();
        Assert.Equal(59 - 20, Purse.Get(CurrencyType.Gem));
        Assert.True(BossRewardPopup.Waiting);
        Assert.Empty(wasEachOfferAccepted);
        PopupManager.Instance.CloseAll();
        Assert.Equal([false], wasEachOfferAccepted);
    }

    [Fact]
    public void TheAdIconDisappearsWhenThePlayerHasBoughtTheGameWithoutAds()
    {
        FakeServices.Install();
        var adIcon = OpenBossReward().adButton.Object.Find("Row/Icon")!;
        Assert.True(adIcon.IsActive);
        UserDataManager.Instance.Data.Shop.NoAds = true;
        RunFrames(2);
        Assert.False(adIcon.IsActive);
    }

    [Fact]
    public void AnOrdinaryChestCanBeLeftClosed()
    {
        BossRewardPopup.OpenChest(art: null, "chest", [new(null, "×3"), new(null, "×4")], wasEachOfferAccepted.Add);
        var popup = WaitForPopup();
        // Only the reward of a boss has a button to take it. A chest has a button to close the screen, which declines the offer.
        Assert.False(popup.takeButton.Object.IsActive);
        Assert.True(popup.closeButton!.Object.IsActive);
        Assert.Equal(2, popup.chips.Object.Children.Count(static chip => chip.IsActive));
        popup.closeButton.Click();
        Assert.Equal([false], wasEachOfferAccepted);
    }

    [Fact]
    public void OnlyItsButtonsCloseTheRewardOfABoss()
    {
        // The back key and a tap beside the screen must do nothing. Otherwise players would lose the doubling by accident.
        var popup = OpenBossReward();
        WaitWhilePlayerReadsScreen();
        PopupManager.Instance.TryCloseTopByBackKey();
        Tap(popup.dimButton!.Area.ToScreen(popup.dimButton.Area.LocalRect.Min + new Vector2(20, 20)));
        Assert.True(BossRewardPopup.Waiting);
        Assert.Empty(wasEachOfferAccepted);
        // This button takes the reward without doubling it, so the offer is declined.
        Tap(popup.takeButton.Area);

        // An ordinary chest can be closed with the back key.
        BossRewardPopup.OpenChest(art: null, "chest", [], wasEachOfferAccepted.Add);
        WaitForPopup();
        WaitWhilePlayerReadsScreen();
        PopupManager.Instance.TryCloseTopByBackKey();
        Assert.Equal([false, false], wasEachOfferAccepted);
    }

    [Fact]
    public void ThePopupAnswersItsCallerOnceEvenIfItNeverOpens()
    {
        BossRewardPopup.OpenChest(art: null, "chest", [], wasEachOfferAccepted.Add);
        PopupManager.Instance.CloseAll();
        RunFrames(2);
        Assert.False(BossRewardPopup.Waiting);
        Assert.Single(wasEachOfferAccepted);
    }
}
