using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Camp.Furnace;

[Template("Popup/FurnacePopup")]
public sealed class FurnaceScreen : ITemplate
{
    public static SceneObject Build()
    {
        var p = new FurnacePopup();
        return Layer("FurnacePopup").Fill().Of(p.dimButton = Plain(Color.Black.Fade(0.6f)).Fill().Button()).As(p);
    }
}
