/*
 * Builds the widget tree of the trainer's popup and stores the parts that change later in fields
 * of TrainerPopup, SkillRow, MatStripCell and CostChip. Build creates the fixed parts and hands
 * over the cell builders as functions. TrainerPopup and SkillRow pass these to EnsureCells
 * together with the number of cells they need. Texts and state colours follow when Refresh, Bind
 * and Set run.
 */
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
    /// <summary>
    /// Number of dots built in each row. SkillRow.ShowProgress only hides or colours existing dots,
    /// so a combo with a maximum of 4 would still show three.
    /// </summary>
    private const int MaxComboLevel = 3;
    private const float ListHeight = 456;

    public static SceneObject Build()
    {
        var popup = new TrainerPopup { npc = new NpcBox(), matCellTemplate = BuildMaterialCell, rowTemplate = BuildSkillRow };
        // The order matters: TrainerPopup uses a tab's index to look up its entry in
        // TrainBalance.Branches and BranchNames, so both need an entry for each tab.
        popup.tabs = [Tab(icon: "icon-tab-attack"), Tab(icon: "icon-tab-body"), Tab(icon: "icon-tab-magic")];
        return PopupSheet(popup, Title("btn-train", "ui_trainer_title"), gap: 14,
            NpcBox.Build(popup.npc, backdrop: Hex(0xF6C9A2)),
            popup.matStrip = Row(gap: 6, stretch: true).Height(88),
            Tabs(popup.tabs[0], popup.tabs[1], popup.tabs[2]),
            popup.listScroll = ScrollArea(popup.listContent = Column(gap: 10)).Height(ListHeight));
    }

    private static MatStripCell BuildMaterialCell()
    {
        var cell = new MatStripCell();
        // The fill is inset by 2, so the edge stays visible around it as a border. White is
        // replaced in MatStripCell.Set.
        return Layer("Material").ShareWidthEvenly().WithChildren(
            (cell.edge = RoundedArea(Color.White, 12)).FillParent(), (cell.fill = RoundedArea(Color.White, 10)).FillParent(2),
            cell.icon = Icon(null, 48).Pin(Align.UpperCentre, 0, 6),
            cell.count = Text(17, Ink, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 5, 66, 24)).AddComponent(cell);
    }

    /// <summary>
    /// Each row contains the parts for all states, and SkillRow.Bind activates those that apply:
    /// bar or dots, button or check mark, and cost, note or neither.
    /// </summary>
    private static SkillRow BuildSkillRow()
    {
        var row = new SkillRow { costTemplate = BuildCostChip };
        // A row shows a skill: its icon, name and level, its effect, its progress, and the cost of the next level or a note about a missing skill.
        return Row(gap: 14, pad: (14, 0)).Height(144).WithChildren(
            (row.edge = RoundedArea(Color.White, 14)).FillParent(), (row.fill = RoundedArea(Color.White, 12)).FillParent(2),
            Layer("Icon").Size(80, 80).WithChildren(RoundedArea(Hex(0xF3E8DC), 12).FillParent(), row.icon = Icon(null, 64).Pin(Align.MiddleCentre)),
            Column(gap: 4).Grow().WithChildren(
                Row(gap: 10).Height(30).WithChildren(row.nameText = Text(25, Ink), row.lvText = Text(19, FlatPopupStyle.Muted, bold: false)),
                row.effText = Text(21, Ink, bold: false),
                // The combo has a dot for each of its levels, every other skill a bar.
                row.bar = Layer("Bar").Height(12).WithChildren(
                    RoundedArea(Hex(0xF0E4D8), 6).FillParent(), row.barFill = RoundedArea(Hex(0xF0A03C), 6).FillParent()),
                row.pips = Row(gap: 8).Height(20).WithChildren(Enumerable.Range(0, MaxComboLevel).Select(static _ => Icon(FindSprite("circle"), 18))),
                row.costRow = Row(gap: 14).Height(32), row.note = Text(19, Ink, wrap: true, bold: false)),
            row.upButton = TextButton(size: 25).Size(118, 76),
            row.doneMark = AtlasIcon("btn-check").Area).AddComponent(row);
    }

    private static CostChip BuildCostChip()
    {
        var chip = new CostChip();
        return Row(gap: 5).Height(32).WithChildren(chip.icon = Icon(null, 32), chip.count = Text(20, Ink, bold: false)).AddComponent(chip);
    }
}
