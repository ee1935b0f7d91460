using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Tests.Support;
using Lampwarren.Tests.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Screens;

public sealed class GamePopupTests : UiTest
{
    /// <summary>The frame without a title: paddings and borders above and below the body.</summary>
    private const float Rims = 30 + 28 + 4;

    private readonly Sample popup = new();

    public GamePopupTests()
    {
        TestSave.CreateInMemory();
        Show(Layer().FillParent().WithChildren(Column().FitContent(width: false).Pin(Align.MiddleCentre).WithChildren(
            popup.body = Column().Area, popup.foot = Row().Area, popup.closeButton = Layer().MakeButton())).AddComponent(popup));
    }

    private float Height => popup.Sheet.Height;

    [Theory]
    [InlineData(500, 500, false)]
    [InlineData(1180.4f, 1180.4f, false)]
    [InlineData(1300, 1180, true)]
    public void ABodyScrollsOnlyWhenThePanelWouldBecomeTooHigh(float wanted, float panel, bool scrolls)
    {
        popup.Fill = wanted - Rims;
        popup.OnOpen();
        Assert.Equal(panel, Height, 0.6f);
        Assert.Equal((scrolls, scrolls ? 120 : 0), (popup.View.CanScroll, MathF.Round(popup.View.MaxOffset)));
        Assert.False(popup.foot!.Object.IsActive);
    }

    [Fact]
    public void ARefreshKeepsThePlaceOfBodyAndList()
    {
        (popup.Fill, popup.ListRows) = (900, 30);
        popup.OnOpen();
        popup.View.RelativePosition = 0.5f;
        popup.List!.RelativePosition = 0.25f;
        var rows = popup.body!.Object.Children[0];
        popup.Refresh();
        RunFrames(2);
        Assert.False(rows.IsAlive);
        Assert.Equal(0.5f, popup.View.RelativePosition, 0.01f);
        Assert.Equal(0.25f, popup.List!.RelativePosition, 0.01f);
        popup.ResetScroll();
        popup.Refresh();
        Assert.Equal((1, 1), (popup.View.RelativePosition, popup.List!.RelativePosition));
    }

    private sealed class Sample : GamePopup
    {
        public float Fill { get; set; }

        public int ListRows { get; set; }

        public UiRect Sheet => PanelRect!;

        public ScrollView View => body!.Object.GetInSelfOrParents<ScrollView>()!;

        public ScrollView? List { get; private set; }

        protected override void Draw()
        {
            Gap(body!, Fill);
            if (ListRows == 0) return;
            var list = Scroll(body!, 300);
            for (var i = 0; i < ListRows; i++) Gap(list, 40);
            List = list.Object.GetInSelfOrParents<ScrollView>();
        }
    }
}
