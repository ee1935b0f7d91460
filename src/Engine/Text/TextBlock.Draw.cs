using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Text;

// Drawing: turns the lines into quads. Letters are painted for the size at which the text comes to rest. While the text zooms or pops
// up, the finished quads are scaled.
public sealed partial class TextBlock
{
    // Height of the middle of capital letters and inline images above the baseline, in ems.
    internal const float MiddleHeight = 0.35f;

    // A text has come to rest at a new size after this many frames without change.
    private const int FramesUntilRest = 10;

    private TextQuad[] quads = [];
    private int quadCount, sheetGeneration;

    // Pixels per unit of the text: for which the letters were painted, and when the text was last drawn.
    private float paintedScale, lastScale;
    private Vector2 lastOrigin = new(float.NaN);
    private int lastFrame, steadyFrames;
    private bool isStill = true;

    /// <summary>Draws the text.</summary>
    /// <param name="list">Receives the quads.</param>
    /// <param name="place">Transforms the text's box, whose lower left corner is the origin.</param>
    /// <param name="alpha">Opacity in addition to the text's own.</param>
    public void Draw(DrawList list, in Matrix3x2 place, float alpha = 1)
    {
        alpha *= Color.A;
        if (!(alpha > 0) || Text.Length == 0 || !(list.PixelSize > 0)) return;
        UpdateScale(place, list);
        if (!(paintedScale > 0)) return;
        EnsurePlaced();
        if (!hasQuads || sheetGeneration != GlyphSheets.Generation) MakeQuads();
        var exact = isStill ? MoveToWholePixels(place, list) : place;
        for (var i = 0; i < quadCount; i++)
        {
            ref var quad = ref quads[i];
            var color = quad.Kind switch
            {
                TextQuadKind.Letter => Color.WithAlpha(alpha),
                // Fade the outline faster than the letters. Otherwise it would show through half-transparent letters.
                TextQuadKind.Outline => quad.Color.Fade(alpha * alpha),
                _ => quad.Color.Fade(alpha),
            };
            if (quad.Texture == null) list.Rectangle(quad.Area, exact, color);
            else list.Picture(quad.Texture, quad.Uv, quad.Area, exact, color);
        }
    }

    // Finds out whether size and position have changed since the last frame, and chooses the size for which letters are painted.
    private void UpdateScale(in Matrix3x2 place, DrawList list)
    {
        // A text with a shadow is drawn twice in a frame, which counts only once.
        if (lastFrame == Clock.FrameCount && paintedScale > 0) return;
        lastFrame = Clock.FrameCount;
        var scale = MathF.Sqrt(MathF.Abs(place.GetDeterminant())) / list.PixelSize;
        var origin = (place.Translation - list.View.Min) / list.PixelSize;
        steadyFrames = MathF.Abs(scale - lastScale) < scale * 0.001f ? steadyFrames + 1 : 0;
        isStill = float.IsNaN(lastOrigin.X) || Vector2.DistanceSquared(origin, lastOrigin) < 0.0001f;
        lastScale = scale;
        lastOrigin = origin;
        var newScale = paintedScale;
        if (paintedScale == 0) newScale = GetFirstScale(scale);
        else if (steadyFrames >= FramesUntilRest) newScale = scale;
        if (MathF.Abs(newScale - paintedScale) <= paintedScale * 0.001f) return;
        paintedScale = newScale;
        hasQuads = false;
    }

    // Returns the scale for a text that is drawn for the first time. A text that is still popping up will rest at the normal scale.
    private static float GetFirstScale(float scale) =>
        scale > Screen.Scale / 3 && scale < Screen.Scale * 3 ? Screen.Scale : scale;

    // Moves a text that stands still to whole pixels, so that it is as sharp as its letters were painted.
    private Matrix3x2 MoveToWholePixels(in Matrix3x2 place, DrawList list)
    {
        var unit = paintedScale * list.PixelSize;
        if (place.M12 != 0 || place.M21 != 0) return place;
        if (MathF.Abs(place.M11 - unit) > unit * 0.002f || MathF.Abs(place.M22 - unit) > unit * 0.002f) return place;
        var origin = (place.Translation - list.View.Min) / list.PixelSize;
        origin = new Vector2(MathF.Floor(origin.X + 0.5f), MathF.Floor(origin.Y + 0.5f));
        origin = list.View.Min + origin * list.PixelSize;
        return new Matrix3x2(unit, 0, 0, unit, origin.X, origin.Y);
    }

    private void MakeQuads()
    {
        // Painting a letter may remove other letters from the sheets, even letters of this text. Then try again.
        for (var tries = 0; tries < 3; tries++)
        {
            if (tries > 0 && sheetGeneration == GlyphSheets.Generation) break;
            sheetGeneration = GlyphSheets.Generation;
            quadCount = 0;
            AddHighlights();
            if (Outline.Width > 0 && Outline.Color.A > 0) AddLetters(true);
            AddLetters(false);
        }
        hasQuads = true;
    }

    private void AddHighlights()
    {
        var charactersLeft = VisibleCharacterCount;
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++)
        {
            ref var line = ref lines[lineIndex];
            for (var i = line.First; i < line.End; i++)
            {
                ref var item = ref items[i];
                if (item.Kind != TextItemKind.Gap)
                {
                    if (charactersLeft <= 0) return;
                    charactersLeft--;
                }
                if (item.Highlight.A == 0 || item.Kind == TextItemKind.Break) continue;
                var start = RoundToPixel(line.Left + item.X);
                var end = RoundToPixel(line.Left + item.X + item.Advance);
                var bottom = RoundToPixel(line.Baseline - (NaturalLineHeight - Ascent) * item.FontSize);
                var top = RoundToPixel(line.Baseline + Ascent * item.FontSize);
                var color = item.Highlight.ToColor();
                if (!ExtendLastHighlight(color, start, end, bottom))
                    AddQuad(TextQuadKind.Coloured, null, default, Rect.FromEdges(start, bottom, end, top), color);
            }
        }
    }

    // Neighbouring highlights must be one quad, because seams would be visible.
    private bool ExtendLastHighlight(Color color, float start, float end, float bottom)
    {
        if (quadCount == 0) return false;
        ref var last = ref quads[quadCount - 1];
        if (last.Color != color || last.Area.Right != start || last.Area.Bottom != bottom) return false;
        last.Area = last.Area with { Width = end - last.Area.X };
        return true;
    }

    private void AddLetters(bool isOutline)
    {
        var charactersLeft = VisibleCharacterCount;
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++)
        {
            ref var line = ref lines[lineIndex];
            for (var i = line.First; i < line.End; i++)
            {
                ref var item = ref items[i];
                if (item.Kind != TextItemKind.Gap)
                {
                    if (charactersLeft <= 0) return;
                    charactersLeft--;
                }
                if (item.Kind == TextItemKind.Glyph) AddLetter(line, item, isOutline);
                else if (item.Sprite is { } picture && !isOutline) AddSprite(line, item, picture);
            }
        }
    }

    // From this font size on, letters are made heavier: large letters look thin beside small ones of the same weight.
    private const float HeavyFontSize = 24;

    private void AddLetter(in TextLine line, in TextItem item, bool isOutline)
    {
        // Letters may begin between two pixels. Each of these steps needs an image of its own.
        var size = item.FontSize * paintedScale;
        var stepsPerPixel = GetStepsPerPixel(size);
        var x = (line.Left + item.X) * paintedScale;
        var step = (int)MathF.Floor(x * stepsPerPixel + 0.5f);
        var pixel = (int)MathF.Floor((float)step / stepsPerPixel);
        var quarters = (step - pixel * stepsPerPixel) * 4 / stepsPerPixel;

        var outlineWidth = isOutline ? Math.Max((int)MathF.Round(Outline.Width * size * 8), 1) : 0;
        var isHeavy = item.FontSize >= HeavyFontSize && item.Glyph!.Face.HasBoldDesign;
        var key = new GlyphKey(item.Glyph!, (ushort)MathF.Round(size * 4), (byte)quarters, (ushort)outlineWidth, isHeavy);
        var image = GlyphSheets.GetImage(key);
        if (image.Sheet == null) return;

        var corner = new Vector2(pixel, MathF.Round(line.Baseline * paintedScale)) + image.Area.Min;
        var area = new Rect(corner.X / paintedScale, corner.Y / paintedScale, image.Area.Width / paintedScale, image.Area.Height / paintedScale);
        if (isOutline) AddQuad(TextQuadKind.Outline, image.Sheet.Texture, image.Uv, area, Outline.Color);
        else AddQuad(item.HasTint ? TextQuadKind.Coloured : TextQuadKind.Letter, image.Sheet.Texture, image.Uv, area, item.Tint.ToColor());
    }

    // The larger the letters, the less it shows when one isn't exactly in its place.
    private static int GetStepsPerPixel(float size)
    {
        if (size < 30) return 4;
        return size < 60 ? 2 : 1;
    }

    private void AddSprite(in TextLine line, in TextItem item, Sprite picture)
    {
        var size = new Vector2(picture.Texture.Width, picture.Texture.Height);
        var uv = new Rect(picture.Area.X / size.X, picture.Area.Y / size.Y, picture.Area.Width / size.X, picture.Area.Height / size.Y);
        var bottom = RoundToPixel(line.Baseline + (MiddleHeight - 0.5f) * item.FontSize);
        var area = new Rect(RoundToPixel(line.Left + item.X), bottom, item.Advance, item.FontSize);
        AddQuad(TextQuadKind.Coloured, picture.Texture, uv, area, Color.White);
    }

    private float RoundToPixel(float value) => MathF.Round(value * paintedScale) / paintedScale;

    private void AddQuad(TextQuadKind kind, Texture? texture, Rect uv, Rect area, Color color)
    {
        if (quadCount == quads.Length) Array.Resize(ref quads, Math.Max(quadCount * 2, Math.Min(itemCount, 64)));
        quads[quadCount++] = new TextQuad { Kind = kind, Texture = texture, Uv = uv, Area = area, Color = color };
    }
}
