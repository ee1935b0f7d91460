using System.Numerics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Motion;
using Lampwarren.Tests.Support;
using Lampwarren.Tests.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Screens;

public sealed class ControlTests : UiTest
{
    private readonly List<string> calledActions = [];

    [Fact]
    public void AButtonRunsOnlyItsLatestActionAndNoneWhileItIsDisabled()
    {
        var button = Show(Kit.TextButton().Size(200, 80));
        button.Set(null, () => calledActions.Add("old"));
        button.Set(null, () => calledActions.Add("new"));
        Tap(button);
        Assert.Equal(["new"], calledActions);

        button.Set(null, () => calledActions.Add("never"), isEnabled: false);
        Tap(button);
        Assert.Equal(["new"], calledActions);
        Assert.Equal(button.offText, button.label!.Color);
    }

    [Fact]
    public void AButtonIsTranslatedUnlessItHasATextOfItsOwn()
    {
        GameTables.Load();
        var button = Show(Kit.TextButton().Size(200, 80));
        button.label!.WithKey("ui_option_title");
        // Without a new text, the button keeps its localisation key.
        button.Set(null, null);
        Loc.Set(Loc.Lang == "en" ? "ko" : "en");
        Assert.Equal(Loc.Get("ui_option_title"), button.label!.Text);

        button.Set("Mine", tap: null);
        button.SetSub("now");
        Assert.True(button.sub!.Object.IsActive);
        button.SetSub("");
        Loc.Set("ja");
        Assert.Equal("Mine", button.label.Text);
        Assert.False(button.sub.Object.IsActive);
    }

    [Fact]
    public void APressedSlotReturnsToItsFullSizeWhenTheFingerLeavesIt()
    {
        var slot = Show(Kit.Slot());
        slot.Set(sprite: null, count: 0, tier: 0, tap: null);
        // The slot is in the middle of the screen.
        Press(375, 667);
        Assert.Equal(0.92f, slot.Object.Scale.X);
        MoveFinger(700, 100);
        Assert.Equal(1, slot.Object.Scale.X);
        Release(700, 100);
        // A count of 0 isn't shown.
        Assert.False(slot.countBadge.IsActive);
    }

    [Fact]
    public void AListReusesItsCells()
    {
        // The list also contains a text. EnsureCells must leave it alone, because it isn't a cell.
        var list = Show(Column().WithChildren(Widgets.Text(20, Color.White)));
        Gauge CreateCell() => Kit.ProgressBar(10, 10, Color.White);
        var threeCells = PixelUi.EnsureCells(list, CreateCell, 3);
        var fiveCells = PixelUi.EnsureCells(list, CreateCell, 5);
        Assert.Equal(threeCells, fiveCells[..3]);
        Assert.Equal(fiveCells[..2], PixelUi.EnsureCells(list, CreateCell, 2));
        Assert.Equal([true, true, false, false, false], fiveCells.Select(cell => cell.Object.IsActive));
        Assert.Empty(PixelUi.EnsureCells(list, CreateCell, 0));
        Assert.Equal(1 + 5, list.Object.Children.Count);
    }

    // The bubble is 200 pixels wide and the cell 90, so its left edge is normally 55 pixels to the left of the cell. Its tail points at the
    // middle of the cell, but stays at least 30 pixels away from the bubble's edge.
    [Theory]
    [InlineData(300, 400, 300 + 45 - 100, true, 100)]
    // There is no room above this cell.
    [InlineData(300, 1200, 300 + 45 - 100, false, 100)]
    // These cells are close to the left or the right edge of the screen, or beyond it.
    [InlineData(0, 400, 0, true, 45)]
    [InlineData(650, 400, 750 - 200, true, 145)]
    [InlineData(-40, 400, 0, true, 30)]
    public void ABubbleStaysWithinItsBoundsAndPointsAtTheCell(float cellX, float cellY, float bubbleLeft, bool isAbove, float tailX)
    {
        UiRect lowerTail = Kit.BubbleTail(), upperTail = Kit.BubbleTail(up: true);
        var bubble = Show(Kit.Bubble(lowerTail, upperTail, width: 200).WithChildren(Gap(60)));
        var cell = new Rect(cellX, cellY, 90, 90);
        var screen = new Rect(0, 0, 750, 1334);
        PixelUi.PlaceBubble(bubble, lowerTail, upperTail, cell, screen);
        // The area of the bubble, measured from the lower left corner of the screen.
        var area = bubble.Area.LocalRect.Move(bubble.Object.Position - Canvas.Area.LocalRect.Min);
        Assert.Equal(bubbleLeft, area.Left);
        Assert.Equal((isAbove, !isAbove), (lowerTail.Object.IsActive, upperTail.Object.IsActive));
        const float GapToCell = 14;
        if (isAbove) Assert.Equal(cell.Top + GapToCell, area.Bottom);
        else Assert.Equal(cell.Bottom - GapToCell, area.Top);
        Assert.Equal((tailX, tailX), (lowerTail.Position.X, upperTail.Position.X));
    }

    [Fact]
    public void ABubbleThatFitsNeitherAboveNorBelowItsCellIsWhollyVisible()
    {
        UiRect lowerTail = Kit.BubbleTail(), upperTail = Kit.BubbleTail(up: true);
        var bubble = Show(Kit.Bubble(lowerTail, upperTail, width: 200).WithChildren(Gap(900)));
        Rect cell = new(300, 700, 90, 90), screen = new(0, 0, 750, 1334);
        PixelUi.PlaceBubble(bubble, lowerTail, upperTail, cell, screen);
        var area = bubble.Area.LocalRect.Move(bubble.Object.Position - Canvas.Area.LocalRect.Min);
        // The bubble begins near the lower edge of the screen and is more than 900 high. It covers the cell, so no tail points at the cell.
        Assert.True(area.Bottom is > 0 and < 50);
        Assert.False(lowerTail.Object.IsActive || upperTail.Object.IsActive);
    }

    [Fact]
    public void WithoutAdsAButtonHidesItsAdIconAndCentresItsText()
    {
        var data = TestSave.CreateInMemory();
        UiRect text, icon;
        // The text is 40 pixels to the right of the button's middle, because the icon needs the space to its left.
        var button = Show(Layer().Size(300, 80).WithChildren(
            icon = Layer("Tv"), text = Layer("Label").Pin(Align.MiddleCentre, 40, 0, 200, 50), Layer("Sub")).MakeButton());
        // The second call must change nothing.
        AdTvIcon.On(button);
        AdTvIcon.On(button);
        // There is no ad service yet.
        AssertIconIsVisible(false);
        FakeServices.Install();
        AssertIconIsVisible(true);
        data.Shop.NoAds = true;
        AssertIconIsVisible(false);
        data.Shop.NoAds = false;
        AssertIconIsVisible(true);
        Assert.Single(button.Object.Components.OfType<AdTvIcon>());

        void AssertIconIsVisible(bool isVisible)
        {
            RunFrames();
            Assert.Equal(isVisible, icon.Object.IsActive);
            Assert.Equal(isVisible ? 40 : 0, text.Position.X);
            // Without the icon, the text has the whole width of the button.
            Assert.Equal(isVisible ? 200 : 300, text.Width);
        }
    }

    [Fact]
    public void AChildThatDoesNotFitBeginsTheNextRow()
    {
        UiRect[] children = [Layer().Size(60, 20), Layer().Size(30, 20), Layer().Size(30, 20)];
        var flow = Show(Layer().Width(100).FitContent(width: false).AddComponent(new UiFlow()).WithChildren(children));
        // Two rows of 20 with the usual gap of 5 between them. The gap between two children in a row is the same.
        Assert.Equal(20 + 5 + 20, flow.Area.Height);
        var corner = new Vector2(flow.Area.LocalRect.Left, flow.Area.LocalRect.Top);
        Assert.Equal([(0, 0), (60 + 5, 0), (0, 20 + 5)],
            children.Select(child => child.GetRectIn(flow.Area)).Select(area => (area.Left - corner.X, corner.Y - area.Top)));
    }

    [Theory]
    [InlineData("0", "0")]
    [InlineData("999", "999")]
    [InlineData("1000", "1K")]
    [InlineData("12345", "12.3K")]
    [InlineData("999999", "999K")]
    [InlineData("1010000", "1.01M")]
    [InlineData("1001000", "1M")]
    [InlineData("1000000000000000", "1aa")]
    [InlineData("27000000000000000000", "27ab")]
    [InlineData("-2500", "-2.5K")]
    public void LargeAmountsAreShortened(string amount, string expected) => Assert.Equal(expected, CurrencyFormat.ToShort(BigInteger.Parse(amount)));

    [Theory]
    [InlineData(PxButton.Style.Green, true, false, "#5F7A3A", "#FFF4E0", true)]
    [InlineData(PxButton.Style.Green, false, false, "#DCBC96", "#8A6A58", false)]
    [InlineData(PxButton.Style.Off, true, true, "#EEE5DC", "#7A5947", false)]
    // There is no such style, so the button has the colours of the first one.
    [InlineData((PxButton.Style)9, true, false, "#4E923F", "#FFF4E0", true)]
    public void APixelButtonHasTheColoursOfItsStyle(PxButton.Style style, bool isEnabled, bool isFlat, string fill, string text, bool hasBevel)
    {
        PxButton button = new() { flat = isFlat, fill = ColorArea(default), bevel = ColorArea(default), label = Widgets.Text(20, default) };
        Layer().AddComponent(button);
        button.Set("ok", style, null, isEnabled);
        Assert.Equal(fill, PixelUi.Html(button.fill!.Color));
        Assert.Equal(text, PixelUi.Html(button.label!.Color));
        Assert.Equal(hasBevel, button.bevel!.IsEnabled);
    }

    [Fact]
    public void ColoursAreConvertedFromAndToHexNumbers()
    {
        Assert.Equal(Color.FromBytes(74, 46, 34), PixelUi.Hex(0x4A2E22));
        // Higher bits of the colour and of its alpha are ignored.
        Assert.Equal(Color.White, PixelUi.Hex(0x1FFFFFF, 0x1FF));
        Assert.Equal("#FF8000", PixelUi.Html(new Color(1, 0.5f, 0, 0.3f)));
    }

    [Fact]
    public void AnUnknownGearTierHasTheColoursOfTierZero() => Assert.Equal(GamePopup.GetTierColors(0), GamePopup.GetTierColors(99));

    [Fact]
    public void IdleAnimationsContinueWhileTheGameIsPaused()
    {
        var bob = Show(Layer().Pin(Align.MiddleCentre, 5, 7).AddComponent(new UiBob { Period = 4 }));
        var spin = Show(Layer().AddComponent(new UiSpin()));
        Clock.TimeScale = 0;
        // Showing the elements took some frames. Run until one second after the start of the test.
        Game.RunSeconds(new Instant(GameSecondsAtTestStart + 1) - Clock.UnscaledTime);
        // This second is a quarter of the element's period, so the element is now ten pixels higher than at rest.
        Assert.Equal(5, bob.Area.Position.X);
        Assert.Equal(7 + 10, bob.Area.Position.Y, 0.005f);
        // A turn takes 18 seconds, clockwise.
        Assert.Equal(-360 / 18, spin.Object.RotationDegrees, 0.1f);
    }

    [Fact]
    public void AnElementFollowsChangesOfTheSafeArea()
    {
        var element = Show(Layer().AddComponent(new SafeAreaFit()));
        Assert.Equal(new Vector2(750, 1334), element.Area.Size);
        Screen.SafeArea = new Rect(0, 34, 750, 1200);
        RunFrames();
        var bottom = element.Area.GetRectIn(Canvas.Area).Bottom - Canvas.Area.LocalRect.Bottom;
        Assert.Equal(1200, element.Area.Height, 0.5f);
        Assert.Equal(34, bottom, 0.5f);
    }
}
