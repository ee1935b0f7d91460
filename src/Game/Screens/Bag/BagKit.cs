using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>Builds the parts that the bag, the storage and the potion bag have in common.</summary>
internal static class BagKit
{
    /// <summary>Width and height of a cell and the gap between two cells, in design pixels.</summary>
    public const float CellSizePx = 90, CellGapPx = 9;

    public static GridLayout BuildCellGrid(float size = CellSizePx, float gap = CellGapPx) => Grid(columns: 6, cell: new(size, size), gap: new(gap));

    public static BagCell BuildCell()
    {
        var cell = new BagCell();
        return Layer("Cell").Size(CellSizePx, CellSizePx).MakeTappable().WithChildren(
            cell.fill = RoundedArea(Color.White, 14).FillParent(1),
            cell.edge = SlicedImage(FindSprite("ui-slot-tint")).FillParent(),
            // "dash" is the dashed frame of an empty cell.
            cell.dash = EmptySlot().FillParent(),
            cell.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 3),
            cell.lockMark = AtlasIcon("btn-lock", 32).Pin(Align.MiddleCentre),
            cell.countText = OutlinedText(21, PixelUi.Ink, Color.White, align: Align.LowerRight).FillParent((0, 0, 8, 2)),
            // Only potions in a quick slot have a tag: the number of the slot.
            cell.tagText = OutlinedText(21, PixelUi.Ink, Color.White, align: Align.UpperLeft).FillParent((8, 2, 0, 0)),
            cell.selected = SelectionFrame()).WithComponent(new PressScale()).AddComponent(cell);
    }

    /// <summary>Builds the button that offers the storage's extra row, or the one that then asks for confirmation. Only their texts differ.</summary>
    public static FlatButton BuildRowPurchaseButton(string textKey) =>
        TextButton("gold", "HUD_Icon_Goods_Gem", size: 22, iconSize: 32).Size(420, 60)
            .Configure(b => b.label!.WithKey(textKey, CampStorage.ExtraRowGemPrice));
}
