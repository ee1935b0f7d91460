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
/// Builds the pages of comics: speech bubbles, captions, sound words and small pictures. The parameters x and y are the centre of such a part.
/// They are in design pixels from the upper left corner of the page. "startTime" is when the part appears, in seconds after its panel appeared.
/// Bubbles adapt to the length of their text in any language and stay within the page.
/// </summary>
public static class ComicPage
{
    /// <summary>Draws comics above the game's screens, but below the fade between scenes.</summary>
    private const int CanvasOrder = 700;

    private const float PageWidthPx = 750;
    private const float PageHeightPx = 1334;
    /// <summary>Texts and bubbles stay between these x coordinates.</summary>
    private const float MinTextX = 38, MaxTextX = 712;
    private const float TextSizePx = 27;

    private static readonly Color Ink = Color.Parse("#3d2a3a"), PaperColor = Color.Parse("#fffaf0"), BackgroundColor = Color.Parse("#1d1524"),
        BackgroundDotColor = Color.Parse("#2a2032"), HintColor = Color.Parse("#ffe6bd"), SkipColor = Color.Parse("#b9a9c4"),
        VoiceColor = Color.Parse("#eadcff"), WindowFillColor = Color.Parse("#14304a"), WindowEdgeColor = Color.Parse("#4f9fc8"),
        GlitchColor = Color.Parse("#ff9ac0");

    public static SceneObject BuildComic(ComicPlayer player, ComicStage stage, params UiRect[] panels)
    {
        (player.stage, player.cuts, player.group) = (stage, panels, new FadeGroup());
        player.view = TextureArea().PlaceAt(375, 661, ComicStage.PictureWidth, ComicStage.PictureHeight);
        player.skip = Row(gap: 12, pad: (20, 0), align: Align.MiddleRight).PlaceAt(610, 48, 240, 72).WithChildren(
            Text(26, SkipColor, bold: false).WithKey("ui_comic_skip"),
            Layer("Arrows").Size(26, 20).WithComponent(new UiPaint { Painter = PaintSkipArrows })).MakeButton();
        player.hint = Row(gap: 12, align: Align.MiddleCentre).PlaceAt(375, 1274, 500, 48).WithChildren(
            Layer("Paw").Size(36, 32).WithComponent(new UiPaint { Painter = PaintPaw }),
            Text(26, HintColor, bold: false).WithKey("ui_comic_hint")).Area;
        // Ignore the first taps, because they were meant for the screen before the comic. Do so only briefly, because a tap only continues the text.
        player.earlyTapBlocker = EarlyTapBlocker.Create(tapOnlyContinuesText: true);
        return Layer("Comic").WithComponent(new Canvas { DrawOrder = CanvasOrder }).WithComponent(player.group).WithChildren(
            ColorArea(Color.Clear).FillParent(),
            Layer("Background").FillParent().WithComponent(new UiPaint { Painter = PaintBackground }),
            Layer("Page").Pin(Align.MiddleCentre, 0, 0, PageWidthPx, PageHeightPx)
                .WithChildren(player.view).WithChildren(panels).WithChildren(player.skip, player.hint),
            player.earlyTapBlocker).AddComponent(player).Object;
    }

    /// <summary>Builds the texts and small pictures of one panel.</summary>
    public static UiRect Panel(params ReadOnlySpan<UiNode> words) => Layer("Cut").FillParent().WithChildren(words);

    /// <summary>A speech bubble. Its tail points to (tailX, tailY). Without these it has no tail.</summary>
    public static UiNode SpeechBubble(string key, float startTime, float x, float y, float? tailX = null, float? tailY = null, float width = 290) =>
        Bubble(ComicBubble.Shape.Round, key, startTime, x, y, tailX, tailY, width);

    /// <summary>A speech bubble with a jagged edge, for shouts.</summary>
    public static UiNode ShoutBubble(string key, float startTime, float x, float y, float? tailX = null, float? tailY = null, float width = 300) =>
        Bubble(ComicBubble.Shape.Shout, key, startTime, x, y, tailX, tailY, width);

    /// <summary>The words of a speaker who can't be seen.</summary>
    public static UiNode OffscreenVoiceBubble(string key, float startTime, float x, float y, float width = 380) =>
        Bubble(ComicBubble.Shape.Voice, key, startTime, x, y, tailX: null, tailY: null, width);

    /// <summary>A caption: the words of the narrator.</summary>
    public static UiNode Caption(string key, float startTime, float x, float y, float width = 360) =>
        Bubble(ComicBubble.Shape.Box, key, startTime, x, y, tailX: null, tailY: null, width);

    /// <summary>A sound word in large letters, such as a crash.</summary>
    /// <param name="degrees">Rotation in degrees, anticlockwise.</param>
    public static UiNode SoundWord(string key, float startTime, float x, float y, float size, string color, float degrees = 8, bool hasStar = false)
    {
        var line = new IntroLine { kind = IntroLine.Kind.Sfx, at = startTime, group = new FadeGroup() };
        // The same text with a wider outline is drawn behind the text, so that the letters have two outlines.
        line.outlineText = MakeLabel(Ink, new TextOutline(Ink, 0.3f));
        line.text = MakeLabel(Color.Parse(color), new TextOutline(PaperColor, 0.13f));
        var (w, h) = (line.text.PreferredWidth + size * 0.6f, size * 1.3f);
        var area = Layer("Sound").PlaceAt(KeepOnPage(x, w), y, w, h);
        if (hasStar)
        {
            area.WithChildren(Layer("Burst").Pin(Align.MiddleCentre, 0, 0, w * 1.12f, h * 1.9f)
                .WithComponent(new ComicBubble { shape = ComicBubble.Shape.Star }));
        }
        area.WithChildren(line.outlineText.FillParent(), line.text.FillParent()).WithComponent(line.group);
        area.Object.RotationDegrees = degrees;
        return area.AddComponent(line).Area;

        Label MakeLabel(Color c, TextOutline outline) => Text(size, c, Loc.Get(key), Align.MiddleCentre).Configure(l => l.Outline = outline);
    }

    /// <summary>A small picture that fades in and rises.</summary>
    public static UiNode SmallPicture(string sprite, float startTime, float x, float y, float size, float fadeSeconds = 0.3f, float risePx = 14)
    {
        var mark = new IntroMark { at = startTime, fadeSec = fadeSeconds, rise = risePx, group = new FadeGroup() };
        return Kit.AtlasIcon(sprite, size).PlaceAt(x, y, size, size).WithComponent(mark.group).AddComponent(mark).Area;
    }

    /// <summary>The status window that describes the hero. Its rows appear one after the other.</summary>
    public static UiNode StatusWindow(float startTime, float x, float y, float width, float secondsPerRow, params ReadOnlySpan<string> keys)
    {
        const float rowHeight = 56, headHeight = 34;
        var height = headHeight + rowHeight * keys.Length + 26;
        var window = new IntroStatWin { at = startTime, shake = true, group = new FadeGroup() };
        var area = Layer("Window").PlaceAt(x, y, width, height).WithComponent(new UiPaint { Painter = PaintStatusWindow })
            .WithComponent(window.group);
        var rows = new List<IntroStatWin.Row>();
        for (var i = 0; i < keys.Length; i++)
        {
            var textTime = 0.35f + i * secondsPerRow;
            // A dotted line separates each text from the one above it, and appears a little earlier.
            if (i > 0)
            {
                var line = Layer("Line").Pin(Align.UpperLeft, 30, headHeight + 6 + i * rowHeight, width - 60, 3)
                    .WithComponent(new UiPaint { Painter = PaintDottedLine }).StartHidden();
                area.WithChildren(line);
                rows.Add(new IntroStatWin.Row { line = line, at = textTime - 0.1f });
            }
            // Some texts contain "■" for letters that can't be read. The window shows these texts as distorted by noise.
            var isDistorted = Loc.Get(keys[i]).Contains('■');
            var text = Text(TextSizePx, isDistorted ? GlitchColor : PaperColor, bold: false)
                .Pin(Align.UpperLeft, 30, headHeight + 12 + i * rowHeight, width - 60, rowHeight - 8);
            area.WithChildren(text);
            rows.Add(new IntroStatWin.Row { text = text, key = keys[i], at = textTime, glitch = isDistorted });
        }
        window.rows = [.. rows];
        return area.AddComponent(window).Area;
    }

    private static UiNode Bubble(ComicBubble.Shape shape, string key, float startTime, float x, float y, float? tailX, float? tailY, float width)
    {
        var color = shape == ComicBubble.Shape.Voice ? VoiceColor : Ink;
        var text = Text(shape == ComicBubble.Shape.Box ? TextSizePx - 2 : TextSizePx, color, Loc.Get(key), Align.MiddleCentre);
        text.LineGapPercentOfEm = 6;
        var size = WrapEvenly(text, width) + (shape switch
        {
            ComicBubble.Shape.Shout => new Vector2(56, 44),
            ComicBubble.Shape.Box => new Vector2(36, 22),
            _ => new Vector2(50, 34),
        });
        var spikesWidth = shape == ComicBubble.Shape.Shout ? 26 : 0;
        x = KeepOnPage(x, size.X + spikesWidth);
        var kind = shape == ComicBubble.Shape.Box ? IntroLine.Kind.Narration : IntroLine.Kind.Bubble;
        var line = new IntroLine { kind = kind, at = startTime, text = text, group = new FadeGroup() };
        // ComicBubble wants the position of the tail relative to the bubble's centre, with y pointing up. On the page, y points down.
        Vector2? tail = tailX is { } pageX && tailY is { } pageY ? new Vector2(pageX - x, y - pageY) : null;
        return Layer("Bubble").PlaceAt(x, y, size.X, size.Y)
            .WithComponent(new ComicBubble { shape = shape, tailTipFromCentre = tail }).WithComponent(line.group)
            .WithChildren(text.FillParent((16, 0))).AddComponent(line).Area;
    }

    /// <summary>Wraps a long text into lines of similar length. Returns the size of the text.</summary>
    private static Vector2 WrapEvenly(Label text, float width)
    {
        // Add 2 design pixels for rounding errors. Otherwise the last word could wrap.
        if (text.PreferredWidth <= width) return new Vector2(text.PreferredWidth + 2, text.GetHeightAtWidth(width));
        text.IsWrapped = true;
        var height = text.GetHeightAtWidth(width);
        // Make the text narrower as long as that doesn't add a line.
        while (text.GetHeightAtWidth(width - 6) <= height) width -= 6;
        return new Vector2(width + 2, height);
    }

    private static float KeepOnPage(float x, float width) => Math.Clamp(x, MinTextX + width / 2, MathF.Max(MaxTextX - width / 2, MinTextX + width / 2));

    private static T PlaceAt<T>(this T piece, float x, float y, float w, float h) where T : Component
    {
        var area = piece.Object.GetOrAdd<UiRect>();
        area.SetAnchors(new Vector2(0, 1), new Vector2(0, 1), new Vector2(0.5f));
        (area.Position, area.Size, area.IsIgnoredByLayout) = (new Vector2(x, -y), new Vector2(w, h), true);
        return piece;
    }

    /// <summary>
    /// Paints the background around the picture. The area behind the picture stays empty, because nobody would see it, and filling
    /// so many pixels in each frame would be slow.
    /// </summary>
    private static void PaintBackground(UiPainter p)
    {
        float left = (p.Width - ComicStage.PictureWidth) / 2, top = (p.Height - PageHeightPx) / 2 + ComicStage.PictureTop;
        var bottom = top + ComicStage.PictureHeight;
        // The background is a frame around the picture. It is so thick that it reaches the edges of the screen.
        PaintFrame(p, left, top, ComicStage.PictureWidth, ComicStage.PictureHeight, thickness: MathF.Max(left, p.Height), BackgroundColor);
        // Dots above and below the picture, 48 design pixels apart. Every other row is shifted by half of this distance.
        for (var y = 24f; y < p.Height; y += 48)
        {
            var isShiftedRow = y % 96 != 24;
            for (var x = isShiftedRow ? 48f : 24f; x < p.Width; x += 48)
                if (y < top - 24 || y > bottom + 16) p.Rect(x, y, 8, 8, BackgroundDotColor);
        }
        // Paint a dark frame, 8 design pixels thick. Then cover all but its inner 2 with a frame in the colour of paper.
        PaintFrame(p, left, top, ComicStage.PictureWidth, ComicStage.PictureHeight, thickness: 8, Ink);
        PaintFrame(p, left - 2, top - 2, ComicStage.PictureWidth + 4, ComicStage.PictureHeight + 4, thickness: 6, PaperColor);
    }

    /// <summary>Paints a frame around an area. Parts beyond the edges of the page are cut off.</summary>
    private static void PaintFrame(UiPainter p, float x, float y, float w, float h, float thickness, Color color)
    {
        float outerLeft = MathF.Max(0, x - thickness), outerTop = MathF.Max(0, y - thickness);
        float outerRight = MathF.Min(p.Width, x + w + thickness), outerBottom = MathF.Min(p.Height, y + h + thickness);
        p.Rect(outerLeft, outerTop, outerRight - outerLeft, y - outerTop, color);
        p.Rect(outerLeft, y + h, outerRight - outerLeft, outerBottom - y - h, color);
        p.Rect(outerLeft, y, x - outerLeft, h, color);
        p.Rect(x + w, y, outerRight - x - w, h, color);
    }

    /// <summary>Paints two arrows that point to the right, for the button that skips the comic.</summary>
    private static void PaintSkipArrows(UiPainter p)
    {
        for (var x = 0; x <= 12; x += 12)
            for (var i = 0; i < 5; i++) p.Rect(x + (i < 3 ? i : 4 - i) * 3, 2 + i * 3.4f, 4, 4, SkipColor);
    }

    /// <summary>Paints a paw with four toes, for the hint that a tap continues the comic.</summary>
    private static void PaintPaw(UiPainter p)
    {
        p.Ellipse(18, 22, 11, 9, rotation: 0, HintColor);
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(5, 13), (13, 6), (23, 6), (31, 13)]) p.Ellipse(x, y, 4, 5, rotation: 0, HintColor);
    }

    private static void PaintStatusWindow(UiPainter p)
    {
        p.Rect(0, 0, p.Width, p.Height, WindowEdgeColor);
        p.Rect(3, 3, p.Width - 6, p.Height - 6, WindowFillColor);
        p.Rect(3, 3, p.Width - 6, 28, WindowEdgeColor.Shade(0.55f));
        p.Rect(3, 31, p.Width - 6, 3, WindowEdgeColor);
        // A paw print in the window's head.
        var brightColor = WindowEdgeColor.Shade(1.5f);
        p.Ellipse(19, 20, 6, 5, rotation: 0, brightColor);
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(11, 14), (16, 10), (22, 10), (27, 14)]) p.Ellipse(x, y, 2, 3, rotation: 0, brightColor);
        // A bracket at each corner.
        for (var corner = 0; corner < 4; corner++)
        {
            var (right, low) = (corner % 2 == 1, corner > 1);
            p.Rect(right ? p.Width - 12 : -6, low ? p.Height + 2 : -6, 18, 4, PaperColor);
            p.Rect(right ? p.Width + 2 : -6, low ? p.Height - 12 : -6, 4, 18, PaperColor);
        }
    }

    private static void PaintDottedLine(UiPainter p)
    {
        for (var x = 0; x < p.Width; x += 10) p.Rect(x, 0, 5, 3, WindowEdgeColor);
    }
}
