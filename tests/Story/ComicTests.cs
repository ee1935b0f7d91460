using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Game.Start;
using Lampwarren.Game.Story;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Story;

public sealed class ComicTests : GameTest
{
    private readonly TestFolder folder = new();

    public ComicTests() => DataFolder.UseWithoutLocking(folder.Path);

    private static ComicPlayer? Comic => SceneTree.SceneRoot.GetInSelfOrChildren<ComicPlayer>();

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void ANewGameBeginsWithAComicOfNinePanels()
    {
        GameStart.Run();
        Assert.True(Game.RunUntil(() => Comic != null));
        Assert.True(GameField.Frozen);
        // The first key and the first tap are ignored, because they may still be meant for the title.
        Press(Key.Escape);
        Touch();
        Game.RunSeconds(0.7f);
        for (var panel = 0; panel < 9; panel++)
        {
            // In each panel, the first key press shows everything at once, and the next key press or tap continues.
            Assert.Equal(panel, Comic!.PanelIndex);
            Assert.False(Comic.Done);
            Press(Key.Enter);
            Assert.Equal(panel, Comic.PanelIndex);
            Assert.True(Comic.Done);
            Game.RunSeconds(0.1f);
            if (panel % 2 == 0) Press(Key.Space);
            else Touch();
        }
        Assert.False(IntroComic.Playing);
        Assert.False(GameField.Frozen);
        Game.RunSeconds(0.55f);
        Assert.Null(Comic);
    }

    // Escape skips the whole comic. Other keys and taps continue it panel by panel.
    [Theory]
    [InlineData(Key.None, 5)]
    [InlineData(Key.Space, 5)]
    [InlineData(Key.Escape, 1)]
    public void RepeatedTapsOrKeysEndTheComicButNotInItsFirstMoment(Key key, float maxSeconds)
    {
        GameStart.Run();
        Assert.True(Game.RunUntil(() => Comic != null));
        // The first taps may still be meant for the title, so nothing happens yet.
        Game.RunUntil(TapUntilComicEnds, maxSeconds: 0.55f);
        Assert.Equal(0, Comic!.PanelIndex);
        Assert.False(Comic.Done);
        Assert.True(Game.RunUntil(TapUntilComicEnds, maxSeconds));

        // Taps or presses the key in every twelfth frame, which is five times a second.
        bool TapUntilComicEnds()
        {
            if (!IntroComic.Playing) return true;
            if (Clock.FrameCount % 12 > 0) return false;
            if (key == Key.None) Touch();
            else Press(key);
            return false;
        }
    }

    [Fact]
    public void ATapShowsAllTextsOfAPanelAtOnce()
    {
        const int StatusWindowPanel = 7;
        GameStart.Run();
        Game.RunUntil(() => Comic != null);
        while (Comic!.PanelIndex < StatusWindowPanel) Comic.Tap();
        // By now, some of the texts are shown, but not all.
        Game.RunSeconds(3);
        Comic.Tap();
        Assert.Equal(StatusWindowPanel, Comic.PanelIndex);
        Assert.True(Comic.Done);
        Comic.Tap();
        Assert.Equal(StatusWindowPanel + 1, Comic.PanelIndex);
    }

    [Fact]
    public void ASkippedComicEndsInHalfASecondAndIsNeverShownAgain()
    {
        GameStart.Run();
        Game.RunUntil(() => Comic != null);
        Game.RunSeconds(0.2f);
        // The player clicks the button that skips the comic. Calling Over once more must do no harm.
        Comic!.skip!.Click();
        Comic.Over();
        Assert.False(GameField.Frozen);
        Assert.True(Game.RunUntil(() => Comic == null, maxSeconds: 0.55f));
        SceneTree.NotifyQuit();

        using var restartedGame = new HeadlessGame();
        DataFolder.UseWithoutLocking(folder.Path);
        GameStart.Run();
        Assert.True(restartedGame.RunUntil(() => GameField.Instance?.Hero != null));
        restartedGame.RunSeconds(3);
        Assert.Null(Comic);
    }

    [Fact]
    public void TheKeyThatSkipsAComicDoesNotCloseTheScreenBelow()
    {
        GameStart.Run();
        Game.RunUntil(() => Comic != null);
        PopupManager.Instance.OpenPopup<OptionPopup>();
        Game.RunSeconds(0.7f);
        Press(Key.Escape);
        Assert.False(IntroComic.Playing);
        Assert.True(PopupManager.Instance.IsOpen<OptionPopup>());
        // The comic is still fading out, so this key and this tap are meant for it.
        Game.RunSeconds(0.3f);
        Press(Key.Escape);
        Touch();
        Assert.True(PopupManager.Instance.IsOpen<OptionPopup>());
        // Now the comic is gone, and the key closes the screen.
        Game.RunSeconds(0.3f);
        Press(Key.Escape);
        Assert.False(PopupManager.Instance.IsOpen<OptionPopup>());
    }

    [Fact]
    public void EveryEpisodePlaysFromItsFirstPanelToItsLast()
    {
        GameStart.PrepareForFirstScene();
        GameTables.Load();
        TestSave.CreateInMemory();
        // The numbers of panels, in the order of the episodes.
        foreach (var (story, panels) in BossStory.Episodes.Zip((int[])[3, 3, 3, 3, 3, 3, 3, 4, 7]))
        {
            var hasEnded = false;
            BossStory.Play(story, wasShown => hasEnded = wasShown);
            // Another story can't start while one is running.
            var isOtherRefused = false;
            BossStory.Play("slime", wasShown => isOtherRefused = !wasShown);
            Assert.True(isOtherRefused);
            Assert.True(Game.RunUntil(() => Comic != null));
            // PlayingId is the boss of the story. Only the twins have two stories: the second one is Deep.
            Assert.Equal(story == BossStory.Deep ? "twins" : story, BossStory.PlayingId);
            for (var panel = 0; panel < panels; panel++)
            {
                Assert.Equal(panel, Comic!.PanelIndex);
                Assert.False(Comic.Done);
                Assert.False(hasEnded);
                // This is long enough for all texts and animations of a panel.
                Game.RunSeconds(9);
                Assert.True(Comic.Done);
                Comic.Tap();
            }
            Assert.True(hasEnded);
            Assert.False(BossStory.Playing);
            Game.RunSeconds(0.6f);
            Assert.Null(Comic);
        }
    }

    private void Press(Key key)
    {
        Input.ReportKeyDown(key);
        RunFrames();
        Input.ReportKeyUp(key);
    }

    private void Touch()
    {
        var middle = new Vector2(Screen.Width, Screen.Height) / 2;
        Input.ReportPointer(0, PointerAction.Press, middle);
        RunFrames();
        Input.ReportPointer(0, PointerAction.Release, middle);
        RunFrames();
    }
}
