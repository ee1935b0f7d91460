/*
 * Builds the UI tree of the lantern maker's popup and stores the elements that change later in
 * fields of the popup, the rows, the tiles, the chips and the reveal. Build creates the popup
 * first, because the builder methods assign to it while they assemble their parts of the tree.
 * Tiles and material chips are not built at once: the popup receives BuildTile and
 * BuildMaterialChip as templates and has cells made from them when it fills its lists. The reveal
 * comes last and becomes a child of the finished sheet.
 */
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
    /// <summary>
    /// Eight filters are one for all regions and one for each of the popup's seven region keys.
    /// They fill two rows of four. With more chips than that, Refresh would read past the end of
    /// RegionNameKeys.
    /// </summary>
    private const int RegionFilterCount = 8, BurstSparkCount = 12, MoteCount = 14;
    /// <summary>
    /// Both views have this height, so the sheet needs the same space whichever tab is selected.
    /// </summary>
    private const float TabContentHeight = 972;
    private static readonly Color MutedText = FlatPopupStyle.Muted;

    public static SceneObject Build()
    {
        // There is one exchange row for each entry of Exchanges, because the popup uses the index
        // of a row to look up its trade.
        var popup = new LanternWorkbenchPopup
        {
            tabs = [Tab(), Tab()], regionChips = MakeMany(RegionFilterCount, static () => Tab(size: 21)),
            exchangeRows = MakeMany(LanternRecipes.Exchanges.Length, BuildExchangeRow),
            chipTemplate = BuildMaterialChip, tileTemplate = BuildTile,
        };
        // WithChildren puts the dot on the first tab, the one for making lanterns, and Configure
        // keeps a reference so that Refresh can switch it on and off.
        var makeTab = popup.tabs[0].WithChildren(NewsDot().Pin(Align.UpperRight, 10, 8).Configure(d => popup.makeDot = d));
        var sheet = PopupSheet(popup, Title("btn-lantern", "ui_workbench_title"), gap: 14,
            Tabs(makeTab, popup.tabs[1]),
            BuildMakeView(popup),
            popup.exchangeView = Column(gap: 10).Height(TabContentHeight).WithChildren(popup.exchangeRows));
        BuildReveal(popup).Object.SetParent(sheet);
        return sheet;
    }

    /// <summary>
    /// The materials box holds two rows of four chips: 2 × 48 + 8 is exactly its height of 104. The
    /// selected lantern, the materials, the button and four gaps of 12 take 188 + 104 + 92 + 48 =
    /// 432 of the 972 units. The filter bar has a fixed height too, so the scrolling grid, the part
    /// that grows, gets what remains.
    /// </summary>
    private static SceneObject BuildMakeView(LanternWorkbenchPopup popup) => popup.makeView = Column(gap: 12).Height(TabContentHeight).WithChildren(
        BuildSelectedLantern(popup),
        Layer("Materials").Height(104).WithChildren(
            popup.chipRow = Grid(columns: 4, cell: new(140, 48), gap: new(8.6f, 8)).FillParent(),
            popup.matsEmpty = Layer("None").FillParent().WithBackground("ui-slot-empty").WithChildren(
                popup.matsEmptyText = Text(21, MutedText, align: Align.MiddleCentre).FillParent())),
        Column(pad: 4).WithBackground("ui-tabs").WithChildren(
            Row(stretch: true).Height(46).WithChildren(popup.regionChips[..4]),
            Row(stretch: true).Height(46).WithChildren(popup.regionChips[4..])),
        popup.gridScroll = ScrollArea(popup.grid = Grid(columns: 4, cell: new(138, 126), gap: new(10), pad: 2)).Grow(0, 1),
        // Only one of the three is visible.
        Layer("Button").Height(92).WithChildren(
            popup.makeButton = TextButton().FillParent(),
            popup.offButton = TextButton().FillParent().Configure(static b => b.SetEnabled(false)),
            popup.plainButton = BuildNoteInsteadOfMakeButton().FillParent()));

    /// <summary>
    /// The padding of 10 above and below leaves 188 − 20 = 168, exactly the height of the lantern's
    /// layer. The description scrolls in a fixed height of 84, so a long text can't stretch the
    /// card.
    /// </summary>
    private static LinearLayout BuildSelectedLantern(LanternWorkbenchPopup popup) =>
        Row(gap: 20, pad: (16, 10)).Height(188).WithBackground("ui-card").WithChildren(
            Layer("Lantern").Size(140, 168).WithChildren(
                popup.art = Icon(null, 128).Pin(Align.MiddleCentre),
                popup.artUnknown = OutlinedText(64, Color.White, TextRimColor, "?", width: 6).Pin(Align.MiddleCentre, 0, 0, 64, 72)),
            Column(gap: 6).Grow().WithChildren(
                popup.nameText = Text(28, Ink),
                popup.brightText = Text(23, MutedText),
                popup.skillScroll = ScrollArea(popup.skillText = Text(21, Ink, align: Align.UpperLeft, wrap: true, bold: false)).Height(84)));

    /// <summary>
    /// Calls make once for each element, so each gets its own instance. The result is an array and
    /// not a lazy sequence, because the fields and the UI tree must refer to the same instances,
    /// and a second enumeration would build new ones.
    /// </summary>
    private static T[] MakeMany<T>(int count, Func<T> make) => [.. Enumerable.Range(0, count).Select(_ => make())];

    /// <summary>Builds a plate that shows a state instead of a button, for example that a lantern is worn.</summary>
    private static FlatButton BuildNoteInsteadOfMakeButton()
    {
        // Being a FlatButton lets the popup handle the plate like the other two buttons when it
        // shows one and hides the rest.
        var button = new FlatButton { onText = MutedText };
        return Layer("Plate").WithBackground("ui-card").WithChildren(
            button.label = Text(26, MutedText, align: Align.MiddleCentre).FillParent()).AddComponent(button);
    }

    private static LanternTile BuildTile()
    {
        // The tile is created before the tree, because the expression below assigns its fields
        // while it builds the children, and attaches it at the end. In a cell 126 high, the art
        // covers 8 to 72 from the top, and the name starts at 126 − 6 − 48 = 72, directly below.
        // The question mark covers 20 to 60, so it shares the art's centre at 40.
        var tile = new LanternTile();
        return Layer("Tile").MakeTappable().WithChildren(
            RoundedArea(FlatPopupStyle.Line).FillParent(),
            tile.fill = RoundedArea(FlatPopupStyle.Card, 14).FillParent(2),
            tile.art = Icon(null, 64).Pin(Align.UpperCentre, 0, 8),
            tile.unknown = OutlinedText(34, Color.White, TextRimColor, "?", width: 4).Pin(Align.UpperCentre, 0, 20, 40, 40),
            tile.nameText = Text(18, Ink, align: Align.MiddleCentre, wrap: true).Pin(Align.LowerCentre, 0, 6, 130, 48),
            tile.selected = SelectionFrame(),
            tile.worn = AtlasIcon("btn-check", 32).Pin(Align.UpperLeft, 6, 6),
            // The dot marks a lantern that the player can make now.
            tile.canDot = NewsDot().Pin(Align.UpperRight, 6, 6)).WithComponent(new PressScale()).AddComponent(tile);
    }

    private static LanternMatChip BuildMaterialChip()
    {
        // Edge and fill start out white, and LanternMatChip.Set gives them their colours. The fill
        // is inset by 2 and its corner radius is smaller by 2, which leaves an even border of the
        // edge. The icon ends at 10 + 32 = 42, where the area of the text begins.
        var chip = new LanternMatChip();
        return Layer("Material").MakeTappable().WithChildren(
            chip.edge = RoundedArea(Color.White, 14).FillParent(),
            chip.fill = RoundedArea(Color.White, 12).FillParent(2),
            chip.icon = Icon(null, 32).Pin(Align.MiddleLeft, 10),
            chip.countText = Text(20, Ink, align: Align.MiddleCentre).FillParent((42, 0, 6, 0))).WithComponent(new PressScale()).AddComponent(chip);
    }

    private static ExchangeRow BuildExchangeRow()
    {
        // The row shows a trade: two materials that the player gives (A and B), and the one that they get (Out).
        var row = new ExchangeRow();
        // The rows share the height of the view equally. With seven rows, the six gaps of 10 leave
        // 912 of 972, so each gets about 130, enough for the sides, which are 122 high. The lock
        // covers 16 to 64 from the bottom and the button 4 to 76, so the lock sits on the button's
        // centre.
        return Layer("Exchange").Grow(1, 1).WithChildren(
            RoundedArea(FlatPopupStyle.Line).FillParent(),
            row.fill = RoundedArea(FlatPopupStyle.Card, 14).FillParent(2),
            Row(gap: 4, pad: (8, 0)).FillParent().WithChildren(
                BuildMaterial(row.iconA = Icon(null, 64), row.nameA = BuildNameLabel(), row.countA = BuildCountLabel()),
                Text(28, MutedText, "+", Align.MiddleCentre),
                BuildMaterial(row.iconB = Icon(null, 64), row.nameB = BuildNameLabel(), row.countB = BuildCountLabel()),
                AtlasIcon("btn-arrow", 32),
                BuildMaterial(row.iconOut = Icon(null, 64), row.nameOut = BuildNameLabel()),
                Layer("Trade").Size(108, 110).WithChildren(
                    row.regionText = Text(20, MutedText, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 0, 108, 28),
                    row.tradeButton = TextButton(size: 20).Pin(Align.LowerCentre, 0, 4, 108, 72),
                    row.lockMark = AtlasIcon("btn-lock", 48).Pin(Align.LowerCentre, 0, 16)))).AddComponent(row)
            .Configure(static r => r.tradeButton.label!.WithKey("workbench_tab_exchange"));
    }

    /// <summary>
    /// The material that the player gets is built without a count, so optionalCount is empty for
    /// it. The name is 138 wide in a side of 130 and may stick out by 4 at each edge, which gives
    /// long names more room before they wrap.
    /// </summary>
    private static UiRect BuildMaterial(Image icon, Label name, params ReadOnlySpan<UiNode> optionalCount) =>
        Layer("Side").Size(130, 122).WithChildren(icon.Pin(Align.UpperCentre, 0, 4), name.Pin(Align.LowerCentre, 0, 0, 138, 40))
            .WithChildren(optionalCount);

    private static Label BuildNameLabel() => Text(16, Ink, align: Align.MiddleCentre, wrap: true);

    /// <summary>
    /// Measured from the bottom of the side, the count covers 35 to 59, the name 0 to 40 and the
    /// icon 54 to 118. The count overlaps both by 5, and its outline in the card's colour sets it
    /// apart from them.
    /// </summary>
    private static Label BuildCountLabel() => OutlinedText(20, Ink, FlatPopupStyle.Card, width: 4).Pin(Align.LowerCentre, 0, 35, 118, 24);

    /// <summary>
    /// The ember, like the glow, the ring and the particles, is pinned to the lantern's centre. For
    /// the ember this is the end of its fall, which LanternCraftReveal.Play reads at its first
    /// call, so moving it here also moves the target.
    /// </summary>
    private static LanternCraftReveal BuildReveal(LanternWorkbenchPopup popup)
    {
        // The bursts are sparks, the motes small lights that rise from the lantern.
        var reveal = popup.reveal = new LanternCraftReveal
        {
            bursts = MakeMany(BurstSparkCount, static () => PinToLantern(Icon(FindSprite("hit-star"), 40))),
            motes = MakeMany(MoteCount, static () => PinToLantern(Icon(FxSprites.SoftGlow, 22))),
        };
        // BuildAnimation adds the bursts and motes as children, so the initializer above must have
        // filled both arrays. The two buttons are stored in the popup, because its PlayReveal
        // decides what they do for each lantern.
        RevealFrame.Build(reveal, "ui_workbench_done", BuildAnimation(reveal), BuildAbility(reveal),
            popup.confirmButton = TextButton("tan"), popup.equipButton = TextButton());
        // RevealFrame.Build has created statGroup, which shows the lantern's brightness. Add a small light beside the text.
        reveal.statGroup.WithChildren(reveal.statBulb = Icon(FxSprites.SoftGlow, 56).Pin(Align.MiddleCentre, -134));
        return reveal;
    }

    /// <summary>Builds the lantern on its stage, the ember that falls into it, and the lights around it.</summary>
    private static UiRect BuildAnimation(LanternCraftReveal reveal) => Layer("Animation").Pin(Align.MiddleCentre, 0, 0, 750, 1334).WithChildren(
        reveal.glow = PinToLantern(Icon(FxSprites.SoftGlow, 40)),
        reveal.ring = PinToLantern(Icon(FxSprites.Get("fx-flare-ring", MakeRing), 40)),
        reveal.itemArea = PinToLantern(Layer("Stage").Size(256, 256)).WithChildren(reveal.itemImage = Icon(null, 256).Pin(Align.MiddleCentre)),
        reveal.pang = PinToLantern(Icon(FxSprites.SoftGlow, 20)),
        reveal.ember = PinToLantern(Layer("Ember").Size(64, 64)).WithChildren(
            Icon(FxSprites.SoftGlow, 64).Configure(static i => i.Color = Hex(0xFF9A3C)).Pin(Align.MiddleCentre),
            Icon(FxSprites.Circle, 12).Configure(static i => i.Color = Hex(0xFFF3C4)).Pin(Align.MiddleCentre)).AddComponent(new FadeGroup()))
        .WithChildren(reveal.bursts).WithChildren(reveal.motes);

    /// <summary>
    /// The dark box is inset by 3 with a corner radius smaller by 3, so the edge, coloured in Play,
    /// shows as an even border. The shine is 220 high in a box of 116, and the clip area cuts off
    /// what would stick out.
    /// </summary>
    private static FadeGroup BuildAbility(LanternCraftReveal reveal) =>
        reveal.abilityGroup = Layer("Ability").Pin(Align.MiddleCentre, 0, -230, 600, 116).WithChildren(
            reveal.abilityEdge = RoundedArea(Color.White, 20).FillParent(),
            RoundedArea(Hex(0x3B2A33), 17).FillParent(3),
            Layer("Cut").FillParent(3).WithComponent(new ClipArea()).WithChildren(
                reveal.abilityShine = Icon(FxSprites.SoftGlow, 160, 220).Configure(static i => i.Color = Color.White.Fade(0.5f)).Pin(Align.MiddleCentre)),
            reveal.abilityText = Text(23, BtnText, align: Align.MiddleCentre, wrap: true).FillParent((24, 8))).AddComponent(new FadeGroup());

    /// <summary>Places an element so that its centre is at the centre of the lantern.</summary>
    private static T PinToLantern<T>(T element) where T : Component =>
        element.Pin(Align.UpperCentre, 0, 417).Configure(static f => f.Object.Require<UiRect>().Pivot = new Vector2(0.5f));

    /// <summary>
    /// The opacity depends on the distance from the centre: it is 1 at 0.9 and falls to 0 at 0.81
    /// and 0.99. At 0.855, for example, it is 1 − 0.045 / 0.09 = 0.5. The clamp keeps it at 0
    /// everywhere else, so the middle stays empty.
    /// </summary>
    private static Sprite MakeRing() => FxSprites.Radial(256, static distance => Math.Clamp(1 - MathF.Abs(distance - 0.9f) / 0.09f, 0, 1), Color.White);
}
