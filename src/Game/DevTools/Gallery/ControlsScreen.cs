/*
 * Puts samples of the toolkit's texts, pictures, effects, layouts and inputs on one scrolling
 * page, so that a change to the toolkit can be checked by eye. Build stacks the sections, each a
 * heading followed by the row or column that its own method returns. Most samples pass through
 * BuildCaptionedControl, which writes the tested feature below the control. The methods share no
 * state and only create objects, so sections can be moved or removed independently.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Shows every control of the UI toolkit in every state.</summary>
[Template("Gallery/Controls")]
internal sealed class ControlsScreen : ITemplate
{
    /// <summary>
    /// The coloured area comes first so that it lies behind the rest. It stays outside the scroll
    /// area and therefore doesn't move with the content.
    /// </summary>
    public static SceneObject Build() => Layer("Controls").FillParent().WithChildren(
        ColorArea(Hex(0xE9D6C2)).FillParent(),
        ScrollArea(Column(gap: 18, pad: 24).WithChildren(
            BuildHeading("Texts"), BuildTextSamples(),
            BuildHeading("Pictures"), BuildPictureSamples(),
            BuildHeading("Effects, masks, groups"), BuildEffectSamples(),
            BuildHeading("Layouts"), BuildLayoutSamples(),
            BuildHeading("Buttons, input, dropdown"), BuildInputSamples())).FillParent());

    private static Label BuildHeading(string text) => Text(28, Ink, text);

    private static LinearLayout BuildTextSamples()
    {
        // Samples for developers: every alignment, then wrapped, coloured and outlined texts.
        var alignments = Grid(columns: 3, cell: new(72, 44), gap: new(4));
        // Going through the enum's values gives each alignment its own cell, so a value added to
        // Align appears here without further changes.
        foreach (var align in Enum.GetValues<Align>())
            alignments.WithChildren(ColorArea(FlatPopupStyle.Card).WithChildren(Text(18, Ink, "Aa가", align).FillParent(4)));
        // The three columns show alignments, inline formatting and outlines. With 14 visible
        // characters, spaces counted, the fourth text should end after "Only the first".
        return Row(gap: 16, align: Align.UpperLeft).WithChildren(
            alignments,
            Column(gap: 6).ShareWidthEvenly().WithChildren(
                Text(18, Ink, "Wrapped at the edge: 동굴 속의 작은 고양이 かわいい猫の冒険", Align.UpperLeft, wrap: true),
                Text(18, FlatPopupStyle.Muted, "Thin, with more room\nbetween its lines", bold: false).Configure(t => t.LineGapPercentOfEm = 30),
                Text(18, Ink, "<color=#D0452E>Red</color> <size=26>large</size> <mark=#eaf3fb>marked</mark>"),
                Text(18, Ink, "Only the first letters show").Configure(t => t.VisibleCharacterCount = 14)),
            Column(gap: 6).ShareWidthEvenly().WithBackground(TextRimColor, Ink).WithChildren(
                OutlinedText(26, BtnText, Hex(0x3A262C), "Rimmed"),
                OutlinedText(20, Color.White, rim: Lack, "3,280"),
                Text(18, BtnText, "Margins", Align.UpperRight).Configure(t => t.Margins = (0, 10, 14, 0))));
    }

    /// <summary>
    /// Samples that belong together differ in one setting: the same icon in a 100 by 48 box with
    /// and without its aspect kept, and the same rounded area with and without a border divisor.
    /// The last one shows 0.66 of a texture 3 pixels wide, about 2 pixels, so the green and the red
    /// one appear and the white one stays out.
    /// </summary>
    private static LinearLayout BuildPictureSamples() => Row(gap: 8).WithChildren(
        BuildCaptionedControl("simple", Icon(FindSprite("btn-camp"), 72)),
        BuildCaptionedControl("keeps shape", Icon(FindSprite("btn-camp"), 100, 48)),
        BuildCaptionedControl("stretched", Icon(FindSprite("btn-camp"), 100, 48).Configure(i => i.ShouldKeepAspect = false)),
        BuildCaptionedControl("sliced", RoundedArea(Good).Size(90, 64)),
        BuildCaptionedControl("finer", RoundedArea(Good).Size(90, 64).Configure(i => i.SlicedBorderDivisor = 2)),
        BuildCaptionedControl("filled", BuildFilledIcon(ImageMode.FilledUp, 0.6f)),
        BuildCaptionedControl("round", BuildFilledIcon(ImageMode.FilledClockwise, 0.7f)),
        BuildCaptionedControl("part",
            TextureArea(Texture.FromPixels(3, 1, [new Pixel(78, 146, 63), new Pixel(224, 96, 74), Pixel.White], isSmooth: false)).Size(64, 64)
            .Configure(v => v.VisiblePart = new Rect(0, 0, 0.66f, 1))));

    /// <summary>
    /// Mode and share are set together because the share only matters in a filled mode; it runs
    /// from 0 for empty to 1 for the whole icon.
    /// </summary>
    private static Image BuildFilledIcon(ImageMode mode, float amount) =>
        Icon(FindSprite("btn-heart"), 64).Configure(i => (i.Mode, i.FilledShare) = (mode, amount));

    /// <summary>
    /// For the mask and the clip the inner icon is 96 wide in a frame of 64, otherwise nothing
    /// would be cut off. The mask's circle has to be drawn to give the shape but should not be
    /// seen, hence an alpha of 0.004, about 1/255.
    /// </summary>
    private static LinearLayout BuildEffectSamples() => Row(gap: 20).WithChildren(
        BuildCaptionedControl("shadow", AtlasIcon("btn-shop").WithComponent(new Shadow { Offset = new Vector2(6, -6) })),
        BuildCaptionedControl("outline", AtlasIcon("btn-shop").WithComponent(new Outline { Color = Lack, WidthPx = 3 })),
        BuildCaptionedControl("mask", Icon(FindSprite("circle"), 64).Configure(c => c.Color = Color.White.Fade(0.004f)).WithComponent(new Mask())
            .WithChildren(AtlasIcon("btn-forge", 96).Pin(Align.MiddleCentre))),
        BuildCaptionedControl("clip", Layer().Size(64, 64).WithComponent(new ClipArea()).WithChildren(AtlasIcon("btn-forge", 96).Pin(Align.MiddleCentre))),
        BuildCaptionedControl("half faded", AtlasIcon("btn-shop").WithComponent(new FadeGroup { Alpha = 0.5f })),
        BuildCaptionedControl("turned", AtlasIcon("btn-shop").Configure(p => p.Object.RotationDegrees = 20)),
        BuildCaptionedControl("code", Layer().Size(64, 64).WithBackground(FlatPopupStyle.Card, Ink)
            .WithChildren(Layer().FillParent().WithComponent(new Dashes { Color = FlatPopupStyle.Card }))),
        BuildCaptionedControl("material", AtlasIcon("btn-lantern").Configure(p => p.Material = Material.Additive)));

    /// <summary>
    /// The boxes are larger than their blocks, so that alignment shows: in the first row 20 + 30 +
    /// 20 and two gaps of 4 take 78 of the 138 inside the padding, which leaves 60 free on the
    /// left. In "shared 1 : 2" the blocks have no width of their own, so 150 - 12 - 4 = 134 is
    /// split into about 45 and 89.
    /// </summary>
    private static LinearLayout BuildLayoutSamples() => Row(gap: 14, align: Align.UpperLeft).WithChildren(
        BuildCaptionedControl("row, right", Row(gap: 4, pad: 6, align: Align.MiddleRight).Size(150, 90).WithBackground("ui-card").WithChildren(
            BuildColorBlock(20, 30), BuildColorBlock(30, 50), BuildColorBlock(20, 20))),
        BuildCaptionedControl("column, centre",
            Column(gap: 4, pad: 6, align: Align.MiddleCentre, stretch: false).Size(110, 90).WithBackground("ui-card").WithChildren(
            BuildColorBlock(20, 20), BuildColorBlock(60, 20))),
        BuildCaptionedControl("shared 1 : 2", Row(gap: 4, pad: 6, stretch: true).Size(150, 90).WithBackground("ui-card").WithChildren(
            BuildColorBlock(0, 0).Grow(), BuildColorBlock(0, 0).Grow(2))),
        BuildCaptionedControl("grid", Grid(columns: 3, cell: new(24, 24), gap: new(4), pad: 6).Size(100, 90).WithBackground("ui-card").WithChildren(
            BuildColorBlock(0, 0), BuildColorBlock(0, 0), BuildColorBlock(0, 0), BuildColorBlock(0, 0))),
        BuildCaptionedControl("fits", Column(pad: 10).FitContent().WithBackground("ui-card").WithChildren(Text(18, Ink, "as large\nas its text"))));

    private static LinearLayout BuildInputSamples()
    {
        // Caption and list are made before the dropdown because each is used twice: as a child of
        // its row and as a reference in the Dropdown component.
        var caption = Text(22, Ink).Grow();
        // Pinned 64 down, the list opens right below the row, which is 64 high. Its height of 204
        // is three entries of 64 plus the padding of 6 above and below, so it depends on the
        // number of options.
        var list = Column(pad: 6).Pin(Align.UpperLeft, 0, 64, 220, 204).WithBackground("ui-card").StartHidden();
        var dropdown = Row(pad: (16, 0)).Size(220, 64).WithBackground("ui-card").WithChildren(caption, Text(18, FlatPopupStyle.Muted, "▼"), list)
            .AddComponent(new Dropdown
            {
                Caption = caption, List = list.Area, Options = ["한국어", "English", "日本語"],
                CreateEntry = (text, chosen) => Row(pad: (10, 0)).Height(64).WithChildren(Text(22, chosen ? Good : Ink, text)),
            });
        // The starting text is shorter than the limit of 8, which leaves room to try typing.
        var input = Layer("Input").Size(260, 64).WithBackground("ui-card").WithChildren(Text(24, Ink, "").FillParent((16, 0)))
            .AddComponent(new InputField { CharacterLimit = 8, Text = "모카" });
        // The first two buttons get only a text. The third goes through Set, which also takes the
        // enabled state.
        return Column(gap: 12).WithChildren(
            Row(gap: 14, stretch: true).Height(76).WithChildren(
                TextButton().ShareWidthEvenly().Configure(b => b.SetText("Tap")),
                TextButton("tan").ShareWidthEvenly().Configure(b => b.SetText("Another")),
                TextButton().ShareWidthEvenly().Configure(b => b.Set("Disabled", tap: null, isEnabled: false))),
            Row(gap: 14).WithChildren(input, dropdown));
    }

    /// <summary>
    /// A size of 0 leaves the block's extent to its parent, through growing, stretching or the
    /// cells of a grid.
    /// </summary>
    private static UiRect BuildColorBlock(float width, float height) => Layer().Size(width, height).WithComponent(new Image { Color = Good.Fade(0.5f) });

    /// <summary>
    /// Stretching is off so that the control keeps its own size when the caption is wider.
    /// </summary>
    private static LinearLayout BuildCaptionedControl(string caption, Component control) =>
        Column(gap: 4, align: Align.UpperCentre, stretch: false).WithChildren(control, Text(14, FlatPopupStyle.Muted, caption));
}
