using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Text;

// From lines to quads. Letters are made for the size at which the text rests; zooms and pops scale finished quads.
public sealed partial class TextBlock
{
    // Where the middle of capitals and of inline pictures lies, in ems above the baseline.
    internal const float Middle = 0.35f;

    // A new size counts as rest once it has held for so many frames.
    private const int Settled = 10;

    private TextQuad[] quads = [];
    private int quadCount, generation;

    // Pixels for each unit: what the letters were made for, and what was last drawn.
    private float madeScale, lastScale;
    private Vector2 lastOrigin = new(float.NaN);
    private int lastFrame, steadyFrames;
    private bool still = true;

    /// <summary>Draws the text. The place moves the lower left corner of its box.</summary>
    public void Draw(DrawList list, in Matrix3x2 place, float alpha = 1)
    {
        alpha *= Color.A;
        if (!(alpha > 0) || Text.Length == 0 || !(list.PixelSize > 0)) return;
        Watch(place, list);
        if (!(madeScale > 0)) return;
        EnsurePlaced();
        if (!finished || generation != GlyphSheets.Generation) MakeQuads();
        var exact = still ? OnWholePixels(place, list) : place;
        for (var i = 0; i < quadCount; i++)
        {
            ref var quad = ref quads[i];
            var color = quad.Kind switch
            {
                TextQuadKind.Letter => Color.WithAlpha(alpha),
                // Under half clear letters a full outline would show through.
                TextQuadKind.Rim => quad.Color.Fade(alpha * alpha),
                _ => quad.Color.Fade(alpha),
            };
            if (quad.Texture == null) list.Rectangle(quad.Area, exact, color);
            else list.Picture(quad.Texture, quad.Uv, quad.Area, exact, color);
        }
    }

    // Follows size and place over the frames; a text drawn twice in a frame (a shadow) counts once.
    private void Watch(in Matrix3x2 place, DrawList list)
    {
        if (lastFrame == Clock.FrameCount && madeScale > 0) return;
        lastFrame = Clock.FrameCount;
        var scale = MathF.Sqrt(MathF.Abs(place.GetDeterminant())) / list.PixelSize;
        var origin = (place.Translation - list.View.Min) / list.PixelSize;
        steadyFrames = MathF.Abs(scale - lastScale) < scale * 0.001f ? steadyFrames + 1 : 0;
        still = float.IsNaN(lastOrigin.X) || Vector2.DistanceSquared(origin, lastOrigin) < 0.0001f;
        lastScale = scale;
        lastOrigin = origin;
        var rest = madeScale == 0 ? FirstScale(scale) : steadyFrames >= Settled ? scale : madeScale;
        if (MathF.Abs(rest - madeScale) <= madeScale * 0.001f) return;
        madeScale = rest;
        finished = false;
    }

    // A text that is still popping up rests at the size of design pixels.
    private static float FirstScale(float scale) =>
        scale > Screen.Scale / 3 && scale < Screen.Scale * 3 ? Screen.Scale : scale;

    // A text that stands still at its own size is as sharp as its letters were made.
    private Matrix3x2 OnWholePixels(in Matrix3x2 place, DrawList list)
    {
        var unit = madeScale * list.PixelSize;
        if (place.M12 != 0 || place.M21 != 0) return place;
        if (MathF.Abs(place.M11 - unit) > unit * 0.002f || MathF.Abs(place.M22 - unit) > unit * 0.002f) return place;
        var origin = (place.Translation - list.View.Min) / list.PixelSize;
        origin = new Vector2(MathF.Floor(origin.X + 0.5f), MathF.Floor(origin.Y + 0.5f));
        origin = list.View.Min + origin * list.PixelSize;
        return new Matrix3x2(unit, 0, 0, unit, origin.X, origin.Y);
    }

    private void MakeQuads()
    {
        // Painting a letter may throw others out, those of this very text among them.
        for (var tries = 0; tries == 0 || (tries < 3 && generation != GlyphSheets.Generation); tries++)
        {
            generation = GlyphSheets.Generation;
            quadCount = 0;
            AddMarks();
            if (Outline.Width > 0 && Outline.Color.A > 0) AddLetters(true);
            AddLetters(false);
        }
        finished = true;
    }

    private void AddMarks()
    {
        var left = VisibleCharacters;
        for (var l = 0; l < lineCount; l++)
        {
            ref var line = ref lines[l];
            for (var i = line.First; i < line.End; i++)
            {
                ref var item = ref items[i];
                if (item.Kind != TextItemKind.Gap && left-- <= 0) return;
                if (item.Mark.A == 0 || item.Kind == TextItemKind.Break) continue;
                var start = OnPixel(line.Left + item.X);
                var end = OnPixel(line.Left + item.X + item.Advance);
                var bottom = OnPixel(line.Baseline - (NaturalLineHeight - Ascent) * item.Size);
                var top = OnPixel(line.Baseline + Ascent * item.Size);
                var color = item.Mark.ToColor();
                if (!Prolong(color, start, end, bottom))
                    Add(TextQuadKind.Coloured, null, default, Rect.FromEdges(start, bottom, end, top), color);
            }
        }
    }

    // A highlight is one piece: seams would show.
    private bool Prolong(Color color, float start, float end, float bottom)
    {
        if (quadCount == 0) return false;
        ref var last = ref quads[quadCount - 1];
        if (last.Color != color || last.Area.Right != start || last.Area.Bottom != bottom) return false;
        last.Area = last.Area with { Width = end - last.Area.X };
        return true;
    }

    private void AddLetters(bool rim)
    {
        var left = VisibleCharacters;
        for (var l = 0; l < lineCount; l++)
        {
            ref var line = ref lines[l];
            for (var i = line.First; i < line.End; i++)
            {
                ref var item = ref items[i];
                if (item.Kind != TextItemKind.Gap && left-- <= 0) return;
                if (item.Kind == TextItemKind.Glyph) AddLetter(line, item, rim);
                else if (item.Picture is { } picture && !rim) AddPicture(line, item, picture);
            }
        }
    }

    // Large letters look thin beside small ones of the same weight.
    private const float HeadingSize = 24;

    private void AddLetter(in TextLine line, in TextItem item, bool rim)
    {
        var size = item.Size * madeScale;
        var x = (line.Left + item.X) * madeScale;
        // The larger the letters, the less it shows when one stands a part of a pixel off.
        var steps = size < 30 ? 4 : size < 60 ? 2 : 1;
        var place = (int)MathF.Floor(x * steps + 0.5f);
        var whole = (int)MathF.Floor((float)place / steps);
        var shift = (place - whole * steps) * 4 / steps;
        var width = rim ? Math.Max((int)MathF.Round(Outline.Width * size * 8), 1) : 0;
        var image = GlyphSheets.Find(new GlyphKey(item.Glyph!, (ushort)MathF.Round(size * 4), (byte)shift, (ushort)width,
            item.Size >= HeadingSize && item.Glyph!.Face.DrawnBold));
        if (image.Sheet == null) return;
        var corner = new Vector2(whole, MathF.Round(line.Baseline * madeScale)) + image.Area.Min;
        var area = new Rect(corner.X / madeScale, corner.Y / madeScale, image.Area.Width / madeScale, image.Area.Height / madeScale);
        var kind = rim ? TextQuadKind.Rim : item.Tinted ? TextQuadKind.Coloured : TextQuadKind.Letter;
        Add(kind, image.Sheet.Texture, image.Uv, area, rim ? Outline.Color : item.Tint.ToColor());
    }

    private void AddPicture(in TextLine line, in TextItem item, Sprite picture)
    {
        var size = new Vector2(picture.Texture.Width, picture.Texture.Height);
        var uv = new Rect(picture.Area.X / size.X, picture.Area.Y / size.Y, picture.Area.Width / size.X, picture.Area.Height / size.Y);
        var bottom = OnPixel(line.Baseline + (Middle - 0.5f) * item.Size);
        var area = new Rect(OnPixel(line.Left + item.X), bottom, item.Advance, item.Size);
        Add(TextQuadKind.Coloured, picture.Texture, uv, area, Color.White);
    }

    private float OnPixel(float value) => MathF.Round(value * madeScale) / madeScale;

    private void Add(TextQuadKind kind, Texture? texture, Rect uv, Rect area, Color color)
    {
        if (quadCount == quads.Length) Array.Resize(ref quads, Math.Max(quadCount * 2, Math.Min(count, 64)));
        quads[quadCount++] = new TextQuad { Kind = kind, Texture = texture, Uv = uv, Area = area, Color = color };
    }
}
