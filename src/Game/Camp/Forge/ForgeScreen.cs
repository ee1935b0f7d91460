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
    private const int Pills = 6, Sparks = 40;
    private static readonly Color Muted = FlatPopupStyle.Muted, Plum = Hex(0x5B4660);

    public static SceneObject Build()
    {
        var p = new ForgePopup { cellTemplate = Cell, needTemplate = Need, tabs = [Tab(), Tab(), Tab()] };
        var sheet = Sheet(p, Title("btn-forge", "ui_forge_title"), gap: 14,
            Tabs(p.tabs[0], p.tabs[1], p.tabs[2]),
            // Sparkles of a weapon stay on its card.
            Row(gap: 20, pad: (12, 8)).Height(196).On("ui-card").WithComponent(new ClipArea()).WithChildren(
                Layer("Piece").Size(180, 180).WithChildren(
                    p.tierGlow = Icon(FxSprites.SoftGlow, 200).Pin(Align.MiddleCentre),
                    p.auraGlow = Icon(FxSprites.SoftGlow, 180).Pin(Align.MiddleCentre, 0, 8),
                    p.art = Icon(null, 128).Pin(Align.MiddleCentre, 0, 8),
                    Aura(p.previewFx = new() { onPaper = true }, p.art, p.auraGlow).Pin(Align.MiddleCentre, 0, 8, 128, 128),
                    (p.tierBadge = Round(Color.White, 14)).Pin(Align.LowerCentre, 0, 2, 112, 32).WithChildren(
                        p.tierText = Rimmed(20, Color.White, Bark, width: 2).FillParent())),
                Column(gap: 8).Grow().WithChildren(
                    p.nameText = Text(28, Ink, wrap: true),
                    p.statText = Text(30, Ink),
                    p.optionChip = Row().WithChildren(Row(pad: (14, 0)).Height(34).On(FlatPopupStyle.Highlight, FlatPopupStyle.Border).WithChildren(
                        p.optionText = Text(20, Muted))).Object,
                    p.extraText = Text(20, Muted, wrap: true, bold: false))),
            p.cells = Grid(columns: 6, cell: new(90, 100), gap: new(9, 8)),
            Text(23, Muted).WithKey("ui_forge_need"),
            p.needs = Grid(columns: 4, cell: new(139, 150), gap: new(10)),
            p.wornNote = Row(pad: (16, 10)).On(FlatPopupStyle.Highlight, FlatPopupStyle.WarmBorder).WithChildren(
                (p.wornText = Text(20, Muted, wrap: true)).Grow()).Object,
            p.craftButton = Push().Height(92));
        p.panel = p.closeButton!.Object.Parent!.Require<UiRect>();
        Tooltip(p).Object.SetParent(p.panel);
        Reveal(p).Object.SetParent(sheet);
        return sheet;
    }

    private static ForgeGearCell Cell()
    {
        var c = new ForgeGearCell();
        return Layer("Tier").MakeTappable().On("ui-slot-empty").WithChildren(
            c.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 10),
            c.tierText = Text(18, Muted, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 4, 90, 24),
            c.selected = Chosen().Object,
            c.dot = NewsDot().Pin(Align.UpperRight, 4, 4).Object).WithComponent(new PressScale()).AddComponent(c);
    }

    private static ForgeRecipeTile Need()
    {
        var t = new ForgeRecipeTile();
        return Layer("Need").MakeTappable().WithChildren(
            t.border = Round(Color.White).FillParent(),
            t.background = Round(Color.White, 13).FillParent(3),
            t.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 8),
            // Two lines fit; the counts of a row stand at one height.
            t.nameText = Text(18, Muted, align: Align.MiddleCentre, wrap: true).Pin(Align.UpperCentre, 0, 72, 131, 46),
            t.countText = Text(21, Ink, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 6, 131, 26)).AddComponent(t);
    }

    private static UiRect Tooltip(ForgePopup p) =>
        p.materialTooltip = Layer("Tooltip").On("ui-bubble").Solid().WithChildren(
            p.tooltipTail = Icon(Find("ui-bubble-tail"), 28, 16).Pin(Align.LowerCentre).Area.Configure(t => t.Pivot = new Vector2(0.5f, 0.56f)),
            p.tooltipTitle = Text(23, Ink).Pin(Align.UpperLeft, 20, 12, 300, 30),
            p.tooltipDescription = Text(20, Muted, align: Align.UpperLeft, wrap: true, bold: false)
                .Configure(t => t.Margins = (0, 0, 0, 12)).Pin(Align.UpperLeft, 20, 44, 300, 46))
            .Pin(Align.MiddleCentre, 0, 0, 340, 96).Configure(t => t.Pivot = new Vector2(0.5f, 0)).StartHidden();

    private static ForgeCraftReveal Reveal(ForgePopup p)
    {
        var r = p.reveal = new ForgeCraftReveal { pills = new UiRect[Pills], pillTexts = new Label[Pills], pillShines = new UiRect[Pills] };
        for (var i = 0; i < Pills; i++)
        {
            r.pills[i] = Layer("Option").WithChildren(Round(Plum, 26).FillParent(), Layer("Cut").FillParent(3).WithComponent(new ClipArea()).WithChildren(
                r.pillShines[i] = Icon(FxSprites.SoftGlow, 90, 140).Configure(s => s.Color = Color.White.Fade(0.7f)).Pin(Align.MiddleCentre).Area),
                r.pillTexts[i] = Text(24, BtnText, align: Align.MiddleCentre).FillParent((8, 0)));
        }
        r.sparks = [.. Enumerable.Range(0, Sparks).Select(static _ => Icon(Find("hit-star"), 26).Pin(Align.MiddleCentre).StartHidden())];
        return RevealFrame.Around(r, "ui_forge_done",
            Layer("Feast").Pin(Align.MiddleCentre, 0, 250, 10, 10).WithChildren(
                r.halo = Icon(FxSprites.SoftGlow, 520).Pin(Align.MiddleCentre),
                r.rays = (r.raysImage = Icon(FxSprites.Get("fx-forge-rays", MakeRays), 560).Pin(Align.MiddleCentre)).Area,
                r.stage = Layer("Stage").Pin(Align.MiddleCentre, 0, 0, 256, 256).WithChildren(
                    r.auraGlow = Icon(FxSprites.SoftGlow, 360).Configure(static g => g.Material = Material.Additive).Pin(Align.MiddleCentre),
                    r.art = Icon(null, 256).Pin(Align.MiddleCentre),
                    Aura(r.fx = new(), r.art, r.auraGlow).FillParent()),
                r.sparkLayer = Layer("Sparks").Pin(Align.MiddleCentre).WithChildren(r.sparks)),
            r.optionGrid = Grid(columns: 1, cell: new(380, 54), gap: new(10), align: Align.UpperCentre).Pin(Align.MiddleCentre, 0, -250, 680, 200).WithChildren(r.pills),
            p.confirmButton = Push("tan"), p.equipButton = Push());
    }

    private static UiRect Aura(ForgeWeaponPreviewFx fx, Image art, Image glow)
    {
        (fx.art, fx.glow) = (art, glow);
        return Layer("Aura").AddComponent(fx).Area;
    }

    /// <summary>Twelve soft rays that grow wider and fainter outwards.</summary>
    private static Sprite MakeRays()
    {
        const int Size = 256;
        var texture = new Texture(Size, Size, "rays");
        for (var y = 0; y < Size; y++)
        {
            for (var x = 0; x < Size; x++)
            {
                var at = new Vector2(x + 0.5f, y + 0.5f) / (Size / 2f) - Vector2.One;
                var ray = Math.Clamp(MathF.Cos(MathF.Atan2(at.Y, at.X) * 12) * 2.5f + 0.5f, 0, 1);
                texture[x, y] = Color.White.WithAlpha(ray * Math.Clamp(1 - at.Length(), 0, 1)).ToPixel();
            }
        }
        return new Sprite("rays", texture, new Vector2(0.5f), Size);
    }
}
