using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The game's own controls. Screens are built from these and the engine's <see cref="Widgets"/>; see docs/screens.md.</summary>
public static partial class Kit
{
    /// <summary>Dark outline colour for texts on busy backgrounds.</summary>
    public static readonly Color TextRimColor = PixelUi.Hex(0x5A3A2E);

    private static readonly Color BackdropColor = PixelUi.Hex(0x1F151D, 190);

    public static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    /// <summary>An icon from the atlases. At the usual size of 64, each of its pixels covers 2 × 2 design pixels.</summary>
    public static Image AtlasIcon(string name, float size = 64) => Icon(FindSprite(name), size);

    public static Image SpriteSizedImage(string? name = null) =>
        UiRect.Create("Painting").Object.Add(new Image { Sprite = name == null ? null : FindSprite(name) }).FitContent();

    public static Label OutlinedText(float size, Color color, Color rim, string text = "", float width = 3, Align align = Align.MiddleCentre) =>
        Text(size, color, text, align).Configure(t => t.Outline = new TextOutline(rim, width / size));

    public static Image RoundedArea(Color color, float radius = 16) => SlicedImage(FindSprite("round16"), color, 16 / radius);

    /// <summary>Like <see cref="RoundedArea"/>, but the middle isn't drawn, because something opaque covers it.</summary>
    public static Image RoundedAreaWithoutMiddle(Color color, float radius = 16) =>
        RoundedArea(color, radius).Configure(static r => r.IsMiddleOccluded = true);

    /// <summary>Adds a stretched sprite as the background, for example "ui-card", "ui-card-met" or "ui-toast".</summary>
    public static T WithBackground<T>(this T piece, string sprite) where T : Component =>
        piece.WithComponent(new Image { Sprite = FindSprite(sprite), Mode = ImageMode.Sliced });

    /// <summary>Adds a rounded area with a thin edge as the background.</summary>
    public static T WithBackground<T>(this T piece, Color fill, Color edge) where T : Component
    {
        var border = new Image { Sprite = FindSprite("round16"), Mode = ImageMode.Sliced, Color = edge, IsMiddleOccluded = fill.A >= 1 };
        return piece.WithComponent(border).WithChildren(RoundedArea(fill).FillParent(2));
    }

    /// <summary>A complete popup: a dimmed backdrop, and a panel as high as its content, with a title and a close button.</summary>
    public static SceneObject PopupSheet(PixelPopup popup, UiNode title, float gap, params ReadOnlySpan<UiNode> content) =>
        Layer(popup.GetType().Name).FillParent().WithChildren(
            popup.dimButton = ColorArea(BackdropColor).FillParent().MakeButton(),
            Column(gap, pad: (32, 20, 32, 44)).Width(650).FitContent(width: false).Pin(Align.MiddleCentre)
                .WithBackground("ui-panel").MakeTappable().WithChildren(
                title,
                popup.closeButton = CloseButton().Pin(Align.UpperRight, 16, 12, 72, 72).Button)
            .WithChildren(content)).AddComponent(popup).Object;

    public static LinearLayout Title(string icon, string key) => Title(icon, Text(34, PixelUi.Ink).WithKey(key));

    /// <summary>A title whose text is set by the popup.</summary>
    public static LinearLayout Title(string icon, Label text) => Row(gap: 12, pad: (0, 0, 84, 0)).Height(64).WithChildren(
        AtlasIcon(icon, 48), text,
        ColorArea(FlatPopupStyle.Line).Pin(Align.LowerLeft, 0, -6, 586, 2));

    public static FlatButton CloseButton() => IconButton("tan", "btn-close");

    public static FlatButton IconButton(string skin, string icon, float iconSize = 32) => BuildButton(skin, new FlatButton(), AtlasIcon(icon, iconSize));

    /// <summary>
    /// A button with a text. The skin is "green", "tan", "red", "gold" or "hud". Without a fixed size, the button is as large as its
    /// content. <see cref="FlatButton.SetSub"/> shows a second, smaller line.
    /// </summary>
    public static FlatButton TextButton(string skin = "green", string? icon = null, float size = 28, float iconSize = 48)
    {
        var textColor = skin is "green" or "red" ? PixelUi.BtnText : PixelUi.Ink;
        // The "on" colours are for an enabled button, and the "off" colours for a disabled one. "sub" is the second line of text.
        var button = new FlatButton { onText = textColor, onSub = textColor.Fade(0.85f), offText = GamePopup.OffText, offSub = GamePopup.OffText };
        var words = Column(align: Align.MiddleCentre, stretch: false).WithName("Words").WithChildren(
            button.label = Text(size, textColor, align: Align.MiddleCentre).WithName("Label"),
            button.sub = Text(MathF.Round(size * 0.72f), button.onSub, align: Align.MiddleCentre).WithName("Sub").StartHidden());
        return BuildButton(skin, button, icon == null ? Row().WithChildren(words) : Row(gap: 10).WithChildren(AtlasIcon(icon, iconSize), words));
    }

    /// <summary>A red button that asks for a second tap. If its text needs more width, the buttons beside it become narrower.</summary>
    public static FlatButton ConfirmButton(float height) => TextButton("red", size: 20).Height(height);

    public static LinearLayout Tabs(params ReadOnlySpan<UiNode> tabs) => Row(stretch: true, pad: 4).Height(72).WithBackground("ui-tabs").WithChildren(tabs);

    /// <param name="size">Size of the font.</param>
    public static FlatTab Tab(float size = 26, string? icon = null)
    {
        var (selectedTextColor, otherTextColor) = (PixelUi.Ink, FlatPopupStyle.Muted);
        var tab = new FlatTab { onText = selectedTextColor, offText = otherTextColor };
        tab.label = Text(size, tab.offText, align: Align.MiddleCentre);
        UiNode content = icon == null ? tab.label.FillParent((0, 0, 0, 4))
            : Row(gap: 8, align: Align.MiddleCentre).FillParent((0, 0, 0, 4)).WithChildren(AtlasIcon(icon, 32), tab.label);
        return Layer("Tab").ShareWidthEvenly().MakeTappable().WithChildren(
            tab.selected = SlicedImage(FindSprite("ui-tab")).FillParent().Object,
            content,
            tab.dot = NewsDot().Pin(Align.UpperRight, 10, 8).StartHidden().Object).AddComponent(tab);
    }

    /// <summary>A red dot, which marks something new.</summary>
    public static Image NewsDot() => Icon(FindSprite("circle"), 18).Configure(d => d.Color = TextRimColor).WithChildren(
        Icon(FindSprite("circle"), 14).Configure(d => d.Color = PixelUi.Hex(0xF0503C)).Pin(Align.MiddleCentre));

    public static FlatToggle ToggleSwitch()
    {
        var toggle = new FlatToggle { onX = 36, offX = 4 };
        return Layer("Toggle").Size(72, 40).MakeTappable().WithChildren(
            toggle.track = Icon(FindSprite("ui-toggle"), 72, 40).Configure(i => i.Color = toggle.offColor).FillParent(),
            toggle.knob = Icon(FindSprite("ui-toggle-knob"), 32, 34).Pin(Align.MiddleLeft, 4, 1).Area).AddComponent(toggle);
    }

    public static RewardChip Chip()
    {
        // A reward is an icon with its count, or only a text ("plain").
        var chip = new RewardChip { normalBackground = FindSprite("ui-chip"), gearBackground = FindSprite("ui-chip-gear") };
        return Layer("Chip").Size(96, 112).WithChildren(
            chip.fill = SlicedImage(chip.normalBackground).FillParent(),
            chip.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 10),
            chip.count = OutlinedText(22, Color.White, TextRimColor).Pin(Align.LowerCentre, 0, 10, 96, 28),
            chip.plain = Text(20, PixelUi.Ink, align: Align.MiddleCentre, wrap: true).FillParent((6, 4, 6, 10)).StartHidden()).AddComponent(chip);
    }

    public static ItemSlot Slot(float size = 90)
    {
        var slot = new ItemSlot();
        // A slot shows an item: its icon, its count, a small disc in the colour of its tier, and an edge in the same colour.
        return Layer("Slot").Size(size, size).WithComponent(slot.group = new FadeGroup()).MakeTappable().WithChildren(
            slot.fill = RoundedArea(FlatPopupStyle.Card, 14).FillParent(1),
            slot.edge = SlicedImage(FindSprite("ui-slot-tint")).FillParent(),
            slot.tierMark = Icon(FindSprite("circle"), 8).Pin(Align.UpperLeft, 8, 8),
            slot.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 3),
            slot.countBadge = Layer("Count").FillParent().WithChildren(
                slot.countText = OutlinedText(21, PixelUi.Ink, Color.White, align: Align.LowerRight).FillParent((0, 0, 8, 2))))
            .WithComponent(new PressScale()).AddComponent(slot);
    }

    /// <summary>The frame of a selected slot. Add it as the last child, above all others.</summary>
    public static Image SelectionFrame() => SlicedImage(FindSprite("ui-slot-frame")).FillParent(-1);

    public static UiRect EmptySlot() =>
        Layer("Empty").WithBackground("ui-slot-empty").WithChildren(Layer().FillParent().WithComponent(new Dashes { Color = FlatPopupStyle.Paper }));

    /// <summary>The background of a slot that the player doesn't own yet.</summary>
    public static UiRect LockedSlot() => Layer("Locked").WithBackground("ui-slot-locked").WithChildren(AtlasIcon("btn-lock", 32).Pin(Align.MiddleCentre));

    public static Portrait PlayerPortrait(float radius = 44)
    {
        // A round mask cuts the icon and the shade of a locked portrait to a circle. The frame is painted around it.
        var portrait = new Portrait { radiusWithoutFramePx = radius };
        return Layer("Portrait").Size(2 * radius, 2 * radius).WithChildren(
            Icon(FindSprite("circle"), 2 * radius).Configure(d => d.Color = PixelUi.Hex(0x76606C)).WithComponent(new Mask()).FillParent().WithChildren(
                portrait.icon = Icon(null, 2 * radius).Pin(Align.MiddleCentre),
                portrait.lockedShade = ColorArea(PixelUi.Hex(0x2A1C24, alpha: 150)).FillParent()),
            Layer("Frame").FillParent().WithComponent(portrait.framePaint = new UiPaint())).AddComponent(portrait);
    }

    /// <summary>Makes an element catch taps, so that they don't reach the elements behind it.</summary>
    public static T CatchTaps<T>(this T piece) where T : Component
    {
        piece.MakeButton();
        return piece;
    }

    /// <summary>A speech bubble. <see cref="PixelUi.PlaceBubble"/> moves it to a cell.</summary>
    public static LinearLayout Bubble(UiRect tailDown, UiRect tailUp, float width = 420, float gap = 12) =>
        Column(gap, pad: (20, 18, 20, 24)).Width(width).FitContent(width: false).Pin(Align.MiddleCentre).Configure(b => b.Area.Pivot = new Vector2(0, 1))
            .WithBackground("ui-bubble").CatchTaps().WithChildren(tailUp, tailDown);

    /// <summary>The tail of a speech bubble. A bubble has two: one points down, to a cell below, the other one up.</summary>
    public static UiRect BubbleTail(bool up = false) =>
        Icon(FindSprite("ui-bubble-tail"), 28, 16).Pin(up ? Align.UpperLeft : Align.LowerLeft, 0, up ? 2 : -8).MakeTappable()
            .Configure(t => t.Object.Scale = new Vector2(1, up ? -1 : 1)).Area.Configure(t => t.Pivot = new Vector2(0.5f, t.Pivot.Y));

    public static Gauge ProgressBar(float width, float height, Color color)
    {
        var gauge = new Gauge();
        return Layer("Gauge").Size(width, height).WithBackground("ui-bar").WithChildren(
            gauge.fill = SlicedImage(FindSprite("ui-bar-fill"), color).FillParent(4).WithChildren(
                gauge.shine = ColorArea(Color.White.Fade(0.45f)).FillParent((4, 2, 4, height - (height > 24 ? 14 : 12)))),
            gauge.text = OutlinedText(height * 0.72f, Color.White, TextRimColor, width: 2).FillParent()).AddComponent(gauge);
    }

    private static FlatButton BuildButton(string skin, FlatButton button, UiNode content)
    {
        // "face" is the visible button: a row with the content and a picture behind it, which changes when the button is pressed or disabled.
        var face = Row(pad: (12, 0, 12, 6), align: Align.MiddleCentre).WithName("Button")
            .WithBackground("ui-button-" + skin).WithChildren(content).MakeTappable();
        button.face = face.AddComponent(new ButtonFace
        {
            image = face.Object.Require<Image>(), content = face,
            raised = FindSprite("ui-button-" + skin), pressed = FindSprite($"ui-button-{skin}-down"), disabled = FindSprite("ui-button-off"),
        });
        return face.AddComponent(button);
    }
}
