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
    private const float SlotSize = 144, Top = 330;

    private static readonly Color Orange = Hex(0xF08C3C), Dark = Hex(0x5A3A2E), Cream = Hex(0xFFF3DC), Sand = Hex(0xF3DDB4);

    public static SceneObject Build()
    {
        var p = new PotionBagPopup { cellTemplate = BagKit.Cell };
        var (first, second) = (Slot("1"), Slot("2"));
        p.potSlots = [first, second];
        var sheet = Sheet(p, Title("potion-heal", "ui_potionbag_title"), gap: 18,
            Layer("Belt").Height(196).WithChildren(
                Icon(Find("potion-belt"), 586, 72).Pin(Align.MiddleCentre),
                first.Area.Pin(Align.MiddleCentre, -114, 0), second.Area.Pin(Align.MiddleCentre, 114, 0)),
            p.potGrid = BagKit.Cells(),
            p.potInfo = Column(gap: 12, pad: (15, 12, 15, 16)).On("ui-card").WithChildren(
                Row(gap: 14).Height(96).WithChildren(
                    p.potArt = Icon(null, 96),
                    Column(gap: 2).Grow().WithChildren(p.potName = Text(27, Ink), p.potDesc = Text(21, FlatPopupStyle.Muted, wrap: true, bold: false), p.potBlue = Text(21, Hex(0x3A78B0)))),
                p.potOn = Push(size: 25).Height(72), p.potOff = Push("tan", size: 25).Height(72)).Area,
            p.potNote = Text(21, FlatPopupStyle.Muted, align: Align.MiddleCentre, wrap: true));
        p.panel = p.closeButton!.Object.Parent!.Require<UiRect>();
        // It grows downwards only: no potion moves away from under the finger.
        (p.panel.Pivot, p.panel.Position) = (new Vector2(0.5f, 1), new Vector2(0, Top));
        return sheet;
    }

    private static BagPotSlot Slot(string number)
    {
        var s = new BagPotSlot();
        return Layer("Slot").Size(SlotSize, SlotSize).MakeTappable().WithChildren(
            s.picked = Disc(SlotSize + 18, Orange),
            Disc(SlotSize, Dark), Disc(SlotSize - 8, Cream),
            s.ring = Disc(SlotSize - 30, Sand),
            s.dash = Icon(Find("map-hint-ring"), 110).Configure(static d => d.Color = Hex(0xC9A88F)).Pin(Align.MiddleCentre).Area,
            s.plus = Picture("btn-plus", 48).Configure(static p => p.Color = Hex(0xE0B088)).Pin(Align.MiddleCentre).Area,
            s.icon = Icon(null, 96).Pin(Align.MiddleCentre),
            s.countBadge = Round(Dark, 14).Pin(Align.LowerRight, 0, 0, 50, 34).WithChildren(
                s.countText = Text(22, Cream, align: Align.MiddleCentre).FillParent()),
            Disc(40, Orange).Pin(Align.UpperLeft, -4, -2, 40, 40).WithChildren(Text(22, Color.White, number, Align.MiddleCentre).FillParent())).AddComponent(s);
    }

    private static Image Disc(float size, Color color) => Icon(Find("circle"), size).Configure(d => d.Color = color).Pin(Align.MiddleCentre);
}
