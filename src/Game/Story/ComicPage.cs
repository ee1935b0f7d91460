using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Story;

/// <summary>
/// The words of comics as pieces to write pages with. Places are design pixels of a page of 750 by 1334, to the right and
/// down; each names the middle of its piece. Bubbles fit their text in any language and stay within the page.
/// </summary>
public static class ComicPage
{
    /// <summary>Over the screens, below the fade between scenes.</summary>
    private const int CanvasOrder = 700;

    private const float Wide = 750, High = 1334, Left = 38, Right = 712;
    private const float TextSize = 27;

    private static readonly Color Ink = Color.Parse("#3d2a3a"), Paper = Color.Parse("#fffaf0"), Desk = Color.Parse("#1d1524"),
        DeskDot = Color.Parse("#2a2032"), Hint = Color.Parse("#ffe6bd"), Skip = Color.Parse("#b9a9c4"), Pale = Color.Parse("#eadcff"),
        WindowFill = Color.Parse("#14304a"), WindowEdge = Color.Parse("#4f9fc8"), Disturbed = Color.Parse("#ff9ac0");

    /// <summary>A whole comic.</summary>
    public static SceneObject Book(ComicPlayer p, ComicStage stage, params UiRect[] cuts)
    {
        (p.stage, p.cuts) = (stage, cuts);
        return Layer("Comic").WithComponent(new Canvas { Order = CanvasOrder }).WithComponent(p.group = new FadeGroup()).WithChildren(
            ColorArea(Color.Clear).FillParent(),
            Layer("Desk").FillParent().WithComponent(new UiPaint { Painter = PaintDesk }),
            Layer("Page").Pin(Align.MiddleCentre, 0, 0, Wide, High).WithChildren(
                p.view = TextureArea().At(375, 661, ComicStage.PW, ComicStage.PH))
            .WithChildren(cuts).WithChildren(
                p.skip = Row(gap: 12, pad: (20, 0), align: Align.MiddleRight).At(610, 48, 240, 72).WithChildren(
                    Text(26, Skip, bold: false).WithKey("ui_comic_skip"),
                    Layer("Arrows").Size(26, 20).WithComponent(new UiPaint { Painter = PaintArrows })).MakeButton(),
                p.hint = Row(gap: 12, align: Align.MiddleCentre).At(375, 1274, 500, 48).WithChildren(
                    Layer("Paw").Size(36, 32).WithComponent(new UiPaint { Painter = PaintPaw }),
                    Text(26, Hint, bold: false).WithKey("ui_comic_hint")).Area),
            p.first = FirstMoment.Cover(tapOnlyContinues: true)).AddComponent(p).Object;
    }

    /// <summary>All words of one cut.</summary>
    public static UiRect Cut(params ReadOnlySpan<UiNode> words) => Layer("Cut").FillParent().WithChildren(words);

    /// <summary>A bubble with a tail to the one who speaks, or without.</summary>
    public static UiNode Say(string key, float at, float x, float y, float toX = 0, float toY = 0, float width = 290) =>
        Bubble(ComicBubble.Shape.Round, key, at, x, y, toX, toY, width);

    /// <summary>The same in great excitement.</summary>
    public static UiNode Shout(string key, float at, float x, float y, float toX = 0, float toY = 0, float width = 300) =>
        Bubble(ComicBubble.Shape.Shout, key, at, x, y, toX, toY, width);

    /// <summary>Nobody is to be seen who speaks.</summary>
    public static UiNode Voice(string key, float at, float x, float y, float width = 380) =>
        Bubble(ComicBubble.Shape.Voice, key, at, x, y, 0, 0, width);

    /// <summary>The one who tells the story.</summary>
    public static UiNode Tell(string key, float at, float x, float y, float width = 360) =>
        Bubble(ComicBubble.Shape.Box, key, at, x, y, 0, 0, width);

    /// <summary>A noise in large letters.</summary>
    /// <param name="key">The text.</param>
    /// <param name="at">Seconds into the cut.</param>
    /// <param name="x">Its middle.</param>
    /// <param name="y">The same.</param>
    /// <param name="size">Of the letters.</param>
    /// <param name="color">Of the letters.</param>
    /// <param name="turn">Degrees anticlockwise.</param>
    /// <param name="burst">A star bursts behind it.</param>
    public static UiNode Sound(string key, float at, float x, float y, float size, string color, float turn = 8, bool burst = false)
    {
        var line = new IntroLine { kind = IntroLine.Kind.Sfx, at = at };
        line.rim = Letters(Ink, new TextOutline(Ink, 0.3f));
        line.text = Letters(Color.Parse(color), new TextOutline(Paper, 0.13f));
        var (w, h) = (line.text.PreferredWidth + size * 0.6f, size * 1.3f);
        var piece = Layer("Sound").At(Within(x, w), y, w, h);
        if (burst) piece.WithChildren(Layer("Burst").Pin(Align.MiddleCentre, 0, 0, w * 1.12f, h * 1.9f).WithComponent(new ComicBubble { shape = ComicBubble.Shape.Star }));
        piece.WithChildren(line.rim.FillParent(), line.text.FillParent()).WithComponent(line.group = new FadeGroup());
        piece.Object.Rotation = turn;
        return piece.AddComponent(line).Area;

        Label Letters(Color c, TextOutline outline) =>
            Text(size, c, Loc.Get(key), Align.MiddleCentre).Configure(l => l.Outline = outline);
    }

    /// <summary>A picture that fades in and rises.</summary>
    public static UiNode Mark(string sprite, float at, float x, float y, float size, float fade = 0.3f, float rise = 14)
    {
        var mark = new IntroMark { at = at, fadeSec = fade, rise = rise };
        return Kit.AtlasIcon(sprite, size).At(x, y, size, size).WithComponent(mark.group = new FadeGroup()).AddComponent(mark).Area;
    }

    /// <summary>The window that knows the hero; rows come one after the other.</summary>
    public static UiNode Window(float at, float x, float y, float w, float everySec, params ReadOnlySpan<string> keys)
    {
        const float row = 56, head = 34;
        var h = head + row * keys.Length + 26;
        var win = new IntroStatWin { at = at, shake = true, rows = new IntroStatWin.Row[2 * keys.Length - 1] };
        var piece = Layer("Window").At(x, y, w, h).WithComponent(new UiPaint { Painter = PaintWindow }).WithComponent(win.group = new FadeGroup());
        for (var i = 0; i < keys.Length; i++)
        {
            var glitch = Loc.Get(keys[i]).Contains('■');
            var text = Text(TextSize, glitch ? Disturbed : Paper, bold: false).Pin(Align.UpperLeft, 30, head + 12 + i * row, w - 60, row - 8);
            piece.WithChildren(text);
            win.rows[2 * i] = new IntroStatWin.Row { text = text, key = keys[i], at = 0.35f + i * everySec, glitch = glitch };
            if (i == 0) continue;
            var line = Layer("Line").Pin(Align.UpperLeft, 30, head + 6 + i * row, w - 60, 3).WithComponent(new UiPaint { Painter = PaintDots }).StartHidden();
            piece.WithChildren(line);
            win.rows[2 * i - 1] = new IntroStatWin.Row { line = line, at = 0.35f + i * everySec - 0.1f };
        }
        return piece.AddComponent(win).Area;
    }

    private static UiNode Bubble(ComicBubble.Shape shape, string key, float at, float x, float y, float toX, float toY, float width)
    {
        var color = shape == ComicBubble.Shape.Voice ? Pale : Ink;
        var text = Text(shape == ComicBubble.Shape.Box ? TextSize - 2 : TextSize, color, Loc.Get(key), Align.MiddleCentre);
        text.LineSpacing = 6;
        var size = Balance(text, width) + (shape switch
        {
            ComicBubble.Shape.Shout => new Vector2(56, 44),
            ComicBubble.Shape.Box => new Vector2(36, 22),
            _ => new Vector2(50, 34),
        });
        x = Within(x, size.X + (shape == ComicBubble.Shape.Shout ? 26 : 0));
        var line = new IntroLine { kind = shape == ComicBubble.Shape.Box ? IntroLine.Kind.Narration : IntroLine.Kind.Bubble, at = at, text = text };
        return Layer("Bubble").At(x, y, size.X, size.Y)
            .WithComponent(new ComicBubble { shape = shape, tail = toY == 0 ? null : new Vector2(toX - x, y - toY) }).WithComponent(line.group = new FadeGroup())
            .WithChildren(text.FillParent((16, 0))).AddComponent(line).Area;
    }

    /// <summary>Breaks a long text into lines of like length, and tells how large it is then.</summary>
    private static Vector2 Balance(Label text, float width)
    {
        if (text.PreferredWidth <= width) return new Vector2(text.PreferredWidth + 2, text.GetHeightAt(width));
        text.IsWrapped = true;
        var high = text.GetHeightAt(width);
        while (text.GetHeightAt(width - 6) <= high) width -= 6;
        return new Vector2(width + 2, high);
    }

    private static float Within(float x, float w) => Math.Clamp(x, Left + w / 2, MathF.Max(Right - w / 2, Left + w / 2));

    private static T At<T>(this T piece, float x, float y, float w, float h) where T : Component
    {
        var area = piece.Object.GetOrAdd<UiRect>();
        area.SetAnchors(new Vector2(0, 1), new Vector2(0, 1), new Vector2(0.5f));
        (area.Position, area.Size, area.IsIgnoredByLayout) = (new Vector2(x, -y), new Vector2(w, h), true);
        return piece;
    }

    /// <summary>Nothing is painted below the picture: a panel's worth of pixels costs as much as a busy field.</summary>
    private static void PaintDesk(UiPainter p)
    {
        float left = (p.Width - ComicStage.PW) / 2, top = (p.Height - High) / 2 + ComicStage.PY, low = top + ComicStage.PH;
        Around(p, left, top, ComicStage.PW, ComicStage.PH, MathF.Max(left, p.Height), Desk);
        for (var y = 24f; y < p.Height; y += 48)
            for (var x = 12 + y % 96 / 2; x < p.Width; x += 48)
                if (y < top - 24 || y > low + 16) p.Rect(x, y, 8, 8, DeskDot);
        Around(p, left, top, ComicStage.PW, ComicStage.PH, 8, Ink);
        Around(p, left - 2, top - 2, ComicStage.PW + 4, ComicStage.PH + 4, 6, Paper);
    }

    /// <summary>A frame around an area, cut off at the painter's edges.</summary>
    private static void Around(UiPainter p, float x, float y, float w, float h, float wide, Color c)
    {
        float left = MathF.Max(0, x - wide), top = MathF.Max(0, y - wide), right = MathF.Min(p.Width, x + w + wide), low = MathF.Min(p.Height, y + h + wide);
        p.Rect(left, top, right - left, y - top, c);
        p.Rect(left, y + h, right - left, low - y - h, c);
        p.Rect(left, y, x - left, h, c);
        p.Rect(x + w, y, right - x - w, h, c);
    }

    private static void PaintArrows(UiPainter p)
    {
        for (var x = 0; x <= 12; x += 12)
            for (var i = 0; i < 5; i++) p.Rect(x + (i < 3 ? i : 4 - i) * 3, 2 + i * 3.4f, 4, 4, Skip);
    }

    private static void PaintPaw(UiPainter p)
    {
        p.Ellipse(18, 22, 11, 9, 0, Hint);
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(5, 13), (13, 6), (23, 6), (31, 13)]) p.Ellipse(x, y, 4, 5, 0, Hint);
    }

    private static void PaintWindow(UiPainter p)
    {
        p.Rect(0, 0, p.Width, p.Height, WindowEdge);
        p.Rect(3, 3, p.Width - 6, p.Height - 6, WindowFill);
        p.Rect(3, 3, p.Width - 6, 28, WindowEdge.Shade(0.55f));
        p.Rect(3, 31, p.Width - 6, 3, WindowEdge);
        p.Ellipse(19, 20, 6, 5, 0, WindowEdge.Shade(1.5f));
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(11, 14), (16, 10), (22, 10), (27, 14)]) p.Ellipse(x, y, 2, 3, 0, WindowEdge.Shade(1.5f));
        for (var corner = 0; corner < 4; corner++)
        {
            var (right, low) = (corner % 2 == 1, corner > 1);
            p.Rect(right ? p.Width - 12 : -6, low ? p.Height + 2 : -6, 18, 4, Paper);
            p.Rect(right ? p.Width + 2 : -6, low ? p.Height - 12 : -6, 4, 18, Paper);
        }
    }

    private static void PaintDots(UiPainter p)
    {
        for (var x = 0; x < p.Width; x += 10) p.Rect(x, 0, 5, 3, WindowEdge);
    }
}
