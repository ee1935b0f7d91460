using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Bag.BagKit;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Bag;

[Template("Popup/StoragePopup")]
public sealed class StorageScreen : ITemplate
{
    /// <summary>A part of the sixth row shows that there is more.</summary>
    private const float BagHeight = 532, Small = 84;

    private static readonly Color Sea = Hex(0xDDEBE9), SeaEdge = Hex(0x7FB0B4);

    public static SceneObject Build()
    {
        var p = new StoragePopup { cellTemplate = Cell, chips = [Tab(21), Tab(21), Tab(21)] };
        var locked = Layer("LockedRow").Height(Small).WithChildren(
            p.lockGrid = Cells(Small, 11).FillParent(),
            p.expandButton = Expand("ui_storage_expand").Pin(Align.MiddleCentre),
            p.expandArmed = Expand("ui_storage_expand_armed").Pin(Align.MiddleCentre));
        p.lockRoot = locked.Object;
        return Sheet(p, Title("btn-chest", "ui_storage_title"), gap: 10,
            Column(gap: 9, pad: (13, 10, 13, 14)).On(Sea, SeaEdge).WithChildren(
                Head("btn-chest", "ui_storage_store", p.storeCount = Text(21, Ink)),
                p.storeGrid = Cells(Small, 11), locked),
            Head("btn-bag", "ui_storage_bag", p.bagCount = Text(21, Ink)),
            Tabs(p.chips[0], p.chips[1], p.chips[2]).Height(56),
            p.bagScroll = ScrollArea(p.bagGrid = Cells()).Height(BagHeight));
    }

    private static LinearLayout Head(string icon, string key, Label count) =>
        Row(gap: 8).Height(34).WithChildren(Picture(icon, 32), Text(22, Ink).WithKey(key).Grow(), count);
}
