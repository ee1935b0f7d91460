using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.DevTools.Gallery.Look;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>The bag as it was drawn. A tap on a cell moves the bubble to it.</summary>
[Template("Gallery/Bag")]
internal sealed class BagScreen : ITemplate
{
    private static readonly (string Icon, int Count, int Tier)[] Held =
    [
        ("wall-ore-tier-2-copper-64", 99, 2), ("wall-ore-tier-3-iron-64", 64, 3), ("wall-ore-tier-4-jade-64", 31, 4),
        ("wall-ore-tier-5-ruby-64", 12, 5), ("wall-ore-tier-6-frost-64", 7, 6), ("wall-ore-tier-7-amethyst-64", 3, 7),
        ("ingot-2-copper-64", 24, 2), ("ingot-3-iron-64", 8, 3), ("ingot-4-jade-64", 5, 4), ("ingot-5-ruby-64", 2, 5),
        ("boss-token-64", 14, 9), ("mob-jelly", 38, 0), ("mob-bat-wing", 21, 0), ("mob-spore", 17, 0), ("mob-petal", 9, 0),
        ("mob-wax", 26, 0), ("mob-crab-claw", 4, 0), ("mob-bone", 11, 0), ("rare-shell", 2, 7), ("rare-glow-mushroom", 3, 7),
        ("rare-gold-honey", 1, 7), ("boss-slime-crown", 1, 9), ("boss-gold-carrot", 1, 9),
    ];

    private static readonly Color Orange = Hex("#F08A3C");

    private static readonly string[] TierEdges =
        ["#E4D0BC", "#8C8478", "#C0612E", "#5F7894", "#2F9E68", "#D23A55", "#2AA6D8", "#9150E0", "#6F7FE0", "#E8820C", "#B04FE0"];

    public static SceneObject Build()
    {
        var bubble = Bubble();
        var cells = new Component[42];
        for (var i = 0; i < cells.Length; i++)
        {
            cells[i] = i < Held.Length ? Cell(Held[i], chosen: i == 8) : i < 36 ? Empty() :
                Layer().On(Hex("#EFE5DB"), Hex("#E6D8CA")).Of(Picture("btn-lock", 32).Pin(Align.MiddleCentre));
        }
        GridLayout grid;
        var screen = Popup("Bag", "かばん", "btn-bag",
            Column(gap: 16, pad: (32, 20, 32, 24)).Width(650).Fit(width: false).Pin(Align.MiddleCentre, 0, 3),
            Row(stretch: true, pad: 4).Height(72).On(Hex("#F0DFCF"), Hex("#E3CDB9"), 9).Of(
                Tab("素材", true), Tab("倉庫", false)),
            Column(gap: 12, pad: (0, 4, 0, 0)).Of(
                grid = Grid(columns: 6, cell: new(90, 90), gap: new(9.2f, 9)).Of(cells),
                Column(gap: 8).Of(
                    Text(21, Muted, "23 / 36 マス", Align.MiddleCentre).Height(36),
                    Push(Skin.Green).Height(76).Of(
                        Row(gap: 12, align: Align.MiddleCentre).Fill((0, 0, 0, 6)).Of(
                            Text(27, Skin.Green.Ink, "マスをふやす"), Picture("HUD_Icon_Goods_Gem", 32), Text(27, Skin.Green.Ink, "300"))))),
            bubble);
        for (var i = 0; i < Held.Length; i++)
        {
            var cell = cells[i];
            cell.Button(() => bubble.PointAt(cell.Object.Require<UiRect>(), grid));
        }
        (bubble.first, bubble.bounds) = (cells[8].Object.Require<UiRect>(), grid);
        return screen;
    }

    private static UiRect Cell((string Icon, int Count, int Tier) held, bool chosen = false)
    {
        var edge = Hex(TierEdges[held.Tier]);
        var fill = held.Tier > 0 ? Color.Lerp(Card, edge, 0.14f) : Card;
        return Layer("Cell").On(chosen ? Orange : fill, chosen ? Orange : edge).Of(
            Slab(5, fill).Fill(4),
            Slab(2, edge).Pin(Align.UpperLeft, 8, 8, 8, 8).With(d => d.Object.Active = held.Tier > 0),
            Picture(held.Icon).Pin(Align.MiddleCentre, 0, 3),
            Rimmed(21, Ink, held.Count.ToString(), Color.White, 3, Align.LowerRight).Fill((0, 0, 8, 2)));
    }

    private static UiRect Empty() => Layer("Empty").On(Hex("#F7EDE2"), Hex("#E0CDBA")).Of(
        Layer().Fill().And(new DashedSlot { Color = Hex("#FFF9F2") }));

    private static Image Tab(string text, bool chosen) =>
        Slab(7, chosen ? Hex("#FFF9F2") : Color.Clear).Even().Of(
            Text(26, chosen ? Ink : Muted, text, Align.MiddleCentre).Fill((0, 0, 0, 4)));

    private static CellBubble Bubble()
    {
        var b = new CellBubble();
        return Column(gap: 12, pad: (20, 18, 20, 20)).Width(420).Fit(width: false).Pin(Align.MiddleCentre)
            .With(c => c.Area.Pivot = new Vector2(0, 1))
            .On(Hex("#FFF9F2"), Hex("#C08A63"), 9).And(new Shadow { Offset = new Vector2(0, -6), Color = Color.Bytes(58, 31, 46, 70) }).Of(
                b.tailUp = Tail(true), b.tailDown = Tail(false),
                Row(gap: 16).Of(
                    Cell(("ingot-4-jade-64", 5, 4)).Size(80, 80),
                    Column(gap: 4).Of(Text(25, Ink, "ヒスイのインゴット"), Text(20, Muted, "5こ  ·  ランク4", bold: false))),
                Row(gap: 8, pad: (10, 0)).Height(36).On(Hex("#EAF3FB"), Hex("#BBD6EC"), 6).Of(
                    Picture("btn-furnace", 24), Text(20, Hex("#3A78B0"), "ヒスイ5こを炉でとかす")),
                Row(gap: 8).Height(56).Of(Text(19, Muted, "つかいみち"), Gap(6),
                    Use("btn-pickaxe"), Use("icon-tab-attack"), Use("btn-cape"), Use("btn-camp"))).As(b);
    }

    private static UiRect Use(string icon) => Layer().Size(56, 56).On(Card, Line).Of(Picture(icon, 48).Pin(Align.MiddleCentre));

    private static UiRect Tail(bool up) => Layer("Tail").Pin(up ? Align.UpperLeft : Align.LowerLeft, 0, 0, 0, 0)
        .And(new BubbleTail { up = up, Color = Hex("#FFF9F2"), edge = Hex("#C08A63") });
}
