using Lampwarren.Content;
using Lampwarren.Content.Bosses;
using Lampwarren.Content.Cat;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;

namespace Lampwarren.Bake;

/// <summary>Draws all sprites and animations on contact sheets, so that developers can look at them.</summary>
public static class ContactSheets
{
    /// <summary>Width and greatest height of a sheet, in pixels. A sprite that is larger than this gets a larger sheet.</summary>
    private const int SheetSidePx = 1400;

    private const int GapPx = 8, LabelHeightPx = 14, LabelBaselinePx = 10;

    /// <summary>Width and height of an art pixel on the sheets.</summary>
    private const int Zoom = 2;

    private static readonly SKColor Background = Palette.Hex("#8a6a50");
    private static readonly SKFont Font = new(SKTypeface.Default, 10);

    public static void WriteAll(string folder)
    {
        Directory.CreateDirectory(folder);
        Parallel.ForEach(Gallery.Albums.Append(Gallery.TitlePictures), album =>
        {
            // Each job paints some of the sprites.
            AtlasSprite[] sprites = [.. album.Jobs.AsParallel().AsOrdered().SelectMany(job => job().ToArray())];
            DrawSprites(Path.Combine(folder, album.Name), sprites);
        });
        var catPieces = CatArt.PaintPieces(CatLooks.Get("hero"));
        Save(Path.Combine(folder, "motion-cat.png"), DrawAnimations(CatRig.Rig, catPieces, cellSize: 180, imagesPerAnimation: 12));
        Parallel.ForEach(Bosses.All, boss =>
            Save(Path.Combine(folder, $"motion-{boss.Id}.png"), DrawAnimations(boss.Rig, boss.PaintLimbs(), cellSize: boss.Height * 3, imagesPerAnimation: 6)));
    }

    /// <summary>Draws sprites with their names below, on as many sheets as they need.</summary>
    private static void DrawSprites(string path, AtlasSprite[] sprites)
    {
        foreach (var sheet in ArrangeSprites(sprites).GroupBy(s => s.Sheet))
        {
            var width = Math.Max(SheetSidePx, sheet.Max(s => s.Art.Width * Zoom) + 2 * GapPx);
            var height = sheet.Max(s => s.Y + s.Art.Height * Zoom) + LabelHeightPx + GapPx;
            Save($"{path}-{sheet.Key}.png", DrawSheet(width, height, canvas =>
            {
                foreach (var (_, x, y, name, art) in sheet)
                {
                    DrawSprite(canvas, art, x, y);
                    DrawLabel(canvas, name, x, y + art.Height * Zoom + LabelBaselinePx);
                }
            }));
        }
    }

    /// <summary>Gives each sprite a position. The sprites fill rows from left to right, and begin a new sheet if one is full.</summary>
    private static List<(int Sheet, int X, int Y, string Name, Dots Art)> ArrangeSprites(AtlasSprite[] sprites)
    {
        var arranged = new List<(int, int, int, string, Dots)>();
        int sheet = 1, x = GapPx, y = GapPx, rowHeight = 0;
        foreach (var sprite in sprites)
        {
            var art = sprite.Picture.Art;
            var width = Math.Max(art.Width * Zoom, (int)Font.MeasureText(sprite.Name)) + GapPx;
            var height = art.Height * Zoom + LabelHeightPx + GapPx;
            if (x + width > SheetSidePx && x > GapPx) (x, y, rowHeight) = (GapPx, y + rowHeight, 0);
            if (y + height > SheetSidePx && y > GapPx) (sheet, x, y, rowHeight) = (sheet + 1, GapPx, GapPx, 0);
            arranged.Add((sheet, x, y, sprite.Name, art));
            (x, rowHeight) = (x + width, Math.Max(rowHeight, height));
        }
        return arranged;
    }

    /// <summary>Draws each animation of a rig as a row of images, evenly spread from its start to its end.</summary>
    private static SKBitmap DrawAnimations(Rig rig, IReadOnlyDictionary<string, Picture> pictures, int cellSize, int imagesPerAnimation)
    {
        return DrawSheet(cellSize * imagesPerAnimation, cellSize * rig.ClipNames.Count, canvas =>
        {
            var y = 0;
            foreach (var clip in rig.ClipNames)
            {
                var player = new RigPlayer(rig);
                for (var i = 0; i < imagesPerAnimation; i++)
                {
                    player.Play(clip, i / (imagesPerAnimation - 1f));
                    RigPainter.Draw(canvas, player, pictures, cellSize * (i + .5f), y + cellSize * 5 / 6, Zoom);
                    DrawLabel(canvas, $"{clip} {rig.GetClipSeconds(clip) * i / (imagesPerAnimation - 1):0.00}", cellSize * i + cellSize / 3, y + cellSize - 10);
                }
                y += cellSize;
            }
        });
    }

    private static SKBitmap DrawSheet(int width, int height, Action<SKCanvas> draw)
    {
        var sheet = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(Background);
        draw(canvas);
        return sheet;
    }

    private static void DrawSprite(SKCanvas canvas, Dots art, float x, float y)
    {
        using var image = art.ToImage();
        canvas.DrawImage(image, SKRect.Create(x, y, art.Width * Zoom, art.Height * Zoom), new SKSamplingOptions(SKFilterMode.Nearest));
    }

    private static void DrawLabel(SKCanvas canvas, string text, float x, float y)
    {
        using var paint = new SKPaint { Color = Palette.Cream, IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Left, Font, paint);
    }

    private static void Save(string path, SKBitmap sheet)
    {
        using var file = File.Create(path);
        sheet.Encode(file, SKEncodedImageFormat.Png, 100);
        sheet.Dispose();
    }
}
