using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Growth;

[Template("Popup/CampPopup")]
public sealed class CampScreen : ITemplate
{
    private static readonly Color Muted = FlatPopupStyle.Muted, Leaf = Hex(0xA9D08E), Grass = Hex(0x3F7A34);

    public static SceneObject Build()
    {
        var p = new CampPopup
        {
            effectTemplate = Effect, newTemplate = New, needTemplate = Need, matTemplate = Material,
            icons = [.. new[]
            {
                "icon-tab-attack", "btn-heart", "btn-furnace", "icon-tab-body", "icon-skill-power", "btn-furnace", "btn-map", "btn-camp",
                "btn-forge", "icon-status-crown", "icon-skill-combo", "potion-heal",
            }.Select(Find)],
        };
        return Sheet(p, Title("btn-camp", "ui_camp_title"), gap: 16,
            Column(gap: 12).WithChildren(
                Row(gap: 16).Height(64).WithChildren(
                    p.lvText = Text(44, Ink),
                    p.nextBox = Row(gap: 16).WithChildren(Picture("btn-arrow", 32), p.nextText = Text(44, FlatPopupStyle.Primary)).Object,
                    FlexibleSpace(),
                    p.lvBar = Bar(212, 24, Hex(0xF0A03C))),
                p.effectGrid = Grid(columns: 2, cell: new(287, 64), gap: new(12))),
            p.newCard = Column(gap: 4, pad: (12, 8, 12, 16)).On("ui-card-met").WithChildren(
                Row(gap: 8, pad: (6, 0)).Height(36).WithChildren(Picture("icon-shop-sprout", 32), p.newTitle = Text(23, Grass)),
                p.newRows = Column(gap: 4)).Object,
            p.condCard = Column(gap: 12).WithChildren(
                Row().Height(32).WithChildren(Text(23, Muted).WithKey("ui_camp_need"), FlexibleSpace(), p.condCount = Text(23, Muted)),
                p.needRows = Column(gap: 8),
                p.matGrid = Grid(columns: 3, cell: new(187, 144), gap: new(12))).Object,
            p.levelButton = Push().Height(92),
            p.maxBox = Row(gap: 16, pad: (20, 16)).On("ui-card-met").WithChildren(
                Fire(), Text(25, Grass, wrap: true).WithKey("ui_camp_max").Grow()).Object);
    }

    private static UiCampfire Fire()
    {
        var f = new UiCampfire { frames = [.. Enumerable.Range(0, 6).Select(i => Find("campfire-flame-" + i))] };
        return Layer("Fire").Size(102, 136).WithChildren(
            Icon(Find("campfire-base"), 92, 50).Pin(Align.LowerCentre),
            f.flame = Icon(f.frames[0], 102, 124).Pin(Align.LowerCentre, 0, 20),
            Icon(Find("campfire-front"), 92, 50).Pin(Align.LowerCentre)).AddComponent(f);
    }

    private static CampEffectChip Effect()
    {
        var c = new CampEffectChip();
        return Row(gap: 8, pad: (10, 0, 16, 0)).On("ui-card").WithChildren(
            c.icon = Icon(null, 48),
            c.nameText = Text(21, Muted, bold: false).Grow(),
            c.valueText = Text(25, Ink)).AddComponent(c);
    }

    private static CampNewRow New()
    {
        var r = new CampNewRow();
        return Row(gap: 12, pad: (18, 0)).Height(72).On(FlatPopupStyle.Card, Hex(0xCFE8C2)).WithChildren(
            r.icon = Icon(null, 48),
            Column().Grow().WithChildren(
                r.nameText = Text(24, Ink),
                r.subText = Text(19, Muted, bold: false)),
            r.curText = Text(22, Hex(0xA88D78)),
            r.arrow = Picture("btn-arrow", 24).Object,
            r.nextText = Text(27, FlatPopupStyle.Primary),
            r.newTag = Row(pad: (14, 0), align: Align.MiddleCentre).Height(34).On(FlatPopupStyle.Primary, OrangeEdge).WithChildren(
                Text(20, BtnText).WithKey("ui_camp_new")).Object).AddComponent(r);
    }

    private static CampNeedRow Need()
    {
        var r = new CampNeedRow();
        return Row(gap: 14, pad: (14, 0, 16, 0)).Height(84).On("ui-card").WithChildren(
            Layer("Picture").Size(64, 64).WithChildren(
                r.bossBox = Round(FlatPopupStyle.Neutral, 12).FillParent().Object,
                r.icon = Icon(null, 64).Pin(Align.MiddleCentre)),
            Column().Grow().WithChildren(
                r.nameText = Text(25, Ink),
                r.kindText = Text(20, Muted, bold: false)),
            (r.lackText = Text(22, Lack)).Configure(t => r.lack = t.Object),
            r.done = Row(gap: 8).WithChildren(r.doneText = Text(22, Grass), Picture("btn-check", 48)).Object).AddComponent(r);
    }

    private static CampMatCell Material()
    {
        var c = new CampMatCell();
        return Layer("Material").WithChildren(
            c.edge = Round(Leaf).FillParent(),
            c.fill = Round(Color.White, 14).FillParent(2),
            Column(gap: 2, pad: (6, 12, 6, 0)).FillParent().WithChildren(
                c.icon = Icon(null, 64),
                c.nameText = Text(CampMatCell.NameSize, Muted, align: Align.MiddleCentre),
                c.countText = Text(23, Ink, align: Align.MiddleCentre))).AddComponent(c);
    }
}
