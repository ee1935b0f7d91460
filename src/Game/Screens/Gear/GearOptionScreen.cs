/*
 * Builds the object tree of the option popup and stores the parts that change in the fields of a
 * GearOptionPopup. Build creates the popup first, because the widgets are assigned to its fields
 * while the tree is put together. The single list and the comparison are both built here, and
 * GearOptionPopup.Refresh decides which of them is active. Rows of options aren't built up front:
 * the popup gets BuildOptionRow as its template and creates them on demand.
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

[Template("Popup/GearOptionPopup")]
public sealed class GearOptionScreen : ITemplate
{
    private static readonly Color MutedColor = FlatPopupStyle.Muted;

    /// <summary>
    /// The present options, the comparison, the roll button and the choice buttons all sit in one
    /// sheet. The Area of a layout is stored where the popup has to switch the whole block on and
    /// off.
    /// </summary>
    public static SceneObject Build()
    {
        var popup = new GearOptionPopup { rowTemplate = BuildOptionRow };
        return PopupSheet(popup, Title("btn-reroll", "ui_gearopt_title"), gap: 18,
            Row(gap: 22).Height(130).WithChildren(
                Layer("Art").Size(130, 130).WithBackground(Hex(0xFFF9EC), Hex(0xE3D2BE)).WithChildren(popup.art = Icon(null, 96).Pin(Align.MiddleCentre)),
                Column(gap: 3).Grow().WithChildren(
                    popup.kindText = Text(21, MutedColor, wrap: true, bold: false),
                    popup.nameText = Text(30, Ink),
                    popup.infoText = Text(22, Hex(0x3F8A30)))),
            popup.pickView = Column(gap: 8).WithChildren(Text(22, MutedColor).WithKey("ui_gearopt_now"), popup.nowRows = Column(gap: 8)).Area,
            popup.chooseView = BuildComparison(popup).Area,
            popup.noteText = Text(21, MutedColor, align: Align.MiddleCentre, wrap: true, bold: false),
            popup.rollButton = TextButton("gold", "btn-reroll", size: 27).Height(88),
            popup.chooseButtons = Row(gap: 22).Height(88).WithChildren(
                popup.keepButton = TextButton("tan", size: 27).Height(88).ShareWidthEvenly(),
                popup.applyButton = TextButton(size: 27).Height(88).ShareWidthEvenly()).Area);
    }

    /// <summary>Builds the lists of old and new options. They replace the list of present options while the player has to choose.</summary>
    private static LinearLayout BuildComparison(GearOptionPopup popup) => Row(gap: 22, align: Align.UpperLeft).WithChildren(
        Column(gap: 8).Grow().ShareWidthEvenly().WithChildren(
            Row().WithChildren(Text(22, MutedColor).WithKey("ui_gearopt_old").Grow(), AtlasIcon("btn-arrow", 32)), popup.oldRows = Column(gap: 8)),
        Column(gap: 8).Grow().ShareWidthEvenly().WithChildren(
            Row().Height(32).WithChildren(Text(22, MutedColor).WithKey("ui_gearopt_new")), popup.newRows = Column(gap: 8)));

    /// <summary>
    /// Makes an empty row, which GearOptRow.Set fills later. Edge and fill start white because Set
    /// gives them their colours. The fill is inset by 2 on top of the edge, which leaves a thin
    /// border visible, and its radius of 12 instead of 14 keeps the corners parallel.
    /// </summary>
    private static GearOptRow BuildOptionRow()
    {
        var row = new GearOptRow();
        return Row(gap: 8, pad: (16, 0, 14, 0)).Height(60).WithChildren(
            (row.edge = RoundedArea(Color.White, 14)).FillParent(), (row.fill = RoundedArea(Color.White, 12)).FillParent(2),
            row.nameText = Text(20, Ink, wrap: true).Grow(), row.valueText = Text(22, Ink, align: Align.MiddleRight)).AddComponent(row);
    }
}
