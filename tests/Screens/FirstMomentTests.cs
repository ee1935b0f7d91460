using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Screens;

/// <summary>Screens that open unexpectedly. The player's first taps and keys were meant for the game, so they mustn't close the screen.</summary>
public sealed class FirstMomentTests : FieldTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AGestureThatBeginsRightAfterAScreenOpenedDoesNotCloseItButALaterTapDoes(bool hasHeroFainted)
    {
        LoadTablesAndAtlases();
        OpenField();
        var random = new Rand(3);
        var answersAboutBag = 0;
        for (var i = 1; i <= 12; i++)
        {
            if (hasHeroFainted) FaintPopup.Open(bagMats: new() { ["stone"] = 3 }, bagGear: [], oldBag: null, onAnswer: _ => answersAboutBag++);
            else PopupManager.Instance.OpenPopup<BlessPopup>();
            Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen));
            var popup = PopupManager.Instance.OpenPopups[0];
            var button = popup is FaintPopup faintPopup ? faintPopup.dropButton : ((BlessPopup)popup).okButton;

            // In each round, the player presses at a random time. In every other round, they press the button.
            RunFrames(random.NextInt(0, 24));
            var start = i % 2 == 0
                ? button.Area.ToScreen(button.Area.LocalRect.Center)
                : new Vector2(random.NextFloat(0, Screen.Width), random.NextFloat(0, Screen.Height / 2f));
            Input.ReportPointer(0, PointerAction.Press, start);
            // The back key must be ignored as well, because the player may not have seen the screen yet.
            PopupManager.Instance.TryCloseTopByBackKey();
            RunFrames(random.NextInt(0, 40));
            var end = start + random.NextPointInDisc() * 60;
            Input.ReportPointer(0, PointerAction.Move, end);
            Input.ReportPointer(0, PointerAction.Release, end);
            RunFrames();
            Assert.Same(popup, PopupManager.Instance.OpenPopups.Single());

            WaitWhilePlayerReadsScreen();
            Tap(button.Area);
            Assert.False(PopupManager.Instance.IsAnyOpen);
            if (hasHeroFainted) Assert.Equal(i, answersAboutBag);
        }
    }

    [Fact]
    public void TheScreenStaysOpenWhileThePlayerKeepsTapping()
    {
        var popup = OpenBlessing();
        for (var i = 0; i < 10; i++)
        {
            RunFrames(8);
            Tap(popup.okButton.Area);
            Assert.True(popup.IsAlive);
        }
        AssertTapAfterPauseCloses(popup);
    }

    [Theory]
    [InlineData(Key.LeftShift)]
    [InlineData(Key.Escape)]
    public void ATapRightAfterKeyPressesDoesNotCloseTheScreen(Key key)
    {
        var popup = OpenBlessing();
        for (var i = 0; i < 10; i++)
        {
            RunFrames(8);
            Input.ReportKeyDown(key);
            Input.ReportKeyUp(key);
            Assert.True(popup.IsAlive);
        }
        Tap(popup.okButton.Area);
        Assert.True(popup.IsAlive);
        AssertTapAfterPauseCloses(popup);
    }

    [Fact]
    public void AtTwoTapsPerSecondTheFirstIsIgnoredAndTheNextOneClosesTheScreen()
    {
        var popup = OpenBlessing();
        // The first tap is ignored, because it may be meant for the game. Half a second later, the player has seen the screen.
        foreach (var staysOpen in (bool[])[true, false])
        {
            RunFrames(30);
            Tap(popup.okButton.Area);
            Assert.Equal(staysOpen, popup.IsAlive);
        }
    }

    private BlessPopup OpenBlessing()
    {
        LoadTablesAndAtlases();
        OpenField();
        PopupManager.Instance.OpenPopup<BlessPopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen));
        return (BlessPopup)PopupManager.Instance.OpenPopups[0];
    }

    private void AssertTapAfterPauseCloses(BlessPopup popup)
    {
        WaitWhilePlayerReadsScreen();
        Tap(popup.okButton.Area);
        Assert.False(popup.IsAlive);
    }
}
