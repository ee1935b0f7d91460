using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Bag.BagKit;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Bag;

[Template("Popup/BagPopup")]
public sealed class BagScreen : ITemplate
{
    private const float TabContentHeightPx = 634, TabContentWidthPx = 586;
    private static readonly Color MutedColor = FlatPopupStyle.Muted;

    public static SceneObject Build()
    {
        var popup = new BagPopup { cellTemplate = BuildCell, tabs = [Tab(), Tab()] };
        var sheet = PopupSheet(popup, Title("btn-bag", "ui_bag_title"), gap: 14,
            Tabs(popup.tabs[0], popup.tabs[1].WithChildren(popup.tabLock = AtlasIcon("btn-lock", 32).Pin(Align.MiddleCentre, 0, 2))),
            Layer("Views").Size(TabContentWidthPx, TabContentHeightPx).WithChildren(BuildMaterialView(popup), BuildStorageView(popup)));
        // The panel is the parent of its close button.
        popup.panel = popup.closeButton!.Object.Parent!.Require<UiRect>();
        // A tap on the panel or beside the cells deselects the item. matScroll is the list of materials, and remoteScroll that of the storage.
        popup.catchers = [popup.panel.MakeButton(), popup.matScroll.MakeButton(), popup.remoteScroll.MakeButton()];
        BuildInfoBubble(popup).Object.SetParent(popup.panel);
        return sheet;
    }

    private static UiRect BuildMaterialView(BagPopup popup)
    {
        var view = Layer("Materials").FillParent().WithChildren(popup.matScroll = ScrollArea(Column(gap: 9).WithChildren(
            popup.matGrid = BuildCellGrid(),
            BuildLockedRows(popup))).FillParent());
        popup.matView = view.Object;
        return view;
    }

    private static UiRect BuildLockedRows(BagPopup popup)
    {
        // The bag pass unlocks these rows. A button in their middle (lockMsg) says so. If the game has no shop, a note says that the pass isn't for sale.
        var block = Layer("Locked").Size(TabContentWidthPx, 2 * CellSizePx + CellGapPx).WithChildren(
            popup.lockGrid = BuildCellGrid().FillParent(),
            popup.lockMsg = Column(pad: (24, 12), align: Align.MiddleCentre, stretch: false).FitContent().Pin(Align.MiddleCentre)
                .WithBackground(FlatPopupStyle.Highlight, FlatPopupStyle.WarmBorder)
                .WithChildren(popup.lockText = Text(24, Ink), popup.lockNote = BuildNotForSaleNote(20)).MakeButton());
        popup.lockRoot = block.Object;
        return block;
    }

    private static Label BuildNotForSaleNote(float size) => Text(size, MutedColor, align: Align.MiddleCentre, bold: false).WithKey(IapService.NotForSaleKey);

    private static UiRect BuildStorageView(BagPopup popup)
    {
        // "remote" is the camp's storage, which the player can use from everywhere with the pack "Anywhere Storage".
        var extraRow = BuildLockedExtraRow(popup);
        popup.remoteLockRow = extraRow.Object;
        popup.remoteScroll = ScrollArea(Column(gap: 9).WithChildren(
            popup.remoteCount = Text(21, MutedColor, align: Align.MiddleRight).Height(28),
            popup.remoteGrid = BuildCellGrid(), extraRow,
            popup.remoteNote = Text(21, MutedColor, align: Align.MiddleCentre, wrap: true).Height(44))).FillParent();
        // Until the player owns the pack, an offer covers the list.
        var packOffer = BuildPackOffer(popup);
        popup.remoteGate = packOffer.Object;
        var view = Layer("Storage").FillParent().WithChildren(popup.remoteScroll, packOffer);
        popup.remoteView = view.Object;
        return view;
    }

    private static UiRect BuildLockedExtraRow(BagPopup popup)
    {
        var (buyButton, confirmButton) = (BuildRowPurchaseButton("ui_storage_expand"), BuildRowPurchaseButton("ui_storage_expand_armed"));
        (popup.remoteExpand, popup.remoteExpandArmed) = (buyButton, confirmButton);
        return Layer("LockedRow").Size(TabContentWidthPx, CellSizePx).WithChildren(
            popup.remoteLockGrid = BuildCellGrid().FillParent(), buyButton.Pin(Align.MiddleCentre), confirmButton.Pin(Align.MiddleCentre));
    }

    private static UiRect BuildPackOffer(BagPopup popup) =>
        // The cells of the storage remain faintly visible behind the offer.
        Layer("PackOffer").FillParent().MakeTappable().WithChildren(
            ColorArea(FlatPopupStyle.Paper.Fade(0.86f)).FillParent(),
            Column(gap: 22, align: Align.MiddleCentre, stretch: false).FillParent((40, 0)).WithChildren(
                SpriteSizedImage("pack-remote"), Text(27, Ink, align: Align.MiddleCentre, wrap: true).WithKey("ui_bag_gate").Width(440),
                popup.gateButton = TextButton(size: 27).Size(300, 80).Configure(static b => b.label!.WithKey("ui_bag_gate_btn")),
                popup.notForSaleNote = BuildNotForSaleNote(24)));

    private static LinearLayout BuildInfoBubble(BagPopup popup)
    {
        var bubble = popup.bubble = new BagInfoBubble { useTemplate = BuildMaterialUseChip, tailDown = BubbleTail(), tailUp = BubbleTail(up: true) };
        return Controls.Kit.Bubble(bubble.tailDown, bubble.tailUp, width: 520).WithChildren(
            Row(gap: 14).Height(84).WithChildren(
                Layer("Art").Size(84, 84).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line)
                    .WithChildren(bubble.art = Icon(null, 64).Pin(Align.MiddleCentre)),
                Column(gap: 2).Grow().WithChildren(bubble.kindText = Text(20, MutedColor, bold: false), bubble.nameText = Text(27, Ink, wrap: true))),
            bubble.whereText = Text(21, Ink, wrap: true, bold: false),
            bubble.usesHead = Text(20, MutedColor).WithKey("ui_bag_uses"),
            bubble.usesRoot = Layer("Uses").AddComponent(new WrapLayout { Spacing = new Vector2(8, 8) }),
            bubble.warnText = Text(20, Hex(0xD9483A), wrap: true),
            BuildButtonRow(bubble)).AddComponent(bubble).Object.Require<LinearLayout>();
    }

    private static LinearLayout BuildButtonRow(BagInfoBubble bubble) => Row(gap: 8).Height(60).WithChildren(
        // After a tap on "drop" or "delete", a red button (dropArmed or delArmed) takes the place of the tapped one and asks for confirmation.
        bubble.dropButton = BuildActionButton("tan"), bubble.dropArmed = ConfirmButton(height: 60),
        bubble.delButton = BuildActionButton("tan"), bubble.delArmed = ConfirmButton(height: 60),
        // The main button puts the material into the storage. Where the storage can't be used, the button with the lock replaces it.
        bubble.mainButton = BuildActionButton("green"),
        bubble.mainLocked = BuildActionButton("tan").WithChildren(AtlasIcon("btn-lock", 32).Pin(Align.UpperRight, -6, -12)));

    private static FlatButton BuildActionButton(string skin) => TextButton(skin, size: 20).Height(60).ShareWidthEvenly();

    private static UseChip BuildMaterialUseChip()
    {
        var chip = new UseChip();
        return Row(gap: 6, pad: (8, 0, 12, 0)).Height(38).WithBackground(Color.White, FlatPopupStyle.Line).WithChildren(
            chip.icon = Icon(null, 32), chip.label = Text(19, Ink, bold: false)).AddComponent(chip);
    }
}
