using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Text;

// Drawing: turns the lines into quads.
public sealed partial class TextBlock
{
    // Height of the middle of capital letters and inline images above the baseline.
    internal const float MiddleAboveBaselineInEms = 0.35f;

    // After this many frames without a change of its scale, the letters of a text are painted for the new scale.
    private const int StableFramesUntilRepaint = 10;

    private TextQuad[] quads = [];
    private int quadCount, glyphImagesVersion;

    // Pixels per unit of the text: the scale for which its letters were painted, and the scale when it was last drawn.
    private float letterImageScale, lastDrawnScale;
    private Vector2? lastOrigin;
    private int lastDrawnFrame, framesWithSameScale;
    private bool isStandingStill = true;

    /// <param name="matrix">Transforms the text's box, whose lower left corner is the origin.</param>
    /// <param name="alpha">Opacity in addition to the text's own.</param>
    public void Draw(DrawList list, in Matrix3x2 matrix, float alpha = 1)
    {
        alpha *= Color.A;
        // Written like this, the conditions are also true for numbers that aren't valid (NaN).
        if (!(alpha > 0) || Text.Length == 0 || !(list.ViewUnitsPerPixel > 0)) return;
        ChooseLetterImageScale(matrix, list);
        if (!(letterImageScale > 0)) return;
        EnsureLaidOut();
        // The quads of the last frame are used again, unless the text has changed or the sheets have lost images of letters.
        if (!hasQuads || glyphImagesVersion != GlyphSheets.ImagesVersion) MakeQuads();
        // On whole pixels, letters are sharper. But a moving text would jump from pixel to pixel.
        var exact = isStandingStill ? MoveToWholePixels(matrix, list) : matrix;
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
            if (quad.Texture == null) list.DrawRectangle(quad.AreaPx, exact, color);
            else list.DrawTexture(quad.Texture, quad.Uv, quad.AreaPx, exact, color);
        }
    }

    private void ChooseLetterImageScale(in Matrix3x2 matrix, DrawList list)
    {
        // A text with a shadow calls this twice in a frame. Only the first call counts.
        if (lastDrawnFrame == Clock.FrameCount && letterImageScale > 0) return;
        lastDrawnFrame = Clock.FrameCount;
        // The scale is the number of screen pixels for each unit of the text. DetectMovement counts for how many frames it has been the same.
        var scale = MathF.Sqrt(MathF.Abs(matrix.GetDeterminant())) / list.ViewUnitsPerPixel;
        DetectMovement(scale, origin: (matrix.Translation - list.View.Min) / list.ViewUnitsPerPixel);
        // While a text grows or shrinks, its letters keep their images and are only stretched. When its scale stays the same for some frames,
        // they are painted again for that scale.
        var newScale = letterImageScale;
        if (letterImageScale == 0) newScale = GetLetterImageScaleForNewText(scale);
        else if (framesWithSameScale >= StableFramesUntilRepaint) newScale = scale;
        if (MathF.Abs(newScale - letterImageScale) <= letterImageScale * 0.001f) return;
        letterImageScale = newScale;
        // The letters must be painted again in the new size.
        hasQuads = false;
    }

    // Finds out whether scale and position have changed since the text was last drawn. A new text counts as standing still.
    private void DetectMovement(float scale, Vector2 origin)
    {
        framesWithSameScale = MathF.Abs(scale - lastDrawnScale) < scale * 0.001f ? framesWithSameScale + 1 : 0;
        isStandingStill = lastOrigin is not { } last || Vector2.DistanceSquared(origin, last) < 0.0001f;
        lastDrawnScale = scale;
        lastOrigin = origin;
    }

    // Returns the scale at which to paint the letters of a new text. The text may still be popping up, and soon reach the usual scale,
    // Screen.PixelsPerDesignPixel. So return that, unless the text is much smaller or larger.
    private static float GetLetterImageScaleForNewText(float drawnScale) =>
        drawnScale > Screen.PixelsPerDesignPixel / 3 && drawnScale < Screen.PixelsPerDesignPixel * 3 ? Screen.PixelsPerDesignPixel : drawnScale;

    private Matrix3x2 MoveToWholePixels(in Matrix3x2 matrix, DrawList list)
    {
        // Letters are sharpest exactly as they were painted: on whole pixels, at the same scale and not rotated.
        var exactScale = letterImageScale * list.ViewUnitsPerPixel;
        var isRotated = matrix.M12 != 0 || matrix.M21 != 0;
        // M11 is the horizontal scale, and M22 the vertical one.
        var hasOtherScale = MathF.Abs(matrix.M11 - exactScale) > exactScale * 0.002f || MathF.Abs(matrix.M22 - exactScale) > exactScale * 0.002f;
        if (isRotated || hasOtherScale) return matrix;
        // Convert the position to pixels, round it, and convert it back.
        var origin = (matrix.Translation - list.View.Min) / list.ViewUnitsPerPixel;
        origin = new Vector2(MathF.Floor(origin.X + 0.5f), MathF.Floor(origin.Y + 0.5f));
        origin = list.View.Min + origin * list.ViewUnitsPerPixel;
        return new Matrix3x2(exactScale, 0, 0, exactScale, origin.X, origin.Y);
    }

    private void MakeQuads()
    {
        // Painting a letter may remove the images of other letters, even of this text. In this case, begin again. After three
        // tries a few letters may be missing, but only until the next frame.
        const int maxTries = 3;
        for (var tries = 0; tries < maxTries; tries++)
        {
            glyphImagesVersion = GlyphSheets.ImagesVersion;
            quadCount = 0;
            AddHighlights();
            if (Outline.WidthInEms > 0 && Outline.Color.A > 0) AddLetters(isOutline: true);
            AddLetters(isOutline: false);
            var hasLostImages = glyphImagesVersion != GlyphSheets.ImagesVersion;
            if (!hasLostImages) break;
        }
        hasQuads = true;
    }

    private void AddHighlights()
    {
        var charactersLeft = VisibleCharacterCount;
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++)
        {
            ref var line = ref lines[lineIndex];
            for (var i = line.FirstItemIndex; i < line.EndItemIndex; i++)
            {
                ref var item = ref items[i];
                // A gap is empty space from a <space> tag. It doesn't count as a character.
                if (item.Kind != TextItemKind.Gap)
                {
                    if (charactersLeft <= 0) return;
                    charactersLeft--;
                }
                if (item.HighlightColor.A == 0 || item.Kind == TextItemKind.Break) continue;
                var start = RoundToPixel(line.Left + item.LeftInLine);
                var end = RoundToPixel(line.Left + item.LeftInLine + item.AdvanceWidth);
                var bottom = RoundToPixel(line.Baseline - (NaturalLineHeightInEms - AscentInEms) * item.FontSize);
                var top = RoundToPixel(line.Baseline + AscentInEms * item.FontSize);
                var color = item.HighlightColor.ToColor();
                if (!ExtendLastHighlight(color, start, end, bottom))
                    AddQuad(TextQuadKind.Coloured, texture: null, uv: default, Rect.FromEdges(start, bottom, end, top), color);
            }
        }
    }

    // Neighbouring highlights must be one quad, because seams would be visible.
    private bool ExtendLastHighlight(Color color, float start, float end, float bottom)
    {
        if (quadCount == 0) return false;
        ref var last = ref quads[quadCount - 1];
        if (last.Color != color || last.AreaPx.Right != start || last.AreaPx.Bottom != bottom) return false;
        last.AreaPx = last.AreaPx with { Width = end - last.AreaPx.X };
        return true;
    }

    private void AddLetters(bool isOutline)
    {
        var charactersLeft = VisibleCharacterCount;
        for (var lineIndex = 0; lineIndex < lineCount; lineIndex++)
        {
            ref var line = ref lines[lineIndex];
            for (var i = line.FirstItemIndex; i < line.EndItemIndex; i++)
            {
                ref var item = ref items[i];
                // A gap is empty space from a <space> tag. It doesn't count as a character.
                if (item.Kind != TextItemKind.Gap)
                {
                    if (charactersLeft <= 0) return;
                    charactersLeft--;
                }
                if (item.Kind == TextItemKind.Glyph) AddLetter(line, item, isOutline);
                else if (item.Sprite is { } sprite && !isOutline) AddSprite(line, item, sprite);
            }
        }
    }

    private void AddLetter(in TextLine line, in TextItem item, bool isOutline)
    {
        // Get the letter's image. It is painted once for each size, outline and position between two pixels, and then used again. These values
        // are rounded to quarters and eighths of a pixel, so that few images are needed.
        var sizePx = item.FontSize * letterImageScale;
        var sizeInQuarters = (ushort)MathF.Round(sizePx * 4);
        var (wholePixelX, shiftInQuarters) = RoundLetterPosition((line.Left + item.LeftInLine) * letterImageScale, sizePx);
        var outlineInEighths = isOutline ? Math.Max((int)MathF.Round(Outline.WidthInEms * sizePx * 8), 1) : 0;
        // Large bold letters look thin beside small ones, so paint them thicker than in their font. Without a bold design, the letters of a bold
        // text have been thickened already.
        const float minLargeFontSize = 24;
        var isExtraBold = item.FontSize >= minLargeFontSize && item.Glyph!.Face.HasBoldDesign;
        var key = new GlyphKey(item.Glyph!, sizeInQuarters, (byte)shiftInQuarters, (ushort)outlineInEighths, isExtraBold);
        var image = GlyphSheets.GetImage(key);
        if (image.Sheet == null) return;

        // Place the image, and convert its area from pixels to units of the text.
        var corner = new Vector2(wholePixelX, MathF.Round(line.Baseline * letterImageScale)) + image.AreaFromOriginPx.Min;
        var area = new Rect(corner.X / letterImageScale, corner.Y / letterImageScale, image.AreaFromOriginPx.Width / letterImageScale,
            image.AreaFromOriginPx.Height / letterImageScale);
        if (isOutline) AddQuad(TextQuadKind.Outline, image.Sheet.Texture, image.Uv, area, Outline.Color);
        else AddQuad(item.HasTint ? TextQuadKind.Coloured : TextQuadKind.Letter, image.Sheet.Texture, image.Uv, area, item.Tint.ToColor());
    }

    private static (int Pixel, int ShiftInQuarters) RoundLetterPosition(float x, float fontSizePx)
    {
        // A letter may begin between two pixels. But each shift needs its own image of the letter, so only a few are possible.
        var positionsPerPixel = GetSubpixelPositionCount(fontSizePx);
        var position = (int)MathF.Floor(x * positionsPerPixel + 0.5f);
        var pixel = (int)MathF.Floor((float)position / positionsPerPixel);
        return (pixel, (position - pixel * positionsPerPixel) * 4 / positionsPerPixel);
    }

    // The larger the letters, the less it shows when one isn't exactly in its place.
    private static int GetSubpixelPositionCount(float fontSizePx)
    {
        if (fontSizePx < 30) return 4;
        return fontSizePx < 60 ? 2 : 1;
    }

    private void AddSprite(in TextLine line, in TextItem item, Sprite sprite)
    {
        var size = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var uv = new Rect(sprite.Area.X / size.X, sprite.Area.Y / size.Y, sprite.Area.Width / size.X, sprite.Area.Height / size.Y);
        var bottom = RoundToPixel(line.Baseline + (MiddleAboveBaselineInEms - 0.5f) * item.FontSize);
        var area = new Rect(RoundToPixel(line.Left + item.LeftInLine), bottom, item.AdvanceWidth, item.FontSize);
        AddQuad(TextQuadKind.Coloured, sprite.Texture, uv, area, Color.White);
    }

    private float RoundToPixel(float value) => MathF.Round(value * letterImageScale) / letterImageScale;

    private void AddQuad(TextQuadKind kind, Texture? texture, Rect uv, Rect area, Color color)
    {
        if (quadCount == quads.Length) Array.Resize(ref quads, Math.Max(quadCount * 2, Math.Min(itemCount, 64)));
        quads[quadCount++] = new TextQuad { Kind = kind, Texture = texture, Uv = uv, AreaPx = area, Color = color };
    }
}
