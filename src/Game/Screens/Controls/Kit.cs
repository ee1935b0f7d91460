using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The game's own controls as pieces to write screens with, beside those of the toolkit; see docs/screens.md.</summary>
public static partial class Kit
{
    /// <summary>The dark rim of texts on busy ground.</summary>
    public static readonly Color Bark = PixelUi.Hex(0x5A3A2E);

    private static readonly Color Dim = PixelUi.Hex(0x1F151D, 190);

    public static Sprite? Find(string name) => AtlasManager.Instance.Find(name);

    /// <summary>An icon of the atlases; 64 is two pixels for each dot.</summary>
    public static Image Picture(string name, float size = 64) => Icon(Find(name), size);

    /// <summary>A picture as large as it was painted.</summary>
    public static Image Painting(string? name = null) =>
        UiRect.Create("Painting").Object.Add(new Image { Sprite = name == null ? null : Find(name) }).FitContent();

    /// <summary>A text with a rim, for busy ground.</summary>
    public static Label Rimmed(float size, Color color, Color rim, string text = "", float width = 3, Align align = Align.MiddleCentre) =>
        Text(size, color, text, align).Configure(t => t.Outline = new TextOutline(rim, width / size));

    /// <summary>An area of any colour with round corners.</summary>
    public static Image Round(Color color, float radius = 16) => SlicedImage(Find("round16"), color, 16 / radius);

    /// <summary>The same for what something opaque covers up to its border.</summary>
    public static Image Ring(Color color, float radius = 16) => Round(color, radius).Configure(static r => r.IsMiddleCovered = true);

    /// <summary>Puts a stretched picture behind what the piece holds: "ui-card", "ui-card-met", "ui-toast".</summary>
    public static T On<T>(this T piece, string sprite) where T : Component =>
        piece.WithComponent(new Image { Sprite = Find(sprite), Mode = ImageMode.Sliced });

    /// <summary>Puts a rounded area with a thin edge behind what the piece holds.</summary>
    public static T On<T>(this T piece, Color fill, Color edge) where T : Component =>
        piece.WithComponent(new Image { Sprite = Find("round16"), Mode = ImageMode.Sliced, Color = edge, IsMiddleCovered = fill.A >= 1 }).WithChildren(Round(fill).FillParent(2));

    /// <summary>The whole of a popup: the dimmed game and a sheet as high as its content, with a title and a way out.</summary>
    public static SceneObject Sheet(PixelPopup popup, UiNode title, float gap, params ReadOnlySpan<UiNode> content) =>
        Layer(popup.GetType().Name).FillParent().WithChildren(
            popup.dimButton = ColorArea(Dim).FillParent().MakeButton(),
            Column(gap, pad: (32, 20, 32, 44)).Width(650).FitContent(width: false).Pin(Align.MiddleCentre).On("ui-panel").MakeTappable().WithChildren(
                title,
                popup.closeButton = CloseButton().Pin(Align.UpperRight, 16, 12, 72, 72).Button)
            .WithChildren(content)).AddComponent(popup).Object;

    /// <summary>The head of a sheet, with a line below.</summary>
    public static LinearLayout Title(string icon, string key) => Title(icon, Text(34, PixelUi.Ink).WithKey(key));

    /// <summary>With a text that the screen sets itself.</summary>
    public static LinearLayout Title(string icon, Label text) => Row(gap: 12, pad: (0, 0, 84, 0)).Height(64).WithChildren(
        Picture(icon, 48), text,
        ColorArea(FlatPopupStyle.Line).Pin(Align.LowerLeft, 0, -6, 586, 2));

    public static FlatButton CloseButton() => IconPush("tan", "btn-close");

    /// <summary>A button with a picture and no text.</summary>
    public static FlatButton IconPush(string skin, string icon, float iconSize = 32) => Skinned(skin, new FlatButton(), Picture(icon, iconSize));

    /// <summary>
    /// A button in the colours "green", "tan", "red", "gold" or "hud", as large as its text unless a size is given. A second,
    /// smaller line shows when it is set.
    /// </summary>
    public static FlatButton Push(string skin = "green", string? icon = null, float size = 28, float iconSize = 48)
    {
        var text = skin is "green" or "red" ? PixelUi.BtnText : PixelUi.Ink;
        var b = new FlatButton { onText = text, onSub = text.Fade(0.85f), offText = GamePopup.OffText, offSub = GamePopup.OffText };
        var words = Column(align: Align.MiddleCentre, stretch: false).WithName("Words").WithChildren(
            b.label = Text(size, text, align: Align.MiddleCentre).WithName("Label"),
            b.sub = Text(MathF.Round(size * 0.72f), b.onSub, align: Align.MiddleCentre).WithName("Sub").StartHidden());
        return Skinned(skin, b, icon == null ? Row().WithChildren(words) : Row(gap: 10).WithChildren(Picture(icon, iconSize), words));
    }

    /// <summary>Asks for a second tap, and takes the room that it needs from the buttons beside it.</summary>
    public static FlatButton Sure(float height) => Push("red", size: 20).Height(height);

    /// <summary>A bar that holds some tabs of equal width.</summary>
    public static LinearLayout Tabs(params ReadOnlySpan<UiNode> tabs) => Row(stretch: true, pad: 4).Height(72).On("ui-tabs").WithChildren(tabs);

    /// <param name="icon">Stands before the words.</param>
    public static FlatTab Tab(float size = 26, string? icon = null)
    {
        var t = new FlatTab { onText = PixelUi.Ink, offText = FlatPopupStyle.Muted };
        t.label = Text(size, t.offText, align: Align.MiddleCentre);
        UiNode words = icon == null ? t.label.FillParent((0, 0, 0, 4))
            : Row(gap: 8, align: Align.MiddleCentre).FillParent((0, 0, 0, 4)).WithChildren(Picture(icon, 32), t.label);
        return Layer("Tab").ShareWidthEvenly().MakeTappable().WithChildren(
            t.selected = SlicedImage(Find("ui-tab")).FillParent().Object,
            words,
            t.dot = NewsDot().Pin(Align.UpperRight, 10, 8).StartHidden().Object).AddComponent(t);
    }

    /// <summary>There is something new here.</summary>
    public static Image NewsDot() => Icon(Find("circle"), 18).Configure(d => d.Color = Bark).WithChildren(
        Icon(Find("circle"), 14).Configure(d => d.Color = PixelUi.Hex(0xF0503C)).Pin(Align.MiddleCentre));

    public static FlatToggle Toggle()
    {
        var t = new FlatToggle { onX = 36, offX = 4 };
        return Layer("Toggle").Size(72, 40).MakeTappable().WithChildren(
            t.track = Icon(Find("ui-toggle"), 72, 40).Configure(i => i.Color = t.offColor).FillParent(),
            t.knob = Icon(Find("ui-toggle-knob"), 32, 34).Pin(Align.MiddleLeft, 4, 1).Area).AddComponent(t);
    }

    public static RewardChip Chip()
    {
        var c = new RewardChip { normalFace = Find("ui-chip"), gearFace = Find("ui-chip-gear") };
        return Layer("Chip").Size(96, 112).WithChildren(
            c.fill = SlicedImage(c.normalFace).FillParent(),
            c.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 10),
            c.count = Rimmed(22, Color.White, Bark).Pin(Align.LowerCentre, 0, 10, 96, 28),
            c.plain = Text(20, PixelUi.Ink, align: Align.MiddleCentre, wrap: true).FillParent((6, 4, 6, 10)).StartHidden()).AddComponent(c);
    }

    public static ItemSlot Slot(float size = 90)
    {
        var s = new ItemSlot();
        return Layer("Slot").Size(size, size).WithComponent(s.group = new FadeGroup()).MakeTappable().WithChildren(
            s.fill = Round(FlatPopupStyle.Card, 14).FillParent(1),
            s.edge = SlicedImage(Find("ui-slot-tint")).FillParent(),
            s.mark = Icon(Find("circle"), 8).Pin(Align.UpperLeft, 8, 8),
            s.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 3),
            s.countBadge = Layer("Count").FillParent().WithChildren(
                s.countText = Rimmed(21, PixelUi.Ink, Color.White, align: Align.LowerRight).FillParent((0, 0, 8, 2)))).WithComponent(new PressScale()).AddComponent(s);
    }

    /// <summary>The frame of the slot that was tapped, as the last thing in it.</summary>
    public static Image Chosen() => SlicedImage(Find("ui-slot-frame")).FillParent(-1);

    /// <summary>Room for one more item.</summary>
    public static UiRect EmptyPlace() => Layer("Empty").On("ui-slot-empty").WithChildren(Layer().FillParent().WithComponent(new Dashes { Color = FlatPopupStyle.Paper }));

    /// <summary>Room that the player doesn't own yet.</summary>
    public static UiRect LockedPlace() => Layer("Locked").On("ui-slot-locked").WithChildren(Picture("btn-lock", 32).Pin(Align.MiddleCentre));

    /// <summary>The player's face in a frame.</summary>
    public static Portrait Face(float radius = 44)
    {
        var p = new Portrait { radius = radius };
        return Layer("Portrait").Size(2 * radius, 2 * radius).WithChildren(
            Icon(Find("circle"), 2 * radius).Configure(d => d.Color = PixelUi.Hex(0x76606C)).WithComponent(new Mask()).FillParent().WithChildren(
                p.icon = Icon(null, 2 * radius).Pin(Align.MiddleCentre),
                p.dark = ColorArea(PixelUi.Hex(0x2A1C24, 150)).FillParent()),
            Layer("Frame").FillParent().WithComponent(p.paint = new UiPaint())).AddComponent(p);
    }

    /// <summary>Keeps taps on the piece from what lies behind it.</summary>
    public static T Solid<T>(this T piece) where T : Component
    {
        piece.MakeButton();
        return piece;
    }

    /// <summary>A speech bubble on a cell; <see cref="PixelUi.PlaceBubble"/> moves it to one.</summary>
    public static LinearLayout Bubble(UiRect tailDown, UiRect tailUp, float width = 420, float gap = 12) =>
        Column(gap, pad: (20, 18, 20, 24)).Width(width).FitContent(width: false).Pin(Align.MiddleCentre).Configure(b => b.Area.Pivot = new Vector2(0, 1))
            .On("ui-bubble").Solid().WithChildren(tailUp, tailDown);

    /// <summary>The tail of a bubble that stands above its cell, or below it.</summary>
    public static UiRect Tail(bool up = false) => Icon(Find("ui-bubble-tail"), 28, 16).Pin(up ? Align.UpperLeft : Align.LowerLeft, 0, up ? 2 : -8).MakeTappable()
        .Configure(t => t.Object.Scale = new Vector2(1, up ? -1 : 1)).Area.Configure(t => t.Pivot = new Vector2(0.5f, t.Pivot.Y));

    /// <summary>A level in a dark trough.</summary>
    public static Gauge Bar(float width, float height, Color color)
    {
        var g = new Gauge();
        return Layer("Gauge").Size(width, height).On("ui-bar").WithChildren(
            g.fill = SlicedImage(Find("ui-bar-fill"), color).FillParent(4).WithChildren(
                g.shine = ColorArea(Color.White.Fade(0.45f)).FillParent((4, 2, 4, height - (height > 24 ? 14 : 12)))),
            g.text = Rimmed(height * 0.72f, Color.White, Bark, width: 2).FillParent()).AddComponent(g);
    }

    private static FlatButton Skinned(string skin, FlatButton button, UiNode content)
    {
        var whole = Row(pad: (12, 0, 12, 6), align: Align.MiddleCentre).WithName("Button").On("ui-button-" + skin).WithChildren(content).MakeTappable();
        button.face = whole.AddComponent(new ButtonFace
        {
            image = whole.Object.Require<Image>(), content = whole,
            raised = Find("ui-button-" + skin), pressed = Find($"ui-button-{skin}-down"), dead = Find("ui-button-off"),
        });
        return whole.AddComponent(button);
    }
}
