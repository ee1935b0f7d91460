using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>The pieces that all bags are made of.</summary>
internal static class BagKit
{
    /// <summary>A cell and the gap to the next.</summary>
    public const float CellSize = 90, CellGap = 9;

    public static GridLayout Cells(float size = CellSize, float gap = CellGap) => Grid(columns: 6, cell: new(size, size), gap: new(gap));

    public static BagCell Cell()
    {
        var c = new BagCell();
        return Layer("Cell").Size(CellSize, CellSize).MakeTappable().WithChildren(
            c.fill = Round(Color.White, 14).FillParent(1),
            c.edge = SlicedImage(Find("ui-slot-tint")).FillParent(),
            c.dash = EmptyPlace().FillParent(),
            c.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 3),
            c.lockMark = Picture("btn-lock", 32).Pin(Align.MiddleCentre),
            c.countText = Rimmed(21, PixelUi.Ink, Color.White, align: Align.LowerRight).FillParent((0, 0, 8, 2)),
            c.tagText = Rimmed(21, PixelUi.Ink, Color.White, align: Align.UpperLeft).FillParent((8, 2, 0, 0)),
            c.selected = Chosen()).WithComponent(new PressScale()).AddComponent(c);
    }

    /// <summary>Buys one more row, the second time asking with other words.</summary>
    public static FlatButton Expand(string key) => Push("gold", "HUD_Icon_Goods_Gem", 22, 32).Size(420, 60).Configure(b => b.label!.WithKey(key, CampStorage.ExtraRowGemPrice));
}
