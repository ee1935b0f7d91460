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

    public ComicTests() => DataFolder.Use(folder.Path);

    private static ComicPlayer? Comic => SceneTree.Scene.GetInSelfOrChildren<ComicPlayer>();

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void ANewSaveOpensWithNineCutsAndThenTheFieldBegins()
    {
        GameStart.Run();
        Assert.True(Game.RunUntil(() => Comic != null));
        Assert.True(GameField.Frozen);
        // What comes in its first moment was meant for the title.
        Press(Key.Escape);
        Touch();
        Game.RunSeconds(0.7f);
        for (var cut = 0; cut < 9; cut++)
        {
            Assert.Equal((cut, false), (Comic!.PanelIndex, Comic.Done));
            Press(Key.Enter);
            Assert.Equal((cut, true), (Comic.PanelIndex, Comic.Done));
            Game.RunSeconds(0.1f);
            if (cut % 2 == 0) Press(Key.Space);
            else Touch();
        }
        Assert.Equal((false, false), (IntroComic.Playing, GameField.Frozen));
        Game.RunSeconds(0.55f);
        Assert.Null(Comic);
    }

    /// <summary>Five times a second since the title.</summary>
    [Theory]
    [InlineData(Key.None, 5)]
    [InlineData(Key.Space, 5)]
    [InlineData(Key.Escape, 1)]
    public void WhoTapsQuicklyIsHeardAfterTheFirstMoment(Key key, float within)
    {
        GameStart.Run();
        Assert.True(Game.RunUntil(() => Comic != null));
        Game.RunUntil(Taps, 0.55f);
        Assert.Equal((0, false), (Comic!.PanelIndex, Comic.Done));
        Assert.True(Game.RunUntil(Taps, within));

        bool Taps()
        {
            if (!IntroComic.Playing) return true;
            if (Clock.FrameCount % 12 > 0) return false;
            if (key == Key.None) Touch();
            else Press(key);
            return false;
        }
    }

    [Fact]
    public void ATapWhileTheWindowIsTypedShowsTheRestOfIt()
    {
        const int WindowCut = 7;
        GameStart.Run();
        Game.RunUntil(() => Comic != null);
        while (Comic!.PanelIndex < WindowCut) Comic.Tap();
        Game.RunSeconds(3);
        Comic.Tap();
        Assert.Equal((WindowCut, true), (Comic.PanelIndex, Comic.Done));
        Comic.Tap();
        Assert.Equal(WindowCut + 1, Comic.PanelIndex);
    }

    [Fact]
    public void SkippingEndsItInHalfASecondAndItNeverComesBack()
    {
        GameStart.Run();
        Game.RunUntil(() => Comic != null);
        Game.RunSeconds(0.2f);
        Comic!.skip!.Click();
        Comic.Over();
        Assert.False(GameField.Frozen);
        Assert.True(Game.RunUntil(() => Comic == null, 0.55f));
        SceneTree.NotifyQuit();

        using var again = new HeadlessGame();
        DataFolder.Use(folder.Path);
        GameStart.Run();
        Assert.True(again.RunUntil(() => GameField.Instance?.Hero != null));
        again.RunSeconds(3);
        Assert.Null(Comic);
    }

    [Fact]
    public void TheKeyThatSkipsItLeavesTheScreenBelowOpen()
    {
        GameStart.Run();
        Game.RunUntil(() => Comic != null);
        PopupManager.Instance.OpenPopup<OptionPopup>();
        Game.RunSeconds(0.7f);
        Press(Key.Escape);
        Assert.Equal((false, true), (IntroComic.Playing, PopupManager.Instance.IsOpen<OptionPopup>()));
        // Also while it fades: a second tap or key is still meant for it.
        Game.RunSeconds(0.3f);
        Press(Key.Escape);
        Touch();
        Assert.True(PopupManager.Instance.IsOpen<OptionPopup>());
        Game.RunSeconds(0.3f);
        Press(Key.Escape);
        Assert.False(PopupManager.Instance.IsOpen<OptionPopup>());
    }

    [Fact]
    public void EveryEpisodePlaysFromItsFirstCutToItsLast()
    {
        GameStart.Prepare();
        GameTables.Load();
        TestSave.CreateInMemory();
        foreach (var (id, cuts) in BossStory.Episodes.Zip((int[])[3, 3, 3, 3, 3, 3, 3, 4, 7]))
        {
            var (ended, refused) = (false, false);
            BossStory.Play(id, shown => ended = shown);
            BossStory.Play("slime", shown => refused = !shown);
            Assert.True(refused);
            Assert.True(Game.RunUntil(() => Comic != null));
            Assert.Equal(id == BossStory.Deep ? "twins" : id, BossStory.PlayingId);
            for (var cut = 0; cut < cuts; cut++)
            {
                Assert.Equal((cut, false, false), (Comic!.PanelIndex, Comic.Done, ended));
                // Long enough for everything that happens in it.
                Game.RunSeconds(9);
                Assert.True(Comic.Done);
                Comic.Tap();
            }
            Assert.Equal((true, false), (ended, BossStory.Playing));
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
