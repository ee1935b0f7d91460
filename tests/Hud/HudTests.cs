using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Furnace;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Shop;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class HudTests : FieldTest
{
    private static FieldHud Hud => FieldHud.Instance!;

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    public HudTests()
    {
        LoadTablesAndAtlases();
        Loc.Set("en");
        // The smith is in the camp from the second level on.
        OpenField(new UserData { Camp = { Lv = 2 } });
        RunFrames(5);
    }

    [Fact]
    public void AFinishedMissionPaysOnceAndIsReplacedByTheNext()
    {
        Camp.Lv = 1;
        Camp.MissionReady = false;
        var panel = FindInScene<HudMission>();
        // The first mission asks for dirt and stone.
        Inventory.AddMat("dirt", 10);
        Game.RunSeconds(1);
        Assert.False(MissionTracker.Ready);
        Inventory.AddMat("stone", 10);
        Game.RunSeconds(1);
        Assert.True(MissionTracker.Ready && panel.glow.Object.IsActive);
        var title = panel.titleText.Text;
        // The second click comes before the next mission is shown. It must not claim another reward.
        panel.button.Click();
        panel.button.Click();
        Game.RunSeconds(0.6f);
        Assert.Equal(1, Camp.MissionIndex);
        Assert.False(MissionTracker.Ready);
        Assert.NotEqual(title, panel.titleText.Text);
        Assert.True(Hud.toast!.Alpha > 0);
    }

    [Fact]
    public void TheShopButtonOpensAndClosesTheShop()
    {
        foreach (var isOpen in (bool[])[true, false, true])
        {
            Hud.shopButton!.Click();
            RunFrames(6);
            Assert.Equal(isOpen, PopupManager.Instance.IsOpen<ShopPopup>());
        }
    }

    [Fact]
    public void TheActionOfAToastRunsOnceAndNeverAfterAnotherToast()
    {
        var actionsRun = 0;
        Hud.Toast("Pin it?", "Yes", () => actionsRun++);
        RunFrames(20);
        Assert.True(Hud.toast!.CanCatchTaps);
        Hud.toastButton!.Click();
        Hud.toastButton.Click();
        Assert.Equal(1, actionsRun);
        Assert.Equal(0, Hud.toast.Alpha);
        // A toast with an action is replaced by one without. Now there is no button to tap.
        Hud.Toast("Pin it?", "Yes", () => actionsRun++);
        Hud.Toast(string.Join(' ', Enumerable.Repeat("long", 60)));
        RunFrames(20);
        Assert.False(Hud.toastButton.Object.IsActive || Hud.toast.CanCatchTaps);
        // The long text is broken into lines. Otherwise, the toast would be wider than the screen.
        Assert.InRange(Hud.toastBox!.Width, 300, 600);
        Game.RunSeconds(1.7f);
        Assert.Equal(1, actionsRun);
        Assert.Equal(0, Hud.toast.Alpha);
    }

    [Fact]
    public void AToastDoesNotCoverTheButtonOfAnOpenScreen()
    {
        Hud.Toast("Started!");
        PopupManager.Instance.OpenPopup<FurnacePopup>();
        RunFrames(20);
        var startButton = PopupManager.Instance.FindOpen<FurnacePopup>()!.goButton.Area;
        var toast = Hud.toastBox!;
        Assert.True(Hud.toast!.Alpha > 0);
        // Even the upper edge of the toast is below the button.
        Assert.True(toast.ToScreen(toast.LocalRect.Max).Y < startButton.ToScreen(startButton.LocalRect.Min).Y);
    }

    [Fact]
    public void NewsAboutTheSaveIsShownAgainWhenAnotherToastInterruptedIt()
    {
        var news = UserDataManager.Instance.UnreadMessages;
        news.Enqueue("save_fails");
        RunFrames(20);
        Assert.Equal(Loc.Get("save_fails"), Hud.toastText!.Text);
        Hud.Toast("Hello");
        Game.RunSeconds(2);
        // The message counts as unread until it was shown for its whole time.
        Assert.Equal(Loc.Get("save_fails"), Hud.toastText.Text);
        Assert.Single(news);
        Game.RunSeconds(9);
        Assert.Equal(0, Hud.toast!.Alpha);
        Assert.Empty(news);
    }

    [Fact]
    public void NewsAboutTheSaveWaitsUntilAFightIsOver()
    {
        var news = UserDataManager.Instance.UnreadMessages;
        news.Enqueue("save_fails");
        RunFrames(20);
        Assert.Equal(Loc.Get("save_fails"), Hud.toastText!.Text);
        Assert.Equal(1, Hud.toast!.Alpha);
        // The player couldn't read the message to the end. So it stays in the queue and is shown again after the fight.
        IdleBoss.StartFight();
        for (var seconds = 1; seconds < 12; seconds++)
        {
            Game.RunSeconds(1);
            Assert.Equal(0, Hud.toast.Alpha);
            Assert.Single(news);
        }
        IdleBoss.EndFight();
        RunFrames(20);
        Assert.Equal(Loc.Get("save_fails"), Hud.toastText.Text);
        Assert.Equal(1, Hud.toast.Alpha);
    }

    [Fact]
    public void EnteringARegionShowsItsNameForAWhileButStartingTheGameDoesNot()
    {
        Assert.Equal(0, Hud.banner!.Alpha);
        // This cell is in the region north of the camp.
        PutHeroOnOpenGround(1000, 1120, radius: 3);
        Assert.True(Game.RunUntil(() => Hud.banner.Alpha == 1, maxSeconds: 3));
        Assert.Equal(Field.RegionName, Hud.bannerText!.Text);
        Game.RunSeconds(2.6f);
        Assert.Equal(0, Hud.banner.Alpha);
        // This region is also far away from the next boss's lair, so an arrow at the edge of the minimap points there.
        Assert.True(FindInScene<HudMinimap>().bossArrow!.Object.IsActive);
    }

    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.29f, false)]
    public void TheHealthBarChangesItsColourBelowThirtyPerCent(float healthShare, bool hasNormalColour)
    {
        Health.maxHp = 100;
        // Outside the camp, the hero doesn't heal.
        HeroPosition = new Vector2(1000, 1040);
        // Restore replaces the hit points. It doesn't add to them.
        Health.Restore(100 * healthShare);
        RunFrames();
        Assert.Equal(hasNormalColour ? FieldHud.HpOk : FieldHud.HpLow, Hud.hpFillImage!.Color);
    }

    [Fact]
    public void ABannerDoesNotCoverTheButtonOfAStation()
    {
        // The hero stands below the smith, whose button is then in the upper part of the view, where banners appear.
        HeroPosition = CampSite.SmithAt - new Vector2(0, 1.4f);
        RunFrames(80);
        Hud.Banner("A storm is coming!", seconds: 3);
        RunFrames(40);
        var bubble = FindInScene<HudAction>().bubble;
        Assert.True(bubble.IsShown);
        Assert.False(bubble.Area.GetRectIn(Hud.Area).Grow(-1).Overlaps(Hud.banner!.Area.GetRectIn(Hud.Area)));
    }

    [Fact]
    public void NoBubbleOfTheCampCoversTheHeroOrAnotherStation()
    {
        var bubble = FindInScene<HudAction>().bubble;
        var camera = Field.FieldCamera!.Camera;
        var timesShown = 0;
        // In a camp of the highest level, and after the first boss, all stations can be used.
        Camp.Lv = CampLevels.Max;
        Camp.Cleared["slime"] = 1;
        RunFrames(80);
        Vector2[] stations = [CampSite.SmithAt, CampSite.FireAt, CampSite.FurnaceAt, CampSite.TrainerAt, CampSite.PotionAt,
            CampSite.TotemAt, CampSite.StoreAt, CampSite.LanternTableHome];
        foreach (var station in stations)
        {
            for (var step = 0; step < 8; step++)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / 8);
                HeroPosition = station + 1.3f * new Vector2(cos, sin);
                RunFrames(40);
                if (!bubble.IsShown) continue;
                timesShown++;
                // The bubble must not cover the hero's feet, the middle of his body, his head, or the middle of any station.
                foreach (var height in (ReadOnlySpan<float>)[0.1f, 0.7f, 1.3f])
                    Assert.False(bubble.Area.ContainsScreenPoint(camera.WorldToScreen(HeroPosition + new Vector2(0, height))), $"{station} {step}");
                foreach (var other in stations)
                    Assert.False(bubble.Area.ContainsScreenPoint(camera.WorldToScreen(other + new Vector2(0, 0.7f))), $"{station} {step}: {other}");
            }
        }
        // The hero was in 8 positions around each of 8 stations. In some of them he is too far away from the station, so no bubble appears.
        Assert.InRange(timesShown, 32, 64);
    }

    [Fact]
    public void TheBubbleNamesAndOpensTheStationNearTheHero()
    {
        var action = FindInScene<HudAction>();
        HeroPosition = CampSite.SmithAt + new Vector2(0, -1);
        RunFrames(20);
        Assert.True(action.bubble.Object.IsActive);
        Assert.Equal(Loc.Get("campsite_act_smith"), action.bubble.label.Text);
        action.button.Click();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<ForgePopup>()));
    }

    [Fact]
    public void ButtonsAreTransparentWhileTheHeroWalksUnlessARewardIsReady()
    {
        Camp.Lv = 1;
        Camp.MissionReady = false;
        // The opacity of the shop button, the bag button and the mission panel.
        float[] Alphas() => [.. new[] { Hud.shopButton!.Object, Hud.bagButton!.Object, FindInScene<HudMission>().panel.Object }
            .Select(static part => MathF.Round(part.Get<FadeGroup>()!.Alpha, 2))];
        Assert.Equal([1, 1, 1], Alphas());
        Input.ReportStick(Vector2.UnitX);
        RunFrames(30);
        Assert.Equal([0.45f, 0.45f, 0.45f], Alphas());
        // While the hero mines a wall in his way he stands still, but the buttons stay transparent.
        PutHeroOnOpenGround(1040, 1040, radius: 1);
        PlaceWalls((1042, 1039), (1042, 1040), (1042, 1041));
        Game.RunSeconds(1.8f);
        Assert.Equal([0.45f, 0.45f, 0.45f], Alphas());
        Camp.MissionReady = true;
        RunFrames(2);
        Assert.Equal([0.45f, 0.45f, 1], Alphas());
        Input.ReportStick(default);
        Game.RunSeconds(1.5f);
        Assert.Equal([1, 1, 1], Alphas());
        // Buttons are also transparent while the tutorial points at something in the field. Otherwise, players might tap a button in front of it.
        TutorialView.Instance!.Arrow(() => Field.HomeSpot);
        Game.RunSeconds(1);
        Assert.Equal([0.45f, 0.45f, 1], Alphas());
    }

    [Fact]
    public void AFightHidesMissionAndShopAndACutsceneHidesTheWholeHud()
    {
        Camp.MissionReady = true;
        IdleBoss.StartFight();
        RunFrames(20);
        var panel = FindInScene<HudMission>();
        Assert.False(panel.panel.Object.IsActive || panel.glow.Object.IsActive || Hud.shopButton!.Object.IsActive);
        IdleBoss.EndFight();
        RunFrames(20);
        Assert.True(panel.panel.Object.IsActive && Hud.shopButton.Object.IsActive);

        // The HUD gets its fade group when the first cutscene begins.
        Assert.Null(Hud.Object.Get<FadeGroup>());
        // This cutscene shows a gate whose first torch has just been lit.
        Field.Shrines!.StartCut(Field.Shrines.CrystalGate, litTorchCount: 1, newTorchIndex: 0);
        CheckHud(isVisible: false);
        Game.RunUntil(static () => !Field.Shrines!.InCut, maxSeconds: 600);
        CheckHud(isVisible: true);

        void CheckHud(bool isVisible)
        {
            RunFrames();
            FadeGroup[] groups = [Hud.Object.Get<FadeGroup>()!, FindInScene<FieldJoystick>().Object.Get<FadeGroup>()!];
            Assert.All(groups, group => Assert.Equal(isVisible ? 1 : 0, group.Alpha));
            Assert.All(groups, group => Assert.Equal(isVisible, group.CanCatchTaps));
        }
    }

    [Fact]
    public void TheNameOfARegionDisappearsWhenABossWakes()
    {
        Field.Teleport(new Vector2(1000.5f, 1130.5f));
        RunFrames(30);
        Assert.Equal(Field.RegionName, Hud.bannerText!.Text);
        Assert.Equal(1, Hud.banner!.Alpha);
        IdleBoss.StartFight();
        RunFrames(30);
        Assert.Equal(0, Hud.banner.Alpha);
    }

    [Fact]
    public void ChangingTheLanguageTranslatesTheHudWithoutShowingABanner()
    {
        var panel = FindInScene<HudMission>();
        var textsBefore = ReadTexts();
        Loc.Set("ja");
        RunFrames(2);
        Assert.All(textsBefore.Zip(ReadTexts()), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal(0, Hud.banner!.Alpha);

        string[] ReadTexts() => [Hud.nameText!.Text, Hud.regionText!.Text, panel.titleText.Text, panel.header.Text, panel.chapter.Text];
    }

    private static T FindInScene<T>() where T : Component => SceneTree.SceneRoot.GetInSelfOrChildren<T>()!;
}
