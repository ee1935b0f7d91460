using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class BossRewardTests : FieldTest
{
    private readonly List<bool> answers = [];

    public BossRewardTests()
    {
        LoadTablesAndAtlases();
        OpenField();
    }

    private static CurrencyData Purse => UserDataManager.Instance.Data.Currency;

    private BossRewardPopup Ask(string lair = "slime")
    {
        BossRewardPopup.Open(new BossChestSave { Id = lair, Loot = new() { Battle = lair, Diff = 1, Mats = new() { ["dirt"] = 40, ["stone"] = 0 } } }, answers.Add);
        return Shown();
    }

    private BossRewardPopup Shown()
    {
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<BossRewardPopup>()));
        return PopupManager.Instance.Find<BossRewardPopup>()!;
    }

    [Fact]
    public void EachLairDoublesForAnAdOnceADayThenForMoreAndMoreGems()
    {
        var screen = Ask();
        Assert.Equal((true, false), (screen.adButton.Object.IsActive, screen.gemButton.Object.IsActive));
        screen.adButton.onTap!();
        Assert.True(Game.RunUntil(() => answers.Count == 1));

        Assert.False(Ask().adButton.Object.IsActive);
        PopupManager.Instance.CloseAll();
        Assert.True(Ask("mine").adButton.Object.IsActive);
        PopupManager.Instance.CloseAll();
        Assert.Equal([true, false, false], answers);

        Purse.Add(CurrencyType.Gem, 59);
        Ask().gemButton.onTap!();
        Assert.Equal(39, Purse.Get(CurrencyType.Gem));
        // The second costs 40.
        Ask().gemButton.onTap!();
        Assert.Equal((39, true, 4), (Purse.Get(CurrencyType.Gem), BossRewardPopup.Waiting, answers.Count));
        PopupManager.Instance.CloseAll();
        Assert.Equal([true, false], answers.Skip(3));
    }

    [Fact]
    public void WhoNeedNotWatchSeesNoTelevision()
    {
        FakeServices.Install();
        var television = Ask().adButton.Object.Find("Row/Icon")!;
        Assert.True(television.IsActive);
        UserDataManager.Instance.Data.Shop.NoAds = true;
        RunFrames(2);
        Assert.False(television.IsActive);
    }

    [Fact]
    public void AnotherChestIsOpenedByAnAdOrNotAtAll()
    {
        BossRewardPopup.OpenChest(null, "chest", [new(null, "×3"), new(null, "×4")], answers.Add);
        var screen = Shown();
        Assert.Equal((false, true, 2), (screen.takeButton.Object.IsActive, screen.closeButton!.Object.IsActive, screen.chips.Object.Children.Count(static c => c.IsActive)));
        screen.closeButton.Click();
        Assert.Equal([false], answers);
    }

    /// <summary>Whoever gets rid of the screen would give up the second half without a word.</summary>
    [Fact]
    public void OnlyItsButtonsEndTheQuestionOfABoss()
    {
        var screen = Ask();
        WaitBeforeTap();
        PopupManager.Instance.TryCloseTopByBackKey();
        Tap(screen.dimButton!.Area.ToScreen(screen.dimButton.Area.LocalRect.Min + new Vector2(20, 20)));
        Assert.Equal((true, 0), (BossRewardPopup.Waiting, answers.Count));
        Tap(screen.takeButton.Area);

        BossRewardPopup.OpenChest(null, "chest", [], answers.Add);
        Shown();
        WaitBeforeTap();
        PopupManager.Instance.TryCloseTopByBackKey();
        Assert.Equal([false, false], answers);
    }

    [Fact]
    public void WhoseScreenNeverCameIsAnsweredToo()
    {
        BossRewardPopup.OpenChest(null, "chest", [], answers.Add);
        PopupManager.Instance.CloseAll();
        RunFrames(2);
        Assert.Equal((false, 1), (BossRewardPopup.Waiting, answers.Count));
    }
}
