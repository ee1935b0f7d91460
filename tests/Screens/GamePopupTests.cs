/*
 * Measures the panel height and scroll positions of a GamePopup through a small subclass that
 * draws only empty space and, if asked, a list. The constructor builds the panel and hands its
 * body, foot and close button to the popup. Each test sets the sizes before OnOpen, because Draw
 * reads them, and then looks at the panel and its scroll views.
 */
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Tests.Support;
using Lampwarren.Tests.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Screens;

public sealed class GamePopupTests : UiTest
{
    /// <summary>Height of a panel without title and contents: the padding above (30) and below (28), and two borders of 2.</summary>
    private const float EmptyPanelHeightPx = 30 + 28 + 4;

    private readonly TestPopup popup = new();

    public GamePopupTests()
    {
        TestSave.CreateInMemory();
        // Only the height is fitted to the contents, so the measured panel height follows what
        // Draw puts into the body.
        Show(Layer().FillParent().WithChildren(Column().FitContent(width: false).Pin(Align.MiddleCentre).WithChildren(
            popup.body = Column().Area, popup.foot = Row().Area, popup.closeButton = Layer().MakeButton())).AddComponent(popup));
    }

    private float PanelHeightPx => popup.PanelArea.Height;

    // A panel is at most 1180 pixels high.
    [Theory]
    [InlineData(500, 500, false)]
    [InlineData(1180.4f, 1180.4f, false)]
    [InlineData(1300, 1180, true)]
    public void ABodyScrollsOnlyWhenThePanelWouldBecomeTooHigh(float wantedHeight, float panelHeight, bool canScroll)
    {
        popup.ContentHeightPx = wantedHeight - EmptyPanelHeightPx;
        popup.OnOpen();
        Assert.Equal(panelHeight, PanelHeightPx, 0.6f);
        Assert.Equal(canScroll, popup.BodyScroll.CanScroll);
        // 1300 wanted in a panel of 1180 leaves 120 to scroll. At 1180.4 the excess is less than
        // half a pixel, which the rounding ignores.
        Assert.Equal(canScroll ? wantedHeight - panelHeight : 0, MathF.Round(popup.BodyScroll.MaxScrolledPx));
        // The foot is hidden, because it has no buttons.
        Assert.False(popup.foot!.Object.IsActive);
    }

    [Fact]
    public void ARefreshKeepsTheScrollPositionsOfBodyAndList()
    {
        popup.ContentHeightPx = 900;
        // Body and list must both overflow to have a scroll position. The body needs 900 + 300 +
        // 62 = 1262 pixels, more than 1180, and the rows need 30 * 40 = 1200 in a list of 300.
        popup.ListRowCount = 30;
        popup.OnOpen();
        popup.BodyScroll.PositionShareFromBottom = 0.5f;
        popup.ListScroll!.PositionShareFromBottom = 0.25f;
        var oldContent = popup.body!.Object.Children[0];
        popup.Refresh();
        RunFrames(2);
        // The old content is gone, so the positions below were carried over to newly drawn
        // content.
        Assert.False(oldContent.IsAlive);
        Assert.Equal(0.5f, popup.BodyScroll.PositionShareFromBottom, 0.01f);
        Assert.Equal(0.25f, popup.ListScroll!.PositionShareFromBottom, 0.01f);
        popup.ResetScroll();
        popup.Refresh();
        // 1 is the top.
        Assert.Equal(1, popup.BodyScroll.PositionShareFromBottom);
        Assert.Equal(1, popup.ListScroll!.PositionShareFromBottom);
    }

    /// <summary>A popup with an empty space and, if wanted, a list below it.</summary>
    private sealed class TestPopup : GamePopup
    {
        public float ContentHeightPx { get; set; }

        public int ListRowCount { get; set; }

        public UiRect PanelArea => PanelRect!;

        public ScrollView BodyScroll => body!.Object.GetInSelfOrParents<ScrollView>()!;

        public ScrollView? ListScroll { get; private set; }

        protected override void Draw()
        {
            Gap(body!, ContentHeightPx);
            // Without rows ListScroll isn't set, so read it only after drawing a list.
            if (ListRowCount == 0) return;
            var list = Scroll(body!, 300);
            for (var i = 0; i < ListRowCount; i++) Gap(list, 40);
            ListScroll = list.Object.GetInSelfOrParents<ScrollView>();
        }
    }
}
