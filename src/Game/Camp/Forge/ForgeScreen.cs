/*
 * Builds the object tree of the smith's popup and stores its parts in the fields of ForgePopup and
 * ForgeCraftReveal, which fill them with content later. Build creates the popup first, because the
 * nested calls assign its fields while the tree is put together. The tooltip and the reveal follow
 * after the sheet, since they need the panel or the sheet as their parent. Tier cells and recipe
 * tiles aren't built along with it: the popup gets BuildTierCell and BuildRecipeTile as functions
 * and passes them to EnsureCells when it refreshes.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Camp.Reveal;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Forge;

[Template("Popup/ForgePopup")]
public sealed class ForgeScreen : ITemplate
{
    /// <summary>
    /// The reveal has a fixed set of six option boxes, so a piece with more options would have no
    /// box for the rest.
    /// </summary>
    private const int MaxOptionCount = 6, SparkCount = 40;
    private static readonly Color Muted = FlatPopupStyle.Muted, Plum = Hex(0x5B4660);

    public static SceneObject Build()
    {
        // ForgePopup uses the index of a tab to look up GearCategories and CategoryNameKeys. Both
        // have three entries, so a fourth tab needs a new entry in each of them.
        var popup = new ForgePopup { cellTemplate = BuildTierCell, needTemplate = BuildRecipeTile, tabs = [Tab(), Tab(), Tab()] };
        var sheet = PopupSheet(popup, Title("btn-forge", "ui_forge_title"), gap: 14,
            Tabs(popup.tabs[0], popup.tabs[1], popup.tabs[2]),
            BuildSelectedPiece(popup),
            popup.cells = Grid(columns: 6, cell: new(90, 100), gap: new(9, 8)),
            Text(23, Muted).WithKey("ui_forge_need"),
            popup.needs = Grid(columns: 4, cell: new(139, 150), gap: new(10)),
            // Crafting uses up an older piece. This note says what the player loses with it.
            popup.wornNote = Row(pad: (16, 10)).WithBackground(FlatPopupStyle.Highlight, FlatPopupStyle.WarmBorder).WithChildren(
                (popup.lossText = Text(20, Muted, wrap: true)).Grow()).Object,
            popup.craftButton = TextButton().Height(92));
        // The close button is a child of the panel.
        popup.panel = popup.closeButton!.Object.Parent!.Require<UiRect>();
        // The tooltip must be a direct child of the panel, because PlaceTooltipAbove sets its
        // position from the tile's place within the panel.
        BuildTooltip(popup).Object.SetParent(popup.panel);
        BuildReveal(popup).Object.SetParent(sheet);
        return sheet;
    }

    /// <summary>Builds the card with the selected piece and its texts.</summary>
    private static LinearLayout BuildSelectedPiece(ForgePopup popup) =>
        // The clip area keeps the sparkles of a weapon on its card.
        Row(gap: 20, pad: (12, 8)).Height(196).WithBackground("ui-card").WithComponent(new ClipArea()).WithChildren(
            Layer("Piece").Size(180, 180).WithChildren(
                popup.tierGlow = Icon(FxSprites.SoftGlow, 200).Pin(Align.MiddleCentre),
                popup.auraGlow = Icon(FxSprites.SoftGlow, 180).Pin(Align.MiddleCentre, 0, 8),
                popup.art = Icon(null, 128).Pin(Align.MiddleCentre, 0, 8),
                BuildAura(popup.previewFx = new() { isOnBrightBackground = true }, popup.art, popup.auraGlow).Pin(Align.MiddleCentre, 0, 8, 128, 128),
                (popup.tierBadge = RoundedArea(Color.White, 14)).Pin(Align.LowerCentre, 0, 2, 112, 32).WithChildren(
                    popup.tierText = OutlinedText(20, Color.White, TextRimColor, width: 2).FillParent())),
            Column(gap: 8).Grow().WithChildren(
                popup.nameText = Text(28, Ink, wrap: true),
                popup.statText = Text(30, Ink),
                popup.optionChip = Row().WithChildren(
                    Row(pad: (14, 0)).Height(34).WithBackground(FlatPopupStyle.Highlight, FlatPopupStyle.Border).WithChildren(
                        popup.optionText = Text(20, Muted))).Object,
                popup.extraText = Text(20, Muted, wrap: true, bold: false)));

    private static ForgeGearCell BuildTierCell()
    {
        // With these cells the player chooses the tier to craft.
        var cell = new ForgeGearCell();
        // WithComponent returns the layer, so the chain can go on. AddComponent returns the
        // component itself, so it has to be the last call for this method to return the cell.
        return Layer("Tier").MakeTappable().WithBackground("ui-slot-empty").WithChildren(
            cell.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 10),
            cell.tierText = Text(18, Muted, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 4, 90, 24),
            cell.selected = SelectionFrame().Object,
            cell.dot = NewsDot().Pin(Align.UpperRight, 4, 4).Object).WithComponent(new PressScale()).AddComponent(cell);
    }

    private static ForgeRecipeTile BuildRecipeTile()
    {
        // The numbers here depend on the 139 x 150 cells of the needs grid. The text leaves 4 free
        // on each side. From the top, the icon ends at 8 + 64 = 72, where the name starts. The
        // name ends at 72 + 46 = 118, and the count starts there too: 150 - 6 - 26 = 118.
        const float TextWidth = 131;
        var tile = new ForgeRecipeTile();
        return Layer("Need").MakeTappable().WithChildren(
            tile.border = RoundedArea(Color.White).FillParent(),
            tile.background = RoundedArea(Color.White, 13).FillParent(3),
            tile.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 8),
            // The name has space for two lines.
            tile.nameText = Text(18, Muted, align: Align.MiddleCentre, wrap: true).Pin(Align.UpperCentre, 0, 72, TextWidth, 46),
            tile.countText = Text(21, Ink, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 6, TextWidth, 26)).AddComponent(tile);
    }

    /// <summary>
    /// The sizes must match the tooltip constants in ForgePopup: the description starts at 44 and
    /// is at least 46 high, and with a margin of 6 this gives the height of 96. ToggleTooltip
    /// enlarges it for longer texts. The pivot is at the bottom centre, so the tooltip grows
    /// upwards and doesn't cover the tile below it.
    /// </summary>
    private static UiRect BuildTooltip(ForgePopup popup) =>
        popup.materialTooltip = Layer("Tooltip").WithBackground("ui-bubble").CatchTaps().WithChildren(
            popup.tooltipTail = Icon(FindSprite("ui-bubble-tail"), 28, 16).Pin(Align.LowerCentre).Area.Configure(t => t.Pivot = new Vector2(0.5f, 0.56f)),
            popup.tooltipTitle = Text(23, Ink).Pin(Align.UpperLeft, 20, 12, 300, 30),
            popup.tooltipDescription = Text(20, Muted, align: Align.UpperLeft, wrap: true, bold: false)
                .Configure(t => t.Margins = (0, 0, 0, 12)).Pin(Align.UpperLeft, 20, 44, 300, 46))
            .Pin(Align.MiddleCentre, 0, 0, 340, 96).Configure(t => t.Pivot = new Vector2(0.5f, 0)).StartHidden();

    private static ForgeCraftReveal BuildReveal(ForgePopup popup)
    {
        // Shows the piece that was just crafted, and its options, each in a rounded box (pill).
        ForgeCraftReveal reveal = new() { pills = new UiRect[MaxOptionCount], pillTexts = new Label[MaxOptionCount], pillShines = new UiRect[MaxOptionCount] };
        popup.reveal = reveal;
        // BuildOption also fills pillTexts and pillShines at the same index, so one index stands
        // for one option in all three arrays. The boxes must exist before the grid below takes
        // them as children.
        for (var i = 0; i < MaxOptionCount; i++) reveal.pills[i] = BuildOption(reveal, i);
        // Must come before BuildItemWithEffects, which puts these sparks into their layer.
        reveal.sparks = [.. Enumerable.Range(0, SparkCount).Select(static _ => Icon(FindSprite("hit-star"), 26).Pin(Align.MiddleCentre).StartHidden())];
        var itemWithEffects = BuildItemWithEffects(reveal);
        reveal.optionGrid = Grid(columns: 1, cell: new(380, 54), gap: new(10), align: Align.UpperCentre)
            .Pin(Align.MiddleCentre, 0, -250, 680, 200).WithChildren(reveal.pills);
        (popup.confirmButton, popup.equipButton) = (TextButton("tan"), TextButton());
        return RevealFrame.Build(reveal, "ui_forge_done", itemWithEffects, reveal.optionGrid, popup.confirmButton, popup.equipButton);
    }

    /// <summary>
    /// The shine is 140 high and the box only 54, so the light fills the full height of the box as
    /// it crosses.
    /// </summary>
    private static UiRect BuildOption(ForgeCraftReveal reveal, int index) => Layer("Option").WithChildren(
        RoundedArea(Plum, 26).FillParent(),
        // A shine crosses the box. The clip area hides it outside.
        Layer("Cut").FillParent(3).WithComponent(new ClipArea()).WithChildren(
            reveal.pillShines[index] = Icon(FxSprites.SoftGlow, 90, 140).Configure(s => s.Color = Color.White.Fade(0.7f)).Pin(Align.MiddleCentre).Area),
        reveal.pillTexts[index] = Text(24, BtnText, align: Align.MiddleCentre).FillParent((8, 0)));

    private static UiRect BuildItemWithEffects(ForgeCraftReveal reveal)
    {
        // The halo is a light behind everything. Rays turn around the item. If it is a weapon with an aura, it also glows (auraGlow) and has particles (fx).
        reveal.halo = Icon(FxSprites.SoftGlow, 520).Pin(Align.MiddleCentre);
        reveal.raysImage = Icon(FxSprites.Get("fx-forge-rays", MakeRays), 560).Pin(Align.MiddleCentre);
        reveal.rays = reveal.raysImage.Area;
        // The size of this area doesn't matter, because all parts are placed around its centre.
        return Layer("Animation").Pin(Align.MiddleCentre, 0, 250, 10, 10).WithChildren(
            reveal.halo,
            reveal.rays,
            reveal.itemArea = Layer("Stage").Pin(Align.MiddleCentre, 0, 0, 256, 256).WithChildren(
                reveal.auraGlow = Icon(FxSprites.SoftGlow, 360).Configure(static g => g.Material = Material.Additive).Pin(Align.MiddleCentre),
                reveal.itemImage = Icon(null, 256).Pin(Align.MiddleCentre),
                BuildAura(reveal.fx = new(), reveal.itemImage, reveal.auraGlow).FillParent()),
            reveal.sparkLayer = Layer("Sparks").Pin(Align.MiddleCentre).WithChildren(reveal.sparks));
    }

    /// <summary>
    /// Used for the card and for the reveal. Callers pass images that they assign in the same
    /// argument list. C# evaluates arguments from left to right, so the art and the glow must stand
    /// before this call, or it would store null. Both are set before the component is added to its
    /// layer.
    /// </summary>
    private static UiRect BuildAura(ForgeWeaponPreviewFx fx, Image art, Image glow)
    {
        (fx.art, fx.glow) = (art, glow);
        return Layer("Aura").AddComponent(fx).Area;
    }

    /// <summary>Paints twelve soft rays around the centre, which become fainter towards the edge.</summary>
    private static Sprite MakeRays()
    {
        const int Size = 256;
        var texture = new Texture(Size, Size, "rays");
        for (var y = 0; y < Size; y++)
        {
            for (var x = 0; x < Size; x++)
            {
                // Maps the pixel centres to the range from -1 to 1, with the middle of the texture
                // at 0. For example, x = 0 gives 0.5 / 128 - 1 = -0.996, and x = 255 gives 0.996,
                // so the picture is symmetric.
                var position = new Vector2(x + 0.5f, y + 0.5f) / (Size / 2f) - Vector2.One;
                // The cosine has a maximum for each ray. The factor makes the rays wide, with soft edges.
                var ray = Math.Clamp(MathF.Cos(MathF.Atan2(position.Y, position.X) * 12) * 2.5f + 0.5f, 0, 1);
                // A cosine of 0.2 or more gives a full ray, and -0.2 or less gives none. Halfway
                // to the edge, a full ray has an alpha of 1 * (1 - 0.5) = 0.5. In the corners the
                // length is above 1, and the clamp makes them transparent, so the square outline
                // of the texture doesn't show.
                texture[x, y] = Color.White.WithAlpha(ray * Math.Clamp(1 - position.Length(), 0, 1)).ToPixel();
            }
        }
        return new Sprite("rays", texture, new Vector2(0.5f), Size);
    }
}
