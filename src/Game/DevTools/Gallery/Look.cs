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
    public static readonly Color Line = Hex("#ECDBC9");
    public static readonly Color Card = Hex("#FFFAF1");
    public static readonly Color Leaf = Hex("#A9D08E");
    private static readonly Color Shade = Color.Bytes(58, 31, 46, 70);

    public static Color Hex(string text) => Color.Parse(text);

    public static Image Picture(string name, float size = 64) => Icon(AtlasManager.Instance.Find(name), size);

    /// <summary>A text with a rim, for busy ground.</summary>
    public static Label Rimmed(float size, Color color, string text, Color rim, float width = 3, Align align = Align.MiddleCentre) =>
        Text(size, color, text, align).With(t => t.Outline = new TextOutline(rim, width / size));

    public static Image Slab(int radius, Color color) => Surface(Slabs.Of(radius), color);

    /// <summary>Puts the piece on paper with a thin edge.</summary>
    public static T On<T>(this T piece, Color fill, Color edge, int radius = 7) where T : Component =>
        piece.And(new Image { Sprite = Slabs.Of(radius), Mode = ImageMode.Sliced, Color = edge }).Of(Slab(radius - 1, fill).Fill(2));

    /// <summary>Puts the piece on the large sheet of a popup, over a dimmed room.</summary>
    public static SceneObject Popup(string name, string title, string icon, LinearLayout panel, params ReadOnlySpan<UiNode> content) =>
        Layer(name).Fill().Of(
            Plain(Hex("#1f151d")).Fill().Tappable(),
            panel.On(Color.White, Hex("#DDC2AA"), 13).And(new Shadow { Offset = new Vector2(0, -6), Color = Shade }).Of(
                Slab(12, Hex("#FFF9F2")).Fill((2, 4, 2, 4)),
                Row(gap: 12).Height(64).Of(
                    Picture(icon, 48),
                    Text(34, Ink, title),
                    Plain(Line).Pin(Align.LowerLeft, 0, -6, 586, 2)),
                Push(Skin.Tan).Pin(Align.UpperRight, 16, 12, 72, 72).Of(Picture("btn-close", 32).Pin(Align.MiddleCentre, 0, 3)))
            .Of(content));

    public static Button Push(Skin skin, int radius = 10) =>
        Slab(radius, Hex(skin.Edge)).Of(
            Slab(radius - 1, Hex(skin.Lip)).Fill(2),
            Slab(radius - 1, Hex(skin.Light)).Fill((2, 2, 2, 8)),
            Slab(radius - 1, Hex(skin.Fill)).Fill((2, 4, 2, 8))).Button();

    /// <summary>From 0 to 1 in a dark trough; the ghost shows what was just lost.</summary>
    public static UiRect Gauge(float width, float height, float value, Color color, string text, float ghost = 0)
    {
        var radius = Math.Min(5, (int)height / 4);
        return Layer("Gauge").Size(width, height).On(Hex("#3A262C"), Hex("#8A5C40"), radius).Of(
            Level(ghost, Cream),
            Level(value, Color.Lerp(color, Ink, 0.3f)),
            Level(value, color).With(l => l.Area.OffsetMin += new Vector2(0, 2)),
            Plain(Color.Lerp(color, Color.White, 0.5f)).Pin(Align.UpperLeft, 8, 6, MathF.Max((width - 8) * value - 8, 0), height > 24 ? 4 : 2),
            Rimmed(height * 0.72f, Color.White, text, Brown, 2).Fill());

        Image Level(float share, Color tint) => Slab(radius - 2, tint).Pin(Align.MiddleLeft, 4, 0, (width - 8) * share, height - 8);
    }
}
