using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// Builds the minimap, the name of the next wall, and the bubbles over stations in the field.
internal static partial class HudScreen
{
    private const float MapSizePx = 198;
    /// <summary>Height of the region's name, which covers the top of the minimap.</summary>
    private const float MapNameHeightPx = 21;

    private static UiRect BuildMinimap(FieldHud hud)
    {
        // The whole minimap is a button that opens the large map.
        var minimap = new HudMinimap();
        hud.regionButton = MakePressable(Layer("Minimap").Pin(Align.UpperRight, 16, 16, 212, 212).WithComponent(minimap), pressedScale: 0.97f,
            RoundedAreaWithoutMiddle(Wood).FillParent(),
            RoundedAreaWithoutMiddle(Brown).FillParent(2),
            minimap.map = TextureArea().Pin(Align.MiddleCentre, 0, 0, MapSizePx, MapSizePx).WithComponent(new ClipArea()).WithChildren(
                minimap.waypointLayer = Layer("Waypoints").FillParent(),
                minimap.markLayer = Layer("Marks").FillParent(),
                minimap.campDot = AnchorToMapCorner(AtlasIcon("btn-camp", 32)),
                minimap.heroRingImage = AnchorToMapCorner(BuildDisc(20, Color.White)),
                minimap.heroMark = AnchorToMapCorner(BuildIconAtOwnSize("map-hero"))),
            ColorArea(Brown).Pin(Align.UpperCentre, 0, 7, MapSizePx, MapNameHeightPx),
            hud.regionText = Text(18, Wheat, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 3, MapSizePx, MapNameHeightPx),
            // The boss's mark isn't a child of the map, because the map's clip area would cut it off at the edge.
            Layer("Boss").Pin(Align.MiddleCentre, 0, 0, MapSizePx, MapSizePx).WithChildren(
                minimap.bossDot = AnchorToMapCorner(BuildIconAtOwnSize("map-boss")),
                minimap.bossArrow = AnchorToMapCorner(BuildIconAtOwnSize("map-boss-way"))),
            BuildMinimapBadge(minimap));
        // Both fields hold the disc that pulses behind the hero's mark: HudMinimap moves heroRing and colours heroRingImage.
        minimap.heroRing = minimap.heroRingImage;
        minimap.waypointTemplate = static () => AnchorToMapCorner(BuildIconAtOwnSize("map-place"));
        minimap.markTemplate = static () => AnchorToMapCorner(BuildIconAtOwnSize("map-dot"));
        return hud.minimap = hud.regionButton.Area;
    }

    private static UiRect BuildMinimapBadge(HudMinimap minimap) => minimap.badge = Layer("Badge").Pin(Align.LowerRight, 0, -38, 140, 34).WithChildren(
        minimap.badgeEdge = RoundedArea(Color.White).FillParent(),
        minimap.badgeFill = RoundedArea(Color.White).FillParent(2),
        minimap.badgeIcon = AnchorToMapCorner(Icon(null, 24)).Configure(static i => (i.Area.AnchorMin, i.Area.AnchorMax, i.Area.Position) =
            (new(0, 0.5f), new(0, 0.5f), new(21, 0))),
        minimap.badgeText = Text(17, Color.White, align: Align.MiddleCentre).Pin(Align.MiddleLeft).Configure(static t => t.Area.Pivot = new(0.5f)));

    /// <summary>Anchors an icon to the lower left corner, because positions on the map start there.</summary>
    private static Image AnchorToMapCorner(Image icon)
    {
        icon.Area.SetAnchors(Vector2.Zero, Vector2.Zero, new Vector2(0.5f));
        return icon;
    }

    private static Image BuildIconAtOwnSize(string name)
    {
        var sprite = FindSprite(name);
        var size = (sprite?.Size ?? default) * Canvas.DesignPxPerWorldUnit;
        return Icon(sprite, size.X, size.Y);
    }

    private static UiRect BuildWallNameStrip(FieldHud hud) =>
        hud.wallStrip = Row(gap: 10, pad: (14, 0, 20, 0)).Pin(Align.LowerCentre, 0, 435).Height(40).FitContent(height: false).WithChildren(
            RoundedArea(PixelUi.Hex(0x4A2E22, 230), 20).FillParent(), AtlasIcon("btn-pickaxe", 32), hud.wallText = Text(20, Cream));

    private static UiRect BuildActionBubbles()
    {
        var action = new HudAction();
        return Layer("Action").FillParent().WithChildren(
            action.fireAlert = BuildBubble("FireAlert", isBadge: true),
            action.smithAlert = BuildBubble("SmithAlert", isBadge: true),
            action.bubble = BuildBubble("Bubble", isBadge: false)).WithComponent(action).Configure(_ => action.button = action.bubble.Object.Get<Button>()!);
    }

    private static HudBubble BuildBubble(string name, bool isBadge)
    {
        // The bubble of an action is a button with an icon and a word (label). A badge is smaller, shows only a large "!" and can't be pressed.
        var bubble = new HudBubble { scaleAfterGrowth = isBadge ? 0.85f : 1 };
        // The fill has a border in another colour, and a tail that points at the station. The ring is an outline that pulses.
        var root = Layer(name).Pin(Align.MiddleCentre, 0, 0, 120, 132).Configure(static a => a.Pivot = new(0.5f, 0)).WithComponent(bubble);
        UiNode[] parts =
        [
            bubble.ring = BuildRoundedBoxOutline().FillParent((-6, -6, -6, 6)),
            bubble.tail = Icon(FindSprite("hud-tail"), 28, 14).Pin(Align.LowerCentre),
            bubble.border = RoundedArea(Color.White).FillParent((0, 0, 0, 12)),
            bubble.fill = RoundedArea(Color.White, 14).FillParent((3, 3, 3, 15)),
            bubble.tailFill = Icon(FindSprite("hud-tail"), 20, 10).Pin(Align.LowerCentre, 0, 5),
            bubble.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 12),
            bubble.label = OutlinedText(21, Color.White, TextRimColor).Pin(Align.UpperCentre, 0, 80, 116, 28),
        ];
        if (isBadge)
        {
            root.WithChildren(parts);
            bubble.icon.Object.IsActive = false;
            bubble.label.Pin(Align.UpperCentre, 0, 12, 94, 94).Configure(static t => (t.Size, t.Text) = (64, "!"));
        }
        else MakePressable(root, pressedScale: 0.92f, parts);
        return bubble;
    }

    private static Image BuildRoundedBoxOutline() => SlicedImage(FindSprite("hud-rim"));
}
