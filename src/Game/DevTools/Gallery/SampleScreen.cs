using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Builds the parts that <see cref="SamplePopup"/> needs before it can draw itself.</summary>
[Template("Popup/SamplePopup")]
internal sealed class SampleScreen : ITemplate
{
    public static SceneObject Build()
    {
        // Only developers and tests open this popup. GamePopup uses the three sprites for its boxes, and gives the empty images a colour and a shape.
        var popup = new SamplePopup { round16 = FindSprite("round16"), round26 = FindSprite("round26"), circle = FindSprite("circle") };
        return Layer("SamplePopup").FillParent().WithChildren(
            popup.dimButton = ColorArea(PixelUi.Hex(0x1F151D, 190)).FillParent().MakeButton(),
            Column().FitContent(width: false).Pin(Align.MiddleCentre).WithComponent(new Image()).WithComponent(new Shadow()).MakeTappable().WithChildren(
                Layer("Fill").FillParent().WithComponent(new Image()),
                popup.eyebrow = Text(18, FlatPopupStyle.Muted, "sample"),
                popup.title = Text(34, PixelUi.Ink, "Built in code"),
                popup.body = Column().Area,
                popup.foot = Row(gap: 12).Area,
                popup.closeButton = Layer("Close").MakeButton())).AddComponent(popup);
    }
}
