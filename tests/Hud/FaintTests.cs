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
    public FaintTests()
    {
        LoadTablesAndAtlases();
        Loc.Init("en");
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 6);
    }

    private static UserData Data => UserDataManager.Instance.Data;

    private static FieldLostBag Lost => Field.LostBag!;

    private static FaintPopup Popup => PopupManager.Instance.Find<FaintPopup>()!;

    [Fact]
    public void ABagIsLeftAndEverythingInItFetched()
    {
        Inventory.ForceAdd("stone", 7);
        var pick = GearDB.Make(GearDB.IdxOf(GearDB.Pick, "iron"), 0);
        Data.Inventory.Picks.Add(pick);
        var dropped = 0;
        Lost.Dropped += () => dropped++;
        Faint();
        Tap(Popup.dropButton);
        Assert.Equal((0, 1, 1, true), (Inventory.Count("stone"), dropped, Data.Cave.LostBag!.Gear.Count, Health.IsDown));
        Game.RunSeconds(2.3f);
        Assert.Equal((Field.HomeSpot, Health.MaxHp), (HeroPosition, Health.Hp));

        // Restarted, it lies where it was left.
        SceneTree.NotifyQuit();
        OpenField(UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(Data)));
        AssertNear(new Vector2(1040.5f, 1040.5f), Lost.Pos);
        PutHeroOnOpenGround(1040, 1040, 6);
        Game.RunSeconds(3);
        SceneTree.NotifyPause(true);
        Assert.Equal((7, false), (Inventory.Count("stone"), Lost.Has));
        Assert.Contains(Data.Inventory.Picks, p => p.Id == pick.Id);
        Assert.Null(Data.Cave.LostBag);
    }

    [Theory]
    [InlineData(false, false, "You wake up by the campfire", false, 240)]
    [InlineData(false, true, "The bag from last time vanishes for good", true, 0)]
    [InlineData(true, false, "The bag waits where you fell", true, 130)]
    [InlineData(true, true, "This bag waits here. The one from last time vanishes", true, 0)]
    public void TheScreenTellsWhatIsAtStake(bool full, bool older, string drop, bool canKeep, float shorter)
    {
        Faint(older ? 5 : 0, full ? 3 : 0);
        var panel = Popup.Object.Find("Panel")!.Get<UiRect>()!;
        panel.UpdateLayout();
        var height = panel.Height;
        Assert.Equal((drop, canKeep), (Popup.dropButton.sub!.Text, Popup.adButton.Object.IsActive));
        Popup.oldCard.Object.IsActive = Popup.adButton.Object.IsActive = true;
        panel.UpdateLayout();
        Assert.Equal(shorter, panel.Height - height, 0.01f);

        Tap(Popup.dropButton);
        Assert.Equal((full, full ? 3 : 0), (Lost.Has, Data.Cave.LostBag?.Mats["stone"] ?? 0));
    }

    [Fact]
    public void WhatIsMoreThanFourKindsIsOnlyCounted()
    {
        foreach (var (key, n) in new[] { ("dirt", 1), ("stone", 1200), ("sand", 3), ("ice", 9), ("moss", 2), ("honey", 4) }) Inventory.ForceAdd(key, n);
        Data.Inventory.Mats["lava"] = 0;
        Data.Inventory.Picks.Add(GearDB.Make(GearDB.IdxOf(GearDB.Pick, "iron"), 0));
        Faint();
        Assert.Equal("Materials: 1,219, gear: 1", Popup.bagText.Text);
        var chips = Popup.chips.Object.Children.Select(static c => c.Get<RewardChip>()!);
        Assert.Equal(["×1200", "×9", "×4", "×3", "×1", "+2"], chips.Select(static c => c.count.Text + (c.plain!.Object.IsActive ? c.plain.Text : "")));
    }

    [Fact]
    public void GettingUpCostsGemsAndGrowsDearer()
    {
        Data.Currency.Gem = 50;
        Faint(0, 4);
        var cheated = 0;
        UserDataManager.Instance.Saving += () => cheated += Data.Currency.Gem == 20 && Data.Cave.Hp < 1 ? 1 : 0;
        Tap(Popup.gemButton);
        Assert.Equal((20, false, 4, 0), ((int)Data.Currency.Gem, Health.IsDown, Inventory.Count("stone"), cheated));
        Assert.InRange(Health.InvLeft, 2.9f, 3);
        Assert.False(FaintPopup.Waiting);

        Faint();
        Tap(Popup.gemButton);
        Assert.Equal((20, true), ((int)Data.Currency.Gem, FaintPopup.Waiting));
        // Neither the back key nor a tap beside it costs the bag.
        HoldKeys(0.1f, Key.Escape);
        Assert.True(FaintPopup.Waiting);
        Tap(Popup.adButton);
        Game.RunSeconds(2.3f);
        Assert.Equal((4, false, Field.HomeSpot), (Inventory.Count("stone"), Lost.Has, HeroPosition));
    }

    [Fact]
    public void AnAdThatEndsLateAnswersNoOtherQuestion()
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
        Game.RunSeconds(2.3f);
        Inventory.ForceAdd("dirt", 1);
        Faint();
        services.EarnReward();
        services.CloseAd();
        RunFrames(5);
        Assert.True(FaintPopup.Waiting);
    }

    [Fact]
    public void AScreenThatCannotOpenLeavesNobodyLying()
    {
        ExpectedProblems = 1;
        AssetLoader.Add("Popup/FaintPopup", () => throw new FileNotFoundException("provoked"));
        Inventory.ForceAdd("stone", 2);
        Health.Smite(HeroPosition);
        Game.RunSeconds(2.5f);
        Assert.Equal((false, false, true, Field.HomeSpot), (FaintPopup.Waiting, Health.IsDown, Lost.Has, HeroPosition));
    }

    [Fact]
    public void ABossNeverTakesTheBag()
    {
        Inventory.ForceAdd("stone", 2);
        IdleBoss.StartFight();
        Health.Smite(HeroPosition);
        RunFrames(3);
        Assert.Equal((false, 2), (FaintPopup.Waiting, Inventory.Count("stone")));
    }

    private static void Tap(FlatButton button) => button.onTap!();

    /// <summary>Faints with so many stones in the bag, and in one lost before.</summary>
    private void Faint(int older = 0, int stones = 0)
    {
        if (older > 0)
        {
            Inventory.ForceAdd("stone", older);
            Faint();
            Tap(Popup.dropButton);
            Game.RunSeconds(2.3f);
        }
        if (stones > 0) Inventory.ForceAdd("stone", stones);
        Health.ClearInvincible();
        Health.Smite(HeroPosition);
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsOpen<FaintPopup>(), 60));
        RunFrames(2);
    }
}
