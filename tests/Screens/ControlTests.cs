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
    private readonly List<string> taps = [];

    [Fact]
    public void AButtonRunsOnlyItsLatestActionAndNoneWhileItIsDisabled()
    {
        GameTables.Load();
        var button = Show(Kit.TextButton().Size(200, 80));
        button.label!.WithKey("ui_option_title");
        button.Set(null, () => taps.Add("old"));
        button.Set(null, () => taps.Add("new"));
        Tap(button);
        Assert.Equal(["new"], taps);

        button.Set(null, () => taps.Add("dead"), false);
        Tap(button);
        Assert.Equal((1, button.offText), (taps.Count, button.label!.Color));
        Loc.Set(Loc.Lang == "en" ? "ko" : "en");
        Assert.Equal(Loc.Get("ui_option_title"), button.label.Text);

        button.Set("Mine", null);
        button.SetSub("now");
        Assert.True(button.sub!.Object.IsActive);
        button.SetSub("");
        Loc.Set("ja");
        Assert.Equal(("Mine", false), (button.label.Text, button.sub.Object.IsActive));
    }

    [Fact]
    public void APressedSlotReturnsToItsFullSizeWhenTheFingerLeavesIt()
    {
        var slot = Show(Kit.Slot());
        slot.Set(null, 0, 0, null);
        Press(375, 667);
        Assert.Equal(0.92f, slot.Object.Scale.X);
        Move(700, 100);
        Assert.Equal(1, slot.Object.Scale.X);
        Release(700, 100);
        Assert.False(slot.countBadge.IsActive);
    }

    [Fact]
    public void AListReusesItsCells()
    {
        var list = Show(Column());
        list.WithChildren(Widgets.Text(20, Color.White));
        Gauge CreateCell() => Kit.ProgressBar(10, 10, Color.White);
        var threeCells = PixelUi.EnsureCells(list, CreateCell, 3);
        var fiveCells = PixelUi.EnsureCells(list, CreateCell, 5);
        Assert.Equal(threeCells, fiveCells[..3]);
        Assert.Equal(fiveCells[..2], PixelUi.EnsureCells(list, CreateCell, 2));
        Assert.Equal([true, true, false, false, false], fiveCells.Select(cell => cell.Object.IsActive));
        Assert.Empty(PixelUi.EnsureCells(list, CreateCell, 0));
        Assert.Equal(6, list.Object.Children.Count);
    }

    [Theory]
    [InlineData(300, 400, 300 + 45 - 100, true, 100)]
    [InlineData(300, 1200, 300 + 45 - 100, false, 100)]
    [InlineData(0, 400, 0, true, 45)]
    [InlineData(650, 400, 550, true, 145)]
    [InlineData(-40, 400, 0, true, 30)]
    public void ABubbleStaysWithinItsBoundsAndPointsAtTheCell(float cellX, float cellY, float bubbleLeft, bool isAbove, float tailX)
    {
        UiRect lowerTail = Kit.BubbleTail(), upperTail = Kit.BubbleTail(up: true);
        var bubble = Show(Kit.Bubble(lowerTail, upperTail, 200).WithChildren(Gap(60)));
        var cell = new Rect(cellX, cellY, 90, 90);
        PixelUi.PlaceBubble(bubble, lowerTail, upperTail, cell, new Rect(0, 0, 750, 1334));
        var area = bubble.Area.LocalRect.Move(bubble.Object.Position - Canvas.Area.LocalRect.Min);
        Assert.Equal((bubbleLeft, isAbove, !isAbove), (area.Left, lowerTail.Object.IsActive, upperTail.Object.IsActive));
        Assert.Equal(isAbove ? cell.Top + 14 : cell.Bottom - 14, isAbove ? area.Bottom : area.Top);
        Assert.Equal((tailX, tailX), (lowerTail.Position.X, upperTail.Position.X));
    }

    [Fact]
    public void ABubbleThatFitsNeitherAboveNorBelowItsCellIsWhollyVisible()
    {
        UiRect lowerTail = Kit.BubbleTail(), upperTail = Kit.BubbleTail(up: true);
        var bubble = Show(Kit.Bubble(lowerTail, upperTail, 200).WithChildren(Gap(900)));
        PixelUi.PlaceBubble(bubble, lowerTail, upperTail, new Rect(300, 700, 90, 90), new Rect(0, 0, 750, 1334));
        var area = bubble.Area.LocalRect.Move(bubble.Object.Position - Canvas.Area.LocalRect.Min);
        Assert.Equal((true, false, false), (area.Bottom is > 0 and < 50, lowerTail.Object.IsActive, upperTail.Object.IsActive));
    }

    [Fact]
    public void WithoutAdsAButtonHidesItsAdIconAndCentresItsText()
    {
        var data = TestSave.CreateInMemory();
        UiRect text, icon;
        var button = Show(Layer().Size(300, 80).WithChildren(
            icon = Layer("Tv"), text = Layer("Label").Pin(Align.MiddleCentre, 40, 0, 200, 50), Layer("Sub")).MakeButton());
        AdTvIcon.On(button);
        AdTvIcon.On(button);
        RunFrames();
        // There is no ad service yet.
        Assert.Equal((false, 0f, 300f), (icon.Object.IsActive, text.Position.X, text.Width));
        FakeServices.Install();
        RunFrames();
        Assert.Equal((true, 40f, 200f), (icon.Object.IsActive, text.Position.X, text.Width));
        data.Shop.NoAds = true;
        RunFrames();
        Assert.Equal((false, 0f, 300f), (icon.Object.IsActive, text.Position.X, text.Width));
        data.Shop.NoAds = false;
        RunFrames();
        Assert.Equal((true, 40f, 200f), (icon.Object.IsActive, text.Position.X, text.Width));
        Assert.Single(button.Object.Components.OfType<AdTvIcon>());
    }

    [Fact]
    public void AChildThatDoesNotFitBeginsTheNextRow()
    {
        UiRect[] children = [Layer().Size(60, 20), Layer().Size(30, 20), Layer().Size(30, 20)];
        var flow = Layer().Width(100).FitContent(width: false).AddComponent(new UiFlow()).WithChildren(children);
        Show(flow);
        Assert.Equal(45, flow.Area.Height);
        var corner = new Vector2(flow.Area.LocalRect.Left, flow.Area.LocalRect.Top);
        Assert.Equal([(0, 0), (65, 0), (0, 25)],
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
    [InlineData((PxButton.Style)9, true, false, "#4E923F", "#FFF4E0", true)]
    public void APixelButtonHasTheColoursOfItsStyle(PxButton.Style style, bool isEnabled, bool isFlat, string fill, string text, bool hasBevel)
    {
        var button = Layer().AddComponent(new PxButton
        {
            flat = isFlat, fill = ColorArea(default), bevel = ColorArea(default), label = Widgets.Text(20, default),
        });
        button.Set("ok", style, null, isEnabled);
        Assert.Equal((fill, text, hasBevel), (PixelUi.Html(button.fill!.Color), PixelUi.Html(button.label!.Color), button.bevel!.IsEnabled));
    }

    [Fact]
    public void ColoursAreConvertedFromAndToHexNumbers()
    {
        Assert.Equal(Color.FromBytes(74, 46, 34), PixelUi.Hex(0x4A2E22));
        Assert.Equal(Color.White, PixelUi.Hex(0x1FFFFFF, 0x1FF));
        Assert.Equal("#FF8000", PixelUi.Html(new Color(1, 0.5f, 0, 0.3f)));
        // An unknown tier has the colours of the first one.
        Assert.Equal(GamePopup.GetTierColors(0), GamePopup.GetTierColors(99));
    }

    [Fact]
    public void IdleAnimationsContinueWhileTheGameIsPaused()
    {
        var bob = Show(Layer().Pin(Align.MiddleCentre, 5, 7).AddComponent(new UiBob { Period = 4 }));
        var spin = Show(Layer().AddComponent(new UiSpin()));
        Clock.TimeScale = 0;
        // Run until one second after the start of the test.
        Game.RunSeconds(new Instant(StartTime + 1) - Clock.UnscaledTime);
        Assert.Equal((5f, 17f), (bob.Area.Position.X, MathF.Round(bob.Area.Position.Y, 2)));
        Assert.Equal(-20, spin.Object.Rotation, 0.1f);
    }

    [Fact]
    public void AnElementFollowsChangesOfTheSafeArea()
    {
        var element = Show(Layer().AddComponent(new SafeAreaFit()));
        Assert.Equal(new Vector2(750, 1334), element.Area.Size);
        Screen.SafeArea = new Rect(0, 34, 750, 1200);
        RunFrames();
        var bottom = element.Area.GetRectIn(Canvas.Area).Bottom - Canvas.Area.LocalRect.Bottom;
        Assert.Equal((1200, 34), (MathF.Round(element.Area.Height), MathF.Round(bottom)));
    }
}
