using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Gear;

[Template("Popup/GearOptionPopup")]
public sealed class GearOptionScreen : ITemplate
{
    private static readonly Color Muted = FlatPopupStyle.Muted;

    public static SceneObject Build()
    {
        var p = new GearOptionPopup { rowTemplate = Option };
        return Sheet(p, Title("btn-reroll", "ui_gearopt_title"), gap: 18,
            Row(gap: 22).Height(130).WithChildren(
                Layer("Art").Size(130, 130).On(Hex(0xFFF9EC), Hex(0xE3D2BE)).WithChildren(p.art = Icon(null, 96).Pin(Align.MiddleCentre)),
                Column(gap: 3).Grow().WithChildren(p.kindText = Text(21, Muted, wrap: true, bold: false), p.nameText = Text(30, Ink), p.infoText = Text(22, Hex(0x3F8A30)))),
            p.pickView = Column(gap: 8).WithChildren(Text(22, Muted).WithKey("ui_gearopt_now"), p.nowRows = Column(gap: 8)).Area,
            p.chooseView = Row(gap: 22, align: Align.UpperLeft).WithChildren(
                Column(gap: 8).Grow().ShareWidthEvenly().WithChildren(
                    Row().WithChildren(Text(22, Muted).WithKey("ui_gearopt_old").Grow(), Picture("btn-arrow", 32)), p.oldRows = Column(gap: 8)),
                Column(gap: 8).Grow().ShareWidthEvenly().WithChildren(Row().Height(32).WithChildren(Text(22, Muted).WithKey("ui_gearopt_new")), p.newRows = Column(gap: 8))).Area,
            p.noteText = Text(21, Muted, align: Align.MiddleCentre, wrap: true, bold: false),
            p.rollButton = Push("gold", "btn-reroll", 27).Height(88),
            p.chooseButtons = Row(gap: 22).Height(88).WithChildren(p.keepButton = Push("tan", size: 27).Height(88).ShareWidthEvenly(), p.applyButton = Push(size: 27).Height(88).ShareWidthEvenly()).Area);
    }

    private static GearOptRow Option()
    {
        var r = new GearOptRow();
        return Row(gap: 8, pad: (16, 0, 14, 0)).Height(60).WithChildren(
            (r.edge = Round(Color.White, 14)).FillParent(), (r.fill = Round(Color.White, 12)).FillParent(2),
            // Two lines fit.
            r.nameText = Text(20, Ink, wrap: true).Grow(), r.valueText = Text(22, Ink, align: Align.MiddleRight)).AddComponent(r);
    }
}
