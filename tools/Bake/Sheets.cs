using Lampwarren.Content;
using Lampwarren.Content.Cat;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;

namespace Lampwarren.Bake;

/// <summary>Lays all pictures and motions out on sheets, so that anybody can look at them.</summary>
public static class Sheets
{
    private const int Width = 1400, Gap = 8, Zoom = 2;
    private static readonly SKColor Ground = Palette.Hex("#8a6a50");
    private static readonly SKFont Font = new(SKTypeface.Default, 10);

    public static int Write(string folder)
    {
        Directory.CreateDirectory(folder);
        Parallel.ForEach(Gallery.Albums, album =>
            Save(Path.Combine(folder, album.Name + ".png"), Contact([.. album.Jobs.AsParallel().AsOrdered().SelectMany(j => j())])));
        Save(Path.Combine(folder, "motion-cat.png"), Motions(CatRig.Rig, CatArt.Pictures(CatLooks.Get("hero")), 12));
        return 0;
    }

    /// <summary>Every picture at game size with its name below.</summary>
    private static SKBitmap Contact(Sketch[] sketches)
    {
        var places = new SKPointI[sketches.Length];
        int x = Gap, y = Gap, row = 0;
        for (var i = 0; i < sketches.Length; i++)
        {
            var art = sketches[i].Picture.Art;
            var w = Math.Max(art.W * Zoom, (int)Font.MeasureText(sketches[i].Name)) + Gap;
            if (x + w > Width && x > Gap) (x, y, row) = (Gap, y + row, 0);
            places[i] = new SKPointI(x, y);
            (x, row) = (x + w, Math.Max(row, art.H * Zoom + 14 + Gap));
        }
        return Sheet(Math.Max(Width, sketches.Max(s => s.Picture.Art.W * Zoom) + 2 * Gap), y + row, c =>
        {
            for (var i = 0; i < sketches.Length; i++)
            {
                var art = sketches[i].Picture.Art;
                Put(c, art, places[i].X, places[i].Y, Zoom);
                Label(c, sketches[i].Name, places[i].X, places[i].Y + art.H * Zoom + 10);
            }
        });
    }

    /// <summary>Each clip in even steps, from its start to its end.</summary>
    private static SKBitmap Motions(Rig rig, IReadOnlyDictionary<string, Picture> pictures, int steps)
    {
        const int cell = 180;
        return Sheet(cell * steps, cell * rig.Clips.Count, c =>
        {
            var y = 0;
            foreach (var clip in rig.Clips)
            {
                var player = new RigPlayer(rig);
                for (var i = 0; i < steps; i++)
                {
                    player.Play(clip, i / (steps - 1f));
                    RigPainter.Draw(c, player, pictures, cell * (i + .5f), y + 150, Zoom);
                    Label(c, $"{clip} {rig.LengthOf(clip) * i / (steps - 1):0.00}", cell * i + 50, y + 170);
                }
                y += cell;
            }
        });
    }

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
        c.DrawImage(image, SKRect.Create(x, y, art.W * k, art.H * k), new SKSamplingOptions(SKFilterMode.Nearest));
    }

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
