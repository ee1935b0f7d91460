using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class FaintTests : FieldTest
{
    /// <summary>After this time, a hero who fainted is awake in the camp.</summary>
    private const float WakeUpSeconds = 2.3f;

    public FaintTests()
    {
        LoadTablesAndAtlases();
        Loc.Init("en");
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 6);
    }

    private static UserData Data => UserDataManager.Instance.Data;

    private static FieldLostBag LostBag => Field.LostBag!;

    private static FaintPopup Popup => PopupManager.Instance.FindOpen<FaintPopup>()!;

    [Fact]
    public void ALostBagSurvivesARestartAndIsFetchedWithEverythingInIt()
    {
        Inventory.ForceAdd("stone", 7);
        var pick = GearDB.Make(GearDB.IdxOf(GearDB.Pick, "iron"), staffGrade: 0);
        Data.Inventory.Picks.Add(pick);
        var droppedBags = 0;
        LostBag.Dropped += () => droppedBags++;
        Faint();
        Tap(Popup.dropButton);
        Assert.Equal(0, Inventory.Count("stone"));
        Assert.Equal(1, droppedBags);
        Assert.Single(Data.Cave.LostBag!.Gear);
        Assert.True(Health.IsDown);
        Game.RunSeconds(WakeUpSeconds);
        Assert.Equal(Field.HomeSpot, HeroPosition);
        Assert.Equal(Health.MaxHp, Health.Hp);

        SceneTree.NotifyQuit();
        OpenField(UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(Data)));
        // The bag is where the hero fainted. He returns and picks it up. NotifyPause then saves his inventory, as when the player leaves the game.
        AssertNear(new Vector2(1040.5f, 1040.5f), LostBag.Pos);
        PutHeroOnOpenGround(1040, 1040, radius: 6);
        Game.RunSeconds(3);
        SceneTree.NotifyPause(true);
        Assert.Equal(7, Inventory.Count("stone"));
        Assert.False(LostBag.Has);
        Assert.Contains(Data.Inventory.Picks, item => item.Id == pick.Id);
        Assert.Null(Data.Cave.LostBag);
    }

    // The last column is the height in pixels of the panel's hidden parts: the older bag's card and the button for keeping the bag.
    [Theory]
    [InlineData(false, false, "You wake up by the campfire", false, 240)]
    [InlineData(false, true, "The earlier bag will be gone for good", true, 0)]
    [InlineData(true, false, "Your bag is waiting where you fell", true, 130)]
    [InlineData(true, true, "This bag stays here. Your earlier one will vanish", true, 0)]
    public void TheScreenTellsWhatHappensToTheBagAndHasNoGapsForHiddenParts(
        bool hasItems, bool hasOlderBag, string dropText, bool canKeepBag, float heightPxSavedByHiding)
    {
        Faint(stonesInLostBag: hasOlderBag ? 5 : 0, stonesInBag: hasItems ? 3 : 0);
        Assert.Equal(dropText, Popup.dropButton.sub!.Text);
        Assert.Equal(canKeepBag, Popup.adButton.Object.IsActive);

        // The panel leaves no space for hidden parts. Show them: the panel must grow by their whole height.
        var panel = Popup.Object.Find("Panel")!.Get<UiRect>()!;
        panel.UpdateLayout();
        var heightBefore = panel.Height;
        Popup.oldCard.Object.IsActive = true;
        Popup.adButton.Object.IsActive = true;
        panel.UpdateLayout();
        Assert.Equal(heightPxSavedByHiding, panel.Height - heightBefore, 0.01f);

        // An empty bag isn't dropped. The older one vanishes in any case.
        Tap(Popup.dropButton);
        Assert.Equal(hasItems, LostBag.Has);
        Assert.Equal(hasItems ? 3 : 0, Data.Cave.LostBag?.Mats["stone"] ?? 0);
    }

    [Fact]
    public void FourMaterialsAreShownAndTheOthersOnlyCounted()
    {
        foreach (var (key, count) in new[] { ("dirt", 1), ("stone", 1200), ("sand", 3), ("ice", 9), ("moss", 2), ("honey", 4) })
            Inventory.ForceAdd(key, count);
        Data.Inventory.Mats["lava"] = 0;
        Data.Inventory.Picks.Add(GearDB.Make(GearDB.IdxOf(GearDB.Pick, "iron"), staffGrade: 0));
        Faint();
        // 1 + 1200 + 3 + 9 + 2 + 4 materials. The lava, of which there is none, doesn't appear.
        Assert.Equal("Materials: 1,219, gear: 1", Popup.bagText.Text);
        // Four materials, then the gear (×1), then the number of other materials, which is a text without a picture.
        var chips = Popup.chips.Object.Children.Select(static child => child.Get<RewardChip>()!);
        Assert.Equal(["×1200", "×9", "×4", "×3", "×1", "+2"],
            chips.Select(static chip => chip.count.Text + (chip.plain!.Object.IsActive ? chip.plain.Text : "")));
    }

    [Fact]
    public void GettingUpCostsGemsAndBecomesMoreExpensive()
    {
        Data.Currency.Gem = 50;
        Faint(stonesInBag: 4);
        // Count saves in which the gems are paid, but the hero is still down. If the game ended after one, the player would have paid for nothing.
        var badSaves = 0;
        UserDataManager.Instance.Saving += () => badSaves += Data.Currency.Gem == 20 && Data.Cave.Hp < 1 ? 1 : 0;
        Tap(Popup.gemButton);
        Assert.Equal(50 - 30, (int)Data.Currency.Gem);
        Assert.False(Health.IsDown);
        Assert.Equal(4, Inventory.Count("stone"));
        Assert.Equal(0, badSaves);
        // Afterwards, nothing can hurt the hero for three seconds.
        Assert.InRange(Health.InvLeft, 2.9f, 3);
        Assert.False(FaintPopup.Waiting);

        // The second time costs more than the 20 gems that are left.
        Faint();
        Tap(Popup.gemButton);
        Assert.Equal(20, (int)Data.Currency.Gem);
        Assert.True(FaintPopup.Waiting);
        // The back key doesn't close the screen. Otherwise players would lose the bag by accident.
        HoldKeys(0.1f, Key.Escape);
        Assert.True(FaintPopup.Waiting);
        // An ad lets him keep the bag, but he wakes up in the camp.
        Tap(Popup.adButton);
        Game.RunSeconds(WakeUpSeconds);
        Assert.Equal(4, Inventory.Count("stone"));
        Assert.False(LostBag.Has);
        Assert.Equal(Field.HomeSpot, HeroPosition);
    }

    [Fact]
    public void AnAdThatEndsLateDoesNotAnswerTheNextRequest()
    {
        var services = FakeServices.Install();
        RewardedAds.Init(static _ => { });
        services.GiveConsent();
        RunFrames();
        services.FinishLoadingAd(incomeFromThousandAds: 1);
        Faint(stonesInBag: 4);
        Tap(Popup.adButton);
        services.ReportAdShown();
        RunFrames();
        // While the ad still runs, the player gives up the bag. Then the hero faints again.
        Tap(Popup.dropButton);
        Game.RunSeconds(WakeUpSeconds);
        Inventory.ForceAdd("dirt", 1);
        Faint();
        // Only now the ad ends. Its reward isn't for this bag, so the screen still waits for an answer.
        services.EarnReward();
        services.CloseAd();
        RunFrames(5);
        Assert.True(FaintPopup.Waiting);
    }

    [Fact]
    public void TheHeroWakesInTheCampEvenIfTheScreenCannotOpen()
    {
        ExpectedLoggedErrorCount = 1;
        AssetLoader.Add("Popup/FaintPopup", () => throw new FileNotFoundException("provoked"));
        Inventory.ForceAdd("stone", 2);
        Health.Smite(HeroPosition);
        Game.RunSeconds(2.5f);
        Assert.False(FaintPopup.Waiting);
        Assert.False(Health.IsDown);
        Assert.True(LostBag.Has);
        Assert.Equal(Field.HomeSpot, HeroPosition);
    }

    [Fact]
    public void AHeroWhoFaintsInABossFightKeepsHisBag()
    {
        Inventory.ForceAdd("stone", 2);
        IdleBoss.StartFight();
        Health.Smite(from: HeroPosition);
        RunFrames(3);
        Assert.False(FaintPopup.Waiting);
        Assert.Equal(2, Inventory.Count("stone"));
    }

    private static void Tap(FlatButton button) => button.onTap!();

    /// <param name="stonesInLostBag">If this isn't 0, the hero faints with these stones first, and leaves them behind in another bag.</param>
    private void Faint(int stonesInLostBag = 0, int stonesInBag = 0)
    {
        if (stonesInLostBag > 0)
        {
            Inventory.ForceAdd("stone", stonesInLostBag);
            Faint();
            Tap(Popup.dropButton);
            Game.RunSeconds(WakeUpSeconds);
        }
        if (stonesInBag > 0) Inventory.ForceAdd("stone", stonesInBag);
        Health.ClearInvincible();
        Health.Smite(from: HeroPosition);
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsOpen<FaintPopup>(), maxSeconds: 60));
        RunFrames(2);
    }
}
