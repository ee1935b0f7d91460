using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Camp.Forge;

[Template("Popup/ForgePopup")]
public sealed class ForgeScreen : ITemplate
{
    public static SceneObject Build()
    {
        var p = new ForgePopup();
        return Layer("ForgePopup").Fill().Of(p.dimButton = Plain(Color.Black.Fade(0.6f)).Fill().Button()).As(p);
    }
}
