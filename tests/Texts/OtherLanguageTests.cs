/*
 * Opens the field in Korean, switches to English through the option popup and searches the
 * readable texts for leftover Hangul. Each test brings the game into one situation and calls
 * ChooseEnglish, which taps through the popup and searches what Shown gathers. Afterwards the test
 * looks for one text of that situation in its English form.
 */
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

/// <summary>The player changes the language wherever he is, and nothing that still stands there keeps the old one.</summary>
public sealed class OtherLanguageTests : FieldTest
{
    public OtherLanguageTests()
    {
        LoadTablesAndAtlases();
        Loc.Init("ko");
    }

    [Fact]
    public void InTheFirstLesson()
    {
        OpenField(new UserData { Camp = { Tutorial = FieldTutorial.Wall } }, tutorial: true);
        Game.RunSeconds(3);
        ChooseEnglish();
        // Loc.Get runs after the switch, so it expects the English text. The lesson must also be
        // written out, not still typing.
        Assert.Equal((Loc.Get("tut_a_mine"), false), (TutorialView.Instance!.body.Text, TutorialView.Instance.Typing));
    }

    [Fact]
    public void BesideTheForge()
    {
        OpenField(new UserData { Camp = { Lv = 3 } });
        HeroPosition = CampSite.SmithAt - new Vector2(0, 1);
        Game.RunSeconds(3);
        // A long notice.
        UserDataManager.Instance.News.Enqueue("save_fails");
        RunFrames(2);
        ChooseEnglish();
        Assert.Contains(Loc.Get("campsite_act_smith"), Shown());
    }

    [Fact]
    public void InAFight()
    {
        OpenField();
        GiveHeroManyHp();
        BossFight.Instance!.Challenge("twins", 2);
        Game.RunSeconds(5);
        ChooseEnglish();
        Assert.Contains(BossFight.Instance.Core!.Def.Name + " · Hard", Shown());
    }

    private void ChooseEnglish()
    {
        // Without Hangul at the start, the search at the end would prove nothing.
        Assert.Contains(Shown(), Korean);
        Tap(FieldHud.Instance!.optionButton!.Area);
        Assert.True(Game.RunUntil(PopupManager.Instance.IsOpen<OptionPopup>));
        WaitBeforeTap();
        var languages = PopupManager.Instance.Find<OptionPopup>()!.language!;
        Tap(languages.Area);
        // The second entry of the list has to be English, or the next assertion fails.
        Tap(languages.List!.Object.Children[1].Require<UiRect>());
        Assert.Equal("en", Loc.Lang);
        PopupManager.Instance.CloseAll();
        // What only flies past may end as it began.
        Game.RunSeconds(2);
        Assert.DoesNotContain(Shown(), Korean);
    }

    private static bool Korean(string text) => text.Any(static c => c is >= '가' and <= '힣');

    /// <summary>All texts that can be read now.</summary>
    private static List<string> Shown()
    {
        var (labels, views) = (new List<Label>(), new List<TextView>());
        SceneTree.Scene.GetAllInSelfOrChildren(labels);
        SceneTree.Scene.GetAllInSelfOrChildren(views);
        // Labels under a fully faded group are left out, but text views only need to be running.
        List<string> texts = [.. labels.Where(static l => l.IsRunning && !Faded(l.Object)).Select(static l => l.Text),
            .. views.Where(static v => v.IsRunning).Select(static v => v.Text)];
        // Both titles are read from the fight itself, so they count whether or not a label shows
        // them.
        if (BossFight.Instance?.Core?.Brain is TwinsBrain twins) texts.AddRange([twins.Bat.Title, twins.Dragon.Title]);
        return texts;
    }

    /// <summary>
    /// Climbs through the parents, as a faded ancestor hides its children. Only an alpha of exactly
    /// 0 counts, so a label at 0.01 is still searched.
    /// </summary>
    private static bool Faded(SceneObject? of) => of != null && (of.Get<FadeGroup>() is { Alpha: 0 } || Faded(of.Parent));
}
