using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Atlases;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>The pieces that the gallery's screens share.</summary>
internal static class Look
{
    public static readonly Color Ink = Hex("#4A2E22");
    public static readonly Color Muted = Hex("#7A5947");
    public static readonly Color Cream = Hex("#FFF4E0");
    public static readonly Color Brown = Hex("#5A3A2E");
    public static readonly Color Good = Hex("#4E923F");
    public static readonly Color Lack = Hex("#D0452E");
    public static readonly Color Card = Hex("#FFFAF1");
    public static readonly Color Off = Hex("#8E6F5B");

    public static Color Hex(string text) => Color.Parse(text);

    public static Sprite? Find(string name) => AtlasManager.Instance.Find(name);

    public static Image Picture(string name, float size = 64) => Icon(Find(name), size);

    /// <summary>A text with a rim, for busy ground.</summary>
    public static Label Rimmed(float size, Color color, string text, Color rim, float width = 3, Align align = Align.MiddleCentre) =>
        Text(size, color, text, align).With(t => t.Outline = new TextOutline(rim, width / size));

    /// <summary>An area of any colour with round corners.</summary>
    public static Image Round(Color color, float radius = 16) => Surface(Find("round16"), color, 16 / radius);

    /// <summary>Puts a stretched picture behind what the piece holds.</summary>
    public static T On<T>(this T piece, string sprite) where T : Component =>
        piece.And(new Image { Sprite = Find(sprite), Mode = ImageMode.Sliced });

    /// <summary>Puts a rounded area with a thin edge behind what the piece holds.</summary>
    public static T On<T>(this T piece, Color fill, Color edge) where T : Component =>
        piece.And(new Image { Sprite = Find("round16"), Mode = ImageMode.Sliced, Color = edge }).Of(Round(fill).Fill(2));

    /// <summary>The large sheet of a popup with its title, over a dimmed room.</summary>
    public static SceneObject Popup(string name, string title, string icon, float gap, float height, params ReadOnlySpan<UiNode> content) =>
        Layer(name).Fill().Of(
            Plain(Hex("#1f151d")).Fill().Tappable(),
            Column(gap, pad: (32, 20, 32, 0)).Pin(Align.MiddleCentre, 0, 0, 650, height).On("ui-panel").Of(
                Row(gap: 12).Height(64).Of(
                    Picture(icon, 48),
                    Text(34, Ink, title),
                    Plain(Hex("#ECDBC9")).Pin(Align.LowerLeft, 0, -6, 586, 2)),
                Push("tan").Pin(Align.UpperRight, 16, 12, 72, 72).Of(Picture("btn-close", 32).Pin(Align.MiddleCentre, 0, 3)))
            .Of(content));

    public static Button Push(string skin) => Surface(Find("ui-button-" + skin)).Button();

    /// <summary>From 0 to 1 in a dark trough; the ghost shows what was just lost.</summary>
    public static UiRect Gauge(float width, float height, float value, Color color, string text, float ghost = 0) =>
        Layer("Gauge").Size(width, height).On("ui-bar").Of(
            Level(ghost, Cream),
            Level(value, color),
            Plain(Color.White.Fade(0.45f)).Pin(Align.UpperLeft, 8, 6, MathF.Max((width - 8) * value - 8, 0), height > 24 ? 4 : 2),
            Rimmed(height * 0.72f, Color.White, text, Brown, 2).Fill());

    private static Image Level(float share, Color color) => Surface(Find("ui-bar-fill"), color).Fill(4)
        .With(l => (l.Area.AnchorMax, l.Object.Active) = (new Vector2(share, 1), share > 0));
}
