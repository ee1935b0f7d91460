/*
 * Builds a sample bag popup from fixed data: two tabs, a grid of 42 places, a button row with a
 * gem price, and a bubble that describes one item. Build makes the cells and the bubble first,
 * puts both into the popup, and only then connects them, because the taps need the finished grid
 * as well. A tap passes just the cell and the grid to the bubble, whose icon and words are put in
 * once, for the place Chosen.
 */
using System.Globalization;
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
    /// <summary>
    /// Places from 0 up to Held.Length hold items, those from there up to Open are empty, and the
    /// rest are locked. With 23 items, that makes 0 to 22, 23 to 35 and 36 to 41, so the locked
    /// ones fill the last of seven rows of six. Chosen must stay below Held.Length, because it is
    /// also an index into Held.
    /// </summary>
    private const int Places = 42, Open = 36, Chosen = 8;

    /// <summary>
    /// The order matters: index 8 is the jade ingot with count 5 and tier 4, which the bubble's
    /// typed-out words repeat. The typed-out "23 / 36" in Build likewise has to match the number of
    /// entries here and Open.
    /// </summary>
    private static readonly (string Icon, int Count, int Tier)[] Held =
    [
        ("wall-ore-tier-2-copper-64", 99, 2), ("wall-ore-tier-3-iron-64", 64, 3), ("wall-ore-tier-4-jade-64", 31, 4),
        ("wall-ore-tier-5-ruby-64", 12, 5), ("wall-ore-tier-6-frost-64", 7, 6), ("wall-ore-tier-7-amethyst-64", 3, 7),
        ("ingot-2-copper-64", 24, 2), ("ingot-3-iron-64", 8, 3), ("ingot-4-jade-64", 5, 4), ("ingot-5-ruby-64", 2, 5),
        ("boss-token-64", 14, 9), ("mob-jelly", 38, 0), ("mob-bat-wing", 21, 0), ("mob-spore", 17, 0), ("mob-petal", 9, 0),
        ("mob-wax", 26, 0), ("mob-crab-claw", 4, 0), ("mob-bone", 11, 0), ("rare-shell", 2, 7), ("rare-glow-mushroom", 3, 7),
        ("rare-gold-honey", 1, 7), ("boss-slime-crown", 1, 9), ("boss-gold-carrot", 1, 9),
    ];

    public static SceneObject Build()
    {
        // Assigned in the middle of the popup expression below, so that the taps and the bubble's
        // bounds can refer to it afterwards. ToArray is needed too: without it, each pass over the
        // cells would build new ones that aren't in the grid.
        GridLayout grid;
        var cells = Enumerable.Range(0, Places).Select(Cell).ToArray();
        var bubble = Bubble();
        var screen = Popup("Bag", "かばん", "btn-bag", gap: 16, height: 1038,
            Row(stretch: true, pad: 4).Height(72).On("ui-tabs").Of(
                Layer().Even().On("ui-tab").Of(Text(26, Ink, "素材", Align.MiddleCentre).Fill((0, 0, 0, 4))),
                Layer().Even().Of(Text(26, Muted, "倉庫", Align.MiddleCentre).Fill())),
            Column(gap: 12, pad: (0, 4, 0, 0)).Of(
                grid = Grid(columns: 6, cell: new(90, 90), gap: new(9.2f, 9)).Of(cells),
                Column(gap: 8).Of(
                    Text(21, Muted, "23 / 36 マス", Align.MiddleCentre).Height(36),
                    Push("green").Height(76).Of(
                        Row(gap: 12, align: Align.MiddleCentre).Fill((0, 0, 0, 6)).Of(
                            Text(27, Cream, "マスをふやす"), Picture("HUD_Icon_Goods_Gem", 32), Text(27, Cream, "300"))))),
            bubble);
        // Held items come first in the array, so Take leaves empty and locked places without a
        // tap.
        foreach (var cell in cells.Take(Held.Length)) cell.Button(() => bubble.PointAt(cell, grid));
        (bubble.first, bubble.bounds) = (cells[Chosen], grid);
        return screen;
    }

    private static UiRect Cell(int place) =>
        place < Held.Length ? Slot(Held[place], place == Chosen) :
        place < Open ? Layer("Empty").On("ui-slot-empty").Of(Layer().Fill().And(new Gaps { Color = Hex("#FFF9F2") })) :
        Layer("Locked").On("ui-slot-locked").Of(Picture("btn-lock", 32).Pin(Align.MiddleCentre));

    /// <summary>
    /// The chosen look replaces the tier's background, so each tier in Held needs its own style
    /// name, such as "ui-slot-4" for tier 4. The bubble leaves out the flag and therefore shows the
    /// jade ingot on its tier background.
    /// </summary>
    private static UiRect Slot((string Icon, int Count, int Tier) held, bool chosen = false) =>
        Layer("Cell").On(chosen ? "ui-slot-chosen" : "ui-slot-" + held.Tier).Of(
            Picture(held.Icon).Pin(Align.MiddleCentre, 0, 3),
            Rimmed(21, Ink, held.Count.ToString(CultureInfo.InvariantCulture), Color.White, 3, Align.LowerRight).Fill((0, 0, 8, 2)));

    private static CellBubble Bubble()
    {
        // Created before the layout, because the expression below stores both tails in it while
        // they are being built. As then receives it at the end.
        var b = new CellBubble();
        return Column(gap: 12, pad: (20, 18, 20, 24)).Width(420).Fit(width: false).Pin(Align.MiddleCentre)
            .With(c => c.Area.Pivot = new Vector2(0, 1)).On("ui-bubble").Of(
                b.tailUp = Tail(Align.UpperLeft, 2).With(t => t.Object.Scale = new Vector2(1, -1)),
                b.tailDown = Tail(Align.LowerLeft, -8),
                Row(gap: 16).Of(
                    Slot(Held[Chosen]).Size(80, 80),
                    Column(gap: 4).Of(Text(25, Ink, "ヒスイのインゴット"), Text(20, Muted, "5こ  ·  ランク4", bold: false))),
                Row(gap: 8, pad: (10, 0)).Height(36).On(Hex("#EAF3FB"), Hex("#BBD6EC")).Of(
                    Picture("btn-furnace", 24), Text(20, Hex("#3A78B0"), "ヒスイ5こを炉でとかす")),
                Row(gap: 8).Height(56).Of(
                    Text(19, Muted, "つかいみち"), Gap(6), Use("btn-pickaxe"), Use("icon-tab-attack"), Use("btn-cape"), Use("btn-camp"))).As(b);
    }

    private static UiRect Use(string icon) => Layer().Size(56, 56).On("ui-card").Of(Picture(icon, 48).Pin(Align.MiddleCentre));

    /// <summary>
    /// Changes only the pivot's X, to the middle of the tail, and keeps its Y. The upper tail uses
    /// the same picture, mirrored by a Y scale of -1.
    /// </summary>
    private static UiRect Tail(Align side, float inwards) =>
        Icon(Find("ui-bubble-tail"), 28, 16).Pin(side, 0, inwards).Area.With(t => t.Pivot = new Vector2(0.5f, t.Pivot.Y));
}
