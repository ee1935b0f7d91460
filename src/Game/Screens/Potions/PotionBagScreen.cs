using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Potions;

[Template("Popup/PotionBagPopup")]
public sealed class PotionBagScreen : ITemplate
{
    private const float SlotSizePx = 144;
    /// <summary>Upper edge of the panel, in design pixels above the centre of the screen.</summary>
    private const float PanelTopPx = 330;

    private static readonly Color Orange = Hex(0xF08C3C), Dark = Hex(0x5A3A2E), Cream = Hex(0xFFF3DC), Sand = Hex(0xF3DDB4);

    public static SceneObject Build()
    {
        var popup = new PotionBagPopup { cellTemplate = BagKit.BuildCell };
        var (first, second) = (BuildSlot("1"), BuildSlot("2"));
        popup.potSlots = [first, second];
        var sheet = PopupSheet(popup, Title("potion-heal", "ui_potionbag_title"), gap: 18,
            Layer("Belt").Height(196).WithChildren(
                Icon(FindSprite("potion-belt"), 586, 72).Pin(Align.MiddleCentre),
                first.Area.Pin(Align.MiddleCentre, -114, 0), second.Area.Pin(Align.MiddleCentre, 114, 0)),
            popup.potGrid = BagKit.BuildCellGrid(),
            popup.potInfo = BuildPotionInfo(popup).Area,
            popup.potNote = Text(21, FlatPopupStyle.Muted, align: Align.MiddleCentre, wrap: true));
        // The panel is the parent of its close button.
        popup.panel = popup.closeButton!.Object.Parent!.Require<UiRect>();
        // The panel grows only downwards, so that the potions don't move away from under the pointer.
        (popup.panel.Pivot, popup.panel.Position) = (new Vector2(0.5f, 1), new Vector2(0, PanelTopPx));
        return sheet;
    }

    private static LinearLayout BuildPotionInfo(PotionBagPopup popup) =>
        Column(gap: 12, pad: (15, 12, 15, 16)).WithBackground("ui-card").WithChildren(
            Row(gap: 14).Height(96).WithChildren(
                popup.potArt = Icon(null, 96),
                Column(gap: 2).Grow().WithChildren(
                    popup.potName = Text(27, Ink),
                    popup.potDesc = Text(21, FlatPopupStyle.Muted, wrap: true, bold: false),
                    popup.potBlue = Text(21, Hex(0x3A78B0)))),
            // potOn puts the potion into a quick slot, and potOff takes it out. Only one of them is visible.
            popup.potOn = TextButton(size: 25).Height(72), popup.potOff = TextButton("tan", size: 25).Height(72));

    private static BagPotSlot BuildSlot(string number)
    {
        var slot = new BagPotSlot();
        // A full slot has a disc behind its potion ("ring"), an empty one a dashed circle ("dash") and a "plus". "picked" is the rim of a tapped one.
        return Layer("Slot").Size(SlotSizePx, SlotSizePx).MakeTappable().WithChildren(
            slot.picked = BuildDisc(SlotSizePx + 18, Orange),
            BuildDisc(SlotSizePx, Dark), BuildDisc(SlotSizePx - 8, Cream),
            slot.ring = BuildDisc(SlotSizePx - 30, Sand),
            slot.dash = Icon(FindSprite("map-hint-ring"), 110).Configure(static d => d.Color = Hex(0xC9A88F)).Pin(Align.MiddleCentre).Area,
            slot.plus = AtlasIcon("btn-plus", 48).Configure(static i => i.Color = Hex(0xE0B088)).Pin(Align.MiddleCentre).Area,
            slot.icon = Icon(null, 96).Pin(Align.MiddleCentre),
            slot.countBadge = RoundedArea(Dark, 14).Pin(Align.LowerRight, 0, 0, 50, 34).WithChildren(
                slot.countText = Text(22, Cream, align: Align.MiddleCentre).FillParent()),
            BuildDisc(40, Orange).Pin(Align.UpperLeft, -4, -2, 40, 40).WithChildren(Text(22, Color.White, number, Align.MiddleCentre).FillParent()))
        .AddComponent(slot);
    }

    private static Image BuildDisc(float size, Color color) => Icon(FindSprite("circle"), size).Configure(d => d.Color = color).Pin(Align.MiddleCentre);
}
