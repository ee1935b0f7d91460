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
    private static readonly Color Muted = FlatPopupStyle.Muted, Ember = Hex(0xFFCE85);

    public static SceneObject Build()
    {
        var p = new FurnacePopup { ingotTemplate = Ingot, slotTemplate = Slot };
        return Sheet(p, Title("btn-furnace", "ui_furnace_title").WithChildren(p.lvText = Text(26, Muted)), gap: 16,
            Column(gap: 6).WithChildren(
                p.listHint = Text(20, Muted, align: Align.MiddleRight),
                p.ingots = Grid(columns: 5, cell: new(108, 112), gap: new(11.5f, 10))),
            Column(gap: 6, pad: (12, 14)).On("ui-card").WithChildren(
                Row(stretch: true).Height(144).WithChildren(
                    Side(p.oreIcon = Icon(null, 64), p.oreBadge = Round(FurnacePopup.BadgeInk, 14), p.oreCount = Count(),
                        p.oreName = Name(), p.oreHave = Text(20, Muted, align: Align.MiddleCentre)),
                    Picture("btn-arrow", 48),
                    Side(p.ingotIcon = Icon(null, 64), Round(FurnacePopup.BadgeInk, 14), p.ingotCount = Count(),
                        p.ingotName = Name(), p.timeText = Text(20, Muted, align: Align.MiddleCentre))),
                p.rateText = Text(20, Muted, align: Align.MiddleCentre)),
            Row(gap: 10, stretch: true).Height(92).WithChildren(
                p.minusButton = Push("tan", size: 40).Width(76).Configure(b => b.SetText("−")),
                p.qtyText = Text(36, Ink, align: Align.MiddleCentre).Width(72),
                p.plusButton = Push("tan", size: 40).Width(76).Configure(b => b.SetText("+")),
                p.goButton = Push().Grow()),
            p.slots = Row(gap: 11),
            Layer("Help").Height(76).WithChildren(
                p.smeltHint = Text(22, Muted, align: Align.MiddleCentre).FillParent(),
                p.adButton = Push("gold", "btn-ad").FillParent(),
                p.gemButton = Push("gold").FillParent()));
    }

    /// <summary>What goes in, or what comes out.</summary>
    private static LinearLayout Side(Image icon, Image badge, Label count, Label name, Label note) =>
        Column(gap: 4, align: Align.MiddleCentre).ShareWidthEvenly().WithChildren(
            Layer().Height(76).WithChildren(
                icon.Pin(Align.MiddleCentre),
                badge.Pin(Align.LowerCentre, 40, 0, 48, 30).WithChildren(count.FillParent())),
            name, note);

    private static Label Count() => Text(20, Color.White, align: Align.MiddleCentre);

    private static Label Name() => Text(23, Ink, align: Align.MiddleCentre);

    private static IngotCell Ingot()
    {
        var c = new IngotCell();
        return Layer("Ingot").On("ui-card").WithChildren(
            c.selected = SlicedImage(Find("ui-slot-chosen")).FillParent(),
            c.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 10),
            c.nameText = Text(19, Ink, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 10, 104, 24),
            c.locked = Layer("Locked").FillParent().WithChildren(
                SlicedImage(Find("ui-slot-locked"), Color.White.Fade(0.88f)).FillParent(),
                Picture("btn-lock", 48).Pin(Align.UpperCentre, 0, 14),
                c.lvText = Text(21, Muted, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 12, 104, 28)))
            .MakeTappable().WithComponent(new PressScale()).AddComponent(c);
    }

    private static SmeltSlot Slot()
    {
        var s = new SmeltSlot
        {
            fillBottom = Find("round16-low"), fillFull = Find("round16"), fillRadius = 16,
            timeRun = Muted, timeDone = Hex(0x2E6127),
            runEdge = Hex(0xD98A45), runLight = Hex(0xFFF3DC), doneEdge = Hex(0x4E923F), doneLight = Hex(0xE4F6D8),
        };
        return Layer("Slot").ShareWidthEvenly().Height(176).WithChildren(
            s.running = Layer("Running").FillParent().WithChildren(
                s.edge = Round(s.runEdge).FillParent(),
                s.glow = Round(s.runLight, 13).FillParent(3),
                Layer("Room").FillParent(3).WithChildren(
                    s.fillImage = SlicedImage(s.fillFull, Ember).WithName("Fill").Configure(f =>
                    {
                        s.fill = f;
                        s.fill.SetAnchors(Vector2.Zero, Vector2.UnitX, new Vector2(0.5f, 0));
                    })),
                s.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 22),
                s.timeText = Text(22, Muted, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 52, 130, 28),
                s.leftPill = Round(FurnacePopup.BadgeInk, 14).Pin(Align.LowerCentre, 0, 14, 112, 32).WithChildren(
                    s.leftText = Text(19, Color.White, align: Align.MiddleCentre).FillParent()),
                s.madeBadge = Round(Hex(0x4E923F), 14).Pin(Align.UpperRight, -4, -6, 54, 34).WithChildren(
                    s.madeText = Text(22, Color.White, align: Align.MiddleCentre).FillParent())),
            s.empty = SlicedImage(Find("ui-slot-empty")).FillParent().WithChildren(
                Picture("btn-furnace").Configure(i => i.Color = Color.White.Fade(0.22f)).Pin(Align.MiddleCentre)),
            s.locked = SlicedImage(Find("ui-slot-locked")).FillParent().WithChildren(
                Picture("btn-lock", 48).Pin(Align.MiddleCentre, 0, 22),
                s.gemPrice = Row(gap: 4).FitContent().Pin(Align.MiddleCentre, 0, -34).WithChildren(
                    Picture("HUD_Icon_Goods_Gem", 32), s.priceText = Text(24, Ink)),
                s.lockText = Text(18, Muted, align: Align.MiddleCentre, wrap: true).Pin(Align.MiddleCentre, 0, -34, 134, 52)))
            .MakeTappable().WithComponent(new PressScale()).AddComponent(s);
    }
}
