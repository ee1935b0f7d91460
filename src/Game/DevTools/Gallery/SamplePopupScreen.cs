using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Builds the parts that <see cref="SamplePopup"/> needs before it can draw itself.</summary>
[Template("Popup/SamplePopup")]
internal sealed class SamplePopupScreen : ITemplate
{
    public static SceneObject Build()
    {
        var popup = new SamplePopup
        {
            round16 = FindSprite("round16"), round26 = FindSprite("round26"), circle = FindSprite("circle"),
            dimButton = ColorArea(PixelUi.Hex(0x1F151D, 190)).FillParent().MakeButton(),
            eyebrow = Text(18, FlatPopupStyle.Muted, "sample"), title = Text(34, PixelUi.Ink, "Built in code"),
            body = Column().Area, foot = Row(gap: 12).Area, closeButton = Layer("Close").MakeButton(),
        };
        // The two new images are the popup's border and the paper inside it ("Fill"). GamePopup gives them their colours and round corners.
        return Layer("SamplePopup").FillParent().WithChildren(
            popup.dimButton,
            Column().FitContent(width: false).Pin(Align.MiddleCentre).WithComponent(new Image()).WithComponent(new Shadow()).MakeTappable().WithChildren(
                Layer("Fill").FillParent().WithComponent(new Image()),
                popup.eyebrow, popup.title, popup.body, popup.foot, popup.closeButton)).AddComponent(popup);
    }
}
