using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Screens;

/// <summary>Screens that come while the player steers and fights.</summary>
public sealed class FirstMomentTests : FieldTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AStrokeMeantForTheFightDecidesNothingAndACalmTapDoes(bool faint)
    {
        LoadTablesAndAtlases();
        OpenField();
        var (way, answers) = (new Rand(3), 0);
        for (var i = 1; i <= 12; i++)
        {
            if (faint) FaintPopup.Open(new() { ["stone"] = 3 }, [], null, _ => answers++);
            else PopupManager.Instance.OpenPopup<BlessPopup>();
            Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen));
            var popup = PopupManager.Instance.OpenPopups[0];
            var button = popup is FaintPopup f ? f.dropButton : ((BlessPopup)popup).okButton;

            // Every other one begins on the button.
            RunFrames(way.NextInt(0, 24));
            var at = i % 2 == 0 ? button.Area.ToScreen(button.Area.LocalRect.Center) : new Vector2(way.NextFloat(0, Screen.Width), way.NextFloat(0, Screen.Height / 2f));
            Input.ReportPointer(0, PointerAction.Press, at);
            PopupManager.Instance.TryCloseTopByBackKey();
            RunFrames(way.NextInt(0, 40));
            var to = at + way.NextPointInDisc() * 60;
            Input.ReportPointer(0, PointerAction.Move, to);
            Input.ReportPointer(0, PointerAction.Release, to);
            RunFrames();
            Assert.Same(popup, PopupManager.Instance.OpenPopups.Single());

            WaitBeforeTap();
            Tap(button.Area);
            Assert.Equal((false, faint ? i : 0), (PopupManager.Instance.IsAnyOpen, answers));
        }
    }

    [Theory]
    [InlineData(Key.None)]
    [InlineData(Key.LeftShift)]
    [InlineData(Key.Escape)]
    public void WhoStillDashesOrTapsReadsItFirst(Key key)
    {
        LoadTablesAndAtlases();
        OpenField();
        PopupManager.Instance.OpenPopup<BlessPopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen));
        var popup = (BlessPopup)PopupManager.Instance.OpenPopups[0];
        for (var i = 0; i < 10; i++)
        {
            RunFrames(8);
            Input.ReportKeyDown(key);
            Input.ReportKeyUp(key);
            if (key == Key.None || i == 9) Tap(popup.okButton.Area);
            Assert.True(popup.IsAlive);
        }
        WaitBeforeTap();
        Tap(popup.okButton.Area);
        Assert.False(popup.IsAlive);
    }

    /// <summary>Nobody has to stop for longer than he needs to see it.</summary>
    [Fact]
    public void WhoTapsTwiceASecondIsHeardWhenHeCouldReadIt()
    {
        LoadTablesAndAtlases();
        OpenField();
        PopupManager.Instance.OpenPopup<BlessPopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsAnyOpen));
        var popup = (BlessPopup)PopupManager.Instance.OpenPopups[0];
        foreach (var stays in (bool[])[true, false])
        {
            RunFrames(30);
            Tap(popup.okButton.Area);
            Assert.Equal(stays, popup.IsAlive);
        }
    }
}
