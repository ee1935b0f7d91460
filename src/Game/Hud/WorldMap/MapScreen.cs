/*
 * Builds the scene tree of the map popup in code and hands its changeable parts to MapPopup. Build
 * creates the MapPopup object first, because the helper methods write buttons, texts and layers
 * into its fields while they assemble the tree. The popup joins the tree as a component only at
 * the end, when those fields are filled. The methods that build single marks work differently:
 * they don't know the popup, but are passed to it as functions, so that it can make as many marks
 * as it needs. Nothing is kept here between two calls of Build.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Hud.WorldMap;

[Template("Popup/MapPopup")]
public sealed class MapScreen : ITemplate
{
    /// <summary>
    /// These sizes depend on each other. The panel is 716 wide with 23 of padding on the left and
    /// right, which leaves 670 for the map. The three buttons below it fill the same width: 206 +
    /// 282 + 162 + 2 gaps of 10 = 670. Whoever changes one number has to adapt the others.
    /// </summary>
    private const float MapSize = 670, PaperEdgeWidth = 48, ButtonRowHeight = 80;

    /// <summary>
    /// Also colours the dark edge of the search rings, so a change here affects more than the
    /// backgrounds behind the two panels.
    /// </summary>
    private static readonly Color DimColor = Hex(0x1F151D, 190);

    /// <summary>
    /// The object initializer passes the Build methods themselves and doesn't call them, so no mark
    /// exists yet when the tree is finished.
    /// </summary>
    public static SceneObject Build()
    {
        // The map creates its marks from these templates. A "ghost" is the ring around an area in which the player has to search.
        var popup = new MapPopup
        {
            dotTemplate = BuildDot, ghostTemplate = BuildSearchAreaRing, bossTemplate = BuildBoss, labelTemplate = BuildLabel, pinTemplate = BuildPin,
        };
        // Later children lie over earlier ones: first the dark background, then the panel, then
        // the travel confirmation, which covers both. The panel is tappable itself, so that a tap
        // between its controls doesn't reach the background button behind it.
        return Layer("MapPopup").FillParent().WithChildren(
            popup.dimButton = ColorArea(DimColor).FillParent().MakeButton(),
            Column(gap: 13, pad: (23, 16, 23, 29)).Width(716).FitContent(width: false).Pin(Align.MiddleCentre)
                .WithBackground("ui-panel").MakeTappable().WithChildren(
                Row(gap: 12, pad: (8, 0, 0, 0)).Height(64).WithChildren(AtlasIcon("btn-map", 48), Text(36, Ink).WithKey("ui_map_title")),
                BuildMap(popup),
                popup.footRow = Row(gap: 10).Height(ButtonRowHeight).WithChildren(
                    popup.campBtn = TextButton("tan", "btn-camp", size: 24).Size(206, ButtonRowHeight),
                    popup.saveBtn = TextButton("green", "btn-pin", size: 24).Size(282, ButtonRowHeight),
                    popup.editBtn = TextButton("tan", "btn-edit", size: 21, iconSize: 32).Size(162, ButtonRowHeight)).Area,
                popup.editBar = Row(gap: 10, pad: (14, 0, 0, 0)).Height(ButtonRowHeight).WithChildren(
                    Text(24, FlatPopupStyle.Muted, wrap: true).WithKey("ui_map_edit_hint").Grow(),
                    popup.doneBtn = TextButton("green", "btn-check", size: 25, iconSize: 32).Size(220, ButtonRowHeight)).Area,
                BuildFeatherCount(popup).Pin(Align.UpperRight, 107, 23).Height(46).FitContent(height: false),
                popup.closeButton = CloseButton().Pin(Align.UpperRight, 15, 9, 72, 72).Button),
            BuildTravelConfirmation(popup)).AddComponent(popup).Object;
    }

    /// <summary>Builds the box with the player's number of feathers. Large numbers make the box wider.</summary>
    private static LinearLayout BuildFeatherCount(MapPopup popup) => Row(gap: 6, pad: (9, 0, 14, 0)).Configure(static f => f.Area.MinWidth = 92).WithChildren(
        (popup.featherEdge = RoundedArea(Color.White, 22)).FillParent(),
        (popup.featherFill = RoundedArea(Color.White, 20)).FillParent(2),
        AtlasIcon("wing-feather", 32),
        popup.featherText = Text(24, Ink, align: Align.MiddleCentre).Grow());

    /// <summary>
    /// "Cut" clips 6 design pixels off each side, and "Sheet" adds them again, so the sheet is
    /// still 670 wide while only 658 can be seen. The paper strips cover the cut edge. The map
    /// image and the marks' area both fill the sheet. They must keep the same size, because
    /// MapPopup computes the positions of marks from the width of that area. The order of the
    /// layers decides which marks cover others: search rings lie lowest, names highest.
    /// </summary>
    private static UiRect BuildMap(MapPopup popup) => Layer("Map").Size(MapSize, MapSize).WithChildren(
        Layer("Cut").FillParent(6).WithComponent(new ClipArea()).WithChildren(
            Layer("Sheet").FillParent(-6).MakeTappable().WithComponent(popup.drag = new MapDrag()).WithChildren(
                popup.mapImage = TextureArea().FillParent(),
                popup.compassRose = Icon(FindSprite("map-rose"), 88, 116).Pin(Align.LowerLeft, 42, 36),
                popup.markers = Layer("Marks").FillParent().WithChildren(
                    popup.ghostLayer = Layer("Ghosts").FillParent(),
                    popup.dotLayer = Layer("Dots").FillParent(),
                    popup.missionArrow = BuildEdgeArrow(),
                    popup.bossArrow = BuildEdgeArrow().Configure(static a => a.image.Color = Hex(0xFF5A48)),
                    popup.topLayer = Layer("Places").FillParent(),
                    BuildCampMark(popup),
                    popup.bossLayer = Layer("Bosses").FillParent(),
                    popup.pinLayer = Layer("Pins").FillParent(),
                    popup.layerAbovePins = Layer("Finds").FillParent(),
                    popup.labelLayer = Layer("Names").FillParent()))),
        Icon(FindSprite("map-paper-top"), MapSize, PaperEdgeWidth).Pin(Align.UpperCentre),
        Icon(FindSprite("map-paper-bottom"), MapSize, PaperEdgeWidth).Pin(Align.LowerCentre),
        Icon(FindSprite("map-paper-left"), PaperEdgeWidth, MapSize - 2 * PaperEdgeWidth).Pin(Align.MiddleLeft),
        Icon(FindSprite("map-paper-right"), PaperEdgeWidth, MapSize - 2 * PaperEdgeWidth).Pin(Align.MiddleRight),
        popup.zoomIn = IconButton("tan", "btn-zoom-in", iconSize: 48).Pin(Align.LowerRight, 26, 172, 64, 64),
        popup.zoomOut = IconButton("tan", "btn-zoom-out", iconSize: 48).Pin(Align.LowerRight, 26, 100, 64, 64),
        popup.here = IconButton("tan", "btn-here", iconSize: 48).Pin(Align.LowerRight, 26, 28, 64, 64));

    /// <summary>
    /// The pivot is at the bottom, so the camp's picture stands on its position instead of being
    /// centred on it. There is only one camp, so this mark is built once with the map and not from
    /// a template.
    /// </summary>
    private static UiRect BuildCampMark(MapPopup popup) => popup.campMark = AnchorToMapCorner(Layer("Camp").Size(76, 80), pivotY: 0)
        .WithComponent(popup.campGroup = new FadeGroup()).WithChildren(
        popup.campButton = Icon(FindSprite("map-camp"), 76, 80).FillParent().MakeButton());

    /// <summary>
    /// Builds a sheet over the whole popup. Its own background button lies between the map and the
    /// confirmation panel, so the map can't be tapped while the sheet is shown.
    /// </summary>
    private static UiRect BuildTravelConfirmation(MapPopup popup)
    {
        // The bin removes the pin only at the second tap. After the first one, "armText" appears and asks for another tap.
        popup.confirmDim = ColorArea(DimColor.Fade(0.6f)).FillParent().MakeButton();
        popup.armText = Text(20, Hex(0xD9483A), align: Align.MiddleCentre).WithKey("map_delete_arm");
        // Only the width is fixed. The height follows the rows inside.
        var panel = Column(gap: 18, pad: (28, 26, 28, 34)).Width(598).FitContent(width: false).Pin(Align.MiddleCentre, 0, -36)
            .WithBackground("ui-panel").MakeTappable()
            .WithChildren(BuildDestination(popup), BuildPrice(popup), popup.armText, BuildConfirmButtons(popup), BuildFeatherOffer(popup));
        var sheet = Layer("Confirm").FillParent().WithChildren(popup.confirmDim, panel);
        // The popup gets the object of the whole sheet, so it can switch background and panel
        // together.
        popup.confirm = sheet.Object;
        return sheet;
    }

    private static LinearLayout BuildDestination(MapPopup popup)
    {
        // The destination is a pin with a number, or the camp. Only one of the two pictures is shown.
        popup.pinNo = Text(24, MapPin.NumOn, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 14, 40, 32);
        // The number is a child of the pin's picture, so it disappears with the picture when the
        // camp is shown instead.
        var pin = Icon(FindSprite("map-pin-on"), 48, 72).Pin(Align.MiddleCentre).WithChildren(popup.pinNo);
        var camp = AtlasIcon("btn-camp").Pin(Align.MiddleCentre);
        (popup.pinArt, popup.campArt) = (pin.Object, camp.Object);
        popup.confirmTitle = Text(32, Ink);
        popup.confirmSub = Text(22, FlatPopupStyle.Muted, wrap: true, bold: false);
        // The panel's inner width is 598 - 2 * 28 = 542. The picture takes 94 and the gap 20, so
        // 428 remain for the title and the text below it, which wraps.
        return Row(gap: 20).Height(94).WithChildren(
            Layer("Art").Size(94, 94).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(pin, camp),
            Column(gap: 4).Grow().WithChildren(popup.confirmTitle, popup.confirmSub));
    }

    /// <summary>
    /// The fill comes first and spans the row, so it lies behind the feather and the text, which
    /// stay centred on it.
    /// </summary>
    private static LinearLayout BuildPrice(MapPopup popup)
    {
        popup.bandFill = RoundedArea(Color.White, 14);
        popup.bandFeather = AtlasIcon("wing-feather", 32);
        popup.bandText = Text(24, Ink);
        return Row(gap: 8, align: Align.MiddleCentre).Height(56).WithChildren(popup.bandFill.FillParent(), popup.bandFeather, popup.bandText);
    }

    /// <summary>
    /// The bin has a fixed width. The other two buttons share the remaining 542 - 76 - 2 * 10 =
    /// 446, and the larger weight gives "goBtn" more of it.
    /// </summary>
    private static LinearLayout BuildConfirmButtons(MapPopup popup)
    {
        popup.trashFill = RoundedArea(Color.White, 12);
        // The outline is a full rounded area with the fill on top, inset by 2. The fill's corner
        // radius is also smaller by 2 (12 instead of 14), so the line is equally wide around the
        // corners.
        popup.trash = Layer("Trash").Size(76, 76).WithChildren(
            RoundedArea(FlatPopupStyle.Line, 14).FillParent(),
            popup.trashFill.FillParent(2),
            AtlasIcon("btn-trash", 48).Pin(Align.MiddleCentre)).MakeButton();
        popup.noBtn = TextButton("tan", size: 25).Height(76).Grow();
        popup.goBtn = TextButton("green", "wing-feather", size: 26).Height(76).Grow(1.36f);
        return Row(gap: 10).Height(76).WithChildren(popup.trash, popup.noBtn, popup.goBtn);
    }

    /// <summary>
    /// The number of feathers is read from the shop's catalogue when the row is built. The buy
    /// button gets no text here.
    /// </summary>
    private static LinearLayout BuildFeatherOffer(MapPopup popup)
    {
        var offer = Row(gap: 12, pad: (16, 0)).Height(76).WithBackground("ui-card").WithChildren(
            AtlasIcon("wing-feather", 48), Text(24, Ink).WithKey("ui_map_offer", ShopCatalog.FeatherPack.Feathers).Grow(),
            popup.featherOfferBuy = TextButton("gold", size: 24).Size(170, 60));
        popup.featherOffer = offer.Object;
        return offer;
    }

    /// <summary>Anchors a mark to the lower left corner, because positions on the map start there.</summary>
    private static T AnchorToMapCorner<T>(T mark, float pivotY = 0.5f) where T : Component
    {
        // With both anchors at zero, a mark's position counts from the lower left corner of its
        // parent, as in MapPopup.ToMapPosition. This works only in layers that fill the map. The
        // pivot decides which point of the mark lies there: its centre by default, or the middle
        // of its lower edge if pivotY is 0.
        mark.Object.Require<UiRect>().SetAnchors(Vector2.Zero, Vector2.Zero, new Vector2(0.5f, pivotY));
        return mark;
    }

    /// <summary>
    /// Returns the component and not its picture, so the map can reach the parts stored in it. The
    /// circles of 16 and 12 leave a border of 2 around the fill.
    /// </summary>
    private static MapDot BuildDot()
    {
        var dot = new MapDot();
        return AnchorToMapCorner(Icon(FindSprite("circle"), 16)).WithChildren(
            dot.fill = Icon(FindSprite("circle"), 12).Pin(Align.MiddleCentre)).AddComponent(dot);
    }

    private static MapGhost BuildSearchAreaRing()
    {
        // Each icon is as large as the ring, because of FillParent. The sizes that Icon requires have no effect.
        var ring = new MapGhost();
        return AnchorToMapCorner(Layer("Ghost")).WithChildren(
            ring.fill = Icon(FindSprite("circle"), 100).FillParent(),
            // Without this dark edge, which is 3 design pixels larger on each side, the ring is hard to see on bright caves.
            Icon(FindSprite("map-hint-ring"), 102).Configure(static i => i.Color = DimColor).FillParent(inset: -3),
            ring.ring = Icon(FindSprite("map-hint-ring"), 102).FillParent()).AddComponent(ring);
    }

    /// <summary>
    /// BuildMap calls this twice and then tints the boss's arrow through the "image" field, so that
    /// field has to be set here.
    /// </summary>
    private static MapEdgeArrow BuildEdgeArrow()
    {
        var edgeArrow = new MapEdgeArrow();
        return AnchorToMapCorner(edgeArrow.image = Icon(FindSprite("map-way"), 36, 28)).AddComponent(edgeArrow);
    }

    /// <summary>
    /// The parts are stacked from back to front. A round mask, inset by 2, cuts the face to a
    /// circle and leaves a rim of the disc visible. The face has no sprite yet, because it differs
    /// from boss to boss. Negative insets let the glow and the horns reach beyond the mark.
    /// </summary>
    private static MapBoss BuildBoss()
    {
        // The boss's face on a dark disc (bg), in a frame with horns (ring). A beaten boss gets a tick (check).
        var bossMark = new MapBoss();
        return AnchorToMapCorner(Layer("Boss")).WithChildren(
            bossMark.glow = Icon(FxSprites.SoftGlow, 100).Configure(static i => i.Color = Hex(0xFF4A3A, 150)).FillParent(-26),
            bossMark.bg = Icon(FindSprite("circle"), 48).FillParent(),
            Icon(FindSprite("circle"), 48).WithComponent(new Mask()).FillParent(2).WithChildren(bossMark.face = Icon(null, 48).FillParent()),
            bossMark.ring = Icon(FindSprite("map-horns"), 68, 84).FillParent((-8, -26, -8, -8)),
            bossMark.check = AtlasIcon("btn-check", 32).Pin(Align.LowerRight, -12, -8)).AddComponent(bossMark);
    }

    private static Label BuildLabel()
    {
        var label = OutlinedText(20, Color.White, Hex(0x1F151D), width: 3);
        // The text sits above its position, and since the pivot is in the middle of its width, it
        // stays centred however long the name is.
        AnchorToMapCorner(label, pivotY: 0).FitContent();
        return label;
    }

    private static MapPin BuildPin()
    {
        // "x" is the cross that is shown when a tap removes the pin.
        var pin = new MapPin { unlockedSprite = FindSprite("map-pin-on"), lockedSprite = FindSprite("map-pin-locked") };
        // The area for taps is 56 by 76, a little larger than the picture of 48 by 72, which makes
        // the pin easier to hit. Both have their lower edge at the saved position, so the pin's
        // foot marks the place.
        pin.button = AnchorToMapCorner(Layer("Pin").Size(56, 76), pivotY: 0).WithChildren(
            pin.art = Layer("Art").Pin(Align.LowerCentre, 0, 0, 48, 72).WithChildren(
                pin.pic = Icon(pin.unlockedSprite, 48, 72).FillParent(),
                pin.number = Text(24, MapPin.NumOn, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 14, 44, 32),
                pin.x = Icon(FindSprite("map-pin-cross"), 34).Pin(Align.UpperRight, -18, -8).Object)).MakeButton();
        return pin.button.AddComponent(pin);
    }
}
