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
        PutHeroOnOpenGround(1040, 1040, 6);
    }

    private static UserData Data => UserDataManager.Instance.Data;

    private static FieldLostBag LostBag => Field.LostBag!;

    private static FaintPopup Popup => PopupManager.Instance.Find<FaintPopup>()!;

    [Fact]
    public void ALostBagSurvivesARestartAndIsFetchedWithEverythingInIt()
    {
        Inventory.ForceAdd("stone", 7);
        var pick = GearDB.Make(GearDB.IdxOf(GearDB.Pick, "iron"), 0);
        Data.Inventory.Picks.Add(pick);
        var droppedBags = 0;
        LostBag.Dropped += () => droppedBags++;
        Faint();
        Tap(Popup.dropButton);
        Assert.Equal((0, 1, 1, true), (Inventory.Count("stone"), droppedBags, Data.Cave.LostBag!.Gear.Count, Health.IsDown));
        Game.RunSeconds(WakeUpSeconds);
        Assert.Equal((Field.HomeSpot, Health.MaxHp), (HeroPosition, Health.Hp));

        // After a restart, the bag is still where the hero fainted.
        SceneTree.NotifyQuit();
        OpenField(UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(Data)));
        AssertNear(new Vector2(1040.5f, 1040.5f), LostBag.Pos);
        PutHeroOnOpenGround(1040, 1040, 6);
        Game.RunSeconds(3);
        SceneTree.NotifyPause(true);
        Assert.Equal((7, false), (Inventory.Count("stone"), LostBag.Has));
        Assert.Contains(Data.Inventory.Picks, item => item.Id == pick.Id);
        Assert.Null(Data.Cave.LostBag);
    }

    [Theory]
    [InlineData(false, false, "You wake up by the campfire", false, 240)]
    [InlineData(false, true, "The bag from last time vanishes for good", true, 0)]
    [InlineData(true, false, "The bag waits where you fell", true, 130)]
    [InlineData(true, true, "This bag waits here. The one from last time vanishes", true, 0)]
    public void TheScreenSaysWhatHappensToTheBag(bool hasItems, bool hasOlderBag, string dropText, bool canKeepBag, float hiddenHeight)
    {
        Faint(hasOlderBag ? 5 : 0, hasItems ? 3 : 0);
        var panel = Popup.Object.Find("Panel")!.Get<UiRect>()!;
        panel.UpdateLayout();
        var height = panel.Height;
        Assert.Equal((dropText, canKeepBag), (Popup.dropButton.sub!.Text, Popup.adButton.Object.IsActive));
        // The panel is only as high as its visible parts.
        Popup.oldCard.Object.IsActive = Popup.adButton.Object.IsActive = true;
        panel.UpdateLayout();
        Assert.Equal(hiddenHeight, panel.Height - height, 0.01f);

        Tap(Popup.dropButton);
        Assert.Equal((hasItems, hasItems ? 3 : 0), (LostBag.Has, Data.Cave.LostBag?.Mats["stone"] ?? 0));
    }

    [Fact]
    public void MoreThanFourMaterialsAreOnlyCounted()
    {
        foreach (var (key, count) in new[] { ("dirt", 1), ("stone", 1200), ("sand", 3), ("ice", 9), ("moss", 2), ("honey", 4) })
            Inventory.ForceAdd(key, count);
        Data.Inventory.Mats["lava"] = 0;
        Data.Inventory.Picks.Add(GearDB.Make(GearDB.IdxOf(GearDB.Pick, "iron"), 0));
        Faint();
        Assert.Equal("Materials: 1,219, gear: 1", Popup.bagText.Text);
        // Four materials, then the gear, then the number of other materials.
        var chips = Popup.chips.Object.Children.Select(static child => child.Get<RewardChip>()!);
        Assert.Equal(["×1200", "×9", "×4", "×3", "×1", "+2"],
            chips.Select(static chip => chip.count.Text + (chip.plain!.Object.IsActive ? chip.plain.Text : "")));
    }

    [Fact]
    public void GettingUpCostsGemsAndBecomesMoreExpensive()
    {
        Data.Currency.Gem = 50;
        Faint(0, 4);
        // If the game ended after such a save, the gems would be paid but the hero would still be down.
        var unfairSaves = 0;
        UserDataManager.Instance.Saving += () => unfairSaves += Data.Currency.Gem == 20 && Data.Cave.Hp < 1 ? 1 : 0;
        Tap(Popup.gemButton);
        Assert.Equal((20, false, 4, 0), ((int)Data.Currency.Gem, Health.IsDown, Inventory.Count("stone"), unfairSaves));
        Assert.InRange(Health.InvLeft, 2.9f, 3);
        Assert.False(FaintPopup.Waiting);

        // The second time costs more than the 20 gems that are left.
        Faint();
        Tap(Popup.gemButton);
        Assert.Equal((20, true), ((int)Data.Currency.Gem, FaintPopup.Waiting));
        // The back key doesn't close the screen. Otherwise players would lose the bag by accident.
        HoldKeys(0.1f, Key.Escape);
        Assert.True(FaintPopup.Waiting);
        Tap(Popup.adButton);
        Game.RunSeconds(WakeUpSeconds);
        Assert.Equal((4, false, Field.HomeSpot), (Inventory.Count("stone"), LostBag.Has, HeroPosition));
    }

    [Fact]
    public void AnAdThatEndsLateDoesNotAnswerTheNextRequest()
    {
        var services = FakeServices.Install();
        RewardedAds.Init(static _ => { });
        services.GiveConsent();
        RunFrames();
        services.FinishLoading(1);
        Faint(0, 4);
        Tap(Popup.adButton);
        services.ShowAd();
        RunFrames();
        Tap(Popup.dropButton);
        Game.RunSeconds(WakeUpSeconds);
        Inventory.ForceAdd("dirt", 1);
        Faint();
        services.EarnReward();
        services.CloseAd();
        RunFrames(5);
        Assert.True(FaintPopup.Waiting);
    }

    [Fact]
    public void TheHeroWakesInTheCampEvenIfTheScreenCannotOpen()
    {
        ExpectedProblems = 1;
        AssetLoader.Add("Popup/FaintPopup", () => throw new FileNotFoundException("provoked"));
        Inventory.ForceAdd("stone", 2);
        Health.Smite(HeroPosition);
        Game.RunSeconds(2.5f);
        Assert.Equal((false, false, true, Field.HomeSpot), (FaintPopup.Waiting, Health.IsDown, LostBag.Has, HeroPosition));
    }

    [Fact]
    public void AHeroWhoFaintsInABossFightKeepsHisBag()
    {
        Inventory.ForceAdd("stone", 2);
        IdleBoss.StartFight();
        Health.Smite(HeroPosition);
        RunFrames(3);
        Assert.Equal((false, 2), (FaintPopup.Waiting, Inventory.Count("stone")));
    }

    private static void Tap(FlatButton button) => button.onTap!();

    /// <summary>Lets the hero faint and waits for the screen. If he has older stones, he first loses them in another bag.</summary>
    /// <param name="olderStones">Number of stones in a bag that he has lost before.</param>
    /// <param name="stones">Number of stones that he gets before he faints.</param>
    private void Faint(int olderStones = 0, int stones = 0)
    {
        if (olderStones > 0)
        {
            Inventory.ForceAdd("stone", olderStones);
            Faint();
            Tap(Popup.dropButton);
            Game.RunSeconds(WakeUpSeconds);
        }
        if (stones > 0) Inventory.ForceAdd("stone", stones);
        Health.ClearInvincible();
        Health.Smite(HeroPosition);
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsOpen<FaintPopup>(), 60));
        RunFrames(2);
    }
}
