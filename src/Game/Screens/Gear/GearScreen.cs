/*
 * Builds the object tree of the gear popup: the rack of worn gear with the stats beside it, the
 * filter tabs, the scrolling grid and the info bubble. Build fills the fields of a GearPopup on
 * the way, and GearPopup later puts data into them by index, so the order of cells, tabs and stat
 * rows has to match its arrays. The cells of the grid are created later from BuildCell, which also
 * makes the six worn cells. BuildInfoBubble takes the bubble as a parameter, so that it can be
 * built outside this popup too.
 */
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
    /// <summary>
    /// Used for the worn cells and the grid. Four rows with their gaps take 4 × 108 + 4 × 11 = 476
    /// of the 516 pixels of the list, which leaves 40 for the fifth row. Adjust GridHeightPx if
    /// this size changes. The rack needs 3 × 108 + 2 × 8 = 340 of its 364 pixels in width.
    /// </summary>
    private const float CellSizePx = 108;
    /// <summary>Height of the list of gear. Only part of the fifth row is visible, so that players see that they can scroll.</summary>
    private const float GridHeightPx = 516;

    /// <summary>
    /// One tab is made per icon, in the order of the filter arrays in GearPopup. An extra icon
    /// without entries there would index past their end.
    /// </summary>
    private static readonly string[] FilterTabIcons =
        ["btn-gear", "icon-tab-attack", "btn-pickaxe", "btn-cape", "icon-reward-boss-accessory", "btn-lantern"];

    /// <summary>
    /// The worn cells and the array for the stat texts are created together with the popup, because
    /// the layout below takes the cells as children and BuildStatRow writes into the array.
    /// </summary>
    public static SceneObject Build()
    {
        var popup = new GearPopup
        {
            cellTemplate = BuildCell, statTexts = new Label[4],
            wornCells = [BuildCell(), BuildCell(), BuildCell(), BuildCell(), BuildCell(), BuildCell()],
        };
        // The tabs have to exist before the sheet, which takes them as children.
        popup.chips = [.. FilterTabIcons.Select(BuildFilterTab)];
        var sheet = PopupSheet(popup, Title("btn-gear", "ui_gear_title"), gap: 14,
            Row(gap: 12).Height(246).WithChildren(
                Layer("Worn").Size(364, 246).WithChildren(
                    Icon(FindSprite("gear-rack"), 364, 246).FillParent(),
                    Grid(columns: 3, cell: new(CellSizePx), gap: new(8), align: Align.MiddleCentre).FillParent().WithChildren(popup.wornCells)),
                Column(gap: 8).Grow().WithChildren(
                    BuildStatRow(popup, 0, "icon-tab-attack", "ui_gear_stat_atk"), BuildStatRow(popup, 1, "btn-pickaxe", "ui_gear_stat_mine"),
                    BuildStatRow(popup, 2, "btn-heart", "ui_gear_stat_hp"), BuildStatRow(popup, 3, "btn-lantern", "ui_gear_stat_light"))),
            Row(stretch: true, pad: 4).Height(82).WithBackground("ui-tabs").WithChildren(popup.chips),
            popup.bagScroll = ScrollArea(popup.bagGrid = Grid(columns: 5, cell: new(CellSizePx), gap: new(11))).Height(GridHeightPx),
            popup.countText = Text(22, Ink, align: Align.MiddleCentre));
        // The close button is reached through the popup after PopupSheet has returned, and its
        // parent is the panel. This line therefore can't move above the sheet. The deselect
        // buttons and the bubble need the panel in turn.
        popup.panel = popup.closeButton!.Object.Parent!.Require<UiRect>();
        // A tap on the panel or beside the cells deselects the piece.
        popup.deselectButtons = [popup.panel.MakeButton(), popup.bagScroll.MakeButton()];
        // The bubble belongs to the panel and not to the scroll area, so it isn't part of the
        // scrolled content.
        BuildInfoBubble(popup.bubble = new GearInfoBubble()).Object.SetParent(popup.panel);
        return sheet;
    }

    /// <summary>The shop uses this description of a piece too, without the buttons.</summary>
    internal static LinearLayout BuildInfoBubble(GearInfoBubble bubble)
    {
        (bubble.tailDown, bubble.tailUp) = (BubbleTail(), BubbleTail(up: true));
        // The parts are stacked from top to bottom: picture with kind, name and stat, then the
        // lines, the note and two rows of buttons. The rows are stored as areas, separately from
        // the buttons in them.
        return Controls.Kit.Bubble(bubble.tailDown, bubble.tailUp, width: 440).WithChildren(
            Row(gap: 14).Height(88).WithChildren(
                Layer("Art").Size(88, 88).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line)
                    .WithChildren(bubble.art = Icon(null, 64).Pin(Align.MiddleCentre)),
                Column(gap: 1).Grow().WithChildren(
                    bubble.kindText = Text(19, FlatPopupStyle.Muted, wrap: true, bold: false),
                    bubble.nameText = Text(26, Ink),
                    bubble.statText = Text(27, Ink))),
            bubble.linesText = Text(21, Hex(0x3F8A30), wrap: true, bold: false),
            bubble.noteText = Text(20, Hex(0xD9483A), wrap: true),
            bubble.toolRow = BuildOptionAndStorageRow(bubble).Area, bubble.mainRow = BuildEquipAndDiscardRow(bubble).Area).WithComponent(bubble);
    }

    /// <summary>
    /// The option button gets 1.7 shares of the free width and the storage button one, which leaves
    /// more room for the longer row text. The dot is pinned slightly outside the corner of the
    /// option button.
    /// </summary>
    private static LinearLayout BuildOptionAndStorageRow(GearInfoBubble bubble) => Row(gap: 8).Height(58).WithChildren(
        bubble.optionButton = TextButton("gold", "btn-reroll", size: 20, iconSize: 32).Height(58).Grow(1.7f)
            .WithChildren(bubble.optionDot = NewsDot().Pin(Align.UpperRight, -4, -4)),
        bubble.storeButton = TextButton("tan", "btn-chest", size: 20, iconSize: 32).Height(58).Grow());

    /// <summary>
    /// The normal and the armed version of a button are separate objects next to each other in the
    /// row. Both are 62 high, so the row keeps its height when one takes the place of the other.
    /// </summary>
    private static LinearLayout BuildEquipAndDiscardRow(GearInfoBubble bubble) => Row(gap: 8).Height(62).WithChildren(
        // A tap on "drop" or "delete" replaces that button with a red one, which asks for confirmation.
        bubble.dropButton = BuildActionButton("tan"), bubble.dropArmed = ConfirmButton(height: 62),
        bubble.delButton = BuildActionButton("tan"), bubble.delArmed = ConfirmButton(height: 62),
        bubble.mainButton = BuildActionButton("green"));

    /// <summary>
    /// Returns a new cell at each call, with all parts for both states: GearCell.Set shows a piece
    /// and SetEmpty an empty cell. The fill is inset by 1 so that it doesn't stick out under the
    /// edge. The selection frame and the mark come last, after the icon and the text.
    /// </summary>
    internal static GearCell BuildCell()
    {
        var cell = new GearCell();
        // "dash" is the dashed frame of an empty cell.
        return Layer("Cell").Size(CellSizePx, CellSizePx).MakeTappable().WithChildren(
            cell.fill = RoundedArea(Hex(0xFFF9EC), 14).FillParent(1),
            cell.edge = SlicedImage(FindSprite("ui-slot-tint"), Hex(0xE3D2BE)).FillParent(),
            cell.dash = EmptySlot().FillParent(),
            // Gear is shown larger than materials: each pixel of its sprite covers 3 × 3 design pixels.
            cell.icon = Icon(null, 96).Pin(Align.MiddleCentre),
            cell.kindText = Text(17, FlatPopupStyle.Muted, align: Align.LowerCentre).FillParent((0, 0, 0, 8)),
            cell.selected = SelectionFrame(),
            cell.newMark = NewsDot().Pin(Align.UpperRight, -4, -4)).WithComponent(new PressScale()).AddComponent(cell);
    }

    private static FlatButton BuildActionButton(string skin) => TextButton(skin, size: 20).Height(62).ShareWidthEvenly();

    /// <summary>
    /// The label starts in the colour of an unselected tab and without text. GearPopup sets the
    /// text and the selected state at each refresh.
    /// </summary>
    private static FlatTab BuildFilterTab(string icon)
    {
        var tab = new FlatTab { onText = Ink, offText = FlatPopupStyle.Muted };
        return Layer("Chip").ShareWidthEvenly().MakeTappable().WithChildren(
            tab.selected = SlicedImage(FindSprite("ui-tab")).FillParent().Object,
            AtlasIcon(icon, 32).Pin(Align.UpperCentre, 0, 10),
            tab.label = Text(18, tab.offText, align: Align.LowerCentre).FillParent((0, 0, 0, 8))).AddComponent(tab);
    }

    /// <summary>
    /// Stores the value label at index i, where GearPopup.ShowStats writes the number: 0 is attack,
    /// 1 mining, 2 health and 3 light. The name grows to fill the row, which pushes the value to
    /// the right edge.
    /// </summary>
    private static LinearLayout BuildStatRow(GearPopup popup, int i, string icon, string key) =>
        Row(gap: 8, pad: (10, 0, 14, 0)).Height(55).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(
            AtlasIcon(icon, 32), Text(20, FlatPopupStyle.Muted, bold: false).WithKey(key).Grow(), popup.statTexts[i] = Text(26, Ink, align: Align.MiddleRight));
}
