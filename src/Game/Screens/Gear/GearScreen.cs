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

[Template("Popup/GearPopup")]
public sealed class GearScreen : ITemplate
{
    /// <summary>A part of the fifth row shows that there is more.</summary>
    private const float CellSize = 108, GridHeight = 516;

    private static readonly string[] ChipIcons = ["btn-gear", "icon-tab-attack", "btn-pickaxe", "btn-cape", "icon-reward-boss-accessory", "btn-lantern"];

    public static SceneObject Build()
    {
        var p = new GearPopup { cellTemplate = Cell, wornCells = [Cell(), Cell(), Cell(), Cell(), Cell(), Cell()], statTexts = new Label[4] };
        p.chips = [.. ChipIcons.Select(Chip)];
        var sheet = Sheet(p, Title("btn-gear", "ui_gear_title"), gap: 14,
            Row(gap: 12).Height(246).WithChildren(
                Layer("Worn").Size(364, 246).WithChildren(
                    Icon(Find("gear-rack"), 364, 246).FillParent(),
                    Grid(columns: 3, cell: new(CellSize), gap: new(8), align: Align.MiddleCentre).FillParent().WithChildren(p.wornCells)),
                Column(gap: 8).Grow().WithChildren(
                    Stat(p, 0, "icon-tab-attack", "ui_gear_stat_atk"), Stat(p, 1, "btn-pickaxe", "ui_gear_stat_mine"),
                    Stat(p, 2, "btn-heart", "ui_gear_stat_hp"), Stat(p, 3, "btn-lantern", "ui_gear_stat_light"))),
            Row(stretch: true, pad: 4).Height(82).On("ui-tabs").WithChildren(p.chips),
            p.bagScroll = ScrollArea(p.bagGrid = Grid(columns: 5, cell: new(CellSize), gap: new(11))).Height(GridHeight),
            p.countText = Text(22, Ink, align: Align.MiddleCentre));
        p.panel = p.closeButton!.Object.Parent!.Require<UiRect>();
        p.catchers = [p.panel.MakeButton(), p.bagScroll.MakeButton()];
        Bubble(p.bubble = new GearInfoBubble()).Object.SetParent(p.panel);
        return sheet;
    }

    /// <summary>Also for the shop, which only shows what it sells.</summary>
    internal static LinearLayout Bubble(GearInfoBubble b)
    {
        (b.tailDown, b.tailUp) = (Tail(), Tail(up: true));
        return Controls.Kit.Bubble(b.tailDown, b.tailUp, width: 440).WithChildren(
            Row(gap: 14).Height(88).WithChildren(
                Layer("Art").Size(88, 88).On(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(b.art = Icon(null, 64).Pin(Align.MiddleCentre)),
                Column(gap: 1).Grow().WithChildren(b.kindText = Text(19, FlatPopupStyle.Muted, wrap: true, bold: false), b.nameText = Text(26, Ink), b.statText = Text(27, Ink))),
            b.linesText = Text(21, Hex(0x3F8A30), wrap: true, bold: false),
            b.noteText = Text(20, Hex(0xD9483A), wrap: true),
            b.toolRow = Row(gap: 8).Height(58).WithChildren(
                b.optionButton = Push("gold", "btn-reroll", 20, 32).Height(58).Grow(1.7f)
                    .WithChildren(b.optionDot = NewsDot().Pin(Align.UpperRight, -4, -4)),
                b.storeButton = Push("tan", "btn-chest", 20, 32).Height(58).Grow()).Area,
            b.mainRow = Row(gap: 8).Height(62).WithChildren(
                b.dropButton = Act("tan"), b.dropArmed = Sure(62), b.delButton = Act("tan"), b.delArmed = Sure(62), b.mainButton = Act("green")).Area)
            .WithComponent(b);
    }

    internal static GearCell Cell()
    {
        var c = new GearCell();
        return Layer("Cell").Size(CellSize, CellSize).MakeTappable().WithChildren(
            c.fill = Round(Hex(0xFFF9EC), 14).FillParent(1),
            c.edge = SlicedImage(Find("ui-slot-tint"), Hex(0xE3D2BE)).FillParent(),
            c.dash = EmptyPlace().FillParent(),
            // Gear is shown larger than materials: three pixels for each dot.
            c.icon = Icon(null, 96).Pin(Align.MiddleCentre),
            c.kindText = Text(17, FlatPopupStyle.Muted, align: Align.LowerCentre).FillParent((0, 0, 0, 8)),
            c.selected = Chosen(),
            c.newMark = NewsDot().Pin(Align.UpperRight, -4, -4)).WithComponent(new PressScale()).AddComponent(c);
    }

    private static FlatButton Act(string skin) => Push(skin, size: 20).Height(62).ShareWidthEvenly();

    private static FlatTab Chip(string icon)
    {
        var t = new FlatTab { onText = Ink, offText = FlatPopupStyle.Muted };
        return Layer("Chip").ShareWidthEvenly().MakeTappable().WithChildren(
            t.selected = SlicedImage(Find("ui-tab")).FillParent().Object,
            Picture(icon, 32).Pin(Align.UpperCentre, 0, 10),
            t.label = Text(18, t.offText, align: Align.LowerCentre).FillParent((0, 0, 0, 8))).AddComponent(t);
    }

    private static LinearLayout Stat(GearPopup p, int i, string icon, string key) =>
        Row(gap: 8, pad: (10, 0, 14, 0)).Height(55).On(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(
            Picture(icon, 32), Text(20, FlatPopupStyle.Muted, bold: false).WithKey(key).Grow(), p.statTexts[i] = Text(26, Ink, align: Align.MiddleRight));
}
