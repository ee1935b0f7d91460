/*
 * Turns albums and rigs into PNG sheets for viewing. Write sends each album through Contact, which
 * first assigns every sketch a sheet and position and then draws sheet by sheet, and sends the cat
 * and each boss through Motions, which draws one row per clip. Both build their bitmap with Sheet,
 * whose result passes to Save, which writes and disposes it.
 */
using Lampwarren.Content;
using Lampwarren.Content.Bosses;
using Lampwarren.Content.Cat;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;

namespace Lampwarren.Bake;

/// <summary>Lays all pictures and motions out on sheets, so that anybody can look at them.</summary>
public static class Sheets
{
    private const int Side = 1400, Gap = 8, Zoom = 2;
    private static readonly SKColor Ground = Palette.Hex("#8a6a50");
    private static readonly SKFont Font = new(SKTypeface.Default, 10);

    public static int Write(string folder)
    {
        Directory.CreateDirectory(folder);
        // AsOrdered keeps the sketches in the order of their jobs, so unchanged albums get the
        // same layout on each run.
        Parallel.ForEach(Gallery.Albums.Append(Gallery.First), album => Contact(
            Path.Combine(folder, album.Name), [.. album.Jobs.AsParallel().AsOrdered().SelectMany(job => job().ToArray())]));
        Save(Path.Combine(folder, "motion-cat.png"), Motions(CatRig.Rig, CatArt.Pictures(CatLooks.Get("hero")), 180, 12));
        Parallel.ForEach(Bosses.All, boss =>
            Save(Path.Combine(folder, $"motion-{boss.Id}.png"), Motions(boss.Rig, boss.Pictures(), boss.Height * 3, 6)));
        return 0;
    }

    /// <summary>Every picture at game size with its name below, on as many sheets as it takes.</summary>
    private static void Contact(string path, Sketch[] sketches)
    {
        // Parallel to sketches: places[i] belongs to sketches[i]. Sheets count from 1, and that
        // number ends the file name.
        var places = new (int Sheet, int X, int Y)[sketches.Length];
        int sheet = 1, x = Gap, y = Gap, row = 0;
        for (var i = 0; i < sketches.Length; i++)
        {
            var art = sketches[i].Picture.Art;
            // The wider of picture and name decides. A picture 20 dots wide with a short name
            // takes 20 * 2 + 8 = 48 pixels.
            var w = Math.Max(art.W * Zoom, (int)Font.MeasureText(sketches[i].Name)) + Gap;
            var h = art.H * Zoom + 14 + Gap;
            // A picture too wide for any row stays at the left edge, since x > Gap fails there;
            // wrapping again would gain nothing. The next line treats height the same way.
            if (x + w > Side && x > Gap) (x, y, row) = (Gap, y + row, 0);
            if (y + h > Side && y > Gap) (sheet, x, y, row) = (sheet + 1, Gap, Gap, 0);
            places[i] = (sheet, x, y);
            (x, row) = (x + w, Math.Max(row, h));
        }
        foreach (var page in sketches.Index().GroupBy(s => places[s.Index].Sheet))
        {
            // Grows past Side only for an oversized picture: 800 dots need 1600 + 16 = 1616
            // pixels.
            var w = Math.Max(Side, page.Max(s => s.Item.Picture.Art.W * Zoom) + 2 * Gap);
            // Cuts the sheet off below its lowest picture, with 14 pixels for the name.
            var h = page.Max(s => places[s.Index].Y + s.Item.Picture.Art.H * Zoom) + 14 + Gap;
            Save($"{path}-{page.Key}.png", Sheet(w, h, c =>
            {
                foreach (var (i, sketch) in page)
                {
                    Put(c, sketch.Picture.Art, places[i].X, places[i].Y, Zoom);
                    Label(c, sketch.Name, places[i].X, places[i].Y + sketch.Picture.Art.H * Zoom + 10);
                }
            }));
        }
    }

    /// <summary>Each clip in even steps, from its start to its end.</summary>
    private static SKBitmap Motions(Rig rig, IReadOnlyDictionary<string, Picture> pictures, int cell, int steps)
    {
        return Sheet(cell * steps, cell * rig.ClipNames.Count, c =>
        {
            var y = 0;
            foreach (var clip in rig.ClipNames)
            {
                // A new player for each clip, so that no pose carries over from the one before.
                var player = new RigPlayer(rig);
                for (var i = 0; i < steps; i++)
                {
                    // Dividing by steps - 1 makes the last column show the end of the clip: 12
                    // steps run from 0 through 1/11 to 1. It needs at least two steps.
                    player.Play(clip, i / (steps - 1f));
                    // Centred across the cell and five sixths down, so at y + 150 in a cell of
                    // 180.
                    RigPainter.Draw(c, player, pictures, cell * (i + .5f), y + cell * 5 / 6, Zoom);
                    Label(c, $"{clip} {rig.GetClipLength(clip) * i / (steps - 1):0.00}", cell * i + cell / 3, y + cell - 10);
                }
                y += cell;
            }
        });
    }

    /// <summary>
    /// The caller owns the bitmap that comes back; only the canvas is disposed here.
    /// </summary>
    private static SKBitmap Sheet(int w, int h, Action<SKCanvas> draw)
    {
        var sheet = new SKBitmap(w, h, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(Ground);
        draw(canvas);
        return sheet;
    }

    private static void Put(SKCanvas c, Dots art, float x, float y, float k)
    {
        using var image = art.ToImage();
        // Nearest sampling keeps the enlarged dots sharp instead of blending them.
        c.DrawImage(image, SKRect.Create(x, y, art.W * k, art.H * k), new SKSamplingOptions(SKFilterMode.Nearest));
    }

    /// <summary>
    /// Here y is the baseline of the text, not its top.
    /// </summary>
    private static void Label(SKCanvas c, string text, float x, float y)
    {
        using var paint = new SKPaint { Color = Palette.Cream, IsAntialias = true };
        c.DrawText(text, x, y, SKTextAlign.Left, Font, paint);
    }

    private static void Save(string path, SKBitmap sheet)
    {
        using var file = File.Create(path);
        sheet.Encode(file, SKEncodedImageFormat.Png, 100);
        sheet.Dispose();
    }
}
