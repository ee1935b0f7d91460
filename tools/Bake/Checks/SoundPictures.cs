using System.Runtime.InteropServices;
using Lampwarren.Content.Music;
using SkiaSharp;

namespace Lampwarren.Bake.Checks;

/// <summary>Pictures of sound: time runs to the right, 60 Hz to 12 kHz upwards; the brighter, the louder.</summary>
public static class SoundPictures
{
    private const float Lowest = 60, Highest = 12000, Range = 60;

    private static readonly SKColor Ground = SKColor.Parse("#15111f");
    private static readonly SKColor[] Inks =
        [.. "#ffd166 #6fd3c7 #f28fad #8fb8ff #b8e986 #c9a0ff #ff9f6b #e6e6e6".Split(' ').Select(SKColor.Parse)];

    /// <summary>All effects on one sheet, 1.2 s wide each.</summary>
    public static void Effects(string path, IReadOnlyList<Measure> sounds)
    {
        const int w = 150, h = 110, across = 12;
        using var sheet = new SKBitmap(across * w, (sounds.Count + across - 1) / across * h);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(Ground);
        for (var i = 0; i < sounds.Count; i++)
        {
            int x = i % across * w, y = i / across * h;
            const float seconds = 1.2f;
            var columns = sounds[i].Spectrum.Columns;
            var shown = SKRectI.Create(x + 2, y + 16, w - 4, h - 18);
            Spectrogram(sheet, columns, shown, seconds * Content.Sounds.SfxSynth.Rate / sounds[i].Hop / shown.Width, -20);
            Text(canvas, sounds[i].Clip.Name, x + 3, y + 12, 12);
        }
        Save(sheet, path);
    }

    /// <summary>The notes of a song above, the tune in white, and what is heard below.</summary>
    public static void Song(string path, Song song, List<Note> notes, Measure sound)
    {
        const int w = 1800, roll = 400, heard = 260, top = 18;
        using var sheet = new SKBitmap(w, top + roll + heard);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(Ground);
        using var paint = new SKPaint();
        for (var bar = 0; bar < song.Bars; bar++)
        {
            paint.Color = SKColor.Parse(bar % 8 == 0 ? "#6a5f86" : "#2a2438");
            canvas.DrawRect(bar * w / (float)song.Bars, top, 1, roll, paint);
        }
        var voices = notes.Select(n => n.Voice).Distinct().ToList();
        foreach (var n in notes.Where(n => n.Voice is not Drums).OrderBy(n => n.Tune))
        {
            paint.Color = n.Tune ? SKColors.White : Inks[voices.IndexOf(n.Voice) % Inks.Length].WithAlpha(170);
            var y = top + roll * (96 - n.Pitch) / 66f;
            canvas.DrawRect(n.Start * w / song.Length, y, Math.Max(1, n.Length * w / song.Length - 1), n.Tune ? 5 : 3, paint);
        }
        var columns = sound.Spectrum.Columns;
        Spectrogram(sheet, columns, SKRectI.Create(0, top + roll, w, heard), columns.Length / (float)w, -15);
        Text(canvas, $"{song.Name}   {song.Key}   {song.Tempo} a minute   {song.Bars} bars   {song.Length:0} s", 4, 13, 13);
        Save(sheet, path);
    }

    public static void Spectrogram(SKBitmap sheet, float[][] columns, SKRectI into, float perPixel, float loudest)
    {
        var dots = MemoryMarshal.Cast<byte, uint>(sheet.GetPixelSpan());
        for (var x = 0; x < into.Width && x * perPixel < columns.Length; x++)
        {
            var column = columns[(int)(x * perPixel)];
            for (var y = 0; y < into.Height; y++)
            {
                var f = Lowest * Math.Pow(Highest / Lowest, 1 - y / (double)into.Height);
                var bin = Math.Min(column.Length - 1, Spectrum.BinOf(f));
                var v = Math.Clamp((10 * MathF.Log10(column[bin] + 1e-12f) - loudest + Range) / Range, 0, 1);
                var ink = new SKColor((byte)(255 * Math.Min(1, v * 1.6f)), (byte)(240 * v * v), (byte)(60 + 240 * v * (1 - v)));
                dots[(into.Top + y) * sheet.Width + into.Left + x] = (uint)SKPMColor.PreMultiply(ink);
            }
        }
    }

    public static void Save(SKBitmap sheet, string path)
    {
        using var file = File.Create(path);
        sheet.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    private static void Text(SKCanvas canvas, string text, float x, float y, float size)
    {
        using var font = new SKFont(SKTypeface.Default, size);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
    }
}
