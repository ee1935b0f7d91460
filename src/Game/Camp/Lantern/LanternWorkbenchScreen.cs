using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Camp.Reveal;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Lantern;

[Template("Popup/LanternWorkbenchPopup")]
public sealed class LanternWorkbenchScreen : ITemplate
{
    private const int Bursts = 12, Motes = 14;
    private const float ViewHeight = 972;
    private static readonly Color Muted = FlatPopupStyle.Muted;

    public static SceneObject Build()
    {
        var p = new LanternWorkbenchPopup
        {
            tabs = [Tab(), Tab()], regionChips = Several(8, static () => Tab(21)), exchangeRows = Several(LanternRecipes.Exchanges.Length, Exchange),
            chipTemplate = Chip, tileTemplate = Tile,
        };
        var c = p.regionChips;
        var sheet = Sheet(p, Title("btn-lantern", "ui_workbench_title"), gap: 14,
            Tabs(p.tabs[0].WithChildren(NewsDot().Pin(Align.UpperRight, 10, 8).Configure(d => p.makeDot = d)), p.tabs[1]),
            p.makeView = Column(gap: 12).Height(ViewHeight).WithChildren(
                Row(gap: 20, pad: (16, 10)).Height(188).On("ui-card").WithChildren(
                    Layer("Lantern").Size(140, 168).WithChildren(
                        p.art = Icon(null, 128).Pin(Align.MiddleCentre),
                        p.artUnknown = Rimmed(64, Color.White, Bark, "?", width: 6).Pin(Align.MiddleCentre, 0, 0, 64, 72)),
                    Column(gap: 6).Grow().WithChildren(
                        p.nameText = Text(28, Ink),
                        p.brightText = Text(23, Muted),
                        p.skillScroll = ScrollArea(p.skillText = Text(21, Ink, align: Align.UpperLeft, wrap: true, bold: false)).Height(84))),
                Layer("Materials").Height(104).WithChildren(
                    p.chipRow = Grid(columns: 4, cell: new(140, 48), gap: new(8.6f, 8)).FillParent(),
                    p.matsEmpty = Layer("None").FillParent().On("ui-slot-empty").WithChildren(p.matsEmptyText = Text(21, Muted, align: Align.MiddleCentre).FillParent())),
                Column(pad: 4).On("ui-tabs").WithChildren(Row(stretch: true).Height(46).WithChildren(c[..4]), Row(stretch: true).Height(46).WithChildren(c[4..])),
                p.gridScroll = ScrollArea(p.grid = Grid(columns: 4, cell: new(138, 126), gap: new(10), pad: 2)).Grow(0, 1),
                Layer("Button").Height(92).WithChildren(
                    p.makeButton = Push().FillParent(),
                    p.offButton = Push().FillParent().Configure(static b => b.SetEnabled(false)),
                    p.plainButton = Plate().FillParent())),
            p.exchangeView = Column(gap: 10).Height(ViewHeight).WithChildren(p.exchangeRows));
        Reveal(p).Object.SetParent(sheet);
        return sheet;
    }

    private static T[] Several<T>(int count, Func<T> make) => [.. Enumerable.Range(0, count).Select(_ => make())];

    /// <summary>Says how things are, and is no button.</summary>
    private static FlatButton Plate()
    {
        var b = new FlatButton { onText = Muted };
        return Layer("Plate").On("ui-card").WithChildren(b.label = Text(26, Muted, align: Align.MiddleCentre).FillParent()).AddComponent(b);
    }

    private static LanternTile Tile()
    {
        var t = new LanternTile();
        return Layer("Tile").MakeTappable().WithChildren(
            Round(FlatPopupStyle.Line).FillParent(),
            t.fill = Round(FlatPopupStyle.Card, 14).FillParent(2),
            t.art = Icon(null, 64).Pin(Align.UpperCentre, 0, 8),
            t.unknown = Rimmed(34, Color.White, Bark, "?", width: 4).Pin(Align.UpperCentre, 0, 20, 40, 40),
            t.nameText = Text(18, Ink, align: Align.MiddleCentre, wrap: true).Pin(Align.LowerCentre, 0, 6, 130, 48),
            t.selected = Chosen(),
            t.worn = Picture("btn-check", 32).Pin(Align.UpperLeft, 6, 6),
            t.canDot = NewsDot().Pin(Align.UpperRight, 6, 6)).WithComponent(new PressScale()).AddComponent(t);
    }

    private static LanternMatChip Chip()
    {
        var c = new LanternMatChip();
        return Layer("Material").MakeTappable().WithChildren(
            c.edge = Round(Color.White, 14).FillParent(),
            c.fill = Round(Color.White, 12).FillParent(2),
            c.icon = Icon(null, 32).Pin(Align.MiddleLeft, 10),
            c.countText = Text(20, Ink, align: Align.MiddleCentre).FillParent((42, 0, 6, 0))).WithComponent(new PressScale()).AddComponent(c);
    }

    private static ExchangeRow Exchange()
    {
        var r = new ExchangeRow();
        return Layer("Exchange").Grow(1, 1).WithChildren(
            Round(FlatPopupStyle.Line).FillParent(),
            r.fill = Round(FlatPopupStyle.Card, 14).FillParent(2),
            Row(gap: 4, pad: (8, 0)).FillParent().WithChildren(
                Side(r.iconA = Icon(null, 64), r.nameA = Name(), r.countA = Count()),
                Sign("+"),
                Side(r.iconB = Icon(null, 64), r.nameB = Name(), r.countB = Count()),
                Picture("btn-arrow", 32),
                Side(r.iconOut = Icon(null, 64), r.nameOut = Name()),
                Layer("Trade").Size(108, 110).WithChildren(
                    r.regionText = Text(20, Muted, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 0, 108, 28),
                    r.tradeButton = Push(size: 20).Pin(Align.LowerCentre, 0, 4, 108, 72),
                    r.lockMark = Picture("btn-lock", 48).Pin(Align.LowerCentre, 0, 16)))).AddComponent(r)
            .Configure(static r => r.tradeButton.label!.WithKey("workbench_tab_exchange"));
    }

    private static UiRect Side(Image icon, Label name, params ReadOnlySpan<UiNode> count) =>
        Layer("Side").Size(130, 122).WithChildren(icon.Pin(Align.UpperCentre, 0, 4), name.Pin(Align.LowerCentre, 0, 0, 138, 40)).WithChildren(count);

    private static Label Name() => Text(16, Ink, align: Align.MiddleCentre, wrap: true);

    private static Label Count() => Rimmed(20, Ink, FlatPopupStyle.Card, width: 4).Pin(Align.LowerCentre, 0, 35, 118, 24);

    private static Label Sign(string sign) => Text(28, Muted, sign, Align.MiddleCentre);

    private static LanternCraftReveal Reveal(LanternWorkbenchPopup p)
    {
        var r = p.reveal = new LanternCraftReveal
        {
            bursts = Several(Bursts, static () => Floating(Icon(Find("hit-star"), 40))),
            motes = Several(Motes, static () => Floating(Icon(FxSprites.SoftGlow, 22))),
        };
        return RevealFrame.Around(r, "ui_workbench_done",
            Layer("Feast").Pin(Align.MiddleCentre, 0, 0, 750, 1334).WithChildren(
                r.glow = Floating(Icon(FxSprites.SoftGlow, 40)),
                r.ring = Floating(Icon(FxSprites.Get("fx-flare-ring", MakeRing), 40)),
                r.stage = Floating(Layer("Stage").Size(256, 256)).WithChildren(r.art = Icon(null, 256).Pin(Align.MiddleCentre)),
                r.pang = Floating(Icon(FxSprites.SoftGlow, 20)),
                r.ember = Floating(Layer("Ember").Size(64, 64)).WithChildren(
                    Icon(FxSprites.SoftGlow, 64).Configure(static i => i.Color = Hex(0xFF9A3C)).Pin(Align.MiddleCentre),
                    Icon(FxSprites.Circle, 12).Configure(static i => i.Color = Hex(0xFFF3C4)).Pin(Align.MiddleCentre)).AddComponent(new FadeGroup())).WithChildren(r.bursts).WithChildren(r.motes),
            r.abilityGroup = Layer("Ability").Pin(Align.MiddleCentre, 0, -230, 600, 116).WithChildren(
                r.abilityEdge = Round(Color.White, 20).FillParent(),
                Round(Hex(0x3B2A33), 17).FillParent(3),
                Layer("Cut").FillParent(3).WithComponent(new ClipArea()).WithChildren(
                    r.abilityShine = Icon(FxSprites.SoftGlow, 160, 220).Configure(static i => i.Color = Color.White.Fade(0.5f)).Pin(Align.MiddleCentre)),
                r.abilityText = Text(23, BtnText, align: Align.MiddleCentre, wrap: true).FillParent((24, 8))).AddComponent(new FadeGroup()),
            p.confirmButton = Push("tan"), p.equipButton = Push())
            .Configure(static r => r.statGroup.WithChildren(r.statBulb = Icon(FxSprites.SoftGlow, 56).Pin(Align.MiddleCentre, -134)));
    }

    /// <summary>By its middle, around the lantern.</summary>
    private static T Floating<T>(T piece) where T : Component =>
        piece.Pin(Align.UpperCentre, 0, 417).Configure(static f => f.Object.Require<UiRect>().Pivot = new Vector2(0.5f));

    private static Sprite MakeRing() => FxSprites.Radial(256, static d => Math.Clamp(1 - MathF.Abs(d - 0.9f) / 0.09f, 0, 1), Color.White);
}
