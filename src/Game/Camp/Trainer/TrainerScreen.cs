using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Trainer;

[Template("Popup/TrainerPopup")]
public sealed class TrainerScreen : ITemplate
{
    private const int ComboStages = 3;
    private const float ListHeight = 456;

    public static SceneObject Build()
    {
        var p = new TrainerPopup { matCellTemplate = Material, rowTemplate = Skill };
        p.tabs = [Tab(icon: "icon-tab-attack"), Tab(icon: "icon-tab-body"), Tab(icon: "icon-tab-magic")];
        return Sheet(p, Title("btn-train", "ui_trainer_title"), gap: 14,
            NpcBox.Make(p.npc = new NpcBox(), Hex(0xF6C9A2)),
            p.matStrip = Row(gap: 6, stretch: true).Height(88),
            Tabs(p.tabs[0], p.tabs[1], p.tabs[2]),
            p.listScroll = ScrollArea(p.listContent = Column(gap: 10)).Height(ListHeight));
    }

    private static MatStripCell Material()
    {
        var m = new MatStripCell();
        return Layer("Material").ShareWidthEvenly().WithChildren(
            (m.edge = Round(Color.White, 12)).FillParent(), (m.fill = Round(Color.White, 10)).FillParent(2),
            m.icon = Icon(null, 48).Pin(Align.UpperCentre, 0, 6),
            m.count = Text(17, Ink, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 5, 66, 24)).AddComponent(m);
    }

    private static SkillRow Skill()
    {
        var r = new SkillRow { costTemplate = Cost };
        return Row(gap: 14, pad: (14, 0)).Height(144).WithChildren(
            (r.edge = Round(Color.White, 14)).FillParent(), (r.fill = Round(Color.White, 12)).FillParent(2),
            Layer("Icon").Size(80, 80).WithChildren(Round(Hex(0xF3E8DC), 12).FillParent(), r.icon = Icon(null, 64).Pin(Align.MiddleCentre)),
            Column(gap: 4).Grow().WithChildren(
                Row(gap: 10).Height(30).WithChildren(r.nameText = Text(25, Ink), r.lvText = Text(19, FlatPopupStyle.Muted, bold: false)),
                r.effText = Text(21, Ink, bold: false),
                r.bar = Layer("Bar").Height(12).WithChildren(Round(Hex(0xF0E4D8), 6).FillParent(), r.barFill = Round(Hex(0xF0A03C), 6).FillParent()),
                r.pips = Row(gap: 8).Height(20).WithChildren(Enumerable.Range(0, ComboStages).Select(static _ => Icon(Find("circle"), 18))),
                r.costRow = Row(gap: 14).Height(32), r.note = Text(19, Ink, wrap: true, bold: false)),
            r.upButton = Push(size: 25).Size(118, 76),
            r.doneMark = Picture("btn-check").Area).AddComponent(r);
    }

    private static CostChip Cost()
    {
        var c = new CostChip();
        return Row(gap: 5).Height(32).WithChildren(c.icon = Icon(null, 32), c.count = Text(20, Ink, bold: false)).AddComponent(c);
    }
}
