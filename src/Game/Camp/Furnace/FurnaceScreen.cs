/*
 * Builds the scene objects of the furnace popup and hands their labels, images and buttons to a
 * FurnacePopup, which fills them in Refresh. Build lays out the sheet from top to bottom: title,
 * ingot grid, recipe, amount row, slots, and the hint with the speed-up buttons. The grid and the
 * slot row start empty. FurnacePopup fills them by passing BuildIngotCell and BuildSlot as
 * templates to EnsureCells. Each widget is stored in its field by an assignment inside the layout
 * expression, so removing a widget here also leaves its field null.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Furnace;

[Template("Popup/FurnacePopup")]
public sealed class FurnaceScreen : ITemplate
{
    /// <summary>
    /// Muted is for secondary texts, and for the time in a slot that is still running. FireColor
    /// tints the fill that rises in a slot.
    /// </summary>
    private static readonly Color Muted = FlatPopupStyle.Muted, FireColor = Hex(0xFFCE85);

    /// <summary>
    /// Makes a new popup with its own widgets at each call; only the colours above are shared.
    /// </summary>
    public static SceneObject Build()
    {
        // The popup must exist before the layout, because the expressions below write into its
        // fields.
        var popup = new FurnacePopup { ingotTemplate = BuildIngotCell, slotTemplate = BuildSlot };
        // Arguments are evaluated before the call, so the widget fields are set by the time
        // PopupSheet runs. Five cells of 108 and four gaps of 11.5 make the grid 586 wide.
        return PopupSheet(popup, Title("btn-furnace", "ui_furnace_title").WithChildren(popup.lvText = Text(26, Muted)), gap: 16,
            Column(gap: 6).WithChildren(
                popup.listHint = Text(20, Muted, align: Align.MiddleRight),
                popup.ingots = Grid(columns: 5, cell: new(108, 112), gap: new(11.5f, 10))),
            BuildRecipe(popup),
            BuildAmountRow(popup),
            popup.slots = Row(gap: 11),
            BuildHintAndSpeedUpButtons(popup));
    }

    /// <summary>
    /// Shows ore, arrow and ingots side by side, with the ratio below. The icons start without a
    /// sprite, because ShowRecipe sets them for the chosen ingot. Only the ore's badge is kept in a
    /// field, since it alone changes colour, when ore is missing.
    /// </summary>
    private static LinearLayout BuildRecipe(FurnacePopup popup) => Column(gap: 6, pad: (12, 14)).WithBackground("ui-card").WithChildren(
        Row(stretch: true).Height(144).WithChildren(
            BuildMaterial(popup.oreIcon = Icon(null, 64), popup.oreBadge = RoundedArea(FurnacePopup.BadgeInk, 14), popup.oreCount = BuildCountLabel(),
                name: popup.oreName = BuildNameLabel(), stockOrTime: popup.oreHave = Text(20, Muted, align: Align.MiddleCentre)),
            AtlasIcon("btn-arrow", 48),
            BuildMaterial(popup.ingotIcon = Icon(null, 64), RoundedArea(FurnacePopup.BadgeInk, 14), popup.ingotCount = BuildCountLabel(),
                name: popup.ingotName = BuildNameLabel(), stockOrTime: popup.timeText = Text(20, Muted, align: Align.MiddleCentre))),
        popup.rateText = Text(20, Muted, align: Align.MiddleCentre));

    /// <summary>Builds the buttons for the number of ingots, and the button that starts the job.</summary>
    private static LinearLayout BuildAmountRow(FurnacePopup popup) => Row(gap: 10, stretch: true).Height(92).WithChildren(
        popup.minusButton = TextButton("tan", size: 40).Width(76).Configure(b => b.SetText("−")),
        popup.qtyText = Text(36, Ink, align: Align.MiddleCentre).Width(72),
        popup.plusButton = TextButton("tan", size: 40).Width(76).Configure(b => b.SetText("+")),
        popup.goButton = TextButton().Grow());

    /// <summary>Builds the hint that a tap takes out finished ingots, and the buttons that replace this hint while a job is running.</summary>
    private static UiRect BuildHintAndSpeedUpButtons(FurnacePopup popup) => Layer("Help").Height(76).WithChildren(
        popup.smeltHint = Text(22, Muted, align: Align.MiddleCentre).FillParent(),
        popup.adButton = TextButton("gold", "btn-ad").FillParent(),
        popup.gemButton = TextButton("gold").FillParent());

    /// <summary>Builds one side of the recipe: the ore that goes in, or the ingots that come out.</summary>
    private static LinearLayout BuildMaterial(Image icon, Image countBadge, Label count, Label name, Label stockOrTime) =>
        Column(gap: 4, align: Align.MiddleCentre).ShareWidthEvenly().WithChildren(
            Layer().Height(76).WithChildren(
                icon.Pin(Align.MiddleCentre),
                countBadge.Pin(Align.LowerCentre, 40, 0, 48, 30).WithChildren(count.FillParent())),
            name, stockOrTime);

    /// <summary>
    /// White, to be readable on BadgeInk and also on Bad, which the ore's badge takes when there is
    /// too little ore.
    /// </summary>
    private static Label BuildCountLabel() => Text(20, Color.White, align: Align.MiddleCentre);

    /// <summary>
    /// Shared by both sides of the recipe, so that the two names look the same.
    /// </summary>
    private static Label BuildNameLabel() => Text(23, Ink, align: Align.MiddleCentre);

    /// <summary>
    /// Template for one ingot in the grid. ShowIngots then sets its sprite, name, lock and tap
    /// action through Set.
    /// </summary>
    private static IngotCell BuildIngotCell()
    {
        // Created before its objects, because the layout below stores the parts in its fields.
        var cell = new IngotCell();
        // In a cell 112 high, the icon covers 10 to 74 from the top and the name 78 to 102, so a
        // larger icon would run into the name. Locked comes last to lie over both. AddComponent
        // ends the chain because it returns the cell, which EnsureCells needs.
        return Layer("Ingot").WithBackground("ui-card").WithChildren(
            cell.selected = SlicedImage(FindSprite("ui-slot-chosen")).FillParent(),
            cell.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 10),
            cell.nameText = Text(19, Ink, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 10, 104, 24),
            cell.locked = Layer("Locked").FillParent().WithChildren(
                SlicedImage(FindSprite("ui-slot-locked"), Color.White.Fade(0.88f)).FillParent(),
                AtlasIcon("btn-lock", 48).Pin(Align.UpperCentre, 0, 14),
                cell.lvText = Text(21, Muted, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 12, 104, 28)))
            .MakeTappable().WithComponent(new PressScale()).AddComponent(cell);
    }

    /// <summary>
    /// Template for one slot. It holds the running, empty and locked states on top of each other,
    /// and ShowSlots picks one through SetRunning, SetEmpty or SetLocked.
    /// </summary>
    private static SmeltSlot BuildSlot()
    {
        var slot = new SmeltSlot
        {
            fillWhileRunning = FindSprite("round16-low"), fillFull = FindSprite("round16"), fillRadius = 16,
            // Colours of the time, the edge and the background: first while ingots are made, then when all are finished.
            timeRun = Muted, runEdge = Hex(0xD98A45), runLight = Hex(0xFFF3DC),
            timeDone = Hex(0x2E6127), doneEdge = Hex(0x4E923F), doneLight = Hex(0xE4F6D8),
        };
        // The coloured fill rises from the lower edge. It has a straight upper edge until the slot is full.
        slot.fillImage = SlicedImage(slot.fillFull, FireColor).WithName("Fill");
        // This is the area of fillImage itself, so the anchors set on it place that image.
        slot.fill = slot.fillImage.Area;
        // The anchors run from (0, 0) to (1, 0): the fill spans the full width and sits on the
        // lower edge. The pivot at the bottom centre makes added height grow upwards only.
        slot.fill.SetAnchors(Vector2.Zero, Vector2.UnitX, new Vector2(0.5f, 0));
        // The fill must be ready here, because BuildRunningState puts slot.fillImage into the
        // layout. The slots have no fixed width, since they share the row evenly.
        return Layer("Slot").ShareWidthEvenly().Height(176)
            .WithChildren(BuildRunningState(slot), BuildEmptyState(slot), BuildLockedState(slot))
            .MakeTappable().WithComponent(new PressScale()).AddComponent(slot);
    }

    /// <summary>
    /// Order matters, as later children lie over earlier ones: glow is inset by 3 and leaves a rim
    /// of edge visible, and Room keeps the fill inside that rim. The negative offsets let madeBadge
    /// stick out over the corner. Its green is the same as doneEdge.
    /// </summary>
    private static SceneObject BuildRunningState(SmeltSlot slot) => slot.running = Layer("Running").FillParent().WithChildren(
        slot.edge = RoundedArea(slot.runEdge).FillParent(),
        slot.glow = RoundedArea(slot.runLight, 13).FillParent(3),
        Layer("Room").FillParent(3).WithChildren(slot.fillImage),
        slot.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 22),
        slot.timeText = Text(22, Muted, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 52, 130, 28),
        slot.leftPill = RoundedArea(FurnacePopup.BadgeInk, 14).Pin(Align.LowerCentre, 0, 14, 112, 32).WithChildren(
            slot.leftText = Text(19, Color.White, align: Align.MiddleCentre).FillParent()),
        slot.madeBadge = RoundedArea(Hex(0x4E923F), 14).Pin(Align.UpperRight, -4, -6, 54, 34).WithChildren(
            slot.madeText = Text(22, Color.White, align: Align.MiddleCentre).FillParent()));

    /// <summary>
    /// Only the whole state is kept in a field, because SetEmpty takes no values and the faint
    /// furnace icon stays the same.
    /// </summary>
    private static SceneObject BuildEmptyState(SmeltSlot slot) => slot.empty = SlicedImage(FindSprite("ui-slot-empty")).FillParent().WithChildren(
        AtlasIcon("btn-furnace").Configure(i => i.Color = Color.White.Fade(0.22f)).Pin(Align.MiddleCentre));

    /// <summary>
    /// The price and the text share one place, so only one of them should have something to show:
    /// ShowSlots passes a price with an empty text for the third slot, and 0 gems with a text for
    /// the fourth. The text wraps because it can be a whole message.
    /// </summary>
    private static SceneObject BuildLockedState(SmeltSlot slot) => slot.locked = SlicedImage(FindSprite("ui-slot-locked")).FillParent().WithChildren(
        AtlasIcon("btn-lock", 48).Pin(Align.MiddleCentre, 0, 22),
        slot.gemPrice = Row(gap: 4).FitContent().Pin(Align.MiddleCentre, 0, -34).WithChildren(
            AtlasIcon("HUD_Icon_Goods_Gem", 32), slot.priceText = Text(24, Ink)),
        slot.lockText = Text(18, Muted, align: Align.MiddleCentre, wrap: true).Pin(Align.MiddleCentre, 0, -34, 134, 52));
}
