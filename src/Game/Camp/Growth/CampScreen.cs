/*
 * Builds the element tree of the camp's popup and connects it to a CampPopup. Build creates the
 * popup object first, and the section builders store the elements that change later in its fields
 * while they nest them. Texts with a key are fixed, whereas the others stay blank until
 * CampPopup.Refresh fills them. The builders of chips, rows and cells are passed as templates, not
 * called here, so that the popup can create as many as a level needs. Each of them attaches its
 * component to the root element that it returns.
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

namespace Lampwarren.Game.Camp.Growth;

[Template("Popup/CampPopup")]
public sealed class CampScreen : ITemplate
{
    private static readonly Color MutedText = FlatPopupStyle.Muted, GreenText = Hex(0x3F7A34);

    /// <summary>
    /// The requirements, the button and the note are separate children of the sheet, because
    /// Refresh shows either the first two or the note.
    /// </summary>
    public static SceneObject Build()
    {
        var popup = new CampPopup
        {
            effectTemplate = BuildEffectChip, newTemplate = BuildImprovementRow, needTemplate = BuildNeedRow, matTemplate = BuildMaterialCell,
            // One icon for each kind of improvement, in the order of the enum CampLevels.Fx. Furnace and Smelt have the same icon.
            icons = [.. new[]
            {
                "icon-tab-attack", "btn-heart", "btn-furnace", "icon-tab-body", "icon-skill-power", "btn-furnace", "btn-map", "btn-camp",
                "btn-forge", "icon-status-crown", "icon-skill-combo", "potion-heal",
            }.Select(FindSprite)],
        };
        // The builders run in the order of the arguments, and they need the popup from above,
        // since they write to its fields.
        return PopupSheet(popup, Title("btn-camp", "ui_camp_title"), gap: 16,
            BuildCurrentLevel(popup), BuildImprovementsOfNextLevel(popup), BuildRequirements(popup), popup.levelButton = TextButton().Height(92),
            BuildNoteAtLastLevel(popup));
    }

    /// <summary>
    /// The arrow and the next number share nextLevelBox, so that both disappear together at the
    /// last level. The flexible space pushes the progress bar to the right end.
    /// </summary>
    private static LinearLayout BuildCurrentLevel(CampPopup popup) => Column(gap: 12).WithChildren(
        Row(gap: 16).Height(64).WithChildren(
            popup.lvText = Text(44, Ink),
            popup.nextLevelBox = Row(gap: 16).WithChildren(AtlasIcon("btn-arrow", 32), popup.nextText = Text(44, FlatPopupStyle.Primary)).Object,
            FlexibleSpace(),
            popup.progressToMaxLevel = ProgressBar(212, 24, Hex(0xF0A03C))),
        popup.effectGrid = Grid(columns: 2, cell: new(287, 64), gap: new(12)));

    /// <summary>
    /// The rows start empty. The whole card, with its title, is hidden when the next level changes
    /// nothing.
    /// </summary>
    private static SceneObject BuildImprovementsOfNextLevel(CampPopup popup) =>
        popup.newCard = Column(gap: 4, pad: (12, 8, 12, 16)).WithBackground("ui-card-met").WithChildren(
            Row(gap: 8, pad: (6, 0)).Height(36).WithChildren(AtlasIcon("icon-shop-sprout", 32), popup.newTitle = Text(23, GreenText)),
            popup.newRows = Column(gap: 4)).Object;

    /// <summary>
    /// The 3 columns and the width of 187 are only starting values. CampPopup sets both again from
    /// the number of materials, but it keeps the height of 144 and reads the gap of 12 from this
    /// grid.
    /// </summary>
    private static SceneObject BuildRequirements(CampPopup popup) => popup.condCard = Column(gap: 12).WithChildren(
        Row().Height(32).WithChildren(Text(23, MutedText).WithKey("ui_camp_need"), FlexibleSpace(), popup.condCount = Text(23, MutedText)),
        popup.needRows = Column(gap: 8),
        popup.matGrid = Grid(columns: 3, cell: new(187, 144), gap: new(12))).Object;

    /// <summary>
    /// Takes the place of the requirements and the button once the camp has its highest level.
    /// </summary>
    private static SceneObject BuildNoteAtLastLevel(CampPopup popup) =>
        popup.maxBox = Row(gap: 16, pad: (20, 16)).WithBackground("ui-card-met").WithChildren(
            BuildCampfire(), Text(25, GreenText, wrap: true).WithKey("ui_camp_max").Grow()).Object;

    private static UiCampfire BuildCampfire()
    {
        // Loads the flames 0 to 5. The list has to be filled before the layer is built, because
        // the first frame is the flame's initial sprite. UiCampfire then swaps the sprite of this
        // one image.
        var fire = new UiCampfire { frames = [.. Enumerable.Range(0, 6).Select(i => FindSprite("campfire-flame-" + i))] };
        // The flame stands between the base and the front in the list of children, and 20 above
        // the bottom edge, so that it rises out of the wood.
        return Layer("Fire").Size(102, 136).WithChildren(
            Icon(FindSprite("campfire-base"), 92, 50).Pin(Align.LowerCentre),
            fire.flame = Icon(fire.frames[0], 102, 124).Pin(Align.LowerCentre, 0, 20),
            Icon(FindSprite("campfire-front"), 92, 50).Pin(Align.LowerCentre)).AddComponent(fire);
    }

    /// <summary>
    /// The name grows to take the free width, which keeps the value at the right end of the chip.
    /// </summary>
    private static CampEffectChip BuildEffectChip()
    {
        var chip = new CampEffectChip();
        return Row(gap: 8, pad: (10, 0, 16, 0)).WithBackground("ui-card").WithChildren(
            chip.icon = Icon(null, 48),
            chip.nameText = Text(21, MutedText, bold: false).Grow(),
            chip.valueText = Text(25, Ink)).AddComponent(chip);
    }

    /// <summary>
    /// Contains the parts for both kinds of row. CampNewRow.Set hides the texts that are empty,
    /// hides the arrow along with the present value, and shows the tag only for something new.
    /// </summary>
    private static CampNewRow BuildImprovementRow()
    {
        // The row shows what the next level improves, with the present and the next value. A "new" tag marks what the camp doesn't have yet.
        var row = new CampNewRow();
        return Row(gap: 12, pad: (18, 0)).Height(72).WithBackground(FlatPopupStyle.Card, Hex(0xCFE8C2)).WithChildren(
            row.icon = Icon(null, 48),
            Column().Grow().WithChildren(
                row.nameText = Text(24, Ink),
                row.subText = Text(19, MutedText, bold: false)),
            row.curText = Text(22, Hex(0xA88D78)),
            row.arrow = AtlasIcon("btn-arrow", 24).Object,
            row.nextText = Text(27, FlatPopupStyle.Primary),
            row.newTag = Row(pad: (14, 0), align: Align.MiddleCentre).Height(34).WithBackground(FlatPopupStyle.Primary, OrangeEdge).WithChildren(
                Text(20, BtnText).WithKey("ui_camp_new")).Object).AddComponent(row);
    }

    private static CampNeedRow BuildNeedRow()
    {
        // One requirement for the next level: a region to discover or a boss to beat. The row ends with what is missing (lack), or a check mark (done).
        var row = new CampNeedRow { lackText = Text(22, Lack) };
        // The label is its own container, so switching lack on or off shows or hides the text
        // itself. The done part needs a row of its own, because it has a check mark beside the
        // text.
        row.lack = row.lackText.Object;
        // The box behind the picture is switched on only for bosses. A region's picture stands
        // directly on the card.
        return Row(gap: 14, pad: (14, 0, 16, 0)).Height(84).WithBackground("ui-card").WithChildren(
            Layer("Picture").Size(64, 64).WithChildren(
                row.bossBox = RoundedArea(FlatPopupStyle.Neutral, 12).FillParent().Object,
                row.icon = Icon(null, 64).Pin(Align.MiddleCentre)),
            Column().Grow().WithChildren(
                row.nameText = Text(25, Ink),
                row.kindText = Text(20, MutedText, bold: false)),
            row.lackText,
            row.done = Row(gap: 8).WithChildren(row.doneText = Text(22, GreenText), AtlasIcon("btn-check", 48)).Object).AddComponent(row);
    }

    /// <summary>
    /// The fill lies 2 inside the edge, so the edge stays visible as a thin frame. Both start white
    /// and get their colours from CampMatCell.Set. The name starts with the font size that Set also
    /// passes when it shrinks a long name.
    /// </summary>
    private static CampMatCell BuildMaterialCell()
    {
        var cell = new CampMatCell();
        return Layer("Material").WithChildren(
            cell.edge = RoundedArea(Color.White).FillParent(),
            cell.fill = RoundedArea(Color.White, 14).FillParent(2),
            Column(gap: 2, pad: (6, 12, 6, 0)).FillParent().WithChildren(
                cell.icon = Icon(null, 64),
                cell.nameText = Text(CampMatCell.NameFontSize, MutedText, align: Align.MiddleCentre),
                cell.countText = Text(23, Ink, align: Align.MiddleCentre))).AddComponent(cell);
    }
}
