/*
 * Turns measured clips into PNG pictures: a grid of all effects, or one song with its notes above
 * its spectrogram. Both public methods create a bitmap, clear it through a canvas, draw and then
 * save. Text, bar lines and notes go through the canvas, while DrawSpectrogram writes colours
 * straight into the bitmap's memory. Both reach the same pixels, so whatever is drawn later covers
 * what came before. The spectra arrive already calculated in each ClipMeasurement.
 */
using System.Runtime.InteropServices;
using Lampwarren.Content.Music;
using Lampwarren.Content.Sounds;
using SkiaSharp;

namespace Lampwarren.Bake.Checks;

/// <summary>Draws spectrograms: time runs to the right, the frequency rises from 60 Hz to 12 kHz, and brighter means louder.</summary>
public static class SoundPictures
{
    /// <summary>
    /// The scale between these is logarithmic, so the middle row shows 60 * sqrt(200), about 849
    /// Hz, and not 6,030 Hz.
    /// </summary>
    private const float LowestVisibleHz = 60, HighestVisibleHz = 12000;

    /// <summary>Decibels from the darkest colour to the brightest.</summary>
    private const float VisibleDecibelRange = 60;

    private static readonly SKColor Background = SKColor.Parse("#15111f");
    private static readonly SKColor[] InstrumentColours =
        [.. "#ffd166 #6fd3c7 #f28fad #8fb8ff #b8e986 #c9a0ff #ff9f6b #e6e6e6".Split(' ').Select(SKColor.Parse)];

    /// <summary>Draws all effects in a grid. Each cell shows 1.2 seconds.</summary>
    public static void DrawEffectSpectrograms(string path, IReadOnlyList<ClipMeasurement> effects)
    {
        const int cellWidth = 150, cellHeight = 110, columns = 12;
        const float seconds = 1.2f;
        // Rounds the number of rows up: 25 effects need (25 + 11) / 12 = 3 rows, so the picture is
        // 330 pixels high.
        using var picture = new SKBitmap(columns * cellWidth, (effects.Count + columns - 1) / columns * cellHeight);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(Background);
        for (var i = 0; i < effects.Count; i++)
        {
            int x = i % columns * cellWidth, y = i / columns * cellHeight;
            var area = SKRectI.Create(x + 2, y + 16, cellWidth - 4, cellHeight - 18);
            // All cells share one time scale, whatever the hop size of their clip. A longer effect
            // is cut off after 1.2 seconds, and a shorter one leaves background on its right.
            var spectraPerPixel = seconds * SfxSynth.Rate / effects[i].HopSizeSamples / area.Width;
            DrawSpectrogram(picture, area, effects[i].Spectrum.SpectrumByTime, spectraPerPixel, brightestDecibels: -20);
            DrawText(canvas, effects[i].Clip.Name, x + 3, y + 12, size: 12);
        }
        Save(picture, path);
    }

    /// <summary>Draws the notes of a song, its melody in white, and below them the spectrogram of its recording.</summary>
    public static void DrawSong(string path, Song song, List<Note> notes, ClipMeasurement recording)
    {
        const int width = 1800, titleHeight = 18, notesHeight = 400, spectrogramHeight = 260;
        using var picture = new SKBitmap(width, titleHeight + notesHeight + spectrogramHeight);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(Background);
        DrawNotes(canvas, song, notes, top: titleHeight, width, notesHeight);
        var spectra = recording.Spectrum.SpectrumByTime;
        var area = SKRectI.Create(0, titleHeight + notesHeight, width, spectrogramHeight);
        // Fits the whole recording into the width, so that it lines up with the notes above. With
        // 3,600 spectra the step is 2, and every second spectrum is skipped.
        DrawSpectrogram(picture, area, spectra, spectraPerPixel: spectra.Length / (float)width, brightestDecibels: -15);
        DrawText(canvas, $"{song.Name}   {song.Key}   {song.Tempo} beats a minute   {song.BarCount} bars   {song.LengthSeconds:0} s", x: 4, y: 13, size: 13);
        Save(picture, path);
    }

    private static void DrawNotes(SKCanvas canvas, Song song, List<Note> notes, int top, int width, int height)
    {
        using var paint = new SKPaint();
        for (var bar = 0; bar < song.BarCount; bar++)
        {
            // A line for each bar. Every eighth is brighter.
            paint.Color = SKColor.Parse(bar % 8 == 0 ? "#6a5f86" : "#2a2438");
            canvas.DrawRect(bar * width / (float)song.BarCount, top, 1, height, paint);
        }
        const float lowestPitch = 30, highestPitch = 96;
        var instruments = notes.Select(n => n.Instrument).Distinct().ToList();
        // The melody comes last, so that nothing covers it.
        foreach (var note in notes.Where(n => n.Instrument is not Drums).OrderBy(n => n.IsMelody))
        {
            // Colours follow the order in which instruments first appear in the notes, and drums
            // take up a place too, although they aren't drawn. The ninth instrument gets the first
            // colour again.
            var colour = InstrumentColours[instruments.IndexOf(note.Instrument) % InstrumentColours.Length].WithAlpha(170);
            paint.Color = note.IsMelody ? SKColors.White : colour;
            // Pitch 96 is at the top edge and pitch 30 at the bottom one: 63 lies halfway, at 18 +
            // 400 * 33 / 66 = 218. Pitches beyond these land outside the notes area.
            var y = top + height * (highestPitch - note.Pitch) / (highestPitch - lowestPitch);
            // One pixel less separates repeated notes of the same pitch. The minimum of 1 keeps
            // very short notes visible.
            canvas.DrawRect(note.Start * width / song.LengthSeconds, y, Math.Max(1, note.Length * width / song.LengthSeconds - 1), note.IsMelody ? 5
                : 3, paint);
        }
    }

    private static void DrawSpectrogram(SKBitmap picture, SKRectI area, float[][] spectra, float spectraPerPixel, float brightestDecibels)
    {
        // One uint for each pixel requires a bitmap with four bytes per pixel and no padding
        // between rows. The index below relies on both, and on an area that lies inside the
        // picture.
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        for (var x = 0; x < area.Width && x * spectraPerPixel < spectra.Length; x++)
        {
            var spectrum = spectra[(int)(x * spectraPerPixel)];
            for (var y = 0; y < area.Height; y++)
            {
                // The pitch rises evenly from the lowest row to the highest one.
                var frequency = LowestVisibleHz * Math.Pow(HighestVisibleHz / LowestVisibleHz, 1 - y / (double)area.Height);
                // The limit keeps the index valid if the highest frequencies lie beyond the last
                // bin.
                var bin = Math.Min(spectrum.Length - 1, Spectrum.GetBin(frequency));
                // The tiny addend turns silence into -120 decibels instead of minus infinity.
                var decibels = 10 * MathF.Log10(spectrum[bin] + 1e-12f);
                // With -20 as the brightest level, -50 decibels gives (-50 + 20 + 60) / 60 = 0.5.
                // Everything from -80 down gets the darkest colour.
                var brightness = Math.Clamp((decibels - brightestDecibels + VisibleDecibelRange) / VisibleDecibelRange, 0, 1);
                pixels[(area.Top + y) * picture.Width + area.Left + x] = (uint)SKPMColor.PreMultiply(GetColour(brightness));
            }
        }
    }

    /// <summary>Returns a colour between dark blue (0) and light yellow (1).</summary>
    private static SKColor GetColour(float brightness) => new(
        (byte)(255 * Math.Min(1, brightness * 1.6f)),
        (byte)(240 * brightness * brightness),
        (byte)(60 + 240 * brightness * (1 - brightness)));

    private static void Save(SKBitmap picture, string path)
    {
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>
    /// The y is the baseline of the text, not its top edge.
    /// </summary>
    private static void DrawText(SKCanvas canvas, string text, float x, float y, float size)
    {
        using var font = new SKFont(SKTypeface.Default, size);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
    }
}
