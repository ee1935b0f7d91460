using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Texts;

/// <summary>The player changes the language in different situations. After that, no visible text may be in the old one.</summary>
public sealed class ChangeLanguageTests : FieldTest
{
    public ChangeLanguageTests()
    {
        LoadTablesAndAtlases();
        Loc.Init("ko");
    }

    [Fact]
    public void TheTutorialIsTranslated()
    {
        OpenField(new UserData { Camp = { Tutorial = FieldTutorial.Wall } }, tutorial: true);
        Game.RunSeconds(3);
        ChooseEnglish();
        Assert.Equal(Loc.Get("tut_a_mine"), TutorialView.Instance!.body.Text);
        Assert.False(TutorialView.Instance.Typing);
    }

    [Fact]
    public void TheButtonOfAStationAndAVisibleMessageAreTranslated()
    {
        // A camp of this level has a smith. When the hero stands beside him, a button appears.
        OpenField(new UserData { Camp = { Lv = 3 } });
        HeroPosition = CampSite.SmithAt - new Vector2(0, 1);
        Game.RunSeconds(3);
        // This message stays visible for long, also after the language was changed. ChooseEnglish checks that no Korean text is left.
        UserDataManager.Instance.UnreadMessages.Enqueue("save_fails");
        RunFrames(2);
        ChooseEnglish();
        Assert.Contains(Loc.Get("campsite_act_smith"), ListVisibleTexts());
    }

    [Fact]
    public void TheNamesOfBossesAreTranslated()
    {
        OpenField();
        GiveHeroManyHp();
        BossFight.Instance!.Challenge("twins", difficulty: 2);
        Game.RunSeconds(5);
        ChooseEnglish();
        Assert.Contains(BossFight.Instance.Core!.Def.Name + " · Hard", ListVisibleTexts());
    }

    /// <summary>Chooses English on the option screen, and checks that no visible text is Korean any more.</summary>
    private void ChooseEnglish()
    {
        Assert.Contains(ListVisibleTexts(), HasHangul);
        Tap(FieldHud.Instance!.optionButton!.Area);
        Assert.True(Game.RunUntil(PopupManager.Instance.IsOpen<OptionPopup>));
        WaitWhilePlayerReadsScreen();
        var languages = PopupManager.Instance.FindOpen<OptionPopup>()!.language!;
        Tap(languages.Area);
        Tap(languages.List!.Object.Children[1].Require<UiRect>());
        Assert.Equal("en", Loc.Lang);
        PopupManager.Instance.CloseAll();
        // Texts that soon disappear may keep the old language.
        Game.RunSeconds(2);
        Assert.DoesNotContain(ListVisibleTexts(), HasHangul);
    }

    private static bool HasHangul(string text) => text.Any(static c => c is >= '가' and <= '힣');

    private static List<string> ListVisibleTexts()
    {
        var (labels, fieldTexts) = (new List<Label>(), new List<TextView>());
        SceneTree.SceneRoot.GetAllInSelfOrChildren(labels);
        SceneTree.SceneRoot.GetAllInSelfOrChildren(fieldTexts);
        List<string> texts = [.. labels.Where(static label => label.IsRunning && !IsFadedOut(label.Object)).Select(static label => label.Text),
            .. fieldTexts.Where(static text => text.IsRunning).Select(static text => text.Text)];
        // These names are painted directly, so no label contains them.
        if (BossFight.Instance?.Core?.Brain is TwinsBrain twins) texts.AddRange([twins.Bat.HealthBarTitle, twins.Dragon.HealthBarTitle]);
        return texts;
    }

    private static bool IsFadedOut(SceneObject? node) => node != null && (node.Get<FadeGroup>() is { Alpha: 0 } || IsFadedOut(node.Parent));
}
