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
    private const float ViewHeight = 634, Width = 586;

    private static readonly Color Muted = FlatPopupStyle.Muted;

    public static SceneObject Build()
    {
        var p = new BagPopup { cellTemplate = Cell, tabs = [Tab(), Tab()] };
        var sheet = Sheet(p, Title("btn-bag", "ui_bag_title"), gap: 14,
            Tabs(p.tabs[0], p.tabs[1].WithChildren(p.tabLock = Picture("btn-lock", 32).Pin(Align.MiddleCentre, 0, 2))),
            Layer("Views").Size(Width, ViewHeight).WithChildren(Materials(p), Remote(p)));
        p.panel = p.closeButton!.Object.Parent!.Require<UiRect>();
        p.catchers = [p.panel.MakeButton(), p.matScroll.MakeButton(), p.remoteScroll.MakeButton()];
        Bubble(p).Object.SetParent(p.panel);
        return sheet;
    }

    private static UiRect Materials(BagPopup p)
    {
        var view = Layer("Materials").FillParent().WithChildren(p.matScroll = ScrollArea(Column(gap: 9).WithChildren(
            p.matGrid = Cells(),
            Block(p))).FillParent());
        p.matView = view.Object;
        return view;
    }

    /// <summary>What the bag pass would add.</summary>
    private static UiRect Block(BagPopup p)
    {
        var block = Layer("Locked").Size(Width, 2 * CellSize + CellGap).WithChildren(
            p.lockGrid = Cells().FillParent(),
            p.lockMsg = Column(pad: (24, 12), align: Align.MiddleCentre, stretch: false).FitContent().Pin(Align.MiddleCentre)
                .On(FlatPopupStyle.Highlight, FlatPopupStyle.WarmBorder).WithChildren(p.lockText = Text(24, Ink), p.lockNote = NotForSale(20)).MakeButton());
        p.lockRoot = block.Object;
        return block;
    }

    /// <summary>Stands beside a lock that only a pack from the shop opens.</summary>
    private static Label NotForSale(float size) => Text(size, Muted, align: Align.MiddleCentre, bold: false).WithKey(IapService.NotForSaleKey);

    private static UiRect Remote(BagPopup p)
    {
        var row = Layer("LockedRow").Size(Width, CellSize).WithChildren(
            p.remoteLockGrid = Cells().FillParent(),
            p.remoteExpand = Expand("ui_storage_expand").Pin(Align.MiddleCentre),
            p.remoteExpandArmed = Expand("ui_storage_expand_armed").Pin(Align.MiddleCentre));
        p.remoteLockRow = row.Object;
        // What lies there shows through faintly.
        var gate = Layer("Gate").FillParent().MakeTappable().WithChildren(
            ColorArea(FlatPopupStyle.Paper.Fade(0.86f)).FillParent(),
            Column(gap: 22, align: Align.MiddleCentre, stretch: false).FillParent((40, 0)).WithChildren(
                Painting("pack-remote"), Text(27, Ink, align: Align.MiddleCentre, wrap: true).WithKey("ui_bag_gate").Width(440),
                p.gateButton = Push(size: 27).Size(300, 80).Configure(static b => b.label!.WithKey("ui_bag_gate_btn")), p.gateNote = NotForSale(24)));
        p.remoteGate = gate.Object;
        var view = Layer("Remote").FillParent().WithChildren(p.remoteScroll = ScrollArea(Column(gap: 9).WithChildren(
            p.remoteCount = Text(21, Muted, align: Align.MiddleRight).Height(28),
            p.remoteGrid = Cells(), row,
            p.remoteNote = Text(21, Muted, align: Align.MiddleCentre, wrap: true).Height(44))).FillParent(), gate);
        p.remoteView = view.Object;
        return view;
    }

    private static LinearLayout Bubble(BagPopup p)
    {
        var b = p.bubble = new BagInfoBubble { useTemplate = Use, tailDown = Tail(), tailUp = Tail(up: true) };
        return Controls.Kit.Bubble(b.tailDown, b.tailUp, width: 520).WithChildren(
            Row(gap: 14).Height(84).WithChildren(
                Layer("Art").Size(84, 84).On(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(b.art = Icon(null, 64).Pin(Align.MiddleCentre)),
                Column(gap: 2).Grow().WithChildren(b.kindText = Text(20, Muted, bold: false), b.nameText = Text(27, Ink, wrap: true))),
            b.whereText = Text(21, Ink, wrap: true, bold: false),
            b.usesHead = Text(20, Muted).WithKey("ui_bag_uses"),
            b.usesRoot = Layer("Uses").AddComponent(new WrapLayout { Spacing = new Vector2(8, 8) }),
            b.warnText = Text(20, Hex(0xD9483A), wrap: true),
            Row(gap: 8).Height(60).WithChildren(
                b.dropButton = Act("tan"), b.dropArmed = Sure(60), b.delButton = Act("tan"), b.delArmed = Sure(60),
                b.mainButton = Act("green"),
                b.mainLocked = Act("tan").WithChildren(Picture("btn-lock", 32).Pin(Align.UpperRight, -6, -12)))).AddComponent(b).Object.Require<LinearLayout>();
    }

    private static FlatButton Act(string skin) => Push(skin, size: 20).Height(60).ShareWidthEvenly();

    private static UseChip Use()
    {
        var u = new UseChip();
        return Row(gap: 6, pad: (8, 0, 12, 0)).Height(38).On(Color.White, FlatPopupStyle.Line).WithChildren(
            u.icon = Icon(null, 32), u.label = Text(19, Ink, bold: false)).AddComponent(u);
    }
}
