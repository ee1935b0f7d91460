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
        var save = new UserData();
        save.Camp.Lv = 2;
        OpenField(save);
        RunFrames(5);
    }

    [Fact]
    public void AMissionCountsTurnsReadyPaysOnceAndGivesWayToTheNext()
    {
        (Camp.Lv, Camp.MissionReady) = (1, false);
        var panel = Part<HudMission>();
        Inventory.AddMat("dirt", 10);
        Game.RunSeconds(1);
        Assert.False(MissionTracker.Ready);
        Inventory.AddMat("stone", 10);
        Game.RunSeconds(1);
        Assert.True(MissionTracker.Ready && panel.glow.Object.IsActive);
        var title = panel.titleText.Text;
        panel.button.Click();
        panel.button.Click();
        Game.RunSeconds(0.6f);
        Assert.Equal((1, false), (Camp.MissionIndex, MissionTracker.Ready));
        Assert.NotEqual(title, panel.titleText.Text);
        Assert.True(Hud.toast!.Alpha > 0);
    }

    [Fact]
    public void TheShopsButtonOpensAndClosesIt()
    {
        foreach (var open in (bool[])[true, false, true])
        {
            Hud.shopButton!.Click();
            RunFrames(6);
            Assert.Equal(open, PopupManager.Instance.IsOpen<ShopPopup>());
        }
    }

    [Fact]
    public void AToastsButtonRunsOnceAndAToastWithoutOneForgetsIt()
    {
        var ran = 0;
        Hud.Toast("Pin it?", "Yes", () => ran++);
        RunFrames(20);
        Assert.True(Hud.toast!.CanCatchTaps);
        Hud.toastButton!.Click();
        Hud.toastButton.Click();
        Assert.Equal((1, 0f), (ran, Hud.toast.Alpha));
        Hud.Toast("Pin it?", "Yes", () => ran++);
        Hud.Toast(string.Join(' ', Enumerable.Repeat("long", 60)));
        RunFrames(20);
        Assert.False(Hud.toastButton.Object.IsActive || Hud.toast.CanCatchTaps);
        Assert.InRange(Hud.toastBox!.Width, 300, 600);
        Game.RunSeconds(1.7f);
        Assert.Equal((1, 0f), (ran, Hud.toast.Alpha));
    }

    [Fact]
    public void AToastCoversNoButtonOfAnOpenWindow()
    {
        Hud.Toast("Started!");
        PopupManager.Instance.OpenPopup<FurnacePopup>();
        RunFrames(20);
        var go = PopupManager.Instance.Find<FurnacePopup>()!.goButton.Area;
        var toast = Hud.toastBox!;
        Assert.True(Hud.toast!.Alpha > 0);
        Assert.True(toast.ToScreen(toast.LocalRect.Max).Y < go.ToScreen(go.LocalRect.Min).Y);
    }

    [Fact]
    public void NewsOfTheSaveComesAgainWhenAnotherToastCutItShort()
    {
        var news = UserDataManager.Instance.News;
        news.Enqueue("save_fails");
        RunFrames(20);
        Assert.Equal(Loc.Get("save_fails"), Hud.toastText!.Text);
        Hud.Toast("Hello");
        Game.RunSeconds(2);
        Assert.Equal((Loc.Get("save_fails"), 1), (Hud.toastText.Text, news.Count));
        Game.RunSeconds(9);
        Assert.Equal((0f, 0), (Hud.toast!.Alpha, news.Count));
    }

    [Fact]
    public void NewsOfTheSaveWaitsUntilAFightIsOver()
    {
        var news = UserDataManager.Instance.News;
        news.Enqueue("save_fails");
        RunFrames(20);
        Assert.Equal((Loc.Get("save_fails"), 1f), (Hud.toastText!.Text, Hud.toast!.Alpha));
        IdleBoss.StartFight();
        for (var seconds = 1; seconds < 12; seconds++)
        {
            Game.RunSeconds(1);
            Assert.Equal((0f, 1), (Hud.toast.Alpha, news.Count));
        }
        IdleBoss.EndFight();
        RunFrames(20);
        Assert.Equal((Loc.Get("save_fails"), 1f), (Hud.toastText.Text, Hud.toast.Alpha));
    }

    [Fact]
    public void ANewRegionShowsItsNameForAWhileTheFirstDoesnt()
    {
        Assert.Equal(0, Hud.banner!.Alpha);
        PutHeroOnOpenGround(1000, 1120, 3);
        Assert.True(Game.RunUntil(() => Hud.banner.Alpha == 1, 3));
        Assert.Equal(Field.RegionName, Hud.bannerText!.Text);
        Game.RunSeconds(2.6f);
        Assert.Equal(0, Hud.banner.Alpha);
        // The lair of the next boss is far away: an arrow on the map's edge points to it.
        Assert.True(Part<HudMinimap>().bossArrow!.Object.IsActive);
    }

    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.29f, false)]
    public void TheHealthBarWarnsBelowThirtyPerCent(float share, bool fine)
    {
        Health.maxHp = 100;
        HeroPosition = new Vector2(1000, 1040);
        Health.Restore(100 * share);
        RunFrames();
        Assert.Equal(fine ? FieldHud.HpOk : FieldHud.HpLow, Hud.hpFillImage!.Color);
    }

    [Fact]
    public void ARibbonHidesNoButtonOfAStation()
    {
        HeroPosition = CampSite.SmithAt - new Vector2(0, 1.4f);
        RunFrames(80);
        Hud.Banner("A storm is coming!", 3);
        RunFrames(40);
        var bubble = Part<HudAction>().bubble;
        Assert.True(bubble.IsShown);
        Assert.False(bubble.Area.GetRectIn(Hud.Area).Grow(-1).Overlaps(Hud.banner!.Area.GetRectIn(Hud.Area)));
    }

    [Fact]
    public void NoBubbleOfTheCampCoversTheHeroOrAnotherStation()
    {
        var (bubble, camera, seen) = (Part<HudAction>().bubble, Field.FieldCamera!.Camera, 0);
        Camp.Lv = CampLevels.Max;
        Camp.Cleared["slime"] = 1;
        RunFrames(80);
        Vector2[] stations = [CampSite.SmithAt, CampSite.FireAt, CampSite.FurnaceAt, CampSite.TrainerAt, CampSite.PotionAt,
            CampSite.TotemAt, CampSite.StoreAt, CampSite.LanternTableHome];
        foreach (var station in stations)
        {
            for (var i = 0; i < 8; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
                HeroPosition = station + 1.3f * new Vector2(cos, sin);
                RunFrames(40);
                if (!bubble.IsShown) continue;
                seen++;
                foreach (var height in (ReadOnlySpan<float>)[0.1f, 0.7f, 1.3f])
                    Assert.False(bubble.Area.ContainsScreenPoint(camera.WorldToScreen(HeroPosition + new Vector2(0, height))), $"{station} {i}");
                foreach (var other in stations)
                    Assert.False(bubble.Area.ContainsScreenPoint(camera.WorldToScreen(other + new Vector2(0, 0.7f))), $"{station} {i}: {other}");
            }
        }
        Assert.InRange(seen, 32, 64);
    }

    [Fact]
    public void TheBubbleNamesTheStationAtTheHeroAndOpensIt()
    {
        var action = Part<HudAction>();
        HeroPosition = CampSite.SmithAt + new Vector2(0, -1);
        RunFrames(20);
        Assert.True(action.bubble.Object.IsActive);
        Assert.Equal(Loc.Get("campsite_act_smith"), action.bubble.label.Text);
        action.button.Click();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<ForgePopup>()));
    }

    [Fact]
    public void OnHisWayTheFieldShowsThroughTheButtonsButNotThroughAReward()
    {
        (Camp.Lv, Camp.MissionReady) = (1, false);
        float[] Alphas() => [.. new[] { Hud.shopButton!.Object, Hud.bagButton!.Object, Part<HudMission>().panel.Object }
            .Select(static o => MathF.Round(o.Get<FadeGroup>()!.Alpha, 2))];
        Assert.Equal([1, 1, 1], Alphas());
        Input.ReportStick(Vector2.UnitX);
        RunFrames(30);
        Assert.Equal([0.45f, 0.45f, 0.45f], Alphas());
        // He stands while he digs his way.
        PutHeroOnOpenGround(1040, 1040, 1);
        PlaceWalls((1042, 1039), (1042, 1040), (1042, 1041));
        Game.RunSeconds(1.8f);
        Assert.Equal([0.45f, 0.45f, 0.45f], Alphas());
        Camp.MissionReady = true;
        RunFrames(2);
        Assert.Equal([0.45f, 0.45f, 1], Alphas());
        Input.ReportStick(default);
        Game.RunSeconds(1.5f);
        Assert.Equal([1, 1, 1], Alphas());
        // Else the arrow over the smith would send him to the shop, whose button lies there.
        TutorialView.Instance!.Arrow(() => Field.HomeSpot);
        Game.RunSeconds(1);
        Assert.Equal([0.45f, 0.45f, 1], Alphas());
    }

    [Fact]
    public void AFightHidesMissionAndShopACutsceneHidesEverything()
    {
        Camp.MissionReady = true;
        IdleBoss.StartFight();
        RunFrames(20);
        var panel = Part<HudMission>();
        Assert.False(panel.panel.Object.IsActive || panel.glow.Object.IsActive || Hud.shopButton!.Object.IsActive);
        IdleBoss.EndFight();
        RunFrames(20);
        Assert.True(panel.panel.Object.IsActive && Hud.shopButton.Object.IsActive);

        Assert.Null(Hud.Object.Get<FadeGroup>());
        Field.Shrines!.StartCut(Field.Shrines.CrystalGate, 1, 0);
        foreach (var cut in (bool[])[true, false])
        {
            if (!cut) Game.RunUntil(static () => !Field.Shrines!.InCut, 600);
            RunFrames();
            FadeGroup[] all = [Hud.Object.Get<FadeGroup>()!, Part<FieldJoystick>().Object.Get<FadeGroup>()!];
            Assert.All(all, group => Assert.Equal((cut ? 0 : 1, !cut), (group.Alpha, group.CanCatchTaps)));
        }
    }

    [Fact]
    public void TheNameOfARegionGivesWayToABossThatWakes()
    {
        Field.Teleport(new Vector2(1000.5f, 1130.5f));
        RunFrames(30);
        Assert.Equal((Field.RegionName, 1f), (Hud.bannerText!.Text, Hud.banner!.Alpha));
        IdleBoss.StartFight();
        RunFrames(30);
        Assert.Equal(0, Hud.banner.Alpha);
    }

    [Fact]
    public void AnotherLanguageRewritesWhatShowsWithoutABanner()
    {
        var panel = Part<HudMission>();
        var before = Texts();
        Loc.Set("ja");
        RunFrames(2);
        Assert.All(before.Zip(Texts()), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal(0, Hud.banner!.Alpha);

        string[] Texts() => [Hud.nameText!.Text, Hud.regionText!.Text, panel.titleText.Text, panel.header.Text, panel.chapter.Text];
    }

    private static T Part<T>() where T : Component => SceneTree.Scene.GetInSelfOrChildren<T>()!;
}
